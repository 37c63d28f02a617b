// What players reach in events: missions, points, boxes, races, stories.
#include "game/common/format_text.h"
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_fatigue.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_mission_action.h"
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_point_upper.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/event/event_reward_scene.h"
#include "game/masterdata/tables/event/event_script.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/event/event_voice_play.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/masterdata/test_tables.h"
#include "game/net/network_manager.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_event_mission.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
struct EventProgress : testing::Test, TestTables {
    // Read once, so that the rows and the expected values of a test rest on the same moment.
    int64_t now = serverTime();
    EventProgress() { // quest 7 is cleared, 9 is not
        // Conditions with condType 1 lean on this row throughout: target 7 stands for one that
        // holds, target 9 for one that doesn't.
        player<UserQuestMaster>(R"([{"userId":{0},"questId":7,"questPhase":1,"clearNum":1}])");
    }
    // Rows of the player: {0} stands for the player's id, {1} for now.
    template<class Table> Table& player(const char* rows) { return fill<Table>(formatText(rows, userId(), now)); }
    // {0} is long ago, {1} a bit ago, {2} soon.
    template<class Table> Table& timed(const char* rows) {
        return fill<Table>(formatText(rows, now - 1000, now - 10, now + 10));
    }
};
// A space follows every id, also the last, so expected texts end in one and an empty list gives
// "".
template<class Rows> std::string ids(const Rows& rows) {
    std::string all;
    for (auto& row : rows) all += std::to_string(row->id) + " ";
    return all;
}
}

TEST_F(EventProgress, MasterMissionsStayWhileTheirRewardWaits) {
    // 1 runs; 2 to 5 are over: 2 waits for its reward, 3 has given it, 4 is cleared by its condition, 5 is not. The
    // week of 6 is long past.
    auto& missions = timed<EventMissionMaster>(R"([
        {"id":1,"type":2,"missionTargetId":80,"dispNo":5,"startedAt":{0},"endedAt":{2},"closedAt":{2}},
        {"id":2,"type":2,"missionTargetId":80,"dispNo":4,"startedAt":{0},"endedAt":{1},"closedAt":{2}},
        {"id":3,"type":2,"missionTargetId":80,"dispNo":3,"startedAt":{0},"endedAt":{1},"closedAt":{2}},
        {"id":4,"type":2,"missionTargetId":80,"dispNo":2,"startedAt":{0},"endedAt":{1},"closedAt":{2}},
        {"id":5,"type":2,"missionTargetId":80,"dispNo":1,"startedAt":{0},"endedAt":{1},"closedAt":{2}},
        {"id":6,"type":2,"missionTargetId":80,"startedAt":{0},"endedAt":{1},"closedAt":{1}},
        {"id":7,"type":4,"missionTargetId":80,"startedAt":{0},"endedAt":{1},"closedAt":{2}}])");
    // Progress 4 is cleared with the reward still waiting, 5 is reward received. Mission 6 has a
    // cleared row although its week is closed, which separates the two kinds of lists below.
    player<UserEventMissionMaster>(R"([{"userId":{0},"missionId":2,"missionTargetId":80,"missionProgressType":4},
                                       {"userId":{0},"missionId":3,"missionTargetId":80,"missionProgressType":5},
                                       {"userId":{0},"missionId":6,"missionTargetId":80,"missionProgressType":4}])");
    // Mission 4 leaves targetNum at 0, which a count of 0 already reaches. Mission 5 asks for 1,
    // and quest 9 doesn't supply it.
    fill<EventMissionConditionMaster>(R"([
        {"missionId":4,"id":1,"missionTargetId":80,"missionProgressType":4,"condType":1,"targetIds":[7]},
        {"missionId":5,"id":1,"missionTargetId":80,"missionProgressType":4,"condType":1,"targetIds":[9],"targetNum":1}])");
    // Sorted by dispNo: 4 has 2, 2 has 4 and 1 has 5. Mission 3 is missing because its reward is
    // taken, and 5 because it ended without being cleared.
    EXPECT_EQ(ids(missions.getWeeklyMasterMissionList(80)), "4 2 1 ");
    EXPECT_EQ(ids(missions.getExtraMissionList(80)), "");
    // The closing time plays no part here, so 6 is in the list, and its dispNo of 0 puts it in
    // front. Mission 1 isn't cleared yet.
    EXPECT_EQ(ids(missions.getClearMasterMissionList(80, 2)), "6 4 2 ");
    // This list goes by the closing time instead: 6 drops out, while missions that are over but
    // not closed stay. dispNo doesn't sort it, or 7 would come first.
    EXPECT_EQ(ids(missions.getEventMissionList(80)), "1 2 3 4 5 7 ");
    EXPECT_EQ(missions.getDailyEventMissionNum(80), 1);
    EXPECT_EQ(missions.getMissionType(80), 2);
}

