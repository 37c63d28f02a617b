/*
 * Feeds up to twenty cards to one base card. The QP for all of them are paid first. Then each card
 * adds its experience, raises HP and ATK if it is of that kind, and is removed. The sum goes
 * through the campaigns and the luck of the success grade before the base receives it.
 */
#include "server/rules/campaigns.h"
#include "server/rules/chance.h"
#include "server/rules/missions.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
constexpr int64_t StatusUp = 7; // a kind of servant that is eaten for HP and ATK

// What the material is worth to this base; more when their classes fit.
static int64_t expOf(const Call& call, const Row& base, const Row& material) {
    auto fed = call.master.find("mstSvt", material["svtId"]), eater = call.master.find("mstSvt", base["svtId"]);
    auto exp =
        call.master.find("mstCombineMaterial", {{"id", fed["combineMaterialId"]}, {"lv", material["lv"]}})["value"];
    auto group = call.master.find("mstClass", fed["classId"])["groupType"];
    auto eaterGroup = call.master.find("mstClass", eater["classId"])["groupType"];
    // Group 3 fits every base; the others have to be of the very same class.
    bool isFitting = group == 3 || (group == eaterGroup && fed["classId"] == eater["classId"]);
    // The bonus is counted in thousandths and rounded up: at 1200, 999 experience become 1199.
    return isFitting ? (exp * call.master.constant("SAME_CLASS_MULI_EXP") + 999) / 1000 : exp;
}
static void raise(Call& call, Row base, const Row& material) {
    // The limits come from the base's rarity, while the choice between first and second limit
    // depends on the card that is eaten.
    auto limits = call.master.find("mstSvtRarity", {{"rarity", rarityOf(call, base)}});
    auto gift = call.master.find("mstSvtLimit", {{"svtId", material["svtId"]}, {"limitCount", material["limitCount"]}});
    bool isStrong = gift["rarity"] >= 4; // those go beyond the first limit
    auto add = [&](std::string_view column, int64_t steps, std::string_view first, std::string_view second) {
        auto most = limits[isStrong ? second : first];
        // Stops at the limit but never lowers: with a limit of 1000 and 50 steps, 980 becomes
        // 1000, while 1500 from stronger cards stays 1500.
        if (steps > 0) base.set(column, std::max(base[column], std::min(base[column] + steps, most)));
    };
    add("adjustHp", gift["hpBase"], "hpAdjustMax", "hpAdjustSecondMax");
    add("adjustAtk", gift["atkBase"], "atkAdjustMax", "atkAdjustSecondMax");
}

ANSWERS(action::ServantCombine) {
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto ids = call.numbers("materialUserSvtIds");
    call.need(!ids.empty() && ids.size() <= 20, "請選擇素材");
    auto price = call.master.find("mstCombineQp", {{"rarity", rarityOf(call, base)}, {"lv", base["lv"]}})["qp"];
    // The price for one card follows the base's rarity and present level; at 400, five cards cost
    // 2000 before campaigns.
    payQp(call, withCampaigns(call, {campaign::CombineQp}, base, price * int64_t(ids.size()), true));
    int64_t exp = 0;
    for (auto id : ids) {
        // The base would otherwise be removed below while it still has experience to receive.
        call.need(id != base["id"], "不能以自身為素材");
        auto material = freeServant(call, id);
        if (call.master.find("mstSvt", material["svtId"])["type"] == StatusUp) raise(call, base, material);
        exp += expOf(call, base, material);
        removeServant(call, id);
    }
    // Campaigns work on the sum, not on each card.
    exp = withCampaigns(call, {campaign::CombineExp, campaign::ExchangeExp}, base, exp, true);
    countDeed(call, deed::ServantStrengthened, 1, base["svtId"]);
    constexpr int64_t BeginningIsOver = 1 << 2; // with it new players are no longer led
    auto user = call.user();
    user.set("tutorial1", user["tutorial1"] | BeginningIsOver);
    auto grade = chance::successGrade(withCampaigns(call, {campaign::LargeSuccess}, base, chance::Great));
    // Comes last, so the price above was for the level the base had before the meal.
    addExp(call, base, chance::applyGrade(exp, grade));
    return Value::dictionary({{"successResult", grade}});
}
}
