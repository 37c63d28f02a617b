// Quests and the conditions that open them, decided from rows.
#include "engine/device/preferences.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_behavior.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/quest/quest_script.h"
#include "game/masterdata/tables/quest/restriction.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/userdata/conditions/cond_type.h"
#include <gtest/gtest.h>

using namespace game;
using Kind = CondType::Kind;

// Takes the members of a JSON object without its outer braces and hands them to the shared
// DataManager as replaced tables. A table that a call does not name keeps its rows, which the
// first test relies on, so rows can also outlive the test that set them.
static void rows(const std::string& tables) {
    DataManager::updateJsonData(engine::json::parse(R"({"replaced":{)" + tables + "}}"));
}
// The id is known only at run time, so it is spliced into the JSON of user rows as text.
static std::string me() { return std::to_string(userId()); }

// The user's questPhase is 1, so calls without a phase look at phase 2, where the detail row
// applies. Its spotId 0 wins over the quest's 1: a zero in a detail is a value, not a gap.
TEST(Quests, PhaseDetailsReplaceTheQuestsOwnValues) {
    rows(R"("mstQuest":[{"id":5,"spotId":1,"actConsume":10,"consumeType":1,"flag":0}],
            "mstQuestPhaseDetail":[{"questId":5,"phase":2,"spotId":0,"actConsume":40,"consumeType":2,"flag":2}],
            "userQuest":[{"userId":)" +
         me() + R"(,"questId":5,"questPhase":1}])");
    auto& quest = *table<QuestMaster>().getQuestEntity(5);
    EXPECT_EQ(quest.getSpotId(), 0);
    // 500 halves the detail's cost, 40 * 500 / 1000 = 20, while -1 leaves it at 40.
    EXPECT_EQ(quest.getActConsume(500), 20);
    EXPECT_EQ(quest.getActConsume(-1), 40);
    EXPECT_TRUE(quest.HasFlag(QuestEntity::Flag::NO_BATTLE));
    // Phase 1 has no detail row, so the quest's own spot comes back.
    EXPECT_EQ(quest.getSpotId(1), 1);
    // The detailed entity keeps its cost of 40 after the detail rows are gone, while the quest
    // falls back to its own 10. Since `quest` is a plain reference to a row, the second update
    // must not name mstQuest.
    auto kept = quest.GetPhaseDetailedEntity();
    rows(R"("mstQuestPhaseDetail":[])");
    EXPECT_EQ(kept->getActConsume(0), 40);
    EXPECT_EQ(quest.getActConsume(0), 10);
}

TEST(Quests, ConditionsOnBothSidesOfTheirLimits) {
    // One reading of the clock serves both rows and cases. Quest 6 started exactly 3600 seconds
    // before it, which is enough for its interval of one hour to be over.
    auto now = serverTime();
    rows(R"("mstQuest":[{"id":5},{"id":6,"afterClear":4,"intervalHours":1}],
            "mstQuestGroup":[{"questId":5,"type":2,"groupId":9},{"questId":6,"type":2,"groupId":9},{"questId":7,"type":2,"groupId":9}],
            "mstQuestDateRange":[{"id":3,"idx":1,"openedAt":)" +
         std::to_string(now - 5) + R"(,"closedAt":)" + std::to_string(now + 100) + R"(}],
            "userQuest":[{"userId":)" +
         me() + R"(,"questId":5,"questPhase":2,"clearNum":3,"challengeNum":4,"status":34},
                         {"userId":)" +
         me() + R"(,"questId":6,"questPhase":1,"clearNum":1,"lastStartedAt":)" + std::to_string(now - 3600) + "}]");
    // Status 34 is 32 + 2, so bits 5 and 1 are set; QUEST_STATUS_FLAG_ON takes a bit's number,
    // hence 5 is open while 6 and 0 are not. Group 9 holds quests 5, 6 and 7, but 6 has started
    // over and 7 has no user row, which leaves one clear. Quest 8 has no user row either, and its
    // zero challenges still pass a limit of 0, so that limit is inclusive.
    struct {
        Kind kind;
        int32_t target;
        int64_t value;
        bool isOpen;
    } cases[] = {{Kind::NONE, 0, 0, true},
                 {Kind(136), 0, 0, false},
                 {Kind::QUEST_CLEAR, 5, 0, false}, // reset
                 {Kind::QUEST_CLEAR_RAW, 5, 0, true},
                 {Kind::QUEST_CLEAR_RAW, 5, 5, false}, // its after-battle steps still play
                 {Kind::QUEST_CLEAR_RAW, 6, 0, false}, // started over
                 {Kind::QUEST_CLEAR_NUM_EQUAL, 6, 1, true},
                 {Kind::QUEST_CLEAR_NUM, 5, 3, true},
                 {Kind::QUEST_CLEAR_NUM, 5, 4, false},
                 {Kind::QUEST_CHALLENGE_NUM_BELOW, 8, 0, true},
                 {Kind::QUEST_CLEAR_PHASE, 5, 2, true},
                 {Kind::QUEST_CLEAR_PHASE, 5, 3, false},
                 {Kind::NOT_QUEST_CLEAR_PHASE, 5, 2, true}, // reset counts here
                 {Kind::QUEST_GROUP_CLEAR_RAW, 9, 1, true},
                 {Kind::QUEST_GROUP_CLEAR_RAW, 9, 2, false},
                 {Kind::QUEST_STATUS_FLAG_ON, 5, 5, true},
                 {Kind::QUEST_STATUS_FLAG_ON, 5, 6, false},
                 {Kind::QUEST_STATUS_FLAG_ON, 5, 0, false},
                 {Kind::MULTIPLE_DATE, 3, 0, true},
                 {Kind::DATE, 0, now, true},
                 {Kind::DATE, 0, now + 100, false}};
    // All cases share one check, so a failure prints the kind, target and value to tell which one
    // it was.
    for (auto& [kind, target, value, isOpen] : cases)
        EXPECT_EQ(CondType::IsOpen(kind, target, value), isOpen) << int32_t(kind) << " " << target << " " << value;
    // Quests 5 and 6 were cleared 3 times and once, which together just reach 4. An empty list
    // stays closed even when 0 is asked for.
    EXPECT_TRUE(CondType::IsOpenWithSumOfProgressCount(Kind::QUEST_CLEAR_NUM, {5, 6}, 4));
    EXPECT_FALSE(CondType::IsOpenWithSumOfProgressCount(Kind::QUEST_CLEAR, {}, 0));
}

// Two background rows tie at priority 4 and the one with the higher num gives 20; the row with
// priority 9 drops out because its condition is not met. Phase 2 has no rows, so the caller's
// default of 5 returns. Of the skill rows, the one with priority 0 is used and the one with -3 is
// not. Spots settle their tie the other way: 11, the first, wins.
TEST(Quests, BehavioursByPriorityAndCondition) {
    rows(R"("mstQuestBehavior":[{"questId":1,"phase":1,"num":1,"priority":4,"behaviorType":3,"behaviorValues":[10]},
            {"questId":1,"phase":1,"num":2,"priority":4,"behaviorType":3,"behaviorValues":[20]},
            {"questId":1,"phase":1,"num":3,"priority":9,"behaviorType":3,"behaviorValues":[30],"condType":92},
            {"questId":1,"phase":1,"num":1,"priority":0,"behaviorType":1,"behaviorValues":[7,1]},
            {"questId":1,"phase":1,"num":1,"priority":-3,"behaviorType":1,"behaviorValues":[8,1]}],
            "mstQuestSpotRelease":[{"questId":1,"spotId":11,"priority":2},{"questId":1,"spotId":12,"priority":2}])");
    auto& table = game::table<QuestBehaviorMaster>();
    EXPECT_EQ(table.getBattleBg(1, 1, 5), 20);
    EXPECT_EQ(table.getBattleBg(1, 2, 5), 5);
    ASSERT_EQ(table.getBattleSkill(1, 1).size(), 1u);
    EXPECT_EQ(table.getBattleSkill(1, 1)[0]->getskillId(), 7);
    EXPECT_EQ(game::table<QuestSpotReleaseMaster>().GetSpotId(1), 11);
}

// The answer is either the id that was asked for or 0 when the story is held back. The same rows
// hold back the setup scene of phase 3 but neither its result scene nor the setup of phase 1, so
// both scene and phase decide.
TEST(Quests, StoriesAndTheirRules) {
    rows(R"("mstQuest":[],"mstQuestScriptRelease":[{"scriptId":4,"phase":3,"id":1,"flag":2,"targetIds":[1]},
            {"scriptId":4,"phase":3,"id":2,"flag":2,"condType":92,"targetIds":[1]},{"scriptId":4,"phase":0,"id":1,"flag":4,"targetIds":[1]}])");
    auto& table = game::table<QuestScriptReleaseMaster>();
    using Scene = ScriptSceneType::Kind;
    EXPECT_EQ(table.GetScriptQuestId(4, 3, Scene::BATTLE_SETUP), 0);
    EXPECT_EQ(table.GetScriptQuestId(4, 3, Scene::BATTLE_RESULT), 4);
    EXPECT_EQ(table.GetScriptQuestId(4, 1, Scene::BATTLE_SETUP), 4);
    EXPECT_EQ(table.GetScriptQuestId(4, 3, Scene::MATERIAL), 4);
}

TEST(Quests, RestrictionsByRange) {
    RestrictionEntity rule;
    // Range types 1 to 4 behave as EQUAL, NOT_EQUAL, ABOVE and BELOW. Limits are tried at their
    // edge: 60 passes both ABOVE 60 and BELOW 60, while 59 and 61 break them. Type 0 forbids
    // nothing.
    struct {
        int32_t range;
        List<int32_t> values;
        int32_t value;
        bool isBroken;
    } cases[] = {{1, {3, 4}, 4, false}, {1, {3, 4}, 5, true}, {1, {}, 5, true},    {2, {3}, 3, true},
                 {2, {}, 3, false},     {3, {60}, 60, false}, {3, {60}, 59, true}, {4, {60}, 61, true},
                 {4, {60}, 60, false},  {0, {1}, 9, false}};
    for (auto& [range, values, value, isBroken] : cases) {
        rule.rangeType = range;
        rule.targetVals = values;
        EXPECT_EQ(rule.IsRestriction(value), isBroken) << range << " " << value;
    }
    // For places, ABOVE leaves out the named one: with 1, the first place is closed and places 2
    // to 6 are open.
    rule.rangeType = 3;
    rule.targetVals = {1};
    EXPECT_EQ(rule.getDeckPositionList(), (std::vector<bool>{false, true, true, true, true, true}));
}

TEST(Quests, StageScripts) {
    StageEntity stage;
    EXPECT_EQ(stage.getEnemyActCount(), 3);
    EXPECT_EQ(stage.getShowTurnState(), 2);
    // The effect moves on after turns 2 and 4, the latter given as text, so turns 1 to 5 show
    // steps 0, 0, 1, 1, 2. An EnemyActCount of 0 counts as not set.
    stage.script = engine::json::parse(R"({"turnEffect":[2,"4"],"EnemyActCount":0,"fov":37.5,
        "aiActTypeAttackCommandCard":[{"npcServantId":7},{"npcServantId":7,"cardType":2}]})");
    EXPECT_EQ(stage.getTurnEffect(5), (List<int32_t>{0, 0, 1, 1, 2}));
    EXPECT_EQ(stage.getEnemyActCount(), 3);
    EXPECT_FLOAT_EQ(stage.getCustomFOV(), 37.5f);
    // The first entry for servant 7 has no cardType and is passed over, so the second one answers.
    EXPECT_EQ(stage.GetAiActTypeAttackCommandCardType(7), 2);
    EXPECT_EQ(stage.GetAiActTypeAttackCommandCardType(8), 0);
}
