// A fixed part of what the fuzz target tries.
#include "engine/core/test_log.h"
#include "game/story/script_replace_string.h"
#include "game/story/test_damaged_story.h"
#include <gtest/gtest.h>
#include <random>

using namespace game;

TEST(DamagedStory, EachEndsAndTellsItsCallerOnce) {
    DamagedStories stories;
    // A fixed seed gives the same edits in each run, so a failing round can be repeated.
    std::mt19937 chance(1);
    EXPECT_EQ(stories.endsOf(std::string(storyToDamage)), 1) << "whole";
    ScriptReplaceString::SetString(7, "[%7[-]]");
    EXPECT_EQ(stories.endsOf("◆[%7]\n[%7][k]\n○1｜[%7]\n●"), 1) << "a text that means itself";
    // Each pass of replacement would make ten out of one: 10, 100, 1000, and so on without an end.
    ScriptReplaceString::SetString(7, "[%7][%7][%7][%7][%7][%7][%7][%7][%7][%7]");
    EXPECT_EQ(stories.endsOf("◆[%7]\n[%7][k]\n●"), 1) << "ten times";
    for (int32_t round = 0; round < 150; ++round) {
        // Between 4 and 48 bytes, in steps of four as round % 12 goes from 0 to 11.
        std::string edits(size_t(4 * (1 + round % 12)), 0);
        for (auto& edit : edits) edit = char(chance());
        auto text = damaged(std::string(storyToDamage), edits);
        ASSERT_EQ(stories.endsOf(text), 1) << round << "\n" << text;
    }
    takeLog();
}
