/*
 * Checks that setTargetMark switches the marks by the taunting list it is handed, without drawing
 * a random number, though the enemy carries a buff that may fail.
 */
#include "engine/scene/resources.h"
#include "engine/scene/tween.h"
#include "game/battle/test_battle.h"
#include "game/battle/test_buffs.h"
#include "game/stage/panels/battle_servant_head_up_component.h"
#include <gtest/gtest.h>

using namespace game;

TEST(TargetMarks, ShowWhoDrawsAttacksAndRollNothing) {
    TestBattle battle;
    battle.data.initQuest();
    battle.data.loadNstage(0);
    giveBuff(battle[4], BuffList::TYPE::UP_HATE, 1)->buffRate = 500; // may fail, which only the rules find out
    auto& mark =
        *world().addRoot(createObject(Resources::object("Battle/HeadUp"), nullptr)).get<BattleServantHeadUpComponent>();
    mark.setMode(BattleServantHeadUpComponent::MODE::TAC);
    mark.setData(battle[4]);
    // The count of random draws so far; it has to be the same after all three calls below.
    auto draws = battle.logic.brandom->logicCount;
    for (bool isTaunting : {true, false}) {
        mark.setTargetMark(4, isTaunting ? Ids{4} : Ids::empty());
        EXPECT_EQ(mark.lockTargetMark->isActive(), isTaunting);
        EXPECT_EQ(mark.targetMark->isActive(), !isTaunting);
    }
    mark.setTargetMark(4, {5}); // somebody else does
    EXPECT_EQ(battle.logic.brandom->logicCount, draws);
    // Three frames give a running pulse time to write the alpha, which has to be 0.5 afterwards.
    for (int32_t i = 0; i < 3; ++i) world().frame(0.1); // it pulses, and stays dimmed
    EXPECT_EQ(alphaOf(*mark.targetMark), 0.5f);
}
