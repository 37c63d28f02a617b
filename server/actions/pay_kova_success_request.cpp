#include "server/rules/bank.h"

namespace server {
ANSWERS(action::PayKovaSuccess) {
    // A real server would ask the payment provider; here an order that was made counts as paid, once.
    auto name = "order " + call.text("cp_order_no");
    auto product = call.player.notes()[name];
    if (product <= 0) return Value::dictionary({{"result", product < 0 ? "ok" : "ng"}});
    deliverProduct(call, call.master.find("mstBankShop", product));
    call.player.notes().set(name, -product);
    return Value::dictionary({{"result", "ok"}});
}
}
