#pragma once
// What the player has of the currencies beside a list of goods; for an event's goods also how long they are sold.
#include "game/shop/shop_buy_item_list_view_manager.h"

namespace engine {
class Grid;
}
namespace game {
class ShopCurrencyInfoController : public BaseMonoBehaviour {
public:
    using Kind = ShopBuyItemListViewItem::Kind;
    Wired<Grid> grid;
    WiredList<ShopPriceComponent> items{12}; // as many as an event has at most
    Wired<Label> eventItemTimeLabel;

    void RefreshCurrencyInfo(Kind kind, int32_t eventId = 0); // hidden where nothing is paid
    void update() override;
    COMPONENT(ShopCurrencyInfoController)

private:
    std::vector<Ref<ItemEntity>> currencies() const;
    void UpdateRemainTime();
    Kind kind = Kind::NONE;
    int32_t eventId = 0;
    int64_t shownAt = 0;
    float lineWidth = 0;
};
}
