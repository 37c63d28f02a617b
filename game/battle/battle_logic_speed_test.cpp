#include "game/battle/test_battle.h"
#include <gtest/gtest.h>

namespace game {
// Everything runs twice as fast but treasure devices, and the speed button is let go, or held on, while one plays.
TEST(BattleSpeed, NoButtonHurriesThePlayersOwnTurn) {
    TestBattle battle;
    auto& logic = battle.logic;
    battle.data.systemflg_acceleration = 2;
    world().clock.scale = 1;
    logic.setTimeAcceleration(false);
    logic.resetTimeAcceleration(false); // the device begins
    EXPECT_EQ(world().clock.scale, 1);
    logic.setBattleSpeed(2);
    logic.setTimeAcceleration(false); // and is over
    EXPECT_EQ(world().clock.scale, 2);
    logic.resetTimeAcceleration(false);
    EXPECT_EQ(world().clock.scale, 1);
}
}
