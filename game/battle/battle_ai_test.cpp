// What enemies decide.
#include "game/battle/test_functions.h"
#include "game/masterdata/tables/battle/ai.h"
#include "game/masterdata/tables/battle/ai_act.h"
#include "game/masterdata/tables/battle/ai_field.h"
#include <gtest/gtest.h>

using namespace game;
using COND = Ai::COND;
using Members = std::vector<Value::Member>;

static Value list(const std::vector<int64_t>& numbers) {
    auto value = Value::array();
    for (int64_t number : numbers) value.add(number);
    return value;
}
// Think group 7, and the acts that its rows name.
template<class Table> static void think(const std::vector<Members>& rows) {
    auto all = Value::array();
    for (auto& members : rows) {
        // The defaults go in first and set() overrides them, so a row can join another group by
        // giving its own id. Without an idx of its own, a row gets its position among all rows.
        auto row = Value::dictionary({{"id", 7}, {"idx", int64_t(all.items().size())}, {"actNum", -1}});
        for (auto& [column, value] : members) row.set(column, value);
        all.add(row);
    }
    table<Table>().Replaced(all);
}
static void acts(const std::vector<Members>& rows) {
    auto all = Value::array();
    for (auto& members : rows) all.add(Value::dictionary(members));
    table<AiActMaster>().Updated(all);
}

// Enemy 4 starts each test in think group 7, the id that think() gives its rows.
struct BattleAi : testing::Test {
    WaitingBattle battle;
    BattleData& data = battle.data;
    BattleLogicEnemyAi& ai = *battle.battle.logic.logicEnemyAi;
    Ref<BattleServantData> enemy = battle[4];
    BattleAi() { enemy->aiState->Initialize(7); }
    bool holds(COND cond, const std::vector<int64_t>& vals, bool isReversed = false) {
        auto row = make<AiEntity>();
        // A negative number asks for the opposite of the condition.
        row->cond = int32_t(cond) * (isReversed ? -1 : 1);
        row->vals = List<int64_t>(vals);
        // The last two arguments are the turn, 6, and the count of acts, 2, against which the
        // cases below are held.
        return ai.aiLogic->checkThinking({AiLogic::AITYPE::SERVANT, 4, enemy->aiState}, row, 6, 2);
    }
};

TEST_F(BattleAi, KnowsHowThingsStand) {
    // Four tenths is 400 in the thousandths that the HP conditions use. HP_HIGHER and HP_LOWER
    // both hold at exactly 400.
    enemy->hp = enemy->getMaxHp() * 4 / 10;
    battle[1]->hp = 0;
    int32_t trait = battle[2]->getIndividualities()[0];
    struct Case {
        COND cond;
        std::vector<int64_t> vals;
        bool holds;
    };
    // Turn 6 is a multiple of 3 and not of 4, and a multiple of 0 is simply false. ACTCOUNT also
    // holds without a value. With servant 1 dead, two opponents remain, while the enemy's own
    // front still has 0 dead. A trait that nobody has makes an expected count of 0 true.
    for (auto& c :
         {Case{COND::HP_HIGHER, {400}, true}, Case{COND::HP_HIGHER, {401}, false}, Case{COND::HP_LOWER, {400}, true},
          Case{COND::TURN, {6}, true}, Case{COND::TURN_MULTIPLE, {3}, true}, Case{COND::TURN_MULTIPLE, {4}, false},
          Case{COND::TURN_MULTIPLE, {0}, false}, Case{COND::ACTCOUNT, {2}, true}, Case{COND::ACTCOUNT, {}, true},
          Case{COND::COUNT_ALIVE_PT, {3}, true}, Case{COND::COUNT_ALIVE_OPPONENT, {2}, true},
          Case{COND::CHECK_OPPONENT_INDIVIDUALITY, {trait}, true},
          Case{COND::CHECK_OPPONENT_INDIVIDUALITY, {987654}, false},
          Case{COND::CHECK_OPPONENT_HP_HIGHER, {1000, trait}, true},
          Case{COND::CHECK_OPPONENT_HP_HIGHER, {1000, 987654}, false},
          Case{COND::TOTAL_COUNT_EQUAL_INDIVIDUALITY_OPPONENT, {0, 987654}, true},
          Case{COND::PT_FRONT_DEAD_EQUAL, {0}, true}}) {
        EXPECT_EQ(holds(c.cond, c.vals), c.holds) << int32_t(c.cond);
        EXPECT_EQ(holds(c.cond, c.vals, true), !c.holds) << int32_t(c.cond);
    }
    EXPECT_TRUE(holds(COND::NONE, {}));
    // An unknown condition fails both ways: if its answer were just turned round, the reversed row
    // would hold.
    EXPECT_FALSE(holds(COND(61), {}));
    EXPECT_FALSE(holds(COND(61), {}, true)) << "nobody knows it";
    int32_t known = 0;
    // Counts the numbers below 200 that have a check function, so the total below must follow when
    // a condition is added there or dropped.
    for (int32_t cond = 0; cond < 200; ++cond) known += ConditionsInformation::getCheckFunction(cond) != nullptr;
    EXPECT_EQ(known, 109);
}

