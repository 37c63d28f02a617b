// Events from their announcement to what is left of them, and when they come back.
#include "game/header/title_info_super_boss.h"
#include "journeys/shop.h"
#include "journeys/winner.h"
#include "server/rules/guests.h"

namespace journeys {
// Moves the server's clock through the life of several events and looks at what the client shows
// at each stage, and in some tests at what the server has kept. Times count from the world's
// beginning. sleep() sets the clock and restarts the client, so that an event is met from the
// title screen on, while clockOffset alone lets time pass under a running hub or battle. What the
// player has done before is written into his rows through become() or server.look().
struct EventLife : Winner {
    static constexpr int64_t Day = 86400, Wednesday = 2 * Day, Friday = 4 * Day, Archer = 100200;
    // Seconds from the world's beginning to an hour of a day, where day 0 is the first. at(0, 10)
    // is 0, and at(1, 12) is 86400 + 2 * 3600 = 93600. Hours before ten are taken off: at(7, 2) is
    // 604800 - 28800 = 576000.
    static int64_t at(int64_t day, int64_t hour) {
        return day * Day + (hour - 10) * 3600;
    } // the first one began at ten
    void sleep(int64_t time) { // since the world began
        server.clockOffset(time);
        restart();
        tap("TitleScene/tapArea");
    }
    // Needs the guest among the player's servants already; otherwise the id stays 0 and is written
    // everywhere as such. The id is returned so that a test can look for it in the decks later.
    int64_t leadWithGuest() { // in every place that a servant can have
        int64_t guest = 0;
        become([&](server::Player& player) {
            for (auto& servant : player.all("userSvt"))
                if (servant["svtId"] == Archer) guest = servant["id"];
            auto deck = player.edit("userDeck", {1});
            auto members = deck.value("deckInfo")["svts"];
            server::Row leader(members[size_t(0)]), second(members[size_t(1)]);
            // The second place takes over the leader's servant first. After the next line his id
            // would be gone from the deck, and the guest would stand in both places.
            second.set("userSvtId", leader["userSvtId"]);
            leader.set("userSvtId", guest);
            leader.setNumbers("userSvtEquipIds", {13});
            player.edit("userSvtLeader", {0, 1}).set("userSvtId", guest);
            player.edit("userSvtLeader", {0, 1}).set("svtId", Archer);
            player.edit("userGame").set("favoriteUserSvtId", guest);
            auto code = player.add("userCommandCode", server::Row::of({{"commandCodeId", 8400010}, {"status", 0}}));
            // His code lies in the first of five slots; -1 marks the others as empty.
            player.edit("userSvtCommandCode", {Archer}).setNumbers("userCommandCodeIds", {code["id"], -1, -1, -1, -1});
        });
        return guest;
    }
    // Waits for one particular message and closes whatever else lies in front of it.
    void readMessage(const std::string& words, const std::string& picture) {
        auto isTold = [&] {
            // Asked before anything is closed, because the message wanted has the same OkBtn as
            // the others and would be tapped away unread.
            if (sees(words)) return true;
            for (auto close : {"NotificationDialog/OkBtn", "WebViewManager/CloseButton"}) tapIfOpen(close);
            return false;
        };
        waitUntil(isTold, words, Line::current(), 60);
        wait(0.6);
        show(picture);
        tap("NotificationDialog/OkBtn");
    }
};

TEST_F(EventLife, LeavesNoHoleInTheListWhenItIsOver) {
    enterHub();
    server.clockOffset(14 * Day);
    become([](server::Player&) {});
    // Counts rows over all six turns, so one that is still on the screen after a drag counts
    // again. The check at the end proves that the list wasn't empty, not that there are eleven
    // different events.
    size_t seen = 0;
    for (int32_t turns = 0; turns < 6; ++turns) {
        for (auto row : all("QuestBoardListViewObject")) {
            if (!row->get<game::QuestBoardListViewObject>()->GetItem()) continue; // a spare one
            // A part that the row doesn't have counts as not shown. Each row needs one of the two,
            // its base or its banner; with neither it would be a hole.
            auto isShown = [&](const char* part) { return row->child(part) && row->child(part)->isShown(); };
            EXPECT_TRUE(isShown("dispObject/mcBaseP") || isShown("dispObject/mBannerRoot")) << "row " << seen;
            ++seen;
        }
        if (turns == 2) show("events-over");
        drag({260, -100}, {260, 60}, 0.2);
        wait(1);
    }
    EXPECT_GT(seen, 10u);
}
// Somebody joins for a hunt, fights along, and leaves with words, wherever he stands.
TEST_F(EventLife, TheFestivalsBossIsSeenToFall) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000010});
        // So much damage is done beforehand that the one victory below brings the boss down.
        player.edit("userEventSuperBoss", {80001, 1}).set("damage", 59000);
    });
    Hub hub(*this);
    hub.chooseBoard(101);
    hub.choosePlace(10010);
    begin(1000010);
    tap("不使用並出發");
    win();
    auto boss = [] { return world().find<game::TitleInfoSuperBossComponent>(); };
    // Taps on through the result's pages and stops while the number is still running: the label
    // must be shown and its number below 900. The checks and the picture that follow belong to
    // this moment, so nothing may wait in between.
    auto isFalling = [&] {
        if (sees("點擊畫面繼續")) tapAt({300, 190});
        return boss() && boss()->totalHpLabel->gameObject().isShown() && numberIn(boss()->totalHpLabel->text()) < 900;
    };
    waitUntil(isFalling, "its health running out", Line::current(), 60);
    EXPECT_FALSE(sees("MissionNotifyComponent")) << "a mission's banner lies over it";
    see("TitleInfoEventSuperBossEffect_Dead(Clone)");
    showNow("boss-falls");
}

