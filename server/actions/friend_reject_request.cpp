/*
 * Turns down an offer received, and keeps its sender and the time in the request history.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::FriendReject) {
    auto target = call.number("targetUserId");
    call.need(relationTo(call, target) == OFFERED, "申請已取消");
    part(call, target);
    call.player.add("userFriendRequestHistory", Row::of({{"fromUserId", target}, {"createdAt", call.now}}));
    return Value::dictionary({{"message", "已拒絕申請"}});
}
}
