/*
 * Chooses the guide for a place. getDataListByType gathers the rows of the type, highest priority
 * first, and getGuideData returns the first whose quest condition holds, or an empty Ref.
 */
#include "game/masterdata/tables/system/guide.h"
#include "game/common/signed_in.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(GuideEntity, guideType, priority, guideImageId, guideFaceId, guideLimitCount, bgImageId, condQuestId,
        condQuestPhase)
TABLE(GuideMaster, "mstGuide")

List<Ref<GuideEntity>> GuideMaster::getDataListByType(int32_t type) const {
    List<Ref<GuideEntity>> found;
    found.own();
    for (auto& row : rows())
        if (row.guideType == type) found.add(&row);
    std::ranges::stable_sort(found.items(), std::greater(), [](auto& row) { return row->priority; });
    return found;
}

Ref<GuideEntity> GuideMaster::getGuideData(int32_t type) const {
    // A row without a quest always matches, so rows of lower priority behind it are not reached.
    for (auto& row : getDataListByType(type))
        if (row->condQuestId == 0 || CondType::IsQuestPhaseClear(userId(), row->condQuestId, row->condQuestPhase))
            return row;
    return {};
}
}
