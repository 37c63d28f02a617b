/*
 * Declares a row that puts a skill into one slot of an outfit, keyed by outfit and slot together,
 * and its table.
 */
#pragma once
// The skills of the player's outfits.
#include "game/masterdata/master_table.h"

namespace game {
struct EquipSkillEntity : DataEntityBase {
    int32_t equipId = 0;
    int32_t num = 0; // the slot, from 1
    int32_t skillId = 0, condLv = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(equipId, num); }
    // The bound is inclusive: with condLv 5, level 5 already has the skill.
    bool isUse(int32_t lv) const { return lv >= condLv; }
    int32_t getSkillId() const { return skillId; }
    REFLECTED(EquipSkillEntity)
};

class EquipSkillMaster : public MasterTable<EquipSkillEntity> {};
}
