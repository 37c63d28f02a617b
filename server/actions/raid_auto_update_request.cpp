/*
 * Brings races, matches and hunts up to date, in that order.
 */
#include "server/rules/hunts.h"
#include "server/rules/matches.h"
#include "server/rules/races.h"

namespace server {
ANSWERS(action::RaidAutoUpdate) {
    runRaces(call);
    runMatches(call);
    runHunts(call);
    return {};
}
}
