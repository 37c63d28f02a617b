#pragma once
// Presents that wait for the player, and those already received.
#include "game/masterdata/master_table.h"

namespace game {
struct ItemEntity;

struct UserPresentBoxEntity : DataEntityBase {
    int64_t receiveUserId = 0, presentId = 0;
    bool isAuto = false;
    int32_t messageRefType = 0, messageId = 0;
    std::string message;
    int32_t fromType = 0;
    int64_t fromId = 0;
    int32_t giftType = 0, objectId = 0, num = 0, flag = 0;
    int64_t createdAt = 0;

    Key getPrimarykey() const override { return key(receiveUserId, presentId); }
    bool IsEnableFlag(int32_t flagIndex) const { return flag >> (flagIndex & 31) & 1; }
    int64_t expireAt() const;
    bool IsExpired(bool checkItemExpireTime) const; // also when the item itself is out of date
    void GetInfo(std::string& nameText, std::string& countText) const;
    static std::string GetCountText(int32_t gType, const Ref<ItemEntity>& itemEnt, int32_t num);
    REFLECTED(UserPresentBoxEntity)
};
class UserPresentBoxMaster : public PlayerTable<UserPresentBoxEntity> {
public:
    static constexpr int32_t IMPORTANT_FOR_EVENT = 1, INDEFINITE_PERIOD = 2; // numbers of flags
    using Rows = std::vector<Ref<UserPresentBoxEntity>>;
    Rows getVaildList(int64_t userId) const;
    Rows getVaildList(int64_t userId, const List<int64_t>& presentIdList) const; // of these, the newest first
    bool isExist(int32_t type, int32_t id) const { return GetCount(type, id) > 0; }
    int32_t GetCount(int32_t type, int32_t id) const; // presents, not pieces; also expired ones
    // `hasLimited`: some item will be out of date before its present expires.
    void getValidItemInfo(int64_t userId, int32_t& count, bool& hasLimited) const;
};

struct UserPresentHistoryEntity : DataEntityBase {
    int64_t id = 0, userId = 0;
    int32_t giftType = 0, objectId = 0, num = 0;
    int64_t createdAt = 0;

    Key getPrimarykey() const override { return key(id); }
    std::string ToString() const;
    bool Equals(const UserPresentHistoryEntity& other) const;
    int32_t CompareTo(const UserPresentHistoryEntity& other) const; // below 0: this one stands first
    REFLECTED(UserPresentHistoryEntity)
};
class UserPresentHistoryMaster : public PlayerTable<UserPresentHistoryEntity> {
public:
    std::vector<Ref<UserPresentHistoryEntity>> GetEntityList() const; // the newest first
};
}
