/*
 * Runs a visit to the stone shop as one coroutine and tells its caller one result at the end.
 * serve keeps the result and the guard against a second visit, while sell loops through age
 * question, choice of product, payment and notice. The Back button and the list don't act on the
 * purchase themselves: they answer the question that sell waits on, through choose and onChoose.
 * Beside a payment runs giveUp, which tells the accounting manager when the wait has lasted too
 * long.
 */
#include "game/shop/stone_purchase_menu.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/net/network_manager.h"
#include "game/publisher/accounting_manager.h"
#include "game/shop/stone_purchase_list_view_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(StonePurchaseNotificationMenu, stoneDataLabel)
FIELDS(StonePurchaseMenu, itemListViewManager, stoneDataLabel, payWarningLabel, stonePurchaseNotificationMenu,
       ageVerificationMenu, spendLimitMenu)
CALLABLE(StonePurchaseMenu, OnClickBack, OnClickExplanation)
using Paid = AccountingManager::Result;

// ---- how it went
StonePurchaseNotificationMenu::Kind StonePurchaseNotificationMenu::kindOf(AnyKind result) {
    switch (Paid(result)) {
    case Paid::SUCCESS: return Kind::SUCCESS;
    case Paid::WAIT: return Kind::WAIT;
    case Paid::CANCEL: return Kind::CANCEL;
    case Paid::SUSPEND: return Kind::SUSPEND;
    default: return Kind::FAIL;
    }
}
void StonePurchaseNotificationMenu::Open(Kind kind, Callback callback, bool isLate) {
    // Both tables are read by the number of the Kind, so their order must be that of the enum.
    static constexpr const char* names[] = {"CANCEL", "SUCCESS", "WAIT", "FAIL", "SUSPEND"};
    static constexpr SystemSeKind sounds[] = {SystemSeKind::CANCEL, SystemSeKind::DECIDE2, SystemSeKind::DECIDE,
                                              SystemSeKind::WARNING, SystemSeKind::WARNING};
    // Only a late success has a text of its own: it ends in DELIVERED, while a late WAIT still
    // reads STONE_PURCHASE_RESULT_WAIT.
    auto resultKey =
        std::string("STONE_PURCHASE_RESULT_") + (isLate && kind == Kind::SUCCESS ? "DELIVERED" : names[size_t(kind)]);
    auto fill = [&] {
        auto& player = *UserGameMaster::getSelfUserGame();
        auto& before = AccountingManager::Instance()->userGamePayTemp;
        show(messageLabel, LocalizationManager::Format(resultKey, before.stone, before.chargeStone, before.freeStone,
                                                       player.stone, player.chargeStone, player.freeStone));
        stoneDataLabel->text(LocalizationManager::GetNumberFormat(player.stone));
        show(closeLabel, text("STONE_PURCHASE_RESULT_CLOSE"));
    };
    if (isLate && isOneOf(state, {State::OPEN, State::INPUT})) return fill(); // several come at once: one notice
    if (text(resultKey).empty()) return Call(callback);                       // there is nothing to tell
    closeSound = kind == Kind::FAIL ? SystemSeKind::CANCEL : SystemSeKind::DECIDE;
    SoundManager::playSystemSe(sounds[size_t(kind)]);
    ask([callback](bool) { Call(callback); }, fill);
}

