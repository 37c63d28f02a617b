#pragma once
// How far a mission is, and what its row in a list says about it. A mission goes through levels; a level is reached
// when all conditions of one of its groups are met. The same rules serve the missions of events and the master
// missions: `eventId` is a mission's `missionTargetId`.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/tables/event/event_mission_condition.h"

namespace game {
struct EventMissionEntity;

class MissionInfoMaker {
public:
    enum class ProgStatus : int32_t {
        LOCK,
        NOSTART,
        PROGRESS,
        CLEAR,  // its reward waits
        ACHIVE, // the reward has been fetched
        END     // its time is over
    };
    using Level = MissionProgressType::Type;
    using Conditions = EventMissionConditionMaster::Rows;
    static constexpr int32_t NORMAL_ICON_PRIORITY = 0, MINI_ICON_SHOW_PRIORITY = 100; // of gifts

    static Level GetMissionProgressType(int32_t eventId, int32_t missionId, bool isNowMission,
                                        bool ignoreStartCondition);
    static ProgStatus GetProgStatus(int32_t eventId, int32_t missionId, Level progressType, bool isNowMission);
    static ProgStatus GetProgStatus(const EventMissionEntity& mission); // for whoever only counts
    static Level GetConditionMessageType(Level progressType); // whose texts are shown: the next one
    static std::string GetConditionMessage(const Conditions& conditions);
    static std::string GetClosedMessage(const Conditions& conditions);
    static std::string GetProgressText(const Conditions& conditions, ProgStatus status, int64_t& progress,
                                       int64_t& target);
    static float GetProgressValue(ProgStatus status, int64_t progress, int64_t target);
    static bool GetIsShowNew(int32_t missionId, ProgStatus status);
};
}
