/*
 * Lists the servants that tire in an event, and finds, counts and ranks its recovery places by
 * whether their release condition holds.
 */
#include "game/masterdata/tables/event/event_fatigue.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/system/common_release.h"

namespace game {
REFLECT(EventServantFatigueEntity, eventId, svtId, fatigueTime)
TABLE(EventServantFatigueMaster, "mstEventSvtFatigue")
REFLECT(EventFatigueRecoveryEntity, eventId, priority, idx, name, detail, commonReleaseId, bgImageId, recoveryRate,
        targetIndividuality, individualityName, individualityRate)
TABLE(EventFatigueRecoveryMaster, "mstEventFatigueRecovery")

std::vector<Ref<EventServantFatigueEntity>> EventServantFatigueMaster::GetEntities(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}

bool EventFatigueRecoveryEntity::IsOpen() const {
    // Without a condition the release table isn't asked at all.
    return !existsReleaseCondition() || table<CommonReleaseMaster>().IsOpen(commonReleaseId);
}

Ref<EventFatigueRecoveryEntity> EventFatigueRecoveryMaster::GetEntityFromId(int32_t eventId, int32_t idx) const {
    auto found = selectRows(*this, [&](auto& row) { return row.eventId == eventId && row.idx == idx; });
    // The key is event and priority, so several rows may share an idx; the last of them wins, open
    // or not.
    return found.empty() ? make<EventFatigueRecoveryEntity>() : found.back();
}

int32_t EventFatigueRecoveryMaster::GetOpenRecoveryNum(int32_t eventId) const {
    // Leaves out idx 0, which is only a background.
    auto isPlace = [&](auto& row) { return row.eventId == eventId && row.idx != 0 && row.IsOpen(); };
    return int32_t(selectRows(*this, isPlace).size());
}

int32_t EventFatigueRecoveryMaster::GetRecoverydBgId(int32_t eventId) const {
    int32_t best = 0, background = 0; // only priorities above 0 count
    for (auto& row : rows()) {
        // Rows that can't win are skipped before their condition is tested. With priorities 1 and
        // 2 open and 3 closed, the background of 2 is returned.
        if (row.eventId != eventId || row.priority <= best || !row.IsOpen()) continue;
        best = row.priority;
        background = row.bgImageId;
    }
    return background;
}
}
