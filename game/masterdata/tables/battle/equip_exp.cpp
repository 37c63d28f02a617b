/*
 * Finds the level that an amount of experience reaches by walking an outfit's rows upward from a
 * starting level.
 */
#include "game/masterdata/tables/battle/equip_exp.h"

namespace game {
REFLECT(EquipExpEntity, equipId, lv, exp, skillLv1, skillLv2, skillLv3, createdAt, updatedAt)
TABLE(EquipExpMaster, "mstEquipExp")

int32_t EquipExpMaster::getLevelMax(int32_t equipId) const {
    int32_t highest = 0;
    for (auto& row : rows())
        if (row.equipId == equipId) highest = std::max(highest, row.lv);
    return highest;
}

int32_t EquipExpMaster::getLevel(int32_t equipId, int32_t exp, int32_t startLv) const {
    int32_t reached = startLv;
    for (int32_t lv = startLv, highest = getLevelMax(equipId); lv <= highest; ++lv) {
        auto row = getEntityFromId(equipId, lv);
        // A gap in the levels ends the walk at the last level found.
        if (!row) break;
        reached = row->lv;
        // With 100 on level 1 and 300 on level 2, 100 experience passes level 1 and stops at 2.
        if (exp < row->exp) break;
    }
    return reached;
}
}
