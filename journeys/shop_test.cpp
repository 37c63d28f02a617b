// The player goes shopping: sees what there is, buys with what he has, and finds back.
#include "game/userdata/user_game.h"
#include "journeys/combiner.h"
#include "journeys/hub.h"
#include "journeys/shop.h"

namespace journeys {
// Whatever bars a purchase is told, costs nothing, and leaves a list that is right.
TEST_F(Shop, WhatCantBeBoughtIsTold) {
    enterHub();
    become([](server::Player& player) { player.edit("userGame").set("mana", 100); });
    openShop();
    choose("燈油交換");
    EXPECT_EQ(read("priceInfo1/amountLabel"), "20"); // of the first
    EXPECT_EQ(read("priceInfo1/heldLabel"), "持有　100");
    choose("赤之刻印");
    tap("decideButton");
    tap("NotificationDialog/OkBtn");
    seeNoMore("NotificationDialog");
    choose("赤之刻印"); // there was only one
    see("已經售完");
    show("sold_out");
    tapAt({130, -146}); // the button refuses
    wait(0.5);
    pressBack();
    wait(1);

    choose("晨星之盞");
    see("燈油不足");
    show("too_dear");
    pressBack();
    wait(1);

    choose("解印之槌");
    server.refuseNext("stay", "", "維護中");
    tap("decideButton");
    see("維護中");
    tap("warningDialog/CloseButton");
    seeNoMore("維護中");
    wait(1);

    auto limited = nameOf("mstShop", 307);
    choose(limited);
    server.clockOffset(7 * 86400); // it ends while he thinks it over
    tap("decideButton");
    see("商品已下架");
    tap("warningDialog/CloseButton");
    seeNoMore("商品已下架");
    wait(1);
    EXPECT_FALSE(sees(limited));
    EXPECT_FALSE(sees("召喚券")); // he still looks at what lies further down
    EXPECT_EQ(read("currencyInfoController/amountLabel"), "85");

    choose("解印之槌");
    server.look([](server::World& world) { // he spends nearly all on another device
        auto& player = *world.players().front();
        player.edit("userGame").set("mana", 1);
        player.takeChanges();
        return 0;
    });
    tap("decideButton");
    see("燈油不足");
    tap("warningDialog/CloseButton");
    seeNoMore("warningDialog");
    wait(1);
    EXPECT_EQ(read("currencyInfoController/amountLabel"), "1");
    returnToHub();
}

// The festival's goods: for its sand, for QP, by chance, and a gift that he may take or leave at the end of its story.
TEST_F(Shop, AnEventSellsItsOwnGoods) {
    enterHub();
    become([](server::Player& player) {
        player.edit("userGame").set("qp", 100000);
        player.edit("userItem", {8001}).set("num", 2000);
        player.add("userSvt", server::Row::of({{"svtId", 9400050}, {"lv", 1}, {"createdAt", 1}}));
    });
    openShop();
    choose("活動道具交換");
    tap("eventListViewManager/ShopEventListViewObject");
    see(item(100));
    wait(1);
    show("event_goods");
    tap("infoButton"); // what is that?
    wait(0.5);
    show("item_detail");
    tap("ItemDetailInfoComponent/CloseBtn");
    seeNoMore("ItemDetailInfoComponent");
    choose("星之抽籤");
    tap("decideButton");
    tap("CommonConfirmDialog/CancelButton"); // it can't be undone: he thinks it over, and isn't told again
    seeNoMore("CommonConfirmDialog");
    wait(1);
    for (auto& goods : {item(101), std::string("星之抽籤")}) {
        choose(goods);
        show("buy_" + goods);
        tap("decideButton");
        see("NotificationDialog");
        wait(0.5);
        show("bought_" + goods);
        tap("NotificationDialog/OkBtn");
        seeNoMore("NotificationDialog");
    }
    auto readUpTo = [&](const char* what) {
        auto read = [&] {
            if (sees(what)) return true;
            tapAt({0, 0});
            return false;
        };
        waitUntil(read, what);
        wait(1);
    };
    auto hear = [&] {
        choose("星之贈禮");
        tap("decideButton");
        tap("CommonConfirmDialog/DecideButton"); // he has one already
        tap("ScriptManager/skipButton");
        tap("ScriptSkipDialog/DecideButton");
        readUpTo("心懷感謝地收下"); // nobody skips the choice
    };
    hear();
    show("gift_story");
    server.refuseNext("stay", "", "維護中");
    tap("心懷感謝地收下");
    readUpTo("維護中");
    tap("warningDialog/CloseButton");
    see("沒有收下禮物"); // and isn't asked whether he will try again
    tap("NotificationDialog/OkBtn");
    wait(1);
    hear();
    tap("心懷感謝地收下");
    readUpTo("NotificationDialog");
    show("gift_taken");
    tap("NotificationDialog/OkBtn");
    wait(1);
    show("gift_sold_out");
    returnToHub();
}

// Of three companions one can be chosen. Then the stall is closed, and says so.
TEST_F(Shop, NothingIsSoldOutBeforeItsEventBegins) {
    server.clockOffset(30 * 86400); // the festival comes back in five days, its tables are out already
    enterHub();
    openShop();
    tap("活動道具交換");
    wait(1);
    if (tapIfOpen("ShopEventListViewObject")) wait(1.5);
    EXPECT_FALSE(sees("活動商品已全部交換完畢"));
}

TEST_F(Shop, AChoiceClosesTheStall) {
    enterHub();
    become([](server::Player& player) { player.edit("userGame").set("qp", 9000); });
    openShop();
    auto openStall = [&] {
        choose("活動道具交換");
        tapAt({190, 8}); // the second banner
        wait(1);
    };
    openStall();
    show("stall");
    choose("無聲之影");
    tapTwice("decideButton", {}, 0.3); // who is in a hurry still reads what it means
    see("其他旅人就會離開");
    tap("CommonConfirmDialog/DecideButton");
    see("無聲之影 ×1已送到禮物箱");
    tap("NotificationDialog/OkBtn");
    see("出售夥伴與裝備"); // the way leads back to the menu by itself
    wait(1);
    openStall();
    see("做出了選擇");
    tap("NotificationDialog/OkBtn");
    returnToHub();
}

// What he pays and what he gets are told before and after, and the list then knows what is left.
TEST_F(Shop, EachCurrencyBuys) {
    enterHub();
    become([](server::Player& player) {
        for (auto [name, amount] : {std::pair("mana", 1000), {"rarePri", 100}, {"qp", 100000}})
            player.edit("userGame").set(name, amount);
        for (int64_t item : {201, 202, 6, 7, 8001}) player.edit("userItem", {item}).set("num", 500);
    });
    openShop();
    auto stones = game::UserGameMaster::getSelfUserGame()->stone;
    const struct {
        const char* screen;
        std::string goods, told;
    } cases[] = {
        {"燈油交換", "召喚券", "召喚券 ×1"},
        {"燈油交換", "旅人補給組", item(100) + " ×1"},
        {"燈芯交換", "晨星之盞", "晨星之盞 ×1"},
        {"燈芯交換", "素材兌換券", "禮物箱"},
        {"夥伴保管庫擴充", "夥伴保管庫擴充", "已擴充"},
        {"旅人郵票交換", item(2), std::to_string(stones) + "　→　" + std::to_string(stones + 1)},
        {"素材交換", item(203), item(203) + " ×1"},
        {"素材交換", "QP", "3,000 QP"},
        {"無名夥伴交換", "觀星者", "禮物箱"},
    };
    for (auto& c : cases) {
        choose(c.screen);
        choose(c.goods);
        show("buy_" + c.goods);
        tap("decideButton");
        see(c.told);
        wait(0.5);
        show("bought_" + c.goods);
        tap("NotificationDialog/OkBtn");
        seeNoMore("NotificationDialog");
        wait(0.5);
        pressBack();
        seeNoMore("buyItemListViewManager");
    }
}

struct Wardrobe : Shop, Combiner {
    using Shop::choose;
};
// The right to it is sold once, and leads to where it is made.
TEST_F(Wardrobe, HoldsABoughtCostume) {
    enterHub();
    become([](server::Player& player) {
        player.edit("userGame").set("rarePri", 9);
        player.edit("userItem", {202}).set("num", 2);
    });
    openShop();
    choose("燈芯交換");
    choose("祭典和服");
    tap("decideButton");
    tap("CommonConfirmDialog/DecideButton");
    see("獲得了祭典和服");
    tap("NotificationDialog/OkBtn");
    see("點擊畫面繼續");
    tapAt({0, 0});
    seeNoMore("點擊畫面繼續");
    wait(1);
    choose("祭典和服");
    see("已經持有開放權");
    show("costume_bought");
    returnToHub();
    openMenu();
    openPanel("開放服裝");
    tap("baseTouch");
    wait(1);
    tap("ServantCostumeListMenu/servantFaceIcon");
    see("請選擇服裝");
    wait(0.5);
    show("costume_right");
    tap("祭典和服");
    see("可以製作這件服裝");
    tap("combineBtn");
    wait(0.6);
    agree();
    watch("請選擇服裝");
    returnToHub();
    tap("menuButton"); // she can wear it at once
    tap("編隊");
    tap("svtListBtn");
    waitForScene("ServantListScene");
    auto guide = [this]() -> GameObject* {
        for (auto card : all("CardListViewObject"))
            if (card->get<game::CardListViewObject>()->GetItem<game::CardListViewItem>()->SvtId() == 800100)
                return card;
        return nullptr;
    };
    tap(guide, "the guide's card");
    tap("ServantStatusDialog/battleButton");
    tap("祭典和服");
    wait(1);
    show("costume_worn");
    returnToHub();
}

TEST_F(Wardrobe, WhoCanMakeACostumeIsSoldNoRightToIt) {
    enterHub();
    become([](server::Player& player) {
        player.edit("userGame").set("rarePri", 9);
        haveWon(player, {1000010});
        player.edit("userSvtCollection", {800100}).set("maxLimitCount", 1);
    });
    openShop();
    choose("燈芯交換");
    choose("祭典和服");
    show("costume_needless");
    see("不需要開放權");
    see("尚未符合交換的條件");
    tap("decideButton");
    wait(1);
    see("尚未符合交換的條件"); // the button does nothing
}

// The way back to a quest whose time is over is bought once, and leads there.
TEST_F(Shop, AQuestIsOpenedAgain) {
    enterHub();
    become([](server::Player& player) { player.edit("userGame").set("rarePri", 9); });
    openShop();
    choose("燈芯交換");
    choose("流星之夜");
    EXPECT_FALSE(sees("itemSlider")); // it is open or not
    show("buy_quest");
    tap("decideButton");
    see("「流星之夜」已在「每日試煉」中開放。");
    tap("NotificationDialog/OkBtn");
    seeNoMore("NotificationDialog");
    show("quest_bought");
    choose("流星之夜");
    see("已經持有這個關卡");
    pressBack();
    wait(1);
    returnToHub();
    auto look = [&](const char* when) {
        Hub hub(*this);
        hub.chooseBoard(9999);
        hub.chooseBoard(1002);
        auto isWhole = [&] {
            auto name = find("流星之夜");
            return name && placeOf(*name).y > -40;
        };
        waitUntil([&] { return isWhole() || (drag({260, -100}, {260, 60}, 0.3), false); }, "its board");
        wait(1);
        show(when);
        EXPECT_FALSE(sees("剩餘時間 已結束")) << when;
        EXPECT_TRUE(sees("mRarePrismSp")) << when;
    };
    look("quest_of_old");
    become([](server::Player& player) { // he had bought it before anybody noted that, and has won it since
        auto quest = player.edit("userQuest", {1003023});
        for (auto [column, value] : {std::pair("status", 0), {"questPhase", 1}, {"clearNum", 1}})
            quest.set(column, int64_t(value));
    });
    look("quest_of_old_won");
    Hub(*this).chooseQuest(1003023);
    waitForScene("FollowerScene");
}

TEST_F(Shop, EveryScreenOfTheShopOpensAndLeadsBack) {
    enterHub();
    openShop();
    see("歡迎光臨");
    show("shop_top");
    tap("TitleInfo/helpBtn");
    see("商店說明");
    wait(0.5);
    show("shop_help");
    pressBack();
    seeNoMore("商店說明");
    for (auto [tile, name] : {std::pair("活動道具交換", "event"),
                              {"燈油交換", "mana"},
                              {"燈芯交換", "rare"},
                              {"夥伴保管庫擴充", "storage"},
                              {"裝備保管庫擴充", "equips"},
                              {"旅人郵票交換", "fragments"},
                              {"素材交換", "materials"},
                              {"無名夥伴交換", "nameless"}}) {
        choose(tile);
        wait(1);
        show(std::string("shop_") + name);
        pressBack();
        seeNoMore("buyItemListViewManager");
        seeNoMore("eventListViewManager");
    }
    returnToHub();
}
}
