/*
 * Raises a servant's treasure device by merging other copies of the servant into it. Each copy is
 * checked and removed while its level is added up; then QP is paid for each level gained and the
 * new level is stored.
 */
#include "server/rules/campaigns.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::ServantTreasureDvcCombine) {
    auto base = call.owned("userSvt", {call.number("baseUserSvtId")});
    auto device = call.number("treasureDeviceId");
    auto level = base["treasureDeviceLv1"], most = call.master.find("mstTreasureDevice", device)["maxLv"];
    call.need(bool(call.master.find("mstSvtTreasureDevice", {{"svtId", base["svtId"]}, {"treasureDeviceId", device}})),
              "奧義錯誤");
    call.need(level < most, "奧義已達上限");
    auto ids = call.numbers("materialUserSvtIds");
    call.need(!ids.empty(), "請選擇素材");
    auto next = level;
    for (auto id : ids) {
        auto material = freeServant(call, id);
        call.need(id != base["id"] && material["svtId"] == base["svtId"], "素材錯誤");
        next += material["treasureDeviceLv1"];
        removeServant(call, id);
    }
    // Levels above the maximum are lost: 3 with copies of 1 and 2 makes 6, cut to 5 if maxLv is 5,
    // and the loop pays for steps 3 and 4.
    next = std::min(next, most);
    for (auto lv = level; lv < next; ++lv) {
        auto price = call.master.find("mstTreasureDeviceLv", {{"treaureDeviceId", device}, {"lv", lv}})["qp"];
        payQp(call, withCampaigns(call, {campaign::DeviceQp}, base, price));
    }
    base.set("treasureDeviceLv1", next);
    refreshStatus(call, base);
    return {};
}
}
