/*
 * Takes a person off the blacklist and calls forgetSupports, just as blocking does.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::BlacklistRemove) {
    call.player.remove("userBlacklist", {call.number("targetUserId")});
    forgetSupports(call);
    return {};
}
}
