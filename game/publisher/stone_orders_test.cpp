// What the player pays for comes, once, whatever happens between any two steps.
#include "engine/device/files.h"
#include "engine/device/native_class.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/net/sealed_file.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/stone_orders.h"
#include "game/publisher/zq_callback_listener.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/shop/age_verification_menu.h"
#include "server/test_player.h"

using namespace game;
using engine::Value;
using Result = AccountingManager::Result;
using Fault = server::SampleServer::Fault;

namespace {
// Its call answers nothing, so no payment ends by itself. A case sends the outcome through
// answer(), with the number kept here.
struct Publisher : engine::NativeClass { // takes payments when the test says so
    std::string order;                   // that it was last asked to take
    Value call(std::string_view method, const Arguments& arguments) override {
        // Arguments are counted from 0 in the list that ZqGameSdk::pay builds: uid 0, username 1,
        // role 2, serverId 3, total_fee 4, game_money 5, out_trade_no 6. A new argument ahead of
        // the order number would shift this index.
        if (method == "pay") order = arguments.at(6).asText();
        return {};
    }
};

struct StoneOrdersTest : server::PlayerTest {
    // The listener takes any code but StatusCode_Success for a refusal; this one equals its
    // StatusCode_Failed.
    static constexpr int32_t Cancelled = 200;
    AccountingManager* manager;
    ZqCallbackListerner* listener;
    Publisher* publisher;
    std::vector<Result> told;
    std::string account;

    StoneOrdersTest() {
        auto& managers = engine::world().addRoot(new engine::GameObject("Payments"));
        manager = &managers.add<AccountingManager>();
        listener = &managers.add<ZqCallbackListerner>();
        auto kit = std::make_unique<Publisher>();
        // Taken before the move, which leaves kit empty. The pointer is only borrowed and is good
        // as long as the provided object lives.
        publisher = kit.get();
        engine::NativeClass::provide(ZqGameSdk::SDK_JAVA_CLASS, std::move(kit));
    }
    // The order file lies on disk and would outlast the test, so its orders would be counted by
    // openOrders() in the next one.
    ~StoneOrdersTest() override { sealed::remove(DatFileName::PAYMENT_SAVE); }

    // The signup goes out in a first session, and the second start gives the case a session of its
    // own. The results are cleared last, so that none from the setup is compared.
    void come(const std::string& who) { // a new player, on this device
        startAnew(account = who);
        begin<TopSignupRequest>();
        startAnew(account);
        told.clear();
    }
    // PAYMENT_SAVE is left alone here, which lets a case see what an order is worth after a kill.
    // The list told is kept as well: results from before the restart still count in the
    // comparison.
    void startAnew(const std::string& who) { // as after a kill: only what lies on disk is left
        ui.dialogs.clear();
        NetworkManager::Initialize();
        manager->Initialize();
        connectTo(server);
        signIn(who);
        run();
    }
    // Only starts the purchase and does not run the world, so a case can stop before the server's
    // reply is handled. Each result the manager reports is appended to told.
    void choose(int32_t id) {
        auto product = engine::make<BankShopEntity>();
        product->id = id;
        product->googlePrice = int32_t(rowOf("mstBankShop", id)["googlePrice"]);
        manager->StartPaymentStore(product, [this](Result result) { told.push_back(result); });
    }
    void order(int32_t id) { choose(id), run(); }
    // Charged and free stones together. The sum fits the cases because each has a new player and
    // none buys the same pack twice.
    int64_t stonesOf(int32_t id) { // of a first purchase
        auto pack = rowOf("mstBankShop", id);
        return pack["getChargeStoneNum"] + pack["getFreeStoneNum"];
    }
    // Builds JSON within JSON: the payment is written as text first and then put into the message
    // as the text "data". The listener parses in the same two steps and would ignore a nested
    // object.
    void answer(const std::string& order, int32_t code = ZqCallbackListerner::StatusCode_Success) {
        Value payment = Value::dictionary({{"out_trade_no", order}, {"zq_trade_no", "publisher's"}});
        std::string data, message;
        engine::json::write(data, payment);
        engine::json::write(message, Value::dictionary({{"callbackType", "Pay"}, {"code", code}, {"data", data}}));
        listener->OnZqGameSdkCallback(message);
    }
    // Pays the order that reached the kit last. A case with two orders has to keep the first
    // number itself, before the second order replaces it.
    void pay() { answer(publisher->order); }
    void waitForReport() { // which goes out three seconds after the payment
        auto asked = ui.dialogs.size();
        // At most 40 frames of 0.1 seconds make 4 seconds, enough to pass the listener's delay of
        // 3. A new dialog ends the loop early.
        for (int32_t i = 0; i < 40 && ui.dialogs.size() == asked; ++i) engine::world().frame(0.1);
        if (ui.dialogs.size() == asked) run(); // a question waits for its answer
    }
    int32_t openOrders() { return int32_t(StoneOrders::open().size()); }
};
}

