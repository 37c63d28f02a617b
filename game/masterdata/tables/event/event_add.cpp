/*
 * Finds the row that replaces part of an event's look or name, in one pass over the table.
 */
#include "game/masterdata/tables/event/event_add.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventAddEntity, eventId, overwriteType, priority, overwriteId, overwriteText, condType, targetId, startedAt,
        endedAt)
TABLE(EventAddMaster, "mstEventAdd")

Ref<EventAddEntity> EventAddMaster::getOverwriteEventAddEntity(int32_t eventId, int32_t overwriteType) const {
    EventAddEntity* best = nullptr;
    // The condition stands last, so it is asked only of a row that would win; on equal priority
    // the earlier row stays.
    for (auto& row : rows())
        if (row.eventId == eventId && row.overwriteType == overwriteType && (!best || row.priority > best->priority) &&
            CondType::IsOpen(row.condType, row.targetId, 0))
            best = &row;
    return best;
}
}
