// Runs of functions: when they succeed, how they depend on each other, and what they do.
#include "game/battle/test_functions.h"
#include "game/common/format_text.h"
#include <gtest/gtest.h>

using namespace game;
using FUNC = FuncList::TYPE;
using TO = Target::TYPE;
using Show = BattleActionData::BuffData::BuffProcType;

// Each test builds a small battle, runs one or more functions through it and compares the record
// that comes back, and the combatants themselves, with what is expected. Ids count through the
// party first and then the enemies, so with three on each side the party is 1 to 3 and the enemies
// are 4 to 6. A run changes the outcome at once, such as resultHp or the entry lists. What is
// shown, such as hp or isEntry, may follow only when the stage has settled the record, and for
// entries after one more frame. Tests that look at the shown side must therefore run, settle and
// then check, in that order.
static const TestSetup withDevices = {.party = TestSide(3, {100100, 10000, 1000, {{"treasureDeviceId", 1001001}}}),
                                      .enemies = {TestSide(3, {990100, 3000, 300, {{"treasureDeviceId", 9901001}}})}};

// Besides the result, the number of random draws is pinned down, because one draw more or less
// would shift every later result of a seeded battle. A negative rate makes a function depend on
// the one before it: after a success -1000 counts as 1000, and after a failure the function gives
// up without drawing, which is why that case expects one draw instead of two.
TEST(BattleFunctions, SucceedByChanceAndCountTheirDraws) {
    struct Case {
        const char* what;
        std::string first, second; // values of two functions that lengthen skills
        int32_t draws;
        bool isShown[2];
    };
    WaitingBattle battle;
    for (auto& c :
         {Case{"sure", "[1000,1]", "[1000,1]", 2, {true, true}}, Case{"never", "[0,1]", "[1000,1]", 2, {false, true}},
          Case{"if the one before it did", "[1000,1]", "[-1000,1]", 2, {true, true}},
          Case{"the one before it didn't", "[0,1]", "[-1000,1]", 1, {false, false}},
          Case{"one of a set",
               "[1000,1,ActSet:1,ActSetWeight:100]",
               "[1000,1,ActSet:2,ActSetWeight:0]",
               2,
               {true, false}}}) {
        int32_t before = battle.draws();
        // Both functions go into a single run, since the second can only look back at the first
        // within the same list.
        auto record = battle.run({{FUNC::EXTEND_SKILL, TO::SELF, c.first}, {FUNC::EXTEND_SKILL, TO::SELF, c.second}});
        EXPECT_EQ(battle.draws() - before, c.draws) << c.what;
        for (int32_t i : {0, 1}) {
            auto shown = record->getBuffList(i);
            // A function counts as shown only if it left an entry that is not a miss; an empty
            // list and a miss are both failures here.
            EXPECT_EQ(!shown.isEmpty() && !shown[0]->isMiss, c.isShown[i]) << c.what << " " << i;
        }
    }
    // A hidden miss still leaves its entry in the record and still reports failure; only its label
    // is empty.
    auto record = battle.run({{FUNC::EXTEND_SKILL, TO::SELF, "[0,1,HideMiss:1]"}});
    EXPECT_FALSE(record->funcResult);
    EXPECT_EQ(record->getBuffList()[0]->popLabel, "");
}

