// Something runs out, and the player gets more of it: action points, stones, room.
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/summoner.h"
#include "server/rules/wallet.h"

namespace journeys {
struct Shortage : Summoner {
    int64_t own(const char* column) {
        return server.look(
            [&](server::World& world) { return int64_t(world.players().front()->edit("userGame")[column]); });
    }
    void tire() {
        onServer([](server::Call& call) { server::payActionPoints(call, server::actionPoints(call)); });
        have({});
    }
    void have(std::initializer_list<std::pair<const char*, int64_t>> values) {
        become([&](server::Player& player) {
            auto user = player.edit("userGame");
            for (auto& [column, value] : values) user.set(column, value);
        });
    }
    void buyStones(int64_t kind) { // in the open stone shop
        tap(pack(kind));
        see("已購買火種");
        show("stones-bought");
        tap("StonePurchaseNotificationMenu/closeButton");
    }
};

TEST_F(Shortage, TiredPlayersRecoverWithWhatTheyChoose) {
    enterHub();
    tire();
    tap("PlayerStatus/mApRecoverBtnSp");
    see(item(100));
    wait(0.5);
    show("recover-ap");
    tapAt({0, 30}); // of these he has none
    wait(0.5);
    EXPECT_FALSE(sees("CommonConfirmDialog"));
    tap(item(100));
    see("CommonConfirmDialog");
    wait(0.5);
    show("recover-ap-question");
    pressBack();
    seeNoMore("CommonConfirmDialog");
    tap(item(100));
    tap("CommonConfirmDialog/DecideButton");
    seeNoMore(item(100));
    EXPECT_EQ(read("PlayerStatus/mcApStrP"), "40/40");
    tap("PlayerStatus/mApRecoverBtnSp");
    tap(item(100));
    see("AP已滿");
    tap("NotificationDialog/OkBtn");
    seeNoMore("AP已滿");
    pressBack();
    seeNoMore("RecoverDlgComponent");
    returnToHub();
}

// The quest begins once he has recovered.
TEST_F(Shortage, AQuestThatIsTooDearLeadsToRecovery) {
    enterHub();
    tire();
    Hub hub(*this);
    hub.enterFirstQuest();
    see(item(100));
    wait(0.5);
    show("recover-for-quest");
    pressBack(); // he thinks it over
    seeNoMore("RecoverDlgComponent");
    hub.chooseQuest(1000001);
    tap(item(100));
    tap("CommonConfirmDialog/DecideButton");
    waitForScene("FollowerScene");
    returnToHub();
}

TEST_F(Shortage, ASummonThatIsTooDearLeadsToTheStoneShop) {
    enterHub();
    have({{"stone", 0}, {"freeStone", 0}, {"chargeStone", 0}});
    openSummons();
    tap("singlePayBtn");
    see("購買火種");
    wait(0.5);
    show("summon-short");
    tap("confirmDlgInfo/decideButton");
    see("未滿16歲"); // asked once
    wait(0.5);
    show("age");
    tap("未滿16歲");
    tap("CommonConfirmDialog/CancelButton"); // no, not that
    tap("未滿16歲");
    tap("CommonConfirmDialog/DecideButton");
    see("限購一次");
    wait(0.5);
    show("stone-shop");
    buyStones(2);
    tap("confirmDlgInfo/cancelButton"); // the summon is offered again, now that he can pay
    EXPECT_EQ(own("stone"), stonesIn(2));
    tap("singlePayBtn");
    tap("confirmDlgInfo/cancelButton");
    returnToHub();
}

TEST_F(Shortage, WhoHasNoRoomLeftIsLedToMore) {
    enterHub();
    have({{"svtKeep", 2}, {"tutorial1", 0xF3FFFFF6}}); // nor has he been to the shop
    Hub(*this).enterFirstQuest();
    see("擴充上限");
    wait(0.5);
    show("box-full");
    tap("出售夥伴");
    waitForScene("ShopScene");
    see("全部取消");
    wait(1);
    EXPECT_FALSE(sees("商店說明")); // which waits until he comes to the shop's menu
    returnToHub();
    Hub(*this).enterFirstQuest();
    tap("擴充上限");
    see("擴充夥伴持有上限");
    wait(0.5);
    show("more-room");
    server.refuseNext("stay", "", "暫停販售"); // which is not told as done
    tap("ServantFramePurchaseMenu/decideButton");
    tap("warningDialog/CloseButton");
    see("擴充後");
    EXPECT_EQ(own("svtKeep"), 2);
    tap("ServantFramePurchaseMenu/decideButton");
    see("持有上限已擴充");
    tap("ServantFramePurchaseMenu/closeButton");
    EXPECT_EQ(own("svtKeep"), 7);
    Hub(*this).chooseQuest(1000001);
    waitForScene("FollowerScene");
    returnToHub();
}

// The party has fallen, and he has nothing to raise it with.
TEST_F(Shortage, TheFallenRiseForStonesThatAreBoughtThere) {
    enterHub();
    onServer([](server::Call& call) { server::payCommandSpells(call, server::commandSpells(call)); });
    become([](server::Player& player) {
        auto user = player.edit("userGame");
        for (auto column : {"stone", "freeStone", "chargeStone"}) user.set(column, 0);
    });
    Hub(*this).startFirstQuest();
    skipStory();
    Fighter fighter(*this);
    fighter.fall();
    wait(0.5);
    show("stones-fallen");
    tap("nostoneObject/buyStone");
    tap("ageVerificationMenu/cancelButton"); // not yet
    tap("nostoneObject/buyStone");
    wait(0.5);
    tap("16歲以上（新臺幣）");
    tap("CommonConfirmDialog/DecideButton");
    buyStones(2);
    wait(1);
    show("stones-fallen-bought");
    tap("stoneObject/useStone");
    tap("useCheckWindow/yes");
    fighter.awaitTurn();
    EXPECT_TRUE(fighter.isMyTurn());
    fighter.giveUp();
    returnToHub();
}

// He has paid twice, and each time the game server can't say so.
TEST_F(Shortage, WhatWasPaidForIsToldAtTheNextStart) {
    enterHub();
    tap("menuButton");
    tap("商店");
    tap("購買火種");
    wait(0.5);
    tap("16歲以上（新臺幣）");
    tap("CommonConfirmDialog/DecideButton");
    auto stones = own("stone");
    tap(pack(2));
    wait(1); // the order is there, and the payment
    server.refuseNext("stay");
    tap("StonePurchaseNotificationMenu/closeButton");
    tap("購買火種");
    tap(pack(2));
    wait(1);
    server.failNext(server::SampleServer::Fault::LostReply);
    tap("retryDialog/CancelButton");
    tap("TitleScene/tapArea");
    see("先前購買的火種已送達");
    wait(0.5);
    show("stones-late");
    EXPECT_GT(own("stone"), stones + stonesIn(2));
    see("持有　" + std::to_string(own("stone")));
    tap("StonePurchaseNotificationMenu/closeButton");
    readNews();
}
}
