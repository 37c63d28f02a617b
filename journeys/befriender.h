#pragma once
// Whoever looks for people, makes friends of them and lets them go.
#include "engine/view/label.h"
#include "engine/view/text.h"
#include "journeys/journey.h"

namespace journeys {
struct Befriender : virtual Journey {
    void enter() {
        tap("menuButton");
        tap("menuList/buttonList6");
        waitForScene("FriendScene");
        wait(0.6);
    }
    void leave() {
        tap("TitleInfo/backBtn");
        waitForScene("TerminalScene");
    }
    void search(const std::string& code) {
        tapIfOpen("tabSearchButton"); // unless he is there
        tap("searchDataInput");
        type(code);
        tap("friendSearchMenu/decideButton");
    }
    void agree(const std::string& told) { // to the question, and reads what came of it
        tap("CommonConfirmDialog/DecideButton");
        see(told);
        tap("NotificationDialog/OkBtn");
        seeNoMore("NotificationDialog");
    }
    // A row's own button.
    void tapOf(const std::string& player, const std::string& button) {
        auto look = [=, this]() -> GameObject* {
            for (auto row : all("FriendOperationItemListViewObject")) {
                auto name = row->child("dispObject/friendIcon/playerNameLabel");
                auto label = name ? name->get<Label>() : nullptr;
                if (label && withoutMarkup(label->text()) == player) return row->child("dispObject/" + button);
            }
            return nullptr;
        };
        tap(look, player + "'s " + button);
    }
};
}
