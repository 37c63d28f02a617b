/*
 * Fills the shop's menu with tiles from a fixed table and keeps their marks for new and limited
 * goods up to date. CreateList makes the tiles, ResetNotices redraws the visible ones, and
 * update() calls it again when the nearest time limit has passed. stateOf turns a tapped index
 * into the screen it leads to.
 */
#include "game/shop/shop_top_list_view_manager.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
FIELDS(ShopTopListViewObject, baseImageSprite, infoTextLabel, newItemSprite, periodBase, limitedNotice)
FIELDS(ShopTopListViewManager)

using State = ShopRootConstants::State;
// Rows without a shop type fall back on the default of ShopTopItemInfo, and show() asks for their
// notice with that.
static const ShopTopItemInfo shopTopItemInfos[] = {
    {State::EVENT, "SHOP_BUY_EVENT_ITEM", "img_shop_8", ShopType::Type::EVENT_ITEM},
    {State::SELL_SERVANT, "SHOP_SELL_SERVANT", "img_shop_4"},
    {State::MANA_PRI, "SHOP_BUY_MANA_ITEM", "img_shop_3", ShopType::Type::MANA},
    {State::RARE_PRI, "SHOP_BUY_RARE_PRI", "img_shop_11", ShopType::Type::RARE_PRI},
    {State::SERVANT_STORAGE, "SHOP_BUY_SERVANT_STORAGE", "img_shop_12"},
    {State::EQUIP_STORAGE, "SHOP_BUY_SERVANT_EQUIP_STORAGE", "img_shop_13"},
    {State::STONE_FRAGMENTS, "SHOP_BUY_STONE_FRAGMENTS", "img_shop_9"},
    {State::BANK, "SHOP_BUY_BANK_ITEM", "img_shop_1"},
    {State::SPECIAL, "SHOP_BUY_SPECIAL_ITEM", "img_shop_14"},
    {State::ANONYMOUS, "SHOP_BUY_ANONYMOUS", "img_shop_10"},
};

void ShopTopListViewObject::show(const ShopTopListViewItem& tile) {
    baseImageSprite->spriteName(tile.info.imageName);
    infoTextLabel->text(text(tile.info.textCode));
    // Only the event tile can show the period, and only while an event shop is enabled.
    periodBase->isActive(tile.info.state == State::EVENT && table<EventMaster>().IsEnableEventShop());
    auto notice = ShopNotice::of(tile.info.shopType);
    newItemSprite->isActive(notice.IsShowNew);
    limitedNotice->Set(notice);
}

void ShopTopListViewManager::CreateList() {
    ListViewManager::CreateList(int32_t(std::size(shopTopItemInfos)));
    for (auto& info : shopTopItemInfos) {
        if (info.state == State::SPECIAL && table<ConstantMaster>().getValue("SHOP_SPECIAL_ITEM_ENABLE") != 1) continue;
        // Numbered by the tiles made so far, so a skipped row leaves no gap. An index may
        // therefore differ from the row in the table, and stateOf asks the tile instead.
        itemList.add(make<ShopTopListViewItem>(int32_t(itemList.size()), info));
    }
    SortItem();
    ResetNotices();
}
State ShopTopListViewManager::stateOf(int32_t index) const {
    auto tile = GetItem(index);
    return tile ? static_cast<ShopTopListViewItem&>(*tile).info.state : State::INIT;
}
void ShopTopListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<ShopTopListViewObject&>(obj).show(static_cast<ShopTopListViewItem&>(item));
}
void ShopTopListViewManager::ResetNotices() {
    nextTimeLimit = ShopNotice::GetShopNotice().MostRecentTimeLimit();
    for (auto cell : ObjectList()) {
        // Cells that hold no tile at the moment are passed over.
        if (auto tile = cell->GetItem<ShopTopListViewItem>()) static_cast<ShopTopListViewObject*>(cell)->show(*tile);
    }
}
void ShopTopListViewManager::update() {
    // A limit of 0 switches the check off. ResetNotices also fetches the next limit, so the tiles
    // needn't be redrawn in every frame.
    if (nextTimeLimit > 0 && serverTime() > nextTimeLimit) ResetNotices();
}
}
