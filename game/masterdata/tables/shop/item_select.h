#pragma once
// What an exchange ticket can be turned into.
#include "game/masterdata/master_table.h"

namespace game {
struct GiftEntity;

struct ItemSelectEntity : DataEntityBase {
    int32_t itemId = 0;
    int32_t idx = 0; // from 1, without gaps
    int32_t candidateGiftId = 0;
    int32_t requireNum = 0; // tickets that it takes
    std::string detail;

    Key getPrimarykey() const override { return key(itemId, idx); }
    List<Ref<GiftEntity>> GetGiftData() const;
    REFLECTED(ItemSelectEntity)
};

class ItemSelectMaster : public MasterTable<ItemSelectEntity> {
public:
    List<Ref<ItemSelectEntity>> GetSelectables(int32_t itemId) const;
};
}
