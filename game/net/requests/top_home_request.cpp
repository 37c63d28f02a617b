/*
 * Remembers for the whole program how long the hub's last reply counts as fresh and when the next
 * refresh is due. A successful reply moves both expiry times on; a failure sets all times to 0, so
 * that the hub asks again.
 */
#include "game/net/requests/top_home_request.h"
#include "game/masterdata/balance_config.h"
#include "game/net/network_manager.h"

namespace game {
static struct {
    int64_t homeExpiry, eventMapExpiry, lastRefresh, nextRefresh;
} times;

bool TopHomeRequest::checkExpirationDate() {
    int64_t now = serverTime();
    if (times.homeExpiry < now) return false;
    // With lastRefresh 100 and nextRefresh 200 the data are fresh at 150 and stale at 200. If
    // nextRefresh isn't after lastRefresh, homeExpiry alone decides.
    return now < times.nextRefresh || times.lastRefresh >= times.nextRefresh;
}
bool TopHomeRequest::IsExpirationDateUpdateEventMap() { return times.eventMapExpiry >= serverTime(); }
void TopHomeRequest::UpdateAccessTime() {
    times.homeExpiry = serverTime() + BalanceConfig::RequestTopHomeExpirationDateSec;
    times.eventMapExpiry = serverTime() + BalanceConfig::RequestTopHomeExpirationDateSecUpdateEventMap;
}
void TopHomeRequest::setRecentRefreshTime(int64_t next) {
    times.lastRefresh = serverTime();
    times.nextRefresh = next;
}
void TopHomeRequest::clearExpirationDate() { times.homeExpiry = 0; }

std::string TopHomeRequest::succeeded(const ResponseData& record) {
    UpdateAccessTime();
    return record.success ? JsonRequest::succeeded(record) : Done;
}
void TopHomeRequest::failed() {
    times = {};
    JsonRequest::failed();
}
}
