#pragma once
// Items: currencies, materials, tickets, things for one event. Some are found by their kind: the money, the stones.
#include "game/common/kinds/icon_kind.h"
#include "game/common/kinds/item_type.h"
#include "game/common/period.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventUpValSetupInfo;

struct ItemEntity : DataEntityBase {
    int32_t id = 0;
    std::string name, detail;
    int32_t imageId = 0, bgImageId = 0;
    int32_t type = 0;  // an ItemType::Type
    std::string unit;  // counts are written with it
    int32_t value = 0; // for a boost item its skill
    int32_t sellQp = 0;
    bool isSell = false;
    int32_t priority = 0;
    List<int32_t> individuality;
    int64_t startedAt = 0, endedAt = 0; // both ends belong to it; 0: no end
    Value script;

    Key getPrimarykey() const override { return key(id); }
    ItemType::Type GetItemType() const { return ItemType::Type(type); }
    bool IsEnable() const;
    bool IsEnable(int64_t time) const { return startedAt <= time && time <= endOrNever(endedAt); }
    std::string GetCountText(int64_t count) const;
    std::string GetCountTextWithPrefix(int64_t count) const;
    int32_t GetPrice() const { return sellQp; } // always in the game's money
    IconKind GetPriceIcon() const { return IconKind::QP; }
    IconKind GetPriceUnitIcon() const { return IconKind::QP_UNIT; }
    int32_t getScript(std::string_view key, int32_t fallback) const;
    std::string getScript(std::string_view key, const std::string& fallback) const;
    bool IsItemInPresentBox() const { return getScript("isPresent", 0) > 0; }
    REFLECTED(ItemEntity)
};

class ItemMaster : public MasterTable<ItemEntity> {
public:
    using Rows = List<Ref<ItemEntity>>;
    bool preProcess() override;
    bool isQP(int32_t id) const { return id == qpId_; }
    bool isMana(int32_t id) const { return id == manaId_; }
    bool isRarePri(int32_t id) const { return id == rarePriId_; }
    bool isFriendPoint(int32_t id) const { return id == friendPointId_; }
    bool isStone(int32_t id) const { return id == stoneId_; }
    bool isStoneFragments(int32_t id) const { return id == stoneFragmentsId_; }
    bool isAnonymous(int32_t id) const { return id == anonymousId_; }
    bool isEventPoint(int32_t id) const;
    int32_t StoneFragments() const { return stoneFragmentsId_; }
    int32_t Anonymous() const { return anonymousId_; }

    static Ref<ItemEntity> GetItemData(int32_t id); // nothing outside its time
    // A resumed battle still shows a boost item whose time has ended.
    static Ref<ItemEntity> GetTimeLimitAfterItemData(int32_t id, bool isReboot);
    Ref<ItemEntity> GetEntityByType(ItemType::Type type) const;   // in its time or not
    Rows GetEntityList(ItemType::Type type) const;                // those of now
    Rows GetIndividualityList(int32_t trait) const;               // those of now
    Rows GetIndividualityList(const List<int32_t>& traits) const; // in their time or not
    Ref<ItemEntity> GetEventPoint(int32_t eventId) const;
    List<int32_t> GetBoostItemList(const Ref<EventUpValSetupInfo>& setupInfo) const; // those that help there

private:
    int32_t qpId_ = 0, manaId_ = 0, rarePriId_ = 0, friendPointId_ = 0, stoneId_ = 0, stoneFragmentsId_ = 0;
    int32_t anonymousId_ = 0;
};
}
