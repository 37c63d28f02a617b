/*
 * Tests the event, point, damage, race, token and mission questions on small sets of JSON rows
 * loaded through TestPlayer. The rows mix in other users, other events and missing master data, so
 * that a filter left out would change an expected number. The asked player is 100, and limits are
 * lowered where clamping is to be seen. The last test builds a mission's progress snapshot from
 * conditions, items and the player's own mission row together.
 */
#include "game/common/format_text.h"
#include "game/masterdata/balance_config.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_event_mission.h"
#include "game/userdata/user_mission_records.h"
#include <gtest/gtest.h>

using namespace game;

TEST(UserEvents, AnUnknownEventIsAFreshRow) {
    TestPlayer player;
    auto& events = table<UserEventMaster>();
    auto row = events.getEntityFromId(100, 5);
    EXPECT_EQ(row->eventId, 5);
    // Two calls must give two objects, and the table must stay empty, since the fresh row is never
    // stored.
    EXPECT_NE(row, events.getEntityFromId(100, 5));
    EXPECT_EQ(events.rows().size(), 0u);
    EXPECT_FALSE(events.getEntityFromIdNull(100, 5));
}

TEST(UserEvents, FlagsByNumber) {
    UserEventEntity row;
    row.flag = int64_t(1) << 40 | 1;
    row.tutorial = INT64_MIN;
    // Flag 32 wraps to bit 0, because the number is taken modulo 32.
    EXPECT_TRUE(row.getEventFlag(0) && row.getEventFlag(32));
    // Bit 31 is widened with its sign, so its mask covers bits 31 to 63 and meets the set bit 40.
    EXPECT_TRUE(row.getEventFlag(31)); // stands for all above
    // Bit 40 does not show up as flag 8, although 40 modulo 32 is 8: only the asked number wraps,
    // not the stored bits.
    EXPECT_FALSE(row.getEventFlag(8));
    // Tutorial flags use all 64 bits, and the unsigned shift keeps the top bit from spreading into
    // flag 62.
    EXPECT_TRUE(row.getTutorialFlag(63));
    EXPECT_FALSE(row.getTutorialFlag(62));
    row.flag = 4;
    // Type is a flag's number and is turned into a mask first, whereas TypeFlag is the mask
    // itself; both must find the value 4.
    EXPECT_TRUE(row.getEventFlag(EventStatus::Type::STRICT_CAMPAIGN_END));
    EXPECT_TRUE(row.getEventFlag(EventStatus::TypeFlag::STRICT_CAMPAIGN_END));
    EXPECT_FALSE(row.getEventFlag(EventStatus::TypeFlag::PURCHASED_RARE_PRI));
}

TEST(UserEvents, PointsAndDamageUpToTheirLimits) {
    TestPlayer player;
    BalanceConfig::UserPointEventMax = BalanceConfig::UserRaidDamagePointMax = 100;
    // The limit for super bosses differs from that for raids, so the sum of 110 below would come
    // out as 100 if the wrong one were used.
    BalanceConfig::UserSuperBossDamagePointMax = 120;
    player.rows(R"("userEventPoint":[{"userId":100,"eventId":5,"groupId":0,"value":80},
                                     {"userId":100,"eventId":5,"groupId":2,"value":150},
                                     {"userId":9,"eventId":5,"groupId":0,"value":90}],
                   "userEventRaid":[{"userId":9,"eventId":5,"day":1,"damage":7},
                                    {"userId":100,"eventId":5,"day":1,"damage":80},
                                    {"userId":100,"eventId":5,"day":2,"damage":150}],
                   "userEventSuperBoss":[{"userId":100,"eventId":5,"superBossId":1,"damage":60},
                                         {"userId":100,"eventId":5,"superBossId":2,"damage":50},
                                         {"userId":100,"eventId":6,"superBossId":1,"damage":90}])");
    EXPECT_EQ(table<UserEventPointMaster>().GetEventPointTotal(100, 5), 180); // each group has its own limit
    EXPECT_EQ(UserEventPointMaster::GetEventPoint(5, 2), 100);
    EXPECT_EQ(UserEventPointMaster::GetEventPointNoGroup(5), 80);
    EXPECT_EQ(UserEventPointMaster::GetEventActivityPoint(6), 0);
    auto& raids = table<UserEventRaidMaster>();
    // 80 + 150 = 230 is cut to 100 as a whole, unlike the points above.
    EXPECT_EQ(raids.getTotalDamagePoint(5), 100);
    EXPECT_EQ(raids.getDamagePoint(5, 1), 80);
    EXPECT_EQ(raids.getDamagePoint(5, 2), 100);
    EXPECT_EQ(raids.getDamagePoint(5, 3), 0);
    // The row of user 9 comes first and is returned, although player 100 has one for the same day.
    EXPECT_EQ(raids.getEntityFromEventIdAndDay(5, 1)->damage, 7);
    EXPECT_EQ(table<UserSuperBossMaster>().getTotalDamagePoint(5), 110);
}

