/*
 * Ties the privilege rows and their fields to their table.
 */
#include "game/masterdata/tables/shop/privilege.h"

namespace game {
REFLECT(PrivilegeEntity, id, defaultNum, validTime)
TABLE(PrivilegeMaster, "mstPrivilege")
}
