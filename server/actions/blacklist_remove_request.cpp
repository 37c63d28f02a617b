#include "server/call.h"

namespace server {
ANSWERS(action::BlacklistRemove) {
    call.player.remove("userBlacklist", {call.number("targetUserId")});
    return {};
}
}
