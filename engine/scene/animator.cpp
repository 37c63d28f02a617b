#include "engine/scene/animator.h"
#include "engine/scene/clip_player.h"

namespace engine {
FIELDS(Animator, speed_)
CALLABLE(Animator, trigger)

void Animator::speed(float s) {
    speed_ = s;
    if (auto player = get<ClipPlayer>(); player && player->current()) player->current()->speed = s;
}
void Animator::animate() {
    if (speed_ == 0) return;
    StateMachine::animate();
    speed(speed_); // also of a clip that has just begun
}
}
