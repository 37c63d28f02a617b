/*
 * Keeps two local records for each event: which missions are still marked as new, and how far each
 * mission is. The managers choose a file name for the event, fill or change their list and set
 * isModfiy when an entry differs from before. A progress entry works out its stage from the
 * mission's conditions when it is made with ids, then its status and numbers from that stage; one
 * read from a file takes the stored values instead.
 */
#include "game/userdata/user_mission_records.h"
#include "game/common/dat_file_name.h"
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event_mission.h"
#include <algorithm>

namespace game {
using Stage = MissionProgressType::Type;

// Goes by the events in the master table, so the file of an event that is no longer listed there
// stays.
void removeOfAllEvents(std::string (*fileOf)(int32_t eventId)) {
    for (auto& event : table<EventMaster>().getEntitys()) local_record::remove(fileOf(event->id));
}

// ---- what is new
LocalFile& operator<<(LocalFile& file, const UserMissionNewInfo& info) {
    // The order of the fields is the file format: operator>> must read them in the same order, and
    // a change here makes stored files unreadable.
    return file << info.eventId << info.missionId << info.isNew;
}
LocalFile& operator>>(LocalFile& file, UserMissionNewInfo& info) {
    return file >> info.eventId >> info.missionId >> info.isNew;
}

// Both the save name and the full path are built from this, so they always mean the same file.
static std::string newMarks(int32_t eventId) {
    return DatFileName::getFileName(DatFileName::USER_MISSION_NEW_SAVE, eventId, 0);
}
void UserMissionNewManager::setSaveFileName(int32_t eventId) {
    saveName = newMarks(eventId);
    // New entries are stamped with this id, so the file name has to be set before missions are
    // added.
    currentEventId = eventId;
}
std::string UserMissionNewManager::getSaveFileNameByEvent(int32_t eventId) { return pathFor(newMarks(eventId)); }
// A mission not met before is added as new and gives true; afterwards the stored mark decides. The
// search goes by mission id alone.
bool UserMissionNewManager::SetIsNewMissionInfo(int32_t targetMissionId) {
    auto known = std::ranges::find(list, targetMissionId, &UserMissionNewInfo::missionId);
    if (known != list.end()) return known->isNew;
    list.push_back({currentEventId, targetMissionId, true});
    isModfiy = true;
    return true;
}
void UserMissionNewManager::SetClearNewFlg() {
    // The entries stay with the mark off, since a removed one would count as new again. exchange()
    // gives the old mark, so isModfiy is set only if one was really on, and is never reset here.
    for (auto& info : list) isModfiy |= std::exchange(info.isNew, false);
}

// ---- how far missions are
LocalFile& operator<<(LocalFile& file, const Ref<UserMissionProgressInfo>& info) {
    return file << info->eventId << info->missionId << info->currentProgressType << info->currentProgStatus
                << info->progNum << info->targetNum << info->condMsgType;
}
LocalFile& operator>>(LocalFile& file, Ref<UserMissionProgressInfo>& info) {
    // The reference needs an object before its fields can be read into it.
    info = make<UserMissionProgressInfo>();
    return file >> info->eventId >> info->missionId >> info->currentProgressType >> info->currentProgStatus >>
           info->progNum >> info->targetNum >> info->condMsgType;
}

static std::string progress(int32_t eventId) {
    return DatFileName::getFileName(DatFileName::USER_MISSION_PROG_SAVE_EVENTID, eventId, 0);
}
static std::string progress(int32_t eventId, int32_t slot) {
    return DatFileName::getFileName(DatFileName::USER_MISSION_PROG_SAVE_EVENTID_SLOT, eventId, slot);
}
void UserMissionProgressManager::setSaveFileName(int32_t eventId) { saveName = progress(eventId); }
void UserMissionProgressManager::setSaveFileName(int32_t eventId, int32_t slot) { saveName = progress(eventId, slot); }
std::string UserMissionProgressManager::getSaveFileNameByEvent(int32_t eventId) { return pathFor(progress(eventId)); }
std::string UserMissionProgressManager::getSaveFileNameByEvent(int32_t eventId, int32_t slot) {
    return pathFor(progress(eventId, slot));
}
// Adds to the list without emptying it, so a second call for the same event would enter its
// missions twice.
void UserMissionProgressManager::SetMissionProgData(int32_t eventId) {
    for (auto& mission : table<EventMissionMaster>().getEventMissionList(eventId)) {
        list.push_back(make<UserMissionProgressInfo>(eventId, mission->id));
    }
}
void UserMissionProgressManager::SetAchiveMission(int32_t missionId, int32_t progStatus) {
    for (auto& info : list) {
        // Only missions whose stage is CLEAR take the new status; for others the call changes
        // nothing.
        if (info->missionId != missionId || Stage::CLEAR != info->currentProgressType) continue;
        if (info->currentProgStatus == progStatus) return;
        info->currentProgStatus = progStatus;
        isModfiy = true;
    }
}

UserMissionProgressInfo::UserMissionProgressInfo(int32_t eventId, int32_t missionId)
    : eventId(eventId),
      missionId(missionId) {
    // Needs both ids, which the initializers above have set by now.
    checkMissionCond();
}
void UserMissionProgressInfo::checkMissionCond() {
    currentProgressType = int32_t(Stage::CLEAR);
    auto conditions = table<EventMissionConditionMaster>().getMissionCondList(eventId, missionId);
    // Without conditions the stage is CLEAR, and status and numbers keep their initial values.
    if (conditions.empty()) return;
    auto open = std::ranges::find_if(conditions, [](auto& row) { return !row->getMissionProgress(); });
    // The first unmet condition in list order decides: one that belongs to stage n leaves the
    // mission at n - 1. This relies on the order of the list and on stages numbered without gaps.
    if (open != conditions.end()) currentProgressType = (*open)->missionProgressType - 1;
    setMissionCondInfo();
}
void UserMissionProgressInfo::setMissionCondInfo() {
    // These numbers are written to the file through currentProgStatus, so their order must not
    // change. LOCK has to stay 0 for the check further down.
    enum ProgStatus : int32_t { LOCK, NOSTART, PROGRESS, CLEAR, ACHIVE, END };
    // Besides the status, each case chooses in condMsgType whose conditions are counted below:
    // those of the next stage, or of CLEAR once that is reached.
    switch (Stage(currentProgressType)) {
    case Stage::CLEAR:
        // If the player has no row for the mission, the status stays as it was.
        for (auto& row : table<UserEventMissionMaster>().getUserEventMissionList(eventId)) {
            if (row->missionId == missionId) currentProgStatus = row->isClearMission() ? CLEAR : ACHIVE;
        }
        condMsgType = int32_t(Stage::CLEAR);
        break;
    case Stage::START:
        currentProgStatus = END;
        condMsgType = int32_t(Stage::CLEAR);
        break;
    case Stage::OPEN_CONDITION:
        currentProgStatus = NOSTART;
        condMsgType = int32_t(Stage::START);
        break;
    default: currentProgStatus = LOCK; condMsgType = int32_t(Stage::OPEN_CONDITION);
    }
    // Reset before the return, so a locked mission shows 0 of 0 and a repeated call doesn't add to
    // old sums.
    progNum = targetNum = 0;
    if (!currentProgStatus) return; // locked
    auto& conditions = table<EventMissionConditionMaster>();
    for (auto& row : conditions.getMissionCondListByType(eventId, missionId, condMsgType)) {
        bool isDate = row->isKind(CondType::Kind::DATE);
        progNum += isDate ? row->getProgressNumByDateType() : row->getProgressNum();
        // A date counts as a single step whatever its own targetNum: a date together with a
        // condition of 10 makes a target of 11.
        targetNum += isDate ? 1 : row->targetNum;
    }
}
}
