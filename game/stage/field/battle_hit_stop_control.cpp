/*
 * Collects objects by setTargetObject() and stops their animations for the time given to
 * actWait(). The list stays filled afterwards until Clear() empties it.
 */
#include "game/stage/field/battle_hit_stop_control.h"

namespace game {
FIELDS(BattleHitStopControl)
CALLABLE(BattleHitStopControl, setTargetObject, Clear, actWait)

void BattleHitStopControl::tell(const std::vector<Ptr<GameObject>>& objects, const char* operation) {
    for (auto& object : objects) {
        if (object) object->send(operation);
    }
}
Task BattleHitStopControl::actWait(float time) {
    co_await seconds(0.01);
    // Copied after the short wait, so objects named during it still count. The same ones are
    // resumed later, even if the list is cleared or filled meanwhile.
    auto stopped = stopobjlist;
    tell(stopped, "stopAnimation");
    co_await seconds(time);
    tell(stopped, "resumeAnimation");
}
}
