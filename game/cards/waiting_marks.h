#pragma once
// Locks and marks that the player has changed and the server doesn't know yet.
//
// They are kept on the device from the tap on until the server has answered, so they outlast a screen that closes, a
// lost reply and a game that is killed: what was left is sent after the next login. Each says how the mark is to be, so
// it does no harm to say it twice.
#include "game/cards/card_list_view_item.h"
#include <functional>

namespace game {
struct WaitingMarks {
    using Mark = CardListViewItem::Mark;
    struct Card {
        int64_t ownedId = 0;
        bool isCommandCode = false;
    };
    static void keep(const Card& card, Mark mark, bool isOn);
    static void forget(const Card& card, Mark mark);          // it is as stored
    static void keep(const CardListViewItem& row, Mark mark); // what the player sees, or forget it
    // What waits goes to the server. The callback comes once: with the last answer, or at once when nothing waits.
    static void send(std::function<void(bool wasSent)> then = {});
    static void sendLeftOver(); // of the last run
};
}
