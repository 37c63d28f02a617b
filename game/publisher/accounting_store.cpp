// A purchase in the device's own store: its plug-in takes the payment and gives a receipt, the game server gives stones
// for that, and only then is the product used up in the store, which can sell it again. Whatever breaks off between is
// taken up when the store is next opened.
#include "engine/core/log.h"
#include "game/boot/management_manager.h"
#include "game/common/manager_config.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/net/network_manager.h"
#include "game/net/requests/bank_status_request.h"
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/publisher/accounting_manager.h"
#include "game/publisher/charge_service_plugin_script.h"
#include "game/ui/common/common_ui.h"
#include <charconv>

namespace game {
using Store = ChargeServicePluginScript;
static constexpr double RetryDelay = 1; // seconds
static constexpr int32_t AlreadyOwned = -1003, CheckAgain = -1002, ServiceUnavailable = 3, ItemUnavailable = 4,
                         DeveloperError = 5; // the store's errors; 0 is none

static int32_t errorOf(const std::string& code) {
    int32_t number = -1; // what is no number is no success either
    std::from_chars(code.data(), code.data() + code.size(), number);
    return number;
}

bool AccountingManager::CheckPaymentStore() const {
    static constexpr std::string_view open[] = {"Consume", "SendReceipt", "Payment", "PaymentCheck2", "Deferred"};
    return std::ranges::find(open, paymentState) != std::end(open);
}
bool AccountingManager::RecoverPaymentStore() {
    if (!isRecoverStore || !CheckPaymentStore()) return false;
    isRecoverStore = false;
    if (paymentState == "Payment") PaymentCheck();
    if (paymentState == "PaymentCheck2") PaymentCheck2();
    if (paymentState == "SendReceipt") SendReceiptData();
    return true;
}

// ---- the payment
void AccountingManager::PaymentBankStatus() {
    auto request = NetworkManager::getRequest<BankStatusRequest>(
        whileAlive([this](const std::string& result) { EndRequetBankStatus(result); }));
    request->beginRequest();
}
void AccountingManager::EndRequetBankStatus(const std::string& result) {
    auto message = text("STONE_PURCHASE_RESULT_BLOCK");
    bool isOpen = false;
    if (auto reply = json::parse(result); reply.isDictionary() && reply.find("bankAvailable")) {
        isOpen = reply["bankAvailable"].asInt() == 0;
        if (auto reason = reply.find("message")) message = reason->asText();
    }
    auto goOn = whileAlive([this, isOpen] { isOpen ? Payment() : endWithoutPayment(Result::BLOCK); });
    message.empty() ? goOn() : CommonUI::Instance()->OpenNotificationDialog("", message, std::function<void()>(goOn));
}
void AccountingManager::Payment() {
    paymentState = "Payment";
    paymentTime = serverTime();
    for (auto old : {&paymentBaseReceipt, &paymentReceipt, &paymentSignature}) old->clear();
    paymentStoreError = 0;
    if (Store::PaymentProduct(paymentProductId, std::to_string(userId()), "")) return;
    log::warn("the store doesn't sell " + paymentProductId);
    callLater("OnCancelErrorPaymentStore", RetryDelay);
}
void AccountingManager::setConnecting(bool on) {
    if (std::exchange(isConnecting, on) != on) CommonUI::Instance()->SetConnect(on);
}
void AccountingManager::PaymentCheck() {
    setConnecting(true);
    if (Store::PaymentCheck(paymentProductId, std::to_string(userId()), "OnPaymentCheckResult",
                            "OnPaymentCheckResultError"))
        return;
    setConnecting(false);
    paymentState == "PaymentCheck2" ? OnCancelPaymentStore() : OnCancelErrorPaymentStore();
}
void AccountingManager::PaymentCheck2() {
    paymentState = "PaymentCheck2";
    PaymentCheck();
}
void AccountingManager::askAgain(const char* operation) {
    CommonUI::Instance()->OpenRetryDialog("", text("NETWORK_ERROR_TIME_OVER_MESSAGE"),
                                          whileAlive([this, operation](bool isRetry) {
                                              if (isRetry) return callLater(operation, RetryDelay);
                                              RecoverStatusReset();
                                              ManagementManager::reboot();
                                          }));
}

// ---- what the plug-in tells
void AccountingManager::OnPaymentCheckResult(const std::string& receipt) {
    setConnecting(false);
    if (receipt.empty()) return OnCancelPaymentStore();
    takeReceipt(receipt, Store::GetSignatureData().value_or(""));
}
void AccountingManager::OnPaymentCheckResultError(const std::string& code) {
    setConnecting(false);
    paymentStoreError = errorOf(code);
    if (paymentState == "PaymentCheck2" || paymentStoreError == 0) return OnCancelPaymentStore();
    log::warn("the store can't verify the payment: " + code);
    paymentStoreError == AlreadyOwned ? PaymentItemAlreadyOwnedNoData() : askAgain("PaymentCheck");
}
void AccountingManager::OnPaymentUnknown(const std::string& code) {
    log::warn("the store doesn't know how the payment ended: " + code);
    paymentStoreError = errorOf(code);
    switch (paymentStoreError) {
    case CheckAgain: return callLater("PaymentCheck", RetryDelay);
    case AlreadyOwned:
    case ServiceUnavailable:
    case ItemUnavailable:
    case DeveloperError:
        if (!paymentReceipt.empty()) return SendReceiptData();
        RecoverStatusReset(); // it is verified when the store is next opened
        return finish(Result::WAIT);
    default: return askAgain("PaymentCheck");
    }
}
void AccountingManager::OnPaymentWait(const std::string&) { OnWaitPaymentStore(); }
void AccountingManager::OnPaymentCancel(const std::string&) { OnCancelPaymentStore(); }
void AccountingManager::OnPaymentSuspend(const std::string&) {
    CommonUI::Instance()->OpenNotificationDialog("", text("NETWORK_ERROR_PURCHASE_SUSPEND_MESSAGE"),
                                                 [] { Store::RestoreCompletedTransactions(); });
    finish(Result::SUSPEND);
}
void AccountingManager::OnPaymentItemAlreadyOwned(const std::string&) {
    auto message = text("ACCOUNTING_ALREADY_OWNED_MESSAGE");
    if (message.empty()) return PaymentCheck();
    CommonUI::Instance()->OpenWarningDialog("", message, whileAlive([this](bool) { PaymentCheck(); }));
}
void AccountingManager::OnPaymentItemOwned(const std::string&) {
    takeReceipt(Store::GetReceiptData().value_or(""), Store::GetSignatureData().value_or(""));
}

// ---- the receipt
void AccountingManager::takeReceipt(const std::string& receipt, const std::string& signature) {
    paymentBaseReceipt.clear();
    paymentReceipt = receipt;
    paymentSignature = signature;
    paymentState = "SendReceipt";
    SendReceiptData();
}
// The store only says that the player owns the product: the game server knows whether he got his stones.
void AccountingManager::PaymentItemAlreadyOwnedNoData() {
    std::string receipt;
    json::write(receipt, Value::dictionary({{"orderId", "NoData"},
                                            {"packageName", ManagerConfig::AndroidPackageName()},
                                            {"productId", paymentProductId},
                                            {"purchaseTime", paymentTime},
                                            {"purchaseState", 0},
                                            {"developerPayload", std::to_string(userId())},
                                            {"purchaseToken", "NoData"}}));
    takeReceipt(receipt, "");
}
void AccountingManager::SendReceiptData() {
    if (userId() < 1) return RecoverStatusReset(); // after the sign-in
    if (paymentReceipt.empty()) return OnEndPaymentStore(Result::ERROR, "ReceiptError");
    // An earlier receipt goes first, since only one is kept on the device. One that comes twice counts once.
    auto earlier = NetworkManager::getRequest<PurchaseByBankRequest>(whileAlive([this](const std::string& result) {
        if (result == RequestBase::Done) return SendReceiptData();
        RecoverStatusReset();
        ReciveData(result);
    }));
    if (earlier->beginRetryRequest(true)) return;
    NetworkManager::getRequest<PurchaseByBankRequest>(whileAlive([this](const std::string& result) {
        OnEndSendReceiptData(result);
    }))->beginRequest(paymentBaseReceipt, paymentReceipt, paymentStoreError, paymentSignature);
    ClearPayment(); // from now on the device keeps it until the game server answers
}
void AccountingManager::OnEndSendReceiptData(const std::string& result) {
    if (result != RequestBase::Done) return ReciveData(result);
    purchasedBankShopId = PurchaseByBankRequest::purchasedBankShopId;
    auto product = table<BankShopMaster>().getEntityFromId(purchasedBankShopId);
    paymentProductId = product ? product->GetProductId() : "";
    PaymentAfterConsume();
}
void AccountingManager::PaymentAfterConsume() {
    if (paymentProductId.empty() || !Store::classPlugin) return OnPaymentAfterConsume("");
    setConnecting(true);
    Store::PaymentConsume(paymentProductId, "OnPaymentAfterConsume", "OnPaymentAfterConsumeError");
}
void AccountingManager::OnPaymentAfterConsume(const std::string&) {
    setConnecting(false);
    ReciveData(RequestBase::Done);
}
void AccountingManager::OnPaymentAfterConsumeError(const std::string& code) {
    setConnecting(false);
    log::warn("the store doesn't use up the product: " + code);
    auto error = errorOf(code);
    error == 0 || error == AlreadyOwned ? OnPaymentAfterConsume(code) : askAgain("PaymentAfterConsume");
}
}
