/*
 * Finds the replacement picture for a banner in one pass over the table.
 */
#include "game/masterdata/tables/system/banner_add.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(BannerAddEntity, bannerId, dispType, priority, condType, condTargetId, condNum, overwriteBannerId)
TABLE(BannerAddMaster, "mstBannerAdd")

int32_t BannerAddMaster::getOverwriteBannerId(int32_t bannerId, int32_t dispType) const {
    const BannerAddEntity* best = nullptr;
    // The condition is asked last, only of rows that would beat the best so far; on equal priority
    // the earlier row stays.
    for (auto& row : rows())
        if (row.bannerId == bannerId && row.dispType == dispType && (!best || row.priority > best->priority) &&
            CondType::IsOpen(row.condType, row.condTargetId, row.condNum))
            best = &row;
    return best ? best->overwriteBannerId : -1;
}
}
