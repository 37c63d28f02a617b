// A new player's first minutes, with the game's own windows: what he sees is what the buttons lie on.
#include "game/boot/logo_main.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/ui/common/user_name_entry_component.h"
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
    frames(120);
    show("4-name");
}
}
