/*
 * Decides whether goods have something to read and opens the dialog that fits them. isThere is the
 * gate, and open asks it again itself, so a caller may call open directly. After that the purchase
 * type chooses between the command code, servant and item dialogs, with the goods' own words as
 * the last resort.
 */
#include "game/shop/shop_goods_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"

namespace game {
using Type = Purchase::Type;

static bool isCard(Type type) {
    return type == Type::SERVANT || type == Type::EVENT_SVT_JOIN || type == Type::COMMAND_CODE;
}
// The text "NONE" counts as no words, just like an empty one.
static bool hasWords(const ShopEntity& shop) { return !shop.infoMessage.empty() && shop.infoMessage != "NONE"; }

bool ShopGoodsInfo::isThere(const ShopBuyItemListViewItem& goods) {
    auto& shop = *goods.Shop;
    // Goods in preparation give nothing away, unless they are sold out; the SOLD_OUT flag hides
    // the details in either case.
    if (shop.checkFlag(ShopFlag::Flag::SOLD_OUT) || (goods.GetIsPreparation() && !shop.IsSoldOut())) return false;
    return Type(shop.purchaseType) == Type::ITEM || isCard(Type(shop.purchaseType)) || hasWords(shop);
}
void ShopGoodsInfo::open(const ShopBuyItemListViewItem& goods) {
    auto ui = CommonUI::Instance();
    if (!ui || !isThere(goods)) return;
    auto& shop = *goods.Shop;
    auto type = Type(shop.purchaseType);
    using Kind = ServantStatusDialog::Kind;
    auto closeText = [ui](bool) { ui->CloseItemDetailDialog(); };
    // Played after the gate, so goods without details stay silent.
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Has to come before isCard, which is also true for a command code and would send its id to
    // the servant table.
    if (type == Type::COMMAND_CODE) {
        if (auto code = table<CommandCodeMaster>().getEntityFromId(shop.TargetId()))
            ui->OpenServantEquipStatusDialog(Kind::DROP_COMMAND_CODE, code, false,
                                             [ui](bool) { ui->CloseServantEquipStatusDialog(); });
    } else if (isCard(type)) {
        // The lookup just proves that the servant exists; the dialog is given the id, not the
        // entity.
        if (table<ServantMaster>().getEntityFromId(shop.TargetId()))
            ui->OpenServantStatusDialog(Kind::DROP, shop.TargetId(), [ui](bool) { ui->CloseServantStatusDialog(); });
    } else if (auto item = goods.itemEntity()) {
        ui->OpenItemDetailDialog(item, closeText);
    } else {
        // Reached when the goods lead to no item entity; their name and infoMessage then make up
        // the dialog.
        ui->OpenItemDetailDialog(goods.NameText(), shop.infoMessage, closeText);
    }
}
}
