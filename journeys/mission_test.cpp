// Missions: the banner that tells of them over any screen.
#include "engine/view/label.h"
#include "journeys/journey.h"

namespace journeys {
TEST_F(Journey, ABannerTellsOfAMissionAndATapSendsItAway) {
    enterHub();
    tap("menuButton");
    tap("召喚");
    waitForScene("SummonScene");
    tap("singlePayBtn");
    tap("confirmDlgInfo/decideButton");
    auto goOn = [&] {
        if (sees("summonBtn") && sees("MissionNotifyComponent")) return true; // while cards are shown none comes
        if (!tapIfOpen("ServantStatusDialog/backBtnBgSprite")) tapAt({0, 0});
        return false;
    };
    waitUntil(goOn, "a banner", Line::current(), 120);
    wait(0.8);
    show("mission_banner");
    tap("MissionNotifyComponent");
    seeNoMore("MissionNotifyComponent");
}

// Having signed in is a daily mission: its reward waits.
TEST_F(Journey, AMissionsRewardIsFetched) {
    enterHub();
    become([](server::Player& player) { haveWon(player, {1000007}); });
    tap("PlayerStatus/mission");
    see("MissionListViewObject");
    wait(1.5);
    show("missions");
    if (sees("TutorialBigDialog")) pressBack();
    tap("每日");
    wait(1);
    show("missions_daily");
    std::set<float> shares;
    for (auto row : all("MissionListViewObject")) {
        auto share = shareIn(row->find("missionProgressLb")->get<Label>()->text());
        EXPECT_NEAR(fullness(*row), share, 0.01f);
        shares.insert(share);
    }
    EXPECT_GT(shares.size(), 1u);
    tap("登入遊戲");
    see("MissionRewardGetDialog");
    wait(0.5);
    show("mission_reward");
    tap("MissionRewardGetDialog/closeButton");
    see("已領取");
    wait(0.5);
    show("mission_done");
    tap("常駐");
    wait(1);
    show("missions_extra");
    tap("通關「黑龍之影」"); // brings somebody, and something that has a show of its own
    auto meet = [&] {
        if (sees("獲得 晨星之盞 x1")) return true;
        if (!tapIfOpen("ServantStatusDialog/backBtnBgSprite")) tapAt({0, -200});
        return false;
    };
    waitUntil(meet, "the end of what he says");
    wait(1);
    show("mission_rare");
    tapAt({0, -200});
    tap("通關「啟程」"); // what it will bring
    wait(1);
    show("mission_gift");
    pressBack();
    wait(0.5);
    pressBack();
    waitUntil([&] { return canTouch("QuestBoardListViewObject"); }, "the hub");
}

// A word of the guide, a page to read, a story: he is led through each of them, and then the list is his again.
TEST_F(Journey, WhatFollowsOnARewardLeadsBackToTheMissions) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000003});
        player.put("userEventMissionConditionDetail",
                   server::Row::of({{"conditionDetailId", 251}, {"missionTargetId", 100003}, {"progressNum", 1}}));
    });
    tap("PlayerStatus/mission");
    see("MissionListViewObject");
    wait(1);
    if (sees("TutorialBigDialog")) pressBack();
    tap("常駐");
    wait(1);
    auto fetch = [&](const char* mission) {
        tap(mission);
        see("MissionRewardGetDialog");
        wait(0.5);
        tap("MissionRewardGetDialog/closeButton");
    };
    fetch("再進行1次召喚");
    see("第一次召喚成功了");
    see("TutorialBigDialog");
    wait(0.5);
    tap("TutorialBigDialog/CloseButton");
    waitUntil([&] { return canTouch("filterBtn"); }, "the missions");
    fetch("通關「古橋」");
    see("商隊又能回來了");
    show("mission_story");
    waitUntil([&] { return canTouch("filterBtn") || (tapAt({0, -200}), false); }, "the end of the story");
    tap("playBtnImg");
    waitUntil([&] { return sees("任務更新了") || sees("完成任務就能"); }, "what the guide says");
}

// He was away for a month. What he had done before still brings its reward.
TEST_F(Journey, ARewardOfAnEarlierWeekWaits) {
    constexpr int64_t Mission = 11, Day = 86400;
    enterHub();
    become([=](server::Player& player) {
        player.put("userEventMission",
                   server::Row::of({{"missionId", Mission}, {"missionTargetId", 100001}, {"missionProgressType", 4}}));
        player.put("userEventMissionConditionDetail",
                   server::Row::of({{"conditionDetailId", 111}, {"missionTargetId", 100001}, {"progressNum", 30}}));
    });
    server.clockOffset(30 * Day);
    restart();
    comeBack();
    tap("PlayerStatus/mission");
    see("MissionListViewObject");
    wait(1);
    if (sees("TutorialBigDialog")) pressBack();
    tap("每週");
    wait(1);
    show("missions_waiting");
    tap(nameOf("mstEventMission", Mission));
    see("MissionRewardGetDialog");
    wait(0.5);
    tap("MissionRewardGetDialog/closeButton");
    wait(1);
    show("missions_fetched");
    EXPECT_EQ(column("userEventMission", {Mission}, "missionProgressType"), 5);
    returnToHub();
}

// A day ends while he looks at its missions, and then the week: he is told, and finds new ones.
TEST_F(Journey, MissionsEndWhileTheyAreOpen) {
    constexpr int64_t Minute = 60, Day = 86400, Midnight = 14 * 3600; // from when a new world begins
    for (auto [end, tab, after] :
         {std::tuple(Midnight, "每日", "登入遊戲"), {Midnight + 6 * Day, "每週", "打倒50個敵人"}}) {
        auto open = [&] {
            tap("PlayerStatus/mission");
            see("MissionListViewObject");
            wait(1);
            if (sees("TutorialBigDialog")) pressBack();
            tap(tab);
        };
        server.clockOffset(end - Minute);
        end == Midnight ? enterHub() : become([](server::Player&) {});
        open();
        server.clockOffset(end + Minute);
        waitUntil([&] { return sees("任務的期間已經結束"); }, "the news", Line::current(), 2 * Minute);
        wait(0.5);
        show("missions_over");
        tap("NotificationDialog/OkBtn");
        wait(2);
        returnToHub(); // by a new login, when that begins a day, too
        open();
        see(after);
        wait(1);
        show("missions_anew");
        EXPECT_FALSE(sees("已領取"));
        returnToHub();
    }
}

// Who plays on for months is told of each week's missions, and led to them.
TEST_F(Journey, EveryWeekBringsMissions) {
    enterHub();
    server.clockOffset(100 * 86400);
    restart();
    tap("TitleScene/tapArea");
    auto isTold = [&] {
        for (auto close : {"NotificationDialog/OkBtn", "WebViewManager/CloseButton"}) tapIfOpen(close);
        return sees("新的每週任務已開始");
    };
    waitUntil(isTold, "the news of the week");
    wait(0.5);
    tap("查看任務");
    see("強化夥伴5次"); // of the week, as the question said
    wait(1);
    show("missions_months");
    pressBack();
    waitUntil([&] { return canTouch("QuestBoardListViewObject"); }, "the hub");
    wait(1);
    show("hub_months");
}
}
