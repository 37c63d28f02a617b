/*
 * Runs conditions against one made-up player and compares the answers with a table of expected
 * ones. A fixture loads the rows before each test, and the tests then ask by kind of servant, by
 * single card, and for progress numbers and sentences. Many expectations stand in pairs just at
 * and just past a threshold, so a changed comparison shows up.
 */
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

using namespace game;
using Kind = CondType::Kind;

// The sources disagree on purpose: the collection row of 500 says level 40 and stage 2, while its
// cards stand at stages 1 and 4 and a third card lies in storage at level 9. An answer thus shows
// which source was read.
struct ServantConditions : testing::Test {
    TestPlayer player;
    ServantConditions() {
        player.rows(
            R"("mstSvt":[{"id":500,"baseSvtId":500,"type":1,"limitMax":4,"name":"A"},{"id":501,"baseSvtId":501,"type":1}],
            "mstSvtGroup":[{"id":3,"svtId":501},{"id":3,"svtId":500}],
            "userSvtCollection":[{"userId":100,"svtId":500,"status":2,"maxLv":40,"maxLimitCount":2,"friendshipRank":5,
                                  "voicePlayed2":1,"costumeIds":[-7,8]},{"userId":100,"svtId":502,"status":1}],
            "userSvt":[{"id":1,"userId":100,"svtId":500,"lv":30,"limitCount":1,"treasureDeviceLv1":2},
                       {"id":2,"userId":100,"svtId":500,"lv":40,"limitCount":4,"treasureDeviceLv1":1}],
            "userSvtStorage":[{"id":3,"userId":100,"svtId":500,"lv":9}],
            "userPresentBox":[{"receiveUserId":100,"presentId":1,"giftType":1,"objectId":501,"num":1}],
            "userItem":[{"userId":100,"itemId":6,"num":3}],"userGame":[{"userId":100,"genderType":2}],
            "userCommandCodeCollection":[{"userId":100,"commandCodeId":4,"status":2},{"userId":100,"commandCodeId":5,"status":1}])");
    }
};

TEST_F(ServantConditions, OnBothSidesOfTheirLimits) {
    // For LIMIT_COUNT, 500 fails at 1 because its recorded maximum is 2, although card 1 is at
    // stage 1. SVT_HAVING_LIMIT_MAX counts cards instead: only card 2 has reached the limitMax of
    // 4, so 1 passes and 2 fails.
    struct {
        Kind kind;
        int32_t target;
        int64_t value;
        bool isOpen;
    } cases[] = {{Kind::SVT_GET, 500, 0, true},
                 {Kind::SVT_GET, 502, 0, false}, // found only
                 {Kind::NOT_SVT_GET, 500, 0, false},
                 {Kind::NOT_SVT_GET, 501, 0, false}, // waits as a present
                 {Kind::NOT_SVT_GET, 502, 0, true},
                 {Kind::SVT_HAVING, 501, 0, true},
                 {Kind::SVT_HAVING, 502, 0, false},
                 {Kind::SVT_LEVEL, 500, 40, true},
                 {Kind::SVT_LEVEL, 500, 41, false},
                 {Kind::SVT_LIMIT, 500, 2, true},
                 {Kind::SVT_LIMIT, 500, 3, false},
                 {Kind::LIMIT_COUNT, 500, 1, false},
                 {Kind::LIMIT_COUNT_BELOW, 500, 2, true},
                 {Kind::SVT_FRIENDSHIP_ABOVE, 500, 5, true},
                 {Kind::SVT_FRIENDSHIP_BELOW, 500, 4, false},
                 {Kind::SVT_FRIENDSHIP_BELOW, 999, 0, true}, // never met
                 {Kind::SVT_GROUP, 3, 0, true},
                 {Kind::SVT_GROUP, 4, 0, false},
                 {Kind::SVT_HAVING_LIMIT_MAX, 500, 1, true},
                 {Kind::SVT_HAVING_LIMIT_MAX, 500, 2, false},
                 {Kind::TOTAL_TD_LEVEL, 500, 3, true},
                 {Kind::TOTAL_TD_LEVEL_ABOVE, 500, 4, false},
                 {Kind::COSTUME_GET, 500, 7, false},
                 {Kind::COSTUME_GET, 500, 8, true},
                 {Kind::SVT_COSTUME_RELEASED, 500, 7, true},
                 {Kind::ITEM_GET, 6, 3, true},
                 {Kind::ITEM_GET, 6, 4, false},
                 {Kind::ITEM_GET, 7, 0, true},
                 {Kind::COMMAND_CODE_GET, 4, 0, true},
                 {Kind::COMMAND_CODE_GET, 5, 0, false},
                 {Kind::NOT_COMMAND_CODE_GET, 5, 0, true},
                 {Kind::PLAYER_GENDER_TYPE, 2, 0, true},
                 {Kind::PLAYER_GENDER_TYPE, 1, 0, false}};
    // EXPECT lets the loop go on after a failure, so the printed kind, target and value are needed
    // to tell which row failed.
    for (auto& each : cases)
        EXPECT_EQ(CondType::IsOpen(each.kind, each.target, each.value), each.isOpen)
            << int32_t(each.kind) << " " << each.target << " " << each.value;
    // The row sets only voicePlayed2, to 1; number 64 must read as played and number 0 must not.
    EXPECT_TRUE(CondType::IsVoicePlayFlag(500, 64));
    EXPECT_FALSE(CondType::IsVoicePlayFlag(500, 0) || CondType::IsVoicePlayFlag(999, 0));
}

