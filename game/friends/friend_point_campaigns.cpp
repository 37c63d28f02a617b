/*
 * Reports the campaigns that run now and sets a clock for the next change among them. The clock
 * calls look again, which reports anew and sets the following time, so one call of watch is
 * enough.
 */
#include "game/friends/friend_point_campaigns.h"
#include "game/common/ui/time_over_checker.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"

namespace game {
FIELDS(FriendPointCampaigns)

void FriendPointCampaigns::watch(std::function<void(const Rows&)> tell) {
    this->tell = std::move(tell);
    look();
}
void FriendPointCampaigns::look() {
    using Kind = EventCampaignMaster::FriendPointGetType;
    auto& campaigns = table<EventCampaignMaster>();
    auto running = campaigns.GetFriendPointCampaigns(Kind::INCLUDE_MATCH);
    int64_t next = 0;
    auto note = [&](const Rows& rows, int64_t EventEntity::* lastSecond, int64_t earlier) {
        for (auto& campaign : rows) {
            auto event = table<EventMaster>().getEntityFromId(campaign->eventId);
            if (event && (next == 0 || (*event).*lastSecond - earlier < next)) next = (*event).*lastSecond - earlier;
        }
    };
    note(running, &EventEntity::finishedAt, 0);
    // One second less gives the last second before the start: with an end at 1000 and a start at
    // 900, next is 899.
    note(campaigns.GetFriendPointCampaigns(Kind::FUTURE), &EventEntity::startedAt, 1);
    auto& clock = gameObject().ensure<TimeOverChecker>();
    clock.onFinish = [this] { look(); };
    clock.Start(next);
    // The copy stays valid if the listener calls watch and replaces tell.
    if (auto heard = tell) heard(running);
}
}
