/*
 * Answers what a detail row can't tell alone: which music fits the time, which needs the event's
 * own row, and what the script holds. EventDetailMaster offers a flag test by event id for callers
 * without a row.
 */
#include "game/masterdata/tables/event/event_detail.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/event/event.h"

namespace game {
REFLECT(EventDetailEntity, eventId, flag, rewardPageBgId, bgmId, afterBgmId, pointImageId, rewardButtonImageId,
        guideImageIds, guideLimitCounts, terminalDisplayType, condQuestId, condQuestPhase, condMessage,
        tutorialImageIds, shopCondQuestId, shopCondQuestPhase, shopCondMessage, shopGuideImageIds, shopGuideLimitCounts,
        shopPageBgId, shopBgmId, shopAfterBgmId, eventGaugeType, entryCondMessage, script)
TABLE(EventDetailMaster, "mstEventDetail")

static int32_t music(int32_t eventId, int32_t until, int32_t after) {
    // The end time lives in EventMaster, so a detail row whose event is unknown gets 0 whatever
    // its own music fields say.
    auto event = table<EventMaster>().getEntityFromId(eventId);
    if (!event) return 0;
    // The last second still counts as running: with endedAt 1000, `until` plays at 1000 and
    // `after` from 1001.
    return serverTime() > event->endedAt ? after : until;
}

int32_t EventDetailEntity::getBgmId() const { return music(eventId, bgmId, afterBgmId); }
int32_t EventDetailEntity::getShopBgmId() const { return music(eventId, shopBgmId, shopAfterBgmId); }
int32_t EventDetailEntity::GetIntFromScript(std::string_view key) const { return script::number(script, key); }

std::optional<std::string> EventDetailEntity::GetFloorRewardTemplateName() const {
    return script::text(script, "FloorRewardPrefabName");
}

bool EventDetailMaster::HasFlag(int32_t eventId, EventDetailEntity::Flag flag) const {
    auto row = getEntityFromId(eventId);
    return row && row->HasFlag(flag);
}
}
