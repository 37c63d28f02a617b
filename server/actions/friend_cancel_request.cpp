/*
 * Withdraws an offer the player has made, while it is still open.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::FriendCancel) {
    auto target = call.number("targetUserId");
    call.need(relationTo(call, target) == OFFER, "申請已處理");
    part(call, target);
    return Value::dictionary({{"message", "已取消申請"}});
}
}
