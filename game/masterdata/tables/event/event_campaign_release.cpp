/*
 * Decides whether the player meets a campaign's conditions, by gathering its rows and leaving the
 * groups to holdsAnyGroup.
 */
#include "game/masterdata/tables/event/event_campaign_release.h"
#include "game/common/helpers/condition_groups.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventCampaignReleaseEntity, eventId, target, idx, condType, condTargetId, condNum, condGroup)
TABLE(EventCampaignReleaseMaster, "mstEventCampaignRelease")

bool EventCampaignReleaseMaster::isRelease(int32_t eventId, int32_t target) const {
    std::vector<Ref<EventCampaignReleaseEntity>> conditions;
    // Stops at the first idx without a row: with rows 1, 2 and 4, the fourth is never tested.
    for (int32_t idx = 1; auto row = getEntityFromId(eventId, target, idx); ++idx) conditions.push_back(row);
    return holdsAnyGroup(conditions,
                         [](auto& row) { return CondType::IsOpen(row.condType, row.condTargetId, row.condNum); });
}
}
