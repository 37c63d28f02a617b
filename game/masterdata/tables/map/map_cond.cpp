/*
 * Decides which conditional change applies to a map and which buttons it shows. Lookups go through
 * an index keyed by map and change type, and chosen() then picks one open row by priority. Buttons
 * take another path, since several can show at once: rows compete per button, and the surviving
 * ids are then matched with the button table.
 */
#include "game/masterdata/tables/map/map_cond.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(MapCondEntity, id, mapId, priority, changeType, targetId, condType, condTargetId, condNum)
TABLE(MapCondMaster, "mstMapCond")
REFLECT(MapButtonEntity, id, priority, targetMapId, imageId)
TABLE(MapButtonMaster, "mstMapButton")

bool MapCondEntity::IsOpen() const { return CondType::IsOpen(condType, condTargetId, condNum); }

bool MapCondEntity::IsCondAboutQuestClear(int32_t questId, int32_t phase) const {
    // Without the test for 0, a row whose condition has no target would match "no quest just
    // cleared" and could be held back.
    if (questId == 0 || questId != condTargetId) return false;
    switch (CondType::Kind(condType)) {
    case CondType::Kind::QUEST_CLEAR:
    case CondType::Kind::QUEST_CLEAR_RAW: return true;
    // The phase must be the very one: a row for phase 2 of quest 8 is held back after (8, 2), but
    // not after (8, 1).
    case CondType::Kind::QUEST_CLEAR_PHASE: return phase == condNum;
    default: return false;
    }
}

const MapCondEntity* MapCondMaster::chosen(Type type, int32_t mapId, int32_t beforeQuest, int32_t qPhase) const {
    const MapCondEntity* best = nullptr;
    for (auto row : of(mapId, type)) {
        // Starting from -1 lets a row of priority 0 win when there is no other.
        bool isHigher = row->priority >= (best ? best->priority : -1);
        // A closed row never becomes the best, so it blocks nothing below it. With priorities 1,
        // 3, 2 and the 3 closed, 1 is taken first, 3 is passed over and 2 wins.
        if (isHigher && !row->IsCondAboutQuestClear(beforeQuest, qPhase) && row->IsOpen()) best = row;
    }
    return best;
}

int32_t MapCondMaster::GetPrioredID(Type type, int32_t mapId, int32_t defVal, int32_t beforeQuest,
                                    int32_t qPhase) const {
    auto row = chosen(type, mapId, beforeQuest, qPhase);
    return row ? row->targetId : defVal;
}

bool MapCondMaster::TryGetOnMapCameraOffset(int32_t mapId, float& x, float& y, int32_t beforeQuest,
                                            int32_t qPhase) const {
    auto rowX = chosen(Type::ON_MAP_CAMERA_OFFSET_X, mapId, beforeQuest, qPhase);
    auto rowY = chosen(Type::ON_MAP_CAMERA_OFFSET_Y, mapId, beforeQuest, qPhase);
    // Both rows are needed before either output is written, so on false the caller's values stay
    // as they were.
    if (!rowX || !rowY) return false;
    x = float(rowX->targetId);
    y = float(rowY->targetId);
    return true;
}

List<int32_t> MapCondMaster::GetAvailableButtons(int32_t mapId) const {
    std::vector<std::pair<int32_t, int32_t>> shown; // buttons with the priority that showed them
    for (auto row : of(mapId, Type::BUTTON_DISPLAY)) {
        auto before = std::ranges::find(shown, row->targetId, &std::pair<int32_t, int32_t>::first);
        if (before != shown.end()) {
            // Only a strictly lower priority is skipped; at equal priority the later row decides.
            if (row->priority < before->second) continue;
            shown.erase(before); // a row whose condition fails hides the button
        }
        if (row->IsOpen()) shown.emplace_back(row->targetId, row->priority);
    }
    List<int32_t> buttons;
    buttons.own();
    for (auto& [button, priority] : shown) buttons.add(button);
    return buttons;
}

List<Ref<MapButtonEntity>> MapButtonMaster::GetOpenedButtons(int32_t mapId) const {
    auto available = table<MapCondMaster>().GetAvailableButtons(mapId);
    List<Ref<MapButtonEntity>> buttons;
    for (auto& row : rows()) {
        // The erase uses the id up, so of several button rows with the same id only the first in
        // table order is taken.
        if (std::erase(available.own(), row.id)) buttons.own().push_back(&row);
    }
    std::ranges::stable_sort(buttons.own(), {}, [](auto& row) { return row->priority; });
    return buttons;
}
}
