#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/publisher/accounting_manager.h"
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
        product = game::DataManager::getMasterData<game::BankShopMaster>().GetEnableEntitiyList().at(0);
    }
    int32_t stones() { return game::UserGameMaster::getSelfUserGame()->stone; }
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
    before = stones();
    buy();
    EXPECT_EQ(stones() - before, product->GetStoneNum());
    EXPECT_EQ(game::AgeVerificationMenu::GetCumulativeAmount(), 2 * product->GetPrice());
}
TEST_F(Purchase, ARefusedOrderEndsItWithoutAPayment) {
    auto before = stones();
    server.refuseNext("stay", "", "sold out");
    result.reset();
    AccountingManager::Instance()->StartPaymentStore(product, [this](Result r) { result = r; });
    runUntil([&] { return !ui.dialogs.empty(); }, "the reason");
    ui.answer(true);
    runUntil([&] { return result.has_value(); }, "the end");
    EXPECT_EQ(result, Result::ERROR);
    EXPECT_EQ(stones(), before);
}
}
