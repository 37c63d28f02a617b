/*
 * Finds the buff that a player's points in an event have unlocked for a function, by sorting the
 * event's buffs by threshold and searching from the top.
 */
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_event.h"

namespace game {
REFLECT(EventPointBuffEntity, id, eventId, groupId, eventPoint, name, detail, imageId, bgImageId, value, funcIds)
TABLE(EventPointBuffMaster, "mstEventPointBuff")

EventPointBuffMaster::Rows EventPointBuffMaster::getEntityList(int32_t eventId) const {
    Rows found;
    found.own();
    for (auto& row : rows())
        if (row.eventId == eventId) found.add(&row);
    return found;
}

EventPointBuffMaster::Rows EventPointBuffMaster::GetAllEventBuff(int32_t eventId) const {
    auto found = getEntityList(eventId);
    std::ranges::stable_sort(found.items(), {}, [](auto& row) { return row->eventPoint; });
    return found;
}

Ref<EventPointBuffEntity> EventPointBuffMaster::GetEnableEntity(int32_t eventId, int32_t funcId) const {
    auto buffs = GetAllEventBuff(eventId);
    if (buffs.isEmpty()) return {};
    auto points = table<UserEventPointMaster>().GetEventPointTotal(userId(), eventId);
    // Going down from the highest threshold makes the first match the strongest: with thresholds
    // 100, 200 and 300 and 250 points, the one at 200 is tried first. Since the sort is stable,
    // the later row wins among equal thresholds.
    for (size_t i = buffs.size(); i-- > 0;)
        if (buffs[i]->IsEnable(points) && buffs[i]->funcIds &&
            std::ranges::find(buffs[i]->funcIds, funcId) != buffs[i]->funcIds.end())
            return buffs[i];
    return {};
}
}
