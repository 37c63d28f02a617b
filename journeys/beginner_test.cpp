// Who is new to the game is led through its beginning.
#include "engine/device/preferences.h"
#include "journeys/fighter.h"

namespace journeys {
struct Beginner : Journey {
    void fight() { // until the hub points at what comes next
        Fighter fighter(*this);
        while (fighter.isMyTurn()) {
            fighter.openCards();
            fighter.strike();
            waitUntil([&] { return fighter.isMyTurn() || fighter.isWon() || sees("TerminalScene"); }, "the next turn");
        }
        if (fighter.isWon()) fighter.leave();
    }
};
TEST_F(Beginner, IsLedThroughThePrologue) {
    Preferences::plain().setText("account", "beginner");
    open();
    see("點擊畫面開始");
    tap("TitleScene/tapArea");
    see("TripleButtonDlgComponent");
    tap("rightBtn");
    tap("entryNameInput");
    type("小燈");
    tap("confirmBtn");
    tap("CommonConfirmDialog/DecideButton");
    seeNoMore("UserNameEntryComponent");
    fight(); // the first battle begins at once
    see("點選地圖上的地點");
    show("beginner-1-map");
    tap("Spot_9902");
    tap("哨站的守衛");
    fight();
    tap("Spot_9902"); // where the next one waits
    tap("奧義");
    fight();
    tap("menuButton"); // which is pointed at
    see("召喚");
    show("beginner-2-menu");
}
}
