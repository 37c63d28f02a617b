/*
 * Keeps the player's last choices on the event and mission screens, and the play counts of event
 * voices, in the device's preferences. Load methods copy a stored number into a field and Save
 * methods write the field back, so a screen loads, changes the field and then saves. Keys with an
 * event id keep events apart, and the delete methods build the same keys again to remove them.
 */
#include "game/userdata/event_reward_save_data.h"
#include "engine/device/preferences.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_voice_play.h"

namespace game {
namespace {
using Data = EventRewardSaveData;
// These strings name values already stored on devices, so a changed spelling makes the old value
// unreachable. Those that end in an underscore get the event id appended.
constexpr const char *KEY_PRIORITY_INDEX = "PriorityIndex_", *KEY_MISSIONID = "MissionId_",
                     *KEY_MISSION_FILTER = "EventMission_", *KEY_REWARD_TYPE = "RewardType_",
                     *KEY_DAILY_MISSION_FILTER = "DailyMission", *KEY_WEEKLY_MISSION_FILTER = "MstMission",
                     *KEY_EXTRA_MISSION_FILTER = "ExtraMission", *KEY_LIMITED_MISSION_FILTER = "LimitedMission",
                     *KEY_LASTVIEW_EVENT_ID = "LastViewEventId_", *KEY_MASTER_MISSION_INDEX = "MstMissionIndex",
                     *KEY_EVENT_TOWER_STATE = "EventTowerState_",
                     *KEY_EVENT_VOICE_PLAY_COUNT = "EventVoicePlayCount_{0}_{1}_{2}_{3}",
                     *KEY_FATIGUE_NOTIFFICATION = "FatigueNotiffication", *KEY_RECOVERY_IDX = "RecoveryIdx";

engine::Preferences& store() { return engine::Preferences::plain(); }
std::string of(const char* key, int32_t eventId) { return key + std::to_string(eventId); }
int32_t load(const std::string& key, int32_t fallback = 0) { return int32_t(store().getInt(key, fallback)); }
// All values are set before the one save(), so a group of settings is written out together.
void save(std::initializer_list<std::pair<std::string, int32_t>> values) {
    for (auto& [key, value] : values) store().setInt(key, value);
    store().save();
}
std::string voiceKey(int32_t eventId, int32_t slot, int32_t idx, int32_t svtId) {
    return formatText(KEY_EVENT_VOICE_PLAY_COUNT, eventId, slot, idx, svtId);
}
void deletePlayCounts(int32_t eventId) {
    // Stored keys are not searched but rebuilt from the event's voice rows, with guideImageId in
    // the place of svtId. A count saved under a combination that has no row is not removed.
    for (auto& row : table<EventVoicePlayMaster>().GetTargetEventIdEntityList(eventId))
        store().remove(voiceKey(eventId, row->slot, row->idx, row->guideImageId));
}
}

void Data::LoadEventData(int32_t eventId) { PriorityIndex = load(of(KEY_PRIORITY_INDEX, eventId)); }
void Data::SaveCurrentEventData(int32_t eventId) {
    // LoadEventData reads back only the priority index, not the event id written beside it.
    save({{of(KEY_LASTVIEW_EVENT_ID, eventId), EventId}, {of(KEY_PRIORITY_INDEX, eventId), PriorityIndex}});
}
void Data::LoadMissionData(int32_t eventId) {
    MissionId = load(of(KEY_MISSIONID, eventId));
    FilterId = load(of(KEY_MISSION_FILTER, eventId));
}
void Data::SaveMissionData(int32_t eventId) {
    save({{of(KEY_MISSIONID, eventId), MissionId}, {of(KEY_MISSION_FILTER, eventId), FilterId}});
}
// Without a stored value DefIdx becomes -1, which keeps "nothing chosen" apart from index 0.
void Data::LoadRewardTypeData(int32_t eventId) { DefIdx = load(of(KEY_REWARD_TYPE, eventId), -1); }
void Data::SaveRewardTypeData(int32_t eventId) { save({{of(KEY_REWARD_TYPE, eventId), DefIdx}}); }
void Data::LoadAllMissionData() {
    DailyFilterId = load(KEY_DAILY_MISSION_FILTER);
    WeeklyFilterId = load(KEY_WEEKLY_MISSION_FILTER);
    ExtraMissionFilterId = load(KEY_EXTRA_MISSION_FILTER);
    LimitedMissionFilterId = load(KEY_LIMITED_MISSION_FILTER);
}
void Data::SaveAllMissionData() {
    save({{KEY_DAILY_MISSION_FILTER, DailyFilterId},
          {KEY_WEEKLY_MISSION_FILTER, WeeklyFilterId},
          {KEY_EXTRA_MISSION_FILTER, ExtraMissionFilterId},
          {KEY_LIMITED_MISSION_FILTER, LimitedMissionFilterId}});
}
void Data::LoadMstMissionIndex() { MstMissionIndex = load(KEY_MASTER_MISSION_INDEX); }
void Data::SaveMstMissionIndex() { save({{KEY_MASTER_MISSION_INDEX, MstMissionIndex}}); }
void Data::LoadEventTowerState(int32_t eventId) { EventTowerState = load(of(KEY_EVENT_TOWER_STATE, eventId)); }
void Data::SaveEventTowerState(int32_t eventId) { save({{of(KEY_EVENT_TOWER_STATE, eventId), EventTowerState}}); }

void Data::LoadEventVoicePlayCount(int32_t eventId, int32_t slot, int32_t idx, int32_t svtId) {
    EventVoicePlayCount = load(voiceKey(eventId, slot, idx, svtId));
}
void Data::SaveEventVoicePlayCount(int32_t eventId, int32_t slot, int32_t idx, int32_t svtId) {
    // The one field serves whichever voice was asked for last, so the stored count must be loaded
    // again before it is raised. A stored 2 becomes 3; without the load, another voice's count
    // could be written here.
    LoadEventVoicePlayCount(eventId, slot, idx, svtId);
    save({{voiceKey(eventId, slot, idx, svtId), ++EventVoicePlayCount}});
}

bool Data::GetFatigueNotiffication() { return load(KEY_FATIGUE_NOTIFFICATION); }
void Data::SetFatigueNotiffication(bool setValue) {
    // A value never stored reads as false, so setting false at first writes nothing.
    if (setValue != GetFatigueNotiffication()) save({{KEY_FATIGUE_NOTIFFICATION, setValue}});
}
// Unlike most of the numbers here, this index starts at 1 when nothing is stored.
void Data::LoadRecoveryIdx() { EventRecoveryIdx = load(KEY_RECOVERY_IDX, 1); }
// The assignment inside the list updates the field and the store with the same value.
void Data::SetRecoveryIdx(int32_t idx) { save({{KEY_RECOVERY_IDX, EventRecoveryIdx = idx}}); }
// The field keeps its number; only the next LoadRecoveryIdx brings it back to 1.
void Data::DeleteRecoveryIdx() { store().remove(KEY_RECOVERY_IDX); }

// EventBegins calls this when an event returns with a new start time, so the choices of its first
// run do not carry over.
void Data::DeleteContinueData(int32_t eventId) {
    for (auto key : {KEY_PRIORITY_INDEX, KEY_MISSIONID, KEY_MISSION_FILTER, KEY_REWARD_TYPE, KEY_EVENT_TOWER_STATE})
        store().remove(of(key, eventId));
    deletePlayCounts(eventId);
}
void Data::DeleteContinueData() {
    // Only events still in the master table are visited, as the ids for the keys come from there.
    for (auto eventId : table<EventMaster>().getEventIdList()) DeleteContinueData(eventId);
    for (auto key : {KEY_WEEKLY_MISSION_FILTER, KEY_EXTRA_MISSION_FILTER, KEY_LIMITED_MISSION_FILTER,
                     KEY_MASTER_MISSION_INDEX, KEY_FATIGUE_NOTIFFICATION, KEY_RECOVERY_IDX})
        store().remove(key);
}
void Data::DeletePlayCount() {
    // Removes only voice counts, and only for the events in this list; filters and chosen indices
    // stay.
    for (auto& event : table<EventMaster>().GetEnableExistEventRewardEntityList()) deletePlayCounts(event->id);
}
}
