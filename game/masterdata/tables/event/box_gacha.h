#pragma once
// Lotteries of events: boxes with a known number of each item, drawn until the player changes to the next box.
#include "game/common/kinds/event_kinds.h"
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventRewardSetEntity;
struct GiftEntity;

struct BoxGachaEntity : DataEntityBase {
    enum class Flag : int32_t { NONE = 1, LIMIT_RESET = 2 };
    int32_t id = 0, eventId = 0, slot = 0;
    List<int32_t> baseIds, talkIds;                     // for each box what it holds and what the guide says
    int32_t payType = 0, payTargetId = 0, payValue = 0; // for one draw
    std::string guideDisplayName;
    int32_t priority = 0, flag = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    int32_t GetPayType() const { return payType; }
    bool HasFlag(int32_t anyOf) const { return flag & anyOf; }
    bool IsLimitLineUp() const { return hasFlag(flag, Flag::LIMIT_RESET); } // there are only so many boxes
    bool IsResetTarget(int32_t idx) const; // whether this box, or the last one, holds something rare
    REFLECTED(BoxGachaEntity)
};
class BoxGachaMaster : public MasterTable<BoxGachaEntity> {
public:
    std::vector<Ref<BoxGachaEntity>> getBoxGachaDataByEventId(int32_t eventId) const; // the highest priority first
    Ref<BoxGachaEntity> GetBoxGachaDataByEventId(int32_t eventId, int32_t slot) const;
    List<int32_t> GetEventItemList(int32_t eventId) const; // what the event's draws cost
};

struct BoxGachaBaseEntity : DataEntityBase { // one item of a box
    int32_t id = 0, no = 0;
    int32_t type = 0;     // a RewardType::Type
    int32_t targetId = 0; // a gift, or a set
    bool isRare = false;
    int32_t iconId = 0, bannerId = 0, priority = 0;
    int32_t maxNum = 0; // in a full box
    std::string detail;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id, no); }
    bool isGift() const { return RewardType::Type::GIFT == type; }
    Ref<GiftEntity> getGiftData() const; // these two: nothing for a prize of the other kind
    Ref<EventRewardSetEntity> getRewardSetData(int32_t eventId) const;
    REFLECTED(BoxGachaBaseEntity)
};
class BoxGachaBaseMaster : public MasterTable<BoxGachaBaseEntity> {
public:
    std::vector<Ref<BoxGachaBaseEntity>> getGachaBaseList(int32_t id) const; // the highest priority first; all below 1
    bool checkIsResetTarget(int32_t id) const;
};

struct BoxGachaBaseDetailEntity : DataEntityBase {
    int32_t baseId = 0;
    std::string detailUrl;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(baseId); }
    REFLECTED(BoxGachaBaseDetailEntity)
};
class BoxGachaBaseDetailMaster : public MasterTable<BoxGachaBaseDetailEntity> {};

struct BoxGachaTalkEntity : DataEntityBase {
    int32_t id = 0, no = 0;
    bool isRare = false;                        // after a draw with something rare
    List<std::string> befVoiceIds, aftVoiceIds; // before and after the result, in pairs
    int32_t guideImageId = 0;
    Key getPrimarykey() const override { return key(id, guideImageId, no); }
    REFLECTED(BoxGachaTalkEntity)
};
class BoxGachaTalkMaster : public MasterTable<BoxGachaTalkEntity> {
public:
    std::vector<Ref<BoxGachaTalkEntity>> getTalkData(int32_t id) const; // all below 1
};

// ---- only from replies
struct BoxGachaHistoryEntity : DataEntityBase { // the player's draws from the present box
    int32_t boxGachaId = 0;
    List<int32_t> numbers; // an item's `no` for each draw
    Key getPrimarykey() const override { return key(boxGachaId); }
    int32_t getDrawNum(int32_t no) const;
    REFLECTED(BoxGachaHistoryEntity)
};
class BoxGachaHistoryMaster : public PlayerTable<BoxGachaHistoryEntity> {};

struct TotalBoxGachaEntity : DataEntityBase { // changed boxes of all players
    int32_t eventId = 0, boxGachaId = 0;
    int64_t totalCount = 0;
    Key getPrimarykey() const override { return key(boxGachaId); }
    REFLECTED(TotalBoxGachaEntity)
};
class TotalBoxGachaMaster : public PlayerTable<TotalBoxGachaEntity> {
public:
    Ref<TotalBoxGachaEntity> GetEntity(int32_t boxGachaId) const { return getEntityFromId(boxGachaId); }
    void IncTotalCount(int32_t eventId, int32_t boxGachaId); // until the server sends the true number
    int64_t GetTotalCount(int32_t boxGachaId) const;
    int64_t GetEventTotalCount(int32_t eventId) const;
};
}
