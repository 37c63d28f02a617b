#include "game/masterdata/tables/shop/shop_group.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/shop.h"

namespace game {
REFLECT(ShopGroupEntity, shopId, groupId)
TABLE(ShopGroupMaster)

void ShopGroupMaster::CheckIncludeGroupItemType(int32_t groupId, bool& item, bool& servant, bool& equip,
                                                bool& quest) const {
    item = servant = equip = quest = false;
    for (auto row : GetTargetEntityList(groupId)) {
        auto shop = DataManager::getMasterData<ShopMaster>().getEntityFromId(row->shopId);
        if (!shop || !shop->IsAllCondClear() || shop->IsSoldOut()) continue;
        switch (Purchase::Type(shop->purchaseType)) {
        case Purchase::Type::QUEST: quest = true; break;
        case Purchase::Type::ITEM: item = true; break;
        case Purchase::Type::SERVANT: (isServantEquip(shop->TargetId()) ? equip : servant) = true; break;
        default: break;
        }
    }
}
}
