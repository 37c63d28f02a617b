/*
 * Blocks a known person other than the player himself, as long as the list has room. An offer of
 * friendship from that person ends with it.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::BlacklistRegist) {
    auto person = call.number("targetUserId");
    call.need(call.world.findPerson(person) && person != call.player.id(), "找不到玩家");
    call.need(call.player.count("userBlacklist") < size_t(call.master.constant("MAX_BLACK_LIST_NUM")), "封鎖名單已滿");
    if (relationTo(call, person) == OFFERED) part(call, person); // his offer is void
    call.player.edit("userBlacklist", {person}).set("createdAt", call.now);
    forgetSupports(call);
    return {};
}
}
