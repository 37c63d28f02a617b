/*
 * Keeps the accepted terms version as text in the plain preferences, so any change of
 * BalanceConfig::UsePolicyVersion makes isDue() true until Save() runs.
 */
#include "game/boot/terms_of_use_menu.h"
#include "engine/device/preferences.h"
#include "game/masterdata/balance_config.h"

namespace game {
using engine::Preferences;
static constexpr const char* ConsentKey = "UsePolicyConsent";

bool TermsOfUseMenu::isDue() { return Preferences::plain().getText(ConsentKey) != BalanceConfig::UsePolicyVersion; }
void TermsOfUseMenu::Save() {
    Preferences::plain().setText(ConsentKey, BalanceConfig::UsePolicyVersion);
    Preferences::plain().save();
}
}
