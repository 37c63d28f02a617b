// The player visits the festival's own screen: its shop, its box of prizes.
#include "engine/view/test_finger.h"
#include "journeys/hub.h"
#include "journeys/shop.h"

namespace journeys {
struct EventScreen : Shop {
    void openEvent() {
        Hub(*this).chooseEvent(0);
        wait(0.5);
        show("event_greeting1");
        wait(1);
        show("event_greeting2");
        wait(1);
        readHelp();
    }
};

// Sand buys and draws. The box opens with the festival's quest; when it is empty the next one comes.
TEST_F(EventScreen, TheFestivalSellsAndItsBoxIsDrawn) {
    enterHub();
    openEvent();
    tap("tabs2/button");
    see("後開放");
    show("event_closed");
    pressBack();
    wait(1);
    pressBack();
    waitForScene("TerminalScene");

    become([](server::Player& player) {
        player.put("userItem", server::Row::of({{"itemId", 8001}, {"num", 200}}));
        player.add("userSvt", server::Row::of({{"svtId", 9400060}, {"lv", 1}, {"createdAt", 1}}));
        haveWon(player, {1000010});
    });
    openEvent(); // the box is new
    tap("helpObj");
    see("TutorialBigDialog");
    readHelp();
    show("event_shop");
    choose(item(100));
    tap("decideButton");
    see("獲得了" + item(100));
    tap("NotificationDialog/OkBtn");
    wait(1);
    EXPECT_EQ(read("currencyInfoController/dataLabel"), "150");

    tap("tabs2/button");
    wait(2);
    show("event_box");
    tap("boxGachaDetailBtn");
    see("獎品內容");
    waitUntil([this] { return read("WebViewManager/pageLabel").find("第1箱") != std::string::npos; }, "what is in it");
    pressBack();
    wait(1);
    tap("multiGachaBtn");
    wait(5);
    show("event_drawn");
    tap("againButton"); // the rest of the box
    wait(6);
    EXPECT_FALSE(sees("againButton"));
    show("event_drawn_all");
    for (int32_t times = 0; times < 5 && !sees("eventGachaAllNumLb"); ++times) { // what the guide says of it
        pressBack();
        wait(1);
    }
    EXPECT_EQ(read("eventGachaAllNumLb"), "剩餘　0/20");
    EXPECT_EQ(read("eventBoxGachaItemInfo/amountLabel"), "110");
    tap("giftButtonControl");
    wait(2);
    show("event_presents");
    pressBack();
    wait(1);

    tap("resetBtn");
    see("之後就抽不到了");
    server.refuseNext("stay", "", "維護中");
    tap("CommonConfirmDialog/DecideButton");
    see("維護中");
    tap("warningDialog/CloseButton");
    wait(1);
    tap("resetBtn");
    tap("CommonConfirmDialog/DecideButton");
    see("換上了新的箱子");
    tap("NotificationDialog/OkBtn");
    wait(1);
    EXPECT_EQ(read("eventGachaAllNumLb"), "剩餘　20/20");
    show("event_box_next");
    bool hasSeenCostume = false; // among the prizes of this one is a costume, which is shown large
    for (int32_t draws = 0; draws < 2; ++draws) {
        tap("multiGachaBtn");
        for (wait(2); !sees("eventGachaAllNumLb"); wait(0.5)) {
            if (sees("祭典和服") && !std::exchange(hasSeenCostume, true)) show("event_costume");
            tapAt({-300, 100});
        }
    }
    EXPECT_TRUE(hasSeenCostume);
    drag({-300, 0}, {-100, 0}); // the guide is pushed aside: the other tab
    wait(2);
    see(item(100));

    auto takeFlowers = [&](const std::string& told) {
        choose("糖果花束");
        tap("decideButton");
        tap("CommonConfirmDialog/DecideButton"); // he has some already
        see(told);
        wait(0.5);
        tap("NotificationDialog/OkBtn");
    };
    takeFlowers("提燈嚮導遞來了一束糖果花");
    wait(1);
    auto read = [&] {
        tapAt({0, 0});
        return sees("NotificationDialog");
    };
    waitUntil(read, "the end of the story");
    see("已經擁有");
    wait(0.5);
    tap("NotificationDialog/OkBtn");
    wait(1);
    takeFlowers("禮物箱"); // the story isn't told twice
    wait(1);
    see("糖果花束");
    returnToHub();
}

// Bought out long ago; whoever hasn't it any more gets another one, once and for nothing.
TEST_F(EventScreen, WhatWasLostIsFetchedAgain) {
    enterHub();
    become([](server::Player& player) { player.add("userSvt", server::Row::of({{"svtId", 9400040}, {"lv", 1}})); });
    openEvent();
    choose("旅行地圖");
    see("已經獲得過");
    wait(0.5);
    tap("NotificationDialog/OkBtn");
    seeNoMore("NotificationDialog");

    become([](server::Player& player) {
        for (auto& row : player.all("userSvt"))
            if (row["svtId"] == 9400040) player.remove("userSvt", {row["id"]});
    });
    openEvent();
    choose("旅行地圖");
    show("event_free");
    server.failNext(server::SampleServer::Fault::LostReply);
    tap("decideButton");
    tap("重試");
    see("旅行地圖 ×1已送到禮物箱");
    wait(0.5);
    tap("NotificationDialog/OkBtn");
    wait(1);
    choose("旅行地圖");
    see("無法再交換");
    pressBack();
    returnToHub();
}
// The player may draw the guide aside, or to another tab, just when he has begun a draw with the other hand.
TEST_F(EventScreen, NothingEndsADrawHalfway) {
    enterHub();
    become([](server::Player& player) {
        player.put("userItem", server::Row::of({{"itemId", 8001}, {"num", 200}}));
        haveWon(player, {1000010});
    });
    for (float way : {25, 150}) {
        openEvent();
        tap("tabs2/button");
        wait(2);
        Finger guide{2};
        guide.press({-250, -100});
        tap("oneBtn");
        guide.move({-250 + way, -100}, 6);
        guide.lift();
        see("againButton");
        returnToHub();
    }
}
}
