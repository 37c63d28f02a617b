/*
 * Finds the goods of a group that the player can still buy and tells which kinds are among them,
 * which ShopEntity::GetSum uses to describe a lottery.
 */
#include "game/masterdata/tables/shop/shop_group.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/shop.h"

namespace game {
REFLECT(ShopGroupEntity, shopId, groupId)
TABLE(ShopGroupMaster, "mstShopGroup")

std::vector<Ref<ShopEntity>> ShopGroupMaster::GetReleasedShops(int32_t groupId) const {
    std::vector<Ref<ShopEntity>> released;
    for (auto row : GetTargetEntityList(groupId)) {
        auto shop = table<ShopMaster>().getEntityFromId(row->shopId);
        // Conditions must be met and the goods not bought out; a row that names an unknown shop is
        // passed over.
        if (shop && shop->IsAllCondClear() && !shop->IsSoldOut()) released.push_back(shop);
    }
    return released;
}

void ShopGroupMaster::CheckIncludeGroupItemType(int32_t groupId, bool& item, bool& servant, bool& equip,
                                                bool& quest) const {
    item = servant = equip = quest = false;
    for (auto& shop : GetReleasedShops(groupId)) {
        switch (Purchase::Type(shop->purchaseType)) {
        case Purchase::Type::QUEST: quest = true; break;
        case Purchase::Type::ITEM: item = true; break;
        case Purchase::Type::SERVANT: (isServantEquip(shop->TargetId()) ? equip : servant) = true; break;
        // Other kinds set no mark, so a group made only of sets leaves all four false.
        default: break;
        }
    }
}
}
