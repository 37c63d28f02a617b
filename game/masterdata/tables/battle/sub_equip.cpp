/*
 * Lists the fields of a sub-equipment row and names its table.
 */
#include "game/masterdata/tables/battle/sub_equip.h"

namespace game {
REFLECT(SubEquipEntity, id, name, detail, abilityId, abilityLv, condLv, imageId)
TABLE(SubEquipMaster, "mstSubEquip")
}
