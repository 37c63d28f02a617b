/*
 * Books one purchase of a product and gives its stones. The counts of all products share one text
 * column of the user's row, which is read, raised by one and written back before giveStone() is
 * called.
 */
#include "server/rules/bank.h"
#include "server/rules/wallet.h"

namespace server {
// The player's purchases by product, joined by ",": the first is that of product 1.
static std::vector<int64_t> readCounts(const std::string& text) {
    std::vector<int64_t> counts;
    for (size_t at = 0; at < text.size(); at = std::min(text.find(',', at), text.size()) + 1)
        counts.push_back(toNumber(Value(text.substr(at))));
    return counts;
}
Delivery deliverProduct(Call& call, const Row& product) {
    auto user = call.user();
    auto counts = readCounts(user.text("getPay"));
    auto index = size_t(std::clamp<int64_t>(product["id"], 1, 1000) - 1);
    counts.resize(std::max(counts.size(), index + 1));
    // Has to look at the count before it is raised: with a firstPayId of 1, only a count of 0 is a
    // first purchase.
    bool isFirst = counts[index] < product["firstPayId"];
    ++counts[index];
    std::string text;
    for (auto count : counts) text += (text.empty() ? "" : ",") + std::to_string(count);
    user.set("getPay", text);

    Delivery stones{product[isFirst ? "getFreeStoneNum" : "freeStoneNum"],
                    product[isFirst ? "getChargeStoneNum" : "chargeStoneNum"]};
    giveStone(call, stones.freeStones, stones.chargeStones);
    return stones;
}
}
