/*
 * Registers the fields of a hint and the two tables that share this row type.
 */
#include "game/masterdata/tables/system/tips.h"

namespace game {
REFLECT(TipsEntity, id, comment)
TABLE(TipsMaster, "")
TABLE(TipsBattleMaster, "mstTips")
}
