/*
 * Sells servants and other cards, then command codes. Each is checked, paid for and removed before
 * the next one's turn. An id that is sent twice thus meets a card already gone.
 */
#include "server/rules/command_codes.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
static void pay(Call& call, const Row& prices, int64_t times) {
    giveQp(call, prices["sellQp"] * times);
    giveMana(call, prices["sellMana"] * times);
    giveRarePri(call, prices["sellRarePri"] * times);
}
// Raised ones bring more: servants by their treasure device, everything else by its ascension.
static int64_t worth(const Call& call, const Row& owned, const Row& kind) {
    constexpr int64_t alwaysOnce = 3, normal = 1, heroine = 2;
    // Cards of this combine type bring the plain price, however far they were raised.
    if (call.master.find("mstCombine", kind["combineMaterialId"])["type"] == alwaysOnce) return 1;
    bool isServant = kind["type"] == normal || kind["type"] == heroine;
    // A servant with its treasure device at level 3 brings three times the price, and at least
    // once the price at level 0. Another card with limitCount 4 brings five times.
    return isServant ? std::max<int64_t>(owned["treasureDeviceLv1"], 1) : owned["limitCount"] + 1;
}

ANSWERS(action::SellServant) {
    auto idsOf = [&](std::string_view field) {
        std::vector<int64_t> ids;
        auto list = call.json(field);
        // A field that holds no list means there is nothing of this sort to sell.
        if (!list.isArray()) return ids;
        for (auto& entry : list.items()) ids.push_back(Row(entry)["id"]);
        return ids;
    };
    for (auto id : idsOf("sellData")) {
        auto servant = freeServant(call, id);
        auto kind = call.master.find("mstSvt", servant["svtId"]);
        constexpr int64_t heroine = 2;
        call.need(kind["type"] != heroine, "無法出售");
        // Has to come before the removal, as the worth is read from the card's own row.
        pay(call, kind, worth(call, servant, kind));
        removeServant(call, id);
    }
    for (auto id : idsOf("sellCommandCode")) {
        auto code = call.owned("userCommandCode", {id});
        call.need(!(code["status"] & 1), "已鎖定");
        call.need(!isAttached(call, id), "刻印使用中");
        pay(call, call.master.find("mstCommandCode", code["commandCodeId"]), 1);
        call.player.remove("userCommandCode", {id});
    }
    return {};
}
}
