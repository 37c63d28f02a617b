/*
 * Registers a caption row's fields and ties its table to mstTelop.
 */
#include "game/masterdata/tables/system/telop.h"

namespace game {
REFLECT(TelopEntity, id, message)
TABLE(TelopMaster, "mstTelop")
}