TEST_F(ServantConditions, OfOneServantInEitherBox) {
    EXPECT_TRUE(CondType::IsOpenForUsrSvt(Kind::SVT_LEVEL, 30, 1));
    EXPECT_FALSE(CondType::IsOpenForUsrSvt(Kind::SVT_LEVEL, 31, 1));
    EXPECT_TRUE(CondType::IsOpenForUsrSvt(Kind::SVT_LEVEL, 9, 3));
    // Level 0 would pass for any card, so this fails only because id 77 is in neither box.
    EXPECT_FALSE(CondType::IsOpenForUsrSvt(Kind::SVT_LEVEL, 0, 77));
    EXPECT_TRUE(CondType::IsOpenForUsrSvt(Kind::LIMIT_COUNT, 1, 1));
    EXPECT_TRUE(CondType::IsOpenForUsrSvt(Kind::LIMIT_COUNT_BELOW, 0, 77)); // counts as the first stage
    // Card 3 lies in storage, and the rank 5 comes from the collection row of its kind.
    EXPECT_TRUE(CondType::IsOpenForUsrSvt(Kind::SVT_FRIENDSHIP, 5, 3));
    EXPECT_TRUE(CondType::IsOpenForUsrSvt(Kind::SVT_GET, 500, 1));
    EXPECT_FALSE(CondType::IsOpenForUsrSvt(Kind::SVT_GET, 500, 3)); // only the main box tells its owner
    // The player has three of item 6, but this kind has no case for single cards and falls to the
    // default.
    EXPECT_FALSE(CondType::IsOpenForUsrSvt(Kind::ITEM_GET, 6, 1));
    EXPECT_TRUE(CondType::IsOpen(Kind::SVT_LIMIT, 2, 100, 500));
    // User 101 has no collection row, so the stage reads as 0 and 0 >= 2 fails.
    EXPECT_FALSE(CondType::IsOpen(Kind::SVT_LIMIT, 2, 101, 500));
}

TEST_F(ServantConditions, ProgressAndSentences) {
    // These rows must join those of the fixture and not replace them, as the level and ownership
    // cases below still need the servants.
    player.rows(R"("mstQuestGroup":[{"questId":5,"type":1,"groupId":80},{"questId":6,"type":1,"groupId":80}],
        "mstQuest":[{"id":5,"name":"五"}],
        "userQuest":[{"userId":100,"questId":5,"clearNum":7,"questPhase":1},{"userId":100,"questId":6,"clearNum":6,"questPhase":1}],
        "userEventPoint":[{"userId":100,"eventId":80,"value":9}])");
    // Progress stops at the wanted value: quests 5 and 6 were cleared 7 + 6 = 13 times, which
    // gives 10 of 10 but 13 of 20. Target 6 counts that quest alone. SVT_HAVING gives 3, two cards
    // in the main box and one in storage.
    struct {
        Kind kind;
        int32_t target;
        int64_t value, progress;
    } cases[] = {
        {Kind::QUEST_CLEAR_NUM, 0, 10, 10},   {Kind::QUEST_CLEAR_NUM, 0, 20, 13}, {Kind::QUEST_CLEAR_NUM, 6, 20, 6},
        {Kind::QUEST_CLEAR, 0, 0, 2},         {Kind::SVT_LEVEL, 500, 50, 40},     {Kind::SVT_LEVEL, 500, 30, 30},
        {Kind::EVENT_TOTAL_POINT, 123, 0, 9}, {Kind::SVT_HAVING, 500, 0, 3},      {Kind::WEEKDAY, 1, 1, 0}};
    // The last argument is the event: its quest group supplies the quests for target 0, and its
    // points are read whatever the target, here 123.
    for (auto& each : cases)
        EXPECT_EQ(CondType::GetProgressNum(each.kind, each.target, each.value, 80), each.progress)
            << int32_t(each.kind);

    EXPECT_EQ(CondType::OpenConditionText(Kind::QUEST_CLEAR, 5), "通關「五」後開放");
    EXPECT_EQ(CondType::OpenConditionText(Kind::SVT_LEVEL, 80, "_FLAVOR"), "等級達到80後開放");
    // A suffix without a sentence of its own gives back the text key itself.
    EXPECT_EQ(CondType::OpenConditionText(Kind::SVT_LEVEL, 80, "_OTHER"), "COND_TYPE_SERVANT_LEVEL_OTHER");
    // Quest 99 has no row, so question marks stand in for the sentence.
    EXPECT_EQ(CondType::OpenConditionText(Kind::QUEST_CLEAR, 99), "？？？");
    EXPECT_EQ(CondType::OpenConditionTextQuestPhaseClear(5, 2), "通關「五」的第2進度後開放");
}
