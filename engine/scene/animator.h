#pragma once
// A state machine that moves an actor: each state plays a clip, triggers lead from state to state.
//
//     int gender = 1
//     any:   Wave > Wave
//     Idle:  play idle
//     Wave:  play wave; GoNext; FINISHED > Idle
//
// Whoever wants to know that a state was entered puts an action of its own into it (here GoNext) and finds it with
// actions<GoNext>().
#include "engine/scene/graph.h"

namespace engine {
class Animator : public StateMachine {
public:
    void trigger(std::string_view name) { send(name); }
    int32_t integer(std::string_view name) { return get<int32_t>(name); }
    void integer(std::string_view name, int32_t value) { set(name, value); }

    float speed() const { return speed_; }
    void speed(float s); // of its clips; at 0 it stands still, and triggers wait

    void animate() override;
    COMPONENT(Animator)

protected:
    bool isRunning() const override { return isLive() && speed_ != 0; }

private:
    float speed_ = 1;
};
}
