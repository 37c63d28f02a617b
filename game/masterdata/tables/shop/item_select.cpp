/*
 * Lists the choices of a ticket and the gift behind each. The gift is read through GiftMaster, so
 * a replacement that holds now shows in the choices too.
 */
#include "game/masterdata/tables/shop/item_select.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/gift.h"

namespace game {
REFLECT(ItemSelectEntity, itemId, idx, candidateGiftId, requireNum, detail)
TABLE(ItemSelectMaster, "mstItemSelect")

List<Ref<GiftEntity>> ItemSelectEntity::GetGiftData() const {
    return table<GiftMaster>().GetGiftListById(candidateGiftId);
}

List<Ref<ItemSelectEntity>> ItemSelectMaster::GetSelectables(int32_t itemId) const {
    List<Ref<ItemSelectEntity>> found;
    found.own();
    // Stops at the first missing idx: with 1, 2 and 4 only two are found.
    for (int32_t idx = 1; auto row = getEntityFromId(itemId, idx); ++idx) found.add(row);
    return found;
}
}
