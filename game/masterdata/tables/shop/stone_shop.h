#pragma once
// What the player buys with stones.
#include "game/common/kinds/icon_kind.h"
#include "game/common/kinds/shop_kinds.h"
#include "game/masterdata/master_table.h"

namespace game {
struct StoneShopEntity : DataEntityBase {
    int32_t id = 0;
    std::string name, detail;
    int32_t effect = 0; // a StoneShopEffect::Kind
    int32_t price = 0;
    int32_t openedAt = 0, closedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    bool IsOpened(int64_t nowTime) const; // these take 0 for now, and an end of 0 for none
    bool IsClosed(int64_t nowTime) const;
    bool IsEnable(int64_t nowTime) const { return IsOpened(nowTime) && !IsClosed(nowTime); }
    std::string GetCountText() const; // sold singly
    IconKind GetPriceIcon() const { return IconKind::STONE; }
    IconKind GetPriceUnitIcon() const { return IconKind::STONE_UNIT; }
    int32_t GetPrice() const { return price; }
    REFLECTED(StoneShopEntity)
};

// Lists leave out what has no end.
class StoneShopMaster : public MasterTable<StoneShopEntity> {
public:
    using Rows = std::vector<Ref<StoneShopEntity>>;
    Rows GetEnableEntitiyList() const;
    Rows GetEnableEntitiyList(StoneShopEffect::Kind effect) const;
};
}
