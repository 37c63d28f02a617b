// Stories are downloaded: whatever one says, it ends and tells whoever asked for it.
#include "engine/core/log.h"
#include "game/story/test_damaged_story.h"

using namespace game;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view input(reinterpret_cast<const char*>(data), size);
    if (input.empty()) return 0;
    DamagedStories stories;
    auto rest = input.substr(1);
    if (stories.endsOf(input[0] % 2 ? damaged(std::string(storyToDamage), rest) : std::string(rest)) != 1) abort();
    return 0;
}
