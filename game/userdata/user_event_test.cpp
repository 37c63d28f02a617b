#include "game/masterdata/balance_config.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_event_mission.h"
#include <gtest/gtest.h>

using namespace game;

TEST(UserEvents, AnUnknownEventIsAFreshRow) {
    TestPlayer player;
    auto& events = table<UserEventMaster>();
    auto row = events.getEntityFromId(100, 5);
    EXPECT_EQ(row->eventId, 5);
    EXPECT_NE(row, events.getEntityFromId(100, 5));
    EXPECT_EQ(events.rows().size(), 0u);
    EXPECT_FALSE(events.getEntityFromIdNull(100, 5));
}

TEST(UserEvents, FlagsByNumber) {
    UserEventEntity row;
    row.flag = int64_t(1) << 40 | 1;
    row.tutorial = INT64_MIN;
    EXPECT_TRUE(row.getEventFlag(0) && row.getEventFlag(32));
    EXPECT_TRUE(row.getEventFlag(31)); // stands for all above
    EXPECT_FALSE(row.getEventFlag(8));
    EXPECT_TRUE(row.getTutorialFlag(63));
    EXPECT_FALSE(row.getTutorialFlag(62));
    row.flag = 4;
    EXPECT_TRUE(row.getEventFlag(EventStatus::Type::STRICT_CAMPAIGN_END));
    EXPECT_TRUE(row.getEventFlag(EventStatus::TypeFlag::STRICT_CAMPAIGN_END));
    EXPECT_FALSE(row.getEventFlag(EventStatus::TypeFlag::PURCHASED_RARE_PRI));
}

TEST(UserEvents, PointsAndDamageUpToTheirLimits) {
    TestPlayer player;
    BalanceConfig::UserPointEventMax = BalanceConfig::UserRaidDamagePointMax = 100;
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
    EXPECT_EQ(raids.getTotalDamagePoint(5), 100);
    EXPECT_EQ(raids.getDamagePoint(5, 1), 80);
    EXPECT_EQ(raids.getDamagePoint(5, 2), 100);
    EXPECT_EQ(raids.getDamagePoint(5, 3), 0);
    EXPECT_EQ(raids.getEntityFromEventIdAndDay(5, 1)->damage, 7);
    EXPECT_EQ(table<UserSuperBossMaster>().getTotalDamagePoint(5), 110);
}

TEST(UserEvents, MissionsChangedToday) {
    UserEventMissionEntity row;
    auto today = NetworkManager::getTodayStartTime() - 8 * 3600;
    for (auto [time, isToday] :
         {std::pair(today - 1, false), {today, true}, {today + 86399, true}, {today + 86400, false}}) {
        row.updatedAt = time;
        EXPECT_EQ(row.IsTodayMissionData(), isToday) << time - today;
    }
}
