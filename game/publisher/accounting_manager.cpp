/*
 * Takes a purchase from its start to the callback that hears its result, and keeps the fields and
 * files that describe payments. Initialize notes when the store's start began, and
 * IsBusyInitialize is then polled until it gives false. StartPaymentStore keeps the callback and
 * marks the manager BUSY; results come back through EndOrder, OnEndPaymentStore or
 * endWithoutPayment, and finish hands them on. Where no callback waits, a menu can tell the player
 * instead.
 */
#include "game/publisher/accounting_manager.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "game/common/application.h"
#include "game/common/local_record.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/net/network_manager.h"
#include "game/net/requests/pay_kova_order_request.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/publisher/ad_manager.h"
#include "game/publisher/charge_service_plugin_script.h"
#include "game/publisher/stone_orders.h"
#include "game/shop/age_verification_menu.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"
#include <charconv>

namespace game {
FIELDS(AccountingManager)
CALLABLE(AccountingManager, OnCancelErrorPaymentStore, PaymentCheck, PaymentAfterConsume, OnPaymentCheckResult,
         OnPaymentCheckResultError, OnPaymentUnknown, OnPaymentWait, OnPaymentCancel, OnPaymentSuspend,
         OnPaymentItemAlreadyOwned, OnPaymentItemOwned, OnPaymentAfterConsume, OnPaymentAfterConsumeError)

// ---- the store's own start
bool AccountingManager::Initialize() {
    // Dropped without being called: whoever still waited hears nothing.
    callbackFunc = nullptr;
    callbackResult_ = Result::NONE;
    callbackResultData.clear();
    order_.clear();
    // True means that a start begins now. The first call finds 0 and no start time and goes on; a
    // second finds the start time and gives false. Only a start that timed out is put back to 0
    // and tried again.
    if (initializeResult == InitializeTimedOut) // an earlier try: once more
        initializeResult = 0;
    else if (initializeResult != 0 || initializeStartTime > 0)
        return false;
    initializeStartTime = serverTime();
    return true;
}
bool AccountingManager::IsBusyInitialize() {
    // The poll itself moves the state on: nothing else here notices the time-out. A wait exactly
    // as long as the limit still goes on, since only more than it ends the wait.
    if (initializeResult != 0) return false;
    if (ManagerConfig::UseAppServer) {
        if (serverTime() - initializeStartTime > BalanceConfig::AccountingInitializeTimeOut) {
            initializeResult = InitializeTimedOut;
            return false;
        }
        if (ChargeServicePluginScript::IsBusyInitializeProduct()) return true;
    }
    initializeResult = ChargeServicePluginScript::GetInitializeResult();
    return false;
}
void AccountingManager::SetEnableStore(bool isEnable) {
    isEnableStore = isEnable;
    if (!ManagerConfig::UseAppServer) return;
    if (initializeResult != 0) {
        // The store may have got ready after the time-out. Its late result then replaces the
        // time-out; any other failure stands.
        if (initializeResult != InitializeTimedOut || ChargeServicePluginScript::IsBusyInitializeProduct()) return;
        initializeResult = ChargeServicePluginScript::GetInitializeResult();
        if (initializeResult != 0) return;
    }
    // Resume and Pause are called only when the state changes, so enabling twice resumes once. The
    // recovery below is asked for at each enabling all the same.
    if (isMoveStore != isEnable) {
        isMoveStore = isEnable;
        isEnable ? ChargeServicePluginScript::Resume() : ChargeServicePluginScript::Pause();
    }
    auto manager = Instance();
    if (isEnable && manager) manager->RecoverPaymentStore();
}
std::optional<std::vector<std::string>> AccountingManager::GetProductList() const {
    if (!ManagerConfig::UseAppServer) return {};
    return ChargeServicePluginScript::GetProductList();
}

// ---- a purchase
bool AccountingManager::isFirstPurchase(const BankShopEntity& bankShop, const UserGameEntity& player) {
    auto counts = player.getPey();
    // Product 1 is at place 0. An id of 0 or less wraps round to a huge place, which the test of
    // the size turns away.
    auto place = size_t(bankShop.id) - 1;
    int32_t count = 0; // a product that the list lacks was never bought
    // A text that is no number leaves count at 0.
    if (place < counts.size())
        std::from_chars(counts[place].data(), counts[place].data() + counts[place].size(), count);
    // firstPayId serves as a limit here: with 1, a count of 0 is a first purchase and a count of 1
    // is not; with 0, none ever is.
    return count < bankShop.firstPayId;
}
void AccountingManager::StartPaymentStore(Ref<BankShopEntity> bankShop, ResultCallbackfunc callback) {
    // A second purchase is cancelled through its own callback, and the first keeps its state and
    // its callback.
    if (callbackResult_ == Result::BUSY && callbackFunc) return callback(Result::CANCEL);
    auto player = UserGameMaster::getSelfUserGame();
    SetEnableStore(true);
    order_.clear();
    // The stones as they were before the purchase.
    userGamePayTemp = {player->stone, player->chargeStone, player->freeStone};
    purchasedBankShopId = bankShop->id;
    // Callback and BUSY are set before anything is sent, so that a result finds someone waiting
    // however soon it comes.
    callbackFunc = std::move(callback);
    callbackResult_ = Result::BUSY;
    bankShop->m_bfirst = isFirstPurchase(*bankShop, *player);
    if (ManagerConfig::UseAppServer) {
        paymentProductId = bankShop->GetProductId();
        return PaymentBankStatus();
    }
    NetworkManager::getRequest<PayKovaOrderRequest>()->beginRequest(bankShop);
}
static Ref<BankShopEntity> productOf(int32_t id) {
    return id > 0 ? table<BankShopMaster>().getEntityFromId(id) : nullptr;
}
void AccountingManager::EndOrder(const StoneOrder& order, Result result) {
    // The order being waited for ends with any result. For another one only success is told, as
    // the player isn't waiting for it.
    if (isWaitingFor(order.order)) return finish(result);
    if (result != Result::SUCCESS) return; // the server will be asked again
    if (auto ui = CommonUI::Instance()) ui->OpenStonePurchaseReciveMenu(result, "");
}
void AccountingManager::ReciveData(const std::string& result) {
    // Only exactly "ok" counts as paid; any other text, an empty one too, ends as ERROR.
    bool isPaid = result == "ok";
    if (isPaid) {
        if (auto product = productOf(purchasedBankShopId)) paymentProductId = product->GetProductId();
    }
    OnEndPaymentStore(isPaid ? Result::SUCCESS : Result::ERROR, "");
}
void AccountingManager::OnEndPaymentStore(Result result, const std::string& resultData) {
    callbackResultData = resultData;
    if (result == Result::SUCCESS) {
        // Only a payment that succeeded adds to the sum: 1,000 so far and a price of 480 save
        // 1,480. A product that isn't found leaves the saved sum alone.
        cumulativeAmount = AgeVerificationMenu::GetCumulativeAmount();
        if (auto product = productOf(purchasedBankShopId))
            AgeVerificationMenu::SaveCumulativeAmount(cumulativeAmount += product->GetPrice());
    }
    // With a callback waiting, the payment's fields stay filled. Without one, the menu tells the
    // player and the fields are emptied last.
    if (callbackFunc) return finish(result);
    callbackResult_ = result;
    if (auto ui = CommonUI::Instance()) ui->OpenStonePurchaseReciveMenu(result, resultData);
    DeletePayment();
}
void AccountingManager::endWithoutPayment(Result result) {
    // Emptied before finish(), because the callback may start the next purchase at once, and its
    // paymentProductId would be wiped if this came after.
    DeletePayment();
    finish(result);
}
void AccountingManager::finish(Result result) {
    callbackResult_ = result;
    // Taken out before it is called. The callback can thus start another purchase without being
    // refused as busy, and the new callback isn't overwritten. A second finish() calls nobody.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result);
}
void AccountingManager::SendPurchaseAction(const std::string& paymentProductId) {
    // The parameter hides the field of the same name. Only enabled products are searched, and the
    // first match ends the search, even if its id is negative and nothing is reported.
    for (auto& product : table<BankShopMaster>().GetEnableEntitiyList()) {
        if (product->GetProductId() != paymentProductId) continue;
        if (product->id >= 0) {
            AdManager::DoPurchaseEvent(product->id);
            AdManager::TrackPurchase(product->id, product->GetPrice(), "JPY");
        }
        return;
    }
}

// ---- what is kept of payments
std::string AccountingManager::GetPaymentHistoryPath() {
    return Application::persistentDataPath() + "/PaymentHistorys";
}
std::string AccountingManager::GetHistoryFileName(int64_t time) {
    char name[40];
    // Padded to 20 digits, so names sort as their times do: 1700000000 becomes
    // 00000000001700000000. The name takes 32 characters and its end mark, which fits into 40.
    std::snprintf(name, sizeof name, "/payment%020lld.dat", static_cast<long long>(time));
    return GetPaymentHistoryPath() + name;
}
std::string AccountingManager::GetHistoryFileName(const std::string& name) {
    return GetPaymentHistoryPath() + "/" + name;
}
std::string AccountingManager::GetPaymentFileName() { return Application::persistentDataPath() + "/paymentsave.dat"; }
void AccountingManager::CreatePaymentHistoryDirectory() {
    std::error_code failure;
    // With an error code given, a failure to make the directory doesn't throw; it is ignored here.
    // A directory that exists already is no failure.
    std::filesystem::create_directories(GetPaymentHistoryPath(), failure);
}
std::vector<std::string> AccountingManager::GetPaymentHistoryList() const {
    CreatePaymentHistoryDirectory();
    std::vector<std::string> names;
    for (auto& file : files::list(GetPaymentHistoryPath())) {
        auto name = file.filename().string();
        if (!name.starts_with('.') && file.extension() != ".meta") names.push_back(name);
    }
    return names;
}
std::optional<std::string> AccountingManager::ReadHistory(const std::string& name) const {
    CreatePaymentHistoryDirectory();
    auto bytes = files::read(files::inside(GetPaymentHistoryPath(), name));
    // A file that can't be read and one that can't be decoded both come back empty, so callers
    // can't tell them apart.
    if (!bytes) return {};
    try {
        std::string text;
        LocalFile(*bytes) >> text;
        return DidAviZerevEvoz::NggioCoid6(text, false);
    } catch (const std::exception&) { // cut off, damaged, or no such file of ours
        return {};
    }
}
void AccountingManager::ClearPayment() {
    // The callback, its result and purchasedBankShopId are left alone. cumulativeAmount is only
    // the copy in memory; the sum that AgeVerificationMenu saved stays.
    for (auto text : {&paymentState, &paymentProductId, &paymentBaseReceipt, &paymentReceipt, &paymentSignature})
        text->clear();
    paymentTime = 0;
    cumulativeAmount = 0;
}
void AccountingManager::ClearAll() {
    // The directory goes with its files; the next listing or reading makes it again.
    files::remove(GetPaymentHistoryPath());
    ClearPayment();
}
void AccountingManager::DeletePayment() {
    // With UseMock the fields keep their values after a payment ends.
    if (!ManagerConfig::UseMock) ClearPayment();
}
}