TEST(BattleFunctions, ReachOnlyThoseWhomTheySuit) {
    WaitingBattle battle;
    // Both values are cleared so that 5 is dead in the outcome as well as on the screen.
    battle[5]->resultHp = battle[5]->hp = 0;
    struct Case {
        const char* what;
        std::string values;
        std::vector<Value::Member> more;
        // Ids in the order of the record's entries; the vectors are compared element by element,
        // so order matters too.
        std::vector<int32_t> reached, noEffect;
    };
    // A trait is wanted when its number is positive and unwanted when it is negative, as the cases
    // with 987654 and -987654 show.
    auto list = [](int32_t trait) { return Value::array({trait}); };
    // Taken from 4 instead of being written down, so the case does not hang on the table's
    // contents; 6 is expected to have it as well.
    int32_t trait = battle[4]->getIndividualities()[0];
    // The cases separate two ways of not being reached. Some combatants are passed over without
    // any entry, as with the dead, the wrong side or the wrong quest, while others get an entry
    // that says it had no effect. ShowQuestNoEffect turns the first kind into the second for the
    // quest condition.
    for (auto& c : {Case{"the dead are left out", "[1000,1]", {}, {4, 6}, {}},
                    Case{"or not", "[1000,1,CheckDead:1]", {}, {4, 5, 6}, {}},
                    Case{"the other side's", "[1000,1]", {{"applyTarget", 1}}, {}, {}},
                    Case{"without the trait", "[1000,1]", {{"tvals", list(987654)}}, {}, {4, 6}},
                    Case{"without an unwanted one", "[1000,1]", {{"tvals", list(-987654)}}, {4, 6}, {}},
                    Case{"with the trait", "[1000,1]", {{"tvals", list(trait)}}, {4, 6}, {}},
                    Case{"in other quests only", "[1000,1]", {{"questTvals", list(987654)}}, {}, {}},
                    Case{"and says so", "[1000,1,ShowQuestNoEffect:1]", {{"questTvals", list(987654)}}, {}, {4, 6}},
                    Case{"with more stars", "[1000,1,StarHigher:10]", {}, {}, {4, 6}}}) {
        auto record = battle.run({{FUNC::EXTEND_SKILL, TO::ENEMY_ALL, c.values, c.more}});
        std::vector<int32_t> reached, noEffect;
        // A miss would land among the reached, but the rate of 1000 in every case keeps misses
        // out.
        for (auto& entry : record->getBuffList()) (entry->IsNoEffect ? noEffect : reached).push_back(entry->targetId);
        EXPECT_EQ(reached, c.reached) << c.what;
        EXPECT_EQ(noEffect, c.noEffect) << c.what;
    }
}

TEST(BattleFunctions, ThatWaitForAnothersTraitTakeEffectWhereItDoes) {
    WaitingBattle battle;
    auto trait = Value::array({battle[4]->getIndividualities()[0]});
    // The first function adds the number 77 and the second names the same number as its linkage
    // target, which ties the two together. The condition is put on the second function, yet the
    // result that is returned is that of the first.
    auto linked = [&](std::vector<Value::Member> condition) {
        auto record =
            battle.run({{FUNC::EXTEND_SKILL, TO::ENEMY, "[1000,1,AddIndividualty:77]"},
                        {FUNC::EXTEND_SKILL, TO::ENEMY, "[1000,1,AddLinkageTargetIndividualty:77]", condition}});
        auto first = record->getBuffList(0);
        return !first.isEmpty() && !first[0]->isMiss;
    };
    EXPECT_TRUE(linked({}));
    // No enemy has the trait 987654, so the second function cannot take hold, and the first one
    // fails with it although its own rate is 1000.
    EXPECT_FALSE(linked({{"tvals", Value::array({987654})}}));
}

