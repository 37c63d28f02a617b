/*
 * Delivers the product a store receipt speaks of and notes the answer under the receipt's hash, so
 * that the same receipt later gets the same answer and no second delivery.
 */
#include "game/net/wire/digest.h"
#include "server/rules/bank.h"

namespace server {
static Row findProduct(const Call& call, const std::string& receipt) {
    for (auto& product : call.master.rows("mstBankShop")) {
        for (auto column : {"googleShopId", "appleShopId"}) {
            auto name = product.text(column);
            // A product matches when its shop id stands anywhere in the receipt. Empty ids are
            // skipped, since an empty string is found in every text.
            if (!name.empty() && receipt.find(name) != std::string::npos) return product;
        }
    }
    return {};
}

ANSWERS(path::PurchaseByBank) {
    // A receipt may come again with a fresh time: it is known by itself and brings its stones once.
    auto receipt = call.text("purchaseData") + call.text("purchaseDataBase64");
    auto name = "receipt " + game::wire::hex(game::wire::sha256(receipt));
    if (Row delivered(call.player.notes().value(name)); delivered) return delivered.whole();
    auto product = findProduct(call, receipt);
    // A failure is not noted, so the receipt can be sent again once its product is known.
    if (!product) return Value::dictionary({{"result", "ng"}});
    auto stones = deliverProduct(call, product);
    auto success = Value::dictionary({{"result", "ok"},
                                      {"purchasedBankShopId", product["id"]},
                                      {"freeStoneNum", stones.freeStones},
                                      {"chargeStoneNum", stones.chargeStones}});
    call.player.notes().set(name, success);
    return success;
}
}
