#pragma once
// What a refusal of the server does: its dialog, and what comes after it. The server names it by a text; one that the
// client doesn't know leads back to the title.
#include "game/net/network_ui.h"

namespace game {
struct FailureAction {
    enum class Kind : uint8_t {
        Stay,   // the player stays, the request is answered with "ng"
        Repeat, // the player may have the very same request sent again
        Leave   // the request is never answered: the game starts anew or goes back to the hub
    };
    Kind kind;
    bool isReboot = false;     // nobody begins new work once its dialog is open
    bool isUrgent = false;     // also for a request in the background, whose other failures are silent
    void (*leave)() = nullptr; // after the dialog

    NetworkUi::Dialog dialog() const;
    static const FailureAction& find(std::string_view text);
};

// A new start of the game, back to the title or through the login again. While the game is starting it ends instead.
void startAnew(bool isLogin);
}
