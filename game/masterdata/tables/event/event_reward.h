#pragma once
// What points in an event bring: gifts, sets of them, and things with a name of their own.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct GiftEntity;

struct EventRewardSetEntity : DataEntityBase {
    enum class RewardSetType : int32_t { BOX_GACHA = 1, EVENT_POINT, EVENT_MISSION };
    int32_t rewardSetType = 0, eventId = 0, id = 0; // what the last two name depends on the kind
    int32_t iconId = 0;
    std::string name, detail;
    int32_t bgImageId = 0;
    Key getPrimarykey() const override { return key(rewardSetType, eventId, id); }
    REFLECTED(EventRewardSetEntity)
};
class EventRewardSetMaster : public MasterTable<EventRewardSetEntity> {};

struct EventRewardExtraEntity : DataEntityBase { // describes the rewards at a point
    int32_t eventId = 0;
    int64_t point = 0;
    int32_t iconId = 0;
    std::string name, detail;
    Key getPrimarykey() const override { return key(eventId, point); }
    REFLECTED(EventRewardExtraEntity)
};
class EventRewardExtraMaster : public MasterTable<EventRewardExtraEntity> {};

struct EventRewardEntity : DataEntityBase {
    enum class Type : int32_t { GIFT = 1, EXTRA, SET };
    int32_t eventId = 0, slot = 0, groupId = 0;
    int64_t point = 0;
    int32_t type = 0;
    int32_t giftId = 0; // or the set's id
    int32_t presentMessageId = 0, bgImageId = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(eventId, slot, groupId, point); }
    Ref<GiftEntity> getGiftData() const;
    Ref<EventRewardExtraEntity> getSetRewardData() const;
    Ref<EventRewardSetEntity> getRewardSetData() const;
    void GetInfo(std::string& nameText, std::string& countText) const;
    bool isQp() const;
    REFLECTED(EventRewardEntity)
};

// By points. The next reward is the first that the points don't reach yet.
class EventRewardMaster : public MasterTable<EventRewardEntity> {
public:
    using Rows = std::vector<Ref<EventRewardEntity>>;
    Rows GetEventRewardEntitiyList(int32_t eventId) const;
    Rows GetEventRewardEntitiyList(int32_t eventId, int32_t groupId) const;
    Ref<EventRewardEntity> GetNextEventRewardEntity(int32_t eventId, int64_t eventPoint) const;
    Ref<EventRewardEntity> GetNextEventRewardEntity(int32_t eventId, int32_t groupId, int64_t eventPoint) const;
};

struct EventRewardBgEntity : DataEntityBase {
    int32_t eventId = 0, slot = 0, priority = 0, commonReleaseId = 0, bgId = 0;
    Key getPrimarykey() const override { return key(eventId, slot, priority); }
    REFLECTED(EventRewardBgEntity)
};
class EventRewardBgMaster : public MasterTable<EventRewardBgEntity> {
public:
    int32_t GetEventRewardBgId(int32_t eventId, int32_t slot) const; // of the released ones; 0: none
};
}
