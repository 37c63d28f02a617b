/*
 * Switches a menu button between its modes, which decide whether it can be pressed, how bright its
 * picture is and whether its ButtonScale works.
 */
#include "game/ui/parts/main_menu_bar_button.h"
#include "engine/view/button.h"

namespace game {
FIELDS(MainMenuBarButton)

void MainMenuBarButton::SetMode(Mode mode) {
    if (mode == this->mode) return;
    this->mode = mode;
    auto button = get<Button>();
    if (!button) return;
    button->Component::isEnabled(mode == Mode::ENABLE); // only its colour tells which screen is open
    auto widget = get<Widget>();
    // NONE and DISABLE touch no colour: the one set last stays.
    if (widget && mode == Mode::SELECT) widget->colour({0.5f, 0.5f, 0.5f, 1});
    if (widget && mode == Mode::ENABLE) widget->colour(Colour(1));
    if (auto scale = get<ButtonScale>()) scale->isEnabled(mode != Mode::SELECT);
}
bool MainMenuBarButton::IsEnabled() const {
    auto button = get<Button>();
    return button && button->Component::isEnabled();
}
}
