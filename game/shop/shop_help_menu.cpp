/*
 * Fills the help dialog, which explains each part of the shop with a picture, a name and a text.
 * Open sets up the dialog and has the list built; CreateList turns a fixed table into rows and
 * leaves one out if a constant in the master data doesn't enable it. SetObjectItem then looks up
 * the words for a row and puts them into its cell.
 */
#include "game/shop/shop_help_menu.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
FIELDS(ShopHelpListViewObject, baseImageSprite, nameLabel, infoTextLabel, stoneSprite)
FIELDS(ShopHelpListViewManager)
FIELDS(ShopHelpMenu, helpListViewManager)

void ShopHelpListViewManager::CreateList() {
    // Each entry gives the sprite, the key of the name and the key of the explanation. The keys
    // are looked up when a cell is filled, not here. Being static, the table outlives this call.
    static constexpr ShopHelpListViewItem::Info Rows[] = {
        {"img_shop_8", "SHOP_BUY_EVENT_ITEM", "SHOP_HELP_EVENT_SHOP_EXPLANATION"},
        {"img_shop_4", "SHOP_SELL_SERVANT", "SHOP_HELP_SELL_SERVANT_EXPLANATION"},
        {"img_shop_3", "SHOP_BUY_MANA_ITEM", "SHOP_HELP_MANA_SHOP_EXPLANATION"},
        {"img_shop_11", "SHOP_BUY_RARE_PRI", "SHOP_HELP_RARE_PRI_SHOP_EXPLANATION"},
        {"img_shop_12", "SHOP_BUY_SERVANT_STORAGE", "SHOP_HELP_SERVANT_FRAME_EXTENSION_EXPLANATION"},
        {"img_shop_13", "SHOP_BUY_SERVANT_EQUIP_STORAGE", "SHOP_HELP_EQUIP_FRAME_EXTENSION_EXPLANATION"},
        {"img_shop_9", "SHOP_BUY_STONE_FRAGMENTS", "SHOP_HELP_STONE_FRAGMENTS_SHOP_EXPLANATION"},
        {"img_shop_1", "SHOP_BUY_BANK_ITEM", "SHOP_HELP_STONE_PURCHASE_EXPLANATION"},
        {"img_shop_14", "SHOP_BUY_SPECIAL_ITEM", "SHOP_HELP_SPECIAL_ITEM_SHOP_EXPLANATION"},
        {"img_shop_10", "SHOP_BUY_ANONYMOUS", "SHOP_HELP_ANONYMOUS_SHOP_EXPLANATION"},
    };
    ListViewManager::CreateList(int32_t(std::size(Rows)));
    for (auto& info : Rows) {
        // The image name also serves as the row's identity, so renaming the sprite here means
        // changing this comparison too. Wrapping it in a string_view compares the characters. A
        // constant with any value other than 1 leaves the row out.
        bool isThere = std::string_view(info.imageName) != "img_shop_14" ||
                       ConstantMaster::getValue("SHOP_SPECIAL_ITEM_ENABLE") == 1; // this one may not be open yet
        // Numbered by the rows added so far, so a row left out makes no gap in the indices.
        if (isThere) itemList.add(make<ShopHelpListViewItem>(ItemSum(), info));
    }
    SortItem();
}
void ShopHelpListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<ShopHelpListViewObject&>(obj);
    auto& info = static_cast<ShopHelpListViewItem&>(item).info;
    cell.baseImageSprite->spriteName(info.imageName);
    cell.nameLabel->text(text(info.nameCode));
    cell.infoTextLabel->text(text(info.textCode));
    // Another use of the image name as identity: this row alone shows the stone. It is switched
    // both ways, so a cell filled again for another row doesn't keep it.
    cell.stoneSprite->gameObject().isActive(std::string_view(info.imageName) == "img_shop_1");
}

void ShopHelpMenu::Open(Callback closed) {
    // The answer is ignored, since there is nothing to decide: either way the dialog closes.
    // `closed` is captured by value because it is needed after Open has returned.
    ask([this, closed](bool) { Close(closed); },
        [this] {
            setButtons(Buttons::CloseOnly);
            show(closeLabel, text("COMMON_CONFIRM_CLOSE"));
            // Built at each opening, so the constant for the special items is read again every
            // time.
            helpListViewManager->CreateList();
        });
}
}
