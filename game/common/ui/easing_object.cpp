/*
 * Drives a value along a curve by game time. Play() of a derived class stores the ends and calls
 * begin(); from then on update() turns the time passed into a part of the way, lets show() set the
 * value and calls procAct_. At the end isLast() decides between calling endAct_ and another round.
 */
#include "game/common/ui/easing_object.h"

namespace game {
FIELDS(TimedChange)
FIELDS(EasingObject)
FIELDS(MoveObject)
FIELDS(ColorChange)

void TimedChange::begin(float sec, Callback procAct, Callback endAct, float delay, Easing::TYPE easingType) {
    // Lets update() notice that a callback has started a new play.
    ++plays_;
    isMoving_ = true;
    isSkip_ = false;
    // A pause outlives a new play, so its start is reset too; otherwise Resume() would also add
    // the time paused before this play.
    startTime_ = pauseStartTime_ = world().clock.time;
    time_ = sec;
    delay_ = delay;
    easingType_ = easingType;
    procAct_ = std::move(procAct);
    endAct_ = std::move(endAct);
    Call(procAct_);
}
void TimedChange::Pause() {
    if (isPause_) return;
    isPause_ = true;
    pauseStartTime_ = world().clock.time;
}
void TimedChange::Resume() {
    if (!isPause_) return;
    isPause_ = false;
    // Shifts the start by the length of the pause: paused at 3 and resumed at 5, everything comes
    // 2 seconds later.
    startTime_ += world().clock.time - pauseStartTime_;
}
void TimedChange::update() {
    if (!isMoving_ || isPause_) return;
    auto& clock = world().clock;
    double begin = startTime_ + delay_;
    if (!isSkip_ && !clock.isDue(begin)) return;
    bool isDone = isSkip_ || clock.isDue(begin + time_);
    // With no time to take, isDone is already true here, so the division by zero isn't reached.
    show(isDone ? 1 : float(std::max(0.0, clock.time - begin) / time_));
    auto play = plays_;
    Call(procAct_);
    if (!isDone || !isMoving_ || play != plays_) return; // the callback stopped it, or plays something else
    if (isLast()) {
        // Cleared before the call, so that an end that plays again isn't stopped afterwards.
        isMoving_ = false;
        Call(endAct_);
    } else {
        startTime_ = clock.time;
    }
}

void EasingObject::Play(float from, float to, float sec, Callback procAct, Callback endAct, float delay,
                        Easing::TYPE easingType) {
    // now_ must be set before begin(), whose first procAct call may already read it.
    from_ = now_ = from;
    to_ = to;
    begin(sec, std::move(procAct), std::move(endAct), delay, easingType);
}
void MoveObject::Play(Vec3 from, Vec3 to, float sec, Callback procAct, Callback endAct, float delay,
                      Easing::TYPE easingType) {
    from_ = now_ = from;
    to_ = to;
    begin(sec, std::move(procAct), std::move(endAct), delay, easingType);
}

void ColorChange::Play(Colour from, Colour to, float sec, CHANGE_STYLE style, int32_t count, Callback procAct,
                       Callback endAct, float delay, Easing::TYPE easingType) {
    from_ = now_ = from;
    to_ = to;
    style_ = style;
    count_ = count;
    nowCount_ = 0;
    begin(sec, std::move(procAct), std::move(endAct), delay, easingType);
}
void ColorChange::show(float t) {
    if (style_ == CHANGE_STYLE::ONE) {
        now_ = between(from_, to_, t);
        return;
    }
    isSkip_ = false; // a skip ends this time only
    // A quarter of the time is halfway there, three quarters halfway back.
    now_ = t < 0.5f ? between(from_, to_, t * 2) : between(to_, from_, t * 2 - 1);
}
bool ColorChange::isLast() {
    ++nowCount_;
    // A count of 0 never gets here, so the rounds go on.
    if (count_ && nowCount_ >= count_) return true;
    // The value to rest on during the next delay, set exactly because exponential curves end just
    // short.
    now_ = style_ == CHANGE_STYLE::ONE ? to_ : from_;
    return false;
}
}
