/*
 * Draws one to ten prizes from an event's box, against payment in an item. Every draw enters its
 * prize in the history before the next one begins, because the chances follow from what is left. A
 * rare prize or an empty box lets the player reset it, except when it is the last box.
 */
#include "server/rules/boxes.h"
#include "server/rules/chance.h"
#include "server/rules/gifts.h"
#include "server/rules/wallet.h"

namespace server {
static void sendPrize(Call& call, int64_t giftId) { // by the present box; a costume can be worn at once
    for (auto& row : giftRows(call, giftId)) {
        Given worn;
        if (row["type"] == gift::COSTUME_RELEASE)
            give(call, worn, gift::COSTUME_GET, row["objectId"], row["num"]);
        else
            sendForGood(call, row, "活動抽獎");
    }
}
ANSWERS(action::BoxGachaDraw) {
    Box box(call);
    auto num = call.number("num");
    // Checks the whole number before anything is paid, so the loop can't run out of prizes
    // halfway.
    call.need(num >= 1 && num <= 10 && num <= box.left(), "獎品不足");
    payItem(call, box.lottery["payTargetId"], box.lottery["payValue"] * num);
    std::vector<int64_t> gifts, numbers, rare;
    for (int64_t i = 0; i < num; ++i) {
        // Weighs each prize by its pieces left, anew for every draw: with 1 and 99 left, the first
        // has a chance of 1 in 100.
        std::vector<int64_t> weights;
        for (auto& prize : box.prizes) weights.push_back(box.left(prize));
        auto& prize = box.prizes[chance::pick(weights)];
        constexpr int64_t oneGift = 1;
        if (prize["type"] == oneGift) {
            sendPrize(call, prize["targetId"]);
        } else {
            for (auto& reward : call.master.all("mstEventReward", {{"eventId", box.lottery["eventId"]}})) {
                if (reward["groupId"] == prize["targetId"]) sendPresents(call, reward["giftId"], "活動抽獎");
            }
        }
        // Keeps the position within this draw, counted from 0, and not the prize's number.
        if (prize["isRare"]) rare.push_back(i);
        gifts.push_back(prize["targetId"]);
        numbers.push_back(prize["no"]);
        auto drawn = box.history.numbers("numbers");
        drawn.push_back(prize["no"]);
        box.history.setNumbers("numbers", drawn);
        if (prize["isRare"]) box.progress.set("isReset", true); // whoever has the best prize may go on
    }
    box.progress.add("drawNum", num);
    if (!box.left()) box.progress.set("isReset", true);
    // Has to follow the lines that allow a reset, for it overrules them.
    if (box.isLast()) box.progress.set("isReset", false);
    return Value::dictionary(
        {{"giftIds", toList(gifts)}, {"resultNumbers", toList(numbers)}, {"rareIndex", toList(rare)}});
}
}