TEST_F(EventLife, AGuestHuntsAlongAndLeaves) {
    enterHub();
    sleep(Wednesday);
    readNews();
    Hub hub(*this);
    hub.chooseBoard(107);
    hub.choosePlace(10701);
    begin(1070001);
    win();
    readUntil("加入了狩獵");
    show("guest-joins");
    readUntil("TitleInfoEventTimeStatus");
    returnToHub();
    // Kept for the end of the test, where no deck may hold this id any more.
    auto guest = leadWithGuest();
    hub.chooseBoard(107);
    hub.choosePlace(10702);
    hub.chooseQuest(1070002);
    hub.chooseSupport();
    wait(1);
    show("guest-party");
    tap("partyStartButton");
    Fighter fighter(*this);
    see("霜角獸"); // whom they hunt is whom they meet
    show("guest-fights");
    // The clock alone is moved. sleep() would restart the client and break off the battle that is
    // to be won after the hunt's end.
    server.clockOffset(Friday + 60); // the hunt is over before the battle
    win();
    wait(3);
    show("guest-after");
    // This restart is the first one after the hunt, and the farewell is awaited before readNews
    // deals with the rest.
    sleep(Friday + 3600);
    readMessage("再一起走吧", "guest-leaves");
    readNews();
    hub.enterFirstQuest();
    hub.chooseSupport();
    wait(1);
    show("guest-gone");
    server.look([&](server::World& world) {
        auto& player = *world.players().front();
        for (auto& deck : player.all("userDeck"))
            for (auto& member : deck.value("deckInfo")["svts"].items())
                EXPECT_NE(server::Row(member)["userSvtId"], guest);
        EXPECT_EQ(player.find("userSvtLeader", {0, 1})["svtId"], 0) << "nobody borrows him";
        EXPECT_FALSE(player.find("userSvtCommandCode", {Archer})) << "his code is free for others";
        EXPECT_EQ(player.find("userSvtCollection", {Archer})["status"], 1) << "seen, not owned";
    });
    tap("partyStartButton");
}

