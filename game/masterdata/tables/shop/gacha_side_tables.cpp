/*
 * Registers the tables around a summon under their data names and answers two lookups, both by one
 * pass over the rows. Story states are filtered by their conditions and collected for one summon;
 * appearance scripts are matched by servant and by summon.
 */
#include "game/masterdata/tables/shop/gacha_side_tables.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(GachaStoryAdjustEntity, gachaId, idx, adjustId, condType, targetId, value, imageId, headerName)
TABLE(GachaStoryAdjustMaster, "mstGachaStoryAdjust")
REFLECT(GachaDetailEntity, gachaId, title, message)
TABLE(GachaDetailMaster, "mstGachaDetail")
REFLECT(GachaBehaviorEntity, gachaId, svtId, script)
TABLE(GachaBehaviorMaster, "mstGachaBehavior")
REFLECT(GachaPickupSvt, svtId, imageId)
REFLECT(GachaSvts, svtId, imageId)
REFLECT(GachaData, pickUpSvts, svts)
REFLECT(GachaImageEntity, gachaId, areaId, imageId, showSvt)
TABLE(GachaImageMaster, "mstGachaImage")
REFLECT(GachaTicketEntity, gachaId, ticketItemId, gachaRarityId, gachaProbabilityId)
TABLE(GachaTicketMaster, "mstGachaTicket")
REFLECT(GachaResponseData, userSvtIds, userSubEquipIds, userAccessaryIds)
TABLE(GachaResponseCache, "gacha_draw")

bool GachaStoryAdjustMaster::GetValidData(StoryGachaAdjustData& adjustData, int32_t gachaId) const {
    // Cleared first, so the caller finds no old ids or row even when the result is false.
    adjustData = {};
    for (auto& row : rows()) {
        if (row.gachaId != gachaId || !CondType::IsOpen(row.condType, row.targetId, row.value)) continue;
        adjustData.adjustIds.push_back(row.adjustId);
        // The highest open idx wins wherever it stands in the table; of two equal ones the earlier
        // row stays.
        if (!adjustData.targetEntity || row.idx > adjustData.targetEntity->idx) adjustData.targetEntity = &row;
    }
    std::ranges::sort(adjustData.adjustIds);
    return bool(adjustData.targetEntity);
}

std::vector<Ref<GachaBehaviorEntity>> GachaBehaviorMaster::GetGachaBehaviors(int32_t gachaId, int32_t svtId) const {
    std::vector<Ref<GachaBehaviorEntity>> behaviors;
    for (auto& row : rows()) {
        // Rows for every summon and rows for this one come back mixed, in the table's order.
        if (row.svtId == svtId && (row.gachaId == 0 || row.gachaId == gachaId)) behaviors.push_back(&row);
    }
    return behaviors;
}
}
