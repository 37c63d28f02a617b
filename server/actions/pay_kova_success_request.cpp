#include "server/rules/bank.h"

namespace server {
ANSWERS(action::PayKovaSuccess) {
    // A real server would ask the payment provider. Here an order is paid when the client knows of the payment, or a
    // test says so, and counts once.
    auto name = "order " + call.text("cp_order_no");
    bool isPaid = !call.text("order_no").empty() || call.player.notes()["paid for " + name];
    auto product = isPaid ? call.player.notes()[name] : 0;
    if (product <= 0) return Value::dictionary({{"result", product < 0 ? "ok" : "ng"}});
    deliverProduct(call, call.master.find("mstBankShop", product));
    call.player.notes().set(name, -product);
    return Value::dictionary({{"result", "ok"}});
}
}
