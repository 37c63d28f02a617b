/*
 * Drives events along one time line. animate() adds the frame's time while it plays and time()
 * jumps; forwards both reach goTo(), which walks the events by `at` and moves their stages from
 * Before over Within to Over. stop() and a jump backwards walk them in reverse and set Before
 * again. The stage decides which calls an event still gets, and it is set before the event is
 * told, because the event may call back into the timeline.
 */
#include "engine/scene/timeline.h"
#include "engine/core/world.h"
#include <algorithm>

namespace engine {
FIELDS(TimelineTrack, path)
FIELDS(TimelineEvent, at, length)
FIELDS(Timeline, duration_, speed)

GameObject* TimelineTrack::target() const { return target_ ? target_.get() : world().findObject(path); }
void TimelineTrack::target(GameObject* object) { target_ = object; }
GameObject* TimelineEvent::target() const {
    auto track = this->track();
    return track ? track->target() : nullptr;
}

std::vector<TimelineEvent*> Timeline::events() const {
    auto events = gameObject().allBelow<TimelineEvent>();
    std::ranges::stable_sort(events, {}, &TimelineEvent::at);
    return events;
}
float Timeline::duration() const {
    float last = 0;
    if (duration_ > 0) return duration_;
    for (auto event : gameObject().allBelow<TimelineEvent>()) last = std::max(last, event->at + event->length);
    return last;
}

void Timeline::play() {
    if (isPlaying_) return;
    if (isComplete_) time(0);
    // Read after the rewind above: one that starts anew stands at 0 and tells no event to resume.
    bool isResumed = time_ > 0;
    isPlaying_ = true;
    since_ = world().clock.frame;
    if (!isResumed) return;
    for (auto event : events()) {
        if (event->stage_ == TimelineEvent::Stage::Within) tell(*event, &TimelineEvent::resume, "resume");
    }
}
void Timeline::pause() {
    if (!std::exchange(isPlaying_, false)) return;
    for (auto event : events()) {
        if (event->stage_ == TimelineEvent::Stage::Within) tell(*event, &TimelineEvent::pause, "pause");
    }
}
void Timeline::stop() {
    isPlaying_ = isComplete_ = false;
    time_ = 0;
    auto events = this->events();
    for (auto event = events.rbegin(); event != events.rend(); ++event) {
        if (std::exchange((*event)->stage_, TimelineEvent::Stage::Before) != TimelineEvent::Stage::Before)
            tell(**event, &TimelineEvent::stop, "stop");
    }
}
void Timeline::time(float seconds) {
    isComplete_ = false;
    if (seconds >= time_) return goTo(seconds);
    time_ = std::max(seconds, 0.0f);
    auto events = this->events();
    for (auto event = events.rbegin(); event != events.rend(); ++event) {
        auto& e = **event;
        // An event exactly at the new time is undone too, so that it fires again from there.
        if (e.at < time_ || e.stage_ == TimelineEvent::Stage::Before) continue;
        e.stage_ = TimelineEvent::Stage::Before;
        tell(e, &TimelineEvent::undo, "undo");
    }
}

void Timeline::tell(TimelineEvent& event, void (TimelineEvent::*what)(), const char* name) {
    if (!event.target()) return;
    try {
        (event.*what)();
    } catch (...) { // one event that fails stops no cut-scene
        world().report(&event, name, std::current_exception());
    }
}
void Timeline::goTo(float seconds) {
    using Stage = TimelineEvent::Stage;
    // A jump on a paused timeline begins with isPlaying_ false, which must not look like an event
    // that paused it.
    bool wasPlaying = isPlaying_;
    for (auto event : events()) {
        if (event->stage_ == Stage::Over || event->at > seconds) continue;
        if (event->stage_ == Stage::Before) {
            // The stage stays Before, so the event can still fire late, once its track is shown.
            if (auto track = event->track(); track && !track->gameObject().isActive()) continue;
            event->stage_ = Stage::Within;
            tell(*event, &TimelineEvent::fire, "fire");
            if (wasPlaying && !isPlaying_) { // it paused or stopped the timeline: what comes later waits
                // After a pause, time stands at the event, say 0.2 and not the 0.25 of the frame.
                // After stop() the stage is Before, and the 0 that it set stays.
                if (event->stage_ == Stage::Within) time_ = std::max(time_, event->at);
                return;
            }
        }
        float running = seconds - event->at;
        bool isOver = running >= event->length - 1e-5f; // sums of frames are a little short of round times
        if (event->length > 0 && event->target()) {
            try {
                event->process(std::min(running, event->length));
            } catch (...) {
                world().report(event, "process", std::current_exception());
            }
        }
        // fire() or process() may have called stop(), which set Before; that must not turn into
        // Over.
        if (!isOver || event->stage_ != Stage::Within) continue;
        event->stage_ = Stage::Over;
        if (event->length > 0) tell(*event, &TimelineEvent::end, "end");
    }
    time_ = seconds;
}
void Timeline::animate() {
    auto& clock = world().clock;
    if (!isPlaying_ || since_ == clock.frame) return;
    float end = duration(), next = time_ + float(clock.delta) * speed;
    goTo(std::min(next, end));
    // With an end of 0.45 that an event moves to 0.8, a next of 0.5 is cut to 0.45 here and the
    // timeline plays on in the next frame.
    if (!isPlaying_ || next < std::max(end, duration())) return; // an event may have made it longer
    isPlaying_ = false;
    isComplete_ = true;
    onFinished.run();
}
}
