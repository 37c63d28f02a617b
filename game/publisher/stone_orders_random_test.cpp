// Payments through whatever may happen, in any order: what was paid for comes, once, to whoever paid.
// PAYMENT_SEEDS=5000 tries more of them.
#include "engine/device/files.h"
#include "engine/device/native_class.h"
#include "engine/device/preferences.h"
#include "game/common/per_player.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/net/sealed_file.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/stone_orders.h"
#include "game/publisher/zq_callback_listener.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/shop/age_verification_menu.h"
#include "server/test_player.h"
#include <random>
#include <unistd.h>

using namespace game;
using engine::Value;
using Result = AccountingManager::Result;
using Fault = server::SampleServer::Fault;

// No file comes to its end once these are used up: the disk is full, or the game was killed between two of them.
static int32_t writesLeft = INT32_MAX;
// Takes the place of the C library's function in this program, so each sync of a file uses up one
// of writesLeft. With 2 left, two succeed and the third reports a full disk.
extern "C" int fsync(int) {
    if (writesLeft <= 0) return errno = ENOSPC, -1;
    --writesLeft;
    return 0;
}

namespace {
// What the test itself knows of an order, kept under the order's number. isTaken is what the
// server's books are held against at the end; a cancelled payment can still be taken later.
struct Payment {
    std::string player;
    int32_t product = 0, price = 0;
    bool isTaken = false, isToldToGame = false, isCancelled = false;
};
// One random run. The parameter seeds the generator, step() lets one thing happen at a time, and
// payments and trace record what was done, so that the end can be judged and a failure shows the
// steps that led to it.
struct RandomPayments : server::PlayerTest, testing::WithParamInterface<int> {
    // Only records the order when the game asks for a payment. No answer follows from here: step()
    // decides later whether and how one comes. The player and the product are taken from the
    // test's current state.
    struct Publisher : engine::NativeClass {
        RandomPayments& test;
        explicit Publisher(RandomPayments& test) : test(test) {}
        Value call(std::string_view method, const Arguments& arguments) override {
            if (method == "pay")
                test.payments[arguments.at(6).asText()] = {test.account, test.chosen, int32_t(arguments.at(4).asInt())};
            return {};
        }
    };
    std::mt19937 random{uint32_t(GetParam())};
    AccountingManager* manager;
    ZqCallbackListerner* listener;
    std::map<std::string, Payment> payments;
    std::string account, trace;
    int32_t chosen = 0, hours = 0;
    bool areFilesWhole = true;
    // True for odd seeds, so for 1, 3 and 5 of the default six. The steps that change the player
    // or the clock then do nothing.
    bool isAlone = GetParam() % 2; // with one player and within a day his month's sum can be told
    std::map<std::string, int64_t> before;

    RandomPayments() {
        auto& managers = engine::world().addRoot(new engine::GameObject("Payments"));
        manager = &managers.add<AccountingManager>();
        listener = &managers.add<ZqCallbackListerner>();
        engine::NativeClass::provide(ZqGameSdk::SDK_JAVA_CLASS, std::make_unique<Publisher>(*this));
    }
    // Whatever runs later in this program syncs through the same counter, so the disk gets its
    // room back.
    ~RandomPayments() override { writesLeft = INT32_MAX; }
    uint32_t roll(uint32_t sides) { return uint32_t(random() % sides); }
    void note(const std::string& what) { trace += what + "\n"; }

