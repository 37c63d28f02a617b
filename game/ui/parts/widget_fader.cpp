/*
 * Fades a widget by setting its alpha each frame, and slides a window between two local places. A
 * fade is started once and then carried by update() until its callback; a slide ends in a
 * completion method that records the state, and the contents' colliders stay off while it moves.
 */
#include "game/ui/parts/widget_fader.h"
#include "engine/core/world.h"
#include "engine/scene/motion.h"
#include "engine/view/collider.h"
#include "engine/view/widget.h"

namespace game {
FIELDS(WidgetFader, duration, color)
FIELDS(MoveWindowComponent, closepositionadjust, closeposition, openposition, contentscolliderlist)
CALLABLE(MoveWindowComponent, tglWindow, openWindow, closeWindow, setContentsCollider, onOpenComplete, onCloseComplete)

// ---- fading
void WidgetFader::setup() {
    if (fadeWidget) return;
    fadeWidget = get<Widget>();
    if (!fadeWidget) return;
    // The alpha kept in color is a mark for isFaded(), not what is drawn; 0 means nothing is
    // covered yet.
    color = Colour(Vec3(fadeWidget->colour()), 0);
    isFadeIn = true;
}
void WidgetFader::setColor(Colour col) {
    setup();
    color = col;
    if (fadeWidget) fadeWidget->colour(col);
}
bool WidgetFader::isFaded() {
    if (color.a >= 0.01f) return true;
    color.a = 0;
    isFading = false;
    return false;
}
void WidgetFader::FadeStart(Colour col, float dur, bool isIn, Callback callback, bool noSetColor) {
    setup();
    finishedCallback = std::move(callback);
    if (isFading || !fadeWidget) return;
    if (!noSetColor) color = col;
    duration = dur;
    isFadeIn = isIn;
    // Already at its end, so the callback runs at once, inside this call.
    if (fadeWidget->alpha() == (isIn ? 0 : 1)) {
        if (finishedCallback) finishedCallback();
        return;
    }
    fadeWidget->colour(color);
    color.a = 1;
    offsetTime = 0;
    durTime = dur;
    isFading = true;
}
void WidgetFader::update() { updateColor(float(world().clock.delta)); }
void WidgetFader::updateColor(float deltaTime) {
    offsetTime += deltaTime;
    if (!isFading || !fadeWidget) return;
    // After 0.125 of 0.5 seconds part is 0.25, so fading in draws alpha 0.75. A zero duration
    // never reaches the division.
    float part = offsetTime > durTime ? 1 : offsetTime > 0 ? offsetTime / durTime : 0;
    fadeWidget->colour(Colour(Vec3(color), isFadeIn ? 1 - part : part));
    if (part < 1) return;
    // Cleared before the callback, or a FadeStart from there would only swap callbacks.
    isFading = false;
    if (finishedCallback) finishedCallback();
}

// ---- sliding
void MoveWindowComponent::wake() {
    setContentsCollider(false);
    if (closepositionadjust) closeposition = gameObject().localPosition();
}
void MoveWindowComponent::slide(Vec3 to, const char* whenThere) {
    // The completion method is passed by name as text, so a rename must be made there too.
    Motion::moveTo(gameObject(), {{"position", to}, {"islocal", true}, {"time", 1}, {"oncomplete", whenThere}});
}
void MoveWindowComponent::openWindow() { slide(openposition, "onOpenComplete"); }
void MoveWindowComponent::closeWindow() {
    setContentsCollider(false);
    slide(closeposition, "onCloseComplete");
}
void MoveWindowComponent::onOpenComplete() {
    setContentsCollider(true);
    flgopen = true;
}
void MoveWindowComponent::setContentsCollider(bool flg) {
    for (size_t i = 0; i < contentscolliderlist.size(); ++i) {
        if (auto collider = contentscolliderlist[i].get<Collider>()) collider->isEnabled(flg);
    }
}
}
