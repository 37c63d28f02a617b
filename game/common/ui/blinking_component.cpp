/*
 * Flips between shown and hidden once ITVL_TIME has passed since the last flip; hiding sets the
 * scale to zero, and showing restores the one kept by wake().
 */
#include "game/common/ui/blinking_component.h"

namespace game {
FIELDS(BlinkingComponent)
CALLABLE(BlinkingComponent, Play, Stop)

void BlinkingComponent::show(bool isDisp) {
    mIsDisp = isDisp;
    gameObject().localScale(isDisp ? mOrgScl : Vec3(0));
}
void BlinkingComponent::Play() {
    mIsPlay = true;
    mOldTime = world().clock.realTime;
    show(!mIsDisp);
}
void BlinkingComponent::Stop() {
    mIsPlay = false;
    show(false);
}
void BlinkingComponent::update() {
    double now = world().clock.realTime;
    if (!mIsPlay || now - mOldTime < ITVL_TIME) return;
    // Counts from now, so a long frame causes one flip and none are made up for.
    mOldTime = now;
    show(!mIsDisp);
}
}