// What hunters gather brings them presents, and each seventh day of theirs a fire without a price.
TEST_F(EventLife, HuntersCelebrate) {
    // Static, so that the lambdas below can name them without capturing anything.
    static constexpr int64_t Hunt = 80009, LastNight = 12, NextMorning = 1;
    enterHub();
    sleep(Wednesday);
    readNews();
    become([](server::Player& player) {
        haveWon(player, {1070001});
        player.edit("userEvent", {Hunt}).set("flag", LastNight);
        player.edit("userEventPoint", {Hunt, 0}).set("value", 60);
    });
    Hub hub(*this);
    hub.chooseBoard(107);
    see("TitleInfoEventTimeStatus");
    hub.choosePlace(10701);
    // No fire yet: it comes with the victory that follows, and after two fires it has to be gone
    // again.
    EXPECT_FALSE(sees("獵人的慶典"));
    begin(1070001);
    win();
    readUntil("TitleInfoEventTimeStatus");
    wait(4);
    show("hunt-celebration");
    for (int32_t fires = 0; fires < 2; ++fires) { // by day and by night
        see("獵人的慶典");
        begin(1070006);
        win();
        readUntil("TitleInfoEventTimeStatus");
        wait(3);
    }
    show("hunt-next-round");
    EXPECT_FALSE(sees("獵人的慶典"));
    server.look([](server::World& world) {
        auto& player = *world.players().front();
        EXPECT_EQ(player.find("userEvent", {Hunt})["flag"], NextMorning);
        // From 60 points, the three victories together must have brought at least 40.
        EXPECT_GE(player.find("userEventPoint", {Hunt, 0})["value"], 100);
    });
    hub.goBack();
    tap("TitleInfoEventSideItemPrefab(Clone)/touch");
    waitForScene("EventRewardScene");
    wait(2);
    see("獲得的點數");
    show("hunt-points");
}

// The game is killed in a battle that he leads, and comes back when the hunt is over.
TEST_F(EventLife, AStoredBattleKeepsItsGuest) {
    enterHub();
    sleep(Wednesday);
    readNews();
    server.look([](server::World& world) {
        haveWon(*world.players().front(), {1070001});
        game::wire::Fields none;
        auto& player = *world.players().front();
        server::Call call{none, world, world.master(), player, world.now()};
        // Welcomed by the server's own rule instead of by a quest. This has to come before
        // leadWithGuest, which searches the player's servants for him.
        server::welcomeGuest(call, Archer, 1, 40);
    });
    leadWithGuest();
    Hub hub(*this);
    hub.chooseBoard(107);
    hub.choosePlace(10702);
    begin(1070002);
    // One turn, so that the battle is under way but not won when the restart breaks it off.
    Fighter(*this).strikes();
    sleep(Friday + 60);
    // Closes the notices that may lie over the question. Its own DecideButton isn't among them, so
    // the answer is left to the tap below.
    auto isAsked = [&] {
        for (auto close : {"NotificationDialog/OkBtn", "WebViewManager/CloseButton"}) tapIfOpen(close);
        return sees("繼續戰鬥");
    };
    waitUntil(isAsked, "the question", Line::current(), 60);
    wait(0.6);
    show("guest-stored");
    tap("CommonConfirmDialog/DecideButton");
    win();
    wait(3);
    show("guest-stored-after");
    returnToHub();
    show("guest-stored-hub");
}

