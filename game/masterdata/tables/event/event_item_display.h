#pragma once
// Which items and points of an event the screens show, in groups.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventItemDisplayEntity : DataEntityBase {
    enum class ScreenFlag : int32_t {
        TERMINAL_MAP_REWARD = 2, // stands for the last three
        SHOP = 4,
        EVENT_SHOP = 8,
        TERMINAL = 16,
        EVENT_MAP = 32,
        EVENT_REWARD = 64
    };
    enum class DisplayPoinstType : int32_t { ITEM = 1, EVENT_POINT, RAID, MISSION };
    int32_t id = 0, eventId = 0, screenFlag = 0, pointType = 0, targetId = 0, groupIndex = 0, priority = 0;
    List<int32_t> conditionDetailIds;   // all must hold
    int64_t openedAt = 0, closedAt = 0; // the end no longer belongs to it

    Key getPrimarykey() const override { return key(id, eventId); }
    bool HasScreenFlag(ScreenFlag flag) const;
    bool IsEnable() const;
    REFLECTED(EventItemDisplayEntity)
};

// The highest priority first. `isTerminalTop`: the hub's first view, which shows what every event has for it.
class EventItemDisplayMaster : public MasterTable<EventItemDisplayEntity> {
public:
    using Rows = std::vector<Ref<EventItemDisplayEntity>>;
    using Screen = EventItemDisplayEntity::ScreenFlag;
    Rows GetListByEventIdAndScreenFlag(int32_t eventId, Screen screenFlag, bool isTerminalTop) const;
    std::vector<Rows> GetGroupItemLists(int32_t eventId, Screen screenFlag, bool isTerminalTop) const;
};

struct EventItemDisplayGroupEntity : DataEntityBase {
    int32_t eventId = 0, groupIndex = 0, titleImageId = 0, priority = 0;
    Key getPrimarykey() const override { return key(eventId, groupIndex); }
    REFLECTED(EventItemDisplayGroupEntity)
};
class EventItemDisplayGroupMaster : public MasterTable<EventItemDisplayGroupEntity> {};

struct EventItemDisplayReleaseEntity : DataEntityBase {
    int32_t id = 0;
    int32_t condType = 0; // a CondType::Kind
    int32_t targetId = 0;
    Key getPrimarykey() const override { return key(id); }
    bool IsCondEnable() const;
    REFLECTED(EventItemDisplayReleaseEntity)
};
class EventItemDisplayReleaseMaster : public MasterTable<EventItemDisplayReleaseEntity> {};
}
