#pragma once
// The quests that an event is about. Quest 0 with phase 0 stands for all quests, phase 0 for all phases.
#include "game/masterdata/row_index.h"

namespace game {
struct EventEntity;

struct EventQuestEntity : DataEntityBase {
    int32_t eventId = 0, questId = 0, phase = 0;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(eventId, questId, phase); }
    int32_t getEventId() const { return eventId; }
    REFLECTED(EventQuestEntity)
};

class EventQuestMaster : public MasterTable<EventQuestEntity> {
public:
    Ref<EventQuestEntity> GetFirstEntityFromQuestId(int32_t questId) const;
    Ref<EventQuestEntity> getData_KLX(int32_t questId) const { return GetFirstEntityFromQuestId(questId); }
    Ref<EventQuestEntity> getData(int32_t questId, int32_t eventType) const; // of any event for 0
    List<Ref<EventEntity>> GetEnabledEventCampaignForQuest(int32_t questId, int32_t phase, int64_t checkTime) const;
    uint32_t WaitCount() const override { return 10000; }

private:
    RowIndex<EventQuestEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
};
}
