/*
 * Opens the box that a request is about and counts what is left in it. The constructor joins the
 * lottery's master row with the player's two rows, his progress and the numbers he has drawn, and
 * the other methods only read what it has gathered. What is left is not stored but worked out from
 * the drawn numbers. Apart from that, countBoxes turns each player's progress into a total.
 */
#include "server/rules/boxes.h"

namespace server {
Box::Box(Call& call) : lottery(call.master.find("mstBoxGacha", call.number("boxGachaId"))) {
    auto event = call.master.find("mstEvent", lottery["eventId"]);
    call.need(lottery && call.now < event["finishedAt"], "活動已結束");
    progress = call.player.edit("userBoxGacha", {lottery["id"]});
    history = call.player.edit("boxGachaHistory", {lottery["id"]});
    if (!progress["resetNum"]) progress.set("resetNum", 1); // the first box
    if (!history.value("numbers")) history.setNumbers("numbers", {});
    auto boxes = lottery.numbers("baseIds");
    call.need(!boxes.empty(), "活動已結束");
    // An index past the end stays with the last box: with 3 boxes, 5 becomes 2.
    auto index = std::min(size_t(progress["boxIndex"]), boxes.size() - 1);
    prizes = call.master.all("mstBoxGachaBase", {{"id", boxes[index]}});
}
int64_t Box::left(const Row& prize) const {
    // A prize with maxNum 10 whose "no" stands three times among the drawn numbers has 7 left.
    return prize["maxNum"] - std::ranges::count(history.numbers("numbers"), prize["no"]);
}
int64_t Box::left() const {
    int64_t all = 0;
    for (auto& prize : prizes) all += left(prize);
    return all;
}
bool Box::isLast() const {
    constexpr int64_t isLimited = 2;
    // Without the flag no box is the last.
    return lottery["flag"] & isLimited && size_t(progress["boxIndex"]) + 1 >= lottery.numbers("baseIds").size();
}
void countBoxes(Call& call) { // the others leave them to this player
    constexpr int64_t countsAll = int64_t(1) << 34;
    for (auto& progress : call.player.all("userBoxGacha")) {
        auto eventId = call.master.find("mstBoxGacha", progress["boxGachaId"])["eventId"];
        auto emptied = progress["resetNum"] - 1; // he begins with the first
        if (emptied < 1 || !(call.master.find("mstEventDetail", {{"eventId", eventId}})["flag"] & countsAll)) continue;
        auto total = call.player.edit("totalBoxGacha", {progress["boxGachaId"]});
        total.set("eventId", eventId);
        // Set and not added, so that counting again changes nothing: a resetNum of 4 gives 3 each
        // time.
        total.set("totalCount", emptied);
    }
}
}
