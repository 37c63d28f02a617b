#pragma once
// Springs pull an object to a place: fast at first, then ever slower. They go by real time. When one arrives it stops
// itself and tells so once; disabling one stops it without a word. Beginning anew re-aims a running one.
#include "engine/core/event_list.h"

namespace engine {

class SpringPosition : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    static SpringPosition& begin(GameObject& object, Vec3 target, float strength);
    Vec3 target{}; // in the parent's space, or in the world's
    float strength = 10;
    bool isInWorldSpace = false;
    std::function<void()> onFinished;

    void animate() override;
    COMPONENT(SpringPosition)
};

// For a panel that scrolls: its object moves, its clip region stands still on the screen.
class SpringPanel : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    static SpringPanel& begin(GameObject& panel, Vec3 target, float strength);
    static void stop(GameObject& panel);
    Vec3 target{};
    float strength = 10;
    std::function<void()> onFinished;

    void animate() override;
    COMPONENT(SpringPanel)
};

// How much of the way a spring of this strength goes in so many seconds.
float springPart(float strength, double seconds);
}
