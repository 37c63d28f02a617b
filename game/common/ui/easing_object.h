#pragma once
// Numbers, places and colours that change over time. They touch nothing themselves: `procAct` is called with each new
// value and applies it.
//
//     fader.Play(1, 0, 0.3f, [this] { panel->alpha(fader->Now()); }, whenGone);
//
// All count game time and stand still while their object is hidden. Play() calls `procAct` once at once, replaces what
// runs and doesn't tell the old end. Callbacks may play again, stop or destroy.
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/easing.h"

namespace game {
class TimedChange : public BaseMonoBehaviour {
public:
    bool IsMoving() const { return isMoving_; }
    bool IsPause() const { return isPause_; }
    void Pause();
    void Resume(); // goes on where it was, with what was left of the delay
    void SetPause(bool isPause) { isPause ? Pause() : Resume(); }
    void Stop() { isMoving_ = false; }
    void Skip() { isSkip_ = true; } // to the end, at the next step

    void update() override;
    COMPONENT(TimedChange)

protected:
    void begin(float sec, Callback procAct, Callback endAct, float delay, Easing::TYPE easingType);
    virtual void show(float) {}            // takes on the value at this part of the way, 0 to 1
    virtual bool isLast() { return true; } // the way is done: nothing follows
    template<class V> V between(V from, V to, float t) const { return Easing::Func(from, to, t, easingType_); }
    bool isSkip_ = false;

private:
    bool isMoving_ = false, isPause_ = false;
    double startTime_ = 0, pauseStartTime_ = 0;
    float time_ = 0, delay_ = 0;
    Callback procAct_, endAct_;
    Easing::TYPE easingType_ = Easing::TYPE::LINER;
    uint32_t plays_ = 0;
};

class EasingObject : public TimedChange {
public:
    void Play(float from, float to, float sec, Callback procAct = {}, Callback endAct = {}, float delay = 0,
              Easing::TYPE easingType = Easing::TYPE::LINER);
    void Play(float sec, Callback procAct = {}, Callback endAct = {}, float delay = 0,
              Easing::TYPE easingType = Easing::TYPE::LINER) { // from 0 to 1
        Play(0, 1, sec, std::move(procAct), std::move(endAct), delay, easingType);
    }
    float Now() const { return now_; }
    COMPONENT(EasingObject)

private:
    void show(float t) override { now_ = between(from_, to_, t); }
    float from_ = 0, to_ = 0, now_ = 0;
};

class MoveObject : public TimedChange {
public:
    void Play(Vec3 from, Vec3 to, float sec, Callback procAct = {}, Callback endAct = {}, float delay = 0,
              Easing::TYPE easingType = Easing::TYPE::LINER);
    Vec3 Now() const { return now_; }
    COMPONENT(MoveObject)

private:
    void show(float t) override { now_ = between(from_, to_, t); }
    Vec3 from_{}, to_{}, now_{};
};

class ColorChange : public TimedChange {
public:
    enum class CHANGE_STYLE : int32_t { ONE, PINGPONG }; // PINGPONG goes there and back within the time
    // `count` times, 0: until Stop(). The delay comes before each of them.
    void Play(Colour from, Colour to, float sec, CHANGE_STYLE style = CHANGE_STYLE::ONE, int32_t count = 1,
              Callback procAct = {}, Callback endAct = {}, float delay = 0,
              Easing::TYPE easingType = Easing::TYPE::LINER);
    Colour GetColor() const { return now_; }
    void SetColor(Colour color) { now_ = color; }
    COMPONENT(ColorChange)

private:
    void show(float t) override;
    bool isLast() override;
    Colour from_{}, to_{}, now_{};
    CHANGE_STYLE style_ = CHANGE_STYLE::ONE;
    int32_t count_ = 0, nowCount_ = 0;
};
}
