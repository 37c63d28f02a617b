#pragma once
// Missions: those of an event and the master missions. `missionTargetId` tells which event or master mission one
// belongs to, and questions for an event id answer for either.
//
// A mission goes through levels (MissionProgressType), each with conditions (event_mission_condition.h). Its time ends
// with `endedAt`; until `closedAt` it can still be seen. Both ends belong to these times.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct EventRewardSetEntity;
struct GiftEntity;

struct EventMissionEntity : DataEntityBase {
    enum class MissionFlag : int32_t {
        NONE = 1,
        CLOSED_HIDE_REWARD = 2,
        IGNORE_START_CONDITION = 8, // settled progress doesn't replace its conditions
        IS_DIRECT_REWARD = 16,
        IS_DAILY = 32
    };
    int32_t id = 0, flag = 0;
    int32_t type = 0; // a MissionType::Type
    int32_t missionTargetId = 0, dispNo = 0;
    std::string name, detail;
    int64_t startedAt = 0, endedAt = 0, closedAt = 0;
    int32_t rewardType = 0; // 1: a gift, 3: a set
    int32_t giftId = 0, bannerGroup = 0, priority = 0, rewardRarity = 0;

    Key getPrimarykey() const override { return key(id); }
    int32_t GetMissionType() const { return type; }
    bool IsMasterMission() const { return MissionType::IsMasterMission(MissionType::Type(type)); }
    bool HasMissionFlag(int32_t anyOf) const { return flag & anyOf; }
    bool HasMissionFlag(MissionFlag bit) const { return HasMissionFlag(int32_t(bit)); }
    bool IsHideReward() const { return HasMissionFlag(MissionFlag::CLOSED_HIDE_REWARD); }
    bool IsIgnoreStartCondition() const { return HasMissionFlag(MissionFlag::IGNORE_START_CONDITION); }
    bool IsDirectReward() const { return HasMissionFlag(MissionFlag::IS_DIRECT_REWARD); }
    bool IsDaily() const { return HasMissionFlag(MissionFlag::IS_DAILY); }
    bool isNowMission() const;
    List<Ref<GiftEntity>> getGiftData() const;
    Ref<EventRewardSetEntity> getSetRewardData() const;
    REFLECTED(EventMissionEntity)
};

class EventMissionMaster : public MasterTable<EventMissionEntity> {
public:
    using Rows = std::vector<Ref<EventMissionEntity>>;
    Rows getEventMissionList(int32_t eventId) const;             // by id; so the next
    Rows getEventMissionList(const List<int32_t>& idList) const; // at any time
    List<int32_t> getMissionIdListByEvent(int32_t eventId) const;
    int32_t getDailyEventMissionNum(int32_t eventId) const; // that run now
    Ref<EventMissionEntity> getDailyTargetEventMissionEntity(int32_t eventId, int32_t targetMissionId) const;

    // ---- master missions, by display number
    Rows getDailyMasterMissionList(int32_t eventId) const;
    Rows getLimitedMissionList(int32_t eventId) const;
    Rows getWeeklyMasterMissionList(int32_t eventId) const; // after their time only with a reward to fetch; so the next
    Rows getExtraMissionList(int32_t eventId) const;
    Rows getClearMasterMissionList(int32_t eventId, int32_t missionType) const; // weekly or limited ones
    int32_t getMissionType(int32_t eventId) const;                              // of the first that runs; else weekly

private:
    template<class Fits> Rows listed(int32_t eventId, Fits fits) const;
    Rows masterMissions(int32_t eventId, MissionType::Type type) const;
    RowIndex<EventMissionEntity> byTarget_{[](auto& row) -> int64_t { return row.missionTargetId; }};
};
}
