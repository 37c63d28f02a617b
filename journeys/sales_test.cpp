// The player sells or stores what he doesn't need.
#include "journeys/hub.h"

namespace journeys {
// Plays a traveller who sells cards or puts them into storage, and checks both sides of it: labels
// and windows on the screen, rows and QP in the server's world. Each test enters the hub, gives
// the server's player the cards it needs, walks to the screen and then picks cards by their place.
// What was added beforehand therefore decides which card a tap meets: (-420, 40) is the first one,
// (-282, 40) its neighbour. Where a refusal is played, it is set up just before the tap that sends
// the request.
struct Sales : Journey {
    // Asks the server's first player, not the screen, so that a sale is judged by what was booked.
    int64_t own(const char* column) {
        return server.look(
            [&](server::World& world) { return int64_t(world.players().front()->edit("userGame")[column]); });
    }
    size_t count(const char* table) {
        return server.look([&](server::World& world) { return world.players().front()->count(table); });
    }
    // Every third card is an equipment, the others are servants: i = 3 gives 9400040 at lv 4, i =
    // 5 gives 100600 at lv 6. The ids repeat, so several cards share one, and the lists are long
    // enough to slide over.
    void haveMany() {
        become([](server::Player& player) {
            for (int64_t i = 0; i < 120; ++i)
                player.add("userSvt", server::Row::of({{"svtId", i % 3 ? 100100 + i % 12 * 100 : 9400010 + i % 4 * 10},
                                                       {"lv", 1 + i % 20},
                                                       {"exp", 0},
                                                       {"limitCount", i % 3},
                                                       {"treasureDeviceLv1", 1},
                                                       {"hp", 1000 + i},
                                                       {"atk", 900 + i},
                                                       {"createdAt", 1}}));
            for (int64_t i = 0; i < 12; ++i)
                player.add("userCommandCode",
                           server::Row::of({{"commandCodeId", 8400010 + i % 3 * 10}, {"lv", 1}, {"createdAt", 1}}));
        });
    }
    void openSales() {
        tap("menuButton");
        tap("商店");
        waitForScene("ShopScene");
        // The row may lie further down, so the menu is dragged up to six times until it can be
        // touched. After that the tap is tried in any case.
        for (int32_t turns = 0; !canTouch("出售夥伴與裝備") && turns < 6; ++turns)
            drag({200, -120}, {200, 60}), wait(0.3);
        tap("出售夥伴與裝備");
        see("全部取消");
        wait(0.6);
    }
};

TEST_F(Sales, ManyAreSoldAtOnceAndBringWhatTheWindowSaid) {
    enterHub();
    haveMany();
    openSales();
    // Taken before anything is sold, as the checks at the end compare with these.
    auto cards = count("userSvt"), codes = count("userCommandCode");
    auto qp = own("qp");
    show("sell");
    drag({-420, 40}, {-420, -140}, 0.6, 1.2); // he holds one, and slides over a row
    EXPECT_EQ(read("selectDoneLabel"), "8/135");
    show("sell-picked");
    tapAt({-420, 40}); // gives the first one back
    wait(0.3);
    EXPECT_EQ(read("selectDoneLabel"), "7/135");
    // The choice spans the tabs: seven cards stay chosen, and one code makes eight again.
    tap("commandCodeTabButton");
    wait(0.5);
    tapAt({-420, 40});
    wait(0.3);
    EXPECT_EQ(read("selectDoneLabel"), "8/135");
    show("sell-codes");
    // Read while all eight are chosen; the question that follows must name the same sum.
    auto worth = read("qpDataLabel");
    tap("servantOperationManager/decideButton");
    see("要出售這些卡片嗎？");
    wait(0.5);
    show("sell-question");
    EXPECT_NE(read("infoLabel").find(worth), std::string::npos);
    pressBack(); // he thinks it over, and nothing is forgotten
    seeNoMore("要出售這些卡片嗎？");
    tap("servantOperationManager/decideButton");
    // Set up only now, with the question already open, so that it meets the request for the sale
    // itself.
    server.refuseNext("stay", "", "維護中");
    tap("servantSellConfirmMenu/decideButton");
    tap("warningDialog/CloseButton");
    see("卡片都還在");
    tap("NotificationDialog/OkBtn");
    EXPECT_EQ(own("qp"), qp);
    wait(0.5);
    // Unlike going back, the refusal has emptied the choice, so this tap picks a single card
    // instead of giving one back.
    tapAt({-420, 40});
    tap("servantOperationManager/decideButton");
    tap("servantSellConfirmMenu/decideButton");
    see("已出售");
    wait(0.5);
    show("sell-done");
    EXPECT_GT(own("qp"), qp);
    // One is sold in the end, hence - 1. With the eight still chosen, the tap before would have
    // left seven, and the sum would fall by 7. Adding both tables makes it indifferent which kind
    // was sold.
    EXPECT_EQ(count("userSvt") + count("userCommandCode"), cards + codes - 1);
    tap("NotificationDialog/OkBtn");
    wait(0.5);
    pressBack(); // into the shop's menu
    see("出售夥伴與裝備");
    returnToHub();
}

// Somebody wears the equipment, and of the servant with a command code this is the last one: both are asked about.
TEST_F(Sales, WhoMayRegretASaleIsAskedTwice) {
    enterHub();
    become([](server::Player& player) {
        auto servant = player.add("userSvt", server::Row::of({{"svtId", 100200}, {"lv", 1}, {"createdAt", 1}}));
        // This one brings two things that the windows must mention: a raised level cap through
        // exceedCount, and a treasure device at 3.
        player.add("userSvt", server::Row::of({{"svtId", 100300},
                                               {"lv", 1},
                                               {"treasureDeviceLv1", 3},
                                               {"exceedCount", 1},
                                               {"createdAt", 1}}));
        auto code = player.add("userCommandCode", server::Row::of({{"commandCodeId", 8400010}, {"createdAt", 1}}));
        // Codes are noted by svtId, not by card, so they lose their place when the last card of
        // that servant goes. The code has to be added first, as its id fills the first of five
        // slots; -1 marks the empty ones.
        auto codes = player.edit("userSvtCommandCode", {100200});
        codes.set("userCommandCodeIds", json::parse("[" + std::to_string(int64_t(code["id"])) + ",-1,-1,-1,-1]"));
        player.edit("userSvtLeader", {0, 1}).set("equipTarget1", json::parse(R"({"userSvtId":13,"svtId":9400010})"));
    });
    openSales();
    tap("servantEquipTabButton");
    wait(0.5);
    EXPECT_TRUE(sees("servantEquipList/useSprite")); // a support wears it
    tapAt({-420, 40});
    tap("servantOperationManager/decideButton");
    see("使用中的裝備");
    wait(0.5);
    show("sell-worn");
    tapTwice("servantCheckEquipDialog/decideButton"); // the last question is still to be read
    see("最後確認");
    tap("servantCheckEquipDialog/decideButton");
    see("要出售這些裝備嗎？");
    EXPECT_TRUE(sees("servantSellConfirmMenu/useSprite"));
    tap("servantSellConfirmMenu/cancelButton");
    tap("servantTabButton"); // who else is sold with it changes nothing
    wait(0.5);
    show("sell-kept");
    // The equipment is still chosen after the cancelled question, so the two servants only join
    // it, and the window about worn equipment comes first again.
    tapAt({-420, 40});
    tapAt({-282, 40});
    tap("servantOperationManager/decideButton");
    see("使用中的裝備");
    tap("servantCheckEquipDialog/cancelButton");
    // Drops the equipment as well. With just the two servants chosen, the questions come in this
    // order: the raised level cap, the last of a kind, and then the sale.
    tap("全部取消");
    tapAt({-420, 40});
    tapAt({-282, 40});
    tap("servantOperationManager/decideButton");
    see("等級上限已經突破");
    tap("servantSellConfirmMenu/decideButton");
    see("一位不剩");
    wait(0.5);
    show("sell-last");
    // The second tap must not answer the sale's question, which would sell them unread.
    tapTwice("servantSellConfirmMenu/decideButton", {}, 0.3);
    see("要出售這些夥伴嗎？");
    see("奧義Lv.3"); // his card looks like any other
    wait(0.5);
    show("sell-strong");
    tap("servantSellConfirmMenu/decideButton");
    see("已出售");
    tap("NotificationDialog/OkBtn");
    // The servant sold was the last 100200, so the code in its slot is taken off and shown.
    see("取下的刻印");
    wait(0.5);
    show("sell-codes-removed");
    tap("servantSellConfirmMenu/closeButton");
    returnToHub();
}

TEST_F(Sales, WhoeverIsMadeTheFavouriteMeanwhileIsKept) {
    enterHub();
    become([](server::Player& player) {
        for (int64_t svtId : {100200, 100300})
            player.add("userSvt", server::Row::of({{"svtId", svtId}, {"lv", 1}, {"createdAt", 1}}));
    });
    // Runs in the sale and in the storage alike. A chosen card that becomes the favourite has to
    // leave the choice by itself, without another tap on it.
    auto isGivenBack = [&] {
        tapAt({-420, 40});
        wait(0.3);
        // Only the part before the slash is compared, because the two screens show different
        // totals.
        EXPECT_TRUE(read("selectDoneLabel").starts_with("1/"));
        EXPECT_TRUE(sees("selectTextLabel"));
        drag({-420, 40}, {-420, 40}, 0.1, 1.2); // held, and let go: who is it?
        tap("ServantStatusDialog/favoriteButton");
        tap("CommonConfirmDialog/DecideButton");
        tap("ServantStatusDialog/backBtn");
        wait(1);
        EXPECT_TRUE(read("selectDoneLabel").starts_with("0/"));
        EXPECT_FALSE(sees("selectTextLabel")) << "his number went with him";
    };
    openSales();
    isGivenBack();
    show("sell-favourite");
    returnToHub();
    tap("menuButton");
    tap("編隊");
    tap("保管庫");
    waitForScene("WarehouseScene");
    wait(0.5);
    isGivenBack();
    returnToHub();
}

TEST_F(Sales, OneKindLeavesTheStorageWhileTheOtherIsTooMuch) {
    enterHub();
    become([](server::Player& player) {
        // A limit of 1 for servants must not hold back an equipment that leaves the storage.
        player.edit("userGame").set("svtKeep", 1);
        // The card gets its id by being added to userSvt, goes into the storage with it and is
        // then removed, so that it lies in one place only.
        auto stored = player.add("userSvt", server::Row::of({{"svtId", 9400040}, {"lv", 1}, {"createdAt", 1}}));
        player.put("userSvtStorage", stored);
        player.remove("userSvt", {stored["id"]});
    });
    tap("menuButton");
    tap("編隊");
    tap("保管庫");
    waitForScene("WarehouseScene");
    tap("putOutTabButton");
    wait(0.5);
    tap("servantEquipTabButton");
    wait(0.5);
    tapAt({-420, 40});
    tap("warehouseListMenu/decideButton");
    tap("warehouseConfirmMenu/decideButton");
    see("已把卡片移出保管庫");
}

TEST_F(Sales, CardsGoIntoTheStorageAndComeBack) {
    enterHub();
    haveMany();
    tap("menuButton");
    tap("編隊");
    tap("保管庫");
    waitForScene("WarehouseScene");
    // Counted after haveMany, so that only the moves below change it.
    auto cards = count("userSvt");
    wait(0.5);
    show("storage");
    drag({-420, 40}, {-420, -140}, 0.6, 1.2);
    EXPECT_EQ(read("selectDoneLabel"), "8/82");
    tap("warehouseListMenu/decideButton");
    see("要把選擇的卡片存入保管庫嗎？");
    show("storage-question");
    server.refuseNext("stay", "", "維護中");
    tap("warehouseConfirmMenu/decideButton");
    tap("warningDialog/CloseButton");
    wait(0.5);
    EXPECT_EQ(read("selectDoneLabel"), "8/82") << "a refusal forgets nothing";
    // Nothing is picked again: here the choice outlives a refusal, while in the sale it doesn't.
    tap("warehouseListMenu/decideButton");
    tap("warehouseConfirmMenu/decideButton");
    see("已把卡片存入保管庫");
    // An absolute number, which relies on the storage being empty at the start.
    EXPECT_EQ(count("userSvtStorage"), 8);
    tap("warehouseConfirmMenu/closeButton");
    tap("putOutTabButton");
    wait(0.5);
    tap("lockTabButton");
    tapAt({-420, 40}); // locks the first one in the storage
    // On the lock tab a tap locks instead of choosing, so he has to change back before he picks.
    tap("statusTabButton");
    wait(0.5);
    tapAt({-420, 40});
    tapAt({-282, 40});
    show("storage-out");
    tap("warehouseListMenu/decideButton");
    tap("warehouseConfirmMenu/decideButton");
    see("已把卡片移出保管庫");
    // Eight went in and two came out, cards - 8 + 2. The locked one is among the two: a lock
    // doesn't keep a card in the storage.
    EXPECT_EQ(count("userSvt"), cards - 6);
    tap("warehouseConfirmMenu/closeButton");
    tap("TitleInfo/backBtn");
    waitForScene("FormationScene");
    returnToHub();
}
}
