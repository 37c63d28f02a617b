#pragma once
// The conditions for buying. A condition either keeps goods out of the shop or, with `isClosedDisp`, shows them there
// as not ready yet.
#include "game/common/kinds/cond_kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct ShopReleaseEntity : DataEntityBase {
    int32_t shopId = 0;
    int32_t condType = 0; // a CondKind
    List<int32_t> condValues;
    int64_t condNum = 0;
    int32_t priority = 0; // the highest speaks first
    bool isClosedDisp = false;
    std::string closedMessage, closedItemName;

    Key getPrimarykey() const override { return key(shopId, condType, priority); }
    int32_t condValue() const { return condValues.isEmpty() ? 0 : condValues[0]; }
    bool isKind(CondKind kind) const { return kind == CondKind(condType); }
    bool IsCondEnable() const;
    bool IsOpen() const { return isClosedDisp || IsCondEnable(); }
    bool IsPreparation() const { return isClosedDisp && !IsCondEnable(); }
    std::string GetPreparationConditionText() const;
    const std::string& GetPreparationItemNameText() const { return closedItemName; }
    REFLECTED(ShopReleaseEntity)
};

class ShopReleaseMaster : public MasterTable<ShopReleaseEntity> {
public:
    using Rows = RowIndex<ShopReleaseEntity>::Rows; // valid until the table changes
    const Rows& GetEntitiyList(int32_t shopId) const { return byShop_.of(*this, shopId); }
    Rows GetEntitiyList(int32_t shopId, bool isClosedDisp) const; // the highest priority first
    Rows GetEntitiyList_True(int32_t shopId) const { return GetEntitiyList(shopId, true); }
    Rows GetNotClearShopReleaseEntity(int32_t shopId) const;
    // The shop's first row of one of these kinds; nothing when it has none.
    ShopReleaseEntity* firstOf(int32_t shopId, std::initializer_list<CondKind> kinds) const;

    bool IsOpen(int32_t shopId) const;
    bool IsAllCondClear(int32_t shopId) const;
    // The texts of the condition that counts; false: there is none.
    bool IsPreparation(std::string& message, std::string& itemName, int32_t shopId) const;
    bool TryGetClosedMessage(std::string& message, std::string& itemName, int32_t shopId) const;
    int32_t GetPurchaseShop(int32_t shopId) const; // what must be bought before; 0: nothing
    bool isQuestNotClearSet(int32_t shopId, int32_t& questId) const;
    bool isExistCondType(int32_t shopId, CondKind type) const { return firstOf(shopId, {type}); }
    bool CondClearCheck(int32_t shopId, CondKind kind) const; // also met when there is none
    int32_t GetTargetShopGroupId(int32_t shopId) const;       // whose purchases are counted together; 0: none

private:
    RowIndex<ShopReleaseEntity> byShop_{[](auto& row) -> int64_t { return row.shopId; }};
};
}