TEST(BattleFunctions, ChangeHp) {
    struct Case {
        const char* what;
        FUNC type;
        std::string values;
        int32_t hp, after;
    };
    // The first value is the rate, and the amount follows either by position or by name. The dead
    // stay at 0 even when CheckDead lets them be chosen, and need Unaffected as well before
    // healing counts. The safe kinds stop at 1. With bounds of 300 and 200 the first is used as it
    // stands, giving 1000 - 300 = 700. Instant death by force works in spite of its rate of 0.
    for (auto& c :
         {Case{"heal", FUNC::GAIN_HP, "[1000,500]", 1000, 1500},
          Case{"a share", FUNC::GAIN_HP_PER, "[1000,100]", 1000, 2000},
          Case{"not above the most", FUNC::GAIN_HP, "[1000,50000]", 1000, 10000},
          Case{"the dead stay so", FUNC::GAIN_HP, "[1000,500,CheckDead:1]", 0, 0},
          Case{"unless nothing stops it", FUNC::GAIN_HP, "[1000,500,CheckDead:1,Unaffected:1]", 0, 500},
          Case{"loss", FUNC::LOSS_HP, "[1000,400]", 1000, 600}, Case{"deadly", FUNC::LOSS_HP, "[1000,4000]", 1000, 0},
          Case{"safe", FUNC::LOSS_HP_SAFE, "[1000,4000]", 1000, 1},
          Case{"a share", FUNC::LOSS_HP_PER, "[1000,50]", 1000, 500},
          Case{"a fixed blow", FUNC::DAMAGE_VALUE, "[1000,Value:300,Value2:300]", 1000, 700},
          Case{"bounds the wrong way round", FUNC::DAMAGE_VALUE, "[1000,Value:300,Value2:200]", 1000, 700},
          Case{"a safe blow", FUNC::DAMAGE_VALUE_SAFE, "[1000,Value:3000,Value2:3000]", 1000, 1},
          Case{"instant death", FUNC::FORCE_INSTANT_DEATH, "[0]", 1000, 0}}) {
        // A battle of its own for every case, so that no loss or death is carried into the next
        // one.
        WaitingBattle battle;
        auto one = battle[2];
        one->hp = one->resultHp = c.hp;
        // The numbers after the functions are the one who acts and his target. Here 2 acts against
        // 4, and the function still lands on 2 because it is aimed at the party.
        auto record = battle.run({{c.type, TO::PT_ONE, c.values}}, 2, 4);
        EXPECT_EQ(one->resultHp, c.after) << c.what;
        battle.battle.stage.settle(*record);
        // Those who started at 0 are left out of this check; for them only the outcome is
        // compared.
        if (c.hp) EXPECT_EQ(one->hp, c.after) << c.what << ", when it has been shown";
    }
}

TEST(BattleFunctions, TakeHpAndGaugesFromSeveralForOne) {
    WaitingBattle battle(withDevices);
    for (int32_t id : {2, 3}) battle[id]->np = 1000;
    // Writes the inner function as the tail of the outer one's value string: the id of a newly
    // made row, then its own values in brackets. It also supplies the bracket that closes the
    // outer string, so callers open with "[1000" and leave it unclosed.
    auto dependent = [](const TestFunction& function) {
        return ",DependFuncId1:[" + std::to_string(makeFunctionRow(function)) + "],DependFuncVals1:" + function.values +
               "]";
    };
    auto one = battle[1];
    one->hp = one->resultHp = 1000;
    // The two others lose 300 each, from 10000 to 9700, and the one who acts receives the sum:
    // 1000 + 600 = 1600.
    battle.run({{FUNC::GAIN_HP_FROM_TARGETS, TO::SELF,
                 "[1000" + dependent({FUNC::LOSS_HP_SAFE, TO::PT_OTHER, "[1000,Value:300]"})}});
    EXPECT_EQ(std::tuple(one->resultHp, battle[2]->resultHp, battle[3]->resultHp), std::tuple(1600, 9700, 9700));

    // Only whole percents move. An enemy's charge comes a turn nearer for each who lost some.
    auto enemy = battle[4];
    enemy->maxtpturn = enemy->nexttpturn = 5;
    // Each gauge of 1000 first loses 150, but only 100 of it is a whole percent, so 50 comes back:
    // 1000 - 150 + 50 = 900. Two party members lost some, so the enemy's count falls from 5 to 3;
    // the first member's gauge is empty and brings nothing.
    auto record = battle.run({{FUNC::ABSORB_NPTURN, TO::SELF,
                               "[1000" + dependent({FUNC::LOSS_NP, TO::ENEMY_ALL, "[1000,Value:150,Value2:100]"})}},
                             4, 1);
    EXPECT_EQ(std::tuple(battle[2]->np, battle[3]->np, enemy->nexttpturn), std::tuple(900, 900, 3));
    // The entry keeps the value from the middle of the process, 1000 - 150, and not the final 900.
    EXPECT_EQ(record->getBuffList(0)[1]->saveNpValue, 850) << "before the rest came back";
}

