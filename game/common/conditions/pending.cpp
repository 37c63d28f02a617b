// Conditions on tables that don't exist yet: never met. Whoever builds such a table moves its questions to
// the file beside this one that fits.
#include "engine/core/log.h"
#include "game/common/conditions/cond_type.h"

namespace game {
static int32_t pending(const char* question) {
    engine::notBuilt(std::string("CondType.") + question);
    return 0;
}
bool CondType::IsQuestAvailable(int32_t) { return pending("IsQuestAvailable"); }
bool CondType::IsWarClear(int32_t) { return pending("IsWarClear"); }
bool CondType::IsServantGet(int32_t) { return pending("IsServantGet"); }
bool CondType::IsServantGet(int64_t, int32_t) { return pending("IsServantGet"); }
bool CondType::IsServantGet(int64_t) { return pending("IsServantGet"); }
bool CondType::IsNotServantGet(int32_t) { return pending("IsNotServantGet"); }
bool CondType::IsServantHaving(int32_t) { return pending("IsServantHaving"); }
bool CondType::IsServantLevel(int32_t, int32_t) { return pending("IsServantLevel"); }
bool CondType::IsServantLevel(int64_t, int32_t, int32_t) { return pending("IsServantLevel"); }
bool CondType::IsServantLevel(int64_t, int32_t) { return pending("IsServantLevel"); }
bool CondType::IsServantLimit(int32_t, int32_t, CheckType) { return pending("IsServantLimit"); }
bool CondType::IsServantLimit(int64_t, int32_t, int32_t, CheckType) { return pending("IsServantLimit"); }
bool CondType::IsServantLimit(int64_t, int32_t, CheckType) { return pending("IsServantLimit"); }
bool CondType::IsServantFriendship(int32_t, int32_t, bool) { return pending("IsServantFriendship"); }
bool CondType::IsServantFriendship(int64_t, int32_t, int32_t, bool) { return pending("IsServantFriendship"); }
bool CondType::IsServantFriendship(int64_t, int32_t) { return pending("IsServantFriendship"); }
bool CondType::IsServantGroup(int32_t) { return pending("IsServantGroup"); }
bool CondType::IsServantGroup(int64_t, int32_t) { return pending("IsServantGroup"); }
bool CondType::IsServantHavingLimitMax(int32_t, int32_t) { return pending("IsServantHavingLimitMax"); }
bool CondType::IsTotalTdLvCond(Kind, int32_t, int32_t) { return pending("IsTotalTdLvCond"); }
bool CondType::IsServantGetBeforeEventEnd(int32_t, int32_t) { return pending("IsServantGetBeforeEventEnd"); }
bool CondType::IsVoicePlayFlag(int32_t, int32_t) { return pending("IsVoicePlayFlag"); }
bool CondType::IsCostumeGet(int32_t, int32_t) { return pending("IsCostumeGet"); }
bool CondType::IsReleaseCostume(int32_t, int32_t) { return pending("IsReleaseCostume"); }
bool CondType::IsSvtEquipFriendShipHaving() { return pending("IsSvtEquipFriendShipHaving"); }
bool CondType::IsSvtEquipFriendShipStorageHaving() { return pending("IsSvtEquipFriendShipStorageHaving"); }
bool CondType::IsItemGet(int32_t, int32_t) { return pending("IsItemGet"); }
int32_t CondType::GetItemGetCount(int32_t) { return pending("GetItemGetCount"); }
bool CondType::IsCommandCodeGet(int32_t) { return pending("IsCommandCodeGet"); }
bool CondType::IsCommandCodeGet(int64_t, int32_t) { return pending("IsCommandCodeGet"); }
bool CondType::IsNotCommandCodeGet(int32_t) { return pending("IsNotCommandCodeGet"); }
bool CondType::IsPlayerGenderType(int32_t) { return pending("IsPlayerGenderType"); }
bool CondType::IsDownloadedMovie(int32_t, int32_t) { return pending("IsDownloadedMovie"); }
bool CondType::IsPurchaseQpShop(int32_t) { return pending("IsPurchaseQpShop"); }
bool CondType::IsPurchaseQpShop(int64_t, int32_t) { return pending("IsPurchaseQpShop"); }
bool CondType::IsPurchaseShop(int32_t, int32_t) { return pending("IsPurchaseShop"); }
int32_t CondType::GetPurchaseShopCount(int32_t) { return pending("GetPurchaseShopCount"); }
bool CondType::IsNotEventShopPurchase(int32_t) { return pending("IsNotEventShopPurchase"); }
bool CondType::IsShopReleased(int32_t) { return pending("IsShopReleased"); }
bool CondType::IsShopGroupLimit(int32_t, int32_t) { return pending("IsShopGroupLimit"); }
bool CondType::IsShopPurchase(const Ids&, int32_t) { return pending("IsShopPurchase"); }
bool CondType::IsNotShopPurchase(const Ids&) { return pending("IsNotShopPurchase"); }
bool CondType::IsVoicePlayCount(int32_t, int32_t) { return pending("IsVoicePlayCount"); }
bool CondType::IsSvtRecoverd(int32_t, int32_t) { return pending("IsSvtRecoverd"); }
bool CondType::IsOpen(Kind, int32_t, int64_t, int32_t) { return pending("IsOpen of a player's servant"); }
bool CondType::IsOpenForUsrSvt(Kind, int32_t, int64_t) { return pending("IsOpenForUsrSvt"); }
int64_t CondType::GetProgressNum(Kind, int32_t, int64_t, int32_t) { return pending("GetProgressNum"); }
std::string CondType::OpenConditionText(Kind, int32_t, const std::string&) {
    return pending("OpenConditionText") ? "" : "";
}
std::string CondType::OpenConditionTextQuestPhaseClear(int32_t, int32_t, const std::string&) {
    return pending("OpenConditionTextQuestPhaseClear") ? "" : "";
}
}
