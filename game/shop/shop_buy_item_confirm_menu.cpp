/*
 * Shows one kind of goods with its price and puts the question whether to buy it. Open() stores
 * the goods and a count of 1, then fill() writes the window from them; the bulk window extends
 * fill() with a slider, whose changes go into the same buyCount and refresh the warning and the
 * prices. The goods judge themselves through check() and overflow(), and this window turns their
 * verdict into labels and the state of the button. The answer of the dialog, yes or no, becomes
 * the count for the caller.
 */
#include "game/shop/shop_buy_item_confirm_menu.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/shop_side_tables.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/ui_slider_with_button.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ShopBuyItemConfirmMenu, goodsCell, exchangeOrigin, warningLabel, presentAheadLabel, decideButtonImg)
CALLABLE(ShopBuyItemConfirmMenu, OnClickDecide)
FIELDS(ShopBuyBulkItemConfirmMenu, itemSlider, exchangeOriginLabel, exchangeDestination)
CALLABLE(ShopBuyBulkItemConfirmMenu, SliderValueChange)

void ShopBuyItemConfirmMenu::Init() {
    // Without goods a change of the slider is ignored, see SliderValueChange().
    goods = nullptr;
    QuestionDialog::Init();
}
void ShopBuyItemConfirmMenu::Open(Goods asked, Answer onDecide, SystemSeKind decideSe) {
    // buyCount is read when the answer comes, not now, so it is the number last set by the slider.
    // The second function sets the fields before it calls fill(), which reads them.
    ask([this, onDecide](bool isDecide) { onDecide(isDecide ? buyCount : 0); },
        [&] {
            goods = asked;
            buyCount = 1;
            decideSound = decideSe;
            fill();
        });
}
void ShopBuyItemConfirmMenu::fill() {
    goodsCell->SetShopBuyItem(goods);
    // Goods of this shop type that bring QP are worded as a sale: the player gives material and
    // gets money.
    bool isSale = goods->Shop->GetShopType() == ShopType::Type::LIMIT_MATERIAL && goods->IsExchangeQP();
    auto& shop = *goods->Shop;
    std::string message, itemName; // a costume that he has tells what became of it
    if (Purchase::Type(shop.purchaseType) == Purchase::Type::COSTUME_RELEASE && shop.IsSoldOut() &&
        shop.TryGetClosedMessage(message, itemName))
        goodsCell->ShowMessage(LocalizationManager::ReplaceCommonTag(message), true);
    auto notice = table<ShopDetailMaster>().getShopDetailEntity(shop.id);
    // Needs a notice, an image id and a sprite that could be set; eventId 80 with image 2 asks for
    // btn_txt_event_80_2. Otherwise the button falls back to plain text, so lettering and label
    // never show together.
    bool hasOwn = notice && notice->okTextImageId > 0 &&
                  AtlasManager::SetEventRewardSprite(
                      decideButtonImg, formatText("btn_txt_event_{0}_{1}", shop.eventId, notice->okTextImageId));
    if (hasOwn) decideButtonImg->makePixelPerfect();
    decideButtonImg->gameObject().isActive(hasOwn);
    show(decideLabel, hasOwn ? "" : text(isSale ? "SHOP_CONFIRM_SELL" : "SHOP_CONFIRM_BUY"));
    show(cancelLabel, text("COMMON_CONFIRM_CANCEL"));
    // Replaces the labels written just above, so it has to come after them.
    if (goods->enlargesStorage()) {
        show(titleLabel, goods->storageText("TITLE"));
        show(decideLabel, text("SERVANT_FRAME_PURCHASE_DECIDE"));
        show(cancelLabel, text("SERVANT_FRAME_PURCHASE_CANCEL"));
    }
    setButtons(Buttons::DecideAndCancel);
    showCheck();
    showPrices(false);
}
void ShopBuyItemConfirmMenu::showPrices(bool isOfMany) {
    // Pending goods cost nothing any more, so the list is empty and the price rows are hidden.
    auto prices = goods->isPending() ? std::vector<ShopBuyItemListViewItem::Price>() : goods->prices();
    bool isHidden = goods->isPriceHidden(), isQp = goods->Shop->GetPayType() == PayType::Type::QP;
    for (size_t i = 0; i < exchangeOrigin.size(); ++i) {
        exchangeOrigin[i].gameObject().isActive(i < prices.size());
        // Rows without a price stay switched off; with one price and two rows, the second is
        // hidden.
        if (i >= prices.size()) continue;
        exchangeOrigin[i].Set(prices[i], buyCount, isHidden);
        exchangeOrigin[i].Tell(isHidden ? "" : goods->priceName(prices[i], isOfMany),
                               isOfMany && !isQp ? text("SHOP_BULK_WINDOW_ORIGIN_KIND") : "");
    }
}
void ShopBuyItemConfirmMenu::showCheck() {
    auto check = goods->check(buyCount);
    warningLabel->text(check.warning);
    // The place where the goods go gives way to a warning, even to one that still lets the player
    // buy.
    presentAheadLabel->text(check.isBuyable && check.warning.empty() ? goods->placeText(buyCount) : "");
    decideButton->SetState(check.isBuyable ? Button::State::Normal : Button::State::Disabled, true);
}
// The goods may have changed while he thought it over.
void ShopBuyItemConfirmMenu::OnClickDecide() {
    if (state != State::INPUT) return;
    auto ui = CommonUI::Instance();
    if (!goods->check(buyCount).isBuyable) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
        return showCheck();
    }
    // Not part of check(), so the button stays enabled and the player learns of the overflow when
    // he decides. Once he has read it, the answer is no.
    if (auto why = goods->overflow(buyCount); !why.empty()) return refuse(why);
    auto& shop = *goods->Shop;
    // For such goods the shop's own warning is put as one more question. A no closes that question
    // alone and leaves this window waiting; a yes answers without a sound, since one has just been
    // played.
    bool isLast = Purchase::Type(shop.purchaseType) != Purchase::Type::EVENT_FACTORY &&
                  table<ShopMaster>().PurchaseCloseEventShop(shop);
    if (!isLast) return decide();
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    ui->OpenConfirmDialog({}, formatText(shop.warningMessage, shop.name), text("NO_QUEST_EVENT_SHOP_DECIDE_BUTTON"),
                          text("COMMON_CONFIRM_CANCEL"), whileAlive([this, ui](bool isDecide) {
                              ui->CloseConfirmDialog();
                              if (isDecide) answer({}, true);
                          }));
}
// The caller of Open() gets 0, as after a cancel.
void ShopBuyItemConfirmMenu::refuse(const std::string& why) {
    Callback read = whileAlive([this] { answer({}, false); });
    CommonUI::Instance()->OpenNotificationDialog({}, why, read);
}

