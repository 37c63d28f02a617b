/*
 * Drives purchases of stones through the running client and compares the player's stones before
 * and after. The Purchase fixture enters the hub and takes the first product on sale; its tests
 * then run the client until a result, a dialog or a used-up product shows how far the payment has
 * come. Some tests pay without a device store, others install DeviceStore, a scripted native class
 * that answers by posted messages and can leave a payment's end unclear.
 */
#include "engine/device/native_class.h"
#include "game/common/manager_config.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/charge_service_plugin_script.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/age_verification_menu.h"
#include "game/userdata/user_game.h"
#include "journeys/whole_client.h"

namespace journeys {
using game::AccountingManager;
using Result = AccountingManager::Result;

struct Purchase : WholeClient {
    Ref<game::BankShopEntity> product;
    std::optional<Result> result;
    Purchase() {
        enterHub();
        product = game::table<game::BankShopMaster>().GetEnableEntitiyList().at(0);
    }
    int32_t stones() { return game::UserGameMaster::getSelfUserGame()->stone; }
    // The old result is cleared first, since a value left from an earlier purchase would end the
    // wait at once. The callback writes into the fixture, which therefore has to outlive the
    // payment.
    void buy() {
        result.reset();
        AccountingManager::Instance()->StartPaymentStore(product, [this](Result r) { result = r; });
        runUntil([&] { return result.has_value(); }, "the payment");
    }
};
TEST_F(Purchase, GivesStonesAndCountsWhatWasSpent) {
    game::AgeVerificationMenu::Concent(1);
    auto before = stones();
    buy();
    EXPECT_EQ(result, Result::SUCCESS);
    EXPECT_EQ(stones() - before, product->GetFirstStoneNum()) << "the first purchase of a product gives more";
    EXPECT_EQ(game::AgeVerificationMenu::GetCumulativeAmount(), product->GetPrice());
    // The second purchase brings the ordinary number of stones, while the sum spent grows by the
    // full price again: at a price of 120 it goes from 120 to 240.
    before = stones();
    buy();
    EXPECT_EQ(stones() - before, product->GetStoneNum());
    EXPECT_EQ(game::AgeVerificationMenu::GetCumulativeAmount(), 2 * product->GetPrice());
}
TEST_F(Purchase, ARefusedOrderEndsItWithoutAPayment) {
    auto before = stones();
    // The refusal meets the next request, so nothing else may be sent before the purchase starts.
    // buy() doesn't fit here, because the dialog has to be answered before the result is awaited.
    server.refuseNext("stay", "", "sold out");
    result.reset();
    AccountingManager::Instance()->StartPaymentStore(product, [this](Result r) { result = r; });
    runUntil([&] { return !ui.dialogs.empty(); }, "the reason");
    ui.answer(true);
    runUntil([&] { return result.has_value(); }, "the end");
    EXPECT_EQ(result, Result::ERROR);
    EXPECT_EQ(stones(), before);
}

// A device's store: what it sells is the player's until it is used up.
struct DeviceStore : engine::NativeClass {
    std::string refusal; // the error of its verification; empty: it takes the payment
    std::string owned, receipt;
    std::function<void()> onSale = [] {};
    int32_t sold = 0;

