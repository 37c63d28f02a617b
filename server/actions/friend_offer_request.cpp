/*
 * Sends a friend offer, or seals the friendship at once when the other side has already offered.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::FriendOffer) {
    auto target = call.number("targetUserId");
    // Status 0 reports success; 1 carries the reason why nothing was changed.
    auto answer = [](const char* status, const char* message) {
        return Value::dictionary({{"status", status}, {"title", ""}, {"message", message}});
    };
    call.need(target != call.player.id() && call.world.findPerson(target), "找不到玩家");
    if (call.player.find("userBlacklist", {target})) return answer("1", "此玩家在封鎖名單中");
    if (relationTo(call, target) == FRIEND) return answer("1", "已經是好友");
    if (relationTo(call, target) == OFFER) return answer("1", "已經送出申請");
    // Checked before either branch below, since accepting a waiting offer fills a place at once.
    if (int64_t(countFriends(call.player)) >= call.user()["friendKeep"]) return answer("1", "好友數量已達上限");
    if (relationTo(call, target) == OFFERED)
        relate(call, target, FRIEND, FRIEND); // both want it
    else
        relate(call, target, OFFER, OFFERED);
    return answer("0", "已送出好友申請");
}
}
