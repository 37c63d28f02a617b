/*
 * Opens each history row for editing without changing it, so that the client is sent them all.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::UserPresentHistory) {
    for (auto& entry : call.player.all("userPresentHistory")) call.player.edit("userPresentHistory", {entry["id"]});
    return {};
}
}