TEST_F(EventProgress, SettledProgressReplacesAMissionsConditions) {
    // The two missions differ in flag 8, which makes the second one ignore its start condition and
    // with it the settled row.
    fill<EventMissionMaster>(R"([{"id":1,"type":1},{"id":2,"type":1,"flag":8}])");
    auto& conditions = fill<EventMissionConditionMaster>(R"([
        {"missionId":1,"id":1,"missionProgressType":3,"condType":1,"targetIds":[9]},
        {"missionId":1,"id":2,"missionProgressType":4,"condType":1,"targetIds":[9,7],"targetNum":2},
        {"missionId":2,"id":1,"missionProgressType":3,"condType":1,"targetIds":[9]}])");
    // Reads the row anew at each call, so the same condition can be asked before and after the
    // player's tables change.
    auto passes = [&](size_t row) { return conditions.rows()[row].getMissionProgress(); };
    EXPECT_FALSE(passes(0));
    // Both targets together have to bring a count of 2, and quest 7 alone doesn't.
    EXPECT_FALSE(passes(1));
    EXPECT_FALSE(conditions.IsMissionRunning(1)); // hasn't started
    player<UserEventMissionFixMaster>(R"([{"userId":{0},"missionId":1,"progressType":3,"num":1},
                                          {"userId":{0},"missionId":2,"progressType":3,"num":9}])");
    EXPECT_TRUE(passes(0));
    // The settled row is at level 3, START, which leaves the clear condition to its number: 1 is
    // less than the 2 wanted.
    EXPECT_FALSE(passes(1));
    EXPECT_FALSE(passes(2)); // its flag keeps the conditions in force
    // The start condition passes through the settled row and the clear condition is still open,
    // which is what running means.
    EXPECT_TRUE(conditions.IsMissionRunning(1));
    // With num 2 the clear condition reaches its targetNum as well, so nothing is left to clear
    // and the mission stops running.
    player<UserEventMissionFixMaster>(R"([{"userId":{0},"missionId":1,"progressType":3,"num":2}])");
    EXPECT_TRUE(passes(1));
    EXPECT_FALSE(conditions.IsMissionRunning(1));
}

TEST_F(EventProgress, ADailyMissionOpensOnTheDayOfTheOneBefore) {
    fill<EventMissionMaster>(R"([{"id":1,"type":3,"missionTargetId":5},{"id":2,"type":3,"missionTargetId":5}])");
    // Mission 2 names mission 1 as its first target, so the day of 1 decides. condType 0 lets the
    // target itself pass, which leaves the daily check as the one thing that can hold the
    // condition back.
    auto& start = fill<EventMissionConditionMaster>(R"([{"missionId":2,"id":1,"missionTargetId":5,
        "missionProgressType":3,"condType":0,"targetIds":[1]}])")
                      .rows()[0];
    // Writes mission 1 as finished at the given time; mission 2 gets no row of its own, so the
    // check has to go through the mission before.
    auto before = [&](int64_t updatedAt) {
        fill<UserEventMissionMaster>(formatText(R"([{"userId":{0},"missionId":1,"missionTargetId":5,
            "missionProgressType":5,"updatedAt":{1}}])",
                                                userId(), updatedAt));
    };
    // The player has no mission rows yet, so none is from today.
    EXPECT_TRUE(start.IsNotActiveDailyMission());
    // Counted from the start of the day and not back from `now`, which could land in yesterday
    // when the test runs shortly after midnight.
    before(NetworkManager::getTodayStartTime() + 3600); // an hour past midnight in the server's zone
    EXPECT_FALSE(start.IsNotActiveDailyMission());
    EXPECT_TRUE(start.getMissionProgress());
    // The same row three days back no longer counts as today's, and the mission is inactive again.
    before(now - 3 * 86400);
    EXPECT_TRUE(start.IsNotActiveDailyMission());
}

