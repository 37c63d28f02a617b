#pragma once
// Small rows about the player's account.
#include "game/masterdata/master_table.h"

namespace game {
struct OtherUserGameEntity;

struct UserEntity : DataEntityBase {
    int64_t id = 0;
    int32_t isDel = 0;
    std::string authKey, secretKey;
    int32_t deviceType = 0;
    std::string userAgent, pushKey;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(UserEntity)
};
class UserMaster : public PlayerTable<UserEntity> {};

struct UserLoginEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t seqLoginCount = 0, totalLoginCount = 0; // days
    int64_t lastLoginAt = 0;
    Key getPrimarykey() const override { return key(userId); }
    REFLECTED(UserLoginEntity)
};
class UserLoginMaster : public PlayerTable<UserLoginEntity> {};

struct UserProfileEntity : DataEntityBase { // of players that a search found
    int64_t userId = 0;
    std::string comment;
    Key getPrimarykey() const override { return key(userId); }
    REFLECTED(UserProfileEntity)
};
class UserProfileMaster : public PlayerTable<UserProfileEntity> {
public:
    int32_t GetOtherUserSum() const { return int32_t(rows().size()); }
    std::vector<Ref<OtherUserGameEntity>> GetOtherUserList() const; // an empty place for an unknown one
};

struct UserPrivilegeEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t privilegeId = 0;
    int64_t startedAt = 0;
    int32_t num = 0;
    Key getPrimarykey() const override { return key(userId, privilegeId); }
    REFLECTED(UserPrivilegeEntity)
};
class UserPrivilegeMaster : public PlayerTable<UserPrivilegeEntity> {
public:
    bool IsValid(int32_t privilegeId) const; // the player has it, and its time runs
};

struct UserContinueEntity : DataEntityBase { // the code that moves the account to another device
    int64_t userId = 0;
    int32_t isDel = 0;
    std::string continueKey;
    int64_t remakeAt = 0;
    Key getPrimarykey() const override { return key(userId); }
    REFLECTED(UserContinueEntity)
};
class UserContinueMaster : public PlayerTable<UserContinueEntity> {};

struct UserFormationEntity : DataEntityBase {
    int64_t userId = 0, userEquipId = 0, userSubEquipId = 0;
    List<int32_t> itemId;
    Key getPrimarykey() const override { return key(userId); }
    REFLECTED(UserFormationEntity)
};
class UserFormationMaster : public PlayerTable<UserFormationEntity> {};

struct UserFormationData : Record { // part of a battle's set-up
    int64_t userId = 0, userEquipId = 0;
    List<int32_t> item;
    REFLECTED(UserFormationData)
};
struct UsedCount : Record { // how often something was used with a player's support
    int64_t userId = 0;
    int32_t count = 0;
    REFLECTED(UsedCount)
};
}
