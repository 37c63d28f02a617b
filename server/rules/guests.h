#pragma once
// Servants who join for an event: they fight along, and leave with it.
#include "server/call.h"

namespace server {
bool isGuest(const Row& servant);
bool hasLeft(const Row& servant);
// One who was here for an event before comes back as strong as he left.
Row welcomeGuest(Call& call, int64_t svtId, int64_t limitCount, int64_t lv);
int64_t endOfStay(const Call& call, int64_t svtId); // of the last one that began; 0: he comes for no event
bool wouldLeave(const Call& call, int64_t svtId);   // at the next sign-in: what he came for is over
// Whose events are over, from every party and support too: [{eventId, svtId}].
Value sendGuestsHome(Call& call);
}
