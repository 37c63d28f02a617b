// Battles that a number makes up, against enemies who call others, take other forms, stay lying and rise again: whoever
// closes the game after each of his actions plays the same battle as who plays it in one piece.
#include "engine/core/test_log.h"
#include "game/battle/test_road.h"
#include "game/masterdata/tables/battle/ai.h"
#include "game/masterdata/tables/battle/ai_act.h"
#include <gtest/gtest.h>
#include <random>

using namespace game;
using FUNC = FuncList::TYPE;
using TO = Target::TYPE;

// Acts, their skills and the two AI groups share the ids from FIRST_ACT on. The twelve acts reach
// 960011, so GUTS stays clear of them. The scripts use 3 and 4 for forms, 5 and 6 for those who
// are called.
static constexpr int32_t FIRST_ACT = 960000, GUTS = 960100, FIRST_FORM = 3, FIRST_CALLED = 5;

// What enemies do, by chance: at first they strike, afterwards they have other ideas.
static void makeActs() {
    const std::vector<TestFunction> skills = {
        {FUNC::CALL_SERVANT, TO::SELF, "[1000,0]"},
        {FUNC::CALL_SERVANT, TO::SELF, "[1000,1]"},
        {FUNC::SHIFT_SERVANT, TO::SELF, "[1000,ShiftNpcId:" + std::to_string(FIRST_FORM) + "]"},
        {FUNC::CHANGE_SERVANT, TO::SELF, "[1000,1]"},
        {FUNC::CHANGE_SERVANT, TO::SELF, "[1000,0]"},
        {FUNC::OVERWRITE_DEAD_TYPE, TO::PT_ALL, "[1000,4]"},
        {FUNC::FORCE_INSTANT_DEATH, TO::SELF},
        {FUNC::RESURRECTION, TO::PT_ALL, "[1000,1200]"},
        {FUNC::LOSS_HP, TO::ENEMY_ALL, "[1000,2500]"},
        {FUNC::FORCE_INSTANT_DEATH, TO::ENEMY_ALL},
        {FUNC::REPLACE_MEMBER, TO::SELF, "[1000]", {{"applyTarget", 2}}},
    };
    auto acts = Value::array(), thoughts = Value::array();
    // One round more than there are skills: round 0 makes the plain strike, and round i the act
    // for skills[i - 1], whose skill row has the same id as the act.
    for (int32_t i = 0; i <= int32_t(skills.size()); ++i) {
        int32_t id = FIRST_ACT + i;
        bool isSkill = i > 0;
        if (isSkill) makeSkillRow(id, {skills[size_t(i - 1)]});
        acts.add(Value::dictionary({{"id", id},
                                    {"type", isSkill ? 40 : 1},
                                    {"target", 1},
                                    {"skillVals", isSkill ? Value::array({id, 1}) : Value::array()}}));
        // Each act goes into both groups, and each thought names the second group in its avals.
        // The strike has 200 against 110 for the eleven skills together in the first group, but
        // only 30 against 110 in the second.
        for (int32_t group : {0, 1})
            thoughts.add(Value::dictionary({{"id", FIRST_ACT + group},
                                            {"idx", i + 1},
                                            {"actNum", -1},
                                            {"priority", 1},
                                            {"probability", isSkill ? 10 : 200 - 170 * group},
                                            {"aiActId", id},
                                            {"avals", Value::array({FIRST_ACT + 1, 0})}}));
    }
    table<AiActMaster>().Updated(acts);
    table<AiMaster>().Updated(thoughts);
    makeSkillRow(GUTS, {{FUNC::ADD_STATE,
                         TO::PT_ALL,
                         "[1000,-1,1,900,500]",
                         {{"vals", Value::array({makeBuffRow(BuffList::TYPE::GUTS)})}}}});
}
static Value battleOf(uint32_t number, TestSetup& setup) {
    std::mt19937 chance(number);
    // The standard fixes the numbers of mt19937, but not those of its distributions, hence the
    // plain remainder. The same number must give the same battle in both plays, and one draw more
    // or less anywhere changes all that follow.
    auto below = [&](uint32_t most) { return int32_t(chance() % most); };
    setup = RoadBattle::setup(number);
    auto rare = [&](TestFighter one) {
        one.more.push_back({"aiId", FIRST_ACT});
        one.script = {{"call", Value::array({FIRST_CALLED, FIRST_CALLED + 1})}, {"kill", below(2) ? 0 : 4}};
        if (!below(4)) one.script.push_back({"leader", 1});
        if (!below(3)) one.script.push_back({"shift", Value::array({FIRST_FORM + 1})});
        if (!below(3)) one.script.push_back({"change", Value::array({FIRST_FORM, FIRST_FORM})});
        return one;
    };
    for (auto& wave : setup.enemies)
        for (auto& enemy : wave) enemy = rare(enemy);
    // This has to come before the four rare ones join the list, since it would replace the aiId in
    // their more, and before the party gets its skillId3, which the forms would otherwise copy.
    for (auto& form : setup.callable) form.more = setup.party[0].more;
    for (int32_t svtId : {990400, 990600, 990100, 990200}) setup.callable.push_back(rare({svtId, 3000, 900}));
    for (auto& member : setup.party) member.more.push_back({"skillId3", below(2) ? GUTS : 0});
    auto row = TestBattle::row(setup);
    row.set("verifyMode", 1);
    int32_t place = below(6) ? 0 : 3; // some are free, or all in front
    // Each id is one or two above the last, so they rise and no two are alike. Starting from 0,
    // draws of 1, 0 and 2 give the places 1, 3 and 4.
    for (auto& member : row["battleInfo"]["myDeck"]["svts"].items()) member.set("id", place += 1 + !below(3));
    return row;
}

