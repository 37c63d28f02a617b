#pragma once
// Tweens: one value of an object moves to another over time.
//
//     AlphaTween::begin(window, 0.2f, 1).ease = Ease::OutQuad;
//
// There is one tween of a kind on an object. begin() adds it or re-aims the one that is there: it starts from the
// present value and runs once; its ease, curve and what it tells at its end stay as they were. With no time to take,
// the end value stands when begin() returns. The end is always told, at the next step at the earliest: first
// `onFinished`, then `message` to the receiver. Either may begin the next tween, also this one.
//
// isEnabled(false) stops a tween without telling its end. On a hidden object it stands still. One that a layout
// describes plays when it is first shown, unless it has no way to go.
#include "engine/core/event_list.h"

namespace engine {

class Tween : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    enum class Style : int32_t { Once, Loop, PingPong };

    float duration = 1, delay = 0; // seconds
    Style style = Style::Once;
    Ease ease = Ease::Linear;
    Curve curve; // on top of the ease; none when empty
    bool ignoresTimeScale = true, playsAutomatically = true;
    EventList onFinished; // only Once has an end
    Ptr<GameObject> receiver;
    std::string message; // an operation of the receiver

    // The object's tween of this kind, at its start, once and forwards. For the begin() of further kinds.
    template<class T> static T& start(GameObject& object, float duration) {
        auto& tween = object.ensure<T>();
        tween.startAnew(duration);
        return tween;
    }

    float factor() const { return factor_; } // how far it is, from 0 to 1
    void factor(float f) { factor_ = std::clamp(f, 0.0f, 1.0f); }
    bool isForward() const { return isForward_; }
    void play(bool forward = true); // goes on from where it is
    void reset();                   // to where its direction starts, with its delay; doesn't start or stop it
    void sample(float factor);      // shows the value there and changes nothing else
    void adopt(const Tween& other); // its progress and direction, when both have the same style and duration

    void wake() override;
    void enable() override;
    void animate() override;
    COMPONENT(Tween)

protected:
    virtual void apply(float) {} // with the eased factor, which may overshoot
    virtual bool hasWay() const { return true; }
    void showEnd() { sample(factor_ = 1); } // at once, and not again at the next step

private:
    void startAnew(float duration);
    void step(float seconds);
    float factor_ = 0;
    double waited_ = 0;
    uint64_t since_ = 0; // the frame in which it began: time counts from the next one
    bool isForward_ = true, wasBegun_ = false;
};

template<class Self, class Value> class ValueTween : public Tween {
public:
    Value from{}, to{}; // `to` tells where a running one is heading
    virtual Value value() const = 0;
    virtual void value(Value v) = 0;

    static Self& begin(GameObject& object, float duration, Value target) {
        auto& tween = start<Self>(object, duration);
        tween.aim(target);
        return tween;
    }

protected:
    void aim(Value target) {
        from = value();
        to = target;
        if (duration <= 0) showEnd();
    }
    void apply(float factor) override { value(from + (to - from) * factor); }
    bool hasWay() const override { return from != to; }
};

// The alpha of the widget or panel on an object, whichever was added first; 0 and no change without one.
float alphaOf(const GameObject& object);
void alphaOf(const GameObject& object, float alpha);

class AlphaTween : public ValueTween<AlphaTween, float> {
public:
    AlphaTween() { from = to = 1; }
    float value() const override { return alphaOf(gameObject()); }
    void value(float alpha) override { alphaOf(gameObject(), alpha); }
    COMPONENT(AlphaTween)
};
class ColourTween : public ValueTween<ColourTween, Colour> { // with its alpha
public:
    ColourTween() { from = to = Colour(1); }
    Colour value() const override;
    void value(Colour colour) override;
    COMPONENT(ColourTween)
};

class PositionTween : public ValueTween<PositionTween, Vec3> {
public:
    bool isInWorldSpace = false;
    static PositionTween& begin(GameObject& object, float duration, Vec3 target, bool isInWorldSpace = false);
    Vec3 value() const override;
    void value(Vec3 position) override;
    COMPONENT(PositionTween)
};
class ScaleTween : public ValueTween<ScaleTween, Vec3> {
public:
    ScaleTween() { from = to = Vec3(1); }
    Vec3 value() const override { return gameObject().localScale(); }
    void value(Vec3 scale) override { gameObject().localScale(scale); }
    COMPONENT(ScaleTween)
};
class RotationTween : public ValueTween<RotationTween, Vec3> { // angles in degrees
public:
    static RotationTween& begin(GameObject& object, float duration, Vec3 degrees); // the short way round
    Vec3 value() const override { return gameObject().localEulerAngles(); }
    void value(Vec3 degrees) override { gameObject().localEulerAngles(degrees); }
    COMPONENT(RotationTween)
};
}
