/*
 * Slides a menu between the place closeTransform marks and its place in the layout, kept in
 * basePosition_. Open() and Close() start a tween that ends by name in the matching End method;
 * Settle() jumps to that end. Without a place to slide from, or with the window hidden, the end
 * comes at once.
 */
#include "game/ui/common/base_menu.h"
#include "engine/scene/tween.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"

namespace game {
FIELDS(BaseMenu, basePanelList, baseWindow, closeTransform, enterTransform)
CALLABLE(BaseMenu, EndOpenBaseDialog, EndCloseBaseDialog)

void BaseMenu::keepBasePosition() {
    // Read once, before Init() first moves the window away; later the closed place would be taken
    // for the layout's.
    if (isBasePosition_ || !baseWindow) return;
    basePosition_ = baseWindow->localPosition();
    isBasePosition_ = true;
}
void BaseMenu::Init() {
    keepBasePosition();
    gameObject().isActive(false);
    isOpen = isInput = isSelected = false;
    if (baseWindow && closeTransform) baseWindow->position(closeTransform->position());
}
void BaseMenu::Open(Callback callback) {
    gameObject().isActive(true);
    baseCallbackFunc_ = std::move(callback);
    isOpen = true;
    isInput = isSelected = false;
    if (!baseWindow) return EndOpenBaseDialog();
    keepBasePosition();
    if (!closeTransform || !baseWindow->isShown()) {
        baseWindow->localPosition(basePosition_);
        return EndOpenBaseDialog();
    }
    baseWindow->position(closeTransform->position());
    auto& slide = PositionTween::begin(*baseWindow, OPEN_MOVE_TIME, basePosition_);
    slide.ease = Ease::InOutSine;
    slide.onFinished.set(this, "EndOpenBaseDialog");
    isSliding_ = true;
}
void BaseMenu::Settle() {
    if (!isSliding_) return;
    if (auto slide = baseWindow->get<PositionTween>()) slide->isEnabled(false);
    // isOpen tells which way it was sliding.
    if (!isOpen) return EndCloseBaseDialog();
    baseWindow->localPosition(basePosition_);
    EndOpenBaseDialog();
}
void BaseMenu::EndOpenBaseDialog() {
    if (std::exchange(isSliding_, false))
        Pointer::cancelAll(); // a finger that caught it on its way has the wrong place
    isInput = true;
    callOnce(baseCallbackFunc_);
}
void BaseMenu::Close(Callback callback) {
    baseCallbackFunc_ = std::move(callback);
    isOpen = isInput = false;
    if (!baseWindow || !closeTransform) return EndCloseBaseDialog();
    if (!baseWindow->isShown()) {
        baseWindow->localPosition(basePosition_);
        return EndCloseBaseDialog();
    }
    auto parent = baseWindow->parent();
    auto place = closeTransform->position();
    // The tween works in the parent's space, while closeTransform gives a world position.
    auto& slide = PositionTween::begin(*baseWindow, CLOSE_MOVE_TIME, parent ? parent->toLocal(place) : place);
    slide.ease = Ease::InOutSine;
    slide.onFinished.set(this, "EndCloseBaseDialog");
    isSliding_ = true;
}
void BaseMenu::EndCloseBaseDialog() {
    isSliding_ = false;
    // First hidden and reset, so that the callback may open the menu again.
    Init();
    callOnce(baseCallbackFunc_);
}
}
