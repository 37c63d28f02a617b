/*
 * Serves lookups for several small, unrelated event tables: groups of events, factories, login
 * days, combine bonuses, boost item counts and campaign pages. Most of them scan a table in its
 * own order and take the first match or all matches. What a caller gets for no match differs: -1
 * for a group, null for a single row, an absent list for campaign pages.
 */
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/select_rows.h"
#include "game/userdata/user_account.h"

namespace game {
REFLECT(EventGroupEntity, id, eventId)
TABLE(EventGroupMaster, "mstEventGroup")
REFLECT(EventFactoryEntity, id, eventId, shopId, lv, calcValues)
TABLE(EventFactoryMaster, "mstEventFactory")
REFLECT(TotalLoginEntity, eventId, day, script)
TABLE(TotalLoginMaster, "mstTotalLogin")
REFLECT(EventCombineEntity, id, target, value, calcType)
TABLE(EventCombineMaster, "mstEventCombine")
REFLECT(EventBoostItemUsedEntity, usedCount, eventId)
TABLE(EventBoostItemUsedMaster, "eventBoostItemUsed")
REFLECT(CampaignInformation, urlOpenType, imageId, url)
REFLECT(CampaignInfoEntity, id, script)
TABLE(CampaignInfoMaster, "mstCampaignInfo")
REFLECT(EventLocationCampaignEntity, eventId, locationGroupIds, giftId, presentMessageId, infoId)
TABLE(EventLocationCampaignMaster, "mstEventLocationCampaign")

std::vector<Ref<EventGroupEntity>> EventGroupMaster::GetEntitiesByGroupId(int32_t groupId) const {
    return selectRows(*this, [&](auto& row) { return row.id == groupId; });
}
int32_t EventGroupMaster::GetEventGroupId(int32_t eventId) const {
    // The first row wins if an event is listed in more than one group.
    auto member = firstRow(*this, [&](auto& row) { return row.eventId == eventId; });
    return member ? member->id : -1;
}
int32_t EventGroupMaster::GetFirstOpenEventId(int32_t eventId) const {
    auto members = GetEntitiesByGroupId(GetEventGroupId(eventId));
    // Starts from the event itself, so without a group the loop finds no rows and the id comes
    // back unchanged. For event 30 in a group of 12, 30 and 45 the answer is 12.
    for (auto& member : members) eventId = std::min(eventId, member->eventId);
    return eventId;
}

std::vector<Ref<EventFactoryEntity>> EventFactoryMaster::GetDatas(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}

int32_t TotalLoginMaster::getNextLoginBonusDay(int32_t totalLoginCnt) const {
    // Takes the first later day in table order, so the nearest one is found only if days rise.
    // With days 3, 7 and 14 and a count of 7, day 7 is passed over and the answer is 14 - 7 = 7.
    for (auto& row : rows())
        if (row.day > totalLoginCnt) return row.day - totalLoginCnt;
    return rows().size() == 0 ? 0 : rows()[0].day - totalLoginCnt; // none is left
}

Ref<EventCombineEntity> EventCombineMaster::GetTargetEntitiyList(int32_t targetType) const {
    // Below 1 the first condition already holds for the first row, whatever its target. Gives one
    // row, or null for none.
    return firstRow(*this, [&](auto& row) { return targetType < 1 || row.target == targetType; });
}

Ref<UsedCount> EventBoostItemUsedEntity::GetUsedCount(int64_t userId) const {
    // The list may be absent in a reply; it is then searched as an empty one.
    auto counts = orEmpty(usedCount);
    auto found = std::ranges::find(counts, userId, [](auto& row) { return row->userId; });
    return found == counts.end() ? nullptr : *found;
}
Ref<UsedCount> EventBoostItemUsedMaster::GetUsedCount(int32_t eventId, int64_t userId) const {
    auto row = getEntityFromId(eventId);
    // Null has two causes that callers can't tell apart: no row for the event, or no count for
    // that user.
    return row ? row->GetUsedCount(userId) : nullptr;
}

List<Ref<CampaignInformation>> CampaignInfoMaster::GetInformationById(int32_t id) const {
    auto row = getEntityFromId(id);
    return row ? row->script : List<Ref<CampaignInformation>>();
}
}
