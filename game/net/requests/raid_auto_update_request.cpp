/*
 * Holds the server time up to which the raids count as fresh, and moves it on after each
 * successful reply.
 */
#include "game/net/requests/raid_auto_update_request.h"
#include "game/common/per_player.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"

namespace game {
static int64_t& raidExpiry = perPlayer<int64_t>();

void RaidAutoUpdateRequest::UpdateAccessTime() { raidExpiry = serverTime() + BalanceConfig::RequestRaidUpdateEventMap; }
// The last second still counts: an expiry of 100 is fresh at 100.
bool RaidAutoUpdateRequest::IsExpirationDateUpdateEventMap() { return raidExpiry >= serverTime(); }

std::string RaidAutoUpdateRequest::succeeded(const ResponseData& record) {
    UpdateAccessTime();
    return JsonRequest::succeeded(record);
}
}
