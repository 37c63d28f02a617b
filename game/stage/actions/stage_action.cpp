/*
 * Runs the steps that are done at once, sends their answers and finds the director for an object.
 */
#include "game/stage/actions/stage_action.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(StageAction)

void StageAction::enter() {
    finish();
    act();
}
void StageAction::answer(const std::string& event) {
    if (!event.empty()) raise(event);
}
BattlePerformance* StageAction::directorOf(GameObject* object) {
    auto actor = object ? object->get<BattleActorControl>() : nullptr;
    // For an actor its own director is the answer even if that is null; the object's component is
    // tried only without an actor.
    return actor ? actor->performance() : object ? object->get<BattlePerformance>() : nullptr;
}
}
