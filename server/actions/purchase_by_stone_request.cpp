/*
 * Trades stones for one effect: refilled action or raid points, or more places for friends,
 * servants or equipment.
 */
#include "server/rules/shop.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::PurchaseByStone) {
    // Once, whatever "num" says: some callers send the price there.
    auto shop = onSale(call, "mstStoneShop", call.number("id"));
    payStone(call, shop["price"]);
    auto user = call.user();
    auto extend = [&](std::string_view column, std::string_view limit) {
        constexpr int64_t step = 5;
        // The whole step has to fit: with 98 places and a limit of 100, the purchase is refused
        // rather than cut to two.
        call.need(user[column] + step <= call.master.constant(limit), "已達上限");
        user.add(column, step);
    };
    enum Effect : int64_t { ActRecover = 2, ExtendFriends = 11, ExtendServants = 12, ExtendEquip = 13, RpRecover = 14 };
    switch (shop["effect"]) {
    // Gives as many points as the player's full bar holds, however many he has left.
    case ActRecover: giveActionPoints(call, user["actMax"]); break;
    case ExtendFriends: extend("friendKeep", "MAX_FRIEND"); break;
    case ExtendServants: extend("svtKeep", "MAX_USER_SVT"); break;
    case ExtendEquip: extend("svtEquipKeep", "MAX_USER_SVT_EQUIP"); break;
    case RpRecover: giveRaidPoints(call, call.master.constant("MAX_RP")); break;
    default: call.refuse("商品已下架");
    }
    return {};
}
}
