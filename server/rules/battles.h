#pragma once
// Making a battle out of a quest, a party and a support, and settling it afterwards.
//
// Enemies and what they drop come from content/samples/world/battles/<quest>.json:
//
//     { "1": [ [ { "svtId": 990100, "lv": 5, "hp": 3000, "atk": 500, "drops": [{ "type": 2, "objectId": 1, "num": 100
//     }] } ] ] }
//
// by phase, wave and enemy; any column of the enemy's battle record may stand beside these. A phase that is not told
// there gets a wave for each of its stages, of the servants that the quest says one meets.
#include "server/rules/gifts.h"

namespace server {
// The quest's cost is paid here. The new battle stands in the player's table "battle".
Row beginBattle(Call& call);
Row runningBattle(Call& call, int64_t battleId); // refuses when it is another one

// Whether the player may play this phase now; refuses otherwise.
void needPhase(const Call& call, int64_t questId, int64_t phase);

// The phase is won: what it brings, as the result screens want it. `battle` is empty after a phase without a fight.
Value winPhase(Call& call, int64_t questId, int64_t phase, const Row& battle);
}
