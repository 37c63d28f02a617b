#pragma once
// What changes on a map under a condition, and the buttons that lead to other maps. Of the rows in force the highest
// priority counts, of equal ones the last.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct MapCondEntity : DataEntityBase {
    enum class ChangeType : int32_t {
        BUTTON_DISPLAY = 1,
        CHANGE_MAP_IMAGE,
        CHANGE_BGM,
        HEADER_IMAGE,
        ON_MAP_CAMERA_OFFSET_X,
        ON_MAP_CAMERA_OFFSET_Y
    };
    int32_t id = 0, mapId = 0, priority = 0;
    int32_t changeType = 0;
    int32_t targetId = 0; // what applies: a button, a picture, a music, an offset
    int32_t condType = 0; // a CondType::Kind
    int32_t condTargetId = 0, condNum = 0;

    Key getPrimarykey() const override { return key(id, mapId); }
    int32_t GetCondType() const { return condType; }
    bool IsOpen() const;
    bool IsCondAboutQuestClear(int32_t questId, int32_t phase) const;
    REFLECTED(MapCondEntity)
};

// `beforeQuest` and `qPhase`: the quest just cleared, whose changes don't show yet; 0 for none.
class MapCondMaster : public MasterTable<MapCondEntity> {
public:
    using Type = MapCondEntity::ChangeType;
    int32_t GetPrioredID(Type type, int32_t mapId, int32_t defVal, int32_t beforeQuest, int32_t qPhase) const;
    bool TryGetOnMapCameraOffset(int32_t mapId, float& x, float& y, int32_t beforeQuest, int32_t qPhase) const;
    List<int32_t> GetAvailableButtons(int32_t mapId) const;

private:
    const MapCondEntity* chosen(Type type, int32_t mapId, int32_t beforeQuest, int32_t qPhase) const;
    const RowIndex<MapCondEntity>::Rows& of(int32_t mapId, Type type) const {
        return byMap_.of(*this, pairKey(mapId, int32_t(type)));
    }
    RowIndex<MapCondEntity> byMap_{[](auto& row) { return pairKey(row.mapId, row.changeType); }};
};

struct MapButtonEntity : DataEntityBase {
    int32_t id = 0, priority = 0, targetMapId = 0, imageId = 0;
    Key getPrimarykey() const override { return key(id, priority, targetMapId); }
    REFLECTED(MapButtonEntity)
};
class MapButtonMaster : public MasterTable<MapButtonEntity> {
public:
    List<Ref<MapButtonEntity>> GetOpenedButtons(int32_t mapId) const; // the lowest priority first
};
}