// A beast for each of seven nights: the header tells how the week stands, before, during and after it.
TEST_F(EventLife, SevenNightsAreWatched) {
    // The day of the first night. Night n falls on day First + n - 1, so the fifth is on day 11
    // and the seventh on day 13.
    constexpr int64_t First = 7;
    enterHub();
    sleep(at(First - 1, 12));
    readNews();
    drag({260, -160}, {260, 100}, 0.15);
    wait(1);
    show("nights-announced");
    sleep(at(First, 2));
    readNews();
    Hub hub(*this);
    hub.chooseBoard(108);
    wait(2);
    show("nights-1");
    EXPECT_TRUE(all("TitleInfoEventRaidHpComponent/resultSp").empty()); // no night has been won or lost
    // Read before the clock moves on. An hour later the label must differ although the player
    // hasn't fought, which shows the damage done by others.
    auto left = read("TitleInfoEventRaidBossOldComponent/totalHpLabel");
    server.clockOffset(at(First, 3));
    waitUntil([&] { return read("TitleInfoEventRaidBossOldComponent/totalHpLabel") != left; }, "what the others do",
              Line::current(), 90);
    hub.choosePlace(10802);
    begin(1080001);
    win();
    wait(4);
    show("nights-1-won");
    hub.goBack();
    // The clock moves without a restart, so the screen that is already open has to bring the
    // health down to 0 by itself.
    server.clockOffset(at(First, 17)); // it falls while he looks on
    waitUntil([&] { return sees("TitleInfoEventRaidBossOldComponent") && sees("HP 0"); }, "its fall", Line::current(),
              90);
    hub.choosePlace(10801);
    see("第1夜的黎明");
    returnToHub();
    for (int64_t night : {5, 7}) {
        sleep(at(First + night - 1, 20));
        readNews();
        hub.chooseBoard(108);
        wait(2);
        show("nights-" + std::to_string(night));
        // One mark for each night that is past, none for the present one: 4 in the fifth night, 6
        // in the seventh.
        EXPECT_EQ(int64_t(all("TitleInfoEventRaidHpComponent/resultSp").size()), night - 1);
        returnToHub();
    }
    hub.chooseBoard(108);
    // Midnight after the seventh night, day 14. The client isn't restarted here, so it has to
    // notice the end while it runs.
    server.clockOffset(at(First + 7, 0));    // it ends while he stands on its map
    tap("CommonConfirmDialog/CancelButton"); // the new week's missions
    see("新的一天開始了");
    show("nights-ended");
    returnToHub();
    sleep(at(First + 7, 9));
    readNews();
    show("nights-over");
}

// The hunt of the first week comes back: with its guest, and a second pack once the first has fallen.
TEST_F(EventLife, TheHuntReturns) {
    // The day on which the hunt begins again. The stages below lie at noon of the day before, then
    // at 1 and 21 o'clock of this day, at 14 of the next, and at 9 of the one after, when it is
    // over.
    constexpr int64_t Return = 16;
    enterHub();
    sleep(at(Return - 1, 12));
    readNews();
    Hub hub(*this);
    hub.chooseBoard(109); // announced
    wait(1);
    see("「獸群歸來」將於");
    show("return-announced");
    returnToHub();
    sleep(at(Return, 1));
    readNews();
    hub.chooseBoard(109);
    wait(2);
    show("return-begins");
    hub.choosePlace(10901);
    begin(1090001);
    win();
    readUntil("TitleInfoEventTimeStatus");
    wait(3);
    show("return-1");
    hub.goBack();
    hub.choosePlace(10902);
    begin(1090002);
    win();
    wait(8);
    hub.goBack();
    wait(1);
    show("return-2");
    returnToHub();
    sleep(at(Return, 21)); // the others have brought the first pack down
    readNews();
    hub.chooseBoard(109);
    wait(3);
    show("return-fallen");
    hub.choosePlace(10901);
    begin(1090007);
    win();
    readUntil("TitleInfoEventTimeStatus");
    wait(8);
    hub.goBack();
    wait(1);
    show("return-second-pack");
    // The second pack's beast is named now, and the first pack's name must have gone from the
    // screen.
    see("白晝的獸王");
    EXPECT_FALSE(sees("霧中之影"));
    returnToHub();
    sleep(at(Return + 1, 14));
    readNews();
    hub.chooseBoard(109);
    wait(3);
    show("return-all-fallen");
    hub.choosePlace(10901);
    begin(1090008);
    win();
    readUntil("TitleInfoEventTimeStatus");
    wait(3);
    show("return-last-fire");
    returnToHub();
    sleep(at(Return + 2, 9));
    // The farewell is awaited first, while other notices are closed on the way; readNews then
    // takes what is left.
    readMessage("下一座山見", "return-over");
    readNews();
}

// Whoever has gathered enough of the festival's points is blessed in each of its quests.
TEST_F(EventLife, TheStarsBlessTheNightWatch) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000004, 1000010});
        // Written before the quest begins, since the blessing is looked for right after setting
        // out.
        player.edit("userEventPoint", {80001, 0}).set("value", 150);
    });
    Hub hub(*this);
    hub.chooseBoard(101);
    hub.choosePlace(10010);
    begin(1000011);
    tap("不使用並出發");
    see("星光的加護");
    Fighter fighter(*this);
    showNow("blessing");
}

