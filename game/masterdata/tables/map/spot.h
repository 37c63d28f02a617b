#pragma once
// The places of a map, and what a place looks like now.
//
// A place shows when both display conditions hold; it is grey while its activity condition doesn't. Such conditions are
// of their own kinds, because the map shows itself as it was until the actions after a battle have played.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct SpotEntity : DataEntityBase {
    enum class enSpotCondType : int32_t {
        NONE = 1,
        QUEST_CLEAR,
        NOT_QUEST_CLEAR,
        INVALID,
        MISSION_ACHIEVE,
        QUEST_RELEASED,
        NOT_QUEST_GROUP_CLEAR,
        QUEST_GROUP_CLEAR,
        ITEM_GET,
        QUEST_CLEAR_RAW,
        QUEST_GROUP_CLEAR_RAW,
        EVENT_GROUP_POINT_RATIO_IN_TERM,
        EVENT_RACE_SCRIPT_PLAYED,
        QUEST_CLEAR_PHASE,
        NOT_QUEST_CLEAR_PHASE,
        NOT_MISSION_ACHIEVE,
        QUEST_AVAILABLE,
        EVENT_GROUP_POINT,
        EVENT_GROUP_POINT_BELOW,
        EVENT_TOTAL_POINT,
        EVENT_TOTAL_POINT_BELOW,
        EVENT_VALUE,
        EVENT_VALUE_BELOW,
        EVENT_FLAG,
        EVENT_STATUS,
        NOT_EVENT_STATUS,
        MISSION_CLEAR,
        NOT_MISSION_CLEAR,
        MISSION_CLEAR_ONLY,
        MULTIPLE_DATE,
        COMMON_RELEASE
    };
    enum class FlagKind : int32_t {
        NONE,
        NOT_DISPLAY,
        MOVE_SPOT,
        HIDE_NAME,
        INACTIVE_DISPLAY_NAME,
        SORTED_BY_RELEASE_QUEST,
        FOLDER_SPOT_HIDDEN
    };
    enum class Flag : int32_t { // the bit of each
        NONE = 1,
        NOT_DISPLAY = 2,
        MOVE_SPOT = 4,
        HIDE_NAME = 8,
        INACTIVE_DISPLAY_NAME = 16,
        SORTED_BY_RELEASE_QUEST = 32,
        FOLDER_SPOT_HIDDEN = 64
    };
    int32_t id = 0, warId = 0, mapId = 0;
    std::string name;
    int32_t imageId = 0, x = 0, y = 0;
    int32_t imageOfsX = 0, imageOfsY = 0, nameOfsX = 0, nameOfsY = 0;
    int32_t questOfsX = 0, questOfsY = 0, nextOfsX = 0, nextOfsY = 0;
    int32_t dispCondType1 = 0, dispTargetId1 = 0, dispTargetValue1 = 0;
    int32_t dispCondType2 = 0, dispTargetId2 = 0, dispTargetValue2 = 0;
    int32_t activeCondType = 0, activeTargetId = 0, activeTargetValue = 0;
    List<int32_t> joinSpotIds; // places whose quests it also lists
    int32_t flag = 0;
    std::string closedMessage; // for a tap while it is grey

    Key getPrimarykey() const override { return key(id); }
    int32_t getSpotId() const { return id; }
    int32_t getMapId() const { return mapId; }
    int32_t getDispCondType2() const { return dispCondType2; }
    int32_t getDispTargetId2() const { return dispTargetId2; }
    int32_t getDispTargetValue2() const { return dispTargetValue2; }
    int32_t getActiveCondType() const { return activeCondType; }
    int32_t getActiveTargetId() const { return activeTargetId; }
    int32_t getActiveTargetValue() const { return activeTargetValue; }
    bool HasFlag(int32_t anyOf) const;
    bool HasFlag(Flag bit) const { return HasFlag(int32_t(bit)); }
    bool IsHiddenInFolder() const { return HasFlag(Flag::FOLDER_SPOT_HIDDEN); }
    bool isInJoinSpot(int32_t spotId) const;
    int32_t GetPrioredImgId() const;
    REFLECTED(SpotEntity)
};
class SpotMaster : public MasterTable<SpotEntity> {
public:
    const RowIndex<SpotEntity>::Rows& getList(int32_t mapId) const { return byMap_.of(*this, mapId); }

private:
    RowIndex<SpotEntity> byMap_{[](auto& row) -> int64_t { return row.mapId; }};
};

