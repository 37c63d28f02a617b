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
}
