#include "server/rules/campaigns.h"
#include "server/rules/conditions.h"

namespace server {
static bool isRunning(const Call& call, int64_t eventId) {
    auto event = call.master.find("mstEvent", eventId);
    return event && event["startedAt"] <= call.now && call.now <= event["endedAt"];
}

static bool isReleased(const Call& call, const Row& campaign) {
    auto rows =
        call.master.all("mstEventCampaignRelease", {{"eventId", campaign["eventId"]}, {"target", campaign["target"]}});
    return std::ranges::all_of(rows, [&](auto& row) {
        return isMet(call.player, call.now, row["condType"], row["condTargetId"], row["condNum"]);
    });
}

int64_t withCampaigns(const Call& call, campaign::Target target, int64_t svtId, int64_t amount, bool isRoundedUp) {
    for (auto& row : call.master.all("mstEventCampaign", {{"target", target}})) {
        auto meant = row.numbers("targetIds");
        bool isMeant = meant.empty() || std::ranges::count(meant, svtId);
        if (isMeant && isRunning(call, row["eventId"]))
            amount = (amount * row["value"] + (isRoundedUp ? 999 : 0)) / 1000;
    }
    return amount;
}

int64_t withExchange(const Call& call, const Row& servant, int64_t exp) {
    auto exchanged = call.player.find("combineExp", {}).numbers("userSvtIds");
    bool isMeant = std::ranges::count(exchanged, servant["id"]);
    return isMeant ? withCampaigns(call, campaign::ExchangeExp, servant["svtId"], exp, true) : exp;
}

int64_t actionCostOf(const Call& call, const Row& quest, int64_t phase) {
    enum Calculation : int64_t { Rate = 2, Fixed = 3 };
    auto cost = quest["actConsume"];
    bool isCleared = call.player.find("userQuest", {quest["id"]})["clearNum"] > 0;
    for (auto& link : call.master.rows("mstEventQuest")) {
        bool isMeant = !link["questId"] || link["questId"] == quest["id"];
        if (!isMeant || (link["phase"] && link["phase"] != phase) || !isRunning(call, link["eventId"])) continue;
        auto row = call.master.find("mstEventCampaign", {{"eventId", link["eventId"]}});
        bool isForIt =
            row["target"] == campaign::QuestAp || (row["target"] == campaign::QuestApFirstTime && !isCleared);
        if (!isForIt || !isReleased(call, row)) continue;
        if (row["calcType"] == Fixed) return row["value"];
        if (row["calcType"] == Rate && cost) return std::max<int64_t>(cost * row["value"] / 1000, 1);
    }
    return cost;
}
}
