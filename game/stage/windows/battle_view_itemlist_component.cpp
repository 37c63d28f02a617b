/*
 * Lays out dropped items as a grid and works out how many of each the player owns. Each new list
 * destroys the old cells, picks a column count, scales the cells to fit and gives each its counts.
 * Those counts are taken while the cells are made, so rewardInfos and boostEventItemManaCount must
 * be set before the list is.
 */
#include "game/stage/windows/battle_view_itemlist_component.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/battle_outcome.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(BattleViewItemlistComponent, listRoot, cellTemplate, notgetLabel, noItemLabelKey, width, height, colmax)

void BattleViewItemlistComponent::ClearObj() {
    for (auto& cell : std::exchange(itemObjectList, {})) {
        if (cell) destroy(&cell->gameObject());
    }
}
void BattleViewItemlistComponent::setListDataCustomColumn(const Items& itemlist, ClickDelegate callBack,
                                                          int32_t setColMax, bool knowsOwned) {
    ClearObj();
    // 0 asks for the configured number of columns, and if that is below 1, for defaultColumnMax.
    int32_t columns = setColMax != 0 ? setColMax : ConstantMaster::getValue("BATTLE_ITEM_DISP_COLUMN");
    if (setColMax == 0 && columns < 1) columns = defaultColumnMax;
    float scale = columns > 0 ? float(colmax) / float(columns) : 1;
    // Only a negative setColMax still gets here: it means `colmax` columns at full size.
    if (columns < 1) columns = colmax;
    // Keeps the grid's upper left edge in place at any scale, for cells centred on their origin.
    // With the default sizes and 8 columns, scale is 0.625, pitch (78.125, -75) and corner
    // (23.4375, -22.5), so item 9, in column 1 of row 1, lands at (54.6875, -52.5).
    Vec3 pitch{width * scale, -height * scale, 0}, corner{(width - pitch.x) / 2, -(height + pitch.y) / 2, 0};
    auto items = orEmpty(itemlist);
    for (int32_t i = 0; i < int32_t(items.size()); ++i) {
        auto made = createObject(cellTemplate, listRoot);
        auto cell = made ? made->get<BattleDropItemComponent>() : nullptr;
        if (!cell) break;
        made->localPosition(Vec3(float(i % columns), float(i / columns), 0) * pitch - corner);
        made->localScale({scale, scale, 1});
        cell->Set(items[size_t(i)], knowsOwned ? CalcPossessionNum(*items[size_t(i)]) : 0);
        cell->SetCallBack(callBack);
        itemObjectList.emplace_back(cell);
    }
    notgetLabel->text(text(noItemLabelKey));
    notgetLabel->gameObject().isActive(items.isEmpty());
    setShow();
}
void BattleViewItemlistComponent::setShow() {
    listRoot->isActive(true);
    if (auto view = listRoot->getAbove<ScrollView>()) view->resetPosition();
}
void BattleViewItemlistComponent::SwitchShowNumMode(bool isShowPossessionNum) {
    for (auto& cell : itemObjectList) isShowPossessionNum ? cell->ShowPossessionNum() : cell->ShowDropNum();
}
int32_t BattleViewItemlistComponent::CalcPossessionNum(const BattleDropItem& drop) const {
    // What isn't an item, or has no row in the master data, counts as 0 owned.
    auto row = Gift::IsItem(drop.type) ? table<ItemMaster>().getEntityFromId(drop.objectId) : nullptr;
    auto player = row ? UserGameMaster::getSelfUserGame() : nullptr;
    if (!player) return 0;
    // These two kinds are counted on the player's own record, not among his items.
    if (ItemType::Type::MANA == row->type) return player->mana - boostEventItemManaCount;
    if (ItemType::Type::RARE_PRI == row->type) return player->rarePri;
    auto owned = table<UserItemMaster>().getEntityFromId(player->userId, drop.objectId);
    if (!owned) return 0;
    int32_t since = 0; // what came for the clear comes after this list
    // Only these two kinds are corrected, and only by the first reward with the same id: 7 owned
    // with 2 from the clear shows 5.
    if (ItemType::Type::AP_RECOVER == row->type || ItemType::Type::AP_ADD == row->type) {
        for (auto& reward : orEmpty(rewardInfos)) {
            if (reward->objectId != drop.objectId) continue;
            since = reward->num;
            break;
        }
    }
    return owned->num - since;
}
}
