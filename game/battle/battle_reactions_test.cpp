// Treasure devices, skills and what follows from an action.
#include "game/battle/test_functions.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include <gtest/gtest.h>

using namespace game;
using FUNC = FuncList::TYPE;
using TO = Target::TYPE;
using BUFF = BuffList::TYPE;
using STATUS = BattleServantData::STATUS;

// Three fighters a side: the player's get the ids 1 to 3 and the enemies 4 to 6, which the tests
// below use as plain numbers. Their 10000 and 90000 HP are what the damage checks subtract from.
static const TestSetup withDevices = {
    .party = TestSide(3, {100100, 10000, 1000, {{"treasureDeviceId", 1001001}, {"skillId1", 1001001}}}),
    .enemies = {TestSide(3, {990100, 90000, 300, {{"treasureDeviceId", 9901001}}})}};
// Adds a skill row of level 1 with a single function and returns its id. The counter is static, so
// ids go on from 900001 through all tests of the process and no row replaces an earlier one. Buffs
// refer to such a skill as {id, 1}, its id and level.
static int32_t makeSkill(const TestFunction& function, Value script = {}) {
    static int32_t last = 900000;
    auto row = Value::dictionary({{"skillId", ++last},
                                  {"lv", 1},
                                  {"funcId", Value::array({makeFunctionRow(function)})},
                                  {"svals", Value::array({function.values})},
                                  {"script", script}});
    table<SkillLvMaster>().Updated(Value::array({row}));
    return last;
}

struct BattleDevices : testing::Test {
    WaitingBattle battle{withDevices};
    BattleLogicSpecial& devices = *battle.battle.logic.logicspecial;
    Ref<BattleServantData> owner = battle[1];
    // Sets the first servant's gauge, takes the task for his device and turns it into a record.
    // The task is there even when the gauge is too low; the refusal shows as an empty record from
    // createSpecialData, so callers must check it before they read it.
    Ref<BattleActionData> use(int32_t gauge, int32_t chain) {
        owner->nplineCount = 3;
        owner->np = gauge;
        auto task = devices.taskTresureDvcAlways(LOGICTYPE::PLAYER_SP1_ALWAYS, battle.data)[0];
        task->getCommand()->ChainCount(chain);
        return devices.createSpecialData(task);
    }
};

TEST_F(BattleDevices, StrikeHarderWithTheirCharge) {
    struct Case {
        int32_t lines, chain, charge; // gauge lines in tenths
    };
    auto device = table<TreasureDvcLvMaster>().getEntityFromId(1001001, 1);
    // The expected charges fit the gauge in percent of a line plus 100 for each step of the chain,
    // held at 500. 15 tenths and a chain of 1 give 150 + 100 = 250; 30 tenths and a chain of 4
    // would give 700 and stay at 500.
    for (auto& c : {Case{10, 0, 100}, Case{15, 1, 250}, Case{30, 2, 500}, Case{30, 4, 500}}) {
        // Drops the buff that the previous case left on this enemy, because exactly one is
        // expected below.
        battle[4]->BuffData()->Initialize();
        auto record = use(owner->lineMaxNp * c.lines / 10, c.chain);
        ASSERT_TRUE(record);
        EXPECT_EQ(record->npPer, c.charge);
        EXPECT_TRUE(record->isTypeTA());
        EXPECT_EQ(record->getDamageTargetIdList(), (Ids{4, 5, 6}));
        auto buffs = battle[4]->BuffData()->getActiveListDebug();
        ASSERT_EQ(buffs.size(), 1u);
        // The device's second function gives the buff, hence index 1 here and in getBuffList. Its
        // fourth value is the strength, and it has to come from the row of values for this charge.
        EXPECT_EQ(buffs[0]->param, device->getValues(c.charge)[1][3]);
        EXPECT_EQ(record->getBuffList(1)[0]->isOverCharge, c.charge > 100);
        EXPECT_EQ(owner->np, 0);
        battle.battle.stage.settle(*record);
        EXPECT_LT(battle[4]->hp, 90000);
    }
}
TEST_F(BattleDevices, NeedAGaugeAndATarget) {
    // One point below a full line is refused, and the gauge keeps what it had.
    EXPECT_FALSE(use(owner->lineMaxNp - 1, 0));
    EXPECT_EQ(owner->np, owner->lineMaxNp - 1);
    // With both HP values at zero on all three enemies, a full gauge still finds nobody to strike.
    for (int32_t id : {4, 5, 6}) battle[id]->hp = battle[id]->resultHp = 0;
    EXPECT_FALSE(use(owner->lineMaxNp, 0));
    EXPECT_EQ(owner->np, owner->lineMaxNp) << "nothing is spent";
}

