#pragma once
// Campaigns that make strengthening cheaper or stronger for a time.
//
// Whoever shows a price or a gain asks at that moment, so a campaign that has just ended counts nowhere any more.
// Numbers are worked out in thousandths, as the server does.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventEntity;
struct UserServantEntity;

struct EventInfoData : Record { // one campaign
    using Target = CombineAdjustTarget::TYPE;
    Ref<EventEntity> eventEntity;
    Target type{};           // what it changes
    List<int32_t> targetIds; // for whom; nobody: for all
    int32_t value = 0;       // in thousandths

    int64_t endAt() const;
    bool isFor(const UserServantEntity& base) const;
};

struct CombineCampaigns {
    using Target = EventInfoData::Target;
    using List = std::vector<Ref<EventInfoData>>;
    static List running(); // in the order of their events
    // What an amount becomes for this servant. Rounded down, or up where each material counts alone.
    static int32_t applied(int32_t amount, const UserServantEntity& base, std::initializer_list<Target> targets,
                           bool isRoundedUp = false, const List& campaigns = running());
};
}
