#include "server/rules/people.h"
#include "server/rules/battle_maker.h"

namespace server {
int64_t relationTo(const Call& call, int64_t userId) { return call.player.find("tblFriend", {userId})["status"]; }

// Changes a row of another player, who hears of it at the next login.
template<class F> static void changeOther(Call& call, int64_t userId, F change) {
    auto other = call.world.findPlayer(userId);
    if (!other) return;
    change(*other);
    other->takeChanges();
}
void relate(Call& call, int64_t userId, Relation mine, Relation theirs) {
    auto set = [&](Player& player, int64_t other, Relation status) {
        auto row = player.edit("tblFriend", {other});
        if (!row["createdAt"]) row.set("createdAt", call.now);
        row.set("status", int64_t(status));
        row.set("updatedAt", call.now);
    };
    set(call.player, userId, mine);
    changeOther(call, userId, [&](Player& other) { set(other, call.player.id(), theirs); });
    showPerson(call, userId);
}
void part(Call& call, int64_t userId) {
    call.player.remove("tblFriend", {userId});
    changeOther(call, userId, [&](Player& other) { other.remove("tblFriend", {call.player.id()}); });
}
size_t countFriends(const Player& player) {
    auto all = player.all("tblFriend");
    return size_t(std::ranges::count_if(all, [](auto& row) { return row["status"] == FRIEND; }));
}

void showPerson(Call& call, int64_t userId) {
    if (auto person = call.world.findPerson(userId)) call.player.put("otherUserGame", person);
}
Value asFollower(Call& call, const Row& person) {
    auto id = person["userId"];
    auto follower = person.copy();
    follower.set("type", relationTo(call, id) == FRIEND         ? follower::FRIEND
                         : call.player.find("userFollow", {id}) ? follower::FOLLOW
                                                                : follower::NOT_FRIEND);
    return follower.whole();
}
}
