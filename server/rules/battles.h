#pragma once
// A quest's fights: what it costs to begin one, and what a won phase brings.
#include "server/rules/gifts.h"

namespace server {
// The quest's cost is paid here. The new battle stands in the player's table "battle".
Row beginBattle(Call& call);
// How the last battle went, beside whether the quest was ever won or lost.
void noteResult(Row progress, bool isWon);
Row runningBattle(Call& call, int64_t battleId); // refuses when it is another one

void setBackQuests(Call& call, int64_t questId); // as the quest begins

// Whether the player may play this phase now; refuses otherwise.
void needPhase(const Call& call, int64_t questId, int64_t phase);

// Some events tire whoever fights in them, won or lost.
void tire(Call& call, const Row& battle);

// The phase is won: what it brings, as the result screens want it. `battle` is empty after a phase without a fight.
Value winPhase(Call& call, int64_t questId, int64_t phase, const Row& battle);
}
