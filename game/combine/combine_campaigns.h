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
    int64_t endAt = 0;       // this time: it may come back

    bool isFor(const UserServantEntity& base) const;
};

struct CombineCampaigns {
    using Target = EventInfoData::Target;
    using List = std::vector<Ref<EventInfoData>>;
    static List running();    // one of each event: what its first row says
    static int64_t nextEnd(); // when the first of them ends; 0: none runs
    // What an amount becomes for this servant. Rounded down by each campaign; or up, once, where the amount is the sum
    // of all cards that are used up.
    static int32_t applied(int32_t amount, const UserServantEntity& base, std::initializer_list<Target> targets,
                           bool isRoundedUp = false, const List& campaigns = running());
};
}
