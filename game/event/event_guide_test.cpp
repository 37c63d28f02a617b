/*
 * Checks the choice of guides by visiting one tab several times and comparing the string of ids
 * that results. The turns and waiting counts behind the choice outlast a call, so each case takes
 * a slot of its own and starts from nothing.
 */
#include "engine/core/random.h"
#include "game/common/format_text.h"
#include "game/event/event_guide.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
struct EventGuideTest : testing::Test, TestTables {
    // A fixed seed makes the draws repeat from run to run.
    EventGuideTest() { engine::seedRandom(1); }
    // Who receives the player on so many visits.
    std::string visits(const char* row, int32_t count) {
        auto tab = fill<EventRewardSceneMaster>(row).rows()[0];
        // One digit for each visit, so ids must stay below 10 to be told apart.
        std::string seen;
        while (count--) seen += std::to_string(EventGuide::choose(tab).svtId);
        return seen;
    }
};
}

TEST_F(EventGuideTest, GuidesComeByTheirWeightsInTurnAndWhenTheyHaveWaited) {
    EXPECT_EQ(visits(R"([{"eventId":1,"slot":0,"guideImageIds":[1,2],"guideWeights":[0,5]}])", 6), "222222");
    EXPECT_EQ(visits(R"([{"eventId":1,"slot":1,"guideImageIds":[1,2,3],"flag":4}])", 7), "1231231");
    // Guide 2 has no weight and comes only by waiting. Visit 1 creates his count at 0, visits 2
    // and 3 raise it to 2, visit 4 brings him and clears it, and visit 7 brings him again.
    EXPECT_EQ(visits(R"([{"eventId":1,"slot":2,"guideImageIds":[1,2],"guideWeights":[5,0],
                          "guideUnselectedMax":[9,2]}])",
                     8),
              "11121121")
        << "two visits without him are enough";
    // Were the two faces of guide 1 counted apart, the one not shown would always be overdue first
    // and guide 2 would never get his turn on visit 4.
    EXPECT_EQ(visits(R"([{"eventId":1,"slot":4,"guideImageIds":[1,1,2],"guideWeights":[5,5,0],
                          "guideUnselectedMax":[1,1,2]}])",
                     6),
              "111211")
        << "he was here, whatever his face";
    EXPECT_NE(visits(R"([{"eventId":1,"slot":5,"guideImageIds":[1,2],"guideWeights":[5]}])", 9), "111111111")
        << "a single weight says nothing";
    EXPECT_EQ(visits(R"([{"eventId":1,"slot":3}])", 1), "0") << "nobody";
}

TEST_F(EventGuideTest, SomeComeOnlyAfterTheirQuests) {
    fill<EventRewardGuideReleaseMaster>(
        R"([{"eventId":2,"slot":0,"condType":1,"condTargetId":7,"guideImageIds":[1]},
            {"eventId":2,"slot":0,"condType":1,"condTargetId":9,"guideImageIds":[2,3]}])");
    fill<UserQuestMaster>(formatText(R"([{"userId":{0},"questId":7,"questPhase":1,"clearNum":1}])", userId()));
    // The row for guides 2 and 3 asks for 9, which the user hasn't cleared, so one guide is left
    // to draw from.
    EXPECT_EQ(visits(R"([{"eventId":2,"slot":0,"guideImageIds":[1,2,3]}])", 6), "111111");
}
