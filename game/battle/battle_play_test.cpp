// Whole battles, played without a screen.
#include "engine/core/test_log.h"
#include "game/battle/test_battle.h"
#include <gtest/gtest.h>

using namespace game;

TEST(Battle, IsPlayedThroughItsWavesAndWon) {
    TestBattle battle(
        {.enemies = {{{990100, 3000, 300}, {990200, 3000, 300}}, {{990100, 3000, 300}}}, .questId = 1000002});
    ASSERT_TRUE(battle.play()) << battle.fsm().state();
    EXPECT_TRUE(battle.data.isResultWin());
    EXPECT_EQ(battle.data.wavecount, 1);
    EXPECT_EQ(takeLog(), "");
}
