/*
 * Tells which mission periods run or are listed now, and how far the player is in the missions of
 * one. A period runs up to and including endedAt but is listed until just before closedAt, so it
 * can still be listed when it is over. preProcess keeps the state it finds in currentType_, while
 * the other time checks ask the server's time on each call.
 */
#include "game/masterdata/tables/system/mst_mission.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/userdata/user_event_mission.h"

namespace game {
REFLECT(MstMissionEntity, id, startedAt, endedAt, closedAt, imageId)
TABLE(MstMissionMaster, "mstMasterMission")

bool MstMissionEntity::isOpenNow() const {
    auto now = serverTime();
    return startedAt <= now && now <= endedAt;
}

int32_t MstMissionEntity::getMissionType() const {
    auto missions = table<EventMissionMaster>().getEventMissionList(id);
    return missions.empty() ? int32_t(MissionType::Type::NONE) : missions[0]->type;
}

bool MstMissionEntity::hasUnarchived() const {
    auto missions = table<EventMissionMaster>().getMissionIdListByEvent(id);
    auto played = table<UserEventMissionMaster>().getUserEventMissionList(id);
    // Differing counts mean missing progress records: 5 missions with 4 records are unarchived
    // without a look at the records. With equal counts, one record that is not ACHIEVE is enough.
    return missions.size() != played.size() || std::ranges::any_of(played, [](auto& row) {
               return MissionProgressType::Type::ACHIEVE != row->missionProgressType;
           });
}

bool MstMissionMaster::preProcess() {
    if (IsOpenNow())
        currentType_ = CurrentType::OPEN;
    else
        currentType_ = rows().size() == 0 ? CurrentType::NOT_OPEN : CurrentType::NONE_NEXT;
    return currentType_ == CurrentType::OPEN;
}

List<Ref<MstMissionEntity>> MstMissionMaster::GetEnableMissions() const {
    // Left unset because the call below assigns both before it reads them.
    int64_t start, end;
    return GetEnableMissionsWithTime(start, end);
}

List<Ref<MstMissionEntity>> MstMissionMaster::GetEnableMissionsWithTime(int64_t& ratestStart,
                                                                        int64_t& fastestEnd) const {
    auto now = serverTime();
    ratestStart = 0;
    // The caller gets 0 and this value back when no weekly period is listed.
    fastestEnd = BalanceConfig::NoneExpireTime;
    List<Ref<MstMissionEntity>> listed;
    listed.own();
    for (auto& row : rows()) {
        if (row.startedAt > now || now >= row.closedAt) continue;
        listed.add(&row);
        if (!row.isWeekly()) continue;
        ratestStart = std::max(ratestStart, row.startedAt);
        // A listed period may already be over; without this check its past end would win the
        // minimum.
        if (row.endedAt > now) fastestEnd = std::min(fastestEnd, row.endedAt);
    }
    return listed;
}

bool MstMissionMaster::IsOpenNow() const {
    for (auto& row : rows())
        if (row.isOpenNow()) return true;
    return false;
}

bool MstMissionMaster::IsBefOpenTime() const {
    for (auto& row : rows())
        if (serverTime() < row.startedAt) return true;
    return false;
}
}