// The two plays are compared by this text alone, so a difference counts only if it is told here.
// Charge turns are told for the player's side only.
static std::string tell(TestBattle& battle) {
    std::ostringstream told;
    told << battle.outcome() << "\n  they stand";
    for (auto* places : {&battle.data.p_entryid, &battle.data.e_entryid})
        for (int32_t id : *places) told << " " << id;
    for (auto& one : battle.data.getServantList()) {
        told << "; " << one->uniqueId << " is " << one->getSvtId();
        for (auto& skill : one->getActiveSkillInfos())
            if (!one->isEnemy) told << " " << skill->chargeTurn;
    }
    return told.str();
}
// How things stand each time that the player may act, and at the end.
static std::vector<std::string> play(uint32_t number, bool isClosed) {
    TestSetup setup;
    auto row = battleOf(number, setup);
    std::vector<std::string> moments;
    // What an earlier play left behind must not be taken up. It stands outside the loop because
    // the passes of a closed play live on that very data.
    BattleData::DeleteContinueData();
    for (bool isOver = false; !isOver;) {
        // Each pass is one sitting: leaving the loop body destroys the battle, and the next pass
        // builds another from the same row and setup.
        TestBattle battle(row, setup);
        RoadPlayer::join(battle);
        bool hasActed = false, isClosing = false;
        battle.stage.tactics = [&](SilentStage& stage) {
            EXPECT_FALSE(battle.data.getAliveFieldEnemyServantIDList(false).isEmpty()) << "nobody is left to fight";
            // A negative id is an empty place and may fill all three; a real one may stand there
            // once.
            for (int32_t id : battle.data.p_entryid)
                EXPECT_LE(std::ranges::count(battle.data.p_entryid, id), id < 0 ? 3 : 1) << id << " stands there twice";
            auto now = tell(battle);
            bool isNew = moments.empty() || moments.back() != now; // else he is back from the cards, or in the game
            if (isNew) moments.push_back(now);
            isOver = moments.size() > 50;
            // hasActed belongs to one sitting. After reopening, the first call finds the moment
            // already noted, so he acts; the next new moment closes the game again. Without
            // hasActed, a battle reopened in a different state would be closed before he did
            // anything.
            isClosing = isOver || (isClosed && isNew && hasActed);
            hasActed = true;
            if (!isClosing) RoadPlayer::act(stage);
        };
        battle.stage.continues = [&] { // after a defeat, he closes it at once
            isClosing = isClosed && battle.data.GetContinueCount() < 3;
            return battle.data.GetContinueCount() < 3;
        };
        // The limit on frames ends a battle that hangs. Its state then goes into the last moment,
        // where the comparison can show it.
        for (int32_t frames = 0; !isClosing && !battle.isOver() && frames < 5000; ++frames) world().frame(0.1);
        if (isClosing) continue;
        moments.push_back(battle.fsm().state() + ", " + tell(battle));
        isOver = true;
    }
    return moments;
}

TEST(ClosedBattle, GoesOnAsInOnePiece) {
    TestBattle{}; // loads the tables
    RoadBattle::loadSkills();
    makeActs();
    for (uint32_t number : {2, 6, 8, 13, 22, 25, 40, 65, 80, 113}) {
        SCOPED_TRACE(number);
        auto expected = play(number, false), closed = play(number, true);
        // The plays may differ in length, so either iterator can stand at the end and must not be
        // read there. If both do, "over" equals "over" and the number passes.
        auto [was, is] = std::ranges::mismatch(expected, closed);
        EXPECT_EQ(is == closed.end() ? "over" : *is, was == expected.end() ? "over" : *was)
            << "at moment " << was - expected.begin();
    }
    EXPECT_EQ(takeLog(), "");
}
