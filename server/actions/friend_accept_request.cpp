/*
 * Turns an offer received from another player into friendship, if the player's own list still has
 * room.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::FriendAccept) {
    auto target = call.number("targetUserId");
    call.need(relationTo(call, target) == OFFERED, "申請已取消");
    call.need(int64_t(countFriends(call.player)) < call.user()["friendKeep"], "好友數量已達上限");
    relate(call, target, FRIEND, FRIEND);
    return Value::dictionary({{"message", "已成為好友"}});
}
}