TEST_F(EventProgress, StepsAfterAMission) {
    // The two steps at level 5 stand in the table with id 2 before id 1, so the order expected
    // below can come from sorting alone.
    auto& steps = fill<EventMissionActionMaster>(R"([
        {"missionId":1,"missionProgressType":5,"id":2,"missionActionType":3,"vals":["77"]},
        {"missionId":1,"missionProgressType":5,"id":1,"missionActionType":7,"vals":["v"]},
        {"missionId":1,"missionProgressType":4,"id":1,"missionActionType":2,"vals":["hi"]}])");
    auto ofReward = steps.getEntityListFromIDnType(1, 5);
    // ASSERT rather than EXPECT, since the next lines index into the list and must not run when it
    // is shorter.
    ASSERT_EQ(ids(ofReward), "1 2 ");
    EXPECT_EQ(ofReward[1]->getValID(), 77);
    // The value "v" is no number, and that reads as -1.
    EXPECT_EQ(ofReward[0]->getValID(), -1);
    // Step 2, of action type 3, is left out of the safe list, while type 7 stays.
    EXPECT_EQ(ids(steps.getSafeActionListFromIDnType(1, 5)), "1 ");
    EXPECT_EQ(steps.getEntityFromIdProgressTypeAndActionType(1, 4, 2)->getValMessage(), "hi");
}

TEST_F(EventProgress, TheSideWithMorePointsWinsAPeriod) {
    // The periods differ in their end: 1 ended ten seconds ago, 2 ends in ten.
    timed<EventPointMaster>(R"([{"id":1,"eventId":5,"group1":[1,2],"group2":[3],"endedAt":{1}},
                                {"id":2,"eventId":5,"group1":[1],"group2":[3],"endedAt":{2}}])");
    auto& totals = fill<TotalEventPointMaster>(R"([{"eventId":5,"id":1,"groupId":1,"totalPoint":3},
        {"eventId":5,"id":1,"groupId":2,"totalPoint":4},{"eventId":5,"id":1,"groupId":3,"totalPoint":7},
        {"eventId":5,"id":2,"groupId":1,"totalPoint":9}])");
    // Groups 1 and 2 bring 3 + 4 = 7 against the 7 of group 3. Group 2 wins through its side, not
    // through its own 4 points.
    EXPECT_TRUE(totals.IsGroupWin(5, 1, 2)); // also on a tie
    EXPECT_FALSE(totals.IsGroupWin(5, 1, 3));
    // Group 1 has 9 points against none, so the end of the period is the one thing in the way.
    EXPECT_FALSE(totals.IsGroupWin(5, 2, 1)); // not yet over
    // 3 + 4 + 7 over both sides; the 9 points of period 2 stay out.
    EXPECT_EQ(totals.GetPeriodTotalPoint(5, 1), 14);

    auto& groups = fill<EventPointGroupMaster>(R"([{"eventId":5,"groupId":1,"name":"a","iconId":10},
                                                   {"eventId":5,"groupId":2,"name":"b","iconId":20}])");
    auto& icons = fill<EventPointGroupAddMaster>(R"([
        {"eventId":5,"termId":1,"groupId":1,"priority":0,"overwriteType":1,"overwriteId":11},
        {"eventId":5,"termId":1,"groupId":2,"priority":2,"overwriteType":1,"overwriteId":21,"condType":1,"condTargetId":9},
        {"eventId":5,"termId":1,"groupId":2,"priority":1,"overwriteType":1,"overwriteId":22}])");
    // The defaults are 20, 10 and 0, the last because group 9 has no row. Group 2's icon of
    // priority 2 waits for quest 9, so priority 1 sets 22; group 1 gets 11 although its priority
    // is 0.
    EXPECT_EQ(groups.GetTermedIconIds(5, 1, {2, 1, 9}), (List<int32_t>{22, 11, 0}));
    // Needs no starting value, because the call writes it whether or not it finds an icon.
    int32_t icon;
    EXPECT_TRUE(icons.IsClearCondChangeImage(5, 1, 2, icon));
    EXPECT_EQ(icon, 22);
    // The period has no name of its own for the first side, so the names of groups 1 and 2 are
    // joined.
    EXPECT_EQ(table<EventPointMaster>().getEntityFromId(1, 5)->GetWinGroupName(true), "a,b");
}

