/*
 * Declares the rows and tables for event towers, their floor rewards and the rewards of conquered
 * quests. Each row type builds its key from several ids, beginning with the event, and each table
 * adds lookups that gather the rows of one event.
 */
#pragma once
// Towers that the player climbs in an event, and what conquered quests bring.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventTowerEntity : DataEntityBase {
    enum class EventTowerFlag : int32_t { HIDDEN_CLEAR_TOWER = 1 };
    int32_t eventId = 0, towerId = 0;
    std::string name;
    int32_t topFloor = 0;
    std::string floorLabel;
    int32_t openEffectId = 0, flag = 0;
    Key getPrimarykey() const override { return key(eventId, towerId); }
    // Tests a single named bit of flag, so callers need not handle the raw number.
    bool HasFlag(EventTowerFlag bit) const { return hasFlag(flag, bit); }
    REFLECTED(EventTowerEntity)
};
class EventTowerMaster : public MasterTable<EventTowerEntity> {
public:
    std::vector<Ref<EventTowerEntity>> GetDatas(int32_t eventId) const; // by tower
};

struct EventTowerRewardEntity : DataEntityBase {
    int32_t eventId = 0, towerId = 0, floor = 0, giftId = 0, iconId = 0, presentMessageId = 0;
    std::string boardMessage;
    int32_t boardImageId = 0;
    // The floor is part of the key, so a tower has one reward row for each rewarded floor.
    Key getPrimarykey() const override { return key(eventId, towerId, floor); }
    REFLECTED(EventTowerRewardEntity)
};
class EventTowerRewardMaster : public MasterTable<EventTowerRewardEntity> {
public:
    using Rows = std::vector<Ref<EventTowerRewardEntity>>;
    Rows GetTowerRewardEntityList(int32_t eventId, int32_t towerId) const; // these two by floor
    Rows GetTowerRewardAllEntityList(int32_t eventId) const;
};

struct EventConquestRewardEntity : DataEntityBase {
    enum class GiftType : int32_t { NONE = 1, ITEM };
    // objectType starts as 1, which is GiftType::NONE; 0 is not a value of that enum.
    int32_t eventId = 0, questId = 0, objectType = 1, objectId = 0, objectNum = 0;
    // Type and object are in the key, so one quest can bring several rewards, but objectNum alone
    // does not tell two rows apart.
    Key getPrimarykey() const override { return key(eventId, questId, objectType, objectId); }
    int32_t GetEventId() const { return eventId; }
    REFLECTED(EventConquestRewardEntity)
};
class EventConquestRewardMaster : public MasterTable<EventConquestRewardEntity> {
public:
    std::vector<Ref<EventConquestRewardEntity>> getList(int32_t eventId) const;
};
}
