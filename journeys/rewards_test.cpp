// What victories lead to besides a quest's own reward: each kind is met once in the sample world, and leads on.
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
struct Rewards : Journey {
    void begin(int32_t quest) { // up to his first turn
        Hub hub(*this);
        hub.chooseQuest(quest);
        hub.chooseSupport();
        tap("partyStartButton");
    }
    void skip() {
        for (auto button : {"ScriptSkipDialog/DecideButton", "ScriptManager/skipButton"}) tapIfOpen(button);
    }
    void win() {
        auto isThere = [&] {
            skip();
            return canTouch("attackButton/click");
        };
        waitUntil(isThere, "the battle", Line::current(), 90);
        Fighter fighter(*this);
        for (auto& member : world().find<game::BattleData>()->getPlayerServantList()) member->atk = 99999;
        while (fighter.strikes()) {
        }
        fighter.leave();
    }
    // Whatever comes between the battle and the hub, until that is seen.
    void readUntil(const std::string& sign) {
        auto reads = [&] {
            if (sees(sign)) return true;
            skip();
            if (sees("點擊畫面繼續")) tapAt({300, 190});
            return false;
        };
        waitUntil(reads, sign, Line::current(), 90);
        wait(0.6);
    }
};

TEST_F(Rewards, OfAChapterThatEnds) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000004, 1000005, 1000006});
        brightenLamp(player, 48);
    });
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10007);
    begin(1000007);
    win();
    readUntil("「守燈人的長袍」已經開放。");
    show("chapter-costume");
    pressBack();
    readUntil("第一章 通關獎勵");
    show("chapter-reward");
    tap("NotificationDialog/OkBtn");
    wait(2);
    show("chapter-after");
    readNews();
    show("chapter-hub");
}
TEST_F(Rewards, OfAPartOfAQuest) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003});
        brightenLamp(player, 48);
    });
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10004);
    begin(1000004);
    win();
    readUntil("QuestPhaseRewardComponent");
    showNow("part-reward");
    returnToHub();
}
TEST_F(Rewards, OfAMatchThatIsOver) {
    constexpr int64_t Sunday = 6 * 86400 + 9 * 3600; // seven in the evening
    enterHub();
    server.clockOffset(Sunday);
    become([](server::Player&) {});
    Hub hub(*this);
    hub.chooseBoard(106);
    hub.choosePlace(10601); // whose side has won
    begin(1060003);
    win();
    readUntil("NotificationDialog/OkBtn");
    show("match-won");
    tap("NotificationDialog/OkBtn");
    returnToHub();
}
}
