// Who is new to the game is led through its beginning.
#include "engine/device/preferences.h"
#include "journeys/fighter.h"

namespace journeys {
TEST_F(Journey, ABeginnerStartsWithThePrologue) {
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
    Fighter fighter(*this); // the first battle begins at once, and shows nothing of what it brought
    show("beginner-1-turn");
    while (fighter.isMyTurn()) {
        fighter.openCards();
        fighter.strike();
        waitUntil([&] { return fighter.isMyTurn() || canTouch("Spot_9902"); }, "the next turn or the map");
    }
    see("點選地圖上的地點");
    show("beginner-2-map");
    tap("Spot_9902");
    tap("哨站的守衛");
    Fighter second(*this);
    show("beginner-3-second");
}
}
