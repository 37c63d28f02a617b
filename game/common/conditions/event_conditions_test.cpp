/*
 * Puts one player's rows for events, points, raids, tokens and missions into the tables and asks
 * CondType::IsOpen about them. Each case names a kind, a target, a value and the expected answer,
 * and many come in pairs that lie just on either side of a limit.
 */
#include "game/common/conditions/cond_type.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

using namespace game;
using Kind = CondType::Kind;

TEST(Conditions, OnEventsAndMissionsOnBothSidesOfTheirLimits) {
    TestPlayer player;
    auto now = serverTime();
    // The event's endedAt is now and its finishedAt lies 50 later, so that EVENT and EVENT_END
    // both hold for it. Its points are 30 in group 0 and 5 in group 705, 35 in total. Raid day 1
    // has taken 10 of 10 damage and is dead, day 2 has taken 9 and lives, and day 3 has no damage
    // row. A scriptFlag of 2 has only bit 1 set, so script 1 counts as played and script 0
    // doesn't.
    player.rows(R"("mstEvent":[{"id":7,"openType":1,"startedAt":1,"endedAt":)" + std::to_string(now) +
                R"(,"finishedAt":)" + std::to_string(now + 50) + R"(}],
        "userEvent":[{"userId":100,"eventId":7,"value":4,"flag":5000000000,"scriptFlag":2}],
        "userEventPoint":[{"userId":100,"eventId":7,"groupId":0,"value":30},{"userId":100,"eventId":7,"groupId":705,"value":5}],
        "mstEventRaid":[{"eventId":7,"day":1,"groupIndex":1,"maxHp":10},{"eventId":7,"day":2,"groupIndex":1,"maxHp":10},
                        {"eventId":7,"day":3,"groupIndex":2,"maxHp":10}],
        "totalEventRaid":[{"eventId":7,"day":1,"totalDamage":10},{"eventId":7,"day":2,"totalDamage":9}],
        "userEventBoardGameToken":[{"userId":100,"eventId":7,"tokenId":1,"num":0},{"userId":100,"eventId":7,"tokenId":2,"num":1}],
        "userEventMission":[{"userId":100,"missionId":1,"missionProgressType":4},{"userId":100,"missionId":2,"missionProgressType":5},
                            {"userId":100,"missionId":3,"missionProgressType":3}],
        "userEventMissionConditionDetail":[{"userId":100,"conditionDetailId":8,"progressNum":6}])");
    // Missions 1, 2 and 3 have progress types 4, 5 and 3: the first two count as cleared, only the
    // second as achieved, the third as neither. Raid group 1 isn't dead, because its boss of day 2
    // still lives.
    struct {
        Kind kind;
        // What it identifies depends on the kind: an event, a point group such as 705, a mission
        // or a condition detail. For BOARD_GAME_TOKEN_GET_NUM the token is in the value, and the
        // target is a number that must be exceeded: one token 2 is more than 0 but not more than
        // 1.
        int32_t target;
        // 64 bits wide, because the event flag 5000000000 doesn't fit into 32.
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
    // The cases share one line, so a failure prints its kind, target and value to tell which it
    // was.
    for (auto& each : cases)
        EXPECT_EQ(CondType::IsOpen(each.kind, each.target, each.value), each.isOpen)
            << int32_t(each.kind) << " " << each.target << " " << each.value;
}
