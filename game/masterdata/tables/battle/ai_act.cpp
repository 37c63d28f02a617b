/*
 * Ties the action rows to mstAiAct; whether one ends the thinking depends on its type alone.
 */
#include "game/masterdata/tables/battle/ai_act.h"
#include "game/common/kinds/ai.h"

namespace game {
REFLECT(AiActEntity, id, type, target, targetIndividuality, skillVals, createdAt, updatedAt)
TABLE(AiActMaster, "mstAiAct")

bool AiActEntity::isThinkEnd() const { return AiAct::isThinkEnd(type); }
}
