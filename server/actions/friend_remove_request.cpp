/*
 * Ends a friendship, unless the player has locked it with the bit that FirendLockSync sets in
 * tblFriend.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::FriendRemove) {
    auto target = call.number("targetUserId");
    constexpr int64_t locked = 8;
    call.need(relationTo(call, target) == FRIEND, "已不是好友");
    call.need(!(call.player.find("tblFriend", {target})["flag"] & locked), "已鎖定");
    part(call, target);
    return Value::dictionary({{"message", "已解除好友關係"}});
}
}