// What replaces a place's values under a condition: of the rows in force the highest priority, of equal ones the last.
struct SpotAddEntity : DataEntityBase {
    enum class SpotOverwriteType : int32_t {
        NONE,
        FLAG,
        PATH_POINT_RATIO,       // how much of a race's path is filled, in thousandths
        PATH_POINT_RATIO_LIMIT, // the most that the race's progress fills
        NAME_PANEL_OFFSET_X,
        NAME_PANEL_OFFSET_Y
    };
    int32_t spotId = 0, priority = 0, overrideType = 0, targetId = 0, condType = 0, condTargetId = 0, condNum = 0;
    Key getPrimarykey() const override { return key(spotId, priority, overrideType); }
    int32_t GetCondType() const { return condType; }
    REFLECTED(SpotAddEntity)
};
class SpotAddMaster : public MasterTable<SpotAddEntity> {
public:
    using Type = SpotAddEntity::SpotOverwriteType;
    bool HasPrioredData(Type type, int32_t spotId, int32_t& data) const; // -1 without any
    int32_t GetPrioredID(Type type, int32_t spotId, int32_t defVal) const;
    void OverwriteNamePanelOffset(int32_t spotId, int32_t& ofsX, int32_t& ofsY) const;

private:
    RowIndex<SpotAddEntity> bySpot_{[](auto& row) { return pairKey(row.spotId, row.overrideType); }};
};

struct SpotImageEntity : DataEntityBase {
    int32_t spotId = 0, priority = 0, imageId = 0, dispCondType = 0, dispTargetId = 0, dispTargetValue = 0;
    Key getPrimarykey() const override { return key(spotId, priority); }
    REFLECTED(SpotImageEntity)
};
class SpotImageMaster : public MasterTable<SpotImageEntity> {
public:
    std::vector<Ref<SpotImageEntity>> GetImageList(int32_t spotId) const; // the highest priority first

private:
    RowIndex<SpotImageEntity> bySpot_{[](auto& row) -> int64_t { return row.spotId; }};
};

// The way that a race takes from a place on.
struct SpotPathEntity : DataEntityBase {
    enum class ValueType : int32_t { NONE, EVENT_RACE };
    int32_t spotId = 0, pathId = 0, valueType = 0;
    int32_t targetId = 0;    // the race's event and term in one number
    int32_t targetValue = 0; // the race's group
    int64_t distance = 0;
    Key getPrimarykey() const override { return key(spotId); }
    REFLECTED(SpotPathEntity)
};
class SpotPathMaster : public MasterTable<SpotPathEntity> {
public:
    static constexpr int32_t CreateTargetId(int32_t eventId, int32_t termId) { return eventId * 100 + termId; }
    Ref<SpotPathEntity> GetSpotPathEntity(int32_t eventId, int32_t termId, int32_t groupId) const;
    int32_t GetRaceSpotId(int32_t eventId, int32_t termId, int32_t groupId) const; // 0: none
};

// A line between two places; it shows and turns grey like they do.
struct SpotRoadEntity : DataEntityBase {
    int32_t id = 0, mapId = 0, srcSpotId = 0, dstSpotId = 0, type = 0, imageId = 0;
    int32_t dispCondType = 0, dispTargetId = 0, dispTargetValue = 0;
    int32_t dispCondType2 = 0, dispTargetId2 = 0, dispTargetValue2 = 0;
    int32_t activeCondType = 0, activeTargetId = 0, activeTargetValue = 0;

    Key getPrimarykey() const override { return key(id); }
    int32_t getMapId() const { return mapId; }
    int32_t getType() const { return type; }
    int32_t getDispCondType2() const { return dispCondType2; }
    int32_t getDispTargetId2() const { return dispTargetId2; }
    int32_t getDispTargetValue2() const { return dispTargetValue2; }
    int32_t getActiveCondType() const { return activeCondType; }
    int32_t getActiveTargetId() const { return activeTargetId; }
    int32_t getActiveTargetValue() const { return activeTargetValue; }
    REFLECTED(SpotRoadEntity)
};
class SpotRoadMaster : public MasterTable<SpotRoadEntity> {
public:
    const RowIndex<SpotRoadEntity>::Rows& getList(int32_t mapId) const { return byMap_.of(*this, mapId); }

private:
    RowIndex<SpotRoadEntity> byMap_{[](auto& row) -> int64_t { return row.mapId; }};
};
}
