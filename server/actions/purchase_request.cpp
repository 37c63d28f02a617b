/*
 * Buys a shop entry, either at once or in two steps. For a lottery the prize is drawn first and
 * named in the answer. An entry that needs a commit is then only noted, under a token for the
 * client. Any other is bought right away.
 */
#include "server/rules/chance.h"
#include "server/rules/shop.h"

namespace server {
// A lottery entry stands for one of its group, whichever luck picks.
static Row drawn(const Call& call, const Row& shop) {
    constexpr int64_t lottery = 16;
    // An empty row tells the caller that nothing had to be drawn.
    if (shop["purchaseType"] != lottery) return {};
    std::vector<Row> group;
    for (auto& member : call.master.all("mstShopGroup", {{"groupId", shop.numbers("targetIds").at(0)}})) {
        // Entries that are used up for this player drop out before luck picks.
        if (auto row = call.master.find("mstShop", member["shopId"]); row && isLeft(call, row)) group.push_back(row);
    }
    call.need(!group.empty(), "商品已下架");
    return group[size_t(chance::below(int64_t(group.size())))];
}

ANSWERS(action::Purchase) {
    auto shop = onSale(call, "mstShop", call.number("id"));
    auto prize = drawn(call, shop);
    auto success = Value::dictionary({{"rewardInfos", Value::array()}, {"eventActivityPointAddFlag", 0}});
    if (prize) success.set("lotteryShopId", prize["id"]);
    if (needsCommit(shop)) {
        auto token = std::to_string(call.player.newId());
        // The drawn entry is kept too, as the client has already been told which one it is.
        call.player.notes().set(
            "purchase " + token,
            Value::dictionary({{"id", shop["id"]}, {"drawn", prize["id"]}, {"num", call.number("num")}}));
        success.set("purchaseToken", token);
        return success;
    }
    Given given;
    buy(call, given, shop, call.number("num"), prize);
    success.set("rewardInfos", servantsOf(given));
    return success;
}
}
