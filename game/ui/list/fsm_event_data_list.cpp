/*
 * Splits a line of text into events with captions on waking, and sends a chosen event to the state
 * machine.
 */
#include "game/ui/list/fsm_event_data_list.h"
#include "engine/scene/graph.h"
#include <sstream>

namespace game {
FIELDS(FsmEventDataList, targetFSM, events)
CALLABLE(FsmEventDataList, SendEvent)

void FsmEventDataList::wake() {
    // Entries that already exist take precedence over the text.
    if (events.empty() || !eventDataList.empty()) return;
    std::istringstream all(events);
    for (std::string entry; std::getline(all, entry, ',');) {
        std::istringstream words(entry);
        FsmEventData data;
        // " OTHER_EVENT another caption" gives "OTHER_EVENT" and "another caption". A caption
        // cannot contain a comma.
        words >> data.eventData >> std::ws;
        std::getline(words, data.title);
        eventDataList.push_back(std::move(data));
    }
}
void FsmEventDataList::SendEvent(int32_t index) {
    // An index out of range throws, even without a target.
    auto& event = GetEventData(index);
    if (targetFSM) targetFSM->send(event);
}
}
