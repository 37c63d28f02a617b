#pragma once
// Events that go through states, such as day and night, and the quests that belong to each. The server keeps which one
// the player is in.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventStatusEntity : DataEntityBase {
    enum class EventTimeStatusKind : int32_t { IS_SCENARIO, IS_NIGHT, DAY_1, DAY_2, DAY_3, DAY_4, DAY_5, DAY_6, DAY_7 };
    enum class EventTimeStatus : int32_t { // the bit of each
        IS_SCENARIO = 1,
        IS_NIGHT = 2,
        DAY_1 = 4,
        DAY_2 = 8,
        DAY_3 = 16,
        DAY_4 = 32,
        DAY_5 = 64,
        DAY_6 = 128,
        DAY_7 = 256
    };
    int32_t eventId = 0, statusId = 0, status = 0;
    Key getPrimarykey() const override { return key(eventId, statusId); }
    bool HasFlag(int32_t anyOf) const { return status & anyOf; }
    bool IsScenario() const { return hasFlag(status, EventTimeStatus::IS_SCENARIO); }
    bool IsNight() const { return hasFlag(status, EventTimeStatus::IS_NIGHT); }
    int32_t GetDay() const; // 1 to 7; 0: none
    REFLECTED(EventStatusEntity)
};
class EventStatusMaster : public MasterTable<EventStatusEntity> {
public:
    Ref<EventStatusEntity> getNowEntity(int32_t eventId) const; // the player's
};

struct EventStatusQuestEntity : DataEntityBase {
    int32_t eventId = 0, statusId = 0, priority = 0, questId = 0;
    Value script;
    Key getPrimarykey() const override { return key(eventId, statusId, priority, questId); }
    int32_t getPriority() const; // can be another one until the quest is cleared
    REFLECTED(EventStatusQuestEntity)
};
class EventStatusQuestMaster : public MasterTable<EventStatusQuestEntity> {
public:
    using Rows = std::vector<Ref<EventStatusQuestEntity>>;
    Rows getEntityFromId(int32_t eventId, int32_t statusId) const;               // the highest priority first
    List<int32_t> getMismatchQuestList(int32_t eventId, int32_t statusId) const; // quests of other states
};
}
