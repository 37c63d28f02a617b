#pragma once
// How many steps of a fixed length ended with this frame, for what would look otherwise at another frame rate: shakes,
// smears. None while the game stands still.
#include "engine/core/clock.h"
#include <cmath>

namespace game {
inline int32_t fixedSteps(const engine::Clock& clock, double length = 0.02) {
    constexpr double Short = 1e-6; // sums of frames are a little short of round times
    return int32_t(std::floor(clock.time / length + Short) - std::floor((clock.time - clock.delta) / length + Short));
}
}
