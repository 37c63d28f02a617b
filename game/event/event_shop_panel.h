/*
 * Declares the panel that lists an event's goods and carries a choice through to its purchase.
 */
#pragma once
// An event's goods, on the event's own screen.
#include "game/event/event_reward_panel.h"

namespace game {
class ShopBuyItemListViewManager;
class ShopCurrencyInfoController;
class ShopPurchase;

class EventShopPanel : public EventRewardPanel {
public:
    Wired<ShopBuyItemListViewManager> buyItemListViewManager;
    Wired<ShopCurrencyInfoController> currencyInfoController;
    Wired<ShopPurchase> purchase;

    Type kind() const override { return Type::EVENT_ITEM; }
    void Open(const EventRewardSceneEntity& row) override;
    void Quit() override;
    void Refresh() override;
    bool IsInput() const override { return !isBusy; }
    void takeRoomOfTabs(float height) override;
    COMPONENT(EventShopPanel)

private:
    Task begin();
    void showItems();
    void awaitChoice();
    void OnSelectBuyItem(int32_t index);
    void explain(int32_t bought);
    int32_t eventId = 0, slot = 0, boughtCount = 0;
    // Set while the list moves in or a purchase runs. Callbacks that find it false do nothing
    // more, because Quit has cleared it.
    bool isBusy = false;
};
}
