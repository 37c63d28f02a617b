#include "game/publisher/stone_orders.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/net/network_manager.h"
#include "game/net/requests/pay_kova_success_request.h"
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/net/sealed_file.h"
#include "game/publisher/accounting_manager.h"
#include "game/shop/age_verification_menu.h"
#include <set>

namespace game {
using Result = AccountingManager::Result;
REFLECT(StoneOrder, order, payment, userId, productId, price, time, isPaid, isCancelled, isResting)

namespace {
// What lies on the device. Orders that ended are remembered for a while, since a publisher may answer again.
struct OrderBook : Record {
    static constexpr auto File = DatFileName::PAYMENT_SAVE;
    static constexpr size_t EndedKept = 100, RestingKept = 100;
    List<Ref<StoneOrder>> orders{std::vector<Ref<StoneOrder>>()};
    List<std::string> ended{std::vector<std::string>()};
    REFLECTED(OrderBook)

    // What the disk doesn't take counts all the same, as long as the game runs, and is written with the next change.
    static inline Ref<OrderBook>& unwritten = perPlayer<Ref<OrderBook>>();

    // From reading to writing: another game over this folder has orders, too. Nobody is told anything meanwhile.
    struct Turn : engine::files::Lock {
        Turn() : Lock(sealed::path(File) + ".lock") {}
    };
    static Ref<OrderBook> read() {
        if (unwritten) return unwritten;
        auto book = engine::make<OrderBook>();
        Value stored;
        if (sealed::readEither(File, stored) != sealed::Result::Ok) return book;
        try {
            JsonManager::CreateByDictInside(*book, stored);
        } catch (const std::exception& failure) {
            log::error(std::string("the orders on the device can't be read whole: ") + failure.what());
        }
        std::erase(book->orders.own(), nullptr);
        book->ended.own();
        return book;
    }
    bool write() {
        bool isWritten = sealed::writeTwice(File, json::parse(JsonManager::toJson(*this)));
        unwritten = isWritten ? nullptr : Ref<OrderBook>(this);
        return isWritten;
    }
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
    void rest(StoneOrder& order) {
        order.isResting = true;
        auto isResting = [](auto& one) { return one->isResting; };
        auto& all = orders.own();
        if (size_t(std::ranges::count_if(all, isResting)) > RestingKept)
            all.erase(std::ranges::find_if(all, isResting));
    }
};
REFLECT(OrderBook, orders, ended)

std::multiset<std::string>& underWay = perPlayer<std::multiset<std::string>>(); // reports that await their answer

class StoneOrderReport : public PayKovaSuccessRequest {
public:
    static constexpr const char* Unanswered = "unanswered"; // or the server didn't get as far as the order
    std::string order;
    bool isAwaited = false; // by the player, in the shop

