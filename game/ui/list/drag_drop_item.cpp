/*
 * Carries a list row from the press to the drop. OnPress notes the time, OnDragStart checks the
 * restriction, DragStart makes the copy, OnDrag moves it, and OnDragEnd passes what lies under the
 * finger to OnDragDropRelease, which clears up. mTouchID ties the steps together: it holds the id
 * of the dragging touch, and NoTouch at rest. Surfaces and the back mask switch their colliders on
 * between their own start and end calls, which must come in pairs. UIMultiTouch sorts taps from
 * drags for a mask that takes several fingers.
 */
#include "game/ui/list/drag_drop_item.h"
#include "engine/core/world.h"
#include "engine/view/collider.h"
#include "engine/view/pointer.h"
#include "engine/view/scroll_view.h"
#include "engine/view/ui_root.h"
#include "game/common/ui/touch.h"
#include "game/ui/list/list_view_object.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
FIELDS(UIDragDropListViewItem, touchPress, restriction)
CALLABLE(UIDragDropListViewItem, SetBaseTransform, OnPress, OnDragStart, OnDrag, OnDragEnd)
FIELDS(UIDragDropListViewSurface)
FIELDS(UIMultiTouch, releaseRange)
CALLABLE(UIMultiTouch, OnClick, OnDrag)
FIELDS(UIDragDropListViewBackMask, maskObject)

// ---- rows
void UIDragDropListViewItem::SetBaseTransform() {
    // Runs at start and again whenever a "SetBaseTransform" message arrives, so it must bear
    // repeating. A touchPress that is already set is kept.
    mListViewObject = get<ListViewObject>();
    mDragScrollView = get<DragScrollView>();
    mCollider = get<Collider>();
    if (!touchPress) touchPress = get<UITouchPress>();
}
void UIDragDropListViewItem::SetEnable(bool flag) {
    if (auto collider = get<Collider>()) collider->isEnabled(flag);
    if (auto scroll = get<DragScrollView>()) scroll->isEnabled(flag);
}

// A negative time means that no press can start a drag. PressReset() uses the same mark to cancel
// a press while the finger is still down.
void UIDragDropListViewItem::OnPress(bool isPressed) { mPressTime = isPressed ? world().clock.realTime : -1; }
void UIDragDropListViewItem::OnDragStart() {
    if (!isLive() || IsDragging() || mPressTime < 0 || !mListViewObject || !mListViewObject->IsCanDrag()) return;
    auto way = glm::abs(Pointer::current().total);
    // A way of 12 across and 30 down is refused under Horizontal and accepted under Vertical.
    // Equal ways pass both tests.
    if (restriction == Restriction::Horizontal && way.x < way.y) return;
    if (restriction == Restriction::Vertical && way.x > way.y) return;
    // A press at 5.0 s that starts to drag at 5.6 s has held 0.6 s and is refused. The small
    // tolerance lets a hold of exactly HOLD_TIME count in spite of rounding.
    if (restriction == Restriction::PressAndHold && world().clock.realTime - mPressTime < HOLD_TIME - 1e-6) return;
    DragStart();
}
void UIDragDropListViewItem::DragStart() {
    if (touchPress) touchPress->PressReset();
    mTarget = gameObject().position();
    // This may give nothing, as when a cell has no drag prefab. The drag then goes on without a
    // copy, so moving it has to check.
    dragObject = mListViewObject->CreateDragObject();
    OnDragDropStart();
}
void UIDragDropListViewItem::OnDragDropStart() {
    // From here on IsDragging() is true. An override that skips this base method leaves OnDrag and
    // OnDragEnd without effect.
    mTouchID = Pointer::currentTouchId();
    mParent = gameObject().parent();
    SetEnable(false);
    mListViewObject->DragMaskStart();
}
void UIDragDropListViewItem::OnDrag(Vec2 delta) {
    // Another finger may send drags too; only the touch that picked the row up moves the copy.
    if (!isLive() || !IsDragging() || Pointer::currentTouchId() != mTouchID) return;
    // Pixels become interface units here: at 0.5 units per pixel, a move of 20 pixels shifts the
    // copy by 10.
    OnDragDropMove(Vec3(delta * UIRoot::unitsPerPixel(gameObject()), 0));
}
void UIDragDropListViewItem::OnDragDropMove(Vec3 delta) {
    if (dragObject) dragObject->localPosition(dragObject->localPosition() + delta);
}
void UIDragDropListViewItem::OnDragEnd() {
    if (!isLive() || !IsDragging() || Pointer::currentTouchId() != mTouchID) return;
    // A cancelled touch counts as a drop on nothing, whatever lies under it.
    OnDragDropRelease(Pointer::current().isCancelled ? nullptr : Pointer::objectAt(Pointer::lastTouchPosition()));
}
void UIDragDropListViewItem::OnDragDropRelease(GameObject*) {
    // Undoes what the start of the drag set up, whatever the target was. An override that handles
    // the drop still needs this part, or the cell stays disabled and IsDragging() stays true.
    destroy(dragObject);
    dragObject = nullptr;
    mTouchID = NoTouch;
    mParent = gameObject().parent();
    SetEnable(true);
    if (mListViewObject) mListViewObject->DragMaskEnd();
}
void UIDragDropListViewItem::disable() { // the cell goes while its row is in the air
    // Otherwise the copy and the drag mask could outlast the cell.
    if (IsDragging()) OnDragDropRelease(nullptr);
}

