/*
 * Lists the ways to refill a given target and resolves what each one uses up. Both lookups read
 * the same targetId, one as an item and one as a command spell, without checking recoverType, so
 * the caller must know which applies.
 */
#include "game/masterdata/tables/shop/recover.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/shop/item.h"
#include <algorithm>

namespace game {
REFLECT(RecoverEntity, id, target, priority, recoverType, targetId, num)
TABLE(RecoverMaster, "mstRecover")

Ref<ItemEntity> RecoverEntity::getRecvItemData() const { return table<ItemMaster>().getEntityFromId(targetId); }
Ref<CommandSpellEntity> RecoverEntity::getRecvCmdSpellData() const {
    return table<CommandSpellMaster>().getEntityFromId(targetId);
}

std::vector<Ref<RecoverEntity>> RecoverMaster::getRecvEntityList(int32_t target) const {
    auto ways = getEntitys();
    std::erase_if(ways, [&](auto& row) { return row->target != target; });
    // Highest priority first; equal ones keep their order.
    std::ranges::stable_sort(ways, std::greater(), [](auto& row) { return row->priority; });
    return ways;
}
}