    ~StoneOrderReport() override {
        if (auto own = underWay.find(order); own != underWay.end()) underWay.erase(own);
    }
    bool isBackgroundRequest() override { return !isAwaited; }
    float getTimeout() override { return isAwaited ? PayKovaSuccessRequest::getTimeout() : 20; }
    // However the server refuses, the player goes on, and it is asked again after his next sign-in.
    std::optional<std::string> resultOfRefusal(const ResponseFailData&) override { return Unanswered; }

protected:
    void failed() override { completed(Unanswered); }
};

// The same for a receipt of the device's own store.
class ReceiptReport : public PurchaseByBankRequest {
public:
    bool isBackgroundRequest() override { return true; }
    std::optional<std::string> resultOfRefusal(const ResponseFailData& fail) override {
        auto result = script::text(fail.all, "result"); // that is an answer, too
        if (result) sealed::remove(getParameterFileName());
        return result.value_or(Failed);
    }
};

// The sum and the orders that it counts are stored in one step, so nothing counts twice, whenever the game ends.
bool countPrice(const StoneOrder& order) { // false: not on disk yet
    constexpr const char* Counted = "StoneOrderCounted";
    constexpr size_t Enough = 4000;
    using std::chrono::floor, std::chrono::days;
    auto monthOf = [](int64_t time) {
        std::chrono::year_month_day day(floor<days>(NetworkManager::getLocalDateTime(time)));
        return day.year() / day.month();
    };
    auto& store = engine::Preferences::plain();
    auto name = "\n" + order.order + " " + std::to_string(order.time) + "\n", counted = store.getText(Counted);
    if (counted.find(name) == counted.npos && monthOf(order.time) == monthOf(serverTime())) {
        counted += name;
        store.setText(Counted, counted.size() < Enough ? counted : counted.substr(counted.size() / 2));
        AgeVerificationMenu::SaveCumulativeAmount(AgeVerificationMenu::GetCumulativeAmount() + order.price);
    }
    return store.save();
}

void tell(const StoneOrder& order, Result result) {
    if (auto manager = AccountingManager::Instance()) manager->EndOrder(order, result);
}
}

List<Ref<StoneOrder>> StoneOrders::open() {
    auto orders = OrderBook::read()->orders.copy();
    std::erase_if(orders.own(), [](auto& one) { return one->isResting; });
    return orders;
}

bool StoneOrders::place(const Ref<StoneOrder>& order) {
    OrderBook::Turn turn;
    auto book = OrderBook::read();
    auto isSame = [&](auto& one) { return one->order == order->order && !one->isPaid; };
    std::erase_if(book->orders.own(), isSame); // a server may begin its numbers anew
    std::erase(book->ended.own(), order->order);
    book->orders.add(order);
    if (book->write()) return true;
    std::erase(book->orders.own(), order);
    return false;
}
void StoneOrders::paid(const std::string& order, const std::string& payment) {
    OrderBook::Turn turn;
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
    if (known->payment.empty()) known->payment = payment;
    known->isPaid = true;
    known->isCancelled = known->isResting = false;
    if (!book->write()) log::warn("a payment is not on disk: it has to be reported before the game ends");
}
void StoneOrders::cancelled(const std::string& order) {
    OrderBook::Turn turn;
    auto book = OrderBook::read();
    auto known = book->find(order);
    if (!known || known->isPaid) return;
    known->isCancelled = true;
    book->write();
}

void StoneOrders::answered(const std::string& number, const std::string& result, bool wasPaid) {
    constexpr int64_t Day = 86400, Patience = 30 * Day; // some pay in a shop, days later
    std::optional<OrderBook::Turn> turn(std::in_place);
    auto book = OrderBook::read();
    Ref<StoneOrder> order = book->find(number);
    if (!order) return;
    bool isDelivered = result == RequestBase::Done;
    if (!isDelivered && order->isPaid && !wasPaid) return send(*order); // he has paid meanwhile
    bool isUnpaid = result != StoneOrderReport::Unanswered && !order->isPaid &&
                    serverTime() > order->time + (order->isCancelled ? Day : Patience);
    if (isDelivered && countPrice(*order)) book->end(number);
    if (isUnpaid) book->rest(*order);
    if (isDelivered || isUnpaid) book->write();
    turn.reset();
    tell(*order, isDelivered ? Result::SUCCESS : Result::WAIT);
}

void StoneOrders::report(const std::string& number) {
    Ref<StoneOrder> order = OrderBook::read()->find(number);
    if (!order || (order->userId && order->userId != userId())) return;
    if (std::exchange(SendReceiptErrorFlag, false)) return tell(*order, Result::WAIT);
    if (!underWay.contains(number)) send(*order);
}
void StoneOrders::send(const StoneOrder& order) {
    auto request = NetworkManager::getRequest<StoneOrderReport>(
        [number = order.order, isPaid = order.isPaid](const std::string& result) { answered(number, result, isPaid); });
    underWay.insert(request->order = order.order);
    auto manager = AccountingManager::Instance();
    request->isAwaited = manager && manager->isWaitingFor(order.order);
    request->beginRequest(order.payment, order.order);
}
void StoneOrders::reportAll() {
    {
        OrderBook::Turn turn;
        if (auto book = OrderBook::read(); !book->orders.isEmpty()) book->write(); // heals a damaged file, or its copy
    }
    for (auto order : open()) report(order->order);
    NetworkManager::getRequest<ReceiptReport>([](const std::string& result) {
        auto manager = AccountingManager::Instance();
        if (manager && result == RequestBase::Done) manager->OnEndSendReceiptData(result);
    })->beginRetryRequest(true);
}
}
