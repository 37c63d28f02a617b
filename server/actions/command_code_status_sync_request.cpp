/*
 * Sets the bits named by isLock and isChoice on the first list of codes and clears them on the
 * second. Other bits stay, and an id in both lists ends up cleared.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::CommandCodeStatusSync) {
    auto mask = int64_t(call.flag("isLock")) | int64_t(call.flag("isChoice")) << 4;
    for (auto id : call.numbers("changeCommandCodeIds")) {
        auto code = call.owned("userCommandCode", {id});
        code.set("status", code["status"] | mask);
    }
    for (auto id : call.numbers("revokeCommandCodeIds")) {
        auto code = call.owned("userCommandCode", {id});
        code.set("status", code["status"] & ~mask);
    }
    return {};
}
}