TEST_F(EventProgress, RewardsAndTheLimitOfPoints) {
    auto& rewards = fill<EventRewardMaster>(R"([{"eventId":5,"groupId":1,"point":200,"type":3,"giftId":4},
        {"eventId":5,"groupId":2,"point":150,"type":2},{"eventId":5,"groupId":1,"point":100,"type":1,"giftId":9}])");
    // The next reward lies strictly above the points given: at 100 it is 150, not the reward at
    // 100 itself. With group 1 named, the 150 of group 2 is skipped and 200 comes next; at 200
    // nothing is left.
    EXPECT_EQ(rewards.GetNextEventRewardEntity(5, 100)->point, 150);
    EXPECT_EQ(rewards.GetNextEventRewardEntity(5, 1, 100)->point, 200);
    EXPECT_FALSE(rewards.GetNextEventRewardEntity(5, 200));
    fill<EventRewardExtraMaster>(R"([{"eventId":5,"point":150,"name":"extra"}])");
    fill<EventRewardSetMaster>(R"([{"rewardSetType":2,"eventId":5,"id":4,"name":"set"}])");
    std::string name, count;
    // The three rewards take their names from different places: the first from the set with its
    // giftId 4, the second from the extra row at its 150 points. Both strings are reused, so the
    // last round also shows that GetInfo clears an old name: "extra" has to give way to an empty
    // one.
    for (auto [row, wanted] : {std::pair(0, "set"), {1, "extra"}, {2, ""}}) {
        rewards.rows()[size_t(row)].GetInfo(name, count);
        EXPECT_EQ(name, wanted);
    }

    fill<ConstantMaster>(R"([{"name":"MAX_EVENT_POINT","value":500}])");
    // Three steps of one limit, sharing id 1. Steps 1 and 2 get no release rows and are therefore
    // open from the start.
    auto& limits = fill<EventPointUpperMaster>(R"([{"id":1,"priority":1,"eventId":5,"value":100},
        {"id":1,"priority":2,"eventId":5,"value":200},{"id":1,"priority":3,"eventId":5,"value":300}])");
    auto release = [&](int32_t quest) {
        fill<EventPointUpperReleaseMaster>(
            formatText(R"([{"eventPointUpperId":1,"priority":3,"idx":1,"condType":1,"condTargetId":{0}}])", quest));
    };
    release(9);
    // Step 3 waits for quest 9, so step 2 sets the limit.
    EXPECT_EQ(limits.getPointUpper(5, 0), 200);
    release(7);
    EXPECT_EQ(limits.getPointUpper(5, 0), 0); // no step is left, so no limit
    // Event 6 has no steps, which gives the constant and not the 0 of a limit that is lifted
    // completely.
    EXPECT_EQ(limits.getPointUpper(6, 0), 500);
}

