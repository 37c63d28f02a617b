/*
 * Spends recovery items and gives raid points or action points for them.
 */
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::RecoverUseItem) {
    auto recover = call.master.find("mstRecover", call.number("recoverId"));
    auto item = call.master.find("mstItem", recover["targetId"]);
    auto num = call.number("num");
    call.need(item && num > 0, "無法使用");
    payItem(call, item["id"], num);
    constexpr int64_t raidPoints = 2;
    if (recover["target"] == raidPoints) {
        giveRaidPoints(call, item["value"] * num);
        return {};
    }
    auto most = call.user()["actMax"]; // a recovery gives a share of it, in thousandths
    bool isShare = item["type"] == item::AP_RECOVER;
    // The share is rounded up for one item and then multiplied: 500 thousandths of 141 make 71, so
    // two items give 142.
    giveActionPoints(call, num * (isShare ? (item["value"] * most + 999) / 1000 : item["value"]));
    return {};
}
}