TEST(UserEvents, MissionsChangedToday) {
    UserEventMissionEntity row;
    auto today = NetworkManager::getTodayStartTime();
    // Covers both edges of the day: the second before it, its first and last seconds, and the
    // first second of the next.
    for (auto [time, isToday] :
         {std::pair(today - 1, false), {today, true}, {today + 86399, true}, {today + 86400, false}}) {
        row.updatedAt = time;
        EXPECT_EQ(row.IsTodayMissionData(), isToday) << time - today;
    }
}

TEST(UserEvents, TheLeadingGroupOfARaceAndTokensOfBoardGames) {
    TestPlayer player;
    player.rows(R"("mstEventRace":[{"eventId":7,"termId":1,"groupIds":[5,3]},{"eventId":6,"termId":1,"groupIds":[3,5]}],
        "mstEventPointGroup":[{"eventId":7,"groupId":3},{"eventId":7,"groupId":5}],
        "userEventRace":[{"userId":100,"eventId":7,"termId":1,"points":[30,15]},{"userId":100,"eventId":6,"termId":1,"points":[25,10]},
                         {"userId":9,"eventId":7,"termId":1,"points":[99,0]},{"userId":100,"eventId":8,"termId":1,"points":[99,0]}],
        "mstEventBoardGameToken":[{"eventId":7,"tokenId":1,"flag":1},{"eventId":7,"tokenId":2,"flag":2},{"eventId":7,"tokenId":3,"flag":4}],
        "userEventBoardGameToken":[{"userId":100,"eventId":7,"tokenId":1,"num":1},{"userId":100,"eventId":7,"tokenId":2,"num":2},
                                   {"userId":100,"eventId":7,"tokenId":3,"num":0}])");
    auto& races = table<UserEventRaceMaster>();
    EXPECT_EQ(races.GetTotalMostProgressedGroupId(7, 6), 3); // both have 40
    // Event 0 has no rows, so event 7 decides alone with 30 for group 5 against 15 for group 3.
    EXPECT_EQ(races.GetTotalMostProgressedGroupId(7, 0), 5);
    EXPECT_EQ(races.GetTotalMostProgressedGroupId(1, 2), 0);
    // 30 + 15; the 99 points of user 9 in the same term stay out.
    EXPECT_EQ(races.GetTotalRacePointInTerm(7, 1), 45);
    // Term 2 has no row, and the two zeros come from the two point groups of event 7.
    EXPECT_EQ(races.GetUserRacePoints(7, 2), (List<int64_t>{0, 0}));
    auto& tokens = table<UserEventBoardGameTokenMaster>();
    // The mask 3 covers the flags 1 and 2, and both tokens are held.
    EXPECT_TRUE(tokens.IsHavingGroupToken(3, 2));
    // The mask 7 also covers token 3, but the player has none of it, which leaves two kinds.
    EXPECT_FALSE(tokens.IsHavingGroupToken(7, 3));
    // Asking for 0 kinds still needs one held token that matches, which the next line shows from
    // the other side.
    EXPECT_TRUE(tokens.IsHavingGroupToken(1, 0));
    EXPECT_FALSE(tokens.IsHavingGroupToken(4, 0));
}

