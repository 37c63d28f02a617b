/*
 * Works out races from the times in the master data and the player's cheering, anew at each
 * runRaces. arrivalsOf gives the teams' times in order of arrival, supportOf the player's points
 * for each team; from both runRaces writes the player's rows of arrivals and of the way covered. A
 * won quest adds points through cheer, which runs the races again at once. payRace gives the
 * rewards, and payMissedRaces calls it after the event where the flag in userEvent isn't set yet.
 */
#include "server/rules/races.h"
#include "server/rules/gifts.h"
#include <numeric>

namespace server {
namespace {
// A targetId of 8005203 is term 3 of event 80052.
constexpr int64_t termsOfEvent = 100; // event and term in one number

std::vector<int64_t> supportOf(const Call& call, const Row& race) {
    auto points = call.player.find("userEventRace", {race["eventId"], race["termId"]}).numbers("points");
    // One number for each team, in the order of groupIds; without a row they are all 0.
    points.resize(race.numbers("groupIds").size());
    return points;
}
std::vector<Row> arrivalsOf(const Call& call, const Row& race) { // when nobody cheers
    auto all = call.master.all("mstEventRaceResult", {{"eventId", race["eventId"]}, {"termId", race["termId"]}});
    std::ranges::stable_sort(all, {}, [](auto& times) { return times["endedAt"]; });
    return all;
}
}

void runRaces(Call& call) {
    struct Runner {
        int64_t group, goal, support, startedAt, length;
        // With a goal of 1000, a length of 100 and a support of 30, half the time gives 1000 * 50
        // / 100 + 30 = 530.
        int64_t wayAt(int64_t time) const { return goal * (time - startedAt) / length + support; }
    };
    for (auto& race : call.master.rows("mstEventRace")) {
        auto groups = race.numbers("groupIds"), goals = race.numbers("goalPoints"), support = supportOf(call, race);
        std::vector<Runner> runners;
        std::vector<int64_t> arrivals;
        for (auto& times : arrivalsOf(call, race)) { // the first comes first
            auto place = size_t(std::ranges::find(groups, times["groupId"]) - groups.begin());
            // A team that the race doesn't name, or that has no goal, must stay out of both lists,
            // as they are matched by index below.
            if (place >= std::min(groups.size(), goals.size())) continue;
            auto length = std::max<int64_t>(times["endedAt"] - times["startedAt"], 1);
            runners.push_back({groups[place], goals[place], support[place], times["startedAt"], length});
            arrivals.push_back(times["endedAt"]);
        }
        // The order at the first arrival decides who gets which time. With goals of 1000 and times
        // from 0 to 100 and 0 to 125, the second team stands at 800 by then; a support of 250
        // makes that 1050, so it arrives at 100 and the other at 125. In a tie the earlier one
        // stays ahead.
        std::ranges::stable_sort(runners, std::greater(), [&](auto& runner) { return runner.wayAt(arrivals[0]); });
        for (size_t i = 0; i < runners.size(); ++i) {
            auto& runner = runners[i];
            Player::Key key{race["eventId"], race["termId"], runner.group};
            // The player's row, while arrivalsOf reads the master data: exchanged times never
            // enter the next calculation.
            auto result = call.player.edit("mstEventRaceResult", key);
            result.set("startedAt", runner.startedAt);
            result.set("endedAt", arrivals[i]);
            if (call.now < runner.startedAt) continue;
            auto left = std::max<int64_t>(runner.goal - runner.wayAt(std::min(call.now, arrivals[0])), 1);
            // Before its own arrival a team has at least 1 left. After the first arrival the rest
            // shrinks evenly: 200 left at 100, with an arrival at 125, is 200 * 15 / 25 = 120 at
            // 110. The divisor can't be 0, since a team due with the first has arrived by then.
            if (call.now >= arrivals[i])
                left = 0;
            else if (call.now > arrivals[0]) // the others come in one by one; nobody stands still before the goal
                left = std::max<int64_t>(left * (arrivals[i] - call.now) / (arrivals[i] - arrivals[0]), 1);
            call.player.edit("totalEventRace", key).set("totalPoint", runner.goal - left);
        }
    }
}

Value cheer(Call& call, int64_t questId, int64_t itemId) {
    auto spot = call.master.find("mstQuest", questId)["spotId"];
    auto path = call.master.find("mstSpotPath", {{"spotId", spot}});
    auto worth = call.master.find("mstQuestRacePoint", {{"questId", questId}, {"itemId", itemId}});
    if (!path || !worth) return {};
    auto eventId = path["targetId"] / termsOfEvent, term = path["targetId"] % termsOfEvent;
    auto race = call.master.find("mstEventRace", {{"eventId", eventId}, {"termId", term}});
    auto groups = race.numbers("groupIds"), support = supportOf(call, race);
    auto group = std::ranges::find(groups, path["targetValue"]);
    auto arrivals = arrivalsOf(call, race);
    // The list is sorted, so the race closes for cheering when its first arrival is due.
    bool isDecided = arrivals.empty() || arrivals[0]["endedAt"] <= call.now; // while he fought for it
    if (group == groups.end() || isDecided) return {};
    support[size_t(group - groups.begin())] += worth["addPoint"];
    call.player.edit("userEventRace", {eventId, term}).setNumbers("points", support);
    runRaces(call);
    return Value::dictionary(
        {{"termId", term}, {"groupId", *group}, {"addPoint", worth["addPoint"]}, {"itemId", itemId}});
}

// Doesn't note that it has paid; the caller must keep it to once for a race.
void payRace(Call& call, const Row& result) {
    auto race = call.master.find("mstEventRace",
                                 {{"eventId", result["eventId"]}, {"termId", result["targetId"] % termsOfEvent}});
    auto message = call.master.find("mstEvent", result["eventId"]).text("name") + "：" + race.text("name");
    for (auto giftId : race.numbers("giftIds")) sendPresents(call, giftId, message);
    auto support = supportOf(call, race);
    // Points for losing teams count as well: 30, 0 and 12 make 42, and a bonus gift of 2 becomes
    // 84.
    auto points = std::accumulate(support.begin(), support.end(), int64_t(0));
    if (points < 1) return;
    for (auto& gift : giftRows(call, race["bonusGiftId"]))
        sendPresent(call, gift["type"], gift["objectId"], gift["num"] * points, message);
}
void payMissedRaces(Call& call) {
    constexpr int64_t raceResult = 2;
    for (auto& script : call.master.all("mstEventScript", {{"playType", raceResult}})) {
        auto eventId = script["eventId"];
        // A flagId of 3 is the bit 8. Flags are read again for each script, so that several races
        // of one event don't erase each other's.
        auto flags = call.player.find("userEvent", {eventId})["scriptFlag"], told = int64_t(1) << script["flagId"];
        if (call.now < call.master.find("mstEvent", eventId)["endedAt"] || flags & told) continue;
        auto arrivals = call.master.all("mstEventRaceResult",
                                        {{"eventId", eventId}, {"termId", script["targetId"] % termsOfEvent}});
        // Whoever began to play after the last arrival gets nothing.
        bool wasThere =
            std::ranges::any_of(arrivals, [&](auto& team) { return call.user()["createdAt"] < team["endedAt"]; });
        if (!wasThere) continue;
        payRace(call, script);
        call.player.edit("userEvent", {eventId}).set("scriptFlag", flags | told);
    }
}
}
