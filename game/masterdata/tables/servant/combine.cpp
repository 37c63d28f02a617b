/*
 * Ties the row types to their table names and answers two questions about a costume: what it costs
 * and whether the player can pay. Both look up the same row by servant and costume, and both read
 * a missing row as no cost. Neither spends anything; the amounts are only read.
 */
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
REFLECT(CombineEntity, id, type)
TABLE(CombineMaster, "mstCombine")
REFLECT(CombineLimitEntity, id, svtLimit, qp, itemNums, itemIds, createdAt, updatedAt)
TABLE(CombineLimitMaster, "mstCombineLimit")
REFLECT(CombineSkillEntity, id, skillLv, qp, itemIds, itemNums, createdAt, updatedAt)
TABLE(CombineSkillMaster, "mstCombineSkill")
REFLECT(CombineTdEntity, id, treasureDeviceLv, qp, itemNum, itemId)
TABLE(CombineTdMaster, "mstCombineTd")
REFLECT(CombineMaterialEntity, id, lv, value, createdAt, updatedAt)
TABLE(CombineMaterialMaster, "mstCombineMaterial")
REFLECT(CombineQpEntity, rarity, lv, qp, createdAt, updatedAt)
TABLE(CombineQpMaster, "mstCombineQp")
REFLECT(CombineQpSvtEquipEntity, rarity, lv, qp, createdAt, updatedAt)
TABLE(CombineQpSvtEquipMaster, "mstCombineQpSvtEquip")
REFLECT(CombineCostumeEntity, svtId, costumeId, qp, itemIds, itemNums)
TABLE(CombineCostumeMaster, "mstCombineCostume")

void CombineCostumeMaster::CheckNeedCombineInfo(int32_t svtId, int32_t costumeId, List<int32_t>& itemIds,
                                                List<int32_t>& itemNums, int32_t& qp) const {
    auto row = getEntityFromId(svtId, costumeId);
    // All three outputs are written whether or not there is a row, so nothing from an earlier call
    // stays in the caller's variables.
    itemIds = row ? row->itemIds : List<int32_t>();
    itemNums = row ? row->itemNums : List<int32_t>();
    qp = row ? row->qp : 0;
}
bool CombineCostumeMaster::IsClearCombineCondition(int32_t svtId, int32_t costumeId) const {
    auto player = UserGameMaster::getSelfUserGame();
    auto cost = getEntityFromId(svtId, costumeId);
    if (!cost) return true;
    auto& items = table<UserItemMaster>();
    // The two lists run in parallel: with itemIds {5, 6} and itemNums {2, 3} the player needs 2 of
    // item 5 and 3 of item 6. An absent list skips the loop, which leaves only the qp to check.
    for (size_t i = 0; cost->itemIds && i < cost->itemIds.size(); ++i) {
        auto held = items.getEntityFromIdNull(player->userId, cost->itemIds[i]);
        if (!held || held->num < cost->itemNums[i]) return false;
    }
    return player->qp >= cost->qp;
}
}
