/*
 * Ties the rows to mstEnemyMasterBattle and picks a cut-in face out of a row's script.
 */
#include "game/masterdata/tables/battle/enemy_mst_battle.h"
#include "game/masterdata/script.h"

namespace game {
REFLECT(EnemyMstBattleEntity, id, enemyMasterId, faceId, commandSpellIconId, maxCommandSpell, offsetX, offsetY, script)
TABLE(EnemyMstBattleMaster, "mstEnemyMasterBattle")

int32_t EnemyMstBattleEntity::GetCommandSpellCntFromCutInId(int32_t commandSpellCnt) const {
    auto faces = script::split(script::text(script, "cutinId").value_or(""), ',');
    // Counting starts at 1: with "11,12", a count of 2 gives 12, while 0 or 3 gives 0.
    if (commandSpellCnt < 1 || size_t(commandSpellCnt) > faces.size()) return 0;
    return script::readNumber(faces[commandSpellCnt - 1]).value_or(0);
}
}
