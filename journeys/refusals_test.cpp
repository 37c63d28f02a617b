// Whatever the server refuses, the player is told, and goes on where he was.
#include "game/mission/mission_notify_manager.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
struct Refusals : Journey {
    static constexpr auto Why = "伺服器拒絕了";
    void refuseNext() { server.refuseNext("stay", "", Why); }
    void readWhy(Line line = Line::current()) {
        see(Why, line);
        tap("warningDialog/CloseButton", line);
        seeNoMore(Why, line);
    }
};

TEST_F(Refusals, OfParties) {
    enterHub();
    tap("menuButton");
    tap("buttonList2");
    waitForScene("FormationScene");
    tap("svtFormationBtn");
    waitForScene("PartyOrganizationScene");

    tap("整理"); // another name
    tap("changeNameButton");
    tap("nameInput");
    type("晨星");
    refuseNext();
    tap("DeckNameInputMenu/decideButton");
    readWhy();
    show("refusal-1-name");

    tap("整理"); // a copy
    tap("copyButton");
    tap("DeckSelectMenu/CancelButton");
    tap("copyButton"); // back where it was chosen
    tap("隊伍 Ⅱ");
    refuseNext();
    tap("PartyOrganizationConfirmCopyMenu/decideButton");
    readWhy();
    show("refusal-2-copy");

    tap("調整編成"); // members in another order
    wait(0.5);
    drag({-395, 20}, {-245, 20});
    wait(0.5);
    refuseNext();
    tap("PartyOrganizationMenu/partyDecideButton");
    readWhy();
    show("refusal-3-order");
    tap("PartyOrganizationMenu/partyDecideButton"); // now it is stored
    see("使用此隊伍");
    wait(1);

    drag({200, 0}, {-300, 0}); // another party
    wait(1);
    refuseNext();
    tap("使用此隊伍");
    readWhy();
    tap("TitleInfo/backBtn");
    waitForScene("FormationScene");
}

// The picker for one member is still leaving when another one is tapped.
TEST_F(Refusals, AreNoneForAFastFinger) {
    enterHub();
    tap("menuButton");
    tap("buttonList2");
    tap("svtFormationBtn");
    tap("調整編成");
    see("partyDecideButton");
    wait(0.5);
    for (float x : {-395.f, -245.f, -395.f}) {
        tapAt({x, 60});
        wait(1);
        if (canTouch("partyDecideButton")) tapAt({x, 60}); // the first one may have met the leaving picker
        see("PartyServantListViewManager");
        tap("TitleInfo/backBtn");
    }
    show("fast-finger");
    tap("partyOrganizationMenu/partyCancelButton");
    see("使用此隊伍");
}

TEST_F(Refusals, OfAQuestOfWords) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(52);
    hub.chooseBoard(51);
    hub.choosePlace(5101);
    hub.chooseQuest(5100001);
    refuseNext();
    tap("開始");
    wait(4);
    tapAt({0, -180});
    readWhy();
    show("refusal-4-quest");
    hub.chooseQuest(5100001);
    tap("返回");
    hub.goBack();
    hub.choosePlace(5101);
}

TEST_F(Refusals, ThatLeadToTheHubCloseWhatLayOverIt) {
    enterHub();
    tap("PlayerStatus/masterFace");
    wait(0.5);
    server.refuseNext("refresh_terminal", "", Why);
    tap("MasterProfileWindow/gender");
    tap("ErrorDialog/CloseButton");
    waitUntil([&] { return canTouch("QuestBoardListViewObject"); }, "the hub");

    for (auto refusal : {"refresh_terminal", "stay"}) { // of a battle
        Hub(*this).startFirstQuest();
        server.refuseNext(refusal, "", Why);
        skipStory();
        see(Why);
        wait(0.5);
        if (!tapIfOpen("ErrorDialog/CloseButton")) tap("warningDialog/CloseButton");
        waitForScene("TerminalScene");
        returnToHub();
        wait(1);
        EXPECT_FALSE(game::MissionNotifyManager::Instance().IsPause()) << "missions are told no more: " << refusal;
    }
}

// He wanted to fight again and is led back to the hub: the next quest waits for him as every other does.
TEST_F(Refusals, EndWhatWasToBePlayedAgain) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1002001});
        player.edit("userGame").set("carryOverActPoint", 100);
        for (auto& servant : player.all("userSvt")) player.edit("userSvt", {servant["id"]}).set("atk", 90000);
    });
    Hub hub(*this);
    hub.chooseTrial(1002001);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    fighter.winAndBeginAgain();
    waitForScene("FollowerScene");
    tap("更新名單");
    server.refuseNext("refresh_terminal", "", Why);
    tap("CommonConfirmDialog/DecideButton");
    tap("ErrorDialog/CloseButton");
    returnToHub();
    hub.enterFirstQuest();
    hub.chooseSupport();
    wait(3);
    EXPECT_TRUE(canTouch("partyStartButton"));
}

TEST_F(Refusals, OfAFriendshipLeadToTheUsualHub) {
    enterHub();
    Hub(*this).startFirstQuest();
    skipStory();
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    fighter.readUntil([&] { return canTouch("Friend/centerButton"); }, "who has helped");
    server.refuseNext("refresh_terminal", "", Why);
    tap("Friend/centerButton");
    tap("ErrorDialog/CloseButton");
    returnToHub();
    tap("menuButton");
}

// Of a battle in which everything runs twice as fast.
TEST_F(Refusals, ThatLeadToTheTitleLeaveNobodyInAHurry) {
    enterHub();
    become([](server::Player& player) {
        for (auto& servant : player.all("userSvt")) player.edit("userSvt", {servant["id"]}).set("atk", 90000);
    });
    Hub hub(*this);
    hub.chooseTrial(1002001);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    fighter.openCards();
    tap("highSpeedButton");
    server.refuseNext("return_title", "", Why); // what the battle has brought
    while (!sees(Why)) {
        if (fighter.isMyTurn()) fighter.openCards();
        fighter.strike();
        waitUntil([&] { return sees(Why) || fighter.isMyTurn(); }, "the next turn or the end");
    }
    EXPECT_EQ(world().clock.scale, 2);
    tap("ErrorDialog/CloseButton");
    waitForScene("TitleScene");
    EXPECT_EQ(world().clock.scale, 1);
}
}
