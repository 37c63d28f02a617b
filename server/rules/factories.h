#pragma once
// What an event's workshops and the places that the player has helped are good for: more points, more goods.
#include "server/call.h"

namespace server {
int64_t withFactories(const Call& call, int64_t eventId, int64_t amount); // by the levels that he has bought
// What a won quest of the event brings, as the client shows it. The first time it also raises what comes from now on.
Value produce(Call& call, int64_t eventId, int64_t questId, bool isFirst);
}