TEST(BattleFunctions, MoveStarsGaugesAndTurns) {
    WaitingBattle battle(withDevices);
    auto one = battle[1], enemy = battle[4];
    // Read beforehand because the battle may start with stars; only the difference of 7 is
    // checked.
    int32_t stars = battle.data.getCriticalPoint();
    battle.run({{FUNC::GAIN_STAR, TO::SELF, "[1000,7]"}, {FUNC::GAIN_NP, TO::SELF, "[1000,30]"}});
    EXPECT_EQ(battle.data.getCriticalPoint(), stars + 7);
    EXPECT_EQ(one->np, 30);
    auto record = battle.run({{FUNC::GAIN_NP, TO::ENEMY, "[1000,30]"}});
    EXPECT_TRUE(record->getBuffList().isEmpty() && !record->funcResult) << "enemies have no points";

    // The longest wait is set above the current one, so that the delay from 3 to 4 has room.
    // Hastening by 3 then brings 4 down to 1.
    enemy->maxtpturn = 5;
    enemy->nexttpturn = 3;
    battle.run({{FUNC::DELAY_NPTURN, TO::ENEMY, "[1000,1]"}});
    EXPECT_EQ(enemy->nexttpturn, 4);
    battle.run({{FUNC::HASTEN_NPTURN, TO::ENEMY, "[1000,3]"}});
    EXPECT_EQ(enemy->nexttpturn, 1);
}

// Four in the party means that 1, 2 and 3 stand on the field while 4 waits behind them.
TEST(BattleFunctions, ChangeWhoIsThere) {
    WaitingBattle battle({.party = {{100100}, {100200}, {100300}, {100100}}, .callable = {{990100, 500}}});
    auto& data = battle.data;
    auto record = make<BattleActionData>();
    // No combatant acts here, so the record is made by hand and passed in instead of letting the
    // run make one.
    record->actorId = -1;
    // The first id names who leaves and the second who comes in; 4 takes over the place of 2,
    // which is index 1.
    record->setPTTargetId(Ids{2, 4});
    battle.run(record, {{FUNC::REPLACE_MEMBER, TO::PT_ONE, "[1000]", {{"applyTarget", 1}}}});
    EXPECT_EQ(data.p_entryid, (Ids{1, 4, 3}));
    EXPECT_TRUE(record->redrawCommandCard);
    ASSERT_EQ(record->getReplaceMember().size(), 1u);
    EXPECT_EQ(record->getReplaceMember()[0]->index, 1);
    // The entry list has changed already, but the combatants' own isEntry follows only after
    // settling and one frame.
    battle.battle.stage.settle(*record);
    engine::world().frame(1.0 / 30);
    EXPECT_TRUE(battle[4]->isEntry && !battle[2]->isEntry);

    battle[3]->hp = battle[3]->resultHp = 0;
    battle.run({{FUNC::PT_SHUFFLE, TO::SELF, "[1000]"}});
    // A set, because the shuffle may put them in any order; only who stands there is fixed. With 3
    // dead, exactly the three living ones are left for the three places.
    std::set<int32_t> standing(data.p_entryid.begin(), data.p_entryid.end());
    EXPECT_EQ(standing, (std::set<int32_t>{1, 2, 4})) << "the dead step back";
}

