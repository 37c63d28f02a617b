/*
 * Computes the factor from the clock's real time in each late update instead of adding up steps,
 * and samples the position there.
 */
#include "game/common/ui/tween_position_sync.h"
#include "engine/core/world.h"
#include <cmath>

namespace game {
FIELDS(TweenPositionSync)

void TweenPositionSync::lateUpdate() {
    if (duration <= 0) return;
    auto& clock = engine::world().clock;
    double rounds = clock.realTime / duration, part = rounds - std::floor(rounds);
    if (!ignoresTimeScale) part *= clock.scale;
    // Odd rounds run backwards: with a duration of 2 s, 2.5 s are 1.25 rounds, so the factor is
    // 0.75.
    bool isWayBack = style == Style::PingPong && std::fmod(rounds, 2) >= 1;
    factor(float(isWayBack ? 1 - part : part));
    sample(factor());
}
}
