// The player's time before he chooses cards.
#include "game/battle/test_battle.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include <gtest/gtest.h>

using namespace game;

TEST(BattleTactics, ASkillIsUsedAndRecharges) {
    TestBattle battle({.party = {{100100, 8000, 700, {{"skillId1", 1001001}, {"skillLv1", 1}}}, {100200}}});
    // Counts how often the player's time begins: the first time uses the skill, and the second,
    // once the skill is over, ends the wait below.
    int32_t used = 0;
    battle.stage.tactics = [&](SilentStage& stage) {
        auto skill = stage.data->getServantData(1)->getSelfSkillInfo(0);
        if (used++ == 0) {
            EXPECT_TRUE(skill->isChargeOK() && stage.logic->isTimingUseSkill());
            stage.logic->wantUseSkill(skill, 1, -1);
        }
    };
    ASSERT_TRUE(battle.play("Faze_Tactical"));
    double speed = engine::world().clock.scale;
    // At most 100 frames of a thirtieth of a second each, so a battle that does not come back
    // fails the checks below and cannot hang the test.
    for (int32_t frame = 0; frame < 100 && used < 2; ++frame) engine::world().frame(1.0 / 30);
    EXPECT_EQ(battle.fsm().state(), "Faze_Tactical") << "back for more";
    // No turn has passed since the skill was used, so the whole charge of its level 1 is still
    // ahead.
    EXPECT_EQ(battle[1]->getSelfSkillInfo(0)->getChargeTurn(),
              table<SkillLvMaster>().getEntityFromId(1001001, 1)->chargeTurn);
    EXPECT_EQ(engine::world().clock.scale, speed);
}

TEST(BattleTactics, ACommandSpellStaysMarkedUntilTheServerKnows) {
    TestBattle battle;
    int32_t told = battle.data.GetContinueCount();
    BattleData::setCommandSpellIdBattle(1, true);
    BattleData::setContinueBattleFlg(3, true);
    // A refusal must leave the spell's mark and the count alone; only "ok" clears both marks and
    // adds one.
    battle.logic.callBackCommandSpell("ng");
    EXPECT_EQ(BattleData::getCommandSpellIdBattle(), 1);
    EXPECT_EQ(battle.data.GetContinueCount(), told);
    battle.logic.callBackCommandSpell("ok");
    EXPECT_EQ(BattleData::getCommandSpellIdBattle(), 0);
    EXPECT_EQ(BattleData::getContinueBattleFlg(), 0);
    EXPECT_EQ(battle.data.GetContinueCount(), told + 1);
}
