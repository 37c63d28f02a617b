/*
 * Asks for the supports and keeps the time from which the list may be renewed again. beginRequest
 * notes whether a rest is due, requestCompleted turns that into resetTime, and the static checks
 * compare it with the server's time.
 */
#include "game/net/requests/follower_list_request.h"
#include "game/common/per_player.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/friends.h"

namespace game {
static constexpr int64_t Never = -1;
// Never (-1) stands for no completed request, 0 for one without a rest, more for the end of a
// rest.
static int64_t& resetTime = perPlayer<int64_t>(Never);
static int64_t restTime() { return BalanceConfig::FollowerRefreshRestTime; }

void FollowerListRequest::beginRequest(bool refresh, int32_t questId, int32_t questPhase) {
    startsRest_ = refresh && restTime() >= 0;
    addField("questId", questId);
    addField("questPhase", questPhase);
    addField("refresh", refresh);
    send();
}
void FollowerListRequest::requestCompleted(const ResponseList&) {
    // The exchange uses the mark up. A rest of 10 begun at 100 ends at 110.
    resetTime = std::exchange(startsRest_, false) ? serverTime() + restTime() : 0;
    completed("");
}

bool FollowerListRequest::checkExpirationDate() {
    if (resetTime < 0) return false;
    auto supports = table<UserFollowerMaster>().getUserIdEntity();
    return supports && supports->isEnableData();
}
bool FollowerListRequest::checkRefreshRate() { return restTime() < 0 || serverTime() >= resetTime; }
int64_t FollowerListRequest::getRefreshRemain() {
    if (restTime() < 0 || resetTime == Never) return 0;
    return std::max<int64_t>(0, resetTime - serverTime());
}
void FollowerListRequest::clearRefreshRate() { resetTime = Never; }
}
