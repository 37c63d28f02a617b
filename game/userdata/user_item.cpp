/*
 * Answers questions about the player's items, shops and summons by going through the rows of each
 * table. Lookups that promise a row first ask the table and otherwise make a zero row with the ids
 * filled in. The summon and experience lookups go through all rows of their table without
 * comparing userId.
 */
#include "game/userdata/user_item.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include <algorithm>

namespace game {
REFLECT(UserItemEntity, userId, itemId, num)
TABLE(UserItemMaster, "userItem")
REFLECT(UserShopEntity, userId, shopId, num, flag, updatedAt)
TABLE(UserShopMaster, "userShop")
REFLECT(UserGachaEntity, userId, gachaId, num, freeDrawAt)
TABLE(UserGachaMaster, "userGacha")
REFLECT(UserGachaExtraCountEntity, userId, extraGroupId, count)
TABLE(UserGachaExtraCountMaster, "userGachaExtraCount")
REFLECT(UserBoxGachaEntity, userId, boxGachaId, resetNum, drawNum, isReset, boxIndex)
TABLE(UserBoxGachaMaster, "userBoxGacha")
REFLECT(UserAccessaryEntity, userId, accessaryId, num)
TABLE(UserAccessaryMaster, "userAccessary")
REFLECT(UserSubEquipEntity, id, userId, subEquipId)
TABLE(UserSubEquipMaster, "userSubEquip")
REFLECT(UserCombineExpEntity, presentIds, userSvtIds)
TABLE(UserCombineExpMaster, "combineExp")

Ref<ItemEntity> UserItemEntity::getItemInfo() const { return table<ItemMaster>().GetItemData(itemId); }
std::vector<Ref<UserItemEntity>> UserItemMaster::getList() const { return getList(userId()); }
std::vector<Ref<UserItemEntity>> UserItemMaster::getList(int64_t userId) const {
    auto list = getEntitys();
    std::erase_if(list, [&](auto& row) { return row->userId != userId; });
    return list;
}
Ref<UserItemEntity> UserItemMaster::getEntityFromId(int64_t userId, int32_t itemId) const {
    if (auto row = getEntityFromIdNull(userId, itemId)) return row;
    // Made anew at each call and not added to the table, so changes to it aren't seen by later
    // lookups.
    auto none = make<UserItemEntity>();
    none->userId = userId;
    none->itemId = itemId;
    return none;
}

Ref<UserShopEntity> UserShopMaster::getEntityFromId(int64_t userId, int32_t shopId) const {
    // The base class must be named: a plain call would find this method again and never end.
    if (auto row = PlayerTable::getEntityFromId(userId, shopId)) return row;
    auto none = make<UserShopEntity>();
    none->userId = userId;
    none->shopId = shopId;
    return none;
}
int32_t UserShopMaster::UpdateTimeSort(const UserShopEntity& x, const UserShopEntity& y) {
    // The later time goes first. The times are compared, not subtracted, because a 64-bit
    // difference may not fit the int32_t result.
    if (x.updatedAt != y.updatedAt) return x.updatedAt < y.updatedAt ? 1 : -1;
    return x.shopId - y.shopId;
}
Ref<UserShopEntity> UserShopMaster::getLastPurchaseEntity() const {
    auto list = getEntitys();
    // The smallest element in this order is the latest purchase; at equal times it's the one with
    // the lower shopId. An empty list gives nothing.
    auto last = std::ranges::min_element(list, [](auto& x, auto& y) { return UpdateTimeSort(*x, *y) < 0; });
    return last == list.end() ? nullptr : *last;
}

bool UserGachaMaster::checkIsDrawGroupSummon(int32_t gachaId) const {
    for (auto& row : rows()) {
        if (row.gachaId == gachaId && row.num > 0) return true;
    }
    return false;
}
int32_t UserGachaExtraCountMaster::getExtraCount(int32_t extraGroupId) const {
    for (auto& row : rows()) {
        if (row.extraGroupId == extraGroupId) return row.count;
    }
    // No row counts as no extra draws.
    return 0;
}
int64_t UserCombineExpMaster::GetUserSvtId() const {
    int64_t last = 0;
    for (auto& row : rows()) {
        for (auto id : orEmpty(row.userSvtIds)) {
            // Negative entries are skipped and later ones replace earlier ones: [5,-1] followed by
            // [8] gives 8, and [5,-1] alone gives 5.
            if (id >= 0) last = id;
        }
    }
    return last;
}
}
