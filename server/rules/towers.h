#pragma once
// An event's towers, which the player climbs quest by quest. How far he is in one are his points in its group.
#include "server/call.h"

namespace server {
void climb(Call& call, int64_t questId, Value& success); // a quest that was won for the first time
}
