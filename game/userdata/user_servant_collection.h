/*
 * Each row is keyed by player and servant and holds plain numbers, bit masks and two lists, from
 * which the row's methods work out what a screen asks for. The table finds rows by servant through
 * its own index and offers two lookups: one answers with a row even for a servant nobody has met,
 * the other passes on a missing row as null. Choose between them by whether the caller has to tell
 * those two cases apart.
 */
#pragma once
// The best that the player ever had of each servant: level, friendship, costumes, voices heard.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct SkillInfo;
struct TreasureDvcInfo;
struct UserCommandCodeEntity;
struct UserServantCommandCardEntity;

struct UserServantCollectionEntity : DataEntityBase {
    // A flag is the bit 1 << kind: kind 1 gives 2 and kind 2 gives 4. The two enums must not be
    // mixed, since the kind TD_SPEED, used as a mask, would test ENABLE_TD_SPEED.
    enum class SVT_COMMON_FLAG : int32_t { ENABLE_TD_SPEED = 2, TD_SPEED = 4 }; // device speed: set at all, and double
    enum class SVT_COMMON_KIND : int32_t { ENABLE_TD_SPEED = 1, TD_SPEED };
    int64_t userId = 0;
    int32_t svtId = 0, status = 0, maxLv = 0, maxHp = 0, maxAtk = 0, maxLimitCount = 0; // a CollectionStatus::Kind
    int32_t skillLv1 = 0, skillLv2 = 0, skillLv3 = 0, treasureDeviceLv1 = 0, svtCommonFlag = 0, flag = 0;
    int32_t friendship = 0, friendshipRank = 0, friendshipExceedCount = 0;
    int64_t voicePlayed = 0, voicePlayed2 = 0; // voices 0 to 63, and 64 to 127
    List<int32_t> tdPlayed, costumeIds;
    int64_t createdAt = 0;

    Key getPrimarykey() const override { return key(userId, svtId); }
    int64_t getUserId() const { return userId; }
    int32_t getSvtId() const { return svtId; }
    int32_t getFriendShipRank() const { return friendshipRank; }
    // True for every status but 0, while IsGet accepts a single one.
    bool IsFinded() const { return status != 0; }
    bool IsGet() const { return CollectionStatus::Kind::GET == status; }
    // One shared bit is enough when type holds several; a type of 0 gives false.
    bool HasFlag(int32_t type) const { return flag & type; }
    bool IsModifySvtCommonFlag(int32_t value) const { return value != svtCommonFlag; }
    // Static, so it can also judge a flag word that no row holds yet. A word of 2 means the speed
    // was set but not to double; 6 means set and double.
    static bool CheckSvtCommonFlag(int32_t svtCommonFlag, SVT_COMMON_FLAG flagKind) {
        return svtCommonFlag & int32_t(flagKind);
    }
    bool IsCostumeGet(int32_t costumeId) const;
    bool IsPlayed(int32_t flagNum) const;
    bool SetPlayed(int32_t flagNum); // true: for the first time
    bool IsNew() const;
    void SetOld() const;

    int32_t getLimitCountMax() const;
    bool IsLimitCountMax() const { return getLimitCountMax() == maxLimitCount; }
    int32_t getLevelMax() const;
    bool IsLevelMax() const { return getLevelMax() == maxLv; }
    bool IsDataLostStateServant() const;
    bool IsHideStateServant() const;
    bool getCollectionStatus(int32_t& lv, int32_t& hp, int32_t& atk) const; // what the collection shows
    // The first parameter hides the field of the same name, so the body has to reach the field
    // through this.
    bool getFriendShipRankInfo(int32_t& friendshipRank, int32_t& maxFriendshipRank) const;

    // ---- a displayed stage below 0 is the highest one that was reached
    List<int32_t> getSkillLevelList() const;
    void getSkillInfo(List<Ref<SkillInfo>>& skillInfoList, int32_t beforeClearQuestId = -1,
                      int32_t dispLimitCount = -1) const;
    void getPassiveSkillInfo(List<int32_t>& idList, List<std::string>& titleList, List<std::string>& explanationList,
                             int32_t dispLimitCount = -1, bool isOwner = true) const;
    bool getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo, int32_t beforeClearQuestId = -1,
                               int32_t dispLimitCount = -1) const;
    List<int32_t> getCostumeList() const; // by priority; absent without one
    List<int32_t> getCostumeList(int32_t lv, int32_t limitCount) const;
    List<int32_t> getCommandCodeIdList() const;
    Ref<UserCommandCodeEntity> getUserCommandCodeEntity(int32_t index) const;
    Ref<UserServantCommandCardEntity> GetUserCommandCardEntity() const;
    List<int32_t> GetCommandCardParam() const;
    REFLECTED(UserServantCollectionEntity)

private:
    // Its body must be visible wherever it is instantiated; being private, it serves this class's
    // own methods.
    template<class Test> List<int32_t> costumes(Test test) const;
};

class UserServantCollectionMaster : public PlayerTable<UserServantCollectionEntity> {
public:
    using Row = Ref<UserServantCollectionEntity>;
    Row getEntityFromId(int64_t userId, int32_t svtId) const; // always one: for an unknown servant with first levels
    // The qualification matters: without it the call would reach the method above, and a missing
    // row would never show as null.
    Row getEntityFromIdNull(int64_t userId, int32_t svtId) const { return PlayerTable::getEntityFromId(userId, svtId); }
    std::vector<Row> getList(CollectionStatus::Kind kind) const;
    std::vector<Row> getCollectionList(int32_t& getSum, int32_t& findSum, bool isEquip, bool ignoreHideStateSvt) const;
    bool IsNew(int32_t svtId) const;
    std::vector<int32_t> GetNewList() const;
    bool IsCostumeAlreadyGet(int32_t svtId, int32_t costumeId) const;
    void continueDeviceUserServantCollection() const; // all that is known counts as seen
    void continueDeviceServantComment() const;

private:
    // Keyed by svtId alone, without the player; the stated return type widens it to the 64 bits of
    // the key.
    RowIndex<UserServantCollectionEntity> byServant_{[](auto& row) -> int64_t { return row.svtId; }};
};
}
