#pragma once
// What a battle brings: things that enemies drop, and gifts for a servant's friendship.
#include "engine/core/reflect.h"
#include "game/battle/types.h"

namespace game {
struct GiftEntity;

struct BattleDropItem : Record {
    bool isNew = false;
    int32_t type = 0; // a Gift::Type
    int32_t objectId = 0;
    int64_t userSvtId = 0;
    int32_t limitCount = 0;
    int32_t num = 0; // with bonuses
    bool isRateUp = false;
    int32_t originalNum = 0; // before them; below 1: the same
    int32_t eventGroupId = 0, rarity = 0;
    int32_t sellQp = 0, sellMana = 0;
    int32_t dropUpRate = 1000; // in thousandths

    void setData(In<DropInfo> info);
    void setNum(int32_t count, int32_t countBeforeBonus);
    int32_t getOriginalNum() const;
    int32_t getBonusAddNum() const;
    int32_t getBonusAddNumClamp() const;
    int32_t getTotalNum() const;
    bool isBonusAdd() const;
    bool isAutoSellItem() const { return sellQp >= 1 || sellMana > 0; }
    REFLECTED(BattleDropItem)
};

struct BattleFriendshipRewardInfo : Record {
    bool isNew = false;
    int64_t userSvtId = 0;
    int32_t mstGiftId = 0, type = 0, targetSvtId = 0, objectId = 0, num = 0, limitCount = 0, lv = 0, rarity = 0;
    Ref<GiftEntity> getGiftEntity() const;
    bool isShow() const; // its servant is still there
    REFLECTED(BattleFriendshipRewardInfo)
};
}
