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
    void win() {
        auto isThere = [&] {
            if (canTouch("ScriptManager/skipButton")) skipStory();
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
            if (canTouch("ScriptManager/skipButton")) skipStory();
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
        for (auto quest : {1000004}) player.edit("userQuest", {quest}).set("questPhase", 2);
    });
    Hub(*this).chooseBoard(100);
    Hub(*this).choosePlace(10007);
    begin(1000007);
    win();
    readUntil("第一章 通關獎勵");
    show("chapter-reward");
}
}
