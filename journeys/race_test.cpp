// An event's race by finger: the result of the night before, a runner who is cheered on, and how it ends.
#include "journeys/fighter.h"
#include "journeys/hub.h"

using namespace journeys;

namespace {
struct Race : Journey {
    std::function<bool()> read(const std::string& end) { // the story, up to there
        return [=, this] {
            if (canTouch("messageManager/touchPress")) tapAt({0, -200});
            return sees(end);
        };
    }
    void watchResult(const std::string& night) { // the winner's story, everybody's time, and the rewards
        waitUntil(read("今晚的賽跑結果"), "the result", Line::current(), 60);
        wait(2);
        show("race-board-" + night);
        tapAt({300, 190});
        see("競賽結果");
        wait(0.5);
        show("race-rewards-" + night);
        pressBack();
        seeNoMore("競賽結果");
    }
};
}

TEST_F(Race, WhoeverCheersHelpsARunner) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(103);
    watchResult("第一夜");
    wait(1);
    show("race-map");
    see("剩餘 8,700 公尺");
    hub.choosePlace(10302);
    hub.chooseQuest(1030002);
    hub.chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    fighter.leave();
    see("+20");
    show("race-boost");
    see("剩餘 8,460 公尺");
    wait(8);
    show("race-led");
    returnToHub();

    constexpr int64_t TillItIsOver = 3 * 86400;
    server.clockOffset(TillItIsOver);
    tap("menuButton");
    tap("好友");
    returnToHub();
    hub.chooseBoard(103);
    watchResult("第二夜");
    wait(1);
    show("race-next");
    hub.choosePlace(10312);
    hub.chooseQuest(1030012);
    hub.chooseSupport();
}

// The winner's story is told once more on the next visit when the server didn't hear that he has read it.
TEST_F(Race, ARefusalLeadsBackToTheMap) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(103);
    see("有人趕在流星落下之前");
    server.refuseNext("stay", "", "維護中");
    waitUntil(read("維護中"), "the refusal", Line::current(), 60);
    tap("warningDialog/CloseButton");
    wait(2);
    returnToHub();
    hub.chooseBoard(103);
    see("有人趕在流星落下之前");
    waitUntil(read("今晚的賽跑結果"), "the result", Line::current(), 60);
    wait(2);
    server.refuseNext("stay", "", "維護中");
    tapAt({300, 190});
    see("維護中");
    tap("warningDialog/CloseButton");
    wait(2);
    EXPECT_FALSE(sees("競賽結果")); // no rewards yet
    returnToHub();
    hub.chooseBoard(103);
    watchResult("第一夜");
    returnToHub();
}