TEST(BattleFunctions, OfOneAttackRunOnceWhereTheySaySo) {
    WaitingBattle battle;
    // One argument is shared by all the strikes below, since it carries the memory of whom a
    // function has already reached. A new one for each strike would let every repetition through.
    auto argument = make<AttackSideEffectFunctionArgument>();
    argument->buffUniqueId = 5;
    // True if the run left any entry at all; a function held back as a repetition leaves none.
    auto strike = [&](int32_t target, TO whom, const char* values) {
        BattleLogicFunction::Options options;
        options.argument = argument;
        return !battle.run({{FUNC::EXTEND_SKILL, whom, values}}, 1, target, options)->getBuffList().isEmpty();
    };
    EXPECT_TRUE(strike(4, TO::ENEMY, "[1000,1,CheckDuplicate:1]"));
    EXPECT_FALSE(strike(4, TO::ENEMY, "[1000,1,CheckDuplicate:1]")) << "the same enemy again";
    EXPECT_TRUE(strike(5, TO::ENEMY, "[1000,1,CheckDuplicate:1]"));
    // Without CheckDuplicate the memory is not consulted, so 5 can be reached again.
    EXPECT_TRUE(strike(5, TO::ENEMY, "[1000,1]"));
    argument->buffUniqueId = 6; // another buff's skill has a memory of its own
    EXPECT_TRUE(strike(4, TO::ENEMY_ALL, "[1000,1,CheckDuplicate:1]"));
    // Naming a different target does not help: the function for all enemies has already run once
    // under this buff's id.
    EXPECT_FALSE(strike(5, TO::ENEMY_ALL, "[1000,1,CheckDuplicate:1]"));
}

// Effects on what a quest brings belong to the server.
TEST(BattleFunctions, ForRewardsChangeNothingInBattle) {
    WaitingBattle battle;
    auto now = [&] { // but for the chance that each function is given
        auto all = battle.battle.outcome();
        // Everything before the word "stars" is cut off. If the text no longer held that word,
        // substr would throw, so the test cannot pass by comparing nothing.
        return all.substr(all.find("stars"));
    };
    auto before = now();
    // Walks through the types by their numbers, so a type added between the two ends is tested as
    // well.
    for (int32_t type = int32_t(FUNC::EXP_UP); type <= int32_t(FUNC::SEND_SUPPORT_FRIEND_POINT); ++type) {
        if (type == int32_t(FUNC::TRANSFORM_SERVANT)) continue;
        auto record = battle.run({{FUNC(type), TO::SELF, "[1000,1,100,5]"}});
        EXPECT_TRUE(record->getBuffList().isEmpty()) << type;
        EXPECT_EQ(now(), before) << type;
    }
}

TEST(BattleFunctions, AvengeWhomTheyMean) {
    constexpr int32_t REVENGE = 960010;
    for (bool isOpponentOnly : {false, true}) {
        WaitingBattle battle;
        // The skill that the fallen one leaves behind; the buff below refers to it by its id as
        // value and by Value2 as level.
        makeSkillRow(REVENGE, {{FUNC::LOSS_HP, TO::ENEMY, "[1000,10]"}});
        // The values by position are rate, turn, count and value. The negative turn and count keep
        // the buff from running out before the death.
        auto values = formatText("[1000,-1,-1,{0},Value2:1,OpponentOnly:{1}]", REVENGE, int32_t(isOpponentOnly));
        auto given = battle.run({{FUNC::ADD_STATE,
                                  TO::SELF,
                                  values,
                                  {{"vals", Value::array({makeBuffRow(BuffList::TYPE::DEAD_FUNCTION)})}}}});
        battle.battle.stage.settle(*given);
        auto fallen = battle[1];
        using By = BattleServantActionHistory::TYPE;
        // Two entries in his history, the opponent's blow first and the friend's skill last. With
        // OpponentOnly the skill goes for 5, and without it for 2, the latest to have cost him HP.
        fallen->setActionHistory(5, By::DAMAGE_COMMAND, 0, true);
        fallen->setActionHistory(2, By::HPLOSS, 0, false); // a friend's skill cost him the rest
        auto tasks = battle.battle.logic.logicReaction->createTaskDead(1);
        ASSERT_TRUE(tasks[0]->skillInfo);
        EXPECT_EQ(battle.battle.logic.logicSkill->createSkillData(tasks[0])->targetId, isOpponentOnly ? 5 : 2);
    }
}

