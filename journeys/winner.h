#pragma once
// For journeys to whom battles are only the way: he wins each at once, and reads what it leads to.
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
struct Winner : virtual Journey {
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
            if (sees("點擊畫面繼續")) {
                EXPECT_FALSE(canTouch("menuButton")) << "below what was won";
                tapAt({300, 190});
            }
            for (auto next : {"notificationDialog/CloseButton", "messageManager/touchPress", // of a new companion
                              "ServantStatusDialog/backBtnBgSprite", "StoryOpenDialog/CancelButton"})
                tapIfOpen(next);
            return false;
        };
        waitUntil(reads, sign, Line::current(), 90);
        wait(0.6);
    }
};
}
