/*
 * Builds a story player for each test, plays texts on it and keeps what their end reported. A test
 * calls play, lets time pass with frames, then looks at isExit, the flags or the scene.
 */
#pragma once
// For tests: the story player on an empty screen, with scripts that a test makes up.
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "game/story/script_manager.h"
#include <gtest/gtest.h>

namespace game {
struct StoryTest : testing::Test {
    using Lines = std::vector<std::string>;
    GameObject& scene =
        world().addRoot(&buildTree(readLayout("UIRoot\n  Script like=Story/ScriptManager\n", "Story"), "Story"));
    ScriptManager& player = *ScriptManager::Instance();
    std::optional<bool> isExit; // what the end told

    StoryTest() {
        player.Initialize();
        takeLog();
    }
    ~StoryTest() override { world().clear(); }

    void frames(double seconds) {
        // A remainder still costs a whole frame: 0.05 seconds run two frames of a thirtieth.
        for (; seconds > 0; seconds -= 1.0 / 30) world().frame(1.0 / 30);
    }
    // isExit is emptied first, so it stays empty until this story reports its end.
    void play(const std::string& text, int32_t jumpLine = -1) {
        isExit.reset();
        player.PlayLocal(
            ScriptManager::PlayMode::NORMAL, ScriptManager::StartMode::NONE, text, false, true, true, false, {},
            [this](bool exit) { isExit = exit; }, jumpLine);
        frames(0.3);
    }
    int64_t flag(const std::string& name) { return player.SearchFlag(name).v; }
};
}
