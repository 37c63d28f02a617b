#include "server/rules/hunts.h"

namespace server {
void runHunts(Call& call) {
    constexpr int64_t ofOthers = 20 * 3600; // seconds that they need for a beast
    int64_t eventId = 0, begins = 0;
    for (auto& beast : call.master.rows("mstEventRaid")) { // by day; the next one comes when the last has fallen
        if (beast["eventId"] < 1) continue;
        if (std::exchange(eventId, beast["eventId"]) != eventId) begins = beast["startedAt"];
        if (!begins || call.now < begins) continue;
        auto own = call.player.find("userEventRaid", {eventId, beast["day"]})["damage"];
        auto total = std::min(beast["maxHp"], beast["maxHp"] * (call.now - begins) / ofOthers + own);
        auto state = call.player.edit("totalEventRaid", {eventId, beast["day"]});
        state.set("totalDamage", total);
        begins = total < beast["maxHp"] ? 0 : begins + ofOthers;
        state.set("defeatedAt", std::min(begins, call.now));
    }
}

void woundBeasts(Call& call, const Row& battle) {
    auto told = call.json("raidResult");
    if (!told.isArray()) return;
    for (auto& beast : battle.value("battleInfo")["raidInfo"].items()) {
        for (auto& item : told.items()) {
            if (!battle["eventId"] || Row(item)["uniqueId"] != Row(beast)["uniqueId"]) continue;
            auto damage = std::clamp<int64_t>(Row(item)["addDamage"], 0, Row(beast)["maxHp"]);
            call.player.edit("userEventRaid", {battle["eventId"], Row(beast)["day"]}).add("damage", damage);
        }
    }
    runHunts(call);
}

void passTime(Call& call, int64_t eventId) {
    auto states = int64_t(call.master.all("mstEventStatus", {{"eventId", eventId}}).size());
    if (!states) return;
    auto own = call.player.edit("userEvent", {eventId});
    if (own["flag"] == states) own.add("value", 1); // it all begins anew
    own.set("flag", own["flag"] % states + 1);
}
}
