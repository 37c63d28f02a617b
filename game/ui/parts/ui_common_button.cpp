/*
 * Turns pointer messages into a button state and shows that state as a colour on the button's
 * targets. Hover, press, drag and select messages lead to SetState, which stores the state and has
 * UpdateColor tint each target, by a tween or at once. UICommonButton turns messages away while it
 * is passive and faded, and lets one button's click run at a time. It counts as enabled only when
 * the component is on and its state is not Disabled, so SetState switches it on and off as well.
 */
#include "game/ui/parts/ui_common_button.h"
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/pointer.h"
#include "engine/view/widget.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
FIELDS(UICommonButtonColor, tweenTargets)
CALLABLE(UICommonButtonColor, OnHover, OnPress, OnDragOver, OnDragOut, OnSelect)
FIELDS(UICommonButton, isPassive)
CALLABLE(UICommonButton, OnClick)

using Scheme = Pointer::Scheme;
// Shared by all common buttons: while it is set, a click on any of them is dropped, including one
// that a callback sets off.
static Ptr<UICommonButton> running;
UICommonButton* UICommonButton::current() { return running; }

void tintTo(GameObject& target, Colour colour, float duration) {
    if (duration > 0) {
        ColourTween::begin(target, duration, colour);
        return;
    }
    // A tween still under way would go on writing its own colours over this one.
    if (auto tween = target.get<ColourTween>()) tween->isEnabled(false);
    if (auto widget = target.get<Widget>()) widget->colour(colour);
}

// ---- its colour
std::vector<GameObject*> UICommonButtonColor::targets() const {
    std::vector<GameObject*> all;
    for (size_t i = 0; i < tweenTargets.size(); ++i) all.push_back(&tweenTargets[i]);
    // The list is thus never empty, and a button without wired targets tints itself.
    if (all.empty()) all.push_back(&gameObject());
    return all;
}
float UICommonButtonColor::alpha() const {
    for (auto target : targets()) {
        // The first target that has a widget speaks for all of them.
        if (auto widget = target->get<Widget>()) return widget->alpha();
    }
    return 1;
}
void UICommonButtonColor::OnInit() { mInitDone = true; }
void UICommonButtonColor::SetState(State state, bool instant) {
    if (!mInitDone) OnInit();
    // A repeated state does not start its fade anew. An instant call passes even then, which is
    // how a fade under way is cut short.
    if (!instant && state == mState) return;
    mState = state;
    UpdateColor(instant);
}
void UICommonButtonColor::UpdateColor(bool instant) {
    auto colour = mState == State::Hover      ? hover
                  : mState == State::Pressed  ? pressed
                  : mState == State::Disabled ? disabledColor
                                              : normal;
    for (auto target : targets()) tintTo(*target, colour, instant ? 0 : duration);
}

// ---- under the finger
bool UICommonButtonColor::isUnderFinger() const { return Pointer::current().below.get() == &gameObject(); }
void UICommonButtonColor::OnHover(bool isOver) {
    if (isEnabled()) SetState(isOver ? State::Hover : State::Normal, false);
}
void UICommonButtonColor::OnPress(bool isPressed) {
    if (!isEnabled() || !Pointer::isReporting()) return;
    // Decides where a release leads: back to Hover if the touch is still over this object and a
    // controller or a highlighting mouse is in use, else to Normal. A touch screen thus always
    // ends in Normal.
    bool isHovered = Pointer::scheme() == Scheme::Controller ||
                     (Pointer::scheme() == Scheme::Mouse && Pointer::isHighlighted(gameObject()));
    SetState(isPressed ? State::Pressed : isUnderFinger() && isHovered ? State::Hover : State::Normal, false);
}
void UICommonButtonColor::OnDragOver() {
    if (isEnabled()) SetState(State::Pressed, false);
}
void UICommonButtonColor::OnDragOut() {
    if (isEnabled()) SetState(State::Normal, false);
}
void UICommonButtonColor::OnSelect(bool isSelected) {
    if (!isEnabled()) return;
    // For a controller being selected is the same as being hovered over. Otherwise selecting does
    // nothing, and losing the selection ends the hover only with fewer than two touches.
    if (Pointer::scheme() == Scheme::Controller)
        OnHover(isSelected);
    else if (!isSelected && Pointer::touchCount() < 2)
        OnHover(false);
}
void UICommonButtonColor::start() {
    if (!mInitDone) OnInit();
    if (!isEnabled()) SetState(State::Disabled, true);
}
void UICommonButtonColor::enable() {
    if (mInitDone) OnHover(Pointer::isHighlighted(gameObject()));
    if (!Pointer::isReporting()) return;
    // Comes after the hover above, so that a press which is still held on this object has the last
    // word.
    if (Pointer::current().pressed.get() == &gameObject())
        OnPress(true);
    else if (isUnderFinger())
        OnHover(true);
}
void UICommonButtonColor::disable() { // no finger is on it any more; what it refuses, it refuses when it is back, too
    if (mInitDone && mState != State::Disabled) SetState(State::Normal, true);
}

