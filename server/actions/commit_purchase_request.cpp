/*
 * Completes the purchase noted under the given token. The note goes once buy is through, so the
 * same token is refused from then on.
 */
#include "server/rules/shop.h"

namespace server {
ANSWERS(action::CommitPurchase) {
    auto name = "purchase " + call.text("purchaseToken");
    Row pending(call.player.notes().value(name));
    call.need(bool(pending), "購買已取消");
    Given given;
    buy(call, given, call.master.find("mstShop", pending["id"]), pending["num"],
        call.master.find("mstShop", pending["drawn"]));
    call.player.notes().set(name, nullptr);
    return Value::dictionary({{"rewardInfos", servantsOf(given)}});
}
}
