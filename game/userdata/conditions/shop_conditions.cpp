// Conditions on purchases.
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/shop/shop_group.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_item.h"
#include <algorithm>

namespace game {
static const ShopMaster& shops() { return table<ShopMaster>(); }

int32_t CondType::GetPurchaseShopCount(int32_t targetId) {
    // The row is read unchecked, so a shop without purchases has to give an object with num 0.
    return table<UserShopMaster>().getEntityFromId(userId(), targetId)->num;
}
bool CondType::IsPurchaseShop(int32_t targetId, int32_t condValue) {
    // A condValue of 0 or less still asks for one purchase.
    return GetPurchaseShopCount(targetId) >= std::max(1, condValue);
}

bool CondType::IsPurchaseQpShop(int32_t condId) { return IsPurchaseQpShop(userId(), condId); }
bool CondType::IsPurchaseQpShop(int64_t userId, int32_t condId) {
    auto shop = shops().getEntityFromId(condId);
    // An unknown shop id closes the condition.
    return shop && shop->IsCondType(userId);
}

bool CondType::IsNotEventShopPurchase(int32_t targetId) {
    auto goods = shops().GetEventEntitiyList(targetId);
    return goods.isEmpty() || GetPurchaseShopCount(goods[0]->baseShopId) > 0;
}

bool CondType::IsShopReleased(int32_t targetId) { return !table<ShopGroupMaster>().GetReleasedShops(targetId).empty(); }

bool CondType::IsShopGroupLimit(int32_t condValue, int32_t limitNum) {
    auto& members = table<ShopGroupMaster>().GetTargetEntityList(condValue);
    int32_t sum = 0;
    for (auto row : members) {
        // Purchases add up over the group: counts of 1 and 2 reach a limit of 3 at the second
        // shop. A limit below 1 is taken as 1.
        if ((sum += GetPurchaseShopCount(row->shopId)) >= std::max(1, limitNum)) return true;
    }
    // Reached when the limit was not met, so only a group without members passes here.
    return members.empty();
}

bool CondType::IsShopPurchase(const Ids& values, int32_t num) {
    int32_t sum = 0;
    for (int32_t shop : orEmpty(values)) sum += GetPurchaseShopCount(shop);
    // The sum must match exactly, so the loop cannot stop early; 4 purchases fail a num of 3.
    return !values.isEmpty() && num > 0 && sum == num;
}
bool CondType::IsNotShopPurchase(const Ids& values) {
    // One shop without a purchase is enough; an empty list gives false.
    return std::ranges::any_of(orEmpty(values), [](int32_t shop) { return GetPurchaseShopCount(shop) == 0; });
}
}
