#pragma once
// How far the player's missions are: those of events and the master missions alike.
//
// A `missionTargetId` says what a mission belongs to, an event or a master mission; questions for an event id answer
// for either.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct UserEventMissionEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t missionId = 0, missionTargetId = 0;
    int32_t missionProgressType = 0; // a MissionProgressType::Type
    int64_t updatedAt = 0, createdAt = 0;
    Key getPrimarykey() const override { return key(userId, missionId); }
    bool isClearMission() const { return MissionProgressType::Type::CLEAR == missionProgressType; } // not yet rewarded
    bool IsTodayMissionData() const; // it changed today; a daily mission begins anew each day
    REFLECTED(UserEventMissionEntity)
};
class UserEventMissionMaster : public PlayerTable<UserEventMissionEntity> {
public:
    std::vector<Ref<UserEventMissionEntity>> getUserEventMissionList(int32_t eventId) const;
    std::vector<Ref<UserEventMissionEntity>> getListFromMissionTargetId(int32_t missionTargetId) const {
        return getUserEventMissionList(missionTargetId);
    }
    int32_t getMissionProgressNum(int32_t eventId, MissionProgressType::Type progress_type) const;
    int32_t getAchiveMissionNum(int32_t eventId) const {
        return getMissionProgressNum(eventId, MissionProgressType::Type::ACHIEVE);
    }
    int32_t getDailyMissionAchiveNum(int32_t eventId) const; // of the missions that run now

private:
    RowIndex<UserEventMissionEntity> byTarget_{[](auto& row) -> int64_t { return row.missionTargetId; }};
};

// Progress that the server has settled; it counts in place of the mission's conditions.
struct UserEventMissionFixEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t missionId = 0, progressType = 0, num = 0;
    Key getPrimarykey() const override { return key(userId, missionId); }
    REFLECTED(UserEventMissionFixEntity)
};
class UserEventMissionFixMaster : public PlayerTable<UserEventMissionFixEntity> {
public:
    Ref<UserEventMissionFixEntity> GetEntityFromId(int64_t userId, int32_t missionId) const {
        return getEntityFromId(userId, missionId);
    }
};

struct UserEventMissionCondDetailEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t conditionDetailId = 0, missionTargetId = 0;
    int64_t progressNum = 0;
    Key getPrimarykey() const override { return key(userId, conditionDetailId); }
    REFLECTED(UserEventMissionCondDetailEntity)
};
class UserEventMissionCondDetailMaster : public PlayerTable<UserEventMissionCondDetailEntity> {};
}
