#pragma once
// Events in which two sides gather points, all players together.
#include "server/call.h"

namespace server {
void runMatches(Call& call); // what each side has reached by now
// The quest that celebrates a match tells who won it, and brings what both sides fought for.
void tellWinner(Call& call, int64_t questId, Value& success);
void helpSide(Call& call, int64_t questId); // the quest was won for one of them
}
