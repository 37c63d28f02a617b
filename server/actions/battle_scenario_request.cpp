/*
 * Finishes a quest phase that has no battle: it notes the chosen routes and books the win with an
 * empty battle row.
 */
#include "server/rules/battles.h"

namespace server {
ANSWERS(action::BattleScenario) {
    auto quest = call.number("questId"), phase = call.number("questPhase");
    needPhase(call, quest, phase);
    for (auto route : call.numbers("routeSelect")) call.player.edit("userQuestRoute", {quest, route});
    setBackQuests(call, quest);
    return winPhase(call, quest, phase, {});
}
}
