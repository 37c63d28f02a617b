// The player decides which of his servants others may borrow, and looks at what others lend.
#include "game/userdata/user_game.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "server/rules/people.h"

namespace journeys {
// Each test walks through the windows as the player does and then asks the server what was stored,
// because a window can show a choice that hasn't been sent. Places count from 0 here and in the
// server's rows, but from 1 in the names of the objects.
struct Supports : Journey {
    void enter() {
        enterHub();
        // These four are given before the window opens, so that choose() finds somebody to take.
        become([](server::Player& player) {
            for (int64_t svtId : {100200, 100300, 100400, 9400010})
                player.add("userSvt",
                           server::Row::of({{"svtId", svtId}, {"lv", 1}, {"skillLv1", 1}, {"createdAt", 1}}));
        });
        tap("menuButton");
        tap("編隊");
        enterSupports();
    }
    // Expects the formation window to be open already. It stands apart from enter() so that a test
    // can come back without being given the servants again.
    void enterSupports() {
        tap("supportSelectBtn");
        waitForScene("SupportSelectScene");
    }
    // Changes only what the window holds; the server hears of it after 確定. choose(8) taps
    // supportSelectObject9, and lent(8) reads the same place.
    void choose(int32_t place) { // the first one who fits there
        tap("supportSelectObject" + std::to_string(place + 1) + "/touchServant");
        tap("SupportServantListViewObject");
        seeNoMore("SupportServantSelectMenu");
    }
    // As the server has it.
    int64_t lent(int64_t place, int64_t deck = 1) {
        // The number is taken out of the row inside the lambda, while the world is being looked
        // at, so no reference to a row gets out.
        return server.look([=](server::World& world) {
            return int64_t(world.players().front()->find("userSvtLeader", {place, deck})["userSvtId"]);
        });
    }
    // Knows only the first deck. The equipment is a row within the leader's row, so it has to be
    // unpacked before its userSvtId can be read.
    int64_t worn(int64_t place) {
        return server.look([=](server::World& world) {
            auto leader = world.players().front()->find("userSvtLeader", {place, 1});
            return int64_t(server::Row(leader.value("equipTarget1"))["userSvtId"]);
        });
    }
    int64_t serving() {
        return server.look([](server::World& world) {
            return int64_t(world.players().front()->find("userGame")["mainSupportDeckId"]);
        });
    }
};

// The equipment goes from place 9 to 1, back to 9 by way of the list, and then to 2. Only the last
// station may be stored, which is why worn() must be 0 for places 0 and 8 and more than 0 for
// place 1.
TEST_F(Supports, AreChosenAndStored) {
    enter();
    show("supports-1");
    see("支援編成1"); // as it is called again when he restores it
    choose(8);
    show("supports-2-edit");
    tap("supportSelectObject9/touchEquip");
    tap("1/20");
    show("supports-3-equip");
    tap("SupportServantEquipListMenu/equipSprite"); // a closer look
    see("ServantStatusDialog");
    tap("ServantStatusDialog/backBtn");
    seeNoMore("ServantStatusDialog");
    tap("SupportServantEquipListMenu/DecideButton");
    seeNoMore("SupportServantEquipListMenu");
    dragOnto("supportSelectObject9/touchEquip", "supportSelectObject1/touchEquip");
    wait(0.5);
    // The drag has left place 9 without equipment. Now it is picked from the list while place 1
    // wears it, so the game names that place and wants a confirmation before it moves it.
    tap("supportSelectObject9/touchEquip"); // he wants it back
    tap("裝備中");
    see("此裝備正在「全職階」使用");
    tap("SupportSelectConfirmMenu/decideButton");
    tap("SupportServantEquipListMenu/DecideButton");
    seeNoMore("SupportServantEquipListMenu");
    dragOnto("supportSelectObject9/touchEquip", "supportSelectObject2/touchEquip");
    wait(0.5);
    tap("TitleInfo/backBtn"); // asks first
    see("CancelConfirmMenu");
    wait(0.4);
    show("supports-4-question");
    // Going back from the question only closes it. The changes must have outlived that, since the
    // next tap stores them.
    pressBack();
    seeNoMore("CancelConfirmMenu");
    tap("確定");
    // Storing takes a while, so the test waits for the servant to arrive before it compares the
    // equipment.
    waitUntil([&] { return lent(8) > 0; }, "the stored servant");
    EXPECT_TRUE(worn(0) == 0 && worn(8) == 0 && worn(1) > 0);

    tap("supportSelectObject9/touchServant"); // taken out again, and dropped
    tap("SupportServantListViewObject");
    tap("cancelButton");
    // This confirms that the change may be lost. The server still has the servant, so the window
    // must show him when it is entered anew.
    tap("CancelConfirmMenu/decideButton");
    tap("TitleInfo/backBtn");
    waitForScene("FormationScene");
    enterSupports();
    hold("supportSelectObject9/touchServant"); // he is there still
    see("ServantStatusDialog");
}

// He is told before, wherever he opened the window.
TEST_F(Supports, AreNotLostToAQuestUnasked) {
    enter();
    become([](server::Player& player) { haveWon(player, {1000000, 1000001, 1000002, 1000003}); }); // his story is open
    tap("menuButton");
    tap("編隊");
    enterSupports();
    // Something unsaved is needed here, or there would be nothing to warn of when the quest board
    // leads away from the window.
    choose(3);
    tap("supportSelectObject1/touchServant");
    wait(1.5);
    hold("SupportServantListViewObject"); // who stands there is the first
    see("ServantStatusDialog");
    // The board lies further down the page, so the page is drawn up 100 units at a time until the
    // board can be touched. Forty drags are the limit, so the loop also ends if it doesn't come.
    for (int32_t i = 0; i < 40 && !canTouch("ServantStatusQuestBoardDraw"); ++i) {
        drag({150, -100}, {150, 0}, 0.8);
        wait(0.5);
    }
    tap("ServantStatusQuestBoardDraw");
    see("尚未儲存的變更會消失");
}

// He has chosen another deck on another phone.
TEST_F(Supports, ShowTheDeckThatServes) {
    enterHub();
    become([](server::Player& player) {
        // Both kinds are set to 3, so the window has to open with the third deck whichever of them
        // it goes by.
        for (auto kind : {"mainSupportDeckId", "eventSupportDeckId"}) player.edit("userGame").set(kind, 3);
    });
    tap("menuButton");
    tap("編隊");
    enterSupports();
    see("支援編成3");
    tap("TitleInfo/backBtn"); // nothing has changed, so nothing is asked
    waitForScene("FormationScene");
}

// The order is chosen in the list of place 1 and looked for in the list of place 2, which shows
// that it isn't kept for each place apart.
TEST_F(Supports, AreSortedAlikeAtEveryPlace) {
    enter();
    tap("supportSelectObject1/touchServant");
    tap("SupportServantSelectMenu/sortKindButton");
    tap("sortButtonList9");
    tap("ServantSortSelectMenu/DecideButton");
    seeNoMore("ServantSortSelectMenu");
    pressBack();
    seeNoMore("SupportServantSelectMenu");
    tap("supportSelectObject2/touchServant");
    see("稀有度");
}

TEST_F(Supports, DecksAreNamedCopiedAndEmptied) {
    enter();
    tap("整理");
    tap("copyButton");
    tap("支援 Ⅱ");
    // Only the next request is refused. The first tap therefore brings the warning, and the
    // second, on the same question, has to make the copy.
    server.refuseNext("stay", "", "伺服器拒絕了");
    tap("SupportSelectConfirmCopyMenu/decideButton");
    tap("warningDialog/CloseButton");
    tap("SupportSelectConfirmCopyMenu/decideButton"); // the question stands until it is stored
    // lent(0, 2) is the first place of the second deck, which the copy fills from the first deck.
    waitUntil([&] { return lent(0, 2) > 0; }, "the copy");
    tap("rightObject");
    see("支援編成2");
    tap("namePanel");
    tap("nameInput");
    type("晨星");
    tap("SupportDeckNameInputMenu/decideButton");
    see("晨星");

    tap("整理");
    tap("removeAllButton");
    wait(0.4);
    show("supports-5-empty");
    tap("SupportSelectConfirmDeckMenu/decideButton");
    // Emptying happens in the window alone. Storing a deck without anybody is turned down with a
    // message, so one servant has to be chosen before the deck can be sent.
    tap("確定"); // nobody would be left
    see("沒有夥伴");
    wait(0.4);
    show("supports-6-nobody");
    pressBack();
    choose(1);
    server.refuseNext("stay", "", "伺服器拒絕了");
    tap("確定");
    tap("warningDialog/CloseButton");
    tap("確定"); // what was refused can be sent again
    // Both halves are needed: place 1 has the new servant, and place 0, which the copy had filled,
    // is empty again. The first alone wouldn't show that the emptying was stored.
    waitUntil([&] { return lent(1, 2) > 0 && lent(0, 2) == 0; }, "the second deck");

    tap("TitleInfo/backBtn"); // the deck that he looks at would serve
    see("活動關卡：");
    wait(0.4);
    show("supports-7-serving");
    pressBack();
    // After the question has been closed, the second deck is fixed for main quests and stored.
    // This leads out of the window by itself, and serving() must then say 2.
    tap("fixMainQuestSupportDeckButton");
    tap("確定");
    waitForScene("FormationScene");
    EXPECT_EQ(serving(), 2);
    enterSupports();
    see("晨星");
    wait(0.5);
    show("supports-8-fixed");
    tap("helpButton");
    wait(0.5);
    show("supports-9-help");
}

// Before a quest he looks through all that somebody lends, and takes another class along than the list offered.
TEST_F(Supports, OfOthersAreLookedThroughBeforeAQuest) {
    enterHub();
    Hub(*this).enterFirstQuest();
    waitForScene("FollowerScene");
    tap("supportInfoButton");
    waitForScene("SupportSelectScene");
    wait(0.5);
    show("supports-10-others");
    hold("supportSelectObject2/touchServant");
    see("ServantStatusDialog");
    wait(0.5);
    pressBack();
    seeNoMore("ServantStatusDialog");
    pressBack();
    waitForScene("FollowerScene");
    tap("supportInfoButton");
    waitForScene("SupportSelectScene");
    tap("supportSelectObject2/touchServant");
    waitForScene("PartyOrganizationScene");
    wait(0.5);
    show("supports-11-chosen");
}

// After the battle he does so once more, and decides then about the owner.
TEST_F(Supports, OfHisHelperAreShownAfterTheBattle) {
    enterHub();
    auto points = [] { return game::UserGameMaster::getSelfUserGame()->GetFriendPoint(); };
    // The points are read before the battle, for only the difference tells that borrowing has
    // earned some.
    auto before = points();
    auto people = server.look([](server::World& world) { return world.people(); });
    // The time lies 3600 ahead of the server's clock, so that the offers still count as fresh when
    // the battle is over.
    auto soon = server.look([](server::World& world) { return world.now(); }) + 3600;
    become([&](server::Player& player) { // he has asked them all to be friends, and none answers during the battle
        // Everybody is asked, because the test doesn't settle whose servant will be borrowed.
        for (auto& person : people) {
            auto asked = player.edit("tblFriend", {person["userId"]});
            asked.set("status", server::OFFER);
            asked.set("updatedAt", soon);
        }
    });
    if (!Hub(*this).startFirstQuest()) fail("there is no party");
    skipStory();
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    EXPECT_GT(points(), before); // for borrowing
    // The pages of the result are read on until the button can be touched. After 100 rounds with
    // waits of 0.3 the loop gives up, and the tap below has to find the button by itself.
    for (int32_t i = 0; i < 100 && !canTouch("Friend/supportInfoButton"); ++i) {
        Fighter::isReading(*this);
        wait(0.3);
    }
    show("supports-12-result");
    tap("Friend/supportInfoButton");
    waitForScene("SupportSelectScene");
    wait(0.5);
    show("supports-13-helper");
    tap("supportSelectObject2/touchEquip");
    see("ServantStatusDialog");
    wait(0.5);
    pressBack();
    seeNoMore("ServantStatusDialog");
    tap("TitleInfo/backBtn");
    waitForScene("BattleScene");
    EXPECT_TRUE(sees("已經送出過申請"));
    // An offer is already under way, so neither the question nor the button that would send a
    // second one may be there. Only the left button is there to close it.
    EXPECT_FALSE(sees("成為好友後，他借出的夥伴也能施放奧義。要申請嗎？") || sees("Friend/centerButton"));
    tap("Friend/leftButton");
    seeNoMore("Friend/leftButton");
}

// The counterpart of the test before: no offers were made beforehand, so the middle button is
// there, and a tap on it sends one.
TEST_F(Supports, AHelperIsAskedToBeAFriend) {
    enterHub();
    if (!Hub(*this).startFirstQuest()) fail("there is no party");
    skipStory();
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    for (int32_t i = 0; i < 100 && !canTouch("Friend/centerButton"); ++i) {
        Fighter::isReading(*this);
        wait(0.3);
    }
    tap("Friend/centerButton");
    see("已送出好友申請");
    tap("NotificationDialog/OkBtn");
    seeNoMore("Friend/centerButton");
}
}
