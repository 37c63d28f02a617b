/*
 * Selects the pages of an event's reward screen, the music they play, and the rows that tell when
 * pages and guides are released. The lookups filter the tables by event, and by slot or type where
 * given. Conditions are passed on to CondType, one row at a time, so whoever needs a combined
 * answer must put the rows together. Page lists come back absent rather than empty when nothing
 * matches.
 */
#include "game/masterdata/tables/event/event_reward_scene.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/event/event.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventRewardSceneEntity, eventId, slot, groupId, type, tabImageId, imageId, bgId, bgmId, afterBgmId,
        guideImageIds, guideLimitCounts, guideFaceIds, guideDisplayNames, guideWeights, guideUnselectedMax, flag)
TABLE(EventRewardSceneMaster, "mstEventRewardScene")
REFLECT(EventRewardSceneReleaseEntity, eventId, slot, condType, condTargetId, condNum, tabImageId, closedMessage)
TABLE(EventRewardSceneReleaseMaster, "mstEventRewardSceneRelease")
REFLECT(EventRewardGuideReleaseEntity, eventId, slot, condType, condTargetId, condValue, guideImageIds, condGroup)
TABLE(EventRewardGuideReleaseMaster, "mstEventRewardGuideRelease")

int32_t EventRewardSceneEntity::GetBgmId() const {
    auto event = table<EventMaster>().getEntityFromId(eventId);
    // Without the event there is no end to compare with, so the answer is 0 rather than one of the
    // two tracks.
    if (!event) return 0;
    // The end itself still counts as running: at endedAt the answer is bgmId, one second later
    // afterBgmId.
    return event->endedAt < serverTime() ? afterBgmId : bgmId;
}

// Turns an empty selection into a default List, which stands for an absent one, so callers must be
// ready for a list that isn't there.
static EventRewardSceneMaster::Rows orAbsent(std::vector<Ref<EventRewardSceneEntity>> pages) {
    return pages.empty() ? EventRewardSceneMaster::Rows() : EventRewardSceneMaster::Rows(std::move(pages));
}
EventRewardSceneMaster::Rows EventRewardSceneMaster::getEntityFromId(int32_t eventId) const {
    return orAbsent(selectRows(*this, [&](auto& row) { return row.eventId == eventId; }));
}
EventRewardSceneMaster::Rows EventRewardSceneMaster::getEntityFromIdAndEventType(int32_t eventId,
                                                                                 int32_t eventType) const {
    return orAbsent(selectRows(*this, [&](auto& row) { return row.eventId == eventId && row.type == eventType; }));
}

// A slot may have several rows, since condType is part of the key; the first in table order is
// taken. Its condition isn't evaluated here.
Ref<EventRewardSceneReleaseEntity> EventRewardSceneReleaseMaster::getEnableEntity(int32_t eventId, int32_t slot) const {
    return firstRow(*this, [&](auto& row) { return row.eventId == eventId && row.slot == slot; });
}
int32_t EventRewardSceneReleaseMaster::getReleaseTabImageId(int32_t eventId, int32_t slot) const {
    auto release = getEnableEntity(eventId, slot);
    return release ? release->tabImageId : 0;
}

// Judges this row alone. The rule about condGroup needs the other rows too and isn't applied here.
bool EventRewardGuideReleaseEntity::GetIsReleased() const {
    return CondType::IsOpen(condType, condTargetId, condValue);
}

EventRewardGuideReleaseMaster::Rows EventRewardGuideReleaseMaster::GetEntities(int32_t eventId) const {
    auto releases = selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
    sortRows(releases, &EventRewardGuideReleaseEntity::slot);
    return releases;
}
// The rows share one slot, so they need no sorting and stay in table order.
EventRewardGuideReleaseMaster::Rows EventRewardGuideReleaseMaster::GetEntities(int32_t eventId, int32_t slot) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId && row.slot == slot; });
}
}
