#include "server/rules/races.h"
#include "server/rules/gifts.h"
#include <numeric>

namespace server {
namespace {
constexpr int64_t termsOfEvent = 100; // event and term in one number

std::vector<int64_t> supportOf(const Call& call, const Row& race) {
    auto points = call.player.find("userEventRace", {race["eventId"], race["termId"]}).numbers("points");
    points.resize(race.numbers("groupIds").size());
    return points;
}
}

void runRaces(Call& call) {
    for (auto& race : call.master.rows("mstEventRace")) {
        auto groups = race.numbers("groupIds"), goals = race.numbers("goalPoints"), support = supportOf(call, race);
        for (size_t i = 0; i < std::min(groups.size(), goals.size()); ++i) {
            auto times =
                call.master.find("mstEventRaceResult",
                                 {{"eventId", race["eventId"]}, {"termId", race["termId"]}, {"groupId", groups[i]}});
            if (!times || call.now < times["startedAt"]) continue;
            auto length = std::max<int64_t>(times["endedAt"] - times["startedAt"], 1);
            auto way = goals[i] * (call.now - times["startedAt"]) / length + support[i];
            auto total = call.now < times["endedAt"] ? std::min(way, goals[i] - 1) : goals[i];
            call.player.edit("totalEventRace", {race["eventId"], race["termId"], groups[i]}).set("totalPoint", total);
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
    if (group == groups.end()) return {};
    support[size_t(group - groups.begin())] += worth["addPoint"];
    call.player.edit("userEventRace", {eventId, term}).setNumbers("points", support);
    runRaces(call);
    return Value::dictionary(
        {{"termId", term}, {"groupId", *group}, {"addPoint", worth["addPoint"]}, {"itemId", itemId}});
}

void payRace(Call& call, const Row& result) {
    auto race = call.master.find("mstEventRace",
                                 {{"eventId", result["eventId"]}, {"termId", result["targetId"] % termsOfEvent}});
    auto message = call.master.find("mstEvent", result["eventId"]).text("name") + "：" + race.text("name");
    for (auto giftId : race.numbers("giftIds")) sendPresents(call, giftId, message);
    auto support = supportOf(call, race);
    auto points = std::accumulate(support.begin(), support.end(), int64_t(0));
    if (points < 1) return;
    for (auto& gift : call.master.all("mstGift", {{"id", race["bonusGiftId"]}}))
        sendPresent(call, gift["type"], gift["objectId"], gift["num"] * points, message);
}
void payMissedRaces(Call& call) {
    constexpr int64_t raceResult = 2;
    for (auto& script : call.master.all("mstEventScript", {{"playType", raceResult}})) {
        auto eventId = script["eventId"];
        auto flags = call.player.find("userEvent", {eventId})["scriptFlag"], told = int64_t(1) << script["flagId"];
        if (call.now < call.master.find("mstEvent", eventId)["endedAt"] || flags & told) continue;
        auto arrivals = call.master.all("mstEventRaceResult",
                                        {{"eventId", eventId}, {"termId", script["targetId"] % termsOfEvent}});
        bool wasThere =
            std::ranges::any_of(arrivals, [&](auto& team) { return call.user()["createdAt"] < team["endedAt"]; });
        if (!wasThere) continue;
        payRace(call, script);
        call.player.edit("userEvent", {eventId}).set("scriptFlag", flags | told);
    }
}
}
