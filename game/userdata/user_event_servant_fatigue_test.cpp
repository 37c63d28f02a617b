/*
 * Checks the fatigue table against one set of rows: event 7 has three tired servants, two of them
 * in places 1 and 3, event 8 has a row without places, and event 9 has no row. The last step
 * deletes a row and so shows that the recovery time depends on which event comes last.
 */
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_event_servant_fatigue.h"
#include <gtest/gtest.h>

using namespace game;

TEST(Fatigue, WhoIsTiredAndWhoRecovers) {
    TestPlayer player;
    // Times are written relative to serverTime(); the exact comparisons below need that clock to
    // stand still during the test.
    auto in = [](int64_t time) { return std::to_string(serverTime() + time); };
    player.rows(
        R"("userSvt":[{"id":1,"userId":100,"svtId":500},{"id":2,"userId":100,"svtId":501},{"id":3,"userId":100,"svtId":502}],
        "mstEventFatigueRecovery":[{"eventId":7,"priority":1,"idx":1},{"eventId":7,"priority":2,"idx":2},{"eventId":7,"priority":3,"idx":0}],
        "eventSvtFatigue":[{"eventId":7,"recoveryUserSvtDic":{"1":1,"3":2},"fatigueSvts":[
            {"svtId":500,"recoveryAt":)" +
        in(300) + R"(},{"svtId":501,"recoveryAt":)" + in(-5) + R"(},{"svtId":502,"recoveryAt":)" + in(900) +
        R"(}]},{"eventId":8}])");
    auto& fatigue = table<UserEventServantFatigueMaster>();
    int64_t recoverAt;
    bool isRecover;
    EXPECT_TRUE(fatigue.GetFatigueInfo(recoverAt, isRecover, 7, 500));
    EXPECT_EQ(recoverAt, serverTime() + 300);
    EXPECT_TRUE(isRecover);
    // Servant 502 is tired but its only copy, 3, is in no place, so the two answers differ.
    EXPECT_TRUE(fatigue.GetFatigueInfo(recoverAt, isRecover, 7, 502));
    EXPECT_FALSE(isRecover);
    EXPECT_FALSE(fatigue.GetFatigueInfo(recoverAt, isRecover, 9, 500));
    EXPECT_TRUE(fatigue.IsRecoverUserServant(7, 2));
    EXPECT_FALSE(fatigue.IsRecoverUserServant(7, 3));

    // The list drops the gap at place 2, while the dictionary below keeps it as an empty place.
    EXPECT_EQ(fatigue.GetRecoverySvtIdList(7), (List<int64_t>{1, 2}));
    auto places = fatigue.GetRecoveryUserSvtDic(7);
    ASSERT_TRUE(places);
    EXPECT_EQ(std::tuple((*places)[1], (*places)[2], (*places)[3]), std::tuple(1, 0, 2));
    EXPECT_FALSE(fatigue.GetRecoverySvtIdList(8) || fatigue.GetRecoveryUserSvtDic(8)); // a row without places
    EXPECT_FALSE(fatigue.GetRecoveryUserSvtDic(9));                                    // no place is open

    EXPECT_TRUE(CondType::IsSvtRecoverd(7, 1));
    EXPECT_FALSE(CondType::IsSvtRecoverd(7, 2));
    EXPECT_EQ(fatigue.GetFatigueAllRecoverTime(), 0); // of the last event
    // With event 8 gone, event 7 is last. Its places hold 500, well in 300 seconds, and 501, well
    // already; the 900 seconds of 502 do not count.
    DataManager::updateJsonData(engine::json::parse(R"({"deleted":{"eventSvtFatigue":[{"eventId":8}]}})"));
    EXPECT_EQ(fatigue.GetFatigueAllRecoverTime(), 300);
}
