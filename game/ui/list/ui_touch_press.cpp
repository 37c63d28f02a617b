/*
 * Sorts what happens to one press into a tap, a long press or neither. OnPress starts
 * waitForLongPress; moving too far or leaving the widget ends that wait, and a release counts as a
 * tap only while it still runs. PressReset leaves the press held but keeps its end from being
 * told. UITouchPressMarge passes the events of another widget to the same methods.
 */
#include "game/ui/list/ui_touch_press.h"
#include "engine/view/collider.h"
#include "engine/view/pointer.h"

namespace game {
FIELDS(UITouchPress, isLongPressFast, releaseRange)
CALLABLE(UITouchPress, OnPress, OnHover, OnDrag, PressReset, OnPressCancel)
FIELDS(UITouchPressMarge, margeComponent)
CALLABLE(UITouchPressMarge, OnPress, OnHover)

void UITouchPress::IsEnabled(bool on) {
    if (on == isEnabled()) return;
    forget();
    isEnabled(on);
}
void UITouchPress::endWait() {
    if (std::exchange(isLongPressCheck, false)) stop(wait);
}
void UITouchPress::forget() {
    endWait();
    // isLongPressTold stays, so wasLongPress answers for the last press until a new one begins.
    isCancel = isPress = isLongPress = false;
}
bool UITouchPress::isWithin(float range) const {
    auto way = glm::abs(Pointer::lastTouchPosition() - startPosition);
    return way.x <= range && way.y <= range;
}

void UITouchPress::OnPress(bool isPressed) {
    if (!isLive()) return;
    bool wasWaiting = isLongPressCheck;
    endWait();
    if (isPressed) {
        isLongPress = isLongPressTold = isCancel = false;
        // Set before the handlers run, so that a PressReset in one of them takes hold of this
        // press.
        isPress = true;
        startPosition = Pointer::lastTouchPosition();
        onPress.run();
        isLongPressCheck = true;
        wait = run(waitForLongPress(isLongPressFast ? LONG_PRESS_FAST_TIME : LONG_PRESS_NORMAL_TIME));
        return;
    }
    if (!std::exchange(isPress, false)) return;
    bool isTold = !std::exchange(isCancel, false);
    if (std::exchange(isLongPress, false)) {
        if (isTold) onLongRelease.run();
    } else if (wasWaiting && isTold && isWithin(CLICK_RANGE) && !Pointer::current().choosesNothing) {
        onClick.run();
    }
}
Task UITouchPress::waitForLongPress(float time) {
    // Also while the game stands still. A finger is seen once a frame: where one took long, he may have left since.
    constexpr float OneFrame = 0.1f;
    for (float held = 0; held < time; held += std::min(OneFrame, float(world().clock.realDelta))) co_await nextFrame();
    isLongPressCheck = false;
    isLongPress = true;
    isLongPressTold = !onLongPress.isEmpty();
    onLongPress.run();
}
void UITouchPress::OnDrag(Vec2) {
    if (isLive() && isLongPressCheck && releaseRange >= 0 && !isWithin(releaseRange)) endWait();
}
void UITouchPress::OnHover(bool isOver) {
    if (!isLive() || isOver || !isPress) return;
    endWait();
    // With isPress gone, the release that follows returns early and tells nothing.
    isPress = isLongPress = false;
}
void UITouchPress::Click() {
    if (isEnabled() && !isCancel && !isLongPress) onClick.run();
}

void UITouchPressMarge::OnPress(bool isPressed) {
    // A press already handed on is followed to its end even if the component is disabled
    // meanwhile.
    if (!margeComponent || !(margeComponent->isEnabled() || isPress)) return;
    isPress = isPressed;
    margeComponent->OnPress(isPressed);
}
void UITouchPressMarge::OnHover(bool isOver) {
    if (!margeComponent || !(margeComponent->isEnabled() || isPress)) return;
    if (!isOver) isPress = false;
    margeComponent->OnHover(isOver);
}
}
