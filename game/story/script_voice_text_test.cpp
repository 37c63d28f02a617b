/*
 * Checks that a balloon pauses, turns its page and stays open when an outdated handle is released.
 */
#include "engine/view/label.h"
#include "game/story/script_voice_text.h"
#include "game/story/test_story.h"

using namespace game;

TEST_F(StoryTest, AVoiceIsTypedAsItSpeaks) {
    auto& balloon = *player.voiceText;
    auto said = [&] { return balloon.TalkLab->text(); };
    auto first = ScriptManager::settalk(0, "一二^[r]三^", {2, 0});
    frames(1);
    // The first "^" has a pause of 2, so the typing still stands after two letters.
    EXPECT_EQ(said(), "一二");
    EXPECT_FALSE(ScriptManager::settalk(0, "四", {})); // the first one stays
    frames(2);
    EXPECT_EQ(said(), "一二三");
    ScriptManager::closeTalk();
    EXPECT_FALSE(balloon.Talk->isActive());

    std::string page;
    for (int32_t line = 0; line < 8; ++line) page += "第一頁\n";
    auto second = ScriptManager::settalk(1, page + "尾", {});
    frames(2);
    EXPECT_EQ(said().find("尾"), std::string::npos);
    frames(8);
    EXPECT_NE(said().find("尾"), std::string::npos);
    EXPECT_LT(said().size(), page.size());
    // The refused call drew no number, so this handle's is one below the open balloon's.
    first = nullptr; // his was closed long ago
    EXPECT_TRUE(balloon.Talk->isActive());
    second = nullptr;
    EXPECT_FALSE(balloon.Talk->isActive());
}
