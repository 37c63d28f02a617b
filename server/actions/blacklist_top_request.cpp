/*
 * Collects open offers, past requests and blocked people. Only the ids of the offers stand in the
 * answer itself; the people of the other two lists go through showPerson.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::BlacklistTop) {
    std::vector<int64_t> offers; // who waits for the player's answer
    for (auto& row : call.player.all("tblFriend"))
        if (row["status"] == OFFERED) offers.push_back(row["friendId"]);
    for (auto& row : call.player.all("userFriendRequestHistory")) showPerson(call, row["fromUserId"]);
    for (auto& row : call.player.all("userBlacklist")) showPerson(call, row["targetUserId"]);
    return Value::dictionary({{"friendOfferList", toList(offers)}});
}
}
