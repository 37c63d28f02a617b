/*
 * Lifts the level cap of a servant that has reached both its last limit and its current cap, for
 * QP and one item.
 */
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ServantLevelExceed) {
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto rarity = rarityOf(call, base), count = base["exceedCount"];
    auto limitMax = call.master.find("mstSvt", base["svtId"])["limitMax"];
    call.need(base["limitCount"] >= limitMax && base["lv"] >= levelCap(call, base), "尚未達到等級上限");
    // The next step must exist, but the price stands in the current one: going from 2 to 3 needs
    // row 3 and pays the qp of row 2.
    call.need(bool(call.master.find("mstSvtExceed", {{"rarity", rarity}, {"exceedCount", count + 1}})), "已達上限");
    payQp(call, call.master.find("mstSvtExceed", {{"rarity", rarity}, {"exceedCount", count}})["qp"]);
    constexpr int64_t grail = 7999;
    payItem(call, grail, 1);
    base.add("exceedCount", 1);
    return {};
}
}
