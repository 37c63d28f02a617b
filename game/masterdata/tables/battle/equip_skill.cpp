/*
 * Lists the reflected fields of EquipSkillEntity and ties EquipSkillMaster to mstEquipSkill.
 */
#include "game/masterdata/tables/battle/equip_skill.h"

namespace game {
REFLECT(EquipSkillEntity, equipId, num, skillId, condLv, createdAt, updatedAt)
TABLE(EquipSkillMaster, "mstEquipSkill")
}
