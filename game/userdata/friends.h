#pragma once
// Other players and what links them to this one: friends and requests, followed and blocked players, and the lists of
// supports that the server offers for a quest.
//
// The player can stand on either side of a relation; lists and counts look at both.
#include "game/common/kinds/event_kinds.h"
#include "game/common/signed_in.h"
#include "game/masterdata/row_index.h"
#include "game/masterdata/tables/servant/follower_info.h"

namespace game {
struct SkillInfo;
struct TreasureDvcInfo;

struct OtherUserGameEntity : DataEntityBase {
    enum class ReturnSupportServantType : int32_t { MainQuest, EventQuest }; // which of the two support lists
    using Type = ReturnSupportServantType;

    int64_t userId = 0;
    std::string userName;
    int32_t userLv = 0;
    std::string friendCode;
    int64_t tutorial1 = 0;
    std::string message;
    List<Ref<ServantLeaderInfo>> userSvtLeaderHash, eventUserSvtLeaderHash;

    Key getPrimarykey() const override { return key(userId); }
    static Type GetReturnTypeByQuestId(int32_t questId);
    const List<Ref<ServantLeaderInfo>>& GetServantLeaderInfoByReturnType(Type type) const {
        return type == Type::MainQuest ? userSvtLeaderHash : eventUserSvtLeaderHash;
    }
    bool IsSameSupportDeck() const;                   // both lists lend the same servants with the same equipment
    void ChangeLimitCountBySpoilerProtection();       // for whoever wants none: see ServantLeaderInfo
    int64_t getUpdatedAt(int32_t classPos = 0) const; // when the player was last here; the place does not matter

    // What stands at a place of a support list; 0, nothing or false for a place without a servant.
    Ref<ServantLeaderInfo> getServantLeaderInfo(int32_t classPos, Type type, bool isEmptyToo = false) const;
    int64_t getUserSvtId(int32_t classPos, Type type) const;
    int32_t getSvtId(int32_t classPos, Type type) const;
    int32_t getLv(int32_t classPos, Type type) const;
    int32_t getMaxLv(int32_t classPos, Type type) const;
    int32_t getLimitCount(int32_t classPos, Type type) const;
    int32_t getHp(int32_t classPos, Type type) const;
    int32_t getAdjustHp(int32_t classPos, Type type) const;
    int32_t getAtk(int32_t classPos, Type type) const;
    int32_t getAdjustAtk(int32_t classPos, Type type) const;
    // Equipment can lie at a place without a servant; its values count only with one.
    Ref<EquipTargetInfo> getEquipInfo(int32_t classPos, Type type) const;
    int64_t getEquipUserSvtId(int32_t classPos, Type type) const;
    int32_t getEquipSvtId(int32_t classPos, Type type) const;
    int32_t getEquipHp(int32_t classPos, Type type) const;
    int32_t getEquipAtk(int32_t classPos, Type type) const;
    int32_t getEquipExp(int32_t classPos, Type type) const;
    List<int32_t> getSkillIdList(int32_t classPos, Type type) const;
    List<int32_t> getSkillLevelList(int32_t classPos, Type type) const;
    void getSkillInfo(List<Ref<SkillInfo>>& skillInfoList, int32_t classPos, Type type) const;
    bool getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo, int32_t classPos, Type type) const;
    bool getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv, int32_t classPos, Type type) const;
    int32_t getTreasureDeviceLevelIcon(int32_t classPos, Type type) const;
    REFLECTED(OtherUserGameEntity)

private:
    template<class Test> ServantLeaderInfo* firstAt(int32_t classPos, Type type, Test test) const;
    ServantLeaderInfo* servantAt(int32_t classPos, Type type) const;
};
class OtherUserGameMaster : public PlayerTable<OtherUserGameEntity> {
public:
    std::vector<Ref<OtherUserGameEntity>> GetFriendCodeList(std::string_view friendCode) const;
    void continueDeviceOtherUser() const; // all known players count as seen
};

