#pragma once
// What a purchase brought, in words: it speaks of what the server did, so it is asked once the tables have changed.
#include <cstdint>
#include <string>

namespace engine {
template<class T> class Ref;
}
namespace game {
struct ShopBuyItemListViewItem;
struct ShopEntity;

// `drawn` is what a lottery gave, or nothing. Some goods have words of their own, which `isPlain` leaves out.
std::string shopResultMessage(const ShopBuyItemListViewItem& goods, const engine::Ref<ShopEntity>& drawn,
                              int32_t buyCount, bool isPlain = false);
}
