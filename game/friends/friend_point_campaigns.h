#pragma once
// The campaigns on friend points that run now, for lists that show what a servant brings its owner. They are told anew
// at the second in which one begins or ends.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/event/event_campaign.h"

namespace game {
class FriendPointCampaigns : public BaseMonoBehaviour {
public:
    using Rows = EventCampaignMaster::Rows;
    void watch(std::function<void(const Rows& running)> tell); // also at once
    COMPONENT(FriendPointCampaigns)

private:
    void look();
    std::function<void(const Rows&)> tell;
};
}
