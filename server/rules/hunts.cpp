/*
 * Reckons how far the beasts of an event have been worn down, from the time gone by and the
 * player's own damage. Totals are worked out afresh on each run and can be repeated at will; only
 * the moment of a fall, once set, stays. A battle adds to the player's share and then runs the
 * reckoning again.
 */
#include "server/rules/hunts.h"
#include <array>
#include <limits>

namespace server {
void runHunts(Call& call) {
    constexpr int64_t Stands = std::numeric_limits<int64_t>::max();
    std::map<std::array<int64_t, 3>, int64_t> lines; // event, pack and line: when the last one's time was over
    std::map<std::array<int64_t, 2>, int64_t> packs; // the same of all lines
    auto overAt = [](auto& all, const auto& key) { return all.contains(key) ? all[key] : 0; };
    // Earlier beasts must come first in the table, as each one's beginning is read from what those
    // before it left in the two maps.
    for (auto& beast : call.master.rows("mstEventRaid")) { // by day
        auto eventId = beast["eventId"], pack = beast["groupIndex"], most = beast["maxHp"];
        if (eventId < 1) continue;
        std::array line{eventId, pack, beast["subGroupIndex"]};
        // Waits for the one before in the line and for the whole pack before. A missing entry
        // counts as 0, so the first waits for nobody.
        auto before = std::max(overAt(lines, line), overAt(packs, std::array{eventId, pack - 1}));
        auto begins = std::max(before, beast["startedAt"]);
        auto over = Stands;
        if (before != Stands && begins <= call.now) {
            constexpr int64_t usual = 20 * 3600; // seconds that the others need
            auto time = beast["defeatNormaAt"] ? beast["defeatNormaAt"] - beast["startedAt"] : usual;
            auto fought = std::min(call.now, beast["endedAt"]) - begins;
            auto own = call.player.find("userEventRaid", {eventId, beast["day"]})["damage"];
            auto state = call.player.edit("totalEventRaid", {eventId, beast["day"]});
            // With 1000000 hit points, 20 hours needed and 10 fought, the others have done 500000;
            // 30000 of his own make 530000. A beast whose turn comes after its end has a negative
            // time, taken as 0.
            state.set("totalDamage", std::clamp<int64_t>(most * std::max<int64_t>(fought, 0) / time + own, 0, most));
            bool isFallen = state["totalDamage"] >= most;
            // Dated back to when the others would have managed it, so that after a long absence
            // the next beast starts then and not now.
            if (isFallen && !state["defeatedAt"]) state.set("defeatedAt", std::min(begins + time, call.now));
            if (isFallen || call.now > beast["endedAt"]) over = isFallen ? state["defeatedAt"] : beast["endedAt"];
        }
        lines[line] = over;
        auto& all = packs[{eventId, pack}];
        // The slowest line decides, and one that still stands holds up the next pack.
        all = std::max(all, over);
    }
}

int64_t woundBeasts(Call& call, const Row& battle) {
    auto told = call.json("raidResult");
    if (!told.isArray()) return 0;
    int64_t whole = 0;
    for (auto& beast : battle.value("battleInfo")["raidInfo"].items()) {
        for (auto& item : told.items()) {
            if (!battle["eventId"] || Row(item)["uniqueId"] != Row(beast)["uniqueId"]) continue;
            auto damage = std::clamp<int64_t>(Row(item)["addDamage"], 0, Row(beast)["maxHp"]);
            call.player.edit("userEventRaid", {battle["eventId"], Row(beast)["day"]}).add("damage", damage);
            whole += damage;
        }
    }
    // His damage reaches the totals only through this run, which may also fell the beast.
    runHunts(call);
    return whole;
}

void passTime(Call& call, int64_t eventId) {
    auto states = int64_t(call.master.all("mstEventStatus", {{"eventId", eventId}}).size());
    if (!states) return;
    auto own = call.player.edit("userEvent", {eventId});
    // With 3 states the flag goes 0, 1, 2, 3, 1, and the value grows by one at each return to 1.
    if (own["flag"] == states) own.add("value", 1); // it all begins anew
    own.set("flag", own["flag"] % states + 1);
}
}
