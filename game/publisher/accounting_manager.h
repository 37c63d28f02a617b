#pragma once
// Buys stones for real money, one purchase at a time: asks the game server for an order, lets the publisher take the
// payment, reports it to the server (stone_orders.h), and gives the shop one result.
//
// With ManagerConfig::UseAppServer, which this build has off, the device's own store takes the payment instead
// (accounting_store.cpp).
#include "game/common/base_mono_behaviour.h"

namespace game {
struct BankShopEntity;
struct StoneOrder;
struct UserGameEntity;

class AccountingManager : public SingletonMonoBehaviour<AccountingManager> {
public:
    enum class Result : int32_t { NONE, BUSY, SUCCESS, WAIT, CANCEL, ERROR, SUSPEND, BLOCK, INIT_ERROR, LIMIT_OVER };
    using ResultCallbackfunc = std::function<void(Result)>;
    struct UserGamePayTemp { // what the player had when the purchase began
        int32_t stone = 0, chargeStone = 0, freeStone = 0;
    };
    UserGamePayTemp userGamePayTemp;

    // ---- the store's own start
    bool Initialize(); // false: nothing to wait for
    bool IsBusyInitialize();
    int32_t GetInitializeResult() const { return initializeResult; } // 0: fine
    static void SetEnableStore(bool isEnable);
    std::optional<std::vector<std::string>> GetProductList() const; // nothing: every product on sale is shown

    // ---- a purchase; the callback runs once. While one is under way another is cancelled at once.
    void StartPaymentStore(Ref<BankShopEntity> bankShop, ResultCallbackfunc callback);
    void SetOrder(const std::string& order) { order_ = order; } // the server's number for it
    const std::string& order() const { return order_; }         // empty until the server has given one
    bool isWaitingFor(const std::string& order) const { return callbackFunc && !order.empty() && order == order_; }
    void EndOrder(const StoneOrder& order, Result result); // also one from an earlier start
    void ReciveData(const std::string& result); // the server's answer to a store's receipt; only "ok" is a success
    void OnEndPaymentStore(Result result, const std::string& resultData);
    void OnCancelPaymentStore() { endWithoutPayment(Result::CANCEL); }
    void OnCancelErrorPaymentStore() { endWithoutPayment(Result::ERROR); }
    void OnCancelInitErrorPaymentStore() { endWithoutPayment(Result::INIT_ERROR); }
    void OnWaitPaymentStore() { endWithoutPayment(Result::WAIT); }
    Result callbackResult() const { return callbackResult_; } // of the last one
    static int32_t getPurchasedBankShopId() { return purchasedBankShopId; }
    static bool isFirstPurchase(const BankShopEntity& bankShop, const UserGameEntity& player);
    static void RecoverStatusReset() { isRecoverStore = true; } // a pending payment may be taken up again
    void SendPurchaseAction(const std::string& paymentProductId);

    // ---- a payment in the device's own store
    bool CheckPaymentStore() const; // one was broken off
    bool RecoverPaymentStore();     // takes it up; false: there is none, or it was tried already
    void PaymentBankStatus();       // asks the game server whether anything can be bought, then pays
    void EndRequetBankStatus(const std::string& result);
    void PaymentCheck();    // lets the store verify the payment,
    void PaymentCheck2();   // whose failure now only ends it,
    void SendReceiptData(); // hands its receipt in,
    void OnEndSendReceiptData(const std::string& result);
    void PaymentAfterConsume(); // and lets the store sell the product again

    // What its plug-in tells, at any time. Codes are its errors as text.
    void OnPaymentCheckResult(const std::string& receipt);
    void OnPaymentCheckResultError(const std::string& code);
    void OnPaymentUnknown(const std::string& code);
    void OnPaymentWait(const std::string&);
    void OnPaymentCancel(const std::string&);
    void OnPaymentSuspend(const std::string&);
    void OnPaymentItemAlreadyOwned(const std::string&);
    void OnPaymentItemOwned(const std::string&);
    void OnPaymentAfterConsume(const std::string&);
    void OnPaymentAfterConsumeError(const std::string& code);

    // ---- what is kept of payments
    static std::string GetPaymentHistoryPath();
    static std::string GetHistoryFileName(int64_t time);
    static std::string GetHistoryFileName(const std::string& name);
    static std::string GetPaymentFileName();
    static void CreatePaymentHistoryDirectory();
    std::vector<std::string> GetPaymentHistoryList() const;
    std::optional<std::string> ReadHistory(const std::string& name) const; // nothing for a damaged one
    static void ClearPayment();                                            // not the orders that are paid for
    static void ClearAll();                                                // the history, too
    void DeletePayment();

    // This build writes no records of payments.
    static void Reboot() {}
    void OnApplicationPause(bool) {}
    COMPONENT(AccountingManager)

private:
    static constexpr int32_t InitializeTimedOut = -10000;
    void finish(Result result);
    void endWithoutPayment(Result result);
    void Payment();
    void PaymentItemAlreadyOwnedNoData();
    void takeReceipt(const std::string& receipt, const std::string& signature);
    void setConnecting(bool on);
    void askAgain(const char* operation);

    bool isConnecting = false; // the store is at work
    ResultCallbackfunc callbackFunc;
    Result callbackResult_ = Result::NONE;
    std::string callbackResultData, order_;

    static inline int32_t purchasedBankShopId = 0, initializeResult = 0, paymentStoreError = 0, cumulativeAmount = 0;
    static inline int64_t initializeStartTime = 0, paymentTime = 0;
    static inline bool isEnableStore = false, isMoveStore = false, isRecoverStore = true;
    static inline std::string paymentState, paymentProductId, paymentBaseReceipt, paymentReceipt, paymentSignature;
};
}