TEST_F(EventProgress, PagesOfRewards) {
    // Event 5 has ended but not finished, 6 is still running, and 7 has finished.
    auto& events = timed<EventMaster>(R"([{"id":5,"openType":1,"startedAt":1,"endedAt":{1},"finishedAt":{2}},
        {"id":6,"openType":1,"startedAt":1,"endedAt":{2},"finishedAt":{2}},{"id":7,"openType":1,"finishedAt":{1}}])");
    auto& pages = fill<EventRewardSceneMaster>(R"([{"eventId":5,"slot":1,"type":3,"bgmId":1,"afterBgmId":2},
                                                   {"eventId":7,"slot":1}])");
    // An event needs both a page and time left before finishedAt: 6 lacks the page, and 7 is past
    // its time.
    EXPECT_EQ(ids(events.GetEnableExistEventRewardEntityList()), "5 ");
    EXPECT_EQ(pages.getEntityFromId(5, 1)->GetBgmId(), 2); // its quests are over
    EXPECT_EQ(pages.getEntityFromIdAndEventType(5, 3).size(), 1u);
    EXPECT_FALSE(pages.getEntityFromId(6));
}

TEST_F(EventProgress, BoxesOfALottery) {
    fill<ItemMaster>(R"([{"id":3,"priority":2},{"id":4,"priority":1}])");
    auto& lotteries =
        fill<BoxGachaMaster>(R"([{"id":1,"eventId":5,"slot":1,"baseIds":[10,11],"payType":6,"payTargetId":3},
        {"id":2,"eventId":5,"slot":2,"priority":9,"payType":6,"payTargetId":4},{"id":3,"eventId":5,"payType":6,"payTargetId":3}])");
    auto& boxes =
        fill<BoxGachaBaseMaster>(R"([{"id":10,"no":1,"type":1,"targetId":8},{"id":11,"no":1,"type":3,"targetId":8},
        {"id":11,"no":2,"isRare":true,"priority":1}])");
    // Lottery 2 leads through its priority of 9; the other two are both at 0 and keep the order of
    // the table.
    EXPECT_EQ(ids(lotteries.getBoxGachaDataByEventId(5)), "2 1 3 ");
    // Lotteries 1 and 3 are both paid with item 3, which is listed once.
    EXPECT_EQ(lotteries.GetEventItemList(5), (List<int32_t>{4, 3}));
    auto lottery = lotteries.GetBoxGachaDataByEventId(5, 1);
    EXPECT_FALSE(lottery->IsResetTarget(0));
    EXPECT_TRUE(lottery->IsResetTarget(7)); // the last box comes again and again
    // Number 2 is second in the table, but it is rare and has the higher priority, and so leads
    // the box.
    EXPECT_EQ(boxes.getGachaBaseList(11)[0]->no, 2);

    fill<GiftMaster>(R"([{"id":8}])"); // gifts and sets are numbered apart
    fill<EventRewardSetMaster>(R"([{"rewardSetType":1,"eventId":5,"id":8}])");
    // Both entries carry targetId 8, and a gift and a set with that id exist. The type alone has
    // to send each to its own table, so a mix-up would show in the checks below.
    auto gift = boxes.getEntityFromId(10, 1), set = boxes.getEntityFromId(11, 1);
    EXPECT_TRUE(gift->getGiftData() && !gift->getRewardSetData(5));
    EXPECT_TRUE(set->getRewardSetData(5) && !set->getGiftData());

    // No rows were filled in, so the first count for a lottery has to create its row. Lottery 1 is
    // counted twice and lottery 2 once, which makes 3 for the event.
    auto& totals = table<TotalBoxGachaMaster>();
    totals.IncTotalCount(5, 1);
    totals.IncTotalCount(5, 1);
    totals.IncTotalCount(5, 2);
    EXPECT_EQ(totals.GetTotalCount(1), 2);
    EXPECT_EQ(totals.GetEventTotalCount(5), 3);
}

