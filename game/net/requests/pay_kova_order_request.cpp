#include "game/net/requests/pay_kova_order_request.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/zq_callback_listener.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/userdata/user_game.h"

namespace game {
PayKovaOrderRequest::~PayKovaOrderRequest() = default;

void PayKovaOrderRequest::beginRequest(engine::Ref<BankShopEntity> bankShop) {
    bankShop_ = bankShop;
    addField("bankShopId", bankShop->id);
    send();
}
std::string PayKovaOrderRequest::succeeded(const ResponseData& record) {
    auto player = UserGameMaster::getSelfUserGame();
    auto& product = *bankShop_;
    product.m_bfirst = AccountingManager::isFirstPurchase(product, *player);
    if (auto manager = AccountingManager::Instance()) manager->SetOrder(record.text("out_trade_no"));
    ZqGameSdk::pay(ZqCallbackListerner::User_id, ZqCallbackListerner::User_name, ZqCallbackListerner::User_role,
                   ZqGameSdk::SERVER_ID, product.googlePrice,
                   product.m_bfirst ? product.GetFirstStoneNum() : product.GetStoneNum(), record.text("out_trade_no"),
                   product.name, product.priceDetail, "111");
    ZqGameSdk::AppsFlyerTrackEvent_Charge(std::to_string(player->userId), player->name, std::to_string(player->lv),
                                          product.googleShopId, std::to_string(product.twdPrice));
    return JsonRequest::succeeded(record);
}
void PayKovaOrderRequest::failed() {
    if (auto manager = AccountingManager::Instance()) manager->OnCancelErrorPaymentStore();
}
}
