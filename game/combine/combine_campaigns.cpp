/*
 * Gathers the event campaigns that are open at this moment and works an amount through those that
 * fit a servant. running() reads the tables afresh on each call and keeps no state, so applied()
 * uses whatever list it is given, or a new one by default. nextEnd() picks the earliest end out of
 * the same list.
 */
#include "game/combine/combine_campaigns.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/userdata/user_servant.h"
#include <cmath>
#include <set>

namespace game {
bool EventInfoData::isFor(const UserServantEntity& base) const {
    if (type == Target::EXCHANGE_SVT_COMBINE_EXP) return base.IsExchangeSvt();
    return targetIds.isEmpty() || std::ranges::find(targetIds, base.svtId) != targetIds.end();
}

CombineCampaigns::List CombineCampaigns::running() {
    using Type = GameEventType::TYPE;
    List all;
    std::set<int32_t> known;
    for (auto& row : table<EventCampaignMaster>().getEntitys()) {
        // Only an event's first row passes; targets and values in its later rows are not looked
        // at.
        if (!known.insert(row->eventId).second) continue;
        auto event = table<EventMaster>().getEntityFromId(row->eventId);
        if (!event || !isOneOf(Type(event->type), {Type::COMBINE_CAMPAIGN, Type::SVTEQUIP_COMBINE_CAMPAIGN})) continue;
        if (!event->IsOpen(false)) continue;
        auto campaign = make<EventInfoData>();
        campaign->eventEntity = event;
        campaign->type = Target(row->target);
        campaign->targetIds = row->targetIds;
        campaign->value = row->value;
        campaign->endAt = event->GetEndTime(false);
        all.push_back(campaign);
    }
    return all;
}
int64_t CombineCampaigns::nextEnd() {
    auto all = running();
    auto first = std::ranges::min_element(all, {}, [](auto& campaign) { return campaign->endAt; });
    return first == all.end() ? 0 : (*first)->endAt;
}
int32_t CombineCampaigns::applied(int32_t amount, const UserServantEntity& base, std::initializer_list<Target> targets,
                                  bool isRoundedUp, const List& campaigns) {
    // Take 101 with campaigns of 1500 and 1200 thousandths. Rounding up multiplies first and
    // divides once: 181.8 becomes 182. Rounding down floors after each campaign: 151.5 to 151,
    // then 181.2 to 181, and the final ceil changes nothing because parts is still 1.
    double result = amount, parts = 1; // whole numbers, so that nothing is lost before the last division
    for (auto& campaign : campaigns) {
        if (std::ranges::find(targets, campaign->type) == targets.end() || !campaign->isFor(base)) continue;
        result *= campaign->value;
        if (isRoundedUp)
            parts *= CombineAdjustTarget::FIXED_VAL;
        else
            result = std::floor(result / CombineAdjustTarget::FIXED_VAL);
    }
    return int32_t(std::min<double>(std::ceil(result / parts), INT32_MAX));
}
}
