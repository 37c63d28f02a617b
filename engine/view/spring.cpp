/*
 * Moves objects towards a target by a share of the remaining way each frame, and snaps them there
 * once they are within 0.1. Both springs work alike; the panel's also shifts the clip offset and
 * the scroll bars.
 */
#include "engine/view/spring.h"
#include "engine/core/world.h"
#include "engine/view/panel.h"
#include "engine/view/scroll_view.h"

namespace engine {
FIELDS(SpringPosition, strength)
FIELDS(SpringPanel, strength)

float springPart(float strength, double seconds) {
    // Two short steps cover as much as one long one, so the frame rate does not matter. Strength
    // 10 goes 63% of the way in 0.1 seconds.
    return float(1 - std::exp(-double(strength) * std::min(seconds, 1.0)));
}

SpringPosition& SpringPosition::begin(GameObject& object, Vec3 target, float strength) {
    auto& spring = object.ensure<SpringPosition>();
    spring.target = target;
    spring.strength = strength;
    // A callback left from an earlier run is dropped uncalled; set the new one on the returned
    // spring.
    spring.onFinished = nullptr;
    spring.isEnabled(true);
    return spring;
}
void SpringPosition::animate() {
    auto& o = gameObject();
    auto now = isInWorldSpace ? o.position() : o.localPosition();
    auto next = glm::mix(now, target, springPart(strength, world().clock.realDelta));
    bool isThere = glm::distance(next, target) < 0.1f;
    if (isThere) next = target;
    isInWorldSpace ? o.position(next) : o.localPosition(next);
    if (!isThere) return;
    // Switched off before the callback, which may begin this spring anew.
    isEnabled(false);
    if (auto finished = std::exchange(onFinished, nullptr)) finished();
}

SpringPanel& SpringPanel::begin(GameObject& panel, Vec3 target, float strength) {
    auto& spring = panel.ensure<SpringPanel>();
    spring.target = target;
    spring.strength = strength;
    spring.onFinished = nullptr;
    spring.isEnabled(true);
    return spring;
}
void SpringPanel::stop(GameObject& panel) {
    if (auto spring = panel.get<SpringPanel>()) spring->isEnabled(false);
}
void SpringPanel::animate() {
    auto& o = gameObject();
    auto now = o.localPosition();
    auto next = glm::mix(now, target, springPart(strength, world().clock.realDelta));
    bool isThere = glm::distance(next, target) < 0.1f;
    if (isThere) next = target;
    o.localPosition(next);
    // Uses the step after snapping, so object and clip offset cancel out exactly.
    if (auto panel = get<Panel>()) panel->clipOffset(panel->clipOffset() - Vec2(next - now));
    if (auto view = get<ScrollView>()) view->updateScrollbars();
    if (!isThere) return;
    isEnabled(false);
    if (auto finished = std::exchange(onFinished, nullptr)) finished();
}
}