// ---- the shop
void StonePurchaseMenu::Open(CallbackFunc callback, Callback refreshCallback) {
    if (isServing) return callback(Result::CANCEL);
    gameObject().isActive(true);
    run(serve(std::move(callback), std::move(refreshCallback)), "serve");
}
void StonePurchaseMenu::showStones() {
    stoneDataLabel->text(LocalizationManager::GetNumberFormat(UserGameMaster::getSelfUserGame()->stone));
}
Task StonePurchaseMenu::serve(CallbackFunc callback, Callback refreshCallback) {
    isServing = true;
    // Holds for a failure before the first question is answered; sell replaces it as it goes.
    result = Result::ERROR;
    try {
        co_await sell(std::move(refreshCallback));
    } catch (const std::exception& failure) {
        log::error(std::string("the stone shop: ") + failure.what());
    }
    // Cleared before the callback, which may then open the shop again.
    isServing = false;
    callback(result);
}
Task StonePurchaseMenu::sell(Callback refreshCallback) {
    showStones();
    payWarningLabel->text(text("SHOP_PAY_STONE_KIDS_WARNING"));
    AccountingManager::SetEnableStore(true);
    itemListViewManager->CreateList();
    co_await answer<Told>([this](auto tell) { BaseDialog::Open(tell); });
    for (;;) {
        if (!AgeVerificationMenu::IsConcent()) { // also when a month ends while the shop is open
            auto age = co_await answer<int32_t>([this](auto tell) { ageVerificationMenu->Open(tell); });
            ageVerificationMenu->Close();
            result = Result::CANCEL;
            if (age < 1) co_return;
            itemListViewManager->CreateList(); // the age tells in which money prices are shown
        }
        // Back and the list share one answer: Back gives null through choose, a tap gives a
        // product through onChoose.
        auto product = co_await answer<Ref<BankShopEntity>>([this](auto tell) {
            choose = tell;
            itemListViewManager->onChoose = tell;
        });
        // Whichever answered has emptied only its own function, so both are cleared; the other
        // would answer a question that is over.
        choose = itemListViewManager->onChoose = nullptr;
        result = Result::CANCEL;
        if (!product) co_return;
        // The consent can lapse while the list stands open; then the choice is dropped and the age
        // asked again.
        if (!AgeVerificationMenu::IsConcent()) continue;
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        auto spent = AgeVerificationMenu::GetCumulativeAmount();
        // Stands for a payment that is never started, so that it takes the same way as one
        // answered with LIMIT_OVER.
        auto paid = Paid::LIMIT_OVER;
        // With 4000 spent and a price of 1200, 5200 is checked against the limit, but the limit's
        // window is given the 4000.
        if (!SpendLimitMenu::IsLimitOver(spent + product->GetPrice())) {
            BusySign sign(ConnectMark::Mode::LOAD);
            auto patience = run(giveUp(), "giveUp");
            paid = co_await answer<Paid>(
                [&](auto tell) { AccountingManager::Instance()->StartPaymentStore(product, tell); });
            // Once the payment is answered the wait must end, or it would report a delay for a
            // purchase that is over.
            stop(patience);
        }
        showStones();
        if (paid == Paid::LIMIT_OVER) {
            co_await answer<bool>([&](auto tell) { spendLimitMenu->Open(spent, tell); });
            spendLimitMenu->Close();
        } else if (paid == Paid::BLOCK) { // he has been told why
            Call(refreshCallback);
        } else {
            auto kind = StonePurchaseNotificationMenu::kindOf(paid);
            auto told = answer<Told>([&](auto tell) { stonePurchaseNotificationMenu->Open(kind, tell); });
            Call(refreshCallback);
            co_await told;
            stonePurchaseNotificationMenu->Close();
        }
        // ERROR gets to the caller after SUSPEND; after the other failures the loop goes on, and
        // leaving the list turns it into CANCEL.
        result = paid == Paid::SUCCESS ? Result::PURCHASE : paid == Paid::WAIT ? Result::WAIT : Result::ERROR;
        if (paid == Paid::SUCCESS || paid == Paid::WAIT || paid == Paid::SUSPEND) co_return;
        itemListViewManager->CreateList();
    }
}
Task StonePurchaseMenu::giveUp() {
    auto manager = AccountingManager::Instance();
    // Before the server has taken the order nobody pays, and what the line does is asked by others.
    if (!ManagerConfig::UseAppServer) co_await until([manager] { return !manager->order().empty(); });
    // Counts from the order, or from the start of the payment with UseAppServer.
    co_await realSeconds(PATIENCE);
    manager->OnWaitPaymentStore();
}
void StonePurchaseMenu::OnClickBack() {
    // Taken out before the call, so a second tap finds nothing. During a payment or the age
    // question choose is empty and the button does nothing.
    auto leave = std::exchange(choose, nullptr);
    if (!leave) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    leave(nullptr);
}
void StonePurchaseMenu::OnClickExplanation() {
    if (!choose) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    WebViewManager::OpenView(text("WEB_VIEW_TITLE_STONE_PURCHASE"),
                             NetworkManager::getWebViewAddress(NetworkManager::WebViewAddressType::SP_DEAL), nullptr);
}
}
