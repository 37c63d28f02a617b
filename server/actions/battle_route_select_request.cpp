/*
 * Notes the routes that the player chose in a quest, one row for each, after needPhase has checked
 * the phase.
 */
#include "server/rules/battles.h"

namespace server {
ANSWERS(action::BattleRouteSelect) {
    auto quest = call.number("questId");
    needPhase(call, quest, call.number("questPhase"));
    for (auto route : call.numbers("routeSelect")) call.player.edit("userQuestRoute", {quest, route});
    return {};
}
}
