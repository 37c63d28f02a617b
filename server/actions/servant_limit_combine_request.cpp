/*
 * Raises a servant's limit by one when its level has reached the cap, for the price listed under
 * its current limit.
 */
#include "server/rules/campaigns.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ServantLimitCombine) {
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto servant = call.master.find("mstSvt", base["svtId"]);
    call.need(base["limitCount"] < servant["limitMax"], "已達最高明度");
    call.need(base["lv"] >= levelCap(call, base), "尚未達到等級上限");
    auto cost =
        call.master.find("mstCombineLimit", {{"id", servant["combineLimitId"]}, {"svtLimit", base["limitCount"]}});
    // Campaigns act on the QP alone; the changed amount goes to payCost beside the row.
    payCost(call, cost, withCampaigns(call, {campaign::LimitQp}, base, cost["qp"]));
    base.add("limitCount", 1);
    refreshStatus(call, base);
    return Value::dictionary({{"getJoinSvts", Value::array()}});
}
}
