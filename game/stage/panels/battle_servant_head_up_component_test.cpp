#include "engine/scene/layout.h"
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
    auto& scene = world().addRoot(&buildTree(
        readLayout("scene\n  mark BattleServantHeadUpComponent\n    rootObject\n    targetMark\n    lockTargetMark\n",
                   "test"),
        "scene"));
    auto& mark = *scene.getBelow<BattleServantHeadUpComponent>();
    mark.setData(battle[4]);
    auto draws = battle.logic.brandom->logicCount;
    for (bool isTaunting : {true, false}) {
        mark.setTargetMark(4, isTaunting ? Ids{4} : Ids::empty());
        EXPECT_EQ(mark.lockTargetMark->isActive(), isTaunting);
        EXPECT_EQ(mark.targetMark->isActive(), !isTaunting);
    }
    EXPECT_EQ(battle.logic.brandom->logicCount, draws);
}