TEST_F(EventProgress, RacesByTimeThenByTheWayLeft) {
    // The terms stand in the order 2, 1, 3, so that the index of a term can't be taken from its
    // place in the table.
    auto& races =
        fill<EventRaceMaster>(R"([{"eventId":5,"termId":2,"groupIds":[1,2,3,4],"goalPoints":[100,100,100,100]},
            {"eventId":5,"termId":1},{"eventId":5,"termId":3,"groupIds":[1,2],"goalPoints":[100000000,100000000]}])");
    // Groups 1 and 2 of term 2 are still on their way, with an end ten seconds ahead; group 3
    // arrived ten seconds ago.
    auto& results = timed<EventRaceResultMaster>(R"([{"eventId":5,"termId":2,"groupId":1,"startedAt":{0},"endedAt":{2}},
        {"eventId":5,"termId":2,"groupId":2,"startedAt":{0},"endedAt":{2}},
        {"eventId":5,"termId":2,"groupId":3,"startedAt":{0},"endedAt":{1}},{"eventId":5,"termId":1,"groupId":1}])");
    fill<TotalEventRaceMaster>(R"([{"eventId":5,"termId":2,"groupId":1,"totalPoint":50},
                                   {"eventId":5,"termId":2,"groupId":2,"totalPoint":60},
        {"eventId":5,"termId":3,"groupId":1,"totalPoint":99999999},
        {"eventId":5,"termId":3,"groupId":2,"totalPoint":100000000}])");
    std::string order;
    for (auto& group : races.getGroupIdData(5, 2)) order += std::to_string(group.groupId);
    // Group 3 has arrived and leads although it has no points row. Of the others, 2 with 60 points
    // is closer to its goal than 1 with 50.
    EXPECT_EQ(order, "321"); // group 4 doesn't run
    EXPECT_EQ(races.GetGoaledTeamCount(5, 2, now), 1);
    EXPECT_FALSE(races.IsEveryTeamGoaled(5, 2));
    // The border lies at 60 of 100 points, which is 600 in thousandths; a rate equal to the one
    // asked for isn't enough.
    EXPECT_TRUE(races.IsReachedPointRateInTerm(5, 2, 599));
    EXPECT_FALSE(races.IsReachedPointRateInTerm(5, 2, 600));
    // 99999999 of 100000000 would round to exactly 1 in a float, so the comparison has to be made
    // without that loss.
    EXPECT_FALSE(races.IsGoal(5, 3, 1)); // a single point is missing
    EXPECT_TRUE(races.IsGoal(5, 3, 2));
    // Counted from 0 over the terms in rising order: term 1 is 0 and term 2 is 1.
    EXPECT_EQ(races.GetTermIndex(5, 2), 1);
    int64_t time;
    EXPECT_EQ(results.GetRankedGroupId(5, 2, 1, time), 3);
    // From 1000 seconds ago to 10 seconds ago.
    EXPECT_EQ(time, 990);
    // One group has arrived, so there is no second place, and the id is 0.
    EXPECT_EQ(results.GetRankedGroupId(5, 2, 2, time), 0);

    EXPECT_EQ(results.GetNowTerm(5), 1);
    // Without a row of the player the answer was term 1; now the row names the term.
    player<UserEventRaceMaster>(R"([{"userId":{0},"eventId":5,"termId":2}])");
    EXPECT_EQ(results.GetNowTerm(5), 2);
}

TEST_F(EventProgress, StoriesPlayOnce) {
    auto& scripts =
        fill<EventScriptMaster>(R"([{"eventId":5,"flagId":1,"priority":1},{"eventId":5,"flagId":2,"priority":2},
        {"eventId":5,"flagId":3},{"eventId":5,"flagId":4},{"eventId":5,"flagId":5},
        {"eventId":5,"flagId":6,"playType":2,"targetId":501,"priority":2},
        {"eventId":5,"flagId":7,"playType":2,"targetId":502,"priority":1}])");
    // Script 3 has two releases, one of them on the uncleared quest 9. Scripts 5, 6 and 7 have no
    // release at all.
    fill<EventScriptReleaseMaster>(
        R"([{"eventId":5,"flagId":1,"type":1,"targetId":7},{"eventId":5,"flagId":2,"type":1,"targetId":7},
        {"eventId":5,"flagId":3,"type":1,"targetId":7},{"eventId":5,"flagId":3,"type":1,"targetId":9},
        {"eventId":5,"flagId":4,"type":1,"targetId":7}])");
    EXPECT_EQ(scripts.getRaceTermIdEntity(5), 1);
    // Each flagId is the number of a bit: 80 is 16 + 64, bits 4 and 6.
    player<UserEventMaster>(R"([{"userId":{0},"eventId":5,"scriptFlag":80}])"); // 4 and 6 have played
    std::string flags;
    for (auto& script : scripts.GetAvailable(5)) flags += std::to_string(script->flagId);
    // Script 2 comes first with the higher priority. 3 lacks one of its releases, 4 has played,
    // and 5 shows that a script without releases isn't offered.
    EXPECT_EQ(flags, "21");
    // The played script 6 has target 501, which is read as term 1. Target 502 of script 7 belongs
    // to term 2 and hasn't played, so term 2 is also the next one below.
    EXPECT_TRUE(scripts.IsRaceResultFlagged(5, 1));
    EXPECT_FALSE(scripts.IsRaceResultFlagged(5, 2));
    EXPECT_EQ(scripts.getRaceTermIdEntity(5), 2);
}

