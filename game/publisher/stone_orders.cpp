#include "game/publisher/paid_orders.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/common/per_player.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/net/network_manager.h"
#include "game/net/requests/pay_kova_success_request.h"
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/net/sealed_file.h"
#include "game/publisher/accounting_manager.h"
#include "game/shop/age_verification_menu.h"
#include <set>

namespace game {
using Result = AccountingManager::Result;
static constexpr auto File = DatFileName::PAYMENT_SAVE;
static auto& underWay = perPlayer<std::set<std::string>>(); // reports that have been sent and not answered

std::vector<PaidOrder> PaidOrders::all() {
    std::vector<PaidOrder> orders;
    Value stored;
    if (sealed::read(File, stored) != sealed::Result::Ok || !stored.find("orders")) return orders;
    for (auto& one : stored["orders"].items())
        orders.push_back(
            {one["order"].asText(), one["payment"].asText(), one["userId"].asInt(), int32_t(one["productId"].asInt())});
    return orders;
}
bool PaidOrders::store(const std::vector<PaidOrder>& orders) {
    if (orders.empty()) return sealed::remove(File), true;
    auto list = Value::array();
    for (auto& one : orders)
        list.add(Value::dictionary(
            {{"order", one.order}, {"payment", one.payment}, {"userId", one.userId}, {"productId", one.productId}}));
    return sealed::write(File, Value::dictionary({{"orders", list}}));
}

void PaidOrders::keep(const PaidOrder& order) {
    auto orders = all();
    if (std::ranges::find(orders, order.order, &PaidOrder::order) != orders.end()) return;
    orders.push_back(order);
    if (!store(orders)) log::warn("a payment is not on disk: it has to be reported before the game ends");
}

// The server's answer is noted before anybody hears of it.
class PaidOrderReport : public PayKovaSuccessRequest {
public:
    PaidOrder order;
    ~PaidOrderReport() override { underWay.erase(order.order); }

protected:
    std::string succeeded(const ResponseData& record) override {
        auto result = PayKovaSuccessRequest::succeeded(record);
        PaidOrders::answered(order, result == Done);
        tell(result == Done ? Result::SUCCESS : Result::ERROR);
        return result;
    }
    void failed() override { tell(Result::WAIT); } // the stones come after the next sign-in

private:
    void tell(Result result) {
        if (auto manager = AccountingManager::Instance()) manager->EndPaidOrder(order, result);
    }
};

void PaidOrders::answered(const PaidOrder& order, bool isPaid) {
    auto product = DataManager::getMasterData<BankShopMaster>().getEntityFromId(order.productId);
    if (isPaid && product) {
        AgeVerificationMenu::SaveCumulativeAmount(AgeVerificationMenu::GetCumulativeAmount() + product->GetPrice());
        engine::Preferences::plain().save();
    }
    auto orders = all();
    std::erase_if(orders, [&](auto& one) { return one.order == order.order; });
    store(orders);
}

void PaidOrders::report(const PaidOrder& order) {
    if (std::exchange(SendReceiptErrorFlag, false)) {
        if (auto manager = AccountingManager::Instance()) manager->EndPaidOrder(order, Result::WAIT);
        return;
    }
    if (!underWay.insert(order.order).second) return; // its answer is awaited already
    auto request = NetworkManager::getRequest<PaidOrderReport>();
    request->order = order;
    request->beginRequest(order.payment, order.order);
}
void PaidOrders::reportAll() {
    for (auto& order : all()) {
        if (order.userId == NetworkManager::UserId()) report(order);
    }
    NetworkManager::getRequest<PurchaseByBankRequest>([](const std::string& result) {
        auto manager = AccountingManager::Instance();
        if (manager && result == RequestBase::Done) manager->OnEndSendReceiptData(result);
    })->beginRetryRequest(true);
}
}
