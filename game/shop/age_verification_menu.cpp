#include "game/shop/age_verification_menu.h"
#include "engine/device/preferences.h"
#include "game/common/manager_config.h"
#include "game/net/network_manager.h"

namespace game {
using engine::Preferences;
static constexpr int32_t LastLimitedType = 2; // types above never expire

bool AgeVerificationMenu::IsConcent() {
    if (ManagerConfig::UseMock) return true;
    auto type = GetAgeType();
    if (type == 0 || type > LastLimitedType) return type != 0;
    auto end = Preferences::plain().getText(SAVE_KEY_EXPIRATION_DATE, "0");
    return serverTime() < std::atoll(end.c_str());
}
bool AgeVerificationMenu::IsConcentFirst() { return ManagerConfig::UseMock || GetAgeType() == 0; }
void AgeVerificationMenu::Concent(int32_t type) {
    if (IsConcent()) return;
    auto& store = Preferences::plain();
    store.setInt(SAVE_KEY_TYPE, type);
    store.setText(SAVE_KEY_EXPIRATION_DATE, std::to_string(NetworkManager::getNextMonthTime()));
    store.setInt(SAVE_KEY_CUMULATIVE_AMOUNT, 0);
    store.save();
}
int32_t AgeVerificationMenu::GetAgeType() { return int32_t(Preferences::plain().getInt(SAVE_KEY_TYPE)); }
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
void AgeVerificationMenu::SaveCumulativeAmount(int32_t count) {
    Preferences::plain().setInt(SAVE_KEY_CUMULATIVE_AMOUNT, count);
}
void AgeVerificationMenu::DeleteContinueData() {
    for (auto key : {SAVE_KEY_TYPE, SAVE_KEY_EXPIRATION_DATE, SAVE_KEY_CUMULATIVE_AMOUNT})
        Preferences::plain().remove(key);
}
}
