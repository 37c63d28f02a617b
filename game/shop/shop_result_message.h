#pragma once
// What a purchase brought, in words: it speaks of what the server did, so it is asked once the tables have changed.
#include <cstdint>
#include <string>

namespace engine {
template<class T> class Ref;
}
namespace game {
struct ItemEntity;
struct ShopBuyItemListViewItem;
struct ShopEntity;

// What a lottery gave. A reply that doesn't name it leaves it as the newest of the player's purchases.
engine::Ref<ShopEntity> drawnGoods(const ShopEntity& bought, int32_t namedId);
// `drawn` is what a lottery gave, or nothing. Some goods have words of their own, which `isPlain` leaves out.
std::string shopResultMessage(const ShopBuyItemListViewItem& goods, const engine::Ref<ShopEntity>& drawn,
                              int32_t buyCount, bool isPlain = false);
std::string gainMessage(const ItemEntity& item, int64_t number); // of what was exchanged elsewhere
}
