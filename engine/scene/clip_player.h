#pragma once
// Plays clips on its object and what lies below it, one at a time.
//
// There are two kinds because callers tell them apart: they look for one, then for the other. They do the same.
//
// A clip's state stays in the player's hands: its time, speed and wrap mode may be changed at any moment, also by
// callers that step it themselves with speed 0. It counts as playing until it has ended or was stopped. One that plays
// once shows its last pose and stands at its start again. While the object is hidden, time stands still.
#include "engine/core/object.h"
#include "engine/scene/clip.h"

namespace engine {
class ClipPlayer : public Component {
public:
    static constexpr bool plainPart = true, animated = true;

    struct State {
        std::string name;
        Ptr<Clip> clip;
        float time = 0, speed = 1;             // seconds; a negative speed starts at the end
        WrapMode wrapMode = WrapMode::Default; // instead of the clip's own
        bool isPlaying = false;

        float length() const { return clip ? clip->length : 0; }
        float part() const { return length() > 0 ? time / length() : 0; } // of its length, 0 to 1
        void part(float p) { time = p * length(); }
        WrapMode actualWrapMode() const;
        bool isLooping() const { return actualWrapMode() == WrapMode::Loop || actualWrapMode() == WrapMode::PingPong; }
    };

    // The default clip without a name. False, and nothing changes, when there is none. One that is playing goes on;
    // one that stands at its end starts anew.
    bool play(std::string_view name = {});
    void stop(); // back to the start; the pose stays
    void stop(std::string_view name);
    bool isPlaying() const;
    bool isPlaying(std::string_view name) const;
    void sample(); // shows the pose of what plays, now

    State* state(std::string_view name); // nothing when there is none; good until it is removed
    State* current();                    // what plays, or played last
    const std::vector<std::unique_ptr<State>>& states() const { return states_; }
    Clip* clip() const; // the default one: the one that the layout names, else the first
    void clip(Ptr<Clip> clip);
    void addClip(Ptr<Clip> clip, std::string name = {}); // instead of one of that name

    bool playsAutomatically = true; // the clip that the layout or code named as the default, whenever it is shown

    void copied(const Component& original) override;
    void enable() override;
    void animate() override;
    COMPONENT(ClipPlayer)

private:
    struct Target { // what a track changes
        const Clip::Track* track;
        Ptr<GameObject> object;
        Ptr<Component> component;
        const Field* field;
    };
    void bind();
    void pose(float time);
    void show(const Target& target, float time);
    std::vector<Clip::Mark> advance(State& state, float seconds); // gives the marks that came by
    std::vector<std::unique_ptr<State>> states_;
    std::string clip_; // the default one
    State* current_ = nullptr;
    uint64_t since_ = 0; // the frame in which it began: time counts from the next one
    Ptr<Clip> bound_;
    std::vector<Target> targets_; // of the bound clip
};

class SimpleClipPlayer : public ClipPlayer {
public:
    COMPONENT(SimpleClipPlayer)
};
}
