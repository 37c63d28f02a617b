/*
 * Sends the id of a shop product, turns the reply into an order record on the device, and only
 * then opens the publisher's payment. The product is held from beginRequest on, because succeeded
 * reads its price, names and stone numbers. An order that can't be carried on ends in cancel,
 * which reports to the purchase manager instead.
 */
#include "game/net/requests/pay_kova_order_request.h"
#include "game/common/signed_in.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/net/network_ui.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/stone_orders.h"
#include "game/publisher/zq_callback_listener.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/userdata/user_game.h"

namespace game {
// The header only declares BankShopEntity. Here its table is included, so the reference is
// released where the type is complete.
PayKovaOrderRequest::~PayKovaOrderRequest() = default;

static void cancel() {
    if (auto manager = AccountingManager::Instance()) manager->OnCancelErrorPaymentStore();
}

void PayKovaOrderRequest::beginRequest(engine::Ref<BankShopEntity> bankShop) {
    bankShop_ = bankShop;
    addField("bankShopId", bankShop->id);
    send();
}
std::string PayKovaOrderRequest::succeeded(const ResponseData& record) {
    auto player = UserGameMaster::getSelfUserGame();
    auto& product = *bankShop_;
    auto order = engine::make<StoneOrder>();
    order->order = record.text("out_trade_no");
    order->userId = player->userId;
    order->productId = product.id;
    order->price = product.GetPrice();
    order->time = serverTime();
    // Without a number there is nothing to pay under, so this ends before anything is stored. The
    // comma runs failed() first, then Failed is returned.
    if (order->order.empty()) return failed(), Failed;
    if (!StoneOrders::place(order)) { // what isn't on disk could be paid for and lost
        NetworkUi::current().openDialog(NetworkUi::Dialog::Warning, "", text("NETWORK_ERROR_DISK_FULL"),
                                        [](bool) { cancel(); });
        return Failed;
    }
    // Has to be set before pay, which picks GetFirstStoneNum or GetStoneNum by it.
    product.m_bfirst = AccountingManager::isFirstPurchase(product, *player);
    if (auto manager = AccountingManager::Instance()) manager->SetOrder(order->order);
    ZqGameSdk::pay(ZqCallbackListerner::User_id, ZqCallbackListerner::User_name, ZqCallbackListerner::User_role,
                   ZqGameSdk::SERVER_ID, product.googlePrice,
                   product.m_bfirst ? product.GetFirstStoneNum() : product.GetStoneNum(), order->order, product.name,
                   product.priceDetail, "111");
    ZqGameSdk::AppsFlyerTrackEvent_Charge(std::to_string(player->userId), player->name, std::to_string(player->lv),
                                          product.googleShopId, std::to_string(product.twdPrice));
    return JsonRequest::succeeded(record);
}
void PayKovaOrderRequest::failed() { cancel(); }
}
