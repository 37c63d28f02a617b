#pragma once
// What a servant is at each ascension stage, and which stages of others' servants may be shown already.
#include "engine/core/arg.h"
#include "game/masterdata/master_table.h"

namespace game {
struct ServantLimitEntity : DataEntityBase {
    int32_t svtId = 0, limitCount = 0, rarity = 0, lvMax = 0, weaponGroup = 0;
    int32_t hpBase = 0, hpMax = 0, atkBase = 0, atkMax = 0; // the ends of the growth curve
    int32_t criticalWeight = 0, power = 0, defense = 0, agility = 0, magic = 0, luck = 0, treasureDevice = 0;
    int32_t policy = 0, personality = 0, deity = 0, stepProbability = 0, weaponScale = 0;
    int32_t weaponColor = 0xffffff; // 0xRRGGBB
    int32_t effectFolder = 0;
    std::string strParam;

    Key getPrimarykey() const override { return key(svtId, limitCount); }
    bool IsNeedChangeSaintGraphName() const; // the card shows another picture of the name
    int32_t GetSaintGraphNameIndex(int32_t defaultValue) const;
    // The value at a place of the growth curve, in thousandths.
    int32_t hpAt(int32_t curve) const { return hpBase + curve * (hpMax - hpBase) / 1000; }
    int32_t atkAt(int32_t curve) const { return atkBase + curve * (atkMax - atkBase) / 1000; }
    REFLECTED(ServantLimitEntity)
};
class ServantLimitMaster : public MasterTable<ServantLimitEntity> {
public:
    int32_t GetRewardRarityType(int32_t svtId, int32_t limitCount) const;
};

struct ServantLimitSpoilerProtectionEntity : DataEntityBase {
    int32_t svtId = 0, limitCount = 0, commonReleaseId = 0;
    Key getPrimarykey() const override { return key(svtId, limitCount); }
    REFLECTED(ServantLimitSpoilerProtectionEntity)
};
class ServantLimitSpoilerProtectionMaster : public MasterTable<ServantLimitSpoilerProtectionEntity> {
public:
    List<int32_t> GetSpoilerProtectionData(int32_t svtId, int32_t limitCount) const;
    bool IsSpoilerLimitCount(int32_t svtId, int32_t limitCount) const; // true: the stage may be shown
    int32_t ChangeLimitCountBySpoilerProtection(int32_t svtId, int32_t limitCount) const; // the stage to show instead
};
}
