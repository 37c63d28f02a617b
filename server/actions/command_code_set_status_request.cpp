/*
 * Overwrites a code's whole status: 1 for the lock, 16 for the choice, 17 for both.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::CommandCodeSetStatus) {
    auto status = int64_t(call.flag("isLock")) | int64_t(call.flag("isChoice")) << 4;
    call.owned("userCommandCode", {call.number("commandCodeId")}).set("status", status);
    return {};
}
}
