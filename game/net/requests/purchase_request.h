#pragma once
// Buys in a shop. The reply holds "rewardInfos" and "eventActivityPointAddFlag", for a drawn prize "lotteryShopId", and
// a "purchaseToken" when the player must confirm first.
#include "game/net/request_base.h"

namespace game {
class PurchaseRequest : public SuccessRequest<wire::action::Purchase> {
public:
    void beginRequest(int32_t id, int32_t num) {
        addField("id", id);
        addField("num", num);
        send();
    }
};
}
