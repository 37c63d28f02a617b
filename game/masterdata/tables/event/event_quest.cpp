/*
 * Links quests to events through an index of the rows by quest id. The lookups return rows or,
 * with the event table's help, the campaigns running for a quest at a given time.
 */
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"

namespace game {
REFLECT(EventQuestEntity, eventId, questId, phase, createdAt, updatedAt)
TABLE(EventQuestMaster, "mstEventQuest")

Ref<EventQuestEntity> EventQuestMaster::GetFirstEntityFromQuestId(int32_t questId) const {
    auto& events = byQuest_.of(*this, questId);
    return events.empty() ? nullptr : events[0];
}

Ref<EventQuestEntity> EventQuestMaster::getData(int32_t questId, int32_t eventType) const {
    for (auto row : byQuest_.of(*this, questId)) {
        auto event = table<EventMaster>().getEntityFromId(row->eventId);
        // Type 0 takes the first row even if its event is not in the event table; other types need
        // the event to exist and match.
        if (eventType == 0 || (event && event->type == eventType)) return row;
    }
    return {};
}

List<Ref<EventEntity>> EventQuestMaster::GetEnabledEventCampaignForQuest(int32_t questId, int32_t phase,
                                                                         int64_t checkTime) const {
    List<int32_t> events;
    for (auto row : byQuest_.of(*this, 0)) { // for all quests
        if (row->phase == 0) events.add(row->eventId);
    }
    // Rows of quest 0 are already in, so looking up 0 again would list their events twice.
    if (questId) {
        for (auto row : byQuest_.of(*this, questId)) {
            if (row->phase == 0 || row->phase == phase) events.add(row->eventId);
        }
    }
    auto campaign = int32_t(GameEventType::TYPE::QUEST_CAMPAIGN);
    return table<EventMaster>().GetEnabledEntityListFromIds(campaign, events, checkTime);
}
}
