/*
 * Raises one of a servant's three skills by one level, for the price listed under its current
 * level, with campaigns applied to the QP.
 */
#include "server/rules/campaigns.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ServantSkillCombine) {
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto slot = call.number("num"); // from 1
    call.need(slot >= 1 && slot <= 3, "技能錯誤");
    auto column = "skillLv" + std::to_string(slot);
    auto id = call.master.find("mstSvt", base["svtId"])["combineSkillId"];
    auto cost = call.master.find("mstCombineSkill", {{"id", id}, {"skillLv", base[column]}});
    // Level 10 is the last, and a level without a cost row ends the climb too.
    call.need(base[column] < 10 && cost, "技能已達上限");
    payCost(call, cost, withCampaigns(call, {campaign::SkillQp}, base, cost["qp"]));
    base.add(column, 1);
    refreshStatus(call, base);
    return {};
}
}