// ---- targets
GameObject& UIDragDropListViewSurface::build() {
    // Makes sure of a collider, since DragStart() and DragEnd() use it without a check.
    gameObject().ensure<Collider>();
    return gameObject();
}
void UIDragDropListViewSurface::DragStart() { get<Collider>()->isEnabled(true); }
void UIDragDropListViewSurface::DragEnd() { get<Collider>()->isEnabled(false); }

// ---- several fingers
void UIMultiTouch::update() {
    int32_t fingers = Input::touchCount();
    if (!fingers) {
        touchMax = 0;
        isRangeOver = false; // the back key clicks without a finger
    } else {
        if (!touchMax) {
            startPosition = Pointer::lastTouchPosition();
            isRangeOver = false;
        }
        // Keeps the highest number of fingers since the first went down. If a second one joins and
        // lifts again, the value stays 2 and the tap stays spoiled.
        touchMax = std::max(touchMax, fingers);
        if (touchMax > 1) isRangeOver = true;
    }
    onDragUpdate.run();
}
void UIMultiTouch::OnDrag(Vec2) {
    // Measured from the start and per axis: with a range of 10, a way of (8, 8) is still a tap and
    // (11, 0) is not. Coming back does not restore the tap, and a negative range turns the test
    // off.
    auto way = glm::abs(Pointer::lastTouchPosition() - startPosition);
    if (isLive() && releaseRange >= 0 && (way.x > releaseRange || way.y > releaseRange)) isRangeOver = true;
}
void UIMultiTouch::OnClick() {
    if (isLive() && !isRangeOver) onClick.run();
}

// ---- the mask
void UIDragDropListViewBackMask::takeTouches(bool on) {
    if (!maskObject) return;
    maskObject->ensure<Collider>().isEnabled(on);
}
void UIDragDropListViewBackMask::DragStart() {
    takeTouches(true);
    if (auto press = maskObject ? maskObject->get<UITouchPress>() : nullptr) press->IsEnabled(true);
}
int32_t UIDragDropListViewBackMask::DragStart(std::function<void()> call) {
    auto press = maskObject ? maskObject->get<UITouchPress>() : nullptr;
    // The number is 0 when there is no press to hold the callback. Pass it to DragEnd(call), or
    // the callback stays for the next drag.
    int32_t number = press ? press->onClick.add(std::move(call)) : 0;
    DragStart();
    return number;
}
void UIDragDropListViewBackMask::DragEnd() {
    takeTouches(false);
    if (auto press = maskObject ? maskObject->get<UITouchPress>() : nullptr) press->IsEnabled(false);
}
void UIDragDropListViewBackMask::DragEnd(int32_t call) {
    if (auto press = maskObject ? maskObject->get<UITouchPress>() : nullptr) press->onClick.remove(call);
    DragEnd();
}
UIDragDropListViewBackMask::MultiTouchCalls
UIDragDropListViewBackMask::DragStartMultiTouch(std::function<void()> click, std::function<void()> drag) {
    // The old setting is saved only on the first start. A second start before the end would
    // otherwise save the true set here, and the earlier setting would be lost.
    if (!isMultiTouch) {
        CTouch::SetClassEnabled(false); // the fingers are the list's own now
        isMultiTouch = true;
        oldMultiTouchEnabled = Input::hasMultiTouch();
        Input::hasMultiTouch(true);
    }
    takeTouches(true);
    auto touch = maskObject ? maskObject->get<UIMultiTouch>() : nullptr;
    // Even without a UIMultiTouch the mask and the touch setting are already switched, so
    // DragEndMultiTouch() is still due.
    if (!touch) return {};
    MultiTouchCalls calls{touch->onClick.add(std::move(click)), touch->onDragUpdate.add(std::move(drag))};
    touch->IsEnabled(true);
    return calls;
}
void UIDragDropListViewBackMask::DragEndMultiTouch(MultiTouchCalls calls) {
    if (auto touch = maskObject ? maskObject->get<UIMultiTouch>() : nullptr) {
        touch->IsEnabled(false);
        touch->onClick.remove(calls.click);
        touch->onDragUpdate.remove(calls.drag);
    }
    takeTouches(false);
    endMultiTouch();
}
void UIDragDropListViewBackMask::endMultiTouch() {
    // Only the first call after a start restores the settings; a later one, as from destroyed(),
    // must not overwrite newer values.
    if (!std::exchange(isMultiTouch, false)) return;
    Input::hasMultiTouch(oldMultiTouchEnabled);
    CTouch::SetClassEnabled(true);
}
void UIDragDropListViewBackMask::destroyed() { endMultiTouch(); } // the screen may be left while it is on
}
