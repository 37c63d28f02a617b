/*
 * Turns presses, hovering and taps into colour, scale and callbacks. Pointer events choose a
 * state, state() notes where the tint starts, and animate() carries it on by real time until it is
 * reached. ButtonScale does the same with the scale in aim() and animate(). Both remember the
 * object's own look when an effect begins and must not read it again until the effect has fully
 * gone.
 */
#include "engine/view/button.h"
#include "engine/core/world.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"

namespace engine {
FIELDS(Button, target, operation, hoverColour_, pressedColour_, disabledColour_, duration_)
CALLABLE(Button, OnClick, OnPress, OnHover, OnDragOver, OnDragOut)
FIELDS(ButtonScale, target, hover, pressed, duration)
CALLABLE(ButtonScale, OnPress, OnHover)

static Ptr<Button> running;
Button* Button::current() { return running; }

GameObject& Button::build() {
    auto& o = gameObject();
    o.ensure<Collider>();
    bool hasLook = !o.children().empty();
    // A label alone is no look: the button still gets a background behind its word.
    for (auto c : o.components()) hasLook |= c->classType().viewPart & view_part::Widget && !dynamic_cast<Label*>(c);
    if (hasLook) return o;
    if (o.size == Vec2()) o.size = {170, 50};
    o.add<Sprite>().spriteName("button_steel");
    return o;
}

void Button::isEnabled(bool on) {
    Component::isEnabled(on);
    if (auto collider = get<Collider>()) collider->isEnabled(on);
    // Comes after the base call, so that state() asks isLive() with the new setting.
    state(on ? State::Normal : State::Disabled);
}
Widget* Button::face() const {
    for (auto c : gameObject().components()) { // its picture rather than its word
        if (c->classType().viewPart & view_part::Widget && !dynamic_cast<Label*>(c)) return static_cast<Widget*>(c);
    }
    return get<Widget>();
}
Colour Button::colourOf(State state) const {
    return state == State::Hover      ? hoverColour_
           : state == State::Pressed  ? pressedColour_
           : state == State::Disabled ? disabledColour_
                                      : Colour(1);
}
void Button::state(State state, bool immediately) {
    if (state == state_ && !immediately) return;
    auto face = this->face();
    // Taken only while no tint is on: else a pressed face at 0.72 would pass for the own colour
    // and darken again with each change.
    if (!isTinted_ && face) own_ = face->colour();
    state_ = state;
    // Starts from the tint now shown, so a change that is cut short goes on without a jump.
    from_ = shown_;
    progress_ = 0;
    isTinted_ = true;
    if (immediately || !isLive()) progress_ = 1;
    if (progress_ == 1) animate();
}
void Button::animate() {
    if (!isTinted_) return;
    // With a duration of 0.1, a frame of 0.016 seconds adds 0.16; a duration of 0 finishes at
    // once.
    progress_ = duration_ > 0 ? std::min(1.0f, progress_ + float(world().clock.realDelta) / duration_) : 1;
    shown_ = glm::mix(from_, colourOf(state_), progress_);
    if (auto face = this->face()) face->colour(Colour(Vec3(own_) * Vec3(shown_), own_.a * shown_.a));
    // Back at Normal the face has its own colour again, and a colour set from now on is kept. In
    // other states each run writes over it.
    if (progress_ == 1 && state_ == State::Normal) isTinted_ = false;
}
void Button::enable() {
    if (state_ == State::Disabled) state(State::Normal, true);
}
void Button::disable() {
    // Done at once, so that the button doesn't come back still looking pressed.
    if (state_ == State::Pressed || state_ == State::Hover) state(State::Normal, true);
}

void Button::OnPress(bool isPressed) {
    if (!isLive()) return;
    // With a finger nothing hovers after the release, so Hover needs the mouse.
    bool isOver = Pointer::scheme() == Pointer::Scheme::Mouse && Pointer::isHighlighted(gameObject());
    state(isPressed ? State::Pressed : isOver ? State::Hover : State::Normal);
}
void Button::OnHover(bool isOver) {
    if (isLive()) state(!isOver ? State::Normal : Pointer::isPressed(gameObject()) ? State::Pressed : State::Hover);
}
void Button::OnDragOver() {
    if (isLive() && Pointer::isPressed(gameObject())) state(State::Pressed);
}
void Button::OnDragOut() {
    if (isLive()) state(State::Normal);
}
void Button::OnClick() {
    // One tap at a time for all buttons: a click made from inside a callback is dropped, whichever
    // button it is on.
    if (!isLive() || running) return;
    running = this;
    try {
        if (target) target->call(operation);
    } catch (...) {
        world().report(target, operation, std::current_exception());
    }
    // Asked again because the target's operation may have destroyed this button, which empties the
    // pointer.
    if (running) onClick.run();
    running = nullptr;
}

// ---- the press effect
void ButtonScale::aim(Vec3 factor) {
    if (!isLive()) return;
    // Read only at rest: in the middle of a press the scale already holds the effect, and the
    // object would shrink for good.
    if (!isScaled_) own_ = object().localScale();
    isScaled_ = true;
    from_ = now_;
    to_ = factor;
    progress_ = 0;
}
void ButtonScale::animate() {
    if (!isScaled_) return;
    progress_ = duration > 0 ? std::min(1.0f, progress_ + float(world().clock.realDelta) / duration) : 1;
    // Fast at first, then slower: half the time covers 0.5 * 1.5 = 0.75 of the way.
    now_ = glm::mix(from_, to_, progress_ * (2 - progress_));
    object().localScale(own_ * now_);
    // Lets Bounds::ofWidgets() take the effect out again, so a list doesn't move at a touch.
    if (auto touch = object().get<Collider>()) touch->pressedScale = now_;
    if (progress_ == 1 && to_ == Vec3(1)) isScaled_ = false;
}
void ButtonScale::disable() {
    // Puts the own scale back at once rather than leaving the object half pressed.
    if (isScaled_) object().localScale(own_);
    if (auto touch = object().get<Collider>()) touch->pressedScale = Vec3(1);
    isScaled_ = false;
    now_ = Vec3(1);
}
}
