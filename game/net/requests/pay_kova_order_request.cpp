#include "game/net/requests/pay_kova_order_request.h"
#include "engine/core/log.h"

namespace game {
void PayKovaOrderRequest::beginRequest(engine::Ref<BankShopEntity>) {
    engine::notBuilt("BankShopEntity.id");
    send();
}
std::string PayKovaOrderRequest::succeeded(const ResponseData& record) {
    engine::notBuilt("ZqGameSdk.pay");
    engine::notBuilt("ZqGameSdk.AppsFlyerTrackEvent_Charge");
    return JsonRequest::succeeded(record);
}
void PayKovaOrderRequest::failed() { engine::notBuilt("AccountingManager.OnCancelErrorPaymentStore"); }
}
