#include "game/masterdata/tables/event/event_campaign_release.h"
#include "game/common/conditions/cond_type.h"

namespace game {
REFLECT(EventCampaignReleaseEntity, eventId, target, idx, condType, condTargetId, condNum, condGroup)
TABLE(EventCampaignReleaseMaster)

bool EventCampaignReleaseMaster::isRelease(int32_t eventId, int32_t target) const {
    bool holds = true;
    int32_t group = 0;
    for (int32_t idx = 1; auto row = getEntityFromId(eventId, target, idx); ++idx) {
        if (row->condGroup != group) {
            if (holds) return true;
            group = row->condGroup;
            holds = true;
        }
        holds = holds && CondType::IsOpen(row->condType, row->condTargetId, row->condNum);
    }
    return holds;
}
}
