// A battle that is interrupted in any of its turns goes on as it would have.
#include "engine/core/test_log.h"
#include "game/battle/test_functions.h"
#include "game/masterdata/tables/battle/ai_act.h"
#include "game/masterdata/tables/battle/ai_field.h"
#include "game/masterdata/tables/quest/stage.h"
#include <gtest/gtest.h>

using namespace game;

// Plays the battle once without a break and notes what the player sees at each choice. Then it
// closes a new battle at each of these choices in turn, resumes it, and expects the remaining
// choices and the outcome to be the same.
TEST(BattleResume, GoesOnAsItWouldHave) {
    std::vector<Value::Member> device = {{"treasureDeviceId", 1001001}, {"skillId1", 1001001}, {"skillLv1", 3}};
    TestSetup setup{.party = {{100100, 5000, 900, device}, {100200, 9000, 900, device}, {100300, 9000, 900}, {100400}},
                    .enemies = {{{990100, 4000, 4000}, {990200, 9000, 4000}},
                                {{990300, 9000, 4000}, {990100, 4000}, {990200, 4000}, {990200, 3000}}},
                    .questId = 1000002,
                    .isSaved = true};
    auto row = TestBattle::row(setup);
    row.set("verifyMode", 1);

    // The player uses each skill as soon as it is ready.
    using Moment = std::array<int32_t, 4>; // wave, turn, skills that wait, stars
    // Does one thing per call and returns what was there before it. Every skill still charging is
    // counted, but only the first ready one is used; the next ready one gets its turn when the
    // player is asked again.
    auto act = [](SilentStage& stage) {
        Moment now{stage.data->wavecount, stage.data->turnCount, 0, stage.data->getTotalCriticalPoint()};
        Ref<BattleSkillInfoData> ready;
        for (auto& servant : stage.data->getFieldPlayerServantList()) {
            for (auto& skill : servant->getActiveSkillInfos()) {
                if (!skill->isChargeOK()) ++now[2];
                if (!ready && skill->isUseSkill && skill->isChargeOK()) ready = skill;
            }
        }
        if (ready)
            stage.logic->wantUseSkill(ready, ready->svtUniqueId, -1);
        else
            stage.logic->endSelectSkillFaze();
        return now;
    };
    std::vector<Moment> moments;
    std::string expected;
    {
        // The battle lives in a block of its own so that it is gone before the next one is built
        // in the same world. Its outcome has to be read before that.
        TestBattle battle(row, setup);
        battle.stage.tactics = [&](SilentStage& stage) { moments.push_back(act(stage)); };
        ASSERT_TRUE(battle.play());
        expected = battle.outcome();
    }
    // With too few choices the loop below would prove little.
    ASSERT_GT(moments.size(), 8);
    for (size_t stop = 0; stop < moments.size(); ++stop) {
        {
            TestBattle battle(row, setup);
            size_t acts = 0;
            battle.stage.tactics = [&](SilentStage& stage) {
                // With stop = 2 the player acts twice and does nothing on the third call. That
                // call raises acts to 3, which ends the loop, so the battle is closed while it
                // waits for choice number 2, counted from 0. The resumed one has to begin with
                // exactly that choice.
                if (acts++ < stop) act(stage);
            };
            while (acts <= stop && !battle.isOver()) world().frame(0.1);
        }
        // Built from the same row and setup as the closed battle, so that it finds what that one
        // saved and goes on from there.
        TestBattle battle(row, setup);
        std::vector<Moment> rest;
        battle.stage.tactics = [&](SilentStage& stage) { rest.push_back(act(stage)); };
        ASSERT_TRUE(battle.play());
        EXPECT_EQ(rest, std::vector<Moment>(moments.begin() + ptrdiff_t(stop), moments.end())) << stop;
        EXPECT_EQ(battle.outcome(), expected) << "interrupted at " << stop;
    }
    takeLog();
}

