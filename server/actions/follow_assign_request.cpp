/*
 * Makes the player follow another one. An unknown target, or the player himself, is refused
 * outright. Other obstacles get an ordinary answer with status 1 and a reason, success has status
 * 0.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::FollowAssign) {
    auto target = call.number("followId");
    auto answer = [](const char* status, const char* message) {
        return Value::dictionary({{"status", status}, {"title", ""}, {"message", message}});
    };
    call.need(target != call.player.id() && call.world.findPerson(target), "找不到玩家");
    if (relationTo(call, target) == FRIEND) return answer("1", "已經是好友");
    if (call.player.find("userFollow", {target})) return answer("1", "已經追蹤");
    // With a limit of 50, the fiftieth is still accepted.
    if (call.player.count("userFollow") >= size_t(call.master.constant("FOLLOW_NUM")))
        return answer("1", "追蹤數量已達上限");
    call.player.edit("userFollow", {target}).set("flag", 1);
    forgetSupports(call);
    showPerson(call, target);
    return answer("0", "已追蹤");
}
}
