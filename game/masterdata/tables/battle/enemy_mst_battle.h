#pragma once
// One appearance of an enemy commander: its face, its figure's place and its stock of command spells.
#include "game/masterdata/master_table.h"

namespace game {
struct EnemyMstBattleEntity : DataEntityBase {
    int32_t id = 0, enemyMasterId = 0, faceId = 0, commandSpellIconId = 0, maxCommandSpell = 0;
    int32_t offsetX = 0, offsetY = 0;
    Value script;

    Key getPrimarykey() const override { return key(id); }
    // The face shown when the commander uses its n-th command spell; 0: the usual one.
    int32_t GetCommandSpellCntFromCutInId(int32_t commandSpellCnt) const;
    REFLECTED(EnemyMstBattleEntity)
};

class EnemyMstBattleMaster : public MasterTable<EnemyMstBattleEntity> {};
}