TEST(BattleFunctions, StrikeHarderWhereAStateIsCarried) {
    WaitingBattle battle(withDevices);
    constexpr int32_t TRAIT = 4711;
    auto strike = [&](int32_t trait) {
        // Full HP before each strike, so that both start from the same state and neither is cut
        // short by a death.
        battle[4]->hp = battle[4]->resultHp = 100000;
        // The same seed for both strikes gives them the same random spread, which leaves the trait
        // as the only difference.
        BattleRandom::setSeed(1);
        auto values = formatText("[1000,1000,Target:{0},Correction:2000]", trait);
        auto record = battle.run({{FUNC::DAMAGE_NP_STATE_INDIVIDUAL, TO::ENEMY, values}});
        int32_t sum = 0;
        for (int32_t hit : record->getDamageList(0)[0]->damagelist) sum += hit;
        return double(sum);
    };
    // The state is given before either strike, so whatever it does to defence affects both alike
    // and cancels out in the ratio. The trait sits on this buff and not on the combatant himself.
    auto state = giveBuff(battle[4], BuffList::TYPE::UP_DEFENCE);
    state->addIndividualty = {TRAIT};
    double plain = strike(TRAIT + 1);
    EXPECT_GT(plain, 0);
    // A correction of 2000 thousandths doubles the damage. The small tolerance is for the rounding
    // of each hit to a whole number.
    EXPECT_NEAR(strike(TRAIT) / plain, 2, 0.01);
}

TEST(BattleFunctions, AnswerBlowsAlsoWithoutADevice) {
    WaitingBattle battle({.party = {{100100}}, .enemies = {{{990100, 3000}}}});
    battle[1]->accumulationDamage = 800;
    // Guards the premise of the test: with a device the next line would prove something else.
    ASSERT_FALSE(battle[1]->hasTreasureDvc());
    battle.run({{FUNC::DAMAGE_NP_COUNTER, TO::ENEMY, "[1000,1000]"}}, 1, 2, {.isCreateSideEffect = true});
    // The damage he has taken is returned at 1000 thousandths: 3000 - 800 = 2200.
    EXPECT_EQ(battle[2]->resultHp, 2200);
}

TEST(BattleFunctions, BringEnemiesIn) {
    WaitingBattle battle({.party = {{100100}},
                          .enemies = {{{990100, 3000, 300, {}, {{"call", Value::array({1})}}}}},
                          .callable = {{990200, 500}}});
    auto& data = battle.data;
    auto record = battle.run({{FUNC::CALL_SERVANT, TO::SELF, "[1000,0]"}}, 2, 1);
    ASSERT_TRUE(record->checkSummonServantList());
    // The id of the newcomer is read from the record instead of being assumed.
    int32_t id = record->getSummonServant()[0]->uniqueId;
    // The newcomer takes the first empty place; -1 marks a place that is still free.
    EXPECT_EQ(data.e_entryid, (Ids{2, id, -1}));
    battle.battle.stage.settle(*record);
    engine::world().frame(1.0 / 30);
    EXPECT_TRUE(battle[id]->isEntry && battle[id]->getSvtId() == 990200 && battle[id]->isAlive());
    // This call fills the third and last place, so the next one has nowhere to put anybody and
    // reports a miss.
    battle.run({{FUNC::CALL_SERVANT, TO::SELF, "[1000,0]"}}, 2, 1);
    record = battle.run({{FUNC::CALL_SERVANT, TO::SELF, "[1000,0]"}}, 2, 1);
    EXPECT_TRUE(!record->checkSummonServantList() && record->getBuffList()[0]->isMiss) << "no place is left";
}