TEST_F(StoneOrdersTest, HoldBetweenAnyTwoSteps) {
    // A case that ends in the middle of a purchase is a kill: the loop below starts the game anew
    // right after it. The packs in bought are what the server must have credited by then, whether
    // or not the running game was told.
    struct {
        const char* when;
        std::function<void()> happens;
        std::vector<int32_t> bought; // packs
        std::vector<Result> told;
        int32_t open = 0; // orders that may still be paid for
    } cases[] = {
        {"all goes well", [&] { order(1), pay(), waitForReport(); }, {1}, {Result::SUCCESS}},

        {"order: killed", [&] { choose(1); }, {}, {}},
        {"order: reply lost",
         [&] {
             // Set before the order, so that the fault hits the order request itself. After the
             // question is answered with true the purchase goes on, and the pack must still come
             // only once.
             server.failNext(Fault::LostReply);
             order(1);
             ui.answer(true);
             run(), pay(), waitForReport();
         },
         {1},
         {Result::SUCCESS}},
        {"order: reply lost, given up", [&] { server.failNext(Fault::LostReply), order(1), ui.answer(false); }, {}, {}},
        {"order: refused", [&] { server.refuseNext("stay"), order(1), ui.answer(true), run(); }, {}, {Result::ERROR}},
        {"order: twice", [&] { order(1), order(2), pay(), waitForReport(); }, {1}, {Result::CANCEL, Result::SUCCESS}},
        {"order: nobody pays", [&] { order(1); }, {}, {}, 1},

        {"payment: killed, and it was taken",
         [&] {
             // The listener never hears of this payment; only a note with the player on the server
             // says the order was paid. The stones must therefore come from the next start, and
             // told stays empty because the callback was lost with the old session.
             order(1);
             look([&](server::Player& player) {
                 return player.notes().set("paid for order " + publisher->order, 1), 0;
             });
         },
         {1},
         {}},
        {"payment: refused", [&] { order(1), answer(publisher->order, Cancelled); }, {}, {Result::CANCEL}, 1},
        {"payment: refused, and taken after all",
         [&] { order(1), answer(publisher->order, Cancelled), pay(), waitForReport(); },
         {1},
         {Result::CANCEL}},
        {"payment: late, while a second one runs",
         [&] {
             // OnWaitPaymentStore ends the first wait with WAIT and makes room for a second
             // purchase. The late answer names the first order, so it must credit pack 1 without
             // ending the purchase of pack 2; hence told holds one result until pay().
             order(1);
             auto first = publisher->order;
             manager->OnWaitPaymentStore();
             order(2);
             answer(first), waitForReport();
             EXPECT_EQ(told.size(), 1u) << "the second still waits";
             pay(), waitForReport();
         },
         {1, 2},
         {Result::WAIT, Result::SUCCESS}},
        {"payment: refused late, while a second one runs",
         [&] {
             // A refusal of the first order must not cancel the second, which is why the listener
             // asks isWaitingFor() first. The refused order stays open, since a payment for it may
             // still arrive: one open order is expected at the end.
             order(1);
             auto first = publisher->order;
             manager->OnWaitPaymentStore();
             order(2);
             answer(first, Cancelled), pay(), waitForReport();
         },
         {2},
         {Result::WAIT, Result::SUCCESS},
         1},
        {"payment: told twice",
         [&] { order(1), pay(), pay(), waitForReport(), pay(), waitForReport(); },
         {1},
         {Result::SUCCESS}},
        {"payment: told without its order", [&] { order(1), answer(""), waitForReport(); }, {1}, {Result::SUCCESS}},
        {"payment: told to another player", [&] { order(1), startAnew("somebody"), pay(), waitForReport(); }, {1}, {}},

        {"report: killed", [&] { order(1), pay(); }, {1}, {}},
        {"report: reply lost, given up",
         [&] { order(1), pay(), server.failNext(Fault::LostReply), waitForReport(), ui.answer(false); },
         {1},
         {}},
        {"report: refused",
         [&] {
             // Refused twice, first within the running purchase and then from reportAll(). Neither
             // may open a dialog, and the paid order must survive both, as the stones are expected
             // after the next start.
             order(1), pay(), server.refuseNext("return_title"), waitForReport();
             EXPECT_TRUE(ui.dialogs.empty());
             server.refuseNext("return_title"), StoneOrders::reportAll(), run();
             EXPECT_TRUE(ui.dialogs.empty()) << "nobody is kept out";
         },
         {1},
         {Result::WAIT}},
        {"report: twice",
         [&] { order(1), pay(), StoneOrders::report(publisher->order), waitForReport(); },
         {1},
         {Result::SUCCESS}},
        {"report: of another player", [&] { order(1), pay(), startAnew("somebody"), waitForReport(); }, {1}, {}},
    };
    int32_t number = 0;
    for (auto& c : cases) {
        SCOPED_TRACE(c.when);
        // A name of its own for each case, "payer 1", "payer 2" and so on, keeps stones and spent
        // sums of one case out of the next.
        come("payer " + std::to_string(++number));
        auto before = user("stone");
        int64_t stones = 0, spent = 0;
        // For the packs {1, 2} this adds up the stones of both and both prices. An empty list
        // expects no change at all.
        for (auto pack : c.bought) stones += stonesOf(pack), spent += rowOf("mstBankShop", pack)["googlePrice"];
        c.happens();
        EXPECT_EQ(told, c.told);
        // The first start may still have to fetch what was paid for; the second proves that
        // nothing is credited or counted again.
        for (int32_t start = 0; start < 2; ++start) {
            startAnew(account);
            EXPECT_EQ(user("stone") - before, stones);
            EXPECT_EQ(AgeVerificationMenu::GetCumulativeAmount(), spent);
            EXPECT_EQ(openOrders(), c.open);
        }
        // Some cases leave an order open on purpose, and the next player on this device would find
        // it.
        sealed::remove(DatFileName::PAYMENT_SAVE);
    }
}

