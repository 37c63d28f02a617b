#pragma once
// Functions that grow stronger with the player's points in an event.
#include "game/masterdata/master_table.h"

namespace game {
struct EventPointBuffEntity : DataEntityBase {
    int32_t id = 0, eventId = 0, groupId = 0;
    int32_t eventPoint = 0; // from which on it counts
    std::string name, detail;
    int32_t imageId = 0, bgImageId = 0;
    int32_t value = 0; // added to what the functions do
    List<int32_t> funcIds = orEmpty(List<int32_t>());

    Key getPrimarykey() const override { return key(id); }
    bool IsEnable(int64_t point) const { return point >= eventPoint; }
    REFLECTED(EventPointBuffEntity)
};

class EventPointBuffMaster : public MasterTable<EventPointBuffEntity> {
public:
    using Rows = List<Ref<EventPointBuffEntity>>;
    Rows getEntityList(int32_t eventId) const;
    bool isEventEntityContains(int32_t eventId) const { return !getEntityList(eventId).isEmpty(); }
    Rows GetAllEventBuff(int32_t eventId) const;                                      // by rising points
    Ref<EventPointBuffEntity> GetEnableEntity(int32_t eventId, int32_t funcId) const; // the highest one reached
};
}
