#pragma once
// Hands in a store's receipt for stones. It is kept in a file until the server has taken it, so that what was paid for
// arrives whatever happens. The callback gets the "result" of the reply, also of a refusal.
#include "game/net/request_base.h"

namespace game {
class PurchaseByBankRequest : public JsonRequest<wire::path::PurchaseByBank> {
public:
    void beginRequest(const std::string& purchaseBaseData, const std::string& purchaseData, int32_t storeError,
                      const std::string& extraToken) {
        addField("purchaseData", purchaseData);
        if (!purchaseBaseData.empty()) addField("purchaseDataBase64", purchaseBaseData);
        addField("storeError", storeError);
        if (!extraToken.empty()) addField("signatureData", extraToken);
        send();
    }
    DatFileName::FILE_NAME getParameterFileName() override { return DatFileName::PURCHASE_BY_BANK_REQUEST_SAVE; }
    void requestCompleted(const ResponseList& responses) override;

    // What the last purchase brought.
    static inline int32_t purchasedBankShopId = 0, freeStoneNum = 0, chargeStoneNum = 0;

protected:
    std::string succeeded(const ResponseData& record) override;
};
}
