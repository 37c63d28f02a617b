// Notices, missions, banners and music: what is due now, in which order.
#include "engine/device/preferences.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/system/banner.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/masterdata/tables/system/board_message.h"
#include "game/masterdata/tables/system/common_restriction.h"
#include "game/masterdata/tables/system/dialog_message.h"
#include "game/masterdata/tables/system/mst_mission.h"
#include "game/masterdata/tables/system/partial_maintenance.h"
#include "game/masterdata/tables/system/tips.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

// Rows with times relative to now: "+5" is five seconds from now.
static std::string timed(std::string rows) {
    // Every + and ~ is taken for a time mark, ~ being the past, so the rows must not contain these
    // signs otherwise. Digits have to follow, as stoll throws without them.
    for (size_t at = 0; (at = rows.find_first_of("+~", at)) != rows.npos;) {
        size_t end = rows.find_first_not_of("0123456789", at + 1);
        auto offset = std::stoll(rows.substr(at + 1, end - at - 1));
        // At a server time of 1000, "+50" becomes 1050 and "~9" becomes 991.
        auto time = std::to_string(serverTime() + (rows[at] == '+' ? offset : -offset));
        rows.replace(at, end - at, time);
        // Goes on behind the number just written, which is usually longer than its mark.
        at += time.size();
    }
    return rows;
}

// Joins the ids in their order, each followed by a space, so that one comparison checks both
// choice and order.
template<class Rows> static std::string ids(const Rows& rows) {
    std::string all;
    for (auto& row : rows) all += std::to_string(row->id) + " ";
    return all;
}

TEST(SystemTables, BannersOfTheBoard) {
    TestTables tables;
    // Rows 4 to 8 drop out for one reason each: device type 2, banner id 0, priority 0, a time
    // that is over, and one to come. The rest follow by priority 10, 7, 3.
    auto& banners = tables.fill<BannerMaster>(timed(R"([
        {"id":1,"bannerId":1,"terminalBannerPriority":3,"noticeAt":~9,"finishedAt":+99},
        {"id":2,"bannerId":1,"terminalBannerPriority":10,"noticeAt":~9,"finishedAt":+99,"deviceType":1},
        {"id":3,"bannerId":1,"terminalBannerPriority":7,"noticeAt":~9,"finishedAt":+99},
        {"id":4,"bannerId":1,"terminalBannerPriority":9,"noticeAt":~9,"finishedAt":+99,"deviceType":2},
        {"id":5,"bannerId":0,"terminalBannerPriority":9,"noticeAt":~9,"finishedAt":+99},
        {"id":6,"bannerId":1,"terminalBannerPriority":0,"noticeAt":~9,"finishedAt":+99},
        {"id":7,"bannerId":1,"terminalBannerPriority":9,"noticeAt":~9,"finishedAt":~1},
        {"id":8,"bannerId":1,"terminalBannerPriority":9,"noticeAt":+50,"finishedAt":+99}])"));
    EXPECT_EQ(ids(banners.GetEnableEntitiyList()), "2 3 1 ");
}

