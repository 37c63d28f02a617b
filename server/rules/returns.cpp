/*
 * Sets a player's progress back when an event returns. beginReturned compares the start of each
 * running event with the one in the player's notes and calls beginAnew when they differ. That
 * removes the rows of the event and of its boxes, shops and missions, but keeps those of its
 * quests and changes them.
 */
#include "server/rules/returns.h"
#include <set>

namespace server {
static void beginAnew(Call& call, int64_t eventId) {
    for (auto table :
         {"userEvent", "userEventPoint", "userEventRaid", "userEventSuperBoss", "userEventRace", "totalEventRace",
          "totalEventPoint", "totalEventRaid", "totalBoxGacha", "eventBoostItemUsed", "eventSvtFatigue"})
        call.player.remove(table, [&](auto& row) { return row["eventId"] == eventId; });
    // For tables whose rows don't name the event: the master data tell which ids belong to it, and
    // rows with such an id under `key` go.
    auto forget = [&](const char* things, const char* ofEvent, const char* key, std::initializer_list<const char*> of) {
        std::set<int64_t> ids;
        for (auto& row : call.master.all(things, {{ofEvent, eventId}})) ids.insert(row["id"]);
        for (auto table : of) call.player.remove(table, [&](auto& row) { return ids.contains(row[key]); });
    };
    forget("mstBoxGacha", "eventId", "boxGachaId", {"userBoxGacha", "boxGachaHistory"});
    forget("mstShop", "eventId", "shopId", {"userShop"});
    forget("mstEventMission", "missionTargetId", "missionId", {"userEventMission", "userEventMissionFix"});
    constexpr int64_t ofEvent = 1;
    for (auto& group : call.master.all("mstQuestGroup", {{"groupId", eventId}, {"type", ofEvent}})) {
        auto questId = group["questId"];
        if (!call.player.find("userQuest", {questId})) continue;
        auto quest = call.player.edit("userQuest", {questId});
        quest.set("questPhase", 0);
        // Added to the bits already there, so that the quest's earlier status isn't lost.
        quest.set("status", quest["status"] | Call::SetBack | Call::RewardsAgain);
    }
}

void beginReturned(Call& call) {
    constexpr int64_t withQuests = 12;
    for (auto& event : call.master.all("mstEvent", {{"type", withQuests}})) {
        if (call.now < event["startedAt"] || call.now >= event["finishedAt"]) continue;
        auto name = "event " + std::to_string(event["id"]) + " began at";
        auto known = call.player.notes().value(name);
        if (known && toNumber(known) == event["startedAt"]) continue;
        // On first sight nothing is old, so the start is just noted. Once noted, further calls
        // pass over the event until its start changes.
        if (known) beginAnew(call, event["id"]);
        call.player.notes().set(name, event["startedAt"]);
    }
}
}
