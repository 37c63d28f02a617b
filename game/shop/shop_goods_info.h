#pragma once
// Opens what the player can read about goods: the card, the item, or words of their own.

namespace game {
struct ShopBuyItemListViewItem;

struct ShopGoodsInfo {
    static bool isThere(const ShopBuyItemListViewItem& goods);
    static void open(const ShopBuyItemListViewItem& goods);
};
}
