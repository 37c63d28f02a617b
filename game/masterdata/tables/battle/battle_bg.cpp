/*
 * Looks up a battle ground by number and type together, for its shadow image and its traits.
 */
#include "game/masterdata/tables/battle/battle_bg.h"

namespace game {
REFLECT(BattleBgEntity, id, type, imageId, priority, individuality)
TABLE(BattleBgMaster, "mstBattleBg")

int32_t BattleBgMaster::GetBgShadowImageId(int32_t groundNo, int32_t groundType) const {
    auto row = getEntityFromId(groundNo, groundType);
    // Only a missing row gives the default; an imageId of 0 in a row is returned as it is.
    return row ? row->imageId : DefaultBgShadowImageId;
}

List<int32_t> BattleBgMaster::GetBgIndividuality(int32_t groundNo, int32_t groundType) const {
    auto row = getEntityFromId(groundNo, groundType);
    // A row without traits gives a present but empty list, which callers can tell from a missing
    // row.
    return row ? orEmpty(row->individuality) : List<int32_t>();
}
}
