/*
 * Decides whether another gift stands in for a given one. GiftMaster asks here before it reads its
 * rows, and null tells it to give the gift itself.
 */
#include "game/masterdata/tables/shop/gift_add.h"
#include "game/masterdata/script.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(GiftAddEntity, giftId, condType, targetId, targetNum, priorGiftIconIds, priorGiftId, script)
TABLE(GiftAddMaster, "mstGiftAdd")

bool GiftAddEntity::CheckValid() const { return CondType::IsOpen(condType, targetId, targetNum); }

std::optional<std::string> GiftAddEntity::GetOverwriteTreasureEffectId() const {
    return script::text(script, "overwriteTreasureEffectId");
}

// Null both when the gift has no row here and when its condition does not hold.
Ref<GiftAddEntity> GiftAddMaster::GetValidPriorDataById(int32_t giftId) const {
    auto row = getEntityFromId(giftId);
    return row && row->CheckValid() ? row : nullptr;
}
}
