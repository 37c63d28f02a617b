/*
 * Gathers the rows that share a set id and adds up what they hold by kind; ShopEntity::GetSum uses
 * this for goods that are sold as a set.
 */
#include "game/masterdata/tables/shop/set_item.h"
#include "game/masterdata/tables/shop/shop.h"

namespace game {
REFLECT(SetItemEntity, id, purchaseType, targetId, setNum, createdAt, updatedAt)
TABLE(SetItemMaster, "mstSetItem")

std::vector<Ref<SetItemEntity>> SetItemMaster::GetList(int32_t id) const {
    std::vector<Ref<SetItemEntity>> parts;
    for (auto& row : rows()) {
        if (row.id == id) parts.push_back(&row);
    }
    return parts;
}

void SetItemMaster::GetSum(int32_t& itemNum, int32_t& servantNum, int32_t& servantEquipNum, int32_t& cmdCodeNum,
                           int32_t& recordNum, int32_t id) const {
    itemNum = servantNum = servantEquipNum = cmdCodeNum = recordNum = 0;
    // Rows of ITEM 5, SERVANT 2 (no equipment) and COMMAND_CODE 1 give itemNum 5, servantNum 2,
    // cmdCodeNum 1 and recordNum 2, since `continue` skips the count at the end of the loop.
    for (auto& row : GetList(id)) {
        switch (Purchase::Type(row->purchaseType)) {
        case Purchase::Type::ITEM: itemNum += row->setNum; continue; // items need no present
        case Purchase::Type::SERVANT:
            (isServantEquip(row->targetId) ? servantEquipNum : servantNum) += row->setNum;
            break;
        case Purchase::Type::COMMAND_CODE: cmdCodeNum += row->setNum; break;
        default: continue;
        }
        recordNum++;
    }
}
}