TEST_F(BattleDevices, OfSeveralFilmsTellWhichOneWasSeen) {
    auto& device = *owner->TreasureDevice();
    // A single candidate with a single weight leaves the draw only one possible result, so the
    // test doesn't depend on the seed.
    device.script = Value::dictionary({{"randomSeqIds", Value::array({7})}, {"randomWeights", Value::array({1})}});
    auto end = [&] {
        battle.battle.stage.settle(*use(owner->lineMaxNp, 0));
        std::vector<int32_t> seen;
        for (auto& play : battle.data.firstNpPlayList) seen.push_back(play.seqId);
        return seen;
    };
    EXPECT_EQ(end(), std::vector<int32_t>{}) << "nothing was drawn";
    // The draw happens here, apart from the use of the device. The first use left the list empty,
    // so the 7 below can only come from this draw.
    device.getRandomSeqIdEachLimit(0);
    EXPECT_EQ(end(), std::vector<int32_t>{7});
}

struct BattleReactions : testing::Test {
    WaitingBattle battle{withDevices};
    BattleData& data = battle.data;
    BattleLogicReaction& reaction = *battle.battle.logic.logicReaction;
    // Puts a fighter at zero HP without playing a death, so that the checks under test are the
    // first to notice it. Both values are set, the present HP and the result.
    void fell(int32_t id) { battle[id]->hp = battle[id]->resultHp = 0; }
    // Reduces tasks to pairs of type and actor, in their order, so that a whole queue can be
    // compared at once.
    static std::vector<std::pair<ActionType, int32_t>> told(const Tasks& tasks) {
        std::vector<std::pair<ActionType, int32_t>> list;
        for (auto& task : tasks) list.emplace_back(task->actiontype, task->getActorId());
        return list;
    }
};
using Reactions = std::vector<std::pair<ActionType, int32_t>>;

