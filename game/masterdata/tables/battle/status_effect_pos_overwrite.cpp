/*
 * Lists the fields read for each placement row and names the master table that holds them.
 */
#include "game/masterdata/tables/battle/status_effect_pos_overwrite.h"

namespace game {
REFLECT(StatusEffectPosOverwriteEntity, statusEffectId, svtId, svtLimitCount, nodeName, offsetX, offsetY, offsetZ,
        rotationX, rotationY, rotationZ, scaleX, scaleY, scaleZ)
TABLE(StatusEffectPosOverwriteMaster, "mstStatusEffectPosOverwrite")
}
