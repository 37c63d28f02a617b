#pragma once
// What a victory brings besides the quest's own gift, as content/samples/world/clears.json lists it: the first one over
// a quest or a part of it, and each one with a boost item. Every kind is told in its own way.
#include "server/call.h"

namespace server {
void addClearRewards(Call& call, int64_t questId, int64_t phase, Value& success);
Value boostRewards(Call& call, int64_t itemId);
Value raiseGuides(Call& call);  // as far as the road was won, in the storage too; gives them as they were before
void sendKeepsakes(Call& call); // to those who had won the road before the guide gave any
}
