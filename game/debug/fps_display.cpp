/*
 * Averages the frame rate over windows of at least one second of real time and puts it on a label,
 * in a colour picked by two thresholds.
 */
#include "game/debug/fps_display.h"

namespace game {
FIELDS(FpsDisplay, FpsLabel, SlowCautionFps, HeavyCautionFps, DefaultColor, SlowCautionColor, HeavyCautionColor)

void FpsDisplay::update() {
    auto frame = float(world().clock.realDelta);
    if (frame <= 0) return;
    FpsValue = 1 / frame;
    longest_ = std::max(longest_, frame);
    measured_ += frame;
    ++frames_;
    // Until the window is full the label stays as it is; 50 frames in 1.25 s then show 40.
    if (measured_ < 1) return;
    AverageFps = float(frames_ / measured_);
    MaxFrameTimeOfLastSecond = std::exchange(longest_, 0.0f);
    measured_ = 0;
    frames_ = 0;
    FpsLabel->text(std::to_string(std::lround(AverageFps)));
    FpsLabel->colour(AverageFps < HeavyCautionFps  ? HeavyCautionColor
                     : AverageFps < SlowCautionFps ? SlowCautionColor
                                                   : DefaultColor);
}
}
