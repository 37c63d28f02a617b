#pragma once
// Goods whose purchases are counted together, or of which a lottery sells one.
#include "game/masterdata/row_index.h"

namespace game {
struct ShopEntity;

struct ShopGroupEntity : DataEntityBase {
    int32_t shopId = 0, groupId = 0;
    Key getPrimarykey() const override { return key(shopId, groupId); }
    REFLECTED(ShopGroupEntity)
};

class ShopGroupMaster : public MasterTable<ShopGroupEntity> {
public:
    using Rows = RowIndex<ShopGroupEntity>::Rows; // valid until the table changes
    const Rows& GetTargetEntityList(int32_t groupId) const { return byGroup_.of(*this, groupId); }
    bool hasTargetEntityList(int32_t groupId) const { return !GetTargetEntityList(groupId).empty(); }
    std::vector<Ref<ShopEntity>> GetReleasedShops(int32_t groupId) const; // what the player can buy of it
    // Which kinds of goods the player can still get from the group.
    void CheckIncludeGroupItemType(int32_t groupId, bool& item, bool& servant, bool& equip, bool& quest) const;

private:
    RowIndex<ShopGroupEntity> byGroup_{[](auto& row) -> int64_t { return row.groupId; }};
};
}