TEST(BattleFunctions, ExchangeEnemiesWhileMoreThanThreeLive) {
    WaitingBattle battle({.party = {{100100}}, .enemies = {TestSide(5, {990100, 3000})}}); // 2 to 6
    auto exchange = [&] {
        // Position 9 lies beyond the field and comes down to the last place, where 4 stands. Of 5
        // and 6, who wait, the later one comes in.
        return battle.run({{FUNC::REPLACE_MEMBER, TO::SELF, "[1000,OutEnemyPosition:9]", {{"applyTarget", 2}}}}, 2, 1);
    };
    auto record = exchange();
    ASSERT_EQ(record->getReplaceMember().size(), 1u);
    EXPECT_EQ(battle.data.e_entryid, (Ids{2, 3, 6})) << "the last place, and the last of those who wait";
    battle.battle.stage.settle(*record);
    engine::world().frame(1.0 / 30);
    EXPECT_TRUE(battle[6]->isEntry && !battle[4]->isEntry);
    // With 4 and 5 dead only 2, 3 and 6 live, which is not more than the field holds, so nobody is
    // exchanged.
    for (int32_t id : {4, 5}) battle[id]->hp = battle[id]->resultHp = 0;
    EXPECT_TRUE(exchange()->getReplaceMember().isEmpty());
}