TEST_F(BattleAi, PrefersByPriorityAndDrawsByWeight) {
    acts({{{"id", 501}, {"type", 2}}, {{"id", 502}, {"type", 99}}});
    // The row of priority 9 fails its condition, as the turn isn't 99, so the two rows of priority
    // 5 are the best that hold. The row of priority 1 is never drawn, whatever its weight.
    think<AiMaster>({{{"priority", 9}, {"cond", int32_t(COND::TURN)}, {"vals", list({99})}},
                     {{"priority", 5}, {"probability", 30}, {"aiActId", 501}},
                     {{"priority", 5}, {"probability", 70}, {"aiActId", 501}},
                     {{"priority", 1}, {"probability", 100}, {"aiActId", 501}}});
    int32_t chosen[4] = {}, before = battle.draws();
    for (int32_t i = 0; i < 300; ++i) ++chosen[ai.aiLogic->getAction(enemy, AiMoment::NOMAL, 1)->idx];
    // One draw for each choice, so a decision uses up a fixed amount of the battle's random
    // sequence.
    EXPECT_EQ(battle.draws() - before, 300);
    EXPECT_EQ(chosen[0] + chosen[3], 0);
    // Weights 30 and 70 give row 1 about 300 * 30 / 100 = 90 choices.
    EXPECT_NEAR(chosen[1], 90, 30);
    EXPECT_EQ(enemy->aiState->actCount, 300);

    // A row that changes the group is followed at once.
    think<AiMaster>({{{"aiActId", 502}, {"avals", list({8})}},
                     {{"id", 8}, {"idx", 0}, {"actNum", 0}, {"aiActId", 501}},
                     {{"id", 9}, {"idx", 0}, {"aiActId", 502}, {"avals", list({9})}}});
    // Drops the rows held from the first table, so that the new ones are looked up.
    ai.aiLogic->_thinkList = {};
    auto row = ai.aiLogic->getAction(enemy, AiMoment::NOMAL, 1);
    ASSERT_TRUE(row);
    // Group 7 leads to group 8, whose row is the one returned, and actCount is back at 0 after the
    // 300 acts above.
    EXPECT_EQ(std::tuple(row->id, enemy->aiState->aiGroupId, enemy->aiState->actCount), std::tuple(8, 8, 0));
    enemy->aiState->changeThinking(9);
    EXPECT_EQ(ai.aiLogic->getAction(enemy, AiMoment::NOMAL, 1)->id, 9) << "one that leads to itself comes to an end";
}

TEST_F(BattleAi, EnemiesActByPriorityAndInPasses) {
    battle[6]->actPriority = 1;
    battle[6]->maxActNum = 2;
    ai.resetAct();
    data.enemyActCount = 5;
    std::vector<int32_t> order;
    // Nine slots for at most five acts, so the loop also runs past the point where acting ends.
    for (int32_t slot = 0; slot < 9; ++slot)
        for (auto& task : ai.taskAIAttack(LOGICTYPE::ENEMY_ATTACK_NORMAL_AI, data)) order.push_back(task->getActorId());
    // Enemy 6 goes first by its priority, but its second act waits until 5 and 4 have had their
    // only one. The fifth attempt finds nobody and is counted all the same.
    EXPECT_EQ(order, (std::vector<int32_t>{6, 5, 4, 6}));
    EXPECT_EQ(data.countEnemyAttack, 5) << "nobody was left for the last one";
}

