/*
 * Lists the reflected fields of EnemyMstEntity and ties EnemyMstMaster to mstEnemyMaster.
 */
#include "game/masterdata/tables/battle/enemy_mst.h"

namespace game {
REFLECT(EnemyMstEntity, id, name)
TABLE(EnemyMstMaster, "mstEnemyMaster")
}
