#pragma once
// Whoever wants to buy: in the shop, and on the screen of an event.
#include "game/ui/list/list_view_object.h"
#include "journeys/journey.h"
#include "server/player.h"

namespace journeys {
struct Shop : virtual Journey {
    void openShop() {
        tap("menuButton");
        tap("商店");
        waitForScene("ShopScene");
    }
    void readHelp() { // each of some screens explains itself once
        for (int32_t pages = 0; sees("TutorialBigDialog"); ++pages) {
            if (pages > 20) fail("the explanation has no end");
            tapIfOpen("TutorialBigDialog/CloseButton") || tapIfOpen("TutorialBigDialog/NextButton");
            wait(0.5);
        }
    }
    void choose(const std::string& name) { // turns the list until the row lies open
        int32_t turns = 0;
        auto row = [&]() -> GameObject* {
            for (auto word : all(name)) {
                while (word && !word->get<game::ListViewObject>()) word = word->parent();
                if (word && isOpen(*word)) return word;
            }
            drag({200, -120}, {200, ++turns % 16 < 8 ? 40 : -280});
            wait(0.5);
            return nullptr;
        };
        tap(row, name);
        wait(1);
        readHelp();
    }
};
}
