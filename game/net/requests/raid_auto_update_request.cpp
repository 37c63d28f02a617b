#include "game/net/requests/raid_auto_update_request.h"
#include "game/common/signed_in.h"
#include "game/net/neighbours.h"

namespace game {
static int64_t raidExpiry = 0;

void RaidAutoUpdateRequest::UpdateAccessTime() {
    raidExpiry = serverTime() + neighbours::balance("RequestRaidUpdateEventMap", 1);
}
bool RaidAutoUpdateRequest::IsExpirationDateUpdateEventMap() { return raidExpiry >= serverTime(); }

std::string RaidAutoUpdateRequest::succeeded(const ResponseData& record) {
    UpdateAccessTime();
    return JsonRequest::succeeded(record);
}
}