TEST(SystemTables, MissionPeriods) {
    TestTables tables;
    // GetEnableMissionsWithTime starts its minimum from this value, so it must lie later than the
    // ends used here.
    BalanceConfig::NoneExpireTime = INT32_MAX;
    // The reference is used again after each refill below, as fill loads new rows into the same
    // table.
    auto& missions = tables.fill<MstMissionMaster>("[]");
    EXPECT_EQ(missions.GetCurrentType(), MstMissionMaster::CurrentType::NOT_OPEN);
    tables.fill<MstMissionMaster>(timed(R"([{"id":1,"startedAt":+50,"endedAt":+99,"closedAt":+99}])"));
    EXPECT_EQ(missions.GetCurrentType(), MstMissionMaster::CurrentType::NONE_NEXT);
    EXPECT_TRUE(missions.IsBefOpenTime());

    auto now = serverTime();
    // Row 1 is over but listed until its closedAt, and row 4 is past even that. Row 3 lasts 900500
    // seconds, more than the 604800 of a week, so it is listed without counting for the two times.
    tables.fill<MstMissionMaster>(timed(R"([
        {"id":1,"startedAt":~1000,"endedAt":~500,"closedAt":+500},
        {"id":2,"startedAt":~2000,"endedAt":+3000,"closedAt":+3000},
        {"id":3,"startedAt":~500,"endedAt":+900000,"closedAt":+900000},
        {"id":4,"startedAt":~9000,"endedAt":~8000,"closedAt":~7000}])"));
    EXPECT_EQ(missions.GetCurrentType(), MstMissionMaster::CurrentType::OPEN);
    int64_t latestStart, nextEnd;
    EXPECT_EQ(ids(missions.GetEnableMissionsWithTime(latestStart, nextEnd)), "1 2 3 ");
    // Row 1 has the latest start of the weekly ones. The tolerance of 2 allows for the clock
    // moving on between reading now and building the rows.
    EXPECT_NEAR(latestStart - now, -1000, 2); // the longer one is not weekly
    // The end of row 1 is already past, so the next one is that of row 2.
    EXPECT_NEAR(nextEnd - now, 3000, 2);
}

TEST(SystemTables, DialogsComeOnceEachAndInOrder) {
    TestTables tables;
    // Row 3 has another open type and row 4 has not begun, so only rows 1 and 2 can be due, one
    // for each way of remembering.
    auto& dialogs = tables.fill<DialogMessageMaster>(timed(R"([
        {"id":1,"priority":5,"dialogOpenType":1,"frequencyType":1,"openedAt":~9,"closedAt":+99,"targetIds":["[3,x,5]","[]"]},
        {"id":2,"priority":9,"dialogOpenType":1,"frequencyType":3,"openedAt":~9,"closedAt":+99},
        {"id":3,"priority":7,"dialogOpenType":2,"openedAt":~9,"closedAt":+99},
        {"id":4,"priority":7,"dialogOpenType":1,"openedAt":+50,"closedAt":+99}])"));
    // Repeats the filter of ShowAvailables without its sorting, so the ids come in the table's
    // order: "12" although 2 has the higher priority.
    auto due = [&] {
        std::string all;
        for (auto& row : dialogs.rows())
            if (row.isOpenTime(0) && row.isOpenCondition(0, 0, 0, 0) && !dialogs.isSavedAsSeen(row))
                all += std::to_string(row.id);
        return all;
    };
    EXPECT_EQ(due(), "12");
    int32_t calls = 0;
    // The chain must be through when this returns, which needs Open to call back at once, as it
    // does without a CommonUI. The final callback runs once, not once for each message.
    dialogs.ShowAvailables(DialogMessageMaster::OpenType::LOGIN, [&] { ++calls; }, 0, 0, 0, 0);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(due(), "");
    auto first = dialogs.getEntityFromId(1);
    // Written out instead of using SAVE_KEY, so a change of the key's format fails here; such a
    // change would make stored messages count as unseen.
    auto seen = formatText("dialogMessage_1_{0}", first->openedAt);
    EXPECT_EQ(engine::Preferences::plain().getInt(seen), 1);
    ++first->openedAt; // a new period shows it again
    EXPECT_EQ(due(), "1");
    // An entry that is no number is read as 0, and an empty list gives a single 0 rather than
    // nothing.
    EXPECT_EQ(first->getTargets(), (List<List<int32_t>>{{3, 0, 5}, {0}}));
}