// ---- the common button
bool UICommonButton::isDead() const { return isPassive && alpha() < 1; }
void UICommonButton::OnHover(bool isOver) {
    // The base asks isEnabled(), which is virtual, so a common button in the Disabled state is
    // turned away there and keeps its grey.
    if (!isDead()) UICommonButtonColor::OnHover(isOver);
}
void UICommonButton::OnPress(bool isPressed) {
    if (!isDead()) UICommonButtonColor::OnPress(isPressed);
}
void UICommonButton::OnDragOver() {
    // Unless dragHighlight is on, only the button that took the press answers when the finger
    // slides back over it.
    if (!isDead() && (dragHighlight || Pointer::current().pressed.get() == &gameObject()))
        UICommonButtonColor::OnDragOver();
}
void UICommonButton::OnDragOut() {
    if (!isDead() && (dragHighlight || Pointer::current().pressed.get() == &gameObject()))
        UICommonButtonColor::OnDragOut();
}
void UICommonButton::OnClick() {
    if (isDead() || running) return;
    // A touch that has already counted as a long press must not count as a click too.
    if (auto touch = get<UITouchPress>(); touch && touch->wasLongPress()) return;
    if (!isEnabled()) {
        if (gameObject().isShown()) SoundManager::playSystemSe(SystemSeKind::WARNING);
        return;
    }
    running = this;
    // What the operation throws is reported and goes no further, so it cannot leave running set,
    // and onClick still gets its turn.
    try {
        if (target) target->call(operation);
    } catch (...) {
        world().report(target, operation, std::current_exception());
    }
    onClick.run();
    running = nullptr;
}
void UICommonButton::enable() {
    // A state of Disabled outlasts being hidden, so the grey is put back at once, without a fade.
    if (!isEnabled()) return SetState(State::Disabled, true);
    if (!mInitDone) return;
    switch (Pointer::scheme()) {
    case Scheme::Controller: return OnHover(Pointer::selected() == &gameObject());
    case Scheme::Mouse: return OnHover(Pointer::isHighlighted(gameObject()));
    case Scheme::Touch: return SetState(State::Normal, false);
    }
}

// ---- on and off
void UICommonButton::isEnabled(bool on) {
    // Works by the state alone and leaves the component's flag as it is. That lets a disabled
    // button still receive a tap and refuse it.
    if (on != isEnabled()) SetState(on ? State::Normal : State::Disabled, false);
}
void UICommonButton::takeTouches(bool collider, bool press) {
    if (auto touch = get<UITouchPress>()) touch->IsEnabled(press);
    if (auto own = get<Collider>()) own->isEnabled(collider);
}
void UICommonButton::SetColliderEnable(bool isEnable, bool immediate) {
    // The state is Normal for on and off alike; the component's flag carries the difference, so
    // the button does not turn grey.
    SetState(State::Normal, immediate);
    Component::isEnabled(isEnable);
    takeTouches(isEnable, isEnable);
}
void UICommonButton::SetButtonEnable(bool isEnable, bool immediate) {
    // The collider stays on even for a disabled button, since the tap has to arrive to be refused;
    // only the long press goes.
    takeTouches(true, isEnable);
    // Undoes an earlier SetColliderEnable(false). The qualified call passes by the override, which
    // would change the state instead.
    Component::isEnabled(true);
    SetState(isEnable ? State::Normal : State::Disabled, immediate);
}
void UICommonButton::SetButtonEnableWithCollider(bool isEnable) {
    isEnabled(isEnable);
    takeTouches(isEnable, isEnable);
}
}
