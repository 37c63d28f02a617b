/*
 * Gathers the unlock rows of one piece of music in table order, leaving their conditions
 * unchecked.
 */
#include "game/masterdata/tables/system/bgm_release.h"

namespace game {
REFLECT(BgmReleaseEntity, bgmId, id, priority, type, targetIds, vals, condGroup, closedMessageId)
TABLE(BgmReleaseMaster, "mstBgmRelease")

List<Ref<BgmReleaseEntity>> BgmReleaseMaster::getEntitys(int32_t bgmId) const {
    List<Ref<BgmReleaseEntity>> found;
    found.own();
    for (auto& row : rows())
        if (row.bgmId == bgmId) found.add(&row);
    return found;
}
}
