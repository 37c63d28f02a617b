// The player visits what events bring beside goods: points, missions, floors, ranks, rest and pieces.
#include "journeys/hub.h"
#include "journeys/shop.h"

namespace journeys {
struct EventTabs : Shop {
    void openEvent(size_t place) {
        Hub(*this).chooseEvent(place);
        wait(1.5);
        readHelp();
    }
    void enterFestival(bool isWon = false) { // over the bridge
        enterHub();
        become([=](server::Player& player) {
            haveWon(player, {1000001, 1000002, 1000003, 1000004});
            if (isWon) haveWon(player, {1000010});
        });
        Hub(*this).chooseBoard(101);
    }
    void chooseTab(const std::string& name) {
        tap(name + "/button");
        wait(1.5);
        readHelp();
    }
    void readDetail(const std::string& words) {
        see(words);
        wait(0.5);
        pressBack();
        seeNoMore(words);
    }
};

// Having come to the festival is a mission already: its reward is fetched, and the next mission shown.
TEST_F(EventTabs, PointsAndMissionsOfTheFestival) {
    enterHub();
    openEvent(0);
    tapAt(placeOf(*find("tabs3/plate")) + Vec2(70, 0)); // its right end
    wait(1.5);
    readHelp();
    show("event_points");
    EXPECT_EQ(read("TitleInfoEventSideItemComponent/label"), "+0%"); // the bonus that the points bring
    tap("helpObj");
    see("TutorialBigDialog");
    readHelp();
    tap(item(100));
    readDetail("回復AP上限的100%");

    chooseTab("tabs4");
    show("event_missions");
    EXPECT_EQ(read("eventMissionTxt"), "0/7");
    tap("通關「星之祭」3次"); // brings a set
    readDetail("星之砂30個");
    choose("收到星之祭的邀請");
    see("MissionRewardGetDialog");
    wait(0.5);
    show("event_mission_reward");
    see("領取「收到星之祭的邀請」的獎勵後開放");
    tap("MissionRewardGetDialog/closeButton");
    see("flash"); // the player is led to what he may do now
    showNow("event_mission_opened");
    waitUntil([&] { return canTouch("filterBtn"); }, "the end of what follows on it");
    EXPECT_EQ(read("eventMissionTxt"), "1/7");
    for (auto row :
         {"通關「星之祭」", "？？？", "通關「星之祭」", "沒有符合條件的任務。", "收到星之祭的邀請"}) { // by filter
        see(row);
        tap("filterBtn");
        wait(0.5);
    }
    returnToHub();
}

// A board on the festival's map tells what can be done, and leads there, also when another tab has just opened.
TEST_F(EventTabs, ABoardOnTheMapListsMissions) {
    enterFestival(true);
    tap("MapGimmick_01");
    see("大家一起把祭典辦好吧");
    wait(0.5);
    show("event_board");
    std::set<float> places;
    for (auto row : all("MissionListViewObject")) places.insert(row->position().y);
    EXPECT_EQ(places.size(), 3u);
    tap("MissionListDlgComponent/decideButton");
    waitForScene("EventRewardScene");
    wait(1.5);
    readHelp();
    see("EventMissionPanel");
    see("收到星之祭的邀請");
    tap("filterBtn"); // what isn't open yet
    seeNoMore("通關「星之祭」3次");
    pressBack();
    tap("MapGimmick_01");
    see("大家一起把祭典辦好吧");
    tap("MissionListDlgComponent/closeButton");
    tap("mEventItemEventBtn");
    waitForScene("EventRewardScene");
    see("領取「收到星之祭的邀請」的獎勵後開放");
    EXPECT_FALSE(sees("通關「星之祭」3次")); // he has only read the board
    returnToHub();
}

// Whoever wears what brings more of the festival's goods can be left out of the supports, and it is remembered.
TEST_F(EventTabs, SupportsAreFilteredByWhatTheyBring) {
    enterFestival();
    Hub(*this).choosePlace(10010);
    tap("QuestBoardListViewObject");
    waitForScene("FollowerScene");
    wait(1);
    show("event_supports");
    for (auto row : {"顯示", "不顯示"}) {
        tap("bonusFilterKindButton");
        see("ServantBonusFilterSelectMenu");
        wait(0.5);
        show("event_bonus_filter");
        EXPECT_EQ(read("eventUpValIcon/paramLabel"), "+1個");
        EXPECT_EQ(read("changeDisplayButton/buttonLabel"), row);
        tap("changeDisplayButton");
        tap("ServantBonusFilterSelectMenu/Window/DecideButton");
        seeNoMore("ServantBonusFilterSelectMenu");
    }
    tap("classButton1");
    tap("bonusFilterKindButton");
    see("ServantBonusFilterSelectMenu");
    tap("僅上限全開");
    tap("ServantBonusFilterSelectMenu/Window/DecideButton");
    seeNoMore("ServantBonusFilterSelectMenu");
    see("千代"); // who is fond of festivals
    show("event_best_supports");
}

// A mission may bring a set of things, and its reward may end on the map, where the next thing to do is shown.
TEST_F(EventTabs, MissionsBringSetsAndLeadToTheMap) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000010});
        player.edit("userEventMissionConditionDetail", {1011}).set("progressNum", 1);
        player.edit("userEventMissionConditionDetail", {1021}).set("progressNum", 3);
    });
    openEvent(0);
    chooseTab("tabs4");
    choose("通關「星之祭」3次");
    see("獲得了星砂福袋");
    wait(0.5);
    show("event_mission_set");
    tap("MissionRewardGetDialog/closeButton");
    waitUntil([&] { return canTouch("filterBtn"); }, "the missions");
    choose("通關「星之祭」");
    tap("MissionRewardGetDialog/closeButton");
    waitForScene("TerminalScene");
    see("廣場又熱鬧起來了");
    wait(0.5);
    show("event_mission_map");
    pressBack();
    Hub(*this).choosePlace(10010);
    see("QuestBoardListViewObject");
    returnToHub();
}

