/*
 * Lists the reflected fields of FunctionGroupEntity and ties FunctionGroupMaster to mstFuncGroup.
 */
#include "game/masterdata/tables/battle/function_group.h"

namespace game {
REFLECT(FunctionGroupEntity, funcId, eventId, baseFuncId, name, nameTotal, iconId, priority, isDispValue)
TABLE(FunctionGroupMaster, "mstFuncGroup")
}