TEST_F(StoneOrdersTest, AnotherGameOverTheFolderKeepsItsOrdersToo) {
    std::atomic<bool> isReading = false;
    std::thread other([&] { // it has read, and writes later
        // Stands for a second game that holds the lock while it works on the same file. The lock
        // lasts until the end of the lambda, after the write.
        engine::files::Lock turn(sealed::path(DatFileName::PAYMENT_SAVE) + ".lock");
        isReading = true;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        sealed::writeTwice(DatFileName::PAYMENT_SAVE, engine::json::parse(R"({"orders":[{"order":"theirs"}]})"));
    });
    while (!isReading) std::this_thread::yield();
    // Reached only once the other side holds the lock, so place() has to wait about 100
    // milliseconds and then read "theirs" before it adds "ours". Without the lock one write would
    // replace the other and a single order would be left.
    auto order = engine::make<StoneOrder>();
    order->order = "ours";
    EXPECT_TRUE(StoneOrders::place(order));
    other.join();
    EXPECT_EQ(openOrders(), 2);
}

TEST_F(StoneOrdersTest, AReceiptThatIsRefusedKeepsNobodyOut) {
    come("payer");
    // The request is begun but the world is not run, so the restart of the network below comes
    // before it is sent.
    NetworkManager::getRequest<PurchaseByBankRequest>([](auto&) {})->beginRequest("", "receipt", 0, "token");
    NetworkManager::Initialize(); // killed before it left
    connectTo(server);
    auto asked = server.requests();
    server.refuseNext("return_title"), StoneOrders::reportAll(), run();
    // Exactly one more request shows that the receipt outlived NetworkManager::Initialize() and
    // that reportAll() sent it once.
    EXPECT_EQ(server.requests(), asked + 1);
    EXPECT_TRUE(ui.dialogs.empty());
}

TEST_F(StoneOrdersTest, SurviveADamagedFileAndAreForgottenWhenNobodyPays) {
    come("payer");
    auto before = user("stone");
    order(1), pay();
    // Spoils the file after the payment was noted and before the three seconds to the report are
    // over. The stones must come all the same.
    engine::files::write(sealed::path(DatFileName::PAYMENT_SAVE), "half a fi");
    startAnew(account);
    EXPECT_EQ(user("stone") - before, stonesOf(1));
    auto again = engine::make<StoneOrder>(); // of a server that has begun its numbers anew
    // The same number as the order already credited. It has to be taken as a new open order and
    // not be dropped as a known one.
    again->order = publisher->order;
    EXPECT_TRUE(StoneOrders::place(again));
    EXPECT_EQ(openOrders(), 1);
    StoneOrders::paid(again->order, "publisher's");
    EXPECT_EQ(StoneOrders::open()[0]->payment, "publisher's");
    sealed::remove(DatFileName::PAYMENT_SAVE);
    order(2);
    startAnew(account);
    EXPECT_EQ(openOrders(), 1);
    // 31 * 86400 = 2678400 seconds, or 31 days. The unpaid order survives a restart at once, but
    // not one after this time.
    server.clockOffset(31 * 86400);
    startAnew(account);
    EXPECT_EQ(openOrders(), 0);
    takeLog();
}
