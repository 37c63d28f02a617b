#pragma once
// What an event adds to the screens: pictures and templates over the map, at its places and beside the rewards.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
// Rows with one id are variants of one element; the highest released priority shows.
struct EventUiEntity : DataEntityBase {
    enum class ObjectType : int32_t { NONE = 1, IMAGE, OBJECT_TEMPLATE };
    enum class DispAreaType : int32_t { MAP = 1, EVENT_REWARD = 2, VORSA_GATE = 4, SPOT = 8 };
    static constexpr float EVNET_UI_POSITION_MAGNIFICATION = 0.01f; // from x and y to the element's place, y downwards

    int32_t id = 0, priority = 0, eventId = 0;
    int32_t warId = 0, mapId = 0; // for elements on the map alone
    List<int32_t> spotIds;        // empty: every place
    int32_t objectType = 1;
    int32_t objectId = 0; // a picture or a template
    int32_t eventUiValueId = 0, x = 0, y = 0;
    int32_t dispAreaFlag = 1;

    Key getPrimarykey() const override { return key(id, priority); }
    ObjectType GetObjectType() const { return ObjectType(objectType); }
    int32_t GetEventId() const { return eventId; }
    int32_t GetWarId() const { return warId; }
    int32_t GetMapId() const { return mapId; }
    bool IsDispArea(DispAreaType type) const { return hasFlag(dispAreaFlag, type); }
    bool IsDispEventUIForSpot(int32_t spotId) const;
    REFLECTED(EventUiEntity)
};
class EventUiMaster : public MasterTable<EventUiEntity> {
public:
    using Rows = std::vector<Ref<EventUiEntity>>;
    Rows getList(int32_t eventId, int32_t warId, int32_t mapId) const;     // all variants
    Rows getDispList(int32_t eventId, int32_t warId, int32_t mapId) const; // those that show
    bool IsDispEventUIForSpot(int32_t eventId, int32_t warId, int32_t mapId, int32_t spotId) const;
    Ref<EventUiEntity> getEntityFromEventId(int32_t eventId) const; // the first one
};

struct EventUiReleaseEntity : DataEntityBase {
    int32_t eventUiId = 0, priority = 0, idx = 0, condGroup = 0;
    int32_t condType = 0; // a CondType::Kind
    int32_t condTargetId = 0, condNum = 0;
    Key getPrimarykey() const override { return key(eventUiId, priority, idx); }
    REFLECTED(EventUiReleaseEntity)
};
class EventUiReleaseMaster : public MasterTable<EventUiReleaseEntity> {
public:
    bool IsOpen(const Ref<EventUiEntity>& eventUIEntity) const;
};

// The numbers that an element shows.
struct EventUiValueEntity : DataEntityBase {
    enum class ValueType : int32_t { NONE, ITEM, EVENT_POINT, EVENT_TOWER, VALUE_LONG, BATTLE_LINE };
    int32_t id = 0; // the element's object
    int32_t type = 0;
    std::string value;
    int32_t priority = 0;
    Key getPrimarykey() const override { return key(id, type, value); }
    REFLECTED(EventUiValueEntity)
};
class EventUiValueMaster : public MasterTable<EventUiValueEntity> {
public:
    std::vector<Ref<EventUiValueEntity>> getList(int32_t objectId) const;
};
}
