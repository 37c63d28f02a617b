#pragma once
// What it costs to raise servants and equipment, and what materials give.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct CombineEntity : DataEntityBase { // by a servant's combineMaterialId
    enum class CombineType : int32_t {
        NORMAL = 1,
        ADD_TOTAL_EXP,          // passes on all of its experience
        DEFAULT_MAX_LIMIT_COUNT // sells at its plain price
    };
    int32_t id = 0, type = 0;
    Key getPrimarykey() const override { return key(id); }
    CombineType GetCombineType() const { return CombineType(type); }
    REFLECTED(CombineEntity)
};
class CombineMaster : public MasterTable<CombineEntity> {};

struct CombineLimitEntity : DataEntityBase { // an ascension, by combineLimitId and stage
    int32_t id = 0, svtLimit = 0, qp = 0;
    List<int32_t> itemNums, itemIds;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(id, svtLimit); }
    REFLECTED(CombineLimitEntity)
};
class CombineLimitMaster : public MasterTable<CombineLimitEntity> {};

struct CombineSkillEntity : DataEntityBase { // a skill level, by combineSkillId and the present level
    int32_t id = 0, skillLv = 0, qp = 0;
    List<int32_t> itemIds, itemNums;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(id, skillLv); }
    REFLECTED(CombineSkillEntity)
};
class CombineSkillMaster : public MasterTable<CombineSkillEntity> {};

struct CombineTdEntity : DataEntityBase {
    int32_t id = 0, treasureDeviceLv = 0, qp = 0, itemNum = 0, itemId = 0;
    Key getPrimarykey() const override { return key(id, treasureDeviceLv); }
    REFLECTED(CombineTdEntity)
};
class CombineTdMaster : public PlayerTable<CombineTdEntity> {}; // from replies

struct CombineMaterialEntity : DataEntityBase { // the experience that a material of a level gives
    int32_t id = 0, lv = 0, value = 0;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(id, lv); }
    REFLECTED(CombineMaterialEntity)
};
class CombineMaterialMaster : public MasterTable<CombineMaterialEntity> {};

struct CombineQpEntity : DataEntityBase { // what each material costs, by the raised servant's rarity and level
    int32_t rarity = 0, lv = 0, qp = 0;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(rarity, lv); }
    REFLECTED(CombineQpEntity)
};
class CombineQpMaster : public MasterTable<CombineQpEntity> {};

struct CombineQpSvtEquipEntity : DataEntityBase { // the same for equipment
    int32_t rarity = 0, lv = 0, qp = 0;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(rarity, lv); }
    REFLECTED(CombineQpSvtEquipEntity)
};
class CombineQpSvtEquipMaster : public MasterTable<CombineQpSvtEquipEntity> {};

struct CombineCostumeEntity : DataEntityBase {
    int32_t svtId = 0, costumeId = 0, qp = 0;
    List<int32_t> itemIds, itemNums;
    Key getPrimarykey() const override { return key(svtId, costumeId); }
    REFLECTED(CombineCostumeEntity)
};
class CombineCostumeMaster : public MasterTable<CombineCostumeEntity> {
public:
    // Absent lists and 0 for a costume that costs nothing.
    void CheckNeedCombineInfo(int32_t svtId, int32_t costumeId, List<int32_t>& itemIds, List<int32_t>& itemNums,
                              int32_t& qp) const;
    bool IsClearCombineCondition(int32_t svtId, int32_t costumeId) const; // the player can pay
};
}
