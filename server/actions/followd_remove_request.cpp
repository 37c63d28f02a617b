/*
 * Stops following a player, unless bit 2 of the flag in his userFollow row has locked him.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::FollowdRemove) {
    constexpr int64_t locked = 2;
    auto target = call.number("followId");
    call.need(!(call.owned("userFollow", {target})["flag"] & locked), "已鎖定");
    call.player.remove("userFollow", {target});
    forgetSupports(call);
    return Value::dictionary({{"message", "已取消追蹤"}});
}
}
