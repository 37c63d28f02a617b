// An event's board game, by finger: dice lead the piece round, and what waits on its square is played before it goes
// on.
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "server/rules/chance.h"

using namespace journeys;

namespace {
struct BoardGame : Journey {
    static constexpr uint32_t Four = 3, One = 7; // what these seeds throw
    void throwDice(uint32_t seed) {
        tap("diceButton");
        tap("骰子");
        server.look([=](server::World&) { server::chance::seed(seed); });
        tap("確定");
    }
    void win(int32_t quest) {
        Hub hub(*this);
        hub.chooseQuest(quest);
        hub.chooseSupport();
        tap("partyStartButton");
        Fighter fighter(*this);
        while (fighter.strikes()) {
        }
        fighter.leave();
    }
    void turnBackToTheHub(const std::string& quest) { // from the choice of a support: by the place's quests and the map
        waitForScene("FollowerScene");
        wait(1);
        show("board-support");
        pressBack();
        see(quest);
        wait(1);
        show("board-turned-back");
        for (int32_t i = 0; i < 2; ++i) Hub(*this).goBack();
        waitUntil([&] { return canTouch("mEventItemEventBtn"); }, "the hub");
    }
};
}

TEST_F(BoardGame, ANewRoundBringsEverySquareBack) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1020002, 1020005, 1020009, 1020010});
        player.put("userEvent", server::Row::of({{"eventId", 80006}, {"value", 3}, {"flag", 128}}));
    });
    Hub hub(*this);
    hub.chooseBoard(102);
    hub.choosePlace(10020);
    hub.chooseQuest(1020011);
    see("開始後將會重置");
    show("board-reset");
    tap("開始");
    auto isBack = [&] {
        if (canTouch("messageManager/touchPress")) tapAt({0, -200});
        return sees("銀子的試煉");
    };
    waitUntil(isBack, "the quest of his square", Line::current(), 60);
    EXPECT_FALSE(sees("重排星圖")); // there is nothing left to set back
    wait(1);
    show("board-again");
    win(1020002);
    hub.takeRewards(); // what it gave was for once, but it brings a piece that he lacks
    hub.choosePlace(10020);
    win(1020021); // the next board's quest waits there, too
    hub.takeRewards();
    hub.takeRewards();
    tap("diceButton");
    see("選擇要擲的骰子");
}

// A quest that begins by itself leaves the way back open, whenever he thinks better of it.
TEST_F(BoardGame, NobodyIsHeldByAQuestThatBeginsByItself) {
    enterHub();
    become([](server::Player& player) {
        player.put("userEvent", server::Row::of({{"eventId", 80006}, {"value", 5}, {"flag", 128}}));
    });
    auto quest = nameOf("mstQuest", 1020003);
    Hub hub(*this);
    hub.chooseBoard(102);
    throwDice(One);
    turnBackToTheHub(quest);
    hub.chooseBoard(102);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    pressBack();
    tap("win_Retire/ok");
    wait(2);
    show("board-retreat");
    tap("notifiDialog/Window/OkBtn");
    turnBackToTheHub(quest);
}

TEST_F(BoardGame, DiceLeadFromQuestToQuest) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(102);
    throwDice(Four); // nothing waits there
    see("選單");
    throwDice(One);
    waitForScene("FollowerScene"); // a quest that begins by itself
    wait(1);
    pressBack(); // he thinks better of it
    wait(1);
    hub.goBack();
    see("這一格有關卡等著！"); // but it still waits for him
    hub.choosePlace(10020);
    show("board-1");
    hub.chooseQuest(1020003);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    fighter.leave();
    hub.takeRewards();
    hub.takeRewards();
    see("這一格有關卡等著！"); // the piece flew to the next one
    wait(1);
    show("board-2");
    tap("diceButton");
    wait(1);
    EXPECT_FALSE(sees("選擇要擲的骰子"));
    hub.choosePlace(10020);
    win(1020005);
    hub.takeRewards();
    see("獲得了棋子！"); // two at once
    wait(1);
    show("board-tokens");
    hub.takeRewards();
    EXPECT_EQ(server.look(
                  [](server::World& world) { return world.players().front()->all("userEventBoardGameToken").size(); }),
              6u);
    wait(3);
    show("board-3");
    throwDice(One); // he may go on
    see("選單");
    wait(1);
    hub.choosePlace(10020);
    hub.chooseQuest(1020010); // told over the map, it opens the next board
    tap("開始");
    waitUntil(
        [&] {
            if (canTouch("messageManager/touchPress")) tapAt({0, -200});
            return sees("下一張星圖");
        },
        "the next board", Line::current(), 60);
    wait(1);
    show("board-next");
    win(1020009);
    hub.takeRewards();
    wait(3);
    show("board-second");
    throwDice(One);
    see("這一格有關卡等著！");
    wait(2);
    hub.choosePlace(10020);
    see("金子的試煉"); // of the first board, and of the next one
    wait(1);
    show("board-second-quests");
    win(1020024);
    hub.takeRewards();
    hub.takeRewards();
    server.look([](server::World& world) {
        EXPECT_TRUE(world.players().front()->find("userEventBoardGameToken", {80006, 11}))
            << "a piece of the next board";
    });
}

// Whoever looks elsewhere after a throw finds the board again, not the quests of a place that he never chose.
TEST_F(BoardGame, AThrowChoosesNoPlace) {
    constexpr auto Why = "伺服器拒絕了";
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(102);
    hub.choosePlace(10020);
    hub.chooseQuest(1020000);
    waitForScene("FollowerScene");
    wait(1);
    pressBack(); // he thinks better of it
    see("撿拾骰子");
    wait(1);
    hub.goBack();
    for (bool isRefused : {true, false}) {
        if (isRefused) server.refuseNext("stay", "", Why);
        throwDice(Four);
        see(isRefused ? Why : "選單");
        if (isRefused) tap("warningDialog/CloseButton");
        tap("mEventItemEventBtn");
        waitForScene("EventRewardScene");
        wait(1);
        pressBack();
        waitForScene("TerminalScene");
        wait(3);
        EXPECT_FALSE(sees("撿拾骰子")) << isRefused;
    }
}
