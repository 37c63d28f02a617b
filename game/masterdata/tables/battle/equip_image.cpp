/*
 * Lists the reflected fields of EquipImageEntity and ties EquipImageMaster to mstEquipImage.
 */
#include "game/masterdata/tables/battle/equip_image.h"

namespace game {
REFLECT(EquipImageEntity, id, offsetX, offsetY, offsetXMyroom, offsetYMyroom, createdAt, updatedAt)
TABLE(EquipImageMaster, "mstEquipImage")
}