// The player uses the first one's skills, each in its turn. Then the battle is closed in its second turn, or not.
static std::string playTo(int32_t last, const TestSetup& setup, std::vector<int32_t> turnsOfSkills, bool isClosed) {
    // Whatever an earlier run saved would otherwise be resumed here.
    BattleData::DeleteContinueData();
    std::string told;
    // Kept outside the loop, so that the resumed battle goes on with the next skill and doesn't
    // repeat those already used.
    size_t used = 0;
    // Closed: first up to turn 2, then up to the last. Not closed: the first pass already reaches
    // the last turn, and the loop ends after it.
    for (int32_t stop : {isClosed ? 2 : last, last}) {
        TestBattle battle(setup);
        bool hasStopped = false;
        battle.stage.watch = [&](const BattleActionData& record) {
            if (record.motionname.starts_with("FOCUS")) told += record.motionname + " ";
        };
        battle.stage.tactics = [&](SilentStage& stage) {
            // The turn that stops a battle is neither told nor played. With a last turn of 4, the
            // closed battle tells turn 1 and the resumed one turns 2 and 3, the same as a single
            // battle would tell.
            if (stage.data->turnCount >= stop) hasStopped = true;
            if (hasStopped) return;
            // Returns before anything is told, so that a turn is told once, after its skills. For
            // {1, 1, 2} the first two skills go in turn 1 and the third in turn 2.
            if (used < turnsOfSkills.size() && turnsOfSkills[used] == stage.data->turnCount)
                return stage.logic->wantUseSkill(battle[1]->getSelfSkillInfo(int32_t(used++)), 1, -1);
            told += std::to_string(stage.data->turnCount) + ": aim " + std::to_string(stage.data->globaltargetId);
            for (auto& enemy : stage.data->enemy_datalist)
                told += ", " + std::to_string(enemy->hp) + " in form " + std::to_string(enemy->shiftDeckIndex);
            told += "; ";
            stage.logic->endSelectSkillFaze();
        };
        // At most 900 frames of 0.1, so a battle that hangs ends the run after 90 seconds of its
        // own time.
        for (int32_t i = 0; i < 900 && !hasStopped && !battle.isOver(); ++i) world().frame(0.1);
        if (stop == last) break;
    }
    return told;
}
TEST(BattleResume, WhatTheLastTurnLeftCountsOn) {
    using FUNC = FuncList::TYPE;
    using TO = Target::TYPE;
    TestBattle{}; // loads the tables
    // Gives the first servant these skills. The keys in his row count from 1, while playTo asks
    // for the skills from 0.
    auto party = [](std::vector<int32_t> skills) {
        TestFighter first{100100, 90000, 1};
        for (size_t i = 0; i < skills.size(); ++i) {
            first.more.push_back({"skillId" + std::to_string(i + 1), skills[i]});
            first.more.push_back({"skillLv" + std::to_string(i + 1), 1});
        }
        return TestSide{first, {100200, 90000, 1}, {100300, 90000, 1}};
    };
    // Whose turn it was: a skill breaks no bar of an enemy with another form.
    makeSkillRow(970001, {{FUNC::LOSS_HP, TO::ENEMY, "[1000,5000]"}});
    TestSetup bars{.party = party({970001}),
                   .enemies = {{{990400, 3000, 1, {}, {{"shift", Value::array({1})}}}, {990600, 90000, 1}}},
                   .questId = 1000002,
                   .callable = {{990600, 7000, 1}},
                   .isSaved = true,
                   .isLoaded = false};
    // The skill is due in turn 2, just where the first battle is closed. It is therefore used
    // after resuming, and the result depends on the resumed battle knowing whose turn it is.
    EXPECT_EQ(playTo(4, bars, {2}, true), playTo(4, bars, {2}, false));

    // Which part fell as the enemies' turn ended: the aim moves on with the next one.
    makeSkillRow(970002, {{FUNC::ADD_STATE,
                           TO::ENEMY,
                           "[1000,3,-1,900]",
                           {{"vals", Value::array({makeBuffRow(BuffList::TYPE::REDUCE_HP)})}}}});
    for (auto [id, way] : {std::pair{970003, "up"}, {970004, "down"}}) {
        makeSkillRow(id, {{FUNC::MOVE_POSITION, TO::ENEMY, "[1000]"}});
        // The direction is read from the skill's script, so it is put into the finished row.
        table<SkillLvMaster>().getEntityFromId(id, 1)->script = Value::dictionary({{way, 1}});
    }
    auto part = [](const char* place, int32_t next, int32_t hp) {
        return TestFighter{990100, hp, 10, {}, {{place, 1}, {"deadChangePos", next}}};
    };
    TestSetup parts = bars;
    // The order counts: the aim goes up, then the state is put on the part aimed at, both in turn
    // 1. The third skill moves the aim down in turn 2, after the break.
    parts.party = party({970003, 970002, 970004});
    // The state's 900 is more than the 800 HP of the upper part, so that part falls to it, while
    // the other two with 90000 stay.
    parts.enemies = {
        {part("multiTargetUp", 1, 800), part("multiTargetCore", 0, 90000), part("multiTargetUnder", 1, 90000)}};
    EXPECT_EQ(playTo(4, parts, {1, 1, 2}, true), playTo(4, parts, {1, 1, 2}, false));
    takeLog();
}

