/*
 * Ties the outfit rows to mstEquip and looks up an outfit's name by its id.
 */
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(EquipEntity, id, name, detail, condUserLv, maxLv, maleImageId, femaleImageId, imageId, maleSpellId,
        femaleSpellId, createdAt, updatedAt)
TABLE(EquipMaster, "mstEquip")

std::optional<std::string> EquipMaster::getEquipName(int32_t equipId) {
    auto row = table<EquipMaster>().getEntityFromId(equipId);
    // An unknown id gives nullopt, which callers can tell from an empty name.
    return row ? std::optional(row->name) : std::nullopt;
}
}
