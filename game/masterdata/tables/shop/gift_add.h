#pragma once
// Gifts that take the place of others while a condition holds.
#include "game/masterdata/master_table.h"

namespace game {
struct GiftAddEntity : DataEntityBase {
    int32_t giftId = 0, condType = 0, targetId = 0, targetNum = 0;
    List<int32_t> priorGiftIconIds; // pictures for the rows of the other gift, in order
    int32_t priorGiftId = 0;
    Value script;

    Key getPrimarykey() const override { return key(giftId); }
    bool CheckValid() const;
    std::optional<std::string> GetOverwriteTreasureEffectId() const;
    REFLECTED(GiftAddEntity)
};

class GiftAddMaster : public MasterTable<GiftAddEntity> {
public:
    Ref<GiftAddEntity> GetValidPriorDataById(int32_t giftId) const; // nothing when the gift itself is given
};
}
