#pragma once
// The conditions for each level of a mission, and how far the player is with them.
//
// Progress that the server has settled replaces them, unless the mission says otherwise. Daily missions follow each
// other: each opens on the day on which the one before was finished.
#include "game/common/kinds/cond_kind.h"
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct UserEventMissionFixEntity;

struct EventMissionConditionEntity : DataEntityBase {
    enum class Flag : int32_t {
        NONE = 1,
        NO_DISPLAY_NOTIFY_BATTLE_OPEN = 2, // these four: battles don't tell about it
        NO_DISPLAY_NOTIFY_BATTLE_START = 4,
        NO_DISPLAY_NOTIFY_BATTLE_PROGRESS = 8,
        NO_DISPLAY_NOTIFY_BATTLE_CLEAR = 16,
        UNLOCK_COND_TEXT_COLOR_CHANGE = 64
    };
    int32_t missionId = 0;
    int32_t missionProgressType = 0; // the level that it leads to
    int32_t priority = 0, id = 0, missionTargetId = 0;
    int32_t condGroup = 0;
    int32_t condType = 0; // a CondKind
    List<int32_t> targetIds;
    int64_t targetNum = 0;
    std::string conditionMessage, closedMessage;
    int32_t flag = 0;

    Key getPrimarykey() const override { return key(missionId, missionProgressType, id); }
    bool isOf(MissionProgressType::Type level) const { return level == missionProgressType; }
    bool isKind(CondKind kind) const { return kind == CondKind(condType); }
    bool HasFlag(int32_t anyOf) const { return flag & anyOf; }
    bool getMissionProgress() const; // whether it is met
    int64_t getProgressNum() const;  // as shown, up to the number wanted
    int32_t getProgressNumByDateType() const;
    int64_t GetProgNum() const; // the full count
    int64_t GetMaxProgNum() const;
    bool MissionTypeORCond() const; // any of the targets is enough, so the best one counts
    bool GetUserEventMissionFixProgress(const UserEventMissionFixEntity& settled) const;
    bool IsNotActiveDailyMission() const;
    bool IsIgnoreStartCondition() const;
    bool isQuestClear() const; // these two: all targets
    bool isMissionClear() const;
    REFLECTED(EventMissionConditionEntity)

private:
    Ref<UserEventMissionFixEntity> settledProgress() const;
    int64_t progressOf(int32_t targetId) const;
};

class EventMissionConditionMaster : public MasterTable<EventMissionConditionEntity> {
public:
    using Rows = std::vector<Ref<EventMissionConditionEntity>>;
    Rows getMissionCondList(int32_t eventId, int32_t missionId) const; // by level
    Rows getMissionCondListByType(int32_t eventId, int32_t missionId, int32_t type) const;
    Rows GetEntityFromTargetIdAndCondType(int32_t targetId, int32_t condType) const;

    bool checkEventMissionCondition(const EventMissionConditionEntity& condition, int32_t missionType) const;
    List<int32_t> getMissionIdListClearWithDailyOpen(int32_t eventId, int32_t missionType) const;
    int32_t getTodayFirstMissionId(int32_t eventId) const; // that opens on this day; 0: none
    bool IsMissionRunning(int32_t missionId) const;        // started and not cleared

private:
    RowIndex<EventMissionConditionEntity> byMission_{[](auto& row) -> int64_t { return row.missionId; }};
    RowIndex<EventMissionConditionEntity> byTarget_{[](auto& row) -> int64_t { return row.missionTargetId; }};
};
}
