#pragma once
// What the player must have done for a campaign.
#include "game/masterdata/master_table.h"

namespace game {
struct EventCampaignReleaseEntity : DataEntityBase {
    int32_t eventId = 0, target = 0;
    int32_t idx = 0; // from 1, without gaps
    int32_t condType = 0, condTargetId = 0, condNum = 0, condGroup = 0;

    Key getPrimarykey() const override { return key(eventId, target, idx); }
    static std::string getCreatePrimarykey(int32_t eventId, int32_t target, int32_t idx) {
        return key(eventId, target, idx).text();
    }
    REFLECTED(EventCampaignReleaseEntity)
};

class EventCampaignReleaseMaster : public MasterTable<EventCampaignReleaseEntity> {
public:
    // All conditions of one group must hold, of any group. A campaign without conditions is released.
    bool isRelease(int32_t eventId, int32_t target) const;
};
}