TEST_F(EventTabs, TheTowersNight) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000010});
        player.edit("userEventRace", {80005, 1}).setNumbers("points", {12, 0, 3}); // he has cheered
    });
    openEvent(1);
    show("event_tower");
    tap("召喚券");
    readDetail("可進行一次召喚");

    chooseTab("tabs2");
    show("event_ranking");
    tap("第三夜"); // not begun
    tap("第一夜");
    wait(1);
    EXPECT_EQ(read("raceSupportLabel"), "1,500 QP");
    show("event_ranking_before");

    chooseTab("tabs3");
    show("event_rest");
    tap("servantItemList1/baseButton");
    wait(1);
    show("event_rest_list");
    tap("servantFatigueMenu/bonusFilterKindButton"); // the event's name: who tires there
    wait(0.5);
    tapAt({-415, 25}); // the tired one comes first
    see("FatigueRecoveryConfirmationDialog");
    wait(0.5);
    show("event_rest_question");
    tap("FatigueRecoveryConfirmationDialog/decideButton");
    seeNoMore("EventServantFatigueListViewManager");
    wait(0.5);
    show("event_resting");
    returnToHub();
}

// The star map's pieces lie beside its board, and collecting them is a mission.
TEST_F(EventTabs, PiecesAreCollected) {
    enterHub();
    openEvent(3);
    show("event_tokens");
    EXPECT_FALSE(sees("titleImg")) << "it would lie across the event's logo";
    EXPECT_EQ(read("countLabel"), "4/52");
    tap("parentObject/button");
    wait(0.6);
    show("event_token");
    pressBack();
    chooseTab("tabs2");
    show("event_token_missions");
    EXPECT_FALSE(sees("titleImg"));
    see("獲得10種棋子");
    returnToHub();
}

// Whoever sees that he has tapped the wrong tab needn't wait for it.
TEST_F(EventTabs, TheLastTapCounts) {
    enterHub();
    openEvent(0);
    for (auto tab : {"tabs3", "tabs4", "tabs1"}) chooseTab(tab); // and reads what each is for
    for (double pause : {0.1, 0.3, 0.5}) {                       // the guides turn; the goods come in
        tap("tabs3/button");
        wait(0.5);
        auto last = placeOf(*find("tabs4/button"));
        tap("tabs1/button");
        wait(pause);
        tapAt(last);
        wait(1.5);
        EXPECT_TRUE(sees("EventMissionPanel")) << pause;
        EXPECT_FALSE(sees("EventShopPanel") || sees("EventPointPanel")) << pause;
    }
    show("event_last_tab");
    tap("tabs1/button");
    wait(0.1);
    pressBack();
    waitForScene("TerminalScene");
}

// A tab opens while he looks at another: all lead where their words say.
TEST_F(EventTabs, ATabOpensMeanwhile) {
    enterHub();
    openEvent(0);
    tap("tabs2/button");
    see("通關「星之祭」後開放。");
    wait(0.5);
    tapAt({-480, 260});
    seeNoMore("NotificationDialog");
    server.look([](server::World& world) { return haveWon(*world.players().front(), {1000010}), 0; });
    tap("giftButtonControl"); // the answer brings it
    wait(2);
    pressBack();
    chooseTab("tabs3");
    see("EventPointPanel");
    show("event_tab_opened");
    chooseTab("tabs2"); // he sees it open
    see("EventShopPanel");
    chooseTab("tabs2");
    see("BoxGachaPanel");
    show("event_tab_chosen");
    chooseTab("tabs4");
    see("EventMissionPanel");
    returnToHub();
}

// The event ends while he is on its screen.
TEST_F(EventTabs, TheScreenClosesWithItsEvent) {
    enterHub();
    openEvent(0);
    constexpr int64_t ThreeWeeks = 21 * 86400;
    server.clockOffset(ThreeWeeks);
    tap("giftButtonControl"); // asks the server
    wait(2);
    pressBack();
    see("「星之祭」已經結束");
    wait(0.5);
    show("event_over");
    pressBack();
    waitForScene("TerminalScene");
    EXPECT_FALSE(sees("「星之祭」已經結束"));
}
}
