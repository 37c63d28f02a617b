#pragma once
// Orders a product of the stone shop; the publisher's payment takes over with the order's number. There is no callback:
// the payment reports to the purchase manager, and so does an order that fails.
#include "game/net/request_base.h"

namespace game {
struct BankShopEntity;

class PayKovaOrderRequest : public JsonRequest<wire::action::PayKovaOrder> {
public:
    ~PayKovaOrderRequest() override;
    void beginRequest(engine::Ref<BankShopEntity> bankShop);

protected:
    std::string succeeded(const ResponseData& record) override;
    void failed() override;

private:
    engine::Ref<BankShopEntity> bankShop_;
};
}