// ---- many
void ShopBuyBulkItemConfirmMenu::wake() {
    ShopBuyItemConfirmMenu::wake();
    itemSlider->onChange.add(this, "SliderValueChange");
}
void ShopBuyBulkItemConfirmMenu::fill() {
    // mostAtOnce() may be 0 when the player can't pay. The slider still starts with a range of 1,
    // so the window can show one piece and the reason why he can't have it.
    itemSlider->init(std::max(goods->mostAtOnce(), 1));
    itemSlider->normalMode();
    // The base class writes the prices as for one piece; showExchange() then writes them again for
    // many.
    ShopBuyItemConfirmMenu::fill();
    showExchange();
}
void ShopBuyBulkItemConfirmMenu::SliderValueChange() {
    // The slider may report a change while no goods are set.
    if (!goods) return;
    buyCount = itemSlider->sliderValueChange();
    showCheck();
    showExchange();
}
void ShopBuyBulkItemConfirmMenu::showExchange() {
    showPrices(true);
    exchangeOriginLabel->text(text("SHOP_BULK_WINDOW_ORIGIN"));
    // Pieces in a set times sets: 100 in each and 30 sets give 3000. The cast comes first so that
    // the product is computed in 64 bits.
    auto number = LocalizationManager::GetNumberFormat(int64_t(goods->Shop->setNum) * buyCount);
    bool isSale = goods->itemEntity() && goods->Shop->GetShopType() == ShopType::Type::LIMIT_MATERIAL;
    exchangeDestination->text(text(isSale ? "LIMIT_MATERIAL_DESTINATION" : "SHOP_BULK_WINDOW_DESTINATION") + "\n" +
                              goods->NameText() + "\n" + number +
                              (goods->IsExchangeQP() ? "" : text("SHOP_BULK_WINDOW_DESTINATION_KIND")));
}
}
