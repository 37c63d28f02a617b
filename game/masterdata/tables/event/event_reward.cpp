/*
 * Finds what the points of an event bring and how to show it. A reward's type decides whether its
 * giftId leads to a gift or to a set, and a row of another table may replace the name for that
 * point. The lists are built anew on each call and sorted by points, and the search for the next
 * reward relies on that order. A background is picked by priority among the rows whose release is
 * open.
 */
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/system/common_release.h"

namespace game {
REFLECT(EventRewardSetEntity, rewardSetType, eventId, id, iconId, name, detail, bgImageId)
TABLE(EventRewardSetMaster, "mstEventRewardSet")
REFLECT(EventRewardExtraEntity, eventId, point, iconId, name, detail)
TABLE(EventRewardExtraMaster, "mstEventRewardExtra")
REFLECT(EventRewardEntity, eventId, slot, groupId, point, type, giftId, presentMessageId, bgImageId, createdAt,
        updatedAt)
TABLE(EventRewardMaster, "mstEventReward")
REFLECT(EventRewardBgEntity, eventId, slot, priority, commonReleaseId, bgId)
TABLE(EventRewardBgMaster, "mstEventRewardBg")

// ---- one reward
Ref<GiftEntity> EventRewardEntity::getGiftData() const { return table<GiftMaster>().getDataById(giftId); }
Ref<EventRewardExtraEntity> EventRewardEntity::getSetRewardData() const {
    return table<EventRewardExtraMaster>().getEntityFromId(eventId, point);
}
Ref<EventRewardSetEntity> EventRewardEntity::getRewardSetData() const {
    auto kind = int32_t(EventRewardSetEntity::RewardSetType::EVENT_POINT);
    // For a set, giftId holds the id of the set, so it completes the key here instead of leading
    // to the gift table.
    return table<EventRewardSetMaster>().getEntityFromId(kind, eventId, giftId);
}

void EventRewardEntity::GetInfo(std::string& nameText, std::string& countText) const {
    nameText.clear();
    countText.clear();
    // A set gives only a name: the count stays empty, and the extra table isn't asked.
    if (Type::SET == type) {
        if (auto set = getRewardSetData()) nameText = set->name;
        return;
    }
    auto gift = Type::GIFT == type ? getGiftData() : nullptr;
    if (gift) gift->GetInfo(nameText, countText);
    // This comes after the gift on purpose: the extra name replaces the gift's name, while the
    // gift's count stays. For a reward that is neither gift nor set, it is the only source of a
    // name.
    if (auto extra = getSetRewardData()) nameText = extra->name;
}

bool EventRewardEntity::isQp() const {
    auto gift = Type::GIFT == type ? getGiftData() : nullptr;
    return gift && gift->isQp();
}

// ---- all rewards
EventRewardMaster::Rows EventRewardMaster::GetEventRewardEntitiyList(int32_t eventId) const {
    auto rewards = selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
    sortRows(rewards, &EventRewardEntity::point);
    return rewards;
}

EventRewardMaster::Rows EventRewardMaster::GetEventRewardEntitiyList(int32_t eventId, int32_t groupId) const {
    auto rewards = GetEventRewardEntitiyList(eventId);
    // Erasing keeps the order of the rest, so the group's rewards are still sorted by points.
    std::erase_if(rewards, [&](auto& row) { return row->groupId != groupId; });
    return rewards;
}

// Needs rewards in rising order of points. The comparison is strict: with rewards at 100, 200 and
// 300, a player with 200 points gets the one at 300, and with 300 points null.
static Ref<EventRewardEntity> firstAbove(const EventRewardMaster::Rows& rewards, int64_t points) {
    auto next = std::ranges::find_if(rewards, [&](auto& row) { return row->point > points; });
    return next == rewards.end() ? nullptr : *next;
}
Ref<EventRewardEntity> EventRewardMaster::GetNextEventRewardEntity(int32_t eventId, int64_t eventPoint) const {
    return firstAbove(GetEventRewardEntitiyList(eventId), eventPoint);
}
Ref<EventRewardEntity> EventRewardMaster::GetNextEventRewardEntity(int32_t eventId, int32_t groupId,
                                                                   int64_t eventPoint) const {
    return firstAbove(GetEventRewardEntitiyList(eventId, groupId), eventPoint);
}

int32_t EventRewardBgMaster::GetEventRewardBgId(int32_t eventId, int32_t slot) const {
    auto& releases = table<CommonReleaseMaster>();
    int32_t best = 0, background = 0; // only priorities above 0 count
    for (auto& row : rows()) {
        if (row.eventId != eventId || row.slot != slot || row.priority <= best) continue;
        // The release is checked before `best` rises, so a closed row can't hide a lower open one.
        // With priorities 10 open, 20 closed and 15 open, `best` goes from 0 to 10 to 15, and the
        // last row's bgId is returned. A commonReleaseId below 1 means no condition.
        if (row.commonReleaseId >= 1 && !releases.IsOpen(row.commonReleaseId)) continue;
        best = row.priority;
        background = row.bgId;
    }
    return background;
}
}
