/*
 * Lists and counts the player's missions under one event or master mission. The questions go
 * through byTarget_, an index of the rows by missionTargetId, and the counts then look up each
 * row's mission in the master table for its type or end time. The two counts treat time
 * differently: one asks whether a daily mission changed today, the other whether the mission is
 * still running.
 */
#include "game/userdata/user_event_mission.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/net/network_manager.h"
#include <algorithm>

namespace game {
REFLECT(UserEventMissionEntity, userId, missionId, missionTargetId, missionProgressType, updatedAt, createdAt)
TABLE(UserEventMissionMaster, "userEventMission")
REFLECT(UserEventMissionFixEntity, userId, missionId, progressType, num)
TABLE(UserEventMissionFixMaster, "userEventMissionFix")
REFLECT(UserEventMissionCondDetailEntity, userId, conditionDetailId, missionTargetId, progressNum)
TABLE(UserEventMissionCondDetailMaster, "userEventMissionConditionDetail")

bool UserEventMissionEntity::IsTodayMissionData() const {
    // The start of today belongs to the day, the start of the next day no longer does.
    return updatedAt >= NetworkManager::getTodayStartTime() && updatedAt < NetworkManager::getNextDayTime();
}

std::vector<Ref<UserEventMissionEntity>> UserEventMissionMaster::getUserEventMissionList(int32_t eventId) const {
    auto& found = byTarget_.of(*this, eventId);
    return {found.begin(), found.end()};
}
int32_t UserEventMissionMaster::getMissionProgressNum(int32_t eventId, MissionProgressType::Type progress_type) const {
    auto isDaily = [](const UserEventMissionEntity& row) {
        auto mission = table<EventMissionMaster>().getEntityFromId(row.missionId);
        // A mission without a master row counts as not daily, so its progress holds whatever day
        // it was made.
        return mission && MissionType::Type::DAILY == mission->type;
    };
    return int32_t(std::ranges::count_if(byTarget_.of(*this, eventId), [&](auto row) {
        return progress_type == row->missionProgressType && (!isDaily(*row) || row->IsTodayMissionData());
    }));
}
int32_t UserEventMissionMaster::getDailyMissionAchiveNum(int32_t eventId) const {
    // The time is taken once, so that all rows are measured against the same moment. A mission
    // that ends exactly now is already over.
    auto isRunning = [now = serverTime()](const UserEventMissionEntity& row) {
        auto& missions = table<EventMissionMaster>();
        auto mission = missions.getDailyTargetEventMissionEntity(row.missionTargetId, row.missionId);
        return mission && now < mission->endedAt;
    };
    return int32_t(std::ranges::count_if(byTarget_.of(*this, eventId), [&](auto row) {
        return MissionProgressType::Type::ACHIEVE == row->missionProgressType && isRunning(*row);
    }));
}
}
