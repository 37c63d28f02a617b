#pragma once
// The level curve of the player's outfits, with the level of each skill.
#include "game/masterdata/master_table.h"

namespace game {
struct EquipExpEntity : DataEntityBase {
    int32_t equipId = 0, lv = 0;
    int32_t exp = 0; // all experience at which the next level begins
    int32_t skillLv1 = 0, skillLv2 = 0, skillLv3 = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(equipId, lv); }
    REFLECTED(EquipExpEntity)
};

class EquipExpMaster : public MasterTable<EquipExpEntity> {
public:
    int32_t getLevelMax(int32_t equipId) const;
    int32_t getLevel(int32_t equipId, int32_t exp, int32_t startLv) const; // never below startLv
};
}
