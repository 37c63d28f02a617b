/*
 * Gives the device's own clock and user 0, after telling engine::notBuilt which method was asked
 * for.
 */
#include "game/common/signed_in.h"
#include "engine/core/log.h"
#include <ctime>

namespace game {
int64_t serverTime() {
    engine::notBuilt("NetworkManager.getTime");
    return std::time(nullptr);
}
int64_t userId() {
    engine::notBuilt("NetworkManager.getUserId");
    return 0;
}
}