TEST_F(BattleReactions, TheFallenDieOnceOrSurvive) {
    // Each of the four has a different part: 1 and 4 simply die, 2 has guts, and 5 is still the
    // aim of a chain.
    for (int32_t id : {1, 2, 4, 5}) fell(id);
    battle[5]->setOverKillTargetId(1); // the chain goes on
    giveBuff(battle[2], BUFF::GUTS, 700, 1)->row()->script = Value::dictionary({{"gutsText", "Not yet!"}});
    EXPECT_EQ(told(reaction.checkResurrection()), (Reactions{{ActionType::RESURRECTION, 2}}));
    // 2 went to the resurrections and 5 is held back by its overkill target, so only 4 and 1 are
    // left. Asking again gives nothing: a fall is reported once.
    auto dead = reaction.checkDead();
    EXPECT_EQ(told(dead), (Reactions{{ActionType::DEAD, 4}, {ActionType::DEAD, 1}})) << "who doesn't act comes first";
    EXPECT_TRUE(reaction.checkDead().isEmpty() && reaction.checkResurrection().isEmpty());

    // A task made by hand with 2 as its actor is enough for createResurrection. The 700 HP he
    // comes back with are the value of his guts buff.
    auto task = make<BattleLogicTask>();
    task->setActor(BattleLogicTask::ACTORTYPE::PLAYER_SERVANT, 2);
    auto record = reaction.createResurrection(task);
    EXPECT_EQ(record->getBuffList()[0]->popLabel, "Not yet!") << "what his state says";
    EXPECT_EQ(std::tuple(battle[2]->hp, battle[2]->status), std::tuple(700, STATUS::NOMAL));
    EXPECT_FALSE(battle[2]->isGuts()) << "used up";

    // The aim is on the enemy whose death is shown, so it has to be given up and becomes -1. A
    // second call with the same task gives no record, which keeps a death from being shown twice.
    data.globaltargetId = 4;
    EXPECT_EQ(reaction.createDeadMotion(dead[0])->motionname, "MOTION_DEAD");
    EXPECT_EQ(data.globaltargetId, -1);
    EXPECT_FALSE(reaction.createDeadMotion(dead[0]));
}
TEST_F(BattleReactions, DeathFiresSkills) {
    auto revenge = giveBuff(battle[4], BUFF::DEAD_FUNCTION);
    revenge->vals = {makeSkill({FUNC::LOSS_HP, TO::ENEMY, "[1000,500]"}), 1};
    // Notes 2 as the one who damaged this enemy. The skill that fires on its death takes its
    // target from here, which is why 2 is expected below and not the first of the party.
    battle[4]->setActionHistory(2, BattleServantActionHistory::TYPE::DAMAGE_COMMAND, 0, true);
    fell(4);
    auto tasks = reaction.createTaskDead(4);
    EXPECT_EQ(
        told(tasks),
        (Reactions{{ActionType::SKILL, 4}, {ActionType::PROC_BUFFDEAD, 4}, {ActionType::ENEMYLOGIC_ENEMYDEAD, 4}}));
    EXPECT_EQ(tasks[0]->getTarget(), 2) << "whoever did it";
}
TEST(BattleDeaths, WhoIsRaisedByThemAndFallsAgainFallsForGood) {
    TestBattle{}; // loads the tables
    // Raises the target and fells it again within one skill. If such a death could fire the skill
    // once more, the battle would never be won.
    std::vector<TestFunction> raises = {{FUNC::RESURRECTION, TO::ENEMY, "[1000,50]"},
                                        {FUNC::FORCE_INSTANT_DEATH, TO::ENEMY, "[1000,1000]"}};
    makeSkillRow(970001, raises);
    // The same two functions aimed at the owner. The first skill belongs to the killer and aims at
    // his enemy; the second belongs to the fallen one and has to reach himself.
    for (auto& function : raises) function.target = TO::SELF;
    makeSkillRow(970002, raises);
    for (bool isByKiller : {true, false}) {
        TestBattle battle({.party = TestSide(3, {100100, 90000, 5000}),
                           .enemies = {{{990100, 10, 1}, {990200, 10, 1}}},
                           .isLoaded = false});
        // Counts the deaths shown in the whole battle. Two enemies that fall, are raised and fall
        // again make 2 * 2 = 4, so a fifth would mean that somebody was raised twice.
        int32_t falls = 0;
        battle.stage.watch = [&](const BattleActionData& record) { falls += record.isDeadMotion(); };
        battle.stage.tactics = [&](SilentStage& stage) {
            for (int32_t id : {1, 2, 3}) {
                if (isByKiller) giveBuff(battle[id], BUFF::DEADATTACK_FUNCTION)->vals = {970001, 1};
            }
            if (!isByKiller) giveBuff(battle[4], BUFF::DEAD_FUNCTION)->vals = {970002, 1};
            stage.logic->endSelectSkillFaze();
        };
        EXPECT_TRUE(battle.play() && battle.data.isResultWin()) << isByKiller;
        EXPECT_LE(falls, 4) << isByKiller;
    }
}
TEST_F(BattleReactions, BlowsAnswerBlowsUntilEachHasAnswered) {
    // Thorns cost whoever struck 50 HP. Fighters 1, 4 and 5 have them and 6 has none, so 6 shows
    // the plain loss of 100. 1 is answered by 4 and 5 and loses 2 * 50; he answers each of them
    // once, and there it ends, although all three still have the buff.
    int32_t thorns = makeSkill({FUNC::DAMAGE_VALUE, TO::ENEMY, "[1000,50]"});
    for (int32_t id : {1, 4, 5}) giveBuff(battle[id], BUFF::DAMAGE_FUNCTION)->vals = {thorns, 1};
    BattleLogicFunction::Options options;
    options.isCreateSideEffect = true;
    auto record = battle.run({{FUNC::DAMAGE_VALUE, TO::ENEMY_ALL, "[1000,100]"}}, 1, 4, options);
    for (int32_t time : {1, 2}) { // what was shown doesn't count again
        battle.battle.stage.settle(*record);
        EXPECT_EQ(battle[1]->hp, 10000 - 2 * 50) << "struck by both of them, " << time;
        EXPECT_EQ(battle[4]->hp, 90000 - 100 - 50) << "and he strikes back at each";
        EXPECT_EQ(battle[5]->hp, 90000 - 100 - 50);
        EXPECT_EQ(battle[6]->hp, 90000 - 100);
    }
}
TEST_F(BattleReactions, ATurnsEndCountsBuffsDownAndFiresTheirSkills) {
    auto& upkeep = *battle.battle.logic.logicnomal;
    auto own = giveBuff(battle[1], BUFF::SELFTURNEND_FUNCTION);
    own->vals = {makeSkill({FUNC::GAIN_NP, TO::SELF, "[1000,10]"}), 1};
    auto brief = giveBuff(battle[1], BUFF::UP_ATK, 100);
    // Its only turn ends below, so of the two buffs just the lasting one that fires the skill
    // remains.
    brief->turn = 1;
    upkeep.createStartTurn(nullptr);
    EXPECT_FALSE(upkeep.createEndTurnPlayer(nullptr)) << "nothing to see";
    EXPECT_EQ(battle[1]->BuffData()->getActiveListDebug().size(), 1u);
    auto& queue = battle.battle.logic.list_logic;
    // The skill isn't played within createEndTurnPlayer but waits in the queue as a task of its
    // own. It is marked checkAlive, and the test takes it out again without playing it.
    ASSERT_EQ(queue.size(), 1u);
    EXPECT_TRUE(queue[0]->isSKill() && queue[0]->checkAlive);
    queue.clear();
}

