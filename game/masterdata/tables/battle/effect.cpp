/*
 * Lists the reflected fields of EffectEntity and ties EffectMaster to mstEffect.
 */
#include "game/masterdata/tables/battle/effect.h"

namespace game {
REFLECT(EffectEntity, id, folderType, num, se, name, nodeName, comment, delayTime, createdAt, updatedAt)
TABLE(EffectMaster, "mstEffect")
}
