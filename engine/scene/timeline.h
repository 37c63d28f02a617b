#pragma once
// Cut-scenes: a timeline has tracks, each bound to one object, with events that act on it at their time.
//
//     sequence Timeline off
//       actor TimelineTrack path=/BattleActors/Actor1
//         PlayAnimationEvent at=0.5 length=1.2 clip=attack_a
//
// Events are components of the objects below a track. Those of a track without an object are skipped. While the
// timeline or its object is hidden, time stands still.
#include "engine/core/event_list.h"

namespace engine {
class Timeline;

class TimelineTrack : public Component { // nothing on it begins while it is hidden
public:
    static constexpr bool plainPart = true;
    std::string path; // of the object it is bound to, from a scene's root
    GameObject* target() const;
    void target(GameObject* object); // instead of what the path says; nothing: the path's again
    Timeline* timeline() const { return gameObject().getAbove<Timeline>(); }
    COMPONENT(TimelineTrack)

private:
    Ptr<GameObject> target_;
};

class TimelineEvent : public Component {
public:
    float at = 0, length = 0; // seconds; an event may set its length when it fires

    virtual void fire() {}
    virtual void process(float) {} // each frame within its length, and once at its end: seconds since it fired
    virtual void end() {}          // when its length is over, if it has one
    virtual void stop() {}         // the timeline was stopped, after it had fired
    virtual void undo() {}         // the timeline went back before it
    virtual void pause() {}        // within its length
    virtual void resume() {}

    TimelineTrack* track() const { return gameObject().getAbove<TimelineTrack>(); }
    Timeline* timeline() const { return gameObject().getAbove<Timeline>(); }
    GameObject* target() const; // the track's object
    COMPONENT(TimelineEvent)

private:
    friend class Timeline;
    enum class Stage : uint8_t { Before, Within, Over } stage_ = Stage::Before;
};

class Timeline : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    void play(); // from where it is; one that is through starts anew
    void pause();
    void stop(); // back to the start, without telling an end; the last event hears it first
    // Jumps: forwards everything on the way happens at once, backwards it is undone, the last first.
    void time(float seconds);
    float time() const { return time_; }
    float duration() const; // what the layout says, else until the last event is over
    bool isPlaying() const { return isPlaying_; }
    bool isComplete() const { return isComplete_; }
    float speed = 1;
    EventList onFinished;

    std::vector<TimelineTrack*> tracks() const { return gameObject().allBelow<TimelineTrack>(); }
    std::vector<TimelineEvent*> events() const; // by time

    void animate() override;
    COMPONENT(Timeline)

private:
    void goTo(float seconds);
    void tell(TimelineEvent& event, void (TimelineEvent::*what)(), const char* name);
    float duration_ = 0, time_ = 0;
    uint64_t since_ = 0; // the frame in which it was started: time counts from the next one
    bool isPlaying_ = false, isComplete_ = false;
};
}