    // What was only in memory has to go before the login, or orders that never reached the disk
    // would still be known. Writing is allowed again first, since the sign-in itself stores
    // things.
    void start(const std::string& who) { // as after a kill: only what lies on disk is left
        account = who;
        writesLeft = INT32_MAX;
        areFilesWhole = true;
        ui.dialogs.clear();
        ui.events.clear();
        engine::Preferences::plain().reread();
        NetworkManager::Initialize();
        PlayerState::beginAnew();
        manager->Initialize();
        // Faults that earlier steps have left with the server can spoil a login, so it is tried up
        // to 20 times, each time from a fresh network manager.
        for (int32_t i = 0; i < 20 && !NetworkManager::IsLogin(); ++i) { // what fails leads to the title, and again
            NetworkManager::Initialize();
            connectTo(server);
            auto request = NetworkManager::getRequest<LoginToMemberCenterRequest>(nullptr);
            request->addField("rkuid", who);
            request->beginRequest();
            goOn(0.1);
            NetworkManager::RequestLogin([](const std::string&) {}, true);
            goOn(0.1);
        }
        EXPECT_TRUE(NetworkManager::IsLogin()) << trace;
        goOn(1);
    }
    // Moves the game on in frames of 0.1 s, so 5 s take about 50. While a request is under way, up
    // to 5000 tiny frames with short sleeps are put in between, which gives the reply real time to
    // arrive while hardly any game time passes.
    void goOn(double time) { // the player answers what he is asked
        for (double passed = 0; passed < time; passed += 0.1) {
            engine::world().frame(0.1);
            for (int32_t i = 0; i < 5000 && NetworkManager::CommunicationIsBusy(); ++i) {
                // Goes by index because an answer may open another dialog and so move the list.
                // Taking the answer out before calling it keeps it from being given twice.
                for (size_t n = 0; n < ui.dialogs.size(); ++n)
                    if (auto answer = std::exchange(ui.dialogs[n].answer, nullptr)) answer(roll(3));
                engine::world().frame(0.001);
                std::this_thread::sleep_for(std::chrono::microseconds(100));
            }
        }
    }
    // Does nothing while the manager still waits for its current order. chosen has to be set
    // before the payment starts, since the publisher copies it into the record when it is asked to
    // pay.
    void order() {
        if (manager->isWaitingFor(manager->order())) return;
        chosen = 1 + int32_t(roll(2));
        auto product = engine::make<BankShopEntity>();
        product->id = chosen;
        product->googlePrice = 10 + int32_t(roll(50)); // which changes
        manager->StartPaymentStore(product, [](Result) {});
        goOn(0.1);
    }
    // Answers in the publisher's place. data is JSON text inside the JSON message, so the payment
    // number passes through two layers of escaping; its quote, backslash, line break, control
    // character and a byte that is never valid UTF-8 put both to the test.
    void answer(const std::string& order, int32_t code) {
        Value payment = Value::dictionary({{"out_trade_no", order}, {"zq_trade_no", "\"\\\n\x01\xff number"}});
        std::string data, message;
        engine::json::write(data, payment);
        engine::json::write(message, Value::dictionary({{"callbackType", "Pay"}, {"code", code}, {"data", data}}));
        listener->OnZqGameSdkCallback(message);
    }
    // Marks the order as paid in the server's books without a word to the game. Players who have
    // no note of this order are passed over.
    void tellServer(const std::string& order) {
        server.look([&](server::World& world) {
            for (auto player : world.players())
                if (player->notes()["order " + order]) player->notes().set("paid for order " + order, 1);
            return 0;
        });
    }
    void step() {
        // The game has asked to begin anew, and that is carried out before anything else happens
        // to it.
        if (!ui.events.empty() && (ui.events.back() == "reboot" || ui.events.back() == "login")) start(account);
        auto some = payments.begin();
        // roll(0) would divide by zero, so nothing is picked from an empty map; some is then end()
        // and isAny false.
        if (!payments.empty()) std::advance(some, roll(uint32_t(payments.size())));
        bool isAny = some != payments.end();
        // Of 17 equally likely numbers, ordering and paying have three each, which keeps enough
        // payments going for the rarer troubles to meet.
        switch (roll(17)) {
        case 0:
        case 1:
        case 2: note("orders"); return order();
        case 3:
        case 4:
        case 5:
            if (!isAny) return;
            note("pays " + some->first + ", and the game hears of it");
            some->second.isTaken = true;
            some->second.isToldToGame |= writesLeft > 100;
            // Limited writes are 5 at most and a whole disk starts from INT32_MAX, so 100 tells
            // them apart. On a failing disk the news may be gone after the next kill, and then
            // only the server can still know of the payment.
            if (writesLeft < 100) tellServer(some->first); // what the game can't write, it may forget
            return answer(some->first, ZqCallbackListerner::StatusCode_Success);
        case 6:
            // With two players the clock may jump, and a cancelled order rests once it is more
            // than a day old. A payment that only the server knows of might then not be asked for
            // again, so this case is left out.
            if (!isAny || (!isAlone && some->second.isCancelled)) return;
            note("pays " + some->first + ", and the server hears of it");
            some->second.isTaken = true;
            return tellServer(some->first);
        case 7:
            // What has been taken can't be cancelled any more, but a cancelled order can still be
            // paid in a later step.
            if (!isAny || some->second.isTaken) return;
            note("cancels " + some->first);
            some->second.isCancelled = true;
            return answer(some->first, ZqCallbackListerner::StatusCode_Failed);
        case 8: note("waits"); return goOn(5);
        case 9: note("is killed"); return start(account);
        case 10:
            if (isAlone) return;
            note("becomes another");
            return start(account == "one" ? "other" : "one");
        case 11: {
            auto kind = Fault(1 + roll(6));
            note("loses a reply, kind " + std::to_string(int(kind)));
            return server.failNext(kind, int32_t(1 + roll(2)));
        }
        case 12: {
            static constexpr const char* refusals[] = {"stay", "return_title", "login_again", "retry", "invalid_user"};
            auto refusal = refusals[roll(5)];
            note(std::string("is refused: ") + refusal);
            return server.refuseNext(refusal);
        }
        case 13:
            // Rules out damage to a file until the next start: a write that failed may have left
            // one good copy of two, and that one has to stay readable.
            areFilesWhole = false;
            writesLeft = int32_t(roll(6));
            return note("writes " + std::to_string(writesLeft) + " files more");
        case 14:
            if (isAlone) return;
            // At most 599 hours, short of the 720 hours, or 30 days, for which an unpaid order
            // that wasn't cancelled is still asked about.
            hours = int32_t(roll(600)); // within which a payment may take its time
            note("the clock says " + std::to_string(hours) + " hours more");
            return server.clockOffset(hours * 3600);
        case 15: manager->OnWaitPaymentStore(); return note("has waited long enough");
        default:
            // Clearing the flag allows one damage per start. Either the file or its copy is hit,
            // so the other still holds the orders, and start() sets the flag again.
            if (!std::exchange(areFilesWhole, false)) return;
            note("finds a file damaged, and is killed");
            damage(sealed::path(DatFileName::PAYMENT_SAVE) + (roll(2) ? "" : ".copy"));
            return start(account);
        }
    }
    // Flips one bit or cuts the end off: 100 bytes become 0 to 99. An empty or absent file is left
    // alone, since there is no byte to choose.
    void damage(const std::string& file) {
        auto bytes = engine::files::read(file).value_or("");
        if (bytes.empty()) return;
        if (roll(2))
            bytes[roll(uint32_t(bytes.size()))] ^= char(1 << roll(8));
        else
            bytes.resize(roll(uint32_t(bytes.size())));
        engine::files::write(file, bytes);
    }
};
}

