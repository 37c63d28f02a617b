// A new player's first minutes, with the game's own windows: what he sees is what the buttons lie on.
#include "engine/view/text_input.h"
#include "game/boot/logo_main.h"
#include "game/ui/common/common_confirm_dialog.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/list/ui_line_input.h"
#include "game/userdata/user_game.h"
#include "journeys/journey.h"

namespace journeys {
struct FirstDay : Journey {
    FirstDay() { game::NetworkUi::use(nullptr); }
};
TEST_F(FirstDay, FromTheLogoToTheHub) {
    open();
    waitForWindow<game::LogoMain>();
    show("1-logo");
    waitFor("TitleScene");
    show("2-title");
    tap("tapArea");
    waitForWindow<game::TripleButtonDlgComponent>();
    show("3-terms");
    tapIn<game::TripleButtonDlgComponent>("Window/rightBtn");
    waitForWindow<game::UserNameEntryComponent>();
    show("4-name");
    auto entry = world().find<game::UserNameEntryComponent>();
    entry->entryNameInput->get<TextInput>()->value("小燈");
    entry->onClickInput();
    waitForWindow<game::CommonConfirmDialog>();
    show("5-confirm");
    tapIn<game::CommonConfirmDialog>("Window/DecideButton");
    runUntil([] { return !world().find<game::UserNameEntryComponent>(); }, "the end of the name entry");
    EXPECT_EQ(game::UserGameMaster::getSelfUserGame()->name, "小燈");
    show("6-welcome");
    readNotices();
    show("7-hub");
    tap("menuButton");
    show("8-menu");
}
}
