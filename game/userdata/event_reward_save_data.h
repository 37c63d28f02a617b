#pragma once
// How the player left the screen of an event's rewards, the missions and a few panels beside them, kept by the device.
//
// Each value is read and set freely; Load… brings back what was kept, Save… keeps it.
#include "game/common/per_player.h"
#include "game/masterdata/tables/event/event_voice_play.h"
#include <cstdint>

namespace game {
class EventRewardSaveData {
public:
    static inline int32_t& PriorityIndex = perPlayer(0);                       // the event's slot that was shown last
    static inline int32_t &MissionId = perPlayer(0), &FilterId = perPlayer(0); // of an event's missions
    static inline int32_t& DefIdx = perPlayer(0);                              // kind of reward; -1: none kept
    static inline int32_t &DailyFilterId = perPlayer(0), &WeeklyFilterId = perPlayer(0),
                          &ExtraMissionFilterId = perPlayer(0), &LimitedMissionFilterId = perPlayer(0);
    static inline int32_t &EventId = perPlayer(0), &MstMissionIndex = perPlayer(0); // the master missions' tab
    static inline int32_t& EventTowerState = perPlayer(0);     // floors whose opening the header has shown
    static inline int32_t& EventVoicePlayCount = perPlayer(0); // of the voice that was asked for last
    static inline int32_t& EventRecoveryIdx = perPlayer(0);    // the last place for tired servants that was opened

    static inline auto& NowEventVoicePlayEntity = perPlayer<Ref<EventVoicePlayEntity>>(); // of the tab that is shown

    static void LoadEventData(int32_t eventId);
    static void SaveCurrentEventData(int32_t eventId);
    static void LoadMissionData(int32_t eventId);
    static void SaveMissionData(int32_t eventId);
    static void LoadRewardTypeData(int32_t eventId);
    static void SaveRewardTypeData(int32_t eventId);
    static void LoadAllMissionData(); // the four filters of the master missions
    static void SaveAllMissionData();
    static void LoadMstMissionIndex();
    static void SaveMstMissionIndex();
    static void LoadEventTowerState(int32_t eventId);
    static void SaveEventTowerState(int32_t eventId);

    // `svtId` is the row's guide.
    static void LoadEventVoicePlayCount(int32_t eventId, int32_t slot, int32_t idx, int32_t svtId);
    static void SaveEventVoicePlayCount(int32_t eventId, int32_t slot, int32_t idx, int32_t svtId); // once more

    static bool GetFatigueNotiffication();
    static void SetFatigueNotiffication(bool setValue);
    static void LoadRecoveryIdx();
    static void SetRecoveryIdx(int32_t idx);
    static void DeleteRecoveryIdx();

    static void DeleteContinueData(int32_t eventId);
    static void DeleteContinueData(); // of every event
    static void DeletePlayCount();    // of the events whose screen is open now
};
}