// The festival of March comes back in April under its own number: everything begins anew, and what was won stays.
struct Festival : EventLife, Shop {
    // A tab may open with a guide and with several notices one after the other, so they are closed
    // until none is left.
    void openTab(const std::string& tab) {
        tap(tab + "/button");
        wait(1.5);
        readHelp();
        while (tapIfOpen("NotificationDialog/OkBtn")) wait(0.6);
    }
    // Starts in the hub and ends on the missions' tab, so the caller has to return to the hub.
    // What it reads is left in boxes and missions for the test to compare.
    void look(const std::string& when) { // at all that the festival's screen tells
        if (when == "1") {
            Hub(*this).chooseEvent(0);
        } else { // there is no other one in April
            tap("mEventItemEventBtn");
            waitForScene("EventRewardScene");
        }
        wait(2);
        readHelp();
        show("festival-shop-" + when);
        tap("tabs2/button");
        wait(1.5);
        // If a notice opens instead of the box, boxes isn't read and keeps what an earlier look
        // found.
        if (!tapIfOpen("NotificationDialog/OkBtn")) { // it opens with the festival's first victory
            readHelp();
            boxes = read("eventGachaAllNumLb");
            show("festival-box-" + when);
        }
        openTab("tabs3");
        show("festival-points-" + when);
        openTab("tabs4");
        missions = read("eventMissionTxt");
        show("festival-missions-" + when);
    }
    // Starts in the hub and ends there. The victory also opens the box for the look that follows.
    void playQuest(const std::string& when) {
        Hub hub(*this);
        hub.chooseBoard(101);
        hub.choosePlace(10010);
        wait(1);
        show("festival-quest-" + when);
        begin(1000010);
        tap("不使用並出發");
        win();
        wait(5);
        show("festival-won-" + when);
        returnToHub();
    }
    // The texts last read by look(). boxes may be older than missions, because a closed box leaves
    // it untouched.
    std::string boxes, missions;
};
TEST_F(Festival, ComesBack) {
    // The day of the return, counted from the world's beginning like the others. It is announced
    // six days before, on day 29.
    constexpr int64_t April = 35;
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000004});
        player.put("userItem", server::Row::of({{"itemId", 8001}, {"num", 500}}));
    });
    playQuest("1");
    Hub(*this).chooseEvent(0);
    wait(2);
    readHelp();
    choose(item(100));
    tap("decideButton");
    tap("NotificationDialog/OkBtn");
    openTab("tabs2");
    tap("multiGachaBtn");
    // Taps through the prizes until the box's counter is seen again.
    for (wait(2); !sees("eventGachaAllNumLb"); wait(0.5)) tapAt({-300, 100});
    openTab("tabs4");
    choose("收到星之祭的邀請");
    tap("MissionRewardGetDialog/closeButton");
    // The list has to be touchable again after the reward's dialog before the way back is taken.
    waitUntil([&] { return canTouch("filterBtn"); }, "the missions");
    returnToHub();
    look("1");
    // One draw of ten has left 10 of the 20 prizes, and one mission's reward has been taken.
    EXPECT_EQ(boxes, "剩餘　10/20");
    EXPECT_EQ(missions, "1/7");
    returnToHub();

    sleep(at(18, 12)); // its exchange is still open
    readNews();
    show("festival-exchange");
    sleep(at(April - 6, 12));
    readNews();
    show("festival-announced");
    sleep(at(April, 12));
    readNews();
    look("2");
    // boxes isn't compared here: before the new festival's first victory its box is closed, and
    // the text would still be the old 10/20.
    EXPECT_EQ(missions, "0/7");
    returnToHub();
    playQuest("2");
    look("3");
    // After the second victory the box can be read, and it is full again although ten prizes were
    // drawn from the first one.
    EXPECT_EQ(boxes, "剩餘　20/20");
}
}
