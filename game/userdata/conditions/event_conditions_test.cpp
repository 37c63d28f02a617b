/*
 * Checks event, boss, race, board game and mission conditions against one set of rows for a single
 * player. The rows are loaded first, then a table of cases goes through CondType::IsOpen, so the
 * choice of check by kind is tested together with the check itself. The race scripts are asked
 * about directly at the end. The cases share the rows, so a changed row can alter the outcome of
 * several of them.
 */
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

using namespace game;
using Kind = CondType::Kind;

TEST(Conditions, OnEventsAndMissionsOnBothSidesOfTheirLimits) {
    // Has to exist before the rows are loaded and questions asked. The rows below name user 100 as
    // the player whose data is read.
    TestPlayer player;
    // Taken once and written into the rows, so that event 7 ends exactly now. As the check
    // includes the end itself and time only moves on, it stays over, while finishedAt and group
    // 2's arrival lie 50 ahead and leave room for a slow run.
    auto now = serverTime();
    // Ids are chosen so that combined targets can be traced: 701 is period 1 of event 7, 702 its
    // race term 2, 705 a group. Boss 1 took exactly its 10 health, boss 2 one less, and boss 3 has
    // no total row, which covers the three outcomes a boss can have.
    player.rows(R"("mstEvent":[{"id":7,"openType":1,"startedAt":1,"endedAt":)" + std::to_string(now) +
                R"(,"finishedAt":)" + std::to_string(now + 50) + R"(}],
        "userEvent":[{"userId":100,"eventId":7,"value":4,"flag":5000000000,"scriptFlag":2},
                     {"userId":100,"eventId":8,"flag":2}],
        "userEventPoint":[{"userId":100,"eventId":7,"groupId":0,"value":30},{"userId":100,"eventId":7,"groupId":705,"value":5}],
        "mstEventRaid":[{"eventId":7,"day":1,"groupIndex":1,"maxHp":10},{"eventId":7,"day":2,"groupIndex":1,"maxHp":10},
                        {"eventId":7,"day":3,"groupIndex":2,"maxHp":10}],
        "totalEventRaid":[{"eventId":7,"day":1,"totalDamage":10},{"eventId":7,"day":2,"totalDamage":9}],
        "userEventBoardGameToken":[{"userId":100,"eventId":7,"tokenId":1,"num":0},{"userId":100,"eventId":7,"tokenId":2,"num":1}],
        "mstEventStatus":[{"eventId":8,"statusId":2,"status":4}],
        "mstEventRace":[{"eventId":7,"termId":2,"groupIds":[1,2],"goalPoints":[3000,100]}],
        "totalEventRace":[{"eventId":7,"termId":2,"groupId":1,"totalPoint":1500}],
        "mstEventRaceResult":[{"eventId":7,"termId":2,"groupId":1,"startedAt":5,"endedAt":9},
                              {"eventId":7,"termId":2,"groupId":2,"startedAt":5,"endedAt":)" +
                std::to_string(now + 50) + R"(}],
        "mstEventScript":[{"eventId":7,"flagId":1,"playType":1,"targetId":702,"args":1}],
        "totalEventPoint":[{"eventId":7,"id":1,"groupId":1,"totalPoint":60},{"eventId":7,"id":1,"groupId":2,"totalPoint":40}],
        "userEventMission":[{"userId":100,"missionId":1,"missionProgressType":4},{"userId":100,"missionId":2,"missionProgressType":5},
                            {"userId":100,"missionId":3,"missionProgressType":3}],
        "userEventMissionConditionDetail":[{"userId":100,"conditionDetailId":8,"progressNum":6}])");
    // Limits come mostly in pairs, one value that is just met and the next that isn't. The race
    // ratio is in thousandths: 1500 of 3000 points is 500, and as 499 is met and 500 isn't, the
    // ratio has to lie above the rate asked for.
    struct {
        Kind kind;
        int32_t target;
        int64_t value;
        bool isOpen;
    } cases[] = {{Kind::EVENT, 7, 0, true},
                 {Kind::EVENT, 8, 0, false},
                 {Kind::EVENT_END, 7, 0, true},
                 {Kind::EVENT_END, 8, 0, false},
                 {Kind::EVENT_END, 0, 0, true},
                 {Kind::EVENT_VALUE, 7, 4, true},
                 {Kind::EVENT_VALUE, 7, 5, false},
                 {Kind::EVENT_VALUE_EQUAL, 8, 0, true}, // no row: 0
                 {Kind::EVENT_FLAG, 7, 5000000000, true},
                 {Kind::EVENT_FLAG_ON, 7, 9, false},
                 {Kind::EVENT_FLAG_OFF, 7, 9, true},
                 {Kind::EVENT_STATUS, 8, 2, true},
                 {Kind::EVENT_STATUS, 8, 3, false},
                 {Kind::EVENT_STATUS, 7, 2, false}, // its flags name no state
                 {Kind::EVENT_NORMA_POINT_CLEAR, 701, 100, true},
                 {Kind::EVENT_NORMA_POINT_CLEAR, 701, 101, false},
                 {Kind::EVENT_GROUP_POINT_RATIO_IN_TERM, 702, 499, true},
                 {Kind::EVENT_GROUP_POINT_RATIO_IN_TERM, 702, 500, false},
                 {Kind::EVENT_GROUP_RANK_IN_TERM, 702, 1, true},
                 {Kind::EVENT_GROUP_RANK_IN_TERM, 702, 2, false},
                 {Kind::EVENT_SCRIPT_PLAY, 7, 1, true},
                 {Kind::EVENT_SCRIPT_PLAY, 7, 0, false},
                 {Kind::EVENT_POINT, 7, 30, true},
                 {Kind::EVENT_POINT, 7, 31, false},
                 {Kind::EVENT_GROUP_POINT, 705, 5, true},
                 {Kind::EVENT_GROUP_POINT, 705, 6, false},
                 {Kind::EVENT_TOTAL_POINT, 7, 35, true},
                 {Kind::EVENT_TOTAL_POINT_BELOW, 7, 34, false},
                 {Kind::RAID_DEAD, 7, 1, true},
                 {Kind::RAID_ALIVE, 7, 1, false},
                 {Kind::RAID_ALIVE, 7, 2, true},
                 {Kind::RAID_ALIVE, 7, 3, false}, // nobody has fought it yet
                 {Kind::RAID_DEAD, 7, 3, false},
                 {Kind::RAID_GROUP_DEAD, 7, 1, false},
                 {Kind::RAID_GROUP_DEAD, 7, 5, true}, // no boss in it
                 {Kind::BOARD_GAME_TOKEN_HAVING, 1, 0, false},
                 {Kind::BOARD_GAME_TOKEN_HAVING, 2, 0, true},
                 {Kind::BOARD_GAME_TOKEN_GET_NUM, 0, 2, true},
                 {Kind::BOARD_GAME_TOKEN_GET_NUM, 1, 2, false},
                 {Kind::EVENT_MISSION_CLEAR, 1, 0, true},
                 {Kind::EVENT_MISSION_CLEAR, 2, 0, true},
                 {Kind::EVENT_MISSION_CLEAR, 3, 0, false},
                 {Kind::EVENT_MISSION_ACHIEVE, 1, 0, false},
                 {Kind::EVENT_MISSION_ACHIEVE, 2, 0, true},
                 {Kind::MISSION_CONDITION_DETAIL, 8, 6, true},
                 {Kind::MISSION_CONDITION_DETAIL, 8, 7, false}};
    // EXPECT_EQ goes on after a failure, so one run shows every case that is wrong. The kind is
    // printed as its number, along with target and value, because the cases have no names.
    for (auto& each : cases)
        EXPECT_EQ(CondType::IsOpen(each.kind, each.target, each.value), each.isOpen)
            << int32_t(each.kind) << " " << each.target << " " << each.value;
    // Group 1 arrived first, so the script for rank 1 of target 702 is looked up. Its flag is 1,
    // and the player's scriptFlag of 2, binary 10, has that bit set.
    EXPECT_TRUE(CondType::IsEventRaceGoalScriptPlayed(7, 2, 1));
    EXPECT_FALSE(CondType::IsEventRaceGoalScriptPlayed(7, 2, 2)); // still on its way
}