    // The store puts itself in place for its own lifetime only, so it has to stay in scope until
    // the client is done with it.
    DeviceStore() { game::ChargeServicePluginScript::classPlugin = this, game::ManagerConfig::UseAppServer = true; }
    ~DeviceStore() override {
        game::ChargeServicePluginScript::classPlugin = nullptr, game::ManagerConfig::UseAppServer = false;
    }
    // Posting lets call() return before the game hears the answer.
    static void tell(std::string operation, std::string text) {
        world().post([=] { EXPECT_TRUE(AccountingManager::Instance()->gameObject().send(operation, {text})); });
    }
    Value call(std::string_view method, const Arguments& arguments) override {
        if (method == "GetReceiptData") return receipt;
        if (method == "PaymentProduct") {
            // A product that isn't used up blocks the next payment, and its receipt stays as it
            // was.
            if (!owned.empty()) return tell("OnPaymentItemAlreadyOwned", ""), true;
            owned = arguments[0].asText();
            // The running number tells two receipts for one product apart: "receipt 1 of x", then
            // "receipt 2 of x".
            receipt = "receipt " + std::to_string(++sold) + " of " + owned;
            onSale();
            // Even with a refusal the product is owned by now; only the message to the game
            // differs.
            return tell(refusal.empty() ? "OnPaymentItemOwned" : "OnPaymentUnknown", refusal), true;
        }
        // The caller names the operation that gets the answer, in the third argument here and in
        // the second for PaymentConsume.
        if (method == "PaymentCheck") return tell(arguments[2].asText(), receipt), true;
        if (method == "PaymentConsume") {
            // Emptying and comparing in one step makes the test fail when a wrong product is used
            // up, or the same one twice.
            EXPECT_EQ(std::exchange(owned, ""), arguments[0].asText());
            tell(arguments[1].asText(), "");
        }
        return {};
    }
};
TEST_F(Purchase, InTheDevicesOwnStoreBringsItsStonesOnce) {
    DeviceStore store;
    auto before = stones();
    buy();
    EXPECT_EQ(result, Result::SUCCESS);
    EXPECT_EQ(store.owned, "");
    auto brought = stones() - before;
    EXPECT_GT(brought, 0);

    store.refusal = "3"; // it doesn't know how the payment ended, and tells when it is next opened
    before = stones();
    buy();
    EXPECT_EQ(result, Result::WAIT);
    EXPECT_EQ(stones(), before);
    // The refusal is still set, but only PaymentProduct looks at it, so the pending purchase can
    // be checked and used up now.
    AccountingManager::SetEnableStore(true);
    runUntil([&] { return store.owned.empty(); }, "the product is used up");
    EXPECT_EQ(stones() - before, product->GetStoneNum());
    AccountingManager::SetEnableStore(true);
    EXPECT_FALSE(AccountingManager::Instance()->RecoverPaymentStore()) << "nothing is left to take up";
}
// Also for whoever doesn't open the stone shop again.
TEST_F(Purchase, WhoseEndWasUnclearGoesOnInTheShop) {
    DeviceStore store;
    store.refusal = "3";
    auto before = stones();
    buy();
    EXPECT_EQ(result, Result::WAIT);
    // SetEnableStore isn't called here: entering the scene has to be enough to take the purchase
    // up.
    EXPECT_TRUE(game::MeridelSceneManager::transitionScene(game::SceneList::Type::Shop));
    runUntil([&] { return store.owned.empty(); }, "the product is used up");
    EXPECT_GT(stones(), before);
}
TEST_F(Purchase, AReceiptWithoutAnAnswerIsHandedInAfterTheNextSignIn) {
    DeviceStore store;
    auto before = stones();
    // Set during the sale, so that the fault meets the request that follows it and not an earlier
    // one.
    store.onSale = [&] { server.failNext(server::SampleServer::Fault::LostReply); }; // the stones are his already
    AccountingManager::Instance()->StartPaymentStore(product, [this](Result r) { result = r; });
    runUntil([&] { return !ui.dialogs.empty(); }, "the lost reply");
    ui.answer(false); // the game starts anew
    waitFor("TitleScene");
    // The product must not be used up before the server has answered, or nothing would be left to
    // hand in again.
    EXPECT_NE(store.owned, "");
    runUntil([] { return game::DataManager::isLogin; }, "the publisher's login");
    tap("tapArea");
    runUntil([&] { return store.owned.empty(); }, "the product is used up");
    // The receipt reaches the server twice, yet the stones of one first purchase are all that may
    // be added.
    EXPECT_EQ(stones() - before, product->GetFirstStoneNum());
}
}
