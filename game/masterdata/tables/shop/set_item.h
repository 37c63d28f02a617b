#pragma once
// Sets that are sold as one: each row is a part of one.
#include "game/masterdata/master_table.h"

namespace game {
struct SetItemEntity : DataEntityBase {
    int32_t id = 0;
    int32_t purchaseType = 0; // a Purchase::Type
    int32_t targetId = 0, setNum = 0;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(id, purchaseType, targetId); }
    REFLECTED(SetItemEntity)
};

class SetItemMaster : public MasterTable<SetItemEntity> {
public:
    std::vector<Ref<SetItemEntity>> GetList(int32_t id) const;
    // What a set holds; `recordNum` counts the presents that it sends.
    void GetSum(int32_t& itemNum, int32_t& servantNum, int32_t& servantEquipNum, int32_t& cmdCodeNum,
                int32_t& recordNum, int32_t id) const;
};
}
