#pragma once
// Summons: what is offered now, at what price. Both ends of a summon's time belong to it; none is without an end.
#include "game/common/kinds/shop_kinds.h"
#include "game/masterdata/master_table.h"

namespace game {
struct GachaEntity : DataEntityBase {
    int32_t id = 0;
    std::string name;
    int32_t imageId = 0, priority = 0, warId = 0, gachaSlot = 0;
    int32_t type = 0;    // a PayType::Type
    int32_t shopId1 = 0; // the price of one draw: for friend points a row of the shop, else of the stone shop
    int32_t shopId2 = 0; // and of several
    int32_t ticketItemId = 0, drawNum1 = 0, drawNum2 = 0;
    int32_t extraGroupId1 = 0, extraGroupId2 = 0, extraAddCount1 = 0, extraAddCount2 = 0;
    int32_t freeDrawFlag = 0;
    int32_t maxDrawNum = 0; // draws of one player; 0 or less: no limit
    int32_t beforeGachaId = 0, beforeDrawNum = 0;
    int64_t openedAt = 0, closedAt = 0;
    int32_t condQuestId = 0, condQuestPhase = 0;
    std::string detailUrl;
    int32_t bannerQuestId = 0, bannerQuestPhase = 0;
    int32_t gachaGroupId = 0; // whose limit counts instead of its own; 0: none
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    bool isOpen(int64_t time) const { return openedAt <= time && time <= closedAt; }
    int32_t getPrice() const;           // in friend points; 0 for other summons
    int32_t getPayOneTimePrice() const; // in stones
    int32_t getPayMultiTimePrice() const;
    REFLECTED(GachaEntity)
};

class GachaMaster : public MasterTable<GachaEntity> {
public:
    using Rows = List<Ref<GachaEntity>>;
    Rows getListValidData() const;
    Rows getListByPayType(int32_t gachaType) const;
    Rows getGachaDataInGroup(int32_t groupId) const;
    Ref<GachaEntity>
    getFriendPointGachaEntity() const; // of the highest priority, so the next; nothing when none is open
    int32_t getVaildPayType() const;   // 0 when none is open
};

// Summons that share one limit.
struct GachaGroupEntity : DataEntityBase {
    int32_t id = 0, maxDrawNum = 0;
    std::string name;
    List<std::string> tutorialImageIds;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(GachaGroupEntity)
};
class GachaGroupMaster : public MasterTable<GachaGroupEntity> {};

struct GachaReleaseEntity : DataEntityBase {
    int32_t gachaId = 0;
    int32_t type = 0; // a CondType::Kind; only quests open summons
    int32_t targetId = 0, value = 0;
    Key getPrimarykey() const override { return key(gachaId, type, targetId); }
    bool IsEnable() const;
    REFLECTED(GachaReleaseEntity)
};
class GachaReleaseMaster : public MasterTable<GachaReleaseEntity> {
public:
    bool IsEnableRelease(int32_t gachaId) const; // by its first condition
};

// A summon that takes turns with others in one place.
struct GachaSubEntity : DataEntityBase {
    int32_t gachaId = 0, id = 0, priority = 0, imageId = 0, adjustAddId = 0;
    int64_t openedAt = 0, closedAt = 0;
    Key getPrimarykey() const override { return key(gachaId, id); }
    REFLECTED(GachaSubEntity)
};
class GachaSubMaster : public MasterTable<GachaSubEntity> {
public:
    // All rows belong to the friend-point summon, so any id finds them.
    Ref<GachaSubEntity> GetFriendPointGachaImageInfo(int32_t gachaId, int64_t nowTime) const;
    Ref<GachaSubEntity> GetEntityFromId(int32_t gachaId) const;
};
}
