/*
 * Binds the columns of the placement table; the key and the unit conversions are in the header.
 */
#include "game/masterdata/tables/battle/aura_effect_pos_overwrite.h"

namespace game {
REFLECT(AuraEffectPosOverwriteEntity, auraEffectId, svtId, svtLimitCount, nodeName, offset_x, offset_y, offset_z,
        rotation_x, rotation_y, rotation_z)
TABLE(AuraEffectPosOverwriteMaster, "mstAuraEffectPosOverwrite")
}