TEST(BattleResume, AfterADefeatTheFieldActsAsItWouldHave) {
    TestBattle{}; // loads the tables
    auto put = [](auto& table, std::vector<Value::Member> row) {
        table.Updated(Value::array({Value::dictionary(std::move(row))}));
    };
    // The rows form a chain: the stage's script names the field's entry, that names the act, and
    // the act names this skill at level 1. All of them have the number 970001, and the watch below
    // knows the field's act by it.
    makeSkillRow(970001, {{FuncList::TYPE::LOSS_HP, Target::TYPE::ENEMY, "[1000,7]"}});
    put(table<AiActMaster>(), {{"id", 970001}, {"type", 40}, {"target", 1}, {"skillVals", Value::array({970001, 1})}});
    put(table<AiFieldMaster>(), {{"id", 970001},
                                 {"idx", 1},
                                 {"timing", 2},
                                 {"priority", 1},
                                 {"probability", 100},
                                 {"cond", 0},
                                 {"aiActId", 970001}});
    table<StageMaster>().getEntityFromId(1000002, 1, 1)->script =
        Value::dictionary({{"aiFieldIds", Value::array({Value::dictionary({{"id", 970001}})})}});
    // 30 HP against an enemy this strong bring the defeat early, while its 900000 HP keep the
    // battle from being won before turn 4.
    TestSetup setup{.party = {{100100, 30, 10}, {100200, 30, 10}, {100300, 30, 10}},
                    .enemies = {{{990400, 900000, 5000, {{"maxActNum", 3}}}}},
                    .questId = 1000002,
                    .isSaved = true,
                    .isLoaded = false};
    auto turnsOfTheField = [&](int32_t closedAfter) { // frames after the defeat; -1: not at all
        BattleData::DeleteContinueData();
        std::vector<int32_t> turns;
        // The first battle is closed a number of frames after the defeat, the second runs on to
        // turn 4. The countdown starts only once the party is beaten; with -1 it never does, and
        // one battle is enough.
        for (int32_t frames : {closedAfter, -1}) {
            TestBattle battle(setup);
            bool isBeaten = false;
            battle.stage.watch = [&](const BattleActionData& record) {
                // Notes the turn of each act of the field. An act that is lost or done twice
                // because of the break changes this list.
                if (record.skillInfo && record.skillInfo->skillId() == 970001) turns.push_back(battle.data.turnCount);
            };
            // Assigns and answers in one: it notes the defeat and returns true, so that the party
            // goes on.
            battle.stage.continues = [&] { return isBeaten = true; };
            while (battle.data.turnCount < 4 && (!isBeaten || frames < 0 || frames-- > 0)) world().frame(0.1);
            if (closedAfter < 0) break;
        }
        return turns;
    };
    auto expected = turnsOfTheField(-1);
    EXPECT_GE(expected.size(), 3);
    for (int32_t frames : {0, 3, 8}) EXPECT_EQ(turnsOfTheField(frames), expected) << frames;
    takeLog();
}

