#pragma once
// Tells a screen once that a time is over, so that it can show what holds now. It watches while the screen is shown;
// who comes back to it starts anew.
#include "game/common/base_mono_behaviour.h"

namespace game {
class TimeOverChecker : public BaseMonoBehaviour {
public:
    std::function<void()> onFinish;
    void Start(int64_t finishedAt); // in server time; 0: there is nothing to watch
    void Stop() { finishedAt = 0; }
    void update() override;
    void disable() override { Stop(); }
    COMPONENT(TimeOverChecker)

private:
    int64_t finishedAt = 0;
};
}
