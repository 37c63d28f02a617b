/*
 * Raises the value of one of a servant's command cards by an item, count times over. Each step is
 * paid in QP at the price of the band reached by then, so the price can change on the way. The
 * items are paid after the loop, in one go.
 */
#include "server/rules/wallet.h"

namespace server {
// Takes the first band that reaches up to the value, and -1 has no upper end. The rows therefore
// have to stand in rising order with the open one last.
static Row bandOf(const Call& call, int64_t param) {
    for (auto& band : call.master.rows("mstCommandCardRankParam")) {
        if (param <= band["rankMaxParam"] || band["rankMaxParam"] == -1) return band;
    }
    return {};
}

ANSWERS(action::CommandCardExceed) {
    auto base = call.owned("userSvt", {call.number("userSvtId")});
    auto cards = call.master.find("mstSvt", base["svtId"]).numbers("cardIds");
    auto index = call.number("idx"), count = call.number("exceedCount");
    auto item = call.master.find("mstItem", call.number("useItemId"));
    constexpr int64_t raisesCards = 25;
    call.need(index >= 0 && index < int64_t(cards.size()) && count > 0 && item["type"] == raisesCards, "強化錯誤");
    auto row = call.player.edit("userSvtCommandCard", {base["svtId"]});
    auto params = row.numbers("commandCardParam");
    // Cards without a value yet start at zero.
    params.resize(cards.size());
    auto& param = params[size_t(index)];
    auto most = call.master.constant("COMMAND_CARD_PRM_UP_MAX");
    for (int64_t i = 0; i < count; ++i) {
        call.need(param < most, "指令卡已達上限");
        payQp(call, bandOf(call, param)["useQp"]);
        // The last step may be cut short: 490 and 20 more give 500 if that is the most.
        param = std::min(param + item["value"], most);
    }
    payItem(call, item["id"], count);
    row.setNumbers("commandCardParam", params);
    row.set("updatedAt", call.now);
    return {};
}
}
