#pragma once
// What the player has of the currencies beside a list of goods. An event's items lie in a window, which also tells how
// long its goods are sold; many of them in a larger one.
#include "game/shop/event_item_window_maker.h"
#include "game/shop/shop_buy_item_list_view_manager.h"

namespace game {
class EventItemComponent;

class ShopCurrencyInfoController : public BaseMonoBehaviour {
public:
    using Kind = ShopBuyItemListViewItem::Kind;
    Wired<GameObject> currencyWindow, shopEventItemWindowPanel;
    Wired<ShopPriceComponent> currency;
    Wired<Sprite> shopEventItemWindow, shopEventItemLimitOverWindow;
    WiredList<EventItemComponent> shopEventItemDrawList{EventItemWindowMaker::NORMAL_MAX_COUNT};
    WiredList<EventItemComponent> shopEventItemDrawLimitOverList{EventItemWindowMaker::MOST};
    Wired<Label> eventItemTimeLabel;

    // Hidden where nothing is paid. `isEventShop`: on the event's own screen, along its lower edge.
    void RefreshCurrencyInfo(Kind kind, int32_t eventId = 0, bool isEventShop = false);
    // How high what lies above the window stands; nothing while there is no window.
    std::optional<int32_t> ItemBaseWindowHeight() const { return itemBaseWindowHeight; }
    void update() override;
    COMPONENT(ShopCurrencyInfoController)

private:
    void RefreshEventItemInfo(bool isEventShop);
    void UpdateRemainTime();
    Kind kind = Kind::NONE;
    int32_t eventId = 0;
    int64_t shownAt = 0;
    std::optional<int32_t> itemBaseWindowHeight;
};
}