// A friendship or a request for one, told from the side of `userId`.
struct TblFriendEntity : DataEntityBase {
    enum class Flag : int32_t {
        NONE = 1,
        FRIEND_ID_MES_HIDE = 2, // `userId` doesn't see the message of `friendId`
        USER_ID_MES_HIDE = 4,   // and the other way round
        TO_FRIENDID_LOCK = 8,   // `userId` keeps `friendId`
        TO_USERID_LOCK = 16
    };
    int64_t userId = 0, friendId = 0;
    int32_t status = 0, flag = 0; // a FriendStatus::Kind
    int64_t updatedAt = 0, createdAt = 0;
    Key getPrimarykey() const override { return key(userId, friendId); }
    bool HasFlag(int32_t flags) const { return flag & flags; }
    bool HasFlag(Flag bit) const { return hasFlag(flag, bit); }
    REFLECTED(TblFriendEntity)
};
class TblFriendMaser : public PlayerTable<TblFriendEntity> { // spelt as the server's tools do
public:
    // Lists and counts take a FriendStatus::Kind: OFFER is what the player asked for, OFFERED what others did.
    int32_t GetFriendSum() const { return GetSum(int32_t(FriendStatus::Kind::FRIEND)); }
    int32_t GetSum(int32_t kind) const;
    std::vector<Ref<OtherUserGameEntity>>
    GetList(int32_t kind) const; // players without a row of their own are left out
    bool isMessageDisp(int32_t kind, int64_t otherUserId) const;
    bool IsLockUser(int32_t kind, int64_t otherUserId) const;
    bool isFriend(int64_t otherUserId) const;

private:
    const TblFriendEntity* relation(int32_t kind, int64_t otherUserId) const;
};

struct TblUserEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t friendPoint = 0;
    Key getPrimarykey() const override { return key(userId); }
    REFLECTED(TblUserEntity)
};
class TblUserMaster : public PlayerTable<TblUserEntity> {
public:
    Ref<TblUserEntity> getUserData(int64_t userId) const { return getEntityFromId(userId); }
};

struct UserFollowEntity : DataEntityBase {
    enum class Flag : int32_t { NONE = 1, IS_LOCK = 2 };
    int64_t userId = 0, followId = 0;
    int32_t flag = 0;
    Key getPrimarykey() const override { return key(userId, followId); }
    bool HasFlag(int32_t flags) const { return flag & flags; }
    bool IsLock() const { return hasFlag(flag, Flag::IS_LOCK); }
    REFLECTED(UserFollowEntity)
};
class UserFollowMaster : public PlayerTable<UserFollowEntity> {
public:
    int32_t GetFollowSum() const { return int32_t(rows().size()); }
    bool IsFollowUser(int64_t userId) const { return !byFollowed_.of(*this, userId).empty(); }

private:
    RowIndex<UserFollowEntity> byFollowed_{[](auto& row) { return row.followId; }};
};

// The supports for the quest that starts now, and some that were picked out for it.
struct SupportListEntity : DataEntityBase {
    List<Ref<FollowerInfo>> followerInfo; // in the server's order
    int64_t userId = 0, expireAt = 0;
    Key getPrimarykey() const override { return key(userId); }
    // The first offer of that player, of one Follower::Type or of any for -1.
    Ref<FollowerInfo> getFollowerInfo(int64_t supportUserId, int32_t type = -1) const;
};
struct UserFollowerEntity : SupportListEntity {
    bool isEnableData() const { return expireAt >= serverTime(); } // else the server is asked for a new list
    REFLECTED(UserFollowerEntity)
};
class UserFollowerMaster : public PlayerTable<UserFollowerEntity> {
public:
    Ref<UserFollowerEntity> getEntityFromIdNull(int64_t userId) const { return getEntityFromId(userId); }
};
struct PickupUserFollowerEntity : SupportListEntity {
    REFLECTED(PickupUserFollowerEntity)
};
class PickupUserFollowerMaster : public PlayerTable<PickupUserFollowerEntity> {};

struct UserBlacklistEntity : DataEntityBase {
    int64_t userId = 0, targetUserId = 0, createdAt = 0;
    Key getPrimarykey() const override { return key(userId, targetUserId); }
    int64_t getOtherUserId() const { return userId == game::userId() ? targetUserId : userId; }
    REFLECTED(UserBlacklistEntity)
};
class UserBlacklistMaster : public PlayerTable<UserBlacklistEntity> {};

struct UserFriendRequestHistoryEntity : DataEntityBase {
    int64_t id = 0, userId = 0, fromUserId = 0, createdAt = 0;
    Key getPrimarykey() const override { return key(id); }
    int64_t getOtherUserId() const { return userId == game::userId() ? fromUserId : userId; }
    REFLECTED(UserFriendRequestHistoryEntity)
};
class UserFriendRequestHistoryMaster : public PlayerTable<UserFriendRequestHistoryEntity> {};

struct UserSupportDeckEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t supportDeckId = 0;
    std::string name;
    Key getPrimarykey() const override { return key(userId, supportDeckId); }
    REFLECTED(UserSupportDeckEntity)
};
class UserSupportDeckMaster : public PlayerTable<UserSupportDeckEntity> {
public:
    std::string getDeckName(int32_t supportDeckId) const; // empty without a row
};
}
