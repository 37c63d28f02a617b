/*
 * Registers the fields of a terms page and its table.
 */
#include "game/masterdata/tables/system/user_term.h"

namespace game {
REFLECT(UserTermEntity, id, detail)
TABLE(UserTermMaster, "mstUserTrem")
}
