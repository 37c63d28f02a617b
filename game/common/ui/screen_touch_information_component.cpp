/*
 * Gives the scale and the alpha tween of the wired sprite the same duration on waking, and passes
 * over a missing one.
 */
#include "game/common/ui/screen_touch_information_component.h"
#include "engine/scene/tween.h"

namespace game {
FIELDS(ScreenTouchInformationComponent, overSp)

void ScreenTouchInformationComponent::wake() {
    if (auto tween = overSp->get<ScaleTween>()) tween->duration = ANIM_TIME;
    if (auto tween = overSp->get<AlphaTween>()) tween->duration = ANIM_TIME;
}
}
