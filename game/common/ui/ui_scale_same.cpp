/*
 * Scales the object by the number of design heights its camera sees: twice the height gives twice
 * the scale, which cancels the zoom.
 */
#include "game/common/ui/ui_scale_same.h"
#include "engine/view/screen.h"
#include "game/common/helpers/game_object_extensions.h"

namespace game {
FIELDS(UIScaleSame)

void UIScaleSame::update() {
    if (!mCamera) return;
    float screens = mCamera->straightSize() * 2 / Screen::DesignHeight; // that it sees
    SetLocalScale(this, screens, screens);
}
}
