#include "game/masterdata/tables/event/event_ui.h"
#include "game/common/helpers/condition_groups.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventUiEntity, id, priority, eventId, warId, mapId, spotIds, objectType, objectId, eventUiValueId, x, y,
        dispAreaFlag)
TABLE(EventUiMaster, "mstEventUi")
REFLECT(EventUiReleaseEntity, eventUiId, priority, idx, condGroup, condType, condTargetId, condNum)
TABLE(EventUiReleaseMaster, "mstEventUiRelease")
REFLECT(EventUiValueEntity, id, type, value, priority)
TABLE(EventUiValueMaster, "mstEventUiValue")

bool EventUiEntity::IsDispEventUIForSpot(int32_t spotId) const {
    if (!IsDispArea(DispAreaType::SPOT) || ObjectType::NONE == objectType || spotId <= 0 || !spotIds) return false;
    return spotIds.isEmpty() || std::ranges::find(spotIds, spotId) != spotIds.end();
}

EventUiMaster::Rows EventUiMaster::getList(int32_t eventId, int32_t warId, int32_t mapId) const {
    Rows variants;
    for (auto& row : rows()) {
        bool isOnMapAlone = row.dispAreaFlag <= int32_t(EventUiEntity::DispAreaType::MAP);
        bool isHere = !isOnMapAlone || (row.warId == warId && row.mapId == mapId);
        if (row.eventId == eventId && isHere) variants.push_back(&row);
    }
    return variants;
}

EventUiMaster::Rows EventUiMaster::getDispList(int32_t eventId, int32_t warId, int32_t mapId) const {
    Rows shown;
    for (auto& row : getList(eventId, warId, mapId)) {
        auto chosen = std::ranges::find(shown, row->id, [](auto& other) { return other->id; });
        if (chosen != shown.end() && (*chosen)->priority >= row->priority) continue;
        if (!table<EventUiReleaseMaster>().IsOpen(row)) continue;
        if (chosen == shown.end()) {
            shown.push_back(row);
        } else {
            *chosen = row;
        }
    }
    return shown;
}

bool EventUiMaster::IsDispEventUIForSpot(int32_t eventId, int32_t warId, int32_t mapId, int32_t spotId) const {
    return std::ranges::any_of(getDispList(eventId, warId, mapId),
                               [&](auto& row) { return row->IsDispEventUIForSpot(spotId); });
}

Ref<EventUiEntity> EventUiMaster::getEntityFromEventId(int32_t eventId) const {
    for (auto& row : rows()) {
        if (row.eventId == eventId) return &row;
    }
    return {};
}

bool EventUiReleaseMaster::IsOpen(const Ref<EventUiEntity>& eventUIEntity) const {
    if (!eventUIEntity) return false;
    std::vector<EventUiReleaseEntity*> conditions;
    for (auto& row : rows()) {
        if (row.eventUiId == eventUIEntity->id && row.priority == eventUIEntity->priority) conditions.push_back(&row);
    }
    return holdsAnyGroup(conditions,
                         [](auto& row) { return CondType::IsOpen(row.condType, row.condTargetId, row.condNum); });
}

std::vector<Ref<EventUiValueEntity>> EventUiValueMaster::getList(int32_t objectId) const {
    std::vector<Ref<EventUiValueEntity>> values;
    for (auto& row : rows()) {
        if (row.id == objectId) values.push_back(&row);
    }
    return values;
}
}
