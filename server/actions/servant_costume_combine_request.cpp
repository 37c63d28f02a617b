/*
 * Unlocks one costume for a servant: it must exist for that servant, not be open yet and be
 * allowed by mayMakeCostume. Then the price is taken and the costume is handed over as a gift.
 */
#include "server/rules/gifts.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ServantCostumeCombine) {
    auto id = call.number("baseUserSvtId");
    auto base = call.player.find("userSvtStorage", {id}); // he may stay there
    if (!base) base = call.owned("userSvt", {id});
    auto svtId = base["svtId"], costume = call.number("costumeId");
    call.need(bool(call.master.find("mstSvtCostume", {{"svtId", svtId}, {"id", costume}})), "找不到服裝");
    auto owned = call.player.find("userSvtCollection", {svtId}).numbers("costumeIds");
    call.need(!std::ranges::count(owned, costume), "服裝已開放");
    call.need(mayMakeCostume(call, svtId, costume), "尚未滿足開放條件");
    payCost(call, call.master.find("mstCombineCostume", {{"svtId", svtId}, {"costumeId", costume}}));
    Given given;
    // The gift's object number packs both ids: servant 100100 with costume 11 becomes 10010011.
    give(call, given, gift::COSTUME_GET, svtId * 100 + costume, 1);
    return {};
}
}
