#pragma once
// Costumes of servants, and what must hold before a servant gets or wears one. A costume's id is above 10 and also
// serves as an ascension stage.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct ServantCostumeEntity : DataEntityBase {
    int32_t svtId = 0, id = 0;
    int32_t groupIndex = 0; // a random choice of pictures stays within a group
    std::string name, shortName, detail, releaseInfo, costumeReleaseDetail, itemGetInfo;
    int32_t priority = 0, flag = 0, costumeCollectionNo = 0;
    int64_t openedAt = 0, endedAt = 0;

    Key getPrimarykey() const override { return key(svtId, id); }
    bool checkFlag(CostumeListType::Flag bit) const { return hasFlag(flag, bit); }
    bool CheckEnableReleaseTime() const;
    const std::string& getShortName() const { return shortName.empty() ? name : shortName; }
    REFLECTED(ServantCostumeEntity)
};
class ServantCostumeMaster : public MasterTable<ServantCostumeEntity> {
public:
    using Rows = std::vector<Ref<ServantCostumeEntity>>;
    bool GetIsServantCostumeExist(int32_t svtId) const { return !byServant_.of(*this, svtId).empty(); }
    List<int32_t> GetCostumeSvtIdList() const;                           // servants that have any
    Rows releasedCostumeEntityList(int32_t svtId, bool isChkHave) const; // with isChkHave only what the player has
    // For announcements, as (servant, costume); an unknown one has no name.
    std::vector<std::string> GetCostumeNames(const std::vector<std::pair<int32_t, int32_t>>& releases) const;

private:
    RowIndex<ServantCostumeEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
};

struct ServantCostumeReleaseEntity : DataEntityBase {
    int32_t svtId = 0, costumeId = 0;
    int32_t releaseType = 0; // a CostumeReleaseType::Kind: for the right to it, or for the servant that wears it
    int32_t condType = 0, condTargetId = 0, condNum = 0, priority = 0, condGroup = 0;
    Key getPrimarykey() const override { return key(svtId, releaseType, costumeId, condType, condTargetId); }
    bool IsAvailable() const;
    bool IsCondAboutQuestClear(int32_t questId, int32_t phase) const;
    REFLECTED(ServantCostumeReleaseEntity)
};
class ServantCostumeReleaseMaster : public MasterTable<ServantCostumeReleaseEntity> {
public:
    using Rows = std::vector<Ref<ServantCostumeReleaseEntity>>;
    Rows GetEntityList(int32_t svtId, int32_t costumeId) const; // by priority, the lowest first
    std::vector<Rows> GetCostumeCondGroupEntityList(int32_t svtId, int32_t costumeId) const; // one full group is enough
    bool checkItemHaving(int32_t svtId, int32_t costumeId) const; // the player has the right to it
    bool IsCostumeReleaseCondClear(const ServantCostumeEntity& costume, int32_t svtId, int64_t userSvtId) const;
    bool IsClearCostumeReleaseAllCond(const ServantCostumeEntity& costume, int32_t svtId, int64_t userSvtId) const;
    bool isEnableMountCostume(int32_t svtId, int32_t id, int32_t lv, int32_t limitCount) const;

private:
    RowIndex<ServantCostumeReleaseEntity> byCostume_{[](auto& row) { return pairKey(row.svtId, row.costumeId); }};
};
}
