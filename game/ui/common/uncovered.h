#pragma once
// Whoever speaks or plays something once waits until the player sees the screen. Behind the mask, which also waits for
// pictures, he would miss it:
//
//     co_await uncovered();
#include "game/ui/common/common_ui.h"

namespace game {
inline engine::Pause uncovered() {
    return engine::until([] {
        auto ui = CommonUI::getInstance();
        return !ui || !ui->maskFadeIsDisp();
    });
}
}
