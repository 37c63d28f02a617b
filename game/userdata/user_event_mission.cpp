#include "game/userdata/user_event_mission.h"
#include "engine/core/log.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include <algorithm>

namespace game {
REFLECT(UserEventMissionEntity, userId, missionId, missionTargetId, missionProgressType, updatedAt, createdAt)
TABLE(UserEventMissionMaster)
REFLECT(UserEventMissionFixEntity, userId, missionId, progressType, num)
TABLE(UserEventMissionFixMaster)
REFLECT(UserEventMissionCondDetailEntity, userId, conditionDetailId, missionTargetId, progressNum)
TABLE(UserEventMissionCondDetailMaster)

bool UserEventMissionEntity::IsTodayMissionData() const {
    auto changed = NetworkManager::getTime(NetworkManager::getServerDateTime(updatedAt));
    return changed >= NetworkManager::getTodayStartTime() && changed < NetworkManager::getNextDayTime();
}

std::vector<Ref<UserEventMissionEntity>> UserEventMissionMaster::getUserEventMissionList(int32_t eventId) const {
    auto& found = byTarget_.of(*this, eventId);
    return {found.begin(), found.end()};
}
int32_t UserEventMissionMaster::getMissionProgressNum(int32_t eventId, MissionProgressType::Type progress_type) const {
    auto isDaily = [](const UserEventMissionEntity&) {
        engine::notBuilt("EventMissionEntity.GetMissionType");
        return false;
    };
    return int32_t(std::ranges::count_if(byTarget_.of(*this, eventId), [&](auto row) {
        return progress_type == row->missionProgressType && (!isDaily(*row) || row->IsTodayMissionData());
    }));
}
int32_t UserEventMissionMaster::getDailyMissionAchiveNum(int32_t eventId) const {
    auto isRunning = [](const UserEventMissionEntity&) {
        engine::notBuilt("EventMissionMaster.getDailyTargetEventMissionEntity");
        return false;
    };
    return int32_t(std::ranges::count_if(byTarget_.of(*this, eventId), [&](auto row) {
        return MissionProgressType::Type::ACHIEVE == row->missionProgressType && isRunning(*row);
    }));
}
}