TEST_F(EventProgress, PlacesToRecoverVoicesAndGroups) {
    auto& places = fill<EventFatigueRecoveryMaster>(R"([{"eventId":5,"priority":1,"idx":1,"bgImageId":8},
        {"eventId":5,"priority":2,"idx":2,"bgImageId":9,"commonReleaseId":77},{"eventId":5,"priority":0}])");
    EXPECT_EQ(places.GetOpenRecoveryNum(5), 1);
    // The place with image 9 depends on release 77, which isn't filled in, and so the open one
    // supplies the image.
    EXPECT_EQ(places.GetRecoverydBgId(5), 8);
    // No row has a 3 as its priority or idx, yet the lookup must still give a row that can be
    // read.
    EXPECT_EQ(places.GetEntityFromId(5, 3)->recoveryRate, 0);

    // The three rows are alike but for idx and the end of the last one, which has already passed.
    auto& voices = timed<EventVoicePlayMaster>(R"([
        {"eventId":5,"slot":1,"idx":1,"guideImageId":2,"condValue":5,"startedAt":{0},"endedAt":{2}},
        {"eventId":5,"slot":1,"idx":2,"guideImageId":2,"condValue":5,"startedAt":{0},"endedAt":{2}},
        {"eventId":5,"slot":1,"idx":3,"guideImageId":2,"condValue":5,"startedAt":{0},"endedAt":{1}}])");
    EXPECT_EQ(voices.GetValidEventVoicePlayEntity(5, 1, 2)->idx, 2);
    EXPECT_FALSE(voices.GetValidEventVoicePlayEntity(5, 1, 3));
    fill<ServantVoiceMaster>(
        R"([{"id":2,"type":5,"scriptJson":[{"infos":[{"id":"a"},{"id":"b"}]},{"infos":[{"id":"c"}]},
                                                                {"infos":[]}]}])");
    EventVoicePlayEntity says;
    says.voiceIds = {"b", "c"};
    // "b" is the second line of its voice and finds nothing, while "c" opens its own. The voice
    // with empty infos has no first line to compare and must be passed over.
    EXPECT_EQ(says.GetEventRewardVoiceRandList(2, 0).size(), 1u); // only by the first line
    EXPECT_EQ(says.GetEventRewardVoiceList(2, 0, SvtVoiceType::Type::EVENT_REWARD)[0]->id, "a");
    // The voice has the type for event rewards, so a list for another type stays empty.
    EXPECT_TRUE(says.GetEventShopWelcomeVoiceList(2, 0).empty());

    auto& groups = fill<EventGroupMaster>(R"([{"id":1,"eventId":9},{"id":1,"eventId":7},{"id":2,"eventId":3}])");
    // Events 9 and 7 share group 1, and 7 is the answer although 9 stands first in the table.
    EXPECT_EQ(groups.GetFirstOpenEventId(9), 7);
    // An event in no group is its own answer.
    EXPECT_EQ(groups.GetFirstOpenEventId(8), 8);
}
