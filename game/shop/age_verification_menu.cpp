/*
 * Keeps the confirmed age, its expiry and the month's sum in the device's preferences, and derives
 * from them whether to ask again and how much may be spent. A choice in the age window goes
 * through a confirm dialog, is stored, and then reaches the caller as the answer. The spending
 * window only compares and reports; adding up purchases is left to the callers.
 */
#include "game/shop/age_verification_menu.h"
#include "engine/device/preferences.h"
#include "engine/view/label.h"
#include "game/common/manager_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
using engine::Preferences;
static constexpr int32_t LastLimitedType = 2; // types above never expire
FIELDS(AgeVerificationMenu, type1Label, type2Label, type3Label)
CALLABLE(AgeVerificationMenu, OnClickType1, OnClickType2, OnClickType3)
FIELDS(SpendLimitMenu)

bool AgeVerificationMenu::IsConcent() {
    if (ManagerConfig::UseMock) return true;
    auto type = GetAgeType();
    // Type 0 gives false and 301 gives true, both without a look at the date; types 1 and 2 go on
    // to it.
    if (type == 0 || type > LastLimitedType) return type != 0;
    // The date is kept as text. A missing one reads as 0 and so counts as expired.
    auto end = Preferences::plain().getText(SAVE_KEY_EXPIRATION_DATE, "0");
    return serverTime() < std::atoll(end.c_str());
}
bool AgeVerificationMenu::IsConcentFirst() { return ManagerConfig::UseMock || GetAgeType() == 0; }
void AgeVerificationMenu::Concent(int32_t type) {
    if (IsConcent()) return;
    auto& store = Preferences::plain();
    store.setInt(SAVE_KEY_TYPE, type);
    store.setText(SAVE_KEY_EXPIRATION_DATE, std::to_string(NetworkManager::getNextMonthTime()));
    // Reached only without a valid confirmation, so a running month's sum can't be reset by
    // confirming again.
    store.setInt(SAVE_KEY_CUMULATIVE_AMOUNT, 0);
    store.save();
}
int32_t AgeVerificationMenu::GetAgeType() { return int32_t(Preferences::plain().getInt(SAVE_KEY_TYPE)); }
// Doesn't look at the expiry: a lapsed type 1 still gives 5000, so whether the confirmation counts
// is a separate question.
int32_t AgeVerificationMenu::GetLimit() {
    switch (GetAgeType()) {
    case 0: return 0;
    case 1: return 5000;
    case 2: return 30000;
    default: return -1;
    }
}
int32_t AgeVerificationMenu::GetCumulativeAmount() {
    return int32_t(Preferences::plain().getInt(SAVE_KEY_CUMULATIVE_AMOUNT));
}
// Replaces the stored sum, so the caller passes the new total and not the price of one purchase.
void AgeVerificationMenu::SaveCumulativeAmount(int32_t count) {
    Preferences::plain().setInt(SAVE_KEY_CUMULATIVE_AMOUNT, count);
}
void AgeVerificationMenu::DeleteContinueData() {
    for (auto key : {SAVE_KEY_TYPE, SAVE_KEY_EXPIRATION_DATE, SAVE_KEY_CUMULATIVE_AMOUNT})
        Preferences::plain().remove(key);
}
std::string AgeVerificationMenu::GetTypeText(int32_t type) {
    // Texts are numbered by their place in the window: 301 uses text 2 and 302 text 3, while 1 and
    // 2 keep their own number.
    auto number = type == TWD ? 2 : type == HKD ? 3 : type;
    return text(number ? "AGE_VEIFICATION_TYPE" + std::to_string(number) : "AGE_VEIFICATION_NONE");
}

// ---- asking
void AgeVerificationMenu::Open(std::function<void(int32_t)> callback) {
    // The chosen type is read when the answer comes, not when the window opens.
    auto answered = [this, callback = std::move(callback)](bool isDecide) { callback(isDecide ? selectType : -1); };
    ask(answered, [this] {
        show(titleLabel, text("AGE_VEIFICATION_TITLE"));
        show(messageLabel, text("AGE_VEIFICATION_MESSAGE"));
        show(type1Label, GetTypeText(LIMITED));
        show(type2Label, GetTypeText(TWD));
        show(type3Label, GetTypeText(HKD));
    });
}
void AgeVerificationMenu::confirm(int32_t type) {
    // A second tap while the confirm dialog is open does nothing.
    if (state != State::INPUT) return;
    state = State::SELECTED;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto decided = whileAlive([this, type](bool isDecide) {
        CommonUI::Instance()->CloseConfirmDialog();
        // After a cancel the window stays open and takes another choice.
        state = State::INPUT;
        if (!isDecide) return;
        Concent(type);
        // Must be set before the answer, which hands it to the caller.
        selectType = type;
        answer({}, true);
    });
    CommonUI::Instance()->OpenConfirmDialog(
        text("AGE_VEIFICATION_CONFIRM_TITLE"),
        LocalizationManager::Format("AGE_VEIFICATION_CONFIRM_MESSAGE", GetTypeText(type)),
        text("AGE_VEIFICATION_CONFIRM_DECIDE"), text("AGE_VEIFICATION_CONFIRM_CANCEL"), decided);
}

bool SpendLimitMenu::IsLimitOver(int32_t value) {
    auto limit = AgeVerificationMenu::GetLimit();
    // The limit itself may still be reached: with type 1, 5000 passes and 5001 is over. A negative
    // limit is never exceeded.
    return ManagerConfig::UseMock || (limit >= 0 && limit < value);
}
void SpendLimitMenu::Open(int32_t spent, CallbackFunc callback) {
    closeSound = SystemSeKind::DECIDE;
    // Refers to the caller's arguments, so it has to run before this method returns.
    ask(std::move(callback), [&] {
        show(titleLabel, text("SPEND_LIMIT_TITLE"));
        show(messageLabel,
             LocalizationManager::Format("SPEND_LIMIT_MESSAGE",
                                         AgeVerificationMenu::GetTypeText(AgeVerificationMenu::GetAgeType()),
                                         LocalizationManager::GetPriceInfo(spent)));
        show(closeLabel, text("SPEND_LIMIT_CLOSE"));
    });
}
}