TEST_F(BattleAi, RowsBecomeTasks) {
    acts({{{"id", 510}, {"type", 11}, {"target", 1}},
          {{"id", 511}, {"type", 40}, {"target", 1}, {"skillVals", list({1001001, 1})}},
          {{"id", 512}, {"type", 40}, {"target", 1}, {"skillVals", list({1001001})}},
          {{"id", 513}, {"type", 71}},
          {{"id", 514}, {"type", 91}},
          {{"id", 515}, {"type", 80}, {"target", 1}}});
    // Runs one row straight through procAiAct, without the choice by priority and weight.
    auto tasks = [&](int32_t actId, std::vector<int64_t> values = {}) {
        auto row = make<AiEntity>();
        row->aiActId = actId;
        row->avals = Ids(std::vector<int32_t>(values.begin(), values.end()));
        row->infoText = "…";
        return ai.procAiAct(enemy, row, 0, AiMoment::NOMAL);
    };
    auto attack = tasks(510); // it has no such skill
    ASSERT_EQ(attack.size(), 1u);
    EXPECT_TRUE(attack[0]->isCommandAction() && data.isPlayerID(attack[0]->getTarget()));
    // Act 511 names a skill id and a level, which is enough for a skill task. The 12 in avals also
    // moves the enemy to think group 12.
    auto skill = tasks(511, {12});
    ASSERT_EQ(skill.size(), 2u);
    EXPECT_TRUE(skill[0]->isSKill() && skill[1]->isCheck(ActionType::NONE));
    EXPECT_EQ(enemy->aiState->aiGroupId, 12);
    // With the level left out of skillVals there is no task at all, and beforeActType is NONE
    // afterwards.
    EXPECT_TRUE(tasks(512).isEmpty());
    EXPECT_EQ(enemy->aiState->beforeActType, AiAct::TYPE::NONE);
    // The motion's number is the second value: {0} alone gives no task, while {0, 3} gives
    // MOTION_3.
    EXPECT_TRUE(tasks(513, {0}).isEmpty());
    EXPECT_EQ(tasks(513, {0, 3})[0]->motionName, "MOTION_3");
    EXPECT_TRUE(tasks(515)[0]->isCommandAction()) << "without a treasure device";
    // This act makes no task but ends the battle as a loss, so it comes after the acts that need a
    // running battle.
    EXPECT_TRUE(tasks(514).isEmpty() && data.isEndBattle() && data.isLoseBattle());
}

TEST_F(BattleAi, TheFieldActsEntryByEntry) {
    acts({{{"id", 520}, {"type", 71}}, {{"id", 521}, {"type", 90}}});
    think<AiFieldMaster>(
        {{{"timing", 3}, {"aiActId", 520}, {"avals", list({0, 4})}}, {{"id", 8}, {"timing", 1}, {"aiActId", 521}}});
    // A fresh list, so that only these two entries act: index 0 with group 7 and index 1 with
    // group 8.
    data.field_datalist = List<Ref<BattleFieldData>>::empty();
    for (int32_t id : {7, 8}) data.field_datalist.add(make<BattleFieldData>(id - 7, Value::dictionary({{"id", id}})));
    auto& field = *battle.battle.logic.logicFieldAi;
    // The tasks unfold one at a time. The first yields group 7's motion and a task to go on with,
    // that one moves on to group 8, and the last yields nothing, which ends the chain.
    auto first = field.checkFieldAiTask(LOGICTYPE::FIELDAI_START_PLAYERTURN, data);
    ASSERT_EQ(first.size(), 1u);
    auto second = field.createBaseActionTask(first[0]);
    ASSERT_EQ(second.size(), 2u);
    EXPECT_TRUE(second[0]->isPlayMotion());
    auto third = field.createBaseActionTask(second[1]);
    ASSERT_EQ(third.size(), 1u) << "the other entry has nothing to do now";
    EXPECT_TRUE(field.createBaseActionTask(third[0]).isEmpty());
    // Group 8's row has the timing of a wave's start; neither row has that of a turn's start.
    EXPECT_EQ(field.checkFieldAiStartWave().size(), 1u);
    EXPECT_TRUE(field.checkFieldAiStartTurn().isEmpty());
}
