/*
 * Raises the cap of a servant's friendship by one once the rank has reached it, for a listed
 * price.
 */
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ServantFriendshipExceed) {
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto known = call.owned("userSvtCollection", {base["svtId"]});
    auto servant = call.master.find("mstSvt", base["svtId"]);
    auto cap = servant["maxFriendshipRank"] + known["friendshipExceedCount"];
    call.need(known["friendshipRank"] >= cap, "羈絆等級尚未達到上限");
    // The row of the next rank holds the price, and its absence means the end: 10 plus 2 raises
    // looks up rank 13.
    auto cost = call.master.find("mstFriendship", {{"id", servant["friendshipId"]}, {"rank", cap + 1}});
    call.need(bool(cost), "羈絆等級已無法提升");
    payCost(call, cost);
    known.add("friendshipExceedCount", 1);
    return {};
}
}
