/*
 * Works out which cards the filter rows stand for and answers from that which events list a card
 * and which cards belong to which events. GetEquipIdList turns one row into cards, looking up the
 * members when the row names a group. The event queries build on it, so a new type of row has to
 * be handled there first.
 */
#include "game/masterdata/tables/event/event_bonus_filter.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"

namespace game {
REFLECT(EventBonusFilterEntity, eventId, type, value, priority)
TABLE(EventBonusFilterMaster, "mstEventBonusFilter")
REFLECT(EventBonusFilterGroupInfoEntity, groupId, name, iconId, rarity, skillIds, skillDetail, skillIconId)
TABLE(EventBonusFilterGroupInfoMaster, "mstEventBonusFilterGroupInfo")
REFLECT(EventBonusFilterGroupMemberEntity, groupId, svtId)
TABLE(EventBonusFilterGroupMemberMaster, "mstEventBonusFilterGroupMember")

static bool isIn(const List<int32_t>& ids, int32_t id) {
    return !ids.isEmpty() && std::ranges::find(ids, id) != ids.end();
}

List<int32_t> EventBonusFilterEntity::GetEquipIdList() const {
    List<int32_t> cards;
    // Makes the list present even if nothing is added, as for an unknown type or a group without
    // members.
    cards.own();
    switch (EventBonusFilterType(type)) {
    case EventBonusFilterType::SVT_EQUIP:
    case EventBonusFilterType::SVT_EQUIP_EXP: cards.add(value); break;
    case EventBonusFilterType::FILTER_GROUP:
        for (auto& row : table<EventBonusFilterGroupMemberMaster>().GetEntitiesByGroupId(value)) {
            cards.add(row->svtId);
        }
    }
    return cards;
}

std::vector<Ref<EventBonusFilterEntity>> EventBonusFilterMaster::GetFilterList(const List<int32_t>& eventIdList,
                                                                               bool ignoreExpCard) const {
    using Type = EventBonusFilterEntity::EventBonusFilterType;
    return selectRows(*this, [&](auto& row) {
        return isIn(eventIdList, row.eventId) && !(ignoreExpCard && row.CheckBonusFilterType(Type::SVT_EQUIP_EXP));
    });
}

List<int32_t> EventBonusFilterMaster::GetEventIdListBySvtId(int32_t svtId) const {
    List<int32_t> events;
    events.own();
    // A card that an event lists both singly and through a group brings that event twice. Rows of
    // events 7, 3 and 7 give 3, 7, 7.
    for (auto& row : rows()) {
        if (isIn(row.GetEquipIdList(), svtId)) events.add(row.eventId);
    }
    std::ranges::sort(events.own());
    return events;
}

List<int32_t> EventBonusFilterMaster::GetTargetEventEquipIdList(const List<int32_t>& eventIdList) const {
    List<int32_t> cards;
    cards.own();
    // Passes false so that the SVT_EQUIP_EXP cards count too.
    for (auto& row : GetFilterList(eventIdList, false)) {
        for (int32_t card : row->GetEquipIdList()) {
            if (!isIn(cards, card)) cards.add(card);
        }
    }
    return cards;
}

List<int32_t> EventBonusFilterMaster::GetOtherEventEquipIdList(const List<int32_t>& eventIdList) const {
    // Cards the given events list themselves are left out, even if others list them as well. With
    // cards 10 and 11 in event 1, and 11 and 12 in event 2, asking for event 1 gives only 12.
    auto own = GetTargetEventEquipIdList(eventIdList);
    List<int32_t> others;
    others.own();
    for (auto& row : rows()) {
        if (isIn(eventIdList, row.eventId)) continue;
        for (int32_t card : row.GetEquipIdList()) {
            if (!isIn(own, card) && !isIn(others, card)) others.add(card);
        }
    }
    return others;
}

std::vector<Ref<EventBonusFilterGroupMemberEntity>>
EventBonusFilterGroupMemberMaster::GetEntitiesByGroupId(int32_t groupId) const {
    return selectRows(*this, [&](auto& row) { return row.groupId == groupId; });
}
}
