#pragma once
// What the player has of each item, bought in each shop and drew in each summon.
//
// getEntityFromId() never gives nothing where it says so: for a row that the server hasn't sent it makes one with
// zeros, which belongs to the caller.
#include "game/common/kinds/shop_kinds.h"
#include "game/masterdata/master_table.h"

namespace game {
struct ItemEntity;

struct UserItemEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t itemId = 0, num = 0;
    Key getPrimarykey() const override { return key(userId, itemId); }
    int64_t getUserId() const { return userId; }
    int32_t getUserItemNum() const { return num; }
    Ref<ItemEntity> getItemInfo() const; // nothing when the item isn't in use now
    REFLECTED(UserItemEntity)
};
class UserItemMaster : public PlayerTable<UserItemEntity> {
public:
    std::vector<Ref<UserItemEntity>> getList() const; // of the signed-in player
    std::vector<Ref<UserItemEntity>> getList(int64_t userId) const;
    Ref<UserItemEntity> getEntityFromId(int64_t userId, int32_t itemId) const; // always one
    Ref<UserItemEntity> getEntityFromIdNull(int64_t userId, int32_t itemId) const {
        return PlayerTable::getEntityFromId(userId, itemId);
    }
    int32_t getSum(int64_t userId) const { return int32_t(getList(userId).size()); } // different items
};

struct UserShopEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t shopId = 0, num = 0;
    int64_t flag = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(userId, shopId); }
    bool CheckFlag(int32_t userShopFlag) const { return flag & userShopFlag; }
    bool IsReceivedShopItem() const { return CheckFlag(int32_t(UserShopFlag::Flag::RECEIVED_SHOP_ITEM)); }
    REFLECTED(UserShopEntity)
};
class UserShopMaster : public PlayerTable<UserShopEntity> {
public:
    Ref<UserShopEntity> getEntityFromId(int64_t userId, int32_t shopId) const; // always one
    Ref<UserShopEntity> getLastPurchaseEntity() const;
    static int32_t UpdateTimeSort(const UserShopEntity& x, const UserShopEntity& y); // below 0: x first
};

struct UserGachaEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t gachaId = 0, num = 0;
    int64_t freeDrawAt = 0;
    Key getPrimarykey() const override { return key(userId, gachaId); }
    REFLECTED(UserGachaEntity)
};
class UserGachaMaster : public PlayerTable<UserGachaEntity> {
public:
    bool checkIsDrawGroupSummon(int32_t gachaId) const;
};

struct UserGachaExtraCountEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t extraGroupId = 0, count = 0;
    Key getPrimarykey() const override { return key(userId, extraGroupId); }
    REFLECTED(UserGachaExtraCountEntity)
};
class UserGachaExtraCountMaster : public PlayerTable<UserGachaExtraCountEntity> {
public:
    int32_t getExtraCount(int32_t extraGroupId) const;
};

struct UserBoxGachaEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t boxGachaId = 0, resetNum = 0, drawNum = 0;
    bool isReset = false; // the present box may be changed for the next one
    int32_t boxIndex = 0;
    Key getPrimarykey() const override { return key(userId, boxGachaId); }
    REFLECTED(UserBoxGachaEntity)
};
class UserBoxGachaMaster : public PlayerTable<UserBoxGachaEntity> {};

struct UserAccessaryEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t accessaryId = 0, num = 0;
    Key getPrimarykey() const override { return key(userId, accessaryId); }
    REFLECTED(UserAccessaryEntity)
};
class UserAccessaryMaster : public PlayerTable<UserAccessaryEntity> {};

struct UserSubEquipEntity : DataEntityBase {
    int64_t id = 0, userId = 0;
    int32_t subEquipId = 0;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(UserSubEquipEntity)
};
class UserSubEquipMaster : public PlayerTable<UserSubEquipEntity> {};

struct UserCombineExpEntity : DataEntityBase { // has no key: only a whole new list replaces such rows
    List<int64_t> presentIds, userSvtIds;
    REFLECTED(UserCombineExpEntity)
};
class UserCombineExpMaster : public PlayerTable<UserCombineExpEntity> {
public:
    int64_t GetUserSvtId() const; // the servant that a campaign exchanges for experience; 0: none
};
}
