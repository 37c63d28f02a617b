/*
 * Moves a factor between 0 and 1 with the time of the frames and shows it as a value. animate()
 * first uses up the delay, step() moves the factor and handles the ends, and sample() sends it
 * through the ease, then the curve, to the kind's apply(). begin() passes through startAnew()
 * before it aims, so the delay and style of an earlier run are gone when the new one starts.
 * since_ holds the frame of the start, which animate() leaves out.
 */
#include "engine/scene/tween.h"
#include "engine/core/world.h"
#include "engine/view/panel.h"
#include <cmath>

namespace engine {
FIELDS(Tween, duration, delay, style, ease, curve, ignoresTimeScale, playsAutomatically, receiver, message)
FIELDS(AlphaTween, from, to)
FIELDS(ColourTween, from, to)
FIELDS(PositionTween, from, to, isInWorldSpace)
FIELDS(ScaleTween, from, to)
FIELDS(RotationTween, from, to)

void Tween::startAnew(float seconds) {
    duration = seconds;
    delay = 0;
    style = Style::Once;
    isForward_ = wasBegun_ = true;
    reset();
    isEnabled(true);
}
void Tween::reset() {
    factor_ = isForward_ ? 0 : 1;
    waited_ = 0;
    since_ = world().clock.frame;
}
void Tween::play(bool forward) {
    isForward_ = forward;
    wasBegun_ = true;
    if (!isEnabled()) since_ = world().clock.frame;
    isEnabled(true);
}
void Tween::wake() {
    // Only for tweens that no code has begun: startAnew() and play() set wasBegun_, which
    // overrules both conditions.
    if (!wasBegun_ && (!playsAutomatically || !hasWay())) isEnabled(false);
}
void Tween::enable() { since_ = world().clock.frame; }
void Tween::sample(float factor) {
    float f = eased(ease, factor);
    apply(curve.isEmpty() ? f : curve.at(f));
}
void Tween::adopt(const Tween& other) {
    // With another style or duration the same factor would stand for another moment.
    if (style != other.style || duration != other.duration) return;
    factor_ = other.factor_;
    isForward_ = other.isForward_;
}

void Tween::animate() {
    auto& clock = world().clock;
    if (since_ == clock.frame) return;
    double seconds = ignoresTimeScale ? clock.realDelta : clock.delta;
    if (waited_ < delay) {
        waited_ += seconds;
        // Only the part of the frame beyond the delay counts: with 0.15 to wait and steps of 0.1,
        // the second step moves by 0.05 seconds.
        seconds = waited_ - delay;
        if (seconds < 0) return;
    }
    step(float(seconds));
}
void Tween::step(float seconds) {
    bool isShown = duration <= 0 && factor_ == (isForward_ ? 1 : 0); // begin() did; somebody may have changed it since
    float way = duration > 0 ? seconds / duration : 1;
    factor_ += isForward_ ? way : -way;
    constexpr float Short = 1e-5f; // sums of frames are a little short of round times
    bool isOver = isForward_ ? factor_ >= 1 - Short : factor_ <= Short;
    if (!isOver) return sample(factor_);
    if (style == Style::Loop) {
        // 1.25 becomes 0.25, and backwards -0.25 becomes 0.75.
        factor_ -= std::floor(factor_);
    } else if (style == Style::PingPong) {
        // Forwards, 1.25 lies 0.25 beyond the end, so it shows 0.75 and runs back from there.
        float beyond = std::fmod(isForward_ ? factor_ - 1 : -factor_, 1.0f);
        factor_ = isForward_ ? 1 - beyond : beyond;
        isForward_ = !isForward_;
    } else {
        factor_ = isForward_ ? 1 : 0;
    }
    if (!isShown) sample(factor_);
    if (style != Style::Once) return;
    // Before the callbacks, so that one of them can begin this tween again without its being
    // switched off afterwards.
    isEnabled(false);
    auto tell = message; // a callback may change both
    auto to = receiver;
    onFinished.run();
    if (to && !tell.empty()) to->send(tell);
}

// ---- the kinds
static Component* firstVisible(const GameObject& o) {
    for (auto c : o.components()) {
        if (c->classType().viewPart & (view_part::Widget | view_part::Panel)) return c;
    }
    return nullptr;
}
float alphaOf(const GameObject& object) {
    auto c = firstVisible(object);
    if (auto panel = dynamic_cast<Panel*>(c)) return panel->alpha();
    // firstVisible() gives a widget or a panel, and the panel is ruled out above.
    return c ? static_cast<Widget*>(c)->alpha() : 0;
}
void alphaOf(const GameObject& object, float alpha) {
    auto c = firstVisible(object);
    if (auto panel = dynamic_cast<Panel*>(c))
        panel->alpha(alpha);
    else if (c)
        static_cast<Widget*>(c)->alpha(alpha);
}
Colour ColourTween::value() const {
    auto widget = gameObject().get<Widget>();
    return widget ? widget->colour() : Colour(0, 0, 0, 1);
}
void ColourTween::value(Colour colour) {
    if (auto widget = gameObject().get<Widget>()) widget->colour(colour);
}

PositionTween& PositionTween::begin(GameObject& object, float duration, Vec3 target, bool isInWorldSpace) {
    auto& tween = start<PositionTween>(object, duration);
    // Before aim(), which reads the present value in this space.
    tween.isInWorldSpace = isInWorldSpace;
    tween.aim(target);
    return tween;
}
Vec3 PositionTween::value() const { return isInWorldSpace ? gameObject().position() : gameObject().localPosition(); }
void PositionTween::value(Vec3 position) {
    isInWorldSpace ? gameObject().position(position) : gameObject().localPosition(position);
}
RotationTween& RotationTween::begin(GameObject& object, float duration, Vec3 degrees) {
    auto& tween = start<RotationTween>(object, duration);
    tween.aim(degrees);
    // Shifts the start by whole turns to within 180 degrees of the target: from 350 to 30 it
    // becomes -10, and the way is 40 instead of -320.
    for (int32_t i = 0; i < 3; ++i) tween.from[i] = degrees[i] + std::remainder(tween.from[i] - degrees[i], 360.0f);
    return tween;
}
}
