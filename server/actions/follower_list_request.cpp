#include "server/rules/people.h"
#include <ranges>
#include <set>

namespace server {
ANSWERS(action::FollowerList) {
    hearAnswers(call);
    // Friends and followed players first, then strangers, up to twenty. Who asks again meets the next ones.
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
    auto quest = call.number("questId"), phase = call.number("questPhase");
    constexpr size_t most = 20;
    auto& notes = call.player.notes();
    if (call.flag("refresh")) notes.add("supports asked anew", 1);
    for (bool isKnown : {true, false}) {
        std::vector<Row> those;
        for (auto& person : found) {
            auto id = person["userId"];
            bool isMine = relationTo(call, id) == FRIEND || call.player.find("userFollow", {id});
            bool hasName = !person.text("userName").empty(); // or he has only just begun
            bool isMet = isMine || (hasName && !laterOnes.contains(id));
            if (isMine == isKnown && isMet && !call.player.find("userBlacklist", {id})) those.push_back(person);
        }
        auto room = most - list.items().size();
        if (those.size() > room)
            std::ranges::rotate(those,
                                those.begin() + ptrdiff_t(size_t(notes["supports asked anew"]) * room % those.size()));
        for (auto& person : those | std::views::take(room)) list.add(asFollower(call, person, quest, phase));
    }
    for (auto table : {"userFollower", "pickupUserFollower"}) {
        auto offered = call.player.edit(table);
        offered.set("followerInfo", std::string_view(table) == "userFollower" ? list : Value::array());
        // Whom he follows, some quests show in another way than others.
        offered.set("expireAt", call.player.count("userFollow") ? 0 : call.now + 600);
    }
    return {};
}
}
