// A new player's first minutes, from the logo to the menu.
#include "game/userdata/user_game.h"
#include "journeys/journey.h"

namespace journeys {
// Taps from the title through the terms to the name entry, each step needing what the one before
// it opened. The stored name is compared only once the entry has gone, and the news is read before
// the menu is opened.
TEST_F(Journey, FirstDayFromTheLogoToTheMenu) {
    open();
    see("LogoMain");
    show("1-logo");
    see("點擊畫面開始");
    show("2-title");
    tap("TitleScene/tapArea");
    see("TripleButtonDlgComponent");
    show("3-terms");
    tap("rightBtn");
    tap("entryNameInput");
    type("小燈");
    show("4-name");
    tap("confirmBtn");
    see("CommonConfirmDialog");
    show("5-confirm");
    tap("CommonConfirmDialog/DecideButton");
    seeNoMore("UserNameEntryComponent");
    EXPECT_EQ(game::UserGameMaster::getSelfUserGame()->name, "小燈");
    show("6-welcome");
    readNews();
    show("7-hub");
    tap("menuButton");
    show("8-menu");
}
}
