/*
 * Checks whom BattleLogicTarget picks, for an enemy's AI and for the player's attacks. The fixture
 * loads the first wave and lets each test set health, buffs and marks by hand, so that a single
 * answer is right. Attacks of the player go through strike, which also checks that the task and
 * the returned combatant agree. The last test plays a whole battle of two waves instead, to see
 * that taunts lock the target from the start.
 */
#include "game/battle/test_functions.h"
#include <gtest/gtest.h>

using namespace game;
using RULE = AiAct::TARGET;
using TYPE = BuffList::TYPE;

// The party has the ids 1 to 3, the enemies 4 to 6.
struct BattleTargetTest : testing::Test {
    TestBattle battle;
    BattleLogicTarget target;

    BattleTargetTest() {
        battle.data.initQuest();
        battle.data.loadNstage(0);
        target.setInit(&battle.data);
        for (int32_t id = 1; id <= 6; ++id) battle[id]->BuffData()->Initialize();
    }
    // Both values go to 0, and no mark of who did it is set; a test that needs one sets it itself.
    void kill(int32_t id) { battle[id]->hp = battle[id]->resultHp = 0; }
    int32_t strike(int32_t actorId) {
        auto task = make<BattleLogicTask>();
        task->setActor(BattleLogicTask::ACTORTYPE::PLAYER_SERVANT, actorId);
        auto hit = target.getTargetBattleServantData(task);
        EXPECT_EQ(task->getTarget(), hit ? hit->getUniqueID() : -1);
        return task->getTarget();
    }
};

TEST_F(BattleTargetTest, OfAnEnemyFollowsItsRule) {
    // Two share the lowest hp, so HP_HIGHER has one answer, 3, while HP_LOWER would hang on the
    // shuffle and is not among the cases.
    battle[1]->hp = 5, battle[2]->hp = 5, battle[3]->hp = 9;
    battle[1]->np = 50;
    battle[2]->maxtpturn = battle[2]->nexttpturn = 4;
    // Enemy 4 remembers damage from 2, which is the answer that REVENGE must find.
    battle[4]->setActionHistory(2, BattleServantActionHistory::TYPE::DAMAGE_COMMAND, 0, true);
    int32_t buffId = giveBuff(battle[3], TYPE::UP_ATK)->buffId;
    Ids all{1, 2, 3};
    // The values are traits, or buff ids for BUFF_ACTIVE. Negative ones shut a trait out: the last
    // case rules out 1 and 2 and leaves 3.
    struct {
        RULE rule;
        Ids values;
        int32_t expected;
    } cases[] = {{RULE::HP_HIGHER, {}, 3},
                 {RULE::NPGAUGE_HIGHER, {}, 1},
                 {RULE::NPTURN_LOWER, {}, 2},
                 {RULE::REVENGE, {}, 2},
                 {RULE::BUFF_ACTIVE, {buffId}, 3},
                 {RULE::FRONT, {}, 1},
                 {RULE::CENTER, {}, 2},
                 {RULE::BACK, {}, 3},
                 {RULE::RANDOM, {100300}, 3},
                 {RULE::RANDOM, {100, 101, 102, -100100, -100200}, 3}};
    for (auto& each : cases)
        for (int32_t seed = 0; seed < 8; ++seed) { // whatever the shuffle
            BattleRandom::setSeed(seed);
            EXPECT_EQ(target.getTargetAiAct(each.rule, 4, each.values, all, true, false), each.expected)
                << int32_t(each.rule);
        }
    EXPECT_EQ(all, (Ids{1, 2, 3})) << "the caller's list stays as it was";

    // With 5 hp against 9 this one loses by the rule, so only the taunt can explain the choice.
    giveBuff(battle[1], TYPE::UP_HATE, 1);
    EXPECT_EQ(target.getTargetAiAct(RULE::HP_HIGHER, 4, {}, all, true, false), 1) << "it draws attacks";
    kill(1);
    EXPECT_EQ(target.getTargetAiAct(RULE::HP_HIGHER, 4, {}, all, true, false), 3) << "not any more";
    kill(2), kill(3);
    EXPECT_EQ(target.getTargetAiAct(RULE::RANDOM, 4, {}, all, true, false), -1);
}

TEST_F(BattleTargetTest, OfThePlayerStaysUntilItIsBeaten) {
    battle.data.globaltargetId = 5;
    EXPECT_EQ(strike(1), 5);
    kill(5);
    // The mark names 1 as the one who beat it. For 2 it does not match, so it is wiped and the
    // first usable enemy, 4, follows.
    battle[5]->setOverKillTargetId(1);
    EXPECT_EQ(strike(1), 5) << "the chain that beat it goes on";
    EXPECT_EQ(strike(2), 4);
    EXPECT_EQ(battle.data.globaltargetId, 4);

    giveBuff(battle[6], TYPE::UP_HATE, 1);
    // The lock is not renewed by the buff itself; without this call the living 4 would still be
    // hit.
    target.updateEnemyTarget();
    EXPECT_EQ(strike(1), 6);
}

TEST_F(BattleTargetTest, SurvivorsOfAFatalBlowStayTargets) {
    battle.data.globaltargetId = 4;
    giveBuff(battle[4], TYPE::GUTS, 100, 1);
    // At 0 hp only the guts keep it a target, as no overkill mark is set.
    kill(4);
    EXPECT_EQ(strike(1), 4);
}

TEST(BattleTaunts, DrawAttacksFromAWavesFirstTurn) {
    { TestBattle load; }
    makeSkillRow(970001, {{FuncList::TYPE::ADD_STATE,
                           Target::TYPE::SELF,
                           "[1000,-1,-1,1000]",
                           {{"vals", Value::array({makeBuffRow(TYPE::UP_HATE)})}}}});
    table<SkillMaster>().getEntityFromId(970001)->type = 2; // it has it from the start
    // Both waves hold the same two enemies, and only the second of them has the taunt as a
    // passive.
    TestSide side = {{990100, 10, 1}, {990200, 10, 1, {{"classPassive", Value::array({970001})}}}};
    TestBattle battle(
        {.party = TestSide(3, {100100, 90000, 5000}), .enemies = {side, side}, .questId = 1000002, .isLoaded = false});
    std::vector<int32_t> waves;
    battle.stage.tactics = [&](SilentStage& stage) {
        EXPECT_TRUE(stage.data->isTargetLock()) << stage.data->wavecount;
        // Each wave counts its turns from 1, so every wave is noted once and the result must be 0,
        // 1. The lock is checked on all turns.
        if (stage.data->turnCount == 1) waves.push_back(stage.data->wavecount);
        stage.logic->endSelectSkillFaze();
    };
    ASSERT_TRUE(battle.play());
    EXPECT_EQ(waves, (std::vector<int32_t>{0, 1}));
}
