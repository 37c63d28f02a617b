#pragma once
// Where the player buys stones for real money, over any screen that asks for them.
//
// It asks for his age once, and holds the month's limit that goes with it. What doesn't lead to stones leads back to
// the products; the caller hears one result and closes the window then.
#include "engine/core/task.h"
#include "game/common/any_kind.h"
#include "game/shop/age_verification_menu.h"

namespace game {
class StonePurchaseListViewManager;
struct BankShopEntity;

// How a purchase went.
class StonePurchaseNotificationMenu : public QuestionDialog {
public:
    enum class Kind : int32_t { CANCEL, SUCCESS, WAIT, FAIL, SUSPEND };
    Wired<Label> stoneDataLabel;
    static Kind kindOf(AnyKind result);                           // of an AccountingManager::Result
    void Open(Kind kind, Callback callback, bool isLate = false); // late: bought before the last start
    COMPONENT(StonePurchaseNotificationMenu)
};

class StonePurchaseMenu : public BaseDialog {
public:
    enum class Result : int32_t { CANCEL, ERROR, PURCHASE, WAIT, BLOCK };
    using CallbackFunc = std::function<void(Result)>;
    static constexpr double PATIENCE = 80; // seconds; a payment that is answered later has a notice of its own

    Wired<StonePurchaseListViewManager> itemListViewManager;
    Wired<Label> stoneDataLabel, payWarningLabel;
    Wired<StonePurchaseNotificationMenu> stonePurchaseNotificationMenu;
    Wired<AgeVerificationMenu> ageVerificationMenu;
    Wired<SpendLimitMenu> spendLimitMenu;

    void Open(CallbackFunc callback, Callback refreshCallback); // which runs after every purchase, however it went
    void OnClickBack();
    void OnClickExplanation();
    std::string closeBtnPath() const override { return "Window/closeButton"; }
    COMPONENT(StonePurchaseMenu)

private:
    Task serve(CallbackFunc callback, Callback refreshCallback);
    Task sell(Callback refreshCallback);
    Task giveUp();
    void showStones();
    bool isServing = false;
    Result result = Result::CANCEL;
    std::function<void(Ref<BankShopEntity>)> choose; // while a product may be chosen; nothing: the player leaves
};
}
