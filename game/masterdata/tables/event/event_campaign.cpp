/*
 * Finds campaign rows by target and event, and groups the combine campaigns that belong together.
 * The queries go through select, which hands out the table's own rows in table order. Those that
 * depend on time also look up the campaign's event, since the campaign row has no running period
 * of its own. Grouping works on clones instead, so its result can be changed without touching the
 * table.
 */
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_side_tables.h"

namespace game {
using Target = CombineAdjustTarget::TYPE;
using Rows = EventCampaignMaster::Rows;
REFLECT(EventCampaignEntity, eventId, target, idx, targetIds, value, calcType, warIds, entryCondMessage, createdAt,
        updatedAt)
TABLE(EventCampaignMaster, "mstEventCampaign")

using Calc = EventCombineEntity::CalcType;
bool EventCampaignEntity::isCostFixed() const { return Calc::FIXED_VALUE == calcType; }
bool EventCampaignEntity::changesCost() const { return isCostFixed() || Calc::MULTIPLICATION == calcType; }
bool EventCampaignEntity::isDispWarId(int32_t warId) const {
    return warIds && std::ranges::find(warIds, warId) != warIds.end();
}

Ref<EventCampaignEntity> EventCampaignEntity::Clone() const {
    auto copy = make<EventCampaignEntity>(*this);
    copy->createdAt = copy->updatedAt = 0;
    return copy;
}

// The list stays absent when no row fits; the callers that want a single row test for that before
// they take found[0].
template<class Fits> static Rows select(const EventCampaignMaster& table, Fits fits) {
    Rows found;
    for (auto& row : table.rows())
        if (fits(row)) found.add(&row);
    return found;
}

// The campaign's event, when it has an end.
static Ref<EventEntity> eventOf(const EventCampaignEntity& campaign) {
    auto event = table<EventMaster>().getEntityFromId(campaign.eventId);
    // An event whose finishedAt is 0 counts as missing here, so its campaigns drop out of the
    // queries that depend on time.
    return event && event->finishedAt >= 1 ? event : nullptr;
}

Ref<EventCampaignEntity> EventCampaignMaster::GetTargetEntitiyList(int32_t targetType) const {
    // A targetType below 1 fits every row, which makes the result the first row of the table.
    auto found = select(*this, [&](auto& row) { return targetType < 1 || row.target == targetType; });
    return found ? found[0] : nullptr;
}

Ref<EventCampaignEntity> EventCampaignMaster::getData(int32_t eventId) const {
    auto found = select(*this, [&](auto& row) { return row.eventId == eventId; });
    return found ? found[0] : nullptr;
}

Rows EventCampaignMaster::getData(int32_t targetType, int32_t eventId) const {
    return select(*this, [&](auto& row) { return row.target == targetType && row.eventId == eventId; });
}

Rows EventCampaignMaster::getData(int32_t targetType, const List<Ref<EventEntity>>& events) const {
    if (!events) return {};
    // Gathered once, so that each campaign row costs one lookup instead of a walk through the
    // events.
    std::unordered_set<int32_t> ids;
    for (auto& event : events) ids.insert(event->id);
    return select(*this, [&](auto& row) { return row.target == targetType && ids.contains(row.eventId); });
}

Rows EventCampaignMaster::GetCombineEventCampaigns() const {
    // Read once, so that all rows are judged at the same moment.
    auto now = serverTime();
    return select(*this, [&](auto& row) {
        if (!isOneOf(Target(row.target),
                     {Target::COMBINE_EXP, Target::LARGE_SUCCESS, Target::EXCHANGE_SVT_COMBINE_EXP}))
            return false;
        auto event = eventOf(row);
        // Both ends count: an event from 100 to 200 is in at 100 and at 200.
        return event && event->startedAt <= now && now <= event->finishedAt &&
               isOneOf(GameEventType::TYPE(event->type),
                       {GameEventType::TYPE::COMBINE_CAMPAIGN, GameEventType::TYPE::SVTEQUIP_COMBINE_CAMPAIGN});
    });
}

Rows EventCampaignMaster::GetFriendPointCampaigns(FriendPointGetType type) const {
    auto now = serverTime();
    return orEmpty(select(*this, [&](auto& row) {
        auto event = Target::QUEST_FP == row.target ? eventOf(row) : nullptr;
        if (!event) return false;
        switch (type) {
        // NORMAL leaves out both ends and INCLUDE_MATCH takes them in. For an event from 100 to
        // 200, at exactly 100 or 200 only INCLUDE_MATCH holds; at 99 only FUTURE does.
        case FriendPointGetType::NORMAL: return event->startedAt < now && now < event->finishedAt;
        case FriendPointGetType::FUTURE: return now < event->startedAt;
        case FriendPointGetType::INCLUDE_MATCH: return event->startedAt <= now && now <= event->finishedAt;
        }
        return false;
    }));
}

List<Rows> EventCampaignMaster::GetCombineEventCampaigns(const Rows& campaigns) {
    // Two kinds of campaigns on experience count as one.
    auto kind = [](auto& row) {
        return Target::EXCHANGE_SVT_COMBINE_EXP == row->target ? int32_t(Target::COMBINE_EXP) : row->target;
    };
    List<Rows> groups;
    groups.own();
    for (auto& row : campaigns) {
        // Comparing with the first member is enough, as all members of a group share value and
        // kind, and no group is empty because each gets its row right after it is added.
        // COMBINE_EXP, EXCHANGE_SVT_COMBINE_EXP and LARGE_SUCCESS, all with value 200, make two
        // groups.
        auto group = std::ranges::find_if(
            groups, [&](auto& other) { return other[0]->value == row->value && kind(other[0]) == kind(row); });
        if (group == groups.end()) {
            groups.add(Rows());
            // Adding may move the elements, so the iterator is taken anew.
            group = groups.end() - 1;
        }
        group->add(row->Clone());
    }
    return groups;
}
}
