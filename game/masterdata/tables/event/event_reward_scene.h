#pragma once
// The pages of an event's reward screen, when they open and who guides through them.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventRewardSceneEntity : DataEntityBase {
    enum class eventType : int32_t {
        EVENT_ITEM = 1,
        BOX_GACHA,
        EVENT_POINT,
        EVENT_MISSION,
        DAMAGE_POINT,
        RACE_RANKING,
        EVENT_TOWER,
        FATIGUE_RECOVERY,
        EVENT_BOARD_GAME_TOKEN
    };
    enum class Flag : int32_t { NPC_GUIDE = 2, IS_CHANGE_SVT_BY_CHANGED_TAB = 4 };
    int32_t eventId = 0, slot = 0, groupId = 0, type = 0, tabImageId = 0, imageId = 0, bgId = 0;
    int32_t bgmId = 0, afterBgmId = 0; // music until and after the event's quests end
    // One entry for each guide: the servant, how it looks, and how one is drawn at random.
    List<int32_t> guideImageIds, guideLimitCounts, guideFaceIds;
    List<std::string> guideDisplayNames;
    List<int32_t> guideWeights, guideUnselectedMax;
    int64_t flag = 0;

    Key getPrimarykey() const override { return key(eventId, slot); }
    int32_t GetBgmId() const;
    bool IsEventShop() const { return eventType::EVENT_ITEM == type; }
    bool IsBoxGacha() const { return eventType::BOX_GACHA == type; }
    bool IsEventPoint() const { return eventType::EVENT_POINT == type; }
    bool IsEventMission() const { return eventType::EVENT_MISSION == type; }
    bool IsDamagePoint() const { return eventType::DAMAGE_POINT == type; }
    bool IsRanking() const { return eventType::RACE_RANKING == type; }
    bool IsTower() const { return eventType::EVENT_TOWER == type; }
    bool IsFatigueRecovery() const { return eventType::FATIGUE_RECOVERY == type; }
    bool IsBoardGameToken() const { return eventType::EVENT_BOARD_GAME_TOKEN == type; }
    bool HasFlag(int32_t anyOf) const { return flag & anyOf; }
    bool IsNpc() const { return hasFlag(flag, Flag::NPC_GUIDE); }
    REFLECTED(EventRewardSceneEntity)
};
class EventRewardSceneMaster : public MasterTable<EventRewardSceneEntity> {
public:
    using Rows = List<Ref<EventRewardSceneEntity>>;
    using MasterTable::getEntityFromId;
    Rows getEntityFromId(int32_t eventId) const; // these two are absent without any
    Rows getEntityFromIdAndEventType(int32_t eventId, int32_t eventType) const;
};

struct EventRewardSceneReleaseEntity : DataEntityBase {
    int32_t eventId = 0, slot = 0;
    int32_t condType = 0; // 1: a quest's phase must be cleared
    int32_t condTargetId = 0, condNum = 0, tabImageId = 0;
    std::string closedMessage;
    Key getPrimarykey() const override { return key(eventId, slot, condType); }
    REFLECTED(EventRewardSceneReleaseEntity)
};
class EventRewardSceneReleaseMaster : public MasterTable<EventRewardSceneReleaseEntity> {
public:
    Ref<EventRewardSceneReleaseEntity> getEnableEntity(int32_t eventId, int32_t slot) const; // the first one
    int32_t getReleaseTabImageId(int32_t eventId, int32_t slot) const;
};

// When guides appear. For the same guides, rows of one `condGroup` must all hold; otherwise one is enough.
struct EventRewardGuideReleaseEntity : DataEntityBase {
    int32_t eventId = 0, slot = 0;
    int32_t condType = 0; // a CondType::Kind
    int32_t condTargetId = 0, condValue = 0;
    List<int32_t> guideImageIds;
    int32_t condGroup = 0;
    Key getPrimarykey() const override { return key(eventId, slot, condType, condTargetId); }
    bool GetIsReleased() const;
    REFLECTED(EventRewardGuideReleaseEntity)
};
class EventRewardGuideReleaseMaster : public MasterTable<EventRewardGuideReleaseEntity> {
public:
    using Rows = std::vector<Ref<EventRewardGuideReleaseEntity>>;
    Rows GetEntities(int32_t eventId) const; // by slot
    Rows GetEntities(int32_t eventId, int32_t slot) const;
};
}
