/*
 * Lets an event's filter open and close with quests, by handing both quest ids to CondType.
 */
#include "game/masterdata/tables/event/event_filter.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventFilterEntity, eventId, openQuestId, closeQuestId, buttonText, flag)
TABLE(EventFilterMaster, "mstEventFilter")

bool EventFilterEntity::IsOpen() const { return CondType::IsQuestEnable(openQuestId, closeQuestId); }
}
