/*
 * Lists the columns that enemy and battlefield rows share; by default a row applies at no moment
 * until a derived type overrides isTiming.
 */
#include "game/masterdata/tables/battle/ai_base.h"

namespace game {
REFLECT(AiBaseEntity, id, idx, actNum, priority, probability, cond, vals, aiActId, avals, infoText)

int32_t AiBaseEntity::getIndexAval(int32_t index) const {
    // A missing list or an index outside it gives 0.
    return avals && index >= 0 && size_t(index) < avals.size() ? avals[index] : 0;
}

bool AiBaseEntity::isTiming(AiMoment, int32_t) const { return false; }
}
