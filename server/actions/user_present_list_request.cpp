/*
 * Opens each present for editing without changing it, so that the client is sent them all.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::UserPresentList) {
    for (auto& present : call.player.all("userPresentBox")) call.player.edit("userPresentBox", {present["presentId"]});
    return {};
}
}
