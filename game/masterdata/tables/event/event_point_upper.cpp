/*
 * Works out the limit on a player's points from the steps of an event and group. getPointUpper
 * picks the released step of the highest priority and asks the release table about each candidate,
 * which in turn puts the step's conditions to CondType. The activity table is a plain lookup
 * beside this.
 */
#include "game/masterdata/tables/event/event_point_upper.h"
#include "game/common/helpers/condition_groups.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventPointUpperEntity, version, id, priority, groupId, eventId, value)
TABLE(EventPointUpperMaster, "mstEventPointUpper")
REFLECT(EventPointUpperReleaseEntity, version, eventPointUpperId, priority, idx, condGroup, condType, condTargetId,
        condNum)
TABLE(EventPointUpperReleaseMaster, "mstEventPointUpperRelease")
REFLECT(EventPointActivityEntity, eventId, groupId, objectType, objectId, objectValue, point)
TABLE(EventPointActivityMaster, "mstEventPointActivity")

EventPointUpperMaster::Rows EventPointUpperMaster::GetEntitiesFromEventId(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}
EventPointUpperMaster::Rows EventPointUpperMaster::getList(int32_t eventId, int32_t groupId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId && row.groupId == groupId; });
}

int32_t EventPointUpperMaster::getPointUpper(int32_t eventId, int32_t groupId) const {
    Ref<EventPointUpperEntity> reached;
    bool isAllReleased = true;
    auto steps = getList(eventId, groupId);
    for (auto& step : steps) {
        // Steps may come in any order, so one that can't beat the step already reached is passed
        // over without asking for its conditions.
        if (reached && step->priority <= reached->priority) continue;
        if (table<EventPointUpperReleaseMaster>().IsOpen(step)) {
            reached = step;
        } else {
            isAllReleased = false;
        }
    }
    // The test for steps keeps an event without any from looking unlimited; it gets
    // MAX_EVENT_POINT, as does one whose steps are all still closed.
    if (!steps.empty() && isAllReleased) return 0;
    return reached ? reached->value : ConstantMaster::getValue("MAX_EVENT_POINT");
}

bool EventPointUpperReleaseMaster::IsOpen(const Ref<EventPointUpperEntity>& step) const {
    if (!step) return false;
    // Steps can share an id and differ in priority, so both must match. A step without conditions
    // counts as released.
    auto conditions = selectRows(
        *this, [&](auto& row) { return row.eventPointUpperId == step->id && row.priority == step->priority; });
    return holdsAnyGroup(conditions,
                         [](auto& row) { return CondType::IsOpen(row.condType, row.condTargetId, row.condNum); });
}
std::vector<Ref<EventPointUpperReleaseEntity>>
EventPointUpperReleaseMaster::GetEntitiesFromEventPointUpperId(int32_t eventPointUpperId) const {
    return selectRows(*this, [&](auto& row) { return row.eventPointUpperId == eventPointUpperId; });
}

std::vector<Ref<EventPointActivityEntity>> EventPointActivityMaster::getEntityList(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}
}
