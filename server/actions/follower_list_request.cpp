#include "server/rules/people.h"
#include <set>

namespace server {
ANSWERS(action::FollowerList) {
    // Friends and followed players first, then strangers, up to twenty.
    std::vector<Row> found;
    for (auto& person : call.world.people()) found.push_back(person);
    for (auto player : call.world.players()) {
        if (player != &call.player && player->find("userGame")) found.push_back(call.world.describe(*player));
    }
    std::set<int64_t> laterOnes; // whom one meets further along the road
    for (auto& item : call.world.sample("people").items()) {
        Row told(item);
        if (told["comesAfter"] && !call.hasCleared(told["comesAfter"])) laterOnes.insert(idOfPerson(told));
    }
    auto list = Value::array();
    constexpr size_t most = 20;
    for (bool isKnown : {true, false}) {
        for (auto& person : found) {
            auto id = person["userId"];
            bool isBarred = bool(call.player.find("userBlacklist", {id}));
            bool isMine = relationTo(call, id) == FRIEND || call.player.find("userFollow", {id});
            bool isThere = isMine || !laterOnes.contains(id);
            if (isMine == isKnown && isThere && !isBarred && list.items().size() < most)
                list.add(asFollower(call, person));
        }
    }
    for (auto table : {"userFollower", "pickupUserFollower"}) {
        auto offered = call.player.edit(table);
        offered.set("followerInfo", std::string_view(table) == "userFollower" ? list : Value::array());
        offered.set("expireAt", call.now + 600);
    }
    return {};
}
}