// Mission 1 is weekly, 2 and 3 are daily; all are rewarded, 2 since yesterday.
TEST(UserEvents, CountsOfMissions) {
    TestPlayer player;
    auto at = [](int64_t time) { return std::to_string(serverTime() + time); };
    // These fields are the same for all three missions; only the type and the end differ.
    auto during = R"("missionTargetId":7,"startedAt":1,"closedAt":)" + at(99);
    auto today = std::to_string(NetworkManager::getTodayStartTime());
    player.rows(R"("mstEventMission":[{"id":1,"type":2,"endedAt":)" + at(9) + "," + during + R"(},
            {"id":2,"type":3,"endedAt":)" +
                at(9) + "," + during + R"(},{"id":3,"type":3,"endedAt":)" + at(0) + "," + during + R"(}],
        "userEventMission":[{"userId":100,"missionId":1,"missionTargetId":7,"missionProgressType":5,"updatedAt":1},
                            {"userId":100,"missionId":2,"missionTargetId":7,"missionProgressType":5,"updatedAt":1},
                            {"userId":100,"missionId":3,"missionTargetId":7,"missionProgressType":5,"updatedAt":)" +
                today + R"(},
                            {"userId":100,"missionId":4,"missionTargetId":8,"missionProgressType":5}])");
    auto& missions = table<UserEventMissionMaster>();
    // Mission 1 counts although its change is old, because the day matters to daily missions only;
    // 3 changed exactly at the start of today, which is included.
    EXPECT_EQ(missions.getAchiveMissionNum(7), 2);      // 1 and 3
    // Mission 3 ends at the present second and so no longer runs, while the old change of mission
    // 2 does not matter here.
    EXPECT_EQ(missions.getDailyMissionAchiveNum(7), 2); // 1 and 2 still run
    EXPECT_EQ(missions.getAchiveMissionNum(9), 0);
}

TEST(UserEvents, ASnapshotOfAMission) {
    TestPlayer player;
    struct {
        int32_t openLevel, playersLevel; // the first level whose condition fails (0: none), and what the server says
        // In the first two rows the player holds 6 items where 5 are needed, and the progress
        // shown stops at 5. In the third it is 2 of 5; in the fourth, 0 of the 1 servant that
        // level 3 asks for.
        int32_t reached, status, shown, progress, target;
    } cases[] = {{0, 4, 4, 3, 4, 5, 5},
                 {0, 5, 4, 4, 4, 5, 5},
                 {4, 3, 3, 5, 4, 2, 5},
                 {3, 2, 2, 1, 3, 0, 1},
                 {2, 1, 1, 0, 2, 0, 0}};
    for (auto& each : cases) {
        std::string conditions; // to clear it: five of an item; for other levels a servant that nobody has, or nothing
        // Each case gets a condition for all three levels, listed from the highest down. With an
        // openLevel of 3 or 2 the item condition of level 4 fails as well, so the lowest failing
        // level has to be the one reported.
        for (int32_t level : {4, 3, 2}) {
            auto kind = level == 4                ? CondType::Kind::ITEM_GET
                        : level == each.openLevel ? CondType::Kind::SVT_GET
                                                  : CondType::Kind::NONE;
            // The braces around each object stay outside the template, where braces mark the
            // places to fill in.
            conditions += (conditions.empty() ? "{" : ",{") +
                          formatText(R"("missionId":7,"missionTargetId":80,"id":{0},"missionProgressType":{0},)"
                                     R"("condType":{1},"targetIds":[1],"targetNum":{2})",
                                     level, kind, level == 4 ? 5 : 1) +
                          "}";
        }
        // The keys are the same in each round, so a case's rows have to take the place of those
        // from the case before.
        player.rows(R"("userItem":[{"userId":100,"itemId":1,"num":)" + std::to_string(each.openLevel ? 2 : 6) + "}]");
        player.rows(R"("mstEventMission":[{"id":7,"type":1,"missionTargetId":80}],"mstEventMissionCondition":[)" +
                    conditions +
                    R"(],"userEventMission":[{"userId":100,"missionId":7,"missionTargetId":80,"missionProgressType":)" +
                    std::to_string(each.playersLevel) + "}]");
        // Built anew for each case, after its rows are loaded, since the results are read from its
        // fields.
        UserMissionProgressInfo info(80, 7);
        EXPECT_EQ(info.currentProgressType, each.reached) << each.openLevel;
        EXPECT_EQ(info.currentProgStatus, each.status) << each.openLevel;
        EXPECT_EQ(info.condMsgType, each.shown) << each.openLevel;
        EXPECT_EQ(info.progNum, each.progress) << each.openLevel;
        EXPECT_EQ(info.targetNum, each.target) << each.openLevel;
    }
    UserMissionProgressInfo unknown(80, 9); // no conditions: nothing keeps it
    EXPECT_EQ(std::pair(unknown.currentProgressType, unknown.currentProgStatus), std::pair(4, 0));
}
