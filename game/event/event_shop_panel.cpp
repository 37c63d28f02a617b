/*
 * Runs an event's shop tab from the list's entrance to the end of each purchase. Open starts
 * begin, which builds the list and waits until it stands still before input is taken. A choice
 * goes through OnSelectBuyItem to the purchase, and the ways back lead through Refresh to
 * awaitChoice. isBusy locks input in between, and since Quit clears it, late callbacks also read
 * it to learn that the tab is left.
 */
#include "game/event/event_shop_panel.h"
#include "game/event/event_reward_root_component.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/shop/shop_buy_item_list_view_manager.h"
#include "game/shop/shop_currency_info_controller.h"
#include "game/shop/shop_purchase.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(EventShopPanel, buyItemListViewManager, currencyInfoController, purchase)

using Goods = ShopBuyItemListViewItem::Kind;

void EventShopPanel::Open(const EventRewardSceneEntity& row) {
    eventId = row.eventId;
    slot = row.slot;
    run(begin(), "way");
}
Task EventShopPanel::begin() {
    isBusy = true;
    buyItemListViewManager->CreateList(Goods::EVENT, eventId, slot);
    buyItemListViewManager->SetMode(ShopListViewManager::InitMode::INTO);
    showItems();
    co_await until([this] { return !buyItemListViewManager->isMoving(); });
    awaitChoice();
}
void EventShopPanel::showItems() {
    currencyInfoController->RefreshCurrencyInfo(Goods::EVENT, eventId, true);
    if (auto height = currencyInfoController->ItemBaseWindowHeight()) screen->placeInfo(*height);
}
void EventShopPanel::takeRoomOfTabs(float height) { raise(*buyItemListViewManager, height); }
void EventShopPanel::Quit() {
    // Ends begin if it still waits for the list; otherwise it would go on to awaitChoice for a
    // list that is destroyed below.
    stop("way");
    purchase->Quit();
    buyItemListViewManager->DestroyList();
    isBusy = false;
}
void EventShopPanel::Refresh() {
    showItems();
    buyItemListViewManager->ModifyList();
    awaitChoice();
}
void EventShopPanel::awaitChoice() {
    isBusy = false;
    buyItemListViewManager->SetInput([this](int32_t index) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        OnSelectBuyItem(index);
    });
}
// bought is the id of the shop entry, not a number of pieces. Input stays locked until
// CheckTutorial calls back.
void EventShopPanel::explain(int32_t bought) { // what it is good for, once
    EventTutorialMaster::CheckTutorial(eventId, EventTutorialMaster::OpenType::SHOP_BUY_AFTER, whileAlive([this] {
                                           if (isBusy) Refresh();
                                       }),
                                       {bought});
}
void EventShopPanel::OnSelectBuyItem(int32_t index) {
    isBusy = true;
    auto goods = buyItemListViewManager->GetItem(index);
    auto& shop = *goods->Shop;
    // All three must hold; goods that are merely sold out still go on to the purchase. Here
    // nothing is bought, and the notice's callback unlocks the list through Refresh.
    if (shop.IsSoldOut() && shop.GetIsNotHavingShopItemReceived() && shop.GetIsAlreadyInPossession(false))
        return CommonUI::Instance()->OpenNotificationDialog(
            {}, LocalizationManager::Format("EVENT_SHOP_RECEIVED_ITEM_BEFORE", goods->NameText()),
            Callback(whileAlive([this] {
                if (isBusy) Refresh();
            })));
    // Set before Buy, because the result callback below hands boughtCount to the level-up effect.
    purchase->onBought = [this](auto& shop, int32_t count) {
        boughtCount = count;
        if (!ShopPurchase::isGift(*shop)) screen->PlayPurchaseSvtVoice(shop->id);
    };
    purchase->hush = [this] { screen->hush(); };
    purchase->playMusic = [this] { screen->playBGM(); };
    purchase->isHeldBack = [this] { return screen->IsShopVoiceWait(); };
    purchase->Buy(goods, whileAlive([this] {
                      showItems();
                      screen->titleInfo->UpdateEventItemInfo();
                  }),
                  whileAlive([this, goods](bool isBought) {
                      if (!isBusy) return; // the tab is left
                      if (!isBought) return Refresh();
                      screen->refreshHeader();
                      // The steps are chained, effect, tutorial, then Refresh, so the list takes
                      // no tap until the effect has called back.
                      screen->titleInfo->EventFactoryLvUpEffect(goods->Shop, boughtCount, whileAlive([this, goods] {
                                                                    if (isBusy) explain(goods->Shop->id);
                                                                }));
                  }));
}
}
