/*
 * Notices at login when an event has started anew under a known id, and clears what the device
 * stored for its earlier run. Each open event is compared with the remembered start time, which is
 * then updated.
 */
#include "game/userdata/event_begins.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/map/war.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_mission_records.h"
#include <algorithm>

namespace game {
LocalFile& operator<<(LocalFile& file, const EventBegin& begin) { return file << begin.eventId << begin.startedAt; }
LocalFile& operator>>(LocalFile& file, EventBegin& begin) { return file >> begin.eventId >> begin.startedAt; }

static void forget(int32_t eventId) {
    EventRewardSaveData::DeleteContinueData(eventId);
    local_record::remove(UserMissionNewManager::getSaveFileNameByEvent(eventId));
    local_record::remove(UserMissionProgressManager::getSaveFileNameByEvent(eventId));
    // An event need not have a war; 0 is passed on then.
    auto war = table<WarMaster>().getByEventId(eventId);
    TerminalPramsManager::ForgetEvent(eventId, war ? war->id : 0);
}
void EventBegins::LoginProcess() {
    for (auto& event : table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::EVENT_QUEST), true)) {
        auto known = std::ranges::find(list, event->id, &EventBegin::eventId);
        // Events that are no longer open stay in the list, so their old start is still there to
        // compare when they return.
        if (known != list.end() && known->startedAt == event->startedAt) continue;
        if (known != list.end()) {
            // Only a changed start clears data; an event seen for the first time is just added.
            forget(event->id);
            known->startedAt = event->startedAt;
        } else {
            list.push_back({event->id, event->startedAt});
        }
        isModfiy = true;
    }
    WriteData();
}
}
