/*
 * Opens an order for a product on sale and notes the product under its number, where
 * PayKovaSuccess looks for it.
 */
#include "server/rules/shop.h"

namespace server {
ANSWERS(action::PayKovaOrder) {
    auto product = onSale(call, "mstBankShop", call.number("bankShopId"));
    auto order = std::to_string(call.player.id()) + "-" + std::to_string(call.player.newId());
    call.player.notes().set("order " + order, product["id"]);
    return Value::dictionary({{"out_trade_no", order}});
}
}
