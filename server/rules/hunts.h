#pragma once
// Events in which all players wear down the same beasts: those of a line one after the other, and the next pack when
// the last one has fallen. Each player's own days and nights pass with his quests.
#include "server/call.h"

namespace server {
void runHunts(Call& call); // up to now
// What the player did to a battle's beasts counts, won or lost. Gives the whole damage.
int64_t woundBeasts(Call& call, const Row& battle);
void passTime(Call& call, int64_t eventId); // after a quest of the event
}