// The upper end is excluded, so the default runs seeds 0 to 5.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomPayments,
                         testing::Range(0, std::getenv("PAYMENT_SEEDS") ? std::atoi(std::getenv("PAYMENT_SEEDS")) : 6));
TEST_P(RandomPayments, ComeOnceToWhoeverPaid) {
    // Both accounts have to exist before a step can change players. "one" comes last and so is the
    // player with whom the steps begin, and the only one in an odd run.
    for (auto who : {"other", "one"}) {
        signIn(who);
        begin<TopSignupRequest>();
        start(who);
    }
    try {
        for (int32_t i = 0; i < 25; ++i) step();
    } catch (const std::exception& failure) {
        FAIL() << failure.what() << "\n" << trace;
    }
    note("all is well again");
    server.calmDown();
    // Orders are asked about only after their own player's sign-in, so each gets his turn, twice.
    // In an odd run just the current player is started, also twice.
    for (auto who : {"other", "one", "other", "one"}) {
        if (isAlone && who != account) continue;
        start(who);
        goOn(5);
    }
    int32_t spent = 0;
    for (auto& [order, payment] : payments) {
        // A player without a note of the order adds 0, so the sum finds it whoever placed it. A
        // negative note stands for a delivered order, and that must be so exactly when the payment
        // was taken.
        auto left = server.look([&](server::World& world) {
            int64_t found = 0;
            for (auto player : world.players()) found += player->notes()["order " + order];
            return found;
        });
        if (payment.isTaken) spent += payment.price;
        EXPECT_EQ(left < 0, payment.isTaken) << order << "\n" << trace;
    }
    // Prices count as they were when ordered: of two orders at 12 and 40, with only the second
    // paid, 40 is expected.
    if (isAlone) EXPECT_EQ(AgeVerificationMenu::GetCumulativeAmount(), spent) << trace;
    // Orders that nobody paid for may stay open, but one that carries a payment number should have
    // been delivered and ended by now.
    for (auto& open : StoneOrders::open()) EXPECT_TRUE(open->payment.empty()) << open->order << "\n" << trace;
    takeLog();
}