// The leader, who stays lying, takes the party along: whoever goes on has won the wave.
TEST(BattleResume, WhoFellWithTheLeaderGoesOnInTheNextWave) {
    TestBattle{}; // loads the tables
    makeSkillRow(970001, {{FuncList::TYPE::FORCE_INSTANT_DEATH, Target::TYPE::ENEMY_ALL}});
    TestSetup setup{.party = {{100100}},
                    .enemies = {{{990100, 1, 1, {}, {{"leader", 1}, {"kill", 4}}}, {990200, 90000, 1}}, {{990200}}},
                    .questId = 1000002,
                    .isSaved = true,
                    .isLoaded = false};
    auto row = TestBattle::row(setup);
    row.set("verifyMode", 1);
    auto nextWave = [&](bool isClosed) {
        BattleData::DeleteContinueData();
        std::string told;
        // The first pass is closed at the defeat and the second resumes it. Without closing, the
        // first pass already gets to the next wave.
        for (bool isClosing : {isClosed, false}) {
            TestBattle battle(row, setup);
            bool isBeaten = false;
            battle.stage.continues = [&] { return isBeaten = true; };
            battle.stage.tactics = [&](SilentStage& stage) {
                // Waves count from 0, so 1 is the second one. What is found at its first choice is
                // the result, and nothing is played after it.
                if (stage.data->wavecount == 1) {
                    told = "turn " + std::to_string(stage.data->turnCount) + ", " + battle.outcome();
                    return;
                }
                // The leader has 1 HP, and its death fells the whole party. The wave is thus won
                // and the party beaten at the same moment, which is the state that has to survive
                // the break.
                giveBuff(battle[2], BuffList::TYPE::DEAD_FUNCTION)->vals = {970001, 1};
                stage.logic->endSelectSkillFaze();
            };
            for (int32_t i = 0; i < 900 && told.empty() && !(isClosing && isBeaten); ++i) world().frame(0.1);
            if (!told.empty()) break;
        }
        return told;
    };
    auto expected = nextWave(false);
    // If neither run reached the second wave, both results would be empty and equal. This check
    // rules that out.
    EXPECT_TRUE(expected.starts_with("turn 1, ")) << expected;
    EXPECT_EQ(nextWave(true), expected);
    takeLog();
}

TEST(BattleResume, AnEnemyHasItsPartsWhateverItsCoreHasBecome) {
    auto part = [](const char* place, int32_t hp) { return TestFighter{990100, hp, 1, {}, {{place, 1}}}; };
    TestSetup setup{.party = TestSide(3, {100100, 90000, 2000}),
                    .enemies = {{part("multiTargetUp", 90000), part("multiTargetCore", 10)}},
                    .callable = {{990200, 900000, 1}},
                    .isSaved = true};
    // Gives the core a second form, the callable 990200, which has no place in its own row. With
    // 10 HP the core changes in the first turn.
    setup.enemies[0][1].script.push_back({"shift", Value::array({1})});
    BattleData::DeleteContinueData();
    // The saved data is deleted before the loop and not within it, so the second pass resumes what
    // the first one left in turn 2.
    for (bool isResumed : {false, true}) {
        TestBattle battle(setup);
        bool hasStopped = false;
        battle.stage.tactics = [&](SilentStage& stage) {
            hasStopped = stage.data->turnCount == 2;
            if (hasStopped) return;
            // Puts the core, id 5, before the upper part, id 4. The resumed battle starts in turn
            // 2 and doesn't swap, so it can only know this order from what was saved.
            std::swap(stage.data->enemy_datalist.own()[0], stage.data->enemy_datalist.own()[1]);
            stage.logic->endSelectSkillFaze();
        };
        while (!hasStopped && !battle.isOver()) world().frame(0.1);
        EXPECT_EQ(battle[5]->getSvtId(), 990200);
        // The core's new form names no place, so this must not be judged by what the core is now.
        EXPECT_TRUE(battle.data.isMultiTargetBattle) << isResumed;
        EXPECT_EQ(battle.data.enemy_datalist[0]->uniqueId, 5) << "they stand in the same order, " << isResumed;
    }
    takeLog();
}
