/*
 * Adds one of 32 flags to a servant's collection row and clears none: flag 3 turns 1 into 9.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::CardServantFlag) {
    auto flag = call.number("flagId");
    call.need(flag >= 0 && flag < 32, "未知的標記");
    auto known = call.owned("userSvtCollection", {call.number("svtId")});
    known.set("flag", known["flag"] | int64_t(1) << flag);
    return {};
}
}
