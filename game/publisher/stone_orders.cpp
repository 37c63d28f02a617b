#include "game/publisher/stone_orders.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/pay_kova_success_request.h"
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/net/sealed_file.h"
#include "game/publisher/accounting_manager.h"
#include "game/shop/age_verification_menu.h"
#include <set>

namespace game {
using Result = AccountingManager::Result;
REFLECT(StoneOrder, order, payment, userId, productId, price, time, isCancelled)

namespace {
// What lies on the device. Orders that ended are remembered for a while, since a publisher may answer again.
struct OrderBook : Record {
    static constexpr auto File = DatFileName::PAYMENT_SAVE;
    static constexpr size_t EndedKept = 100;
    List<Ref<StoneOrder>> orders{std::vector<Ref<StoneOrder>>()};
    List<std::string> ended{std::vector<std::string>()};
    REFLECTED(OrderBook)

    static Ref<OrderBook> read() {
        auto book = engine::make<OrderBook>();
        Value stored;
        if (sealed::readEither(File, stored) != sealed::Result::Ok) return book;
        try {
            JsonManager::CreateByDictInside(*book, stored);
        } catch (const std::exception& failure) {
            log::error(std::string("the orders on the device can't be read whole: ") + failure.what());
        }
        return book;
    }
    bool write() const { return sealed::writeTwice(File, json::parse(JsonManager::toJson(*this))); }
    StoneOrder* find(const std::string& order) const {
        for (auto one : orders) {
            if (one->order == order) return one.get();
        }
        return nullptr;
    }
    bool hasEnded(const std::string& order) const { return std::ranges::find(ended, order) != ended.end(); }
    void end(const std::string& order) {
        std::erase_if(orders.own(), [&](auto& one) { return one->order == order; });
        auto& names = ended.own();
        names.push_back(order);
        if (names.size() > EndedKept) names.erase(names.begin());
    }
};
REFLECT(OrderBook, orders, ended)

std::set<std::string>& underWay = perPlayer<std::set<std::string>>(); // reports that have been sent and not answered

class StoneOrderReport : public PayKovaSuccessRequest {
public:
    static constexpr const char* Unanswered = "unanswered"; // or the server didn't get as far as the order
    std::string order;
    bool isAwaited = false; // by the player, in the shop

    ~StoneOrderReport() override { underWay.erase(order); }
    bool isBackgroundRequest() override { return !isAwaited; }
    float getTimeout() override { return isAwaited ? PayKovaSuccessRequest::getTimeout() : 20; }
    // However the server refuses, the player goes on, and it is asked again after his next sign-in.
    std::optional<std::string> resultOfRefusal(const ResponseFailData&) override { return Unanswered; }

protected:
    void failed() override { completed(Unanswered); }
};

// The sum and the order that it counts last are stored in one step, so nothing counts twice, whenever the game ends.
void countPrice(const StoneOrder& order) {
    constexpr const char* LastCounted = "StoneOrderCounted";
    using std::chrono::floor, std::chrono::days;
    auto monthOf = [](int64_t time) {
        std::chrono::year_month_day day(floor<days>(NetworkManager::getLocalDateTime(time)));
        return day.year() / day.month();
    };
    auto& store = engine::Preferences::plain();
    auto name = order.order + " " + std::to_string(order.time);
    if (store.getText(LastCounted) == name || monthOf(order.time) != monthOf(serverTime())) return;
    store.setText(LastCounted, name);
    AgeVerificationMenu::SaveCumulativeAmount(AgeVerificationMenu::GetCumulativeAmount() + order.price);
    store.save();
}

void tell(const StoneOrder& order, Result result) {
    if (auto manager = AccountingManager::Instance()) manager->EndOrder(order, result);
}
}

List<Ref<StoneOrder>> StoneOrders::open() { return OrderBook::read()->orders; }

bool StoneOrders::place(const Ref<StoneOrder>& order) {
    auto book = OrderBook::read();
    auto isSame = [&](auto& one) { return one->order == order->order && one->payment.empty(); };
    std::erase_if(book->orders.own(), isSame); // a server may begin its numbers anew
    std::erase(book->ended.own(), order->order);
    book->orders.add(order);
    return book->write();
}
void StoneOrders::paid(const std::string& order, const std::string& payment) {
    auto book = OrderBook::read();
    if (book->hasEnded(order)) return;
    auto known = book->find(order);
    if (!known) {
        auto found = engine::make<StoneOrder>(); // an older installation's, or its record was lost
        found->order = order;
        found->time = serverTime();
        known = found.get();
        book->orders.add(found);
    }
    known->payment = payment;
    known->isCancelled = false;
    if (!book->write()) log::warn("a payment is not on disk: it has to be reported before the game ends");
}
void StoneOrders::cancelled(const std::string& order) {
    auto book = OrderBook::read();
    auto known = book->find(order);
    if (!known || !known->payment.empty()) return;
    known->isCancelled = true;
    book->write();
}

void StoneOrders::answered(const std::string& number, const std::string& result) {
    constexpr int64_t Patience = 30 * 86400; // some pay in a shop, days later
    auto book = OrderBook::read();
    Ref<StoneOrder> order = book->find(number);
    if (!order) return;
    bool isDelivered = result == RequestBase::Done;
    bool isUnpaid = result != StoneOrderReport::Unanswered && order->payment.empty() &&
                    (order->isCancelled || serverTime() > order->time + Patience);
    if (isDelivered) countPrice(*order);
    if (isDelivered || isUnpaid) {
        book->end(number);
        book->write();
    }
    tell(*order, isDelivered ? Result::SUCCESS : Result::WAIT);
}

void StoneOrders::report(const std::string& number) {
    Ref<StoneOrder> order = OrderBook::read()->find(number);
    if (!order || (order->userId && order->userId != userId())) return;
    if (std::exchange(SendReceiptErrorFlag, false)) return tell(*order, Result::WAIT);
    if (!underWay.insert(number).second) return; // its answer is awaited already
    auto request =
        NetworkManager::getRequest<StoneOrderReport>([number](const std::string& result) { answered(number, result); });
    request->order = number;
    auto manager = AccountingManager::Instance();
    request->isAwaited = manager && manager->isWaitingFor(number);
    request->beginRequest(order->payment, number);
}
void StoneOrders::reportAll() {
    for (auto order : open()) report(order->order);
    NetworkManager::getRequest<PurchaseByBankRequest>([](const std::string& result) {
        auto manager = AccountingManager::Instance();
        if (manager && result == RequestBase::Done) manager->OnEndSendReceiptData(result);
    })->beginRetryRequest(true);
}
}