TEST(BattleFunctions, ChangeForms) {
    // The numbers under "shift" count the callable ones from 1, so the enemy's further forms are
    // 990200 and then 990300.
    WaitingBattle battle({.party = {{100100}},
                          .enemies = {{{990100, 3000, 300, {}, {{"shift", Value::array({1, 2})}}}}},
                          .callable = {{990200, 5000}, {990300, 6000}}});
    auto enemy = battle[2];
    // Two bars at once: the form in between is passed over and the enemy stands at the second one
    // with that one's full HP. The record still lists the HP of both steps.
    auto record = battle.run({{FUNC::BREAK_GAUGE_DOWN, TO::ENEMY, "[1000,2]"}}, 1, 2);
    EXPECT_EQ(std::tuple(enemy->getSvtId(), enemy->hp, enemy->shiftDeckIndex), std::tuple(990300, 6000, 2));
    ASSERT_TRUE(record->afterActionData && record->afterActionData->ShiftGauge());
    EXPECT_EQ(record->afterActionData->ShiftGauge()->ShiftHpDataList.size(), 2u);
    record = battle.run({{FUNC::BREAK_GAUGE_DOWN, TO::ENEMY, "[1000,1]"}}, 1, 2);
    EXPECT_TRUE(!record->afterActionData && record->getBuffList()[0]->IsNoEffect) << "that was the last one";

    record = battle.run({{FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:1]"}}, 1, 2);
    EXPECT_EQ(battle[1]->getSvtId(), 990200);
    EXPECT_TRUE(record->afterActionData->isSkillShift);
    EXPECT_FALSE(record->getShiftServant()) << "the skill itself would show the new one too soon";
    // The change of form travels in the data that follows the action, so that part is settled here
    // and not the record itself.
    battle.battle.stage.settle(*record->afterActionData);
    for (auto& card : battle.data.draw_commandlist) EXPECT_EQ(card->svtId, 990200) << "its cards follow";
}

TEST(BattleFunctions, WhoeverLosesHisClassLosesTheHpThatItGaveHim) {
    TestBattle{}; // loads the tables
    constexpr int32_t robust = 970001;
    makeSkillRow(robust, {{FUNC::ADD_STATE,
                           TO::SELF,
                           "[1000,-1,-1,700]",
                           {{"vals", Value::array({makeBuffRow(BuffList::TYPE::ADD_MAXHP)})}}}});
    // The skill has to be complete before the battle is built, because its 700 is expected in the
    // HP from the start.
    table<SkillMaster>().getEntityFromId(robust)->type = 2; // passive
    WaitingBattle battle({.party = {{100100, 10000, 1000, {{"classPassive", Value::array({robust})}}}},
                          .callable = {{990200, 10000}},
                          .isLoaded = false});
    EXPECT_EQ(battle[1]->hp, 10700);
    battle.run({{FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:1]"}});
    // The new form brings no such passive, so the 700 goes away with the old one: 10700 becomes
    // 10000.
    EXPECT_EQ(battle[1]->hp, 10000);
}

TEST(BattleFunctions, GiveBarsBackAndMoreOfThemWhereTheySaySo) {
    for (auto [values, lowest] : {std::pair("[1000,1]", 2), std::pair("[1000,1,ChangeMaxBreakGauge:1]", 1)}) {
        WaitingBattle battle({.party = {{100100}},
                              .enemies = {{{990100, 3000, 300, {}, {{"shift", Value::array({1, 2, 1})}}}}},
                              .callable = {{990200, 5000}, {990300, 6000}}});
        auto enemy = battle[2];
        // Three bars down leads to the third form; one bar back up then returns to the second,
        // 990300 with its full 6000.
        battle.run({{FUNC::BREAK_GAUGE_DOWN, TO::ENEMY, "[1000,3]"}}, 1, 2);
        enemy->lowLimitShift = 2; // bars that it has never had
        battle.run({{FUNC::BREAK_GAUGE_UP, TO::ENEMY, values}}, 1, 2);
        EXPECT_EQ(std::tuple(enemy->getSvtId(), enemy->hp, enemy->shiftDeckIndex), std::tuple(990300, 6000, 2));
        // Getting a bar back leaves the limit at 2. Only with ChangeMaxBreakGauge does it move
        // down to 1, which makes room for one bar more.
        EXPECT_EQ(enemy->lowLimitShift, lowest) << values;
    }
}

TEST(BattleFunctions, DamageWakesAndIsGivenBack) {
    WaitingBattle battle;
    auto sleeping = battle[4];
    auto sleep = make<BattleBuffData::BuffData>();
    sleep->buffId = makeBuffRow(BuffList::TYPE::DONOT_ACT, {{"script", Value::dictionary({{"DamageRelease", 1}})}});
    // No limit by turns or uses, so only the damage can end the sleep.
    sleep->turn = sleep->count = -1;
    sleeping->BuffData()->addBuff(sleep, true);
    EXPECT_FALSE(sleeping->isAction());
    battle[1]->accumulationDamage = 800;
    // A rate of 0 misses for certain, and a miss must not use up the damage stored for the answer.
    battle.run({{FUNC::DAMAGE_NP_COUNTER, TO::ENEMY, "[0,1500]"}});
    EXPECT_EQ(battle[1]->accumulationDamage, 800) << "it missed";
    battle.run({{FUNC::DAMAGE_NP_COUNTER, TO::ENEMY, "[1000,1500]"}});
    EXPECT_EQ(battle[1]->accumulationDamage, 0);
    // The stored 800 is returned at 1500 thousandths, which makes 1200, and the store is empty
    // afterwards.
    EXPECT_EQ(sleeping->resultHp, 3000 - 1200);
    EXPECT_TRUE(sleeping->isAction());
}

TEST(BattleFunctions, OfCommandCodesRestAfterTheirCardHasStruck) {
    WaitingBattle battle;
    constexpr int32_t CODE = 8400010, SKILL = 840001;
    makeSkillRow(SKILL, {}); // three turns
    auto buff = giveBuff(battle[1], BuffList::TYPE::UP_ATK);
    buff->userCommandCodeId = 7;
    buff->masterCommandCodeId = CODE;
    // The buff is moved by hand into the passive list, so that it is found there and nowhere else.
    battle[1]->BuffData()->activeList = BattleBuffData::Buffs::empty();
    battle[1]->BuffData()->passiveList.add(buff);
    // Asks for the buffs of command code 7 as a card of his would, and tells whether this one was
    // awake for it.
    auto strike = [&] {
        BattleBuffData::Buffs active;
        battle[1]->BuffData()->SetCommandCodeBuffActiveFlg(7, active, true, false);
        return buff->isActiveCC;
    };
    EXPECT_TRUE(strike());
    auto record = make<BattleActionData>();
    for (int32_t turn = 1; turn <= 3; ++turn) {
        // Each turn tries once before it passes. These failed tries must not start the rest anew,
        // or the code would still be resting after the third turn.
        EXPECT_FALSE(strike()) << turn;
        battle[1]->turnProgressing(Ids::empty(), battle.battle.logic, true, *record);
    }
    EXPECT_TRUE(strike());
}
