/*
 * Keeps the score of events in which two sides compete. A side's total is a made-up share of the
 * others, which grows with time, plus the points that the player won for it. helpSide raises his
 * points and reckons the totals again, while tellWinner reads the winner from the master data and
 * not from these totals.
 */
#include "server/rules/matches.h"
#include "server/rules/gifts.h"

namespace server {
void runMatches(Call& call) {
    for (auto& period : call.master.rows("mstEventPoint")) {
        if (call.now < period["startedAt"]) continue;
        auto minutes = (std::min(call.now, period["endedAt"]) - period["startedAt"]) / 60;
        for (auto column : {"group1", "group2"}) {
            // After 90 minutes the second hour is running, so odd groups have 400 + 90 + 60 = 550
            // and even ones 490. The total is set, not added to, so repeated runs do no harm.
            // After the period's end the minutes stand still.
            for (auto group : period.numbers(column)) {
                // The others pull by turns, so neither side is ahead for long, unless the player helps it.
                auto ofOthers = 400 + minutes + (minutes / 60 % 2 == group % 2 ? 60 : 0);
                auto own = call.player.find("userEventPoint", {period["eventId"], group})["value"];
                call.player.edit("totalEventPoint", {period["eventId"], period["id"], group})
                    .set("totalPoint", ofOthers + own);
            }
        }
    }
}
void tellWinner(Call& call, int64_t questId, Value& success) {
    constexpr int64_t sideHasWon = 48, periodsOfEvent = 100;
    auto release = call.master.find("mstQuestRelease", {{"questId", questId}, {"type", sideHasWon}});
    if (!release) return;
    // The target packs both ids: 8012305 is period 5 of event 80123.
    auto period = call.master.find("mstEventPoint", {{"id", release["targetId"] % periodsOfEvent},
                                                     {"eventId", release["targetId"] / periodsOfEvent}});
    bool isFirst = std::ranges::count(period.numbers("group1"), release["value"]);
    auto giftId = period[isFirst ? "group1GiftId" : "group2GiftId"];
    sendPresents(call, giftId, period.text("name"));
    success.set("eventPointWinReward",
                Value::array({Value::dictionary({{"id", period["id"]}, {"winGroup1", isFirst}, {"giftId", giftId}})}));
}
void helpSide(Call& call, int64_t questId) {
    constexpr int64_t ofEvent = 1, ofSide = 4;
    auto side = call.master.find("mstQuestGroup", {{"questId", questId}, {"type", ofSide}});
    if (!side) return;
    auto event = call.master.find("mstQuestGroup", {{"questId", questId}, {"type", ofEvent}});
    // A quest that costs 20 action points brings its side 200.
    call.player.edit("userEventPoint", {event["groupId"], side["groupId"]})
        .add("value", 10 * call.master.find("mstQuest", questId)["actConsume"]);
    runMatches(call);
}
}
