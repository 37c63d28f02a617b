#pragma once
// Missions as this device remembers them, a file for each event: which ones still show as new, and how far they were.
//
// Choose an event's file with setSaveFileName(), then load it. Without a chosen file nothing is read or written.
#include "game/common/local_record.h"
#include "game/common/per_player.h"
#include "game/masterdata/json_manager.h"

namespace game {
void removeOfAllEvents(std::string (*fileOf)(int32_t eventId));

template<class Self, class Entry> struct EventRecord : LocalRecord<Self, Entry> {
    static constexpr bool IsMockRead = false; // without a server nothing is written, and that counts as failed
    static void Initialize() {}               // whoever shows an event reads its file
    static std::string getSaveFileName() { return saveName.empty() ? "" : local_record::path(saveName); }
    static void DeleteSaveData() { removeOfAllEvents(Self::getSaveFileNameByEvent); }

protected:
    static std::string pathFor(const std::string& name) { return local_record::path(name); }
    static inline std::string& saveName = perPlayer<std::string>();
};

struct UserMissionNewInfo {
    int32_t eventId = 0, missionId = 0;
    bool isNew = false;
};
LocalFile& operator<<(LocalFile& file, const UserMissionNewInfo& info);
LocalFile& operator>>(LocalFile& file, UserMissionNewInfo& info);

// A mission shows as new from its first sight until the player starts a quest of its event.
struct UserMissionNewManager : EventRecord<UserMissionNewManager, UserMissionNewInfo> {
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20160323_1";
    static inline int32_t& currentEventId = perPlayer<int32_t>();

    static void setSaveFileName(int32_t eventId);
    static std::string getSaveFileNameByEvent(int32_t eventId);
    static bool SetIsNewMissionInfo(int32_t targetMissionId); // whether it shows as new; remembers it at first sight
    static void SetClearNewFlg();
};

struct UserMissionProgressInfo : Record {
    int32_t eventId = 0, missionId = 0;
    int32_t currentProgressType = 0; // a MissionProgressType::Type: the stage that is reached
    int32_t currentProgStatus = 0;   // as the mission lists show it
    int64_t progNum = 0, targetNum = 0;
    int32_t condMsgType = 0; // the stage whose conditions are shown and counted

    UserMissionProgressInfo() = default;
    UserMissionProgressInfo(int32_t eventId, int32_t missionId);
    void checkMissionCond(); // works out the rest

private:
    void setMissionCondInfo();
};
LocalFile& operator<<(LocalFile& file, const engine::Ref<UserMissionProgressInfo>& info);
LocalFile& operator>>(LocalFile& file, engine::Ref<UserMissionProgressInfo>& info);

struct UserMissionProgressManager : EventRecord<UserMissionProgressManager, Ref<UserMissionProgressInfo>> {
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20160211_1";

    static void setSaveFileName(int32_t eventId);
    static void setSaveFileName(int32_t eventId, int32_t slot);
    static std::string getSaveFileNameByEvent(int32_t eventId);
    static std::string getSaveFileNameByEvent(int32_t eventId, int32_t slot);
    static void SetMissionProgData(int32_t eventId);                     // adds how far the event's open missions are
    static void SetAchiveMission(int32_t missionId, int32_t progStatus); // of a cleared one
    static std::vector<Ref<UserMissionProgressInfo>>& GetMissionProgInfoList() { return list; }
};
}
