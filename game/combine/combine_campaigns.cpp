#include "game/combine/combine_campaigns.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/userdata/user_servant.h"

namespace game {
int64_t EventInfoData::endAt() const { return eventEntity->endedAt; }
bool EventInfoData::isFor(const UserServantEntity& base) const {
    if (type == Target::EXCHANGE_SVT_COMBINE_EXP) return base.IsExchangeSvt();
    return targetIds.isEmpty() || std::ranges::find(targetIds, base.svtId) != targetIds.end();
}

CombineCampaigns::List CombineCampaigns::running() {
    using Type = GameEventType::TYPE;
    List all;
    for (auto& row : table<EventCampaignMaster>().getEntitys()) {
        auto event = table<EventMaster>().getEntityFromId(row->eventId);
        if (!event || !isOneOf(Type(event->type), {Type::COMBINE_CAMPAIGN, Type::SVTEQUIP_COMBINE_CAMPAIGN})) continue;
        if (!event->IsOpen(false)) continue;
        auto campaign = make<EventInfoData>();
        campaign->eventEntity = event;
        campaign->type = Target(row->target);
        campaign->targetIds = row->targetIds;
        campaign->value = row->value;
        all.push_back(campaign);
    }
    return all;
}
int32_t CombineCampaigns::applied(int32_t amount, const UserServantEntity& base, std::initializer_list<Target> targets,
                                  bool isRoundedUp, const List& campaigns) {
    int64_t result = amount;
    for (auto& campaign : campaigns) {
        if (std::ranges::find(targets, campaign->type) == targets.end() || !campaign->isFor(base)) continue;
        result = (result * campaign->value + (isRoundedUp ? 999 : 0)) / 1000;
    }
    return int32_t(std::min<int64_t>(result, INT32_MAX));
}
}
