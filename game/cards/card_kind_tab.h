#pragma once
// The tabs above lists of cards that name a kind of them, with how many the player has and can have.
#include "game/ui/parts/ui_common_button.h"

namespace game {
struct CardKindTab {
    UICommonButton& button; // with a "title" and a "count" below it
    const char* picture;
    std::string count = {};
    void show(bool isThis) const; // the one that is shown can't be tapped
};
}
