#pragma once
// Shows how many frames a second the game reaches, in the colour of a traffic light.
#include "engine/view/label.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class FpsDisplay : public BaseMonoBehaviour {
public:
    Wired<Label> FpsLabel;
    float SlowCautionFps = 25, HeavyCautionFps = 15; // below them the colour changes
    Colour DefaultColor{0, 1, 0, 1}, SlowCautionColor{1, 235 / 255.f, 4 / 255.f, 1}, HeavyCautionColor{1, 0, 0, 1};

    float FpsValue = 0;                 // of the last frame
    float AverageFps = 0;               // of the last second
    float MaxFrameTimeOfLastSecond = 0; // seconds

    void update() override;
    COMPONENT(FpsDisplay)

private:
    double measured_ = 0;
    float longest_ = 0;
    int32_t frames_ = 0;
};
}
