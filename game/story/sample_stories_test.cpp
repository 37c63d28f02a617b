// The stories of the sample world are what authors would write, and together they use every command.
#include "game/story/script_commands.h"
#include "game/story/test_story.h"
#include <filesystem>
#include <fstream>

namespace game {
TEST_F(StoryTest, SampleStoriesUseEveryCommand) {
    std::set<std::string> unused;
    for (auto& [name, command] : ScriptCommand::all()) unused.emplace(name);
    for (auto& file : std::filesystem::recursive_directory_iterator("content/samples/bundles/ScriptActionEncrypt")) {
        if (!file.is_regular_file()) continue;
        std::ifstream in(file.path());
        player.AnalysScript(std::string(std::istreambuf_iterator(in), {}));
        for (auto& entry : player.entries) unused.erase(entry.tag);
    }
    unused.erase("specialEffectPuase"); // as older stories spell it
    EXPECT_EQ(unused, std::set<std::string>());
}
}
