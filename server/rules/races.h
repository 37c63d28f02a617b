#pragma once
// An event's races between teams. They run by the clock, and faster for whoever has cheered them on. The master data
// say when one arrives after the other; who is in front when the first is due wins.
#include "server/call.h"

namespace server {
void runRaces(Call& call); // up to now
// A won quest helps its team, and more so with an item that was used there. Null when it is for none.
Value cheer(Call& call, int64_t questId, int64_t itemId);
void payRace(Call& call, const Row& result); // once its board has been seen; mstEventScript's row
void payMissedRaces(Call& call);             // after the event, when nobody can see the board any more
}
