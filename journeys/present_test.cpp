// The present box: one, some, all, and what tickets can be exchanged for.
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"
#include "journeys/hub.h"

namespace journeys {
// Plays through the present box as the player does and checks the outcome on the screen or in the
// server's rows. Tests that need a special box enter the hub first, change the player through
// become and only then call lookInside; the others go straight through openBox. Receiving may open
// dialogs and shows on the way, so the tests poll conditions, some of which also tap onward with
// each look.
struct Presents : Journey {
    void openBox() {
        enterHub();
        lookInside();
    }
    void lookInside() {
        tap("PlayerStatus/gift");
        see("UserPresentListViewObject");
        wait(0.5);
        // The back key is pressed only if the tutorial is open; in the bare box it would lead back
        // to the hub.
        if (sees("TutorialBigDialog")) pressBack();
    }
    static void leaveOnly(server::Player& player, int32_t item) { // without an end of its own
        // The predicate holds for every row, so the box is emptied first and holds just this one
        // present of three pieces.
        player.remove("userPresentBox", [](auto&) { return true; });
        player.add("userPresentBox", server::Row::of({{"receiveUserId", player.id()},
                                                      {"message", ""},
                                                      {"fromType", 1},
                                                      {"giftType", 2},
                                                      {"objectId", item},
                                                      {"num", 3},
                                                      {"flag", 4},
                                                      {"createdAt", 1}}));
    }
    // Counts the rows the server holds for its first player, not the cells on the screen, so a
    // wait on it ends when the receipt is stored.
    size_t waiting() {
        return server.look([](server::World& world) { return world.players().front()->all("userPresentBox").size(); });
    }
};

TEST_F(Presents, AreReceivedOneByOneAndAllTogether) {
    openBox();
    show("presents");
    auto before = waiting();
    tap("QP +2,000");
    waitUntil([&] { return waiting() == before - 1; }, "one less");
    wait(1);
    show("presents_one");
    auto& purse = *game::UserGameMaster::getSelfUserGame();
    for (auto [label, held] : {std::pair("qpNumValLb", purse.qp),
                               {"stoneNumValLb", purse.stone},
                               {"mpNumValLb", purse.mana},
                               {"fpNumValLb", purse.GetFriendPoint()}})
        EXPECT_EQ(numberIn(read(label)), held) << label;
    tap("全部領取");
    see("UserPresentDialog/decideButton");
    wait(0.5);
    show("presents_all");
    tap("UserPresentDialog/decideButton");
    // Asked again and again until the reward window can be touched. Each look before that closes a
    // status or notification dialog if one is open, then taps the screen to move on. Returning
    // first keeps that tap from reaching the reward window.
    auto goOn = [&] {
        if (canTouch("UserPresentBoxEventPointRewardDialog/closeButton")) return true;
        for (auto close : {"ServantStatusDialog/backBtnBgSprite", "NotificationDialog/OkBtn"}) tapIfOpen(close);
        tapAt({-350, -100});
        return false;
    };
    wait(2);
    waitUntil(goOn, "what the points have reached", Line::current(), 120);
    wait(0.5);
    show("presents_points");
    EXPECT_TRUE(read("evpDialog/Window/scrView/columns/itemLabel").starts_with("星之砂"));
    tapAt({-450, 0});  // beside the window
    tap("星之砂 ×10"); // and lies in the box now
    // Receiving everything leaves two rows, because tickets must be exchanged by choice.
    waitUntil([&] { return waiting() == 2; }, "the tickets, which stay");
    wait(1);
    show("presents_tickets");
    tap("UserPresentListViewObject");
    tap("PresentSelectableItemComponent");
    tap("plusButton");
    show("presents_exchange");
    tap("PresentSelectableBulkItemConfirmDlg/decideButton");
    waitUntil([&] { return waiting() < 2; }, "a spent ticket");
    see("獲得了");
    show("presents_exchanged");
    tap("NotificationDialog/OkBtn");
    tap("領取紀錄");
    see("UserPresentDialog/closeButton");
    wait(0.5);
    show("presents_history");
    tap("UserPresentDialog/closeButton");
    wait(0.5);
    pressBack();
    waitUntil([&] { return canTouch("QuestBoardListViewObject"); }, "the hub");
}

TEST_F(Presents, ATapBesideTheTickBoxTicks) {
    openBox();
    auto before = waiting();
    // The tap lands off the tick box's own place, by 30 sideways and 34 in height. It must tick
    // the present and not receive it, hence the unchanged count below.
    tapAt(placeOf(*find("UserPresentListViewObject/checkRoot")) + Vec2(-30, 34));
    wait(1);
    show("presents_ticked");
    EXPECT_EQ(read("checkCntLabel"), "1");
    EXPECT_EQ(waiting(), before);
}

TEST_F(Presents, GoWithTheirItem) {
    constexpr int32_t EventsCurrency = 8001;
    enterHub();
    become([](server::Player& player) { leaveOnly(player, EventsCurrency); });
    lookInside();
    show("presents_limited");
    // The row was added without an end, so the time on the label must come from the item.
    EXPECT_TRUE(read("resTimeLb").starts_with("使用期限 剩餘")) << read("resTimeLb");
}

TEST_F(Presents, MayHoldWhatAQuestOnTheListBelowThemCosts) {
    static constexpr int32_t Quest = 1003022, Map = 308;
    enterHub();
    become([](server::Player& player) {
        player.remove("userItem", {Map});
        leaveOnly(player, Map);
    });
    Hub(*this).chooseBoard(9999);
    Hub(*this).chooseBoard(1002);
    // False has two meanings: the cost isn't red, or no cell shows the quest. look drags the list
    // on in either case, until the quest is found in red.
    auto isTooDear = [&] {
        for (auto cell : all("QuestBoardListViewObject")) {
            auto row = cell->get<game::QuestBoardListViewObject>()->GetItem();
            if (!row || !row->quest_info || row->quest_info->GetQuestID() != Quest) continue;
            return cell->getBelow<game::QuestBoardListViewItemDraw>()->mCostLb2->colour() ==
                   game::QuestBoardListViewItemDraw::OVER_COST_COLOR;
        }
        return false;
    };
    auto look = [&] {
        if (!isTooDear()) drag({260, -100}, {260, 60}, 0.3);
        return isTooDear();
    };
    waitUntil(look, "a red cost");
    wait(1);
    show("presents_cost");
    lookInside();
    tap("藏寶圖 ×3");
    see("領取");
    wait(1);
    pressBack();
    // The colour is judged only once the list can be touched again. With no map at first and three
    // received, it must change without the board being chosen anew.
    waitUntil([&] { return canTouch("QuestBoardListViewObject") && !isTooDear(); }, "a cost that he can pay");
    show("presents_paid");
}

TEST_F(Presents, ANewcomerHasHisSay) {
    enterHub();
    become([](server::Player& player) {
        player.add("userPresentBox", server::Row::of({{"receiveUserId", player.id()},
                                                      {"message", ""},
                                                      {"fromType", 1},
                                                      {"giftType", 1},
                                                      {"objectId", 100300},
                                                      {"num", 3},
                                                      {"flag", 4},
                                                      {"createdAt", 1}}));
    });
    lookInside();
    tap("蒼槍騎士 ×3");
    see("numText"); // one show for all three
    wait(0.5);
    showNow("presents_three");
    // The box is looked for first, so no tap falls into it once the show is over. Until then an
    // open status dialog is closed, or else a tap moves the show on.
    auto meet = [&] {
        if (canTouch("UserPresentListViewObject")) return true;
        if (!tapIfOpen("ServantStatusDialog/backBtnBgSprite")) tapAt({0, -200});
        return false;
    };
    waitUntil(meet, "the box");
}

TEST_F(Presents, NoneLeaveNothingToOrder) {
    enterHub();
    become([](server::Player& player) { player.clear("userPresentBox"); });
    tap("PlayerStatus/gift");
    see("目前沒有禮物");
    show("presents_none");
    EXPECT_TRUE(canTouch("filterButton") && !canTouch("sortOrderButton"));
}

TEST_F(Presents, TheBackKeyLeadsFromANewCardToTheBox) {
    openBox();
    tap("赤之刻印 ×1");
    // The comma makes each look without the dialog tap once and count as false, so the wait goes
    // on until the status opens.
    waitUntil([&] { return sees("ServantStatusDialog") || (tapAt({0, -200}), false); }, "its status");
    wait(1);
    pressBack();
    waitUntil([&] { return canTouch("UserPresentListViewObject"); }, "the box");
}

TEST_F(Presents, ACodeThatFindsNoRoomLeadsToTheShopThatBuysSome) {
    enterHub();
    become([](server::Player& player) {
        // With 150 more codes there is no room for another, so tapping the present opens the error
        // dialog.
        constexpr int64_t Most = 150;
        for (int64_t i = 0; i < Most; ++i)
            player.add("userCommandCode", server::Row::of({{"commandCodeId", 8400010}, {"createdAt", 1}}));
    });
    lookInside();
    tap("赤之刻印 ×1");
    see("UserPresentBoxErrorDialog/shopButton");
    wait(0.5);
    show("presents_no_room");
    EXPECT_FALSE(sees("UserPresentBoxErrorDialog/combineButton")) << "codes can only be sold";
    tap("UserPresentBoxErrorDialog/cancelButton");
    see("赤之刻印 ×1");
    tap("赤之刻印 ×1");
    tap("UserPresentBoxErrorDialog/shopButton");
    auto ui = game::CommonUI::Instance();
    bool isCovered = true;
    auto isThere = [&] {
        // Gathered with &= at each look: a single one that finds neither the box nor the mask on
        // top fails the test, even if the shop is reached.
        isCovered &= ui->IsActive_UserPresentBoxWindow() || ui->maskFadeIsOnTop();
        return game::MeridelSceneManager::checkNowScene(game::SceneList::Type::Shop);
    };
    waitUntil(isThere, "the shop");
    EXPECT_TRUE(isCovered) << "neither the hub nor an empty screen is seen on the way";
}
}
