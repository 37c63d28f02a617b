/*
 * Finds the campaigns that are in force for a request and applies their values, which are
 * thousandths except for a fixed action cost. An event has to run by its dates and opening hours,
 * and for quests the campaign's release conditions must hold too. Prices of servants take every
 * fitting campaign in turn, a quest's gain takes the single best one, and its action cost the
 * first that settles it.
 */
#include "server/rules/campaigns.h"
#include "server/rules/conditions.h"
#include <set>

namespace server {
static bool isRunning(const Call& call, int64_t eventId) {
    auto event = call.master.find("mstEvent", eventId);
    if (!event || call.now < event["startedAt"] || call.now >= event["endedAt"]) return false;
    constexpr int64_t again = 2; // for some hours each time
    auto open = event["openHours"] * 3600, round = open + event["intervalHours"] * 3600;
    // With 2 open hours and an interval of 4 a round lasts 6 hours: 7 hours after the start it is
    // open (7 % 6 = 1), after 9 it is closed (3). No open hours at all means closed, and the test
    // comes first so that the division is never by 0.
    return event["openType"] != again || (open && (call.now - event["startedAt"]) % round < open);
}

static bool isReleased(const Call& call, const Row& campaign) {
    auto rows = inRow(
        call.master.all("mstEventCampaignRelease", {{"eventId", campaign["eventId"]}, {"target", campaign["target"]}}));
    // A campaign without release rows is released, as holdsAnyGroup lets an empty list pass.
    return holdsAnyGroup(rows,
                         [&](auto& row) { return isMet(call, row["condType"], row["condTargetId"], row["condNum"]); });
}

static bool isMeant(const Call& call, const Row& campaign, const Row& servant) {
    if (campaign["target"] == campaign::ExchangeExp) // for the one whom the player exchanges
        return std::ranges::count(call.player.find("combineExp", {}).numbers("userSvtIds"), servant["id"]);
    auto meant = campaign.numbers("targetIds");
    // An empty list of targets means everyone.
    return meant.empty() || std::ranges::count(meant, servant["svtId"]);
}
int64_t withCampaigns(const Call& call, std::initializer_list<campaign::Target> targets, const Row& servant,
                      int64_t amount, bool isRoundedUp) {
    // The divisor that is put off when rounding up. Two campaigns of 500 on 1001 give 500 and then
    // 250 when rounded down by each, but 1001 * 250000 / 1000000, rounded up to 251, when it is
    // done once.
    int64_t parts = 1;
    std::set<int64_t> known; // only the first row of an event counts
    for (auto& row : call.master.rows("mstEventCampaign")) {
        // The event is noted before the target is compared, so a first row of another kind uses
        // the event up.
        if (!known.insert(row["eventId"]).second || !std::ranges::count(targets, row["target"])) continue;
        if (!isMeant(call, row, servant) || !isRunning(call, row["eventId"])) continue;
        amount *= row["value"];
        isRoundedUp ? parts *= 1000 : amount /= 1000;
    }
    // When each campaign has rounded down already, parts is still 1 and the amount stays as it is.
    return (amount + parts - 1) / parts;
}

void offerPlaces(Call& call) {
    auto hour = call.master.constant("LOGIN_RESET_AT");
    for (auto& campaign : call.master.rows("mstEventLocationCampaign")) {
        auto visit = call.player.find("userEvent", {campaign["eventId"]});
        // Days change at the hour of LOGIN_RESET_AT and not at midnight, and a visit of the same
        // day keeps its value.
        if (visit["value"] && dayOf(visit["updatedAt"], hour) < dayOf(call.now, hour))
            call.player.edit("userEvent", {campaign["eventId"]}).set("value", 0);
    }
}

static bool isInForce(const Call& call, const Row& link, const Row& quest, int64_t phase) {
    // A link with questId 0 holds for every quest, and one with phase 0 for every phase.
    bool isMeant = !link["questId"] || link["questId"] == quest["id"];
    return isMeant && (!link["phase"] || link["phase"] == phase) && isRunning(call, link["eventId"]);
}
int64_t questGain(const Call& call, const Row& quest, int64_t phase, campaign::Target target, int64_t amount,
                  int64_t helper) {
    // Tuples compare from the left: a campaign for certain helpers beats one for all, then the
    // higher idx wins, then the higher value. So 1500 for this helper beats 2000 for all, and 100
    // becomes 150. Without any campaign the 1000 leaves the amount alone.
    std::tuple<bool, int64_t, int64_t> best{false, -1, 1000}; // whether it is for him, its number, thousandths
    for (auto& link : call.master.rows("mstEventQuest")) {
        if (!isInForce(call, link, quest, phase)) continue;
        for (auto& row : call.master.all("mstEventCampaign", {{"eventId", link["eventId"]}, {"target", target}})) {
            auto meant = row.numbers("targetIds");
            if (!meant.empty() && !std::ranges::count(meant, helper)) continue;
            if (row["value"] > 0 && isReleased(call, row))
                best = std::max(best, {!meant.empty(), row["idx"], row["value"]});
        }
    }
    return amount * std::get<2>(best) / 1000;
}
Row termsOf(const Call& call, const Row& quest, int64_t phase) {
    auto own = call.master.find("mstQuestPhaseDetail", {{"questId", quest["id"]}, {"phase", phase}});
    return own ? own : quest;
}
int64_t actionCostOf(const Call& call, const Row& quest, int64_t phase) {
    enum Calculation : int64_t { Rate = 2, Fixed = 3 };
    auto cost = termsOf(call, quest, phase)["actConsume"];
    bool isCleared = call.player.find("userQuest", {quest["id"]})["clearNum"] > 0;
    for (auto& link : call.master.rows("mstEventQuest")) {
        if (!isInForce(call, link, quest, phase)) continue;
        auto row = call.master.find("mstEventCampaign", {{"eventId", link["eventId"]}});
        bool isForIt =
            row["target"] == campaign::QuestAp || (row["target"] == campaign::QuestApFirstTime && !isCleared);
        if (!isForIt || !isReleased(call, row)) continue;
        // The first row that settles the cost ends the search, so campaigns don't add up here.
        if (row["calcType"] == Fixed) return row["value"];
        // A rate never makes a quest free: a cost of 40 at 500 is 20, and a cost of 1 is still 1.
        // A quest that costs nothing skips this and stays free.
        if (row["calcType"] == Rate && cost) return std::max<int64_t>(cost * row["value"] / 1000, 1);
    }
    return cost;
}
}