TEST(BattleSkillUse, HasConditions) {
    WaitingBattle battle(withDevices);
    auto servant = battle[1];
    auto& skills = *battle.battle.logic.logicSkill;
    // Half of the HP is 500 in thousandths, right on the limit of the first cases: 500 holds for
    // both HIGHER and LOWER, so both include the limit, and 501 fails. Limits may be numbers or
    // text, and one that isn't a number, such as "many", forbids nothing.
    servant->hp = servant->getMaxHp() / 2;
    struct Case {
        const char* name;
        Value limit;
        bool holds;
    };
    for (auto& c : {Case{"HP_PER_HIGHER", 500, true}, Case{"HP_PER_HIGHER", 501, false},
                    Case{"HP_PER_LOWER", "500", true}, Case{"HP_VAL_LOWER", 10, false}, Case{"NP_HIGHER", 1, false},
                    Case{"NP_LOWER", 0, true}, Case{"STAR_HIGHER", 90, false}, Case{"STAR_HIGHER", "many", true}}) {
        auto skill = BattleLogicSkill::skillOf(1, {makeSkill({}, Value::dictionary({{c.name, c.limit}})), 1});
        skill->type = BattleSkillInfoData::TYPE::SERVANT_SELF;
        std::string text;
        EXPECT_EQ(skills.checkConditions(skill, text), c.holds) << c.name;
        // The text gives the reason for a refusal, so it is filled exactly when the condition
        // fails.
        EXPECT_EQ(text.empty(), c.holds);
        // The same skill with the same script passes as MASTER_EQUIP: the conditions bind only the
        // servant's own skill here.
        skill->type = BattleSkillInfoData::TYPE::MASTER_EQUIP;
        EXPECT_TRUE(skills.checkConditions(skill, text));
    }
    EXPECT_EQ(skills.GetHitGimmickSkillId({0, 5, 0}), 1);
}