TEST(SystemTables, LinesOfTheBoardChangeTheirLook) {
    TestTables tables;
    auto& lines = tables.fill<BoardMessageMaster>(R"([
        {"id":1,"warId":100,"priority":1,"openedAt":10,"closedAt":400,
         "script":[{"startTime":100,"imgId":1},{"startTime":200,"imgId":2,"frameOffset":{"x":1.5}},{"startTime":200,"imgId":3}]},
        {"id":2,"warId":100,"priority":2,"openedAt":10,"closedAt":20},{"id":3,"warId":100,"priority":3},
        {"id":4,"warId":0,"openedAt":1,"closedAt":400},{"id":5,"warId":100,"priority":5,"openedAt":10,"closedAt":21}])");
    std::string looks;
    // Before the first startTime, at 50, the first look already applies, and at 150 it still does.
    // At 250 two looks with startTime 200 compete, and the earlier in the list wins.
    for (int64_t now : {50, 150, 250}) looks += std::to_string(lines.rows()[0].GetScriptDataCondCheck(now)->imgId);
    EXPECT_EQ(looks, "112");
    EXPECT_EQ(lines.rows()[0].GetScriptDataCondCheck(250)->frameOffset->x, 1.5f);
    // A line without a script has no look to give.
    EXPECT_FALSE(lines.rows()[1].GetScriptDataCondCheck(50));
    // At 20 row 2 has just closed, as the end is left out, while row 5 closes at 21 and is still
    // there; it comes first for its priority.
    EXPECT_EQ(ids(lines.GetDataCondCheck(100, 20)), "5 1 ");
    // A line opens after its openedAt, not at it: 10 is still too early for lines that open at 10.
    EXPECT_EQ(ids(lines.GetDataCondCheck(100, 10)), "");
    EXPECT_EQ(ids(lines.GetData(0)), "");
}

TEST(SystemTables, RestrictionsThatNameBoth) {
    TestTables tables;
    tables.fill<CommonRestrictionMaster>(
        R"([{"id":1,"targetSvtIds":[10,20],"message":"M1"},{"id":2,"targetSvtIds":[20,30],"message":"M2"}])");
    // Cleared after the fill, so that the answers come from these rows and not from a cached list.
    CommonRestrictionMaster::ClearRestrictionCacheList();
    // Servant 20 is in both restrictions, so its partner decides, in either order. Servants 10 and
    // 30 are each named, but not together, which gives -1.
    EXPECT_EQ(CommonRestrictionMaster::GetIncludedRestrictionIds(20, 30), 2);
    EXPECT_EQ(CommonRestrictionMaster::GetIncludedRestrictionIds(20, 10), 1);
    EXPECT_EQ(CommonRestrictionMaster::GetIncludedRestrictionIds(10, 30), -1);
    EXPECT_EQ(CommonRestrictionMaster::GetRestrictionMessageFromId(2), "M2");
    EXPECT_FALSE(CommonRestrictionMaster::GetRestrictionMessageFromId(9));
}

TEST(SystemTables, MaintenanceMusicAndTips) {
    TestTables tables;
    // Only the stone gacha has a row; the chalice has none and so counts as over.
    auto& maintenance = tables.fill<PartialMaintenanceMaster>(timed(R"([{"type":1,"startedAt":~9,"endedAt":+50}])"));
    EXPECT_TRUE(maintenance.isStoneGachaMaintenanceNow());
    EXPECT_FALSE(maintenance.isChaliceMaintenanceNow());
    EXPECT_TRUE(maintenance.isChaliceMaintenaceEnd());
    // A maintenance that starts in 9 seconds is not over yet, although it is not running either.
    tables.fill<PartialMaintenanceMaster>(timed(R"([{"type":2,"startedAt":+9,"endedAt":+50}])"));
    EXPECT_FALSE(maintenance.isChaliceMaintenaceEnd());

    auto& music = tables.fill<BgmMaster>(R"([{"id":5,"fileName":"a","flag":3},{"id":6,"flag":2}])");
    // The unknown id 999 is skipped, while the repeated 5 gives its name twice.
    EXPECT_EQ(music.GetBgmNameListWithIds({5, 999, 5}), (List<std::string>{"a", "a"}));
    EXPECT_FALSE(music.GetBgmNameListWithIds({}));
    EXPECT_FALSE(music.rows()[0].isRelease());
    EXPECT_TRUE(music.rows()[1].isRelease());

    // Compares addresses: the name mstTips must lead to the very table that
    // table<TipsBattleMaster>() returns.
    EXPECT_EQ(DataManager::findTable("mstTips"), &table<TipsBattleMaster>());
    EXPECT_TRUE(DataManager::findTable(""));
    EXPECT_EQ(tables.fill<TipsBattleMaster>(R"([{"id":1},{"id":2}])").getSum(), 2);
}
