/*
 * Turns pointer events into colour tweens on the children of a target object, and a tap into a
 * call on another component followed by callbacks. The base class keeps the resting colour and
 * does the tinting; the button puts its own isEnabled() test in front and hands the event on. The
 * resting colour must exist before it is read, so init() runs on waking and again, without effect,
 * from the paths that need it.
 */
#include "game/ui/parts/ui_message_button.h"
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/pointer.h"
#include "engine/view/widget.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(UIMessageButtonColor, tweenTarget, normalColor, hover, pressed, duration)
CALLABLE(UIMessageButtonColor, OnHover, OnPress, OnDragOver, OnDragOut, OnSelect)
FIELDS(UIMessageButton, disabledColor, dragHighlight, target, operation)
CALLABLE(UIMessageButton, OnClick)
FIELDS(UIButtonObjectComponent, col, buttonsprite, textlabel)
CALLABLE(UIButtonObjectComponent, setActive)

using Scheme = Pointer::Scheme;
static Ptr<UIMessageButton> running;
UIMessageButton* UIMessageButton::current() { return running; }

void UIMessageButtonColor::init() {
    // Runs once, so a later call cannot overwrite a colour given through defaultColor(colour).
    if (std::exchange(mStarted, true)) return;
    if (!tweenTarget) tweenTarget = &gameObject();
    mColor = normalColor;
}
void UIMessageButtonColor::tint(Colour colour, float seconds) {
    init();
    if (!tweenTarget) return;
    for (auto child : tweenTarget->children()) tintTo(*child, colour, seconds);
}
void UIMessageButtonColor::OnHover(bool isOver) {
    if (Component::isEnabled()) tint(isOver ? hover : defaultColor(), duration);
}
void UIMessageButtonColor::OnPress(bool isPressed) {
    if (!Component::isEnabled() || !Pointer::isReporting()) return;
    // A controller still rests on the button after a release, so the colour goes back to hover; in
    // the other schemes it goes to the resting colour.
    bool isHovered =
        Pointer::scheme() == Scheme::Controller && Pointer::current().below.get() == &gameObject() && !isPressed;
    tint(isPressed ? pressed : isHovered ? hover : defaultColor(), duration);
}
void UIMessageButtonColor::OnDragOver() {
    if (Component::isEnabled()) tint(pressed, duration);
}
void UIMessageButtonColor::OnDragOut() {
    if (Component::isEnabled()) tint(defaultColor(), duration);
}
void UIMessageButtonColor::OnSelect(bool isSelected) {
    // Losing the selection clears the highlight in any scheme; gaining it shows only with a
    // controller.
    if (!isSelected || Pointer::scheme() == Scheme::Controller) OnHover(isSelected);
}
void UIMessageButtonColor::enable() {
    if (mStarted) OnHover(Pointer::isHighlighted(gameObject()));
    if (!Pointer::isReporting()) return;
    // The press is asked for first, since a pressed object can also be the one below the pointer
    // and would then show as hover.
    if (Pointer::current().pressed.get() == &gameObject())
        OnPress(true);
    else if (Pointer::current().below.get() == &gameObject())
        OnHover(true);
}
void UIMessageButtonColor::disable() {
    if (mStarted) tint(mColor, 0);
}

GameObject& UIMessageButton::build() {
    gameObject().ensure<Collider>();
    return gameObject();
}
bool UIMessageButton::isEnabled() const {
    auto collider = get<Collider>();
    return Component::isEnabled() && collider && collider->isEnabled();
}
void UIMessageButton::isEnabled(bool on) {
    if (auto collider = get<Collider>())
        collider->isEnabled(on);
    else
        Component::isEnabled(on);
    UpdateColor(on, false);
}
void UIMessageButton::UpdateColor(bool shouldBeEnabled, bool immediate) {
    tint(shouldBeEnabled ? defaultColor() : disabledColor, immediate ? 0 : duration);
}
void UIMessageButton::Fadeout(float seconds) {
    init();
    if (!tweenTarget) return;
    for (auto child : tweenTarget->children()) AlphaTween::begin(*child, seconds, 0);
}
void UIMessageButton::OnHover(bool isOver) {
    if (isEnabled()) UIMessageButtonColor::OnHover(isOver);
}
void UIMessageButton::OnPress(bool isPressed) {
    if (isEnabled()) UIMessageButtonColor::OnPress(isPressed);
}
void UIMessageButton::OnDragOver() {
    // Without dragHighlight only a drag that began on this button colours it, not one passing over
    // from elsewhere.
    if (isEnabled() && (dragHighlight || Pointer::current().pressed.get() == &gameObject()))
        UIMessageButtonColor::OnDragOver();
}
void UIMessageButton::OnDragOut() {
    if (isEnabled() && (dragHighlight || Pointer::current().pressed.get() == &gameObject()))
        UIMessageButtonColor::OnDragOut();
}
void UIMessageButton::OnSelect(bool isSelected) {
    if (isEnabled()) UIMessageButtonColor::OnSelect(isSelected);
}
void UIMessageButton::OnClick() {
    if (!isEnabled()) return;
    running = this;
    try {
        // What the target throws is reported here and goes no further, so the callbacks below
        // still run, with current() still naming this button.
        if (target) target->call(operation);
    } catch (...) {
        world().report(target, operation, std::current_exception());
    }
    onClick.run();
    running = nullptr;
}
void UIMessageButton::enable() {
    if (!isEnabled()) return UpdateColor(false, true);
    if (!mStarted) return;
    // A colour set through defaultColor(colour) lasts only until the next enabling, which goes
    // back to normalColor.
    mColor = normalColor;
    switch (Pointer::scheme()) {
    case Scheme::Controller: return OnHover(Pointer::selected() == &gameObject());
    case Scheme::Mouse: return OnHover(Pointer::isHighlighted(gameObject()));
    case Scheme::Touch: return UpdateColor(true, false);
    }
}

void UIButtonObjectComponent::setActive(bool flg) {
    if (col) col->isEnabled(flg);
    for (auto part : {buttonsprite.get(), textlabel.get()}) {
        // The colour is replaced whole, alpha included; a part that is missing or no widget is
        // passed over.
        if (auto widget = dynamic_cast<Widget*>(part)) widget->colour(flg ? Colour(1) : Colour(0.5f, 0.5f, 0.5f, 1));
    }
}
}
