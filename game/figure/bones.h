#pragma once
// Bones that find their own pose, so that clips only say what matters. They move in their parent's plane, in game time.
#include "engine/core/object.h"

namespace game {
using namespace engine;

// The upper half of a leg. It bends the knee forwards so that the sole stays where `foot` is, turned like it, however
// the hips move.
class BentLimb : public Component {
public:
    static constexpr bool plainPart = true;
    Ptr<GameObject> shin, sole, foot;
    void lateUpdate() override;
    COMPONENT(BentLimb)
};

// Hair and cloth: swings after what it hangs on, and in the wind. At rest it points down its parent, or the more to the
// ground the heavier it is.
class LooseBone : public Component {
public:
    static constexpr bool plainPart = true;
    float length = 0.4f, stiffness = 60, damping = 7, limit = 50; // degrees to either side
    float wind = 2;                                               // degrees
    float gravity = 0;                                            // 0 to 1
    void enable() override { isNew_ = true; }
    void lateUpdate() override;
    COMPONENT(LooseBone)

private:
    Vec3 end_{}, speed_{}; // of its lower end, in the world
    bool isNew_ = true;
};
}