TEST(BattleParts, TheAimFollowsThemAndTheyGrowAgain) {
    // The second argument names who takes over the aim when this part falls: 0 is the upper part,
    // 1 the core and 2 the lower one. With one player the parts get the ids 2, 3 and 4 from top to
    // bottom.
    auto part = [](const char* place, int32_t next) {
        return TestFighter{990100, 3000, 300, {}, {{place, 1}, {"deadChangePos", next}}};
    };
    WaitingBattle battle(
        {.party = {{100100}},
         .enemies = {{part("multiTargetUp", 2), part("multiTargetCore", 1), part("multiTargetUnder", 1)}}});
    auto& data = battle.data;
    auto& upkeep = *battle.battle.logic.logicnomal;
    // Lets the core, id 3, use a skill with this script. The function reads its directions from
    // the skill's row, so the record must carry skillInfo. What matters comes back as the record
    // that follows the action, or as nothing.
    auto use = [&](FUNC type, Value script) {
        int32_t id = makeSkill({type, TO::SELF, "[1000,700]"}, script);
        auto record = make<BattleActionData>();
        record->actorId = 3;
        record->skillInfo = BattleLogicSkill::skillOf(3, {id, 1});
        return battle.run(record, {{type, TO::SELF, "[1000,700]"}})->afterActionData;
    };
    data.globaltargetId = 3;
    auto moved = use(FUNC::MOVE_POSITION, Value::dictionary({{"up", 1}}));
    ASSERT_TRUE(moved);
    EXPECT_EQ(std::tuple(data.globaltargetId, moved->motionname), std::tuple(2, std::string("FOCUS_UP")));
    EXPECT_FALSE(use(FUNC::MOVE_POSITION, Value::dictionary({{"up", 1}}))) << "there is nothing above it";

    // The upper part falls: the lower one is next.
    battle[2]->hp = battle[2]->resultHp = 0;
    // Together with the HP above and the id below, this is the state that a played death leaves
    // behind. The upper part names 2, the lower part, so the aim goes to id 4.
    battle[2]->setDeadAnimeFlg(true);
    data.justDeadTargetId = 2;
    auto focus = upkeep.createStartEnemyTurn(nullptr);
    ASSERT_TRUE(focus);
    EXPECT_EQ(std::tuple(data.globaltargetId, focus->motionname), std::tuple(4, std::string("FOCUS_UNDER")));
    EXPECT_FALSE(upkeep.createStartEnemyTurn(nullptr)) << "once";

    // Both outer parts are asked for, but only the upper one has fallen, so one revival comes and
    // no second record follows it.
    auto revival = use(FUNC::REVIVAL, Value::dictionary({{"revivalUp", 1}, {"revivalUnder", 1}}));
    ASSERT_TRUE(revival && !revival->afterActionData) << "only what has fallen";
    battle.battle.stage.settle(*revival);
    EXPECT_TRUE(battle[2]->isAlive() && battle[2]->hp == 700 && !battle[2]->isDeadAnimation());
}
TEST(BattleParts, WhatGrowsAgainLaterFightsOn) {
    auto part = [](const char* place, int32_t hp) {
        return TestFighter{990100, hp, 300, {}, {{place, 1}, {"deadChangePos", 1}}};
    };
    TestBattle battle(
        {.party = TestSide(3, {100100, 90000, 2000}),
         .enemies = {{part("multiTargetUp", 10), part("multiTargetCore", 90000), part("multiTargetUnder", 9000)}}});
    auto place = [&] { return battle.data.getServantIndex(true, 4); };
    int32_t turn = 0;
    battle.stage.tactics = [&](SilentStage& stage) {
        // The party has the ids 1 to 3, so 4 is the upper part. With 10 HP it falls early and has
        // left its place by the third turn.
        if (++turn == 1) battle.data.globaltargetId = 4;
        if (turn == 3) {
            EXPECT_EQ(place(), -1) << "it has gone";
            // HP come first, then the return to the field. The place is checked a turn later, and
            // winning the battle shows that the part can be beaten once more.
            battle[4]->setHp(700, false);
            battle.data.raise(battle[4]);
        }
        if (turn == 4) EXPECT_NE(place(), -1);
        // From turn 99 on nobody ends the turn, so a battle that can't be won stands still and
        // fails instead of running forever.
        if (turn < 99) stage.logic->endSelectSkillFaze();
    };
    EXPECT_TRUE(battle.play() && battle.data.isResultWin());
}

TEST(BattleParts, FightOnWithoutTheirCore) {
    auto part = [](const char* place, int32_t next, int32_t hp) {
        return TestFighter{990100, hp, 300, {}, {{place, 1}, {"deadChangePos", next}}};
    };
    for (int32_t next : {0, 1, -1}) { // its upper part follows it, nobody does, and it names none
        TestBattle battle({.party = TestSide(3, {100100, 90000, 2000}),
                           .enemies = {{part("multiTargetUp", 1, 9000), part("multiTargetCore", next, 900),
                                        part("multiTargetUnder", 1, 9000)}}});
        int32_t turns = 0;
        battle.stage.tactics = [&](SilentStage& stage) {
            // Whatever the fallen core names, the aim must be on an existing fighter whenever the
            // player has to choose.
            EXPECT_TRUE(battle[stage.data->globaltargetId]) << next << ", turn " << turns;
            if (++turns < 50) stage.logic->endSelectSkillFaze();
        };
        EXPECT_TRUE(battle.play() && battle.data.isResultWin()) << next;
    }
}

TEST(WaveStart, ASkillFellsForGood) {
    makeBuffRow(BUFF::WAVESTART_FUNCTION);
    WaitingBattle battle;
    makeSkillRow(970001, {{FUNC::FORCE_INSTANT_DEATH, TO::ENEMY_ALL}});
    giveBuff(battle[1], BUFF::WAVESTART_FUNCTION)->vals = {970001, 1};
    // Sets the step by hand, so that checkWaveBuff does its work without the battle having walked
    // there.
    battle.data.progresslistflg = BattleData::PROGRESS::WAVEBUFF;
    battle.battle.logic.checkWaveBuff();
    // Ten frames of 0.1 give the deaths one second to play out. Both flags are needed below: the
    // death was shown and the drop was dealt with.
    for (int32_t i = 0; i < 10; ++i) world().frame(0.1);
    for (int32_t enemy : {4, 5, 6}) EXPECT_TRUE(battle[enemy]->isDeadAnime && battle[enemy]->IsAlreadyDrop) << enemy;
}
