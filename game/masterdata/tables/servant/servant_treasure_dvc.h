/*
 * Declares the rows that tie a servant to treasure devices, the further conditions of those rows,
 * and the voice weights per servant. A version is named by svtId, num and priority, and its
 * release rows repeat these three and add idx. ServantTreasureDvcMaster picks the version in use
 * and asks the release table on the way.
 */
#pragma once
// Which treasure device a servant has, in versions; and how loud its voices are while it strikes.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct ServantTreasureDvcEntity : DataEntityBase {
    // The values are single bits that can be joined in `flag`: 6 holds both 2 and 4. NONE is a bit
    // of its own, not 0.
    enum class Flag : int32_t {
        NONE = 1,
        WITH_PLAYER_PROGRESS = 2,
        NONE_TREASURE_DEVICE_EFFECT = 4,
        SECRET_TREASURE_DEVICE = 8
    };
    enum class StrengthStatus : int32_t { NONE, POSSIBLE, MAXIMUM };
    int32_t svtId = 0, num = 0, priority = 0, flag = 0, treasureDeviceId = 0, condQuestId = 0, condQuestPhase = 0;
    int32_t condLv = 0, condFriendshipRank = 0, motion = 0;
    List<int32_t> damage; // how the hits share it
    int32_t cardId = 0, imageIndex = 0, strengthStatus = 0;
    int64_t createdAt = 0, updatedAt = 0;

    // The same servant and slot may appear in several rows as long as their priorities differ.
    Key getPrimarykey() const override { return key(svtId, num, priority); }
    int32_t getServantID() const { return svtId; }
    int32_t getServantIdx() const { return num; }
    int32_t getLevelMax() const;
    // limitCount doesn't affect the result; dispLimitCount is what the costume conditions compare.
    bool isUse(int64_t userId, int32_t svtLv, int32_t limitCount, int32_t dispLimitCount, int32_t friendshipRank,
               int32_t beforeClearQuestId) const;
    // Returns false when the device isn't in its table; the outputs are filled in either way.
    bool getEffectExplanation(std::string& tdName, std::string& tdExplanation, int32_t& maxLv, int32_t& tdGuageCount,
                              int32_t& tdCardId, int32_t& tdStrengthStatus, int32_t tdLv) const;
    bool HasFlag(Flag typeFlag) const { return hasFlag(flag, typeFlag); }
    REFLECTED(ServantTreasureDvcEntity)
};
class ServantTreasureDvcMaster : public MasterTable<ServantTreasureDvcEntity> {
public:
    using Row = Ref<ServantTreasureDvcEntity>;
    std::vector<Row> getEntityListFromIdNum(int32_t svtId) const; // the first slot's versions, the lowest first
    Row getUseEntity(int32_t svtId, int64_t userId, int32_t svtLv, int32_t limitCount, int32_t dispLimitCount,
                     int32_t friendshipRank, int32_t beforeClearQuestId) const;
    static Row getEntityFromIDID(int32_t svtId, int32_t dvcId);
    Row getEntityFromSvtIdDvcId(int32_t svtId, int32_t dvcId) const;
    Row getEntityFromSvtIdOnly(int32_t svtId) const; // the last one

private:
    // Holds every slot of a servant, so users of it have to filter by num themselves where the
    // slot matters.
    RowIndex<ServantTreasureDvcEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
};

struct ServantTreasureDeviceReleaseEntity : DataEntityBase {
    int32_t svtId = 0, num = 0, priority = 0, idx = 0, condType = 0, condTargetId = 0, condNum = 0, condGroup = 0;
    Key getPrimarykey() const override { return key(svtId, num, priority, idx); }
    bool isUse(int32_t dispLimitCount, int32_t beforeClearQuestId) const;
    REFLECTED(ServantTreasureDeviceReleaseEntity)
};
class ServantTreasureDeviceReleaseMaster : public MasterTable<ServantTreasureDeviceReleaseEntity> {
public:
    // isBaseResult is what the version's own level, friendship and quest conditions gave.
    bool isUse(int32_t svtId, int32_t num, int32_t priority, int32_t dispLimitCount, int32_t beforeClearQuestId,
               bool isBaseResult) const;
};

struct ServantTreasureDeviceDamageEntity : DataEntityBase {
    int32_t svtId = 0;
    List<int32_t> voiceWeights;
    int32_t voicePrefix = 0;
    // The prefix is part of the key, so one servant can have several lists of weights.
    Key getPrimarykey() const override { return key(svtId, voicePrefix); }
    // An idx counts from 0; one that has no weight gets a default instead of failing.
    int32_t getWeight(int32_t idx) const;
    REFLECTED(ServantTreasureDeviceDamageEntity)
};
class ServantTreasureDeviceDamageMaster : public MasterTable<ServantTreasureDeviceDamageEntity> {};
}
