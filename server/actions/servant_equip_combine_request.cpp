/*
 * Feeds up to twenty pieces of equipment to another piece. The price is worked out and paid first;
 * then each piece is checked, adds its experience and perhaps raises the limit, and is removed. At
 * the end the sum passes through campaigns and a chance grade into addExp.
 */
#include "server/rules/campaigns.h"
#include "server/rules/chance.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ServantEquipCombine) {
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto ids = call.numbers("materialUserSvtIds");
    call.need(isServantEquip(call, base["svtId"]) && !ids.empty() && ids.size() <= 20, "請選擇素材");
    auto priceOf = [&](const Row& piece) {
        return call.master.find("mstCombineQpSvtEquip", {{"rarity", rarityOf(call, piece)}, {"lv", piece["lv"]}})["qp"];
    };
    // This is the price for one piece. If the base costs 100 and one of three materials is a copy
    // that costs 150, the total is 450 before campaigns.
    auto price = priceOf(base);
    bool canRise = base["limitCount"] < call.master.find("mstSvt", base["svtId"])["limitMax"];
    for (auto id : ids) { // a dearer one of the same kind makes all of them as dear
        auto material = call.player.find("userSvt", {id});
        if (canRise && material["svtId"] == base["svtId"]) price = std::max(price, priceOf(material));
    }
    payQp(call, withCampaigns(call, {campaign::EquipCombineQp}, base, price * int64_t(ids.size()), true));
    int64_t normal = 0, passedOn = 0, limit = base["limitCount"];
    bool isFull = base["lv"] >= levelCap(call, base); // then only those that raise its cap are worth something
    for (auto id : ids) {
        auto material = freeServant(call, id);
        call.need(id != base["id"] && isServantEquip(call, material["svtId"]), "素材錯誤");
        bool isSame = material["svtId"] == base["svtId"];
        if (!isFull || (canRise && isSame)) {
            auto kind = call.master.find("mstSvt", material["svtId"])["combineMaterialId"];
            normal += call.master.find("mstCombineMaterial", {{"id", kind}, {"lv", material["lv"]}})["value"];
            constexpr int64_t passesAllOn = 2;
            // Such a piece also hands over the experience it has gathered. That is summed apart,
            // because neither campaigns nor the grade may multiply it.
            if (call.master.find("mstCombine", kind)["type"] == passesAllOn) passedOn += material["exp"];
        }
        // A copy counts for itself plus its own limit: a base at 1 that takes a copy at 2 reaches
        // 4, and what exceeds limitMax is cut off below.
        if (isSame) limit += material["limitCount"] ? material["limitCount"] + 1 : 1;
        removeServant(call, id);
    }
    // Set before addExp, so that the row already carries the raised limit when the experience is
    // added.
    base.set("limitCount", std::min(limit, call.master.find("mstSvt", base["svtId"])["limitMax"]));
    normal = withCampaigns(call, {campaign::EquipCombineExp}, base, normal, true);
    auto grade = chance::successGrade(withCampaigns(call, {campaign::EquipLargeSuccess}, base, chance::Great));
    normal = chance::applyGrade(normal, grade);
    addExp(call, base, normal + passedOn);
    return Value::dictionary({{"successResult", grade}, {"normalExp", normal}, {"addTotalExp", passedOn}});
}
}
