/*
 * Tells the result's machine whether a page is to be shown, by following the director to its
 * window and the window to the result.
 */
#include "game/stage/actions/result_actions.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/results/battle_result_component.h"

namespace game {
FIELDS(VDRGetBattleResultDispFlag, performanceObject, check, TrueEvent, FalseEvent)

void VDRGetBattleResultDispFlag::act() {
    auto director = directorOf(performanceObject.get());
    auto window = director ? director->resultwindow.get() : nullptr;
    auto result = window ? window->getBattleResult() : nullptr;
    // The page's place gives its bit: ITEM is 2, so 1 << 2 asks for flag 4. A gap anywhere in the
    // chain answers FalseEvent.
    answer(result && result->checkResultDispFlag(1 << check) ? TrueEvent.get() : FalseEvent.get());
}
}
