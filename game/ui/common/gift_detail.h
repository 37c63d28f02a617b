#pragma once
// Tells the player what a gift is: an item's text, the status of a servant, of equipment or of a code, a costume. The
// window closes by itself.
#include "engine/core/list.h"

namespace game {
using namespace engine;
struct GiftEntity;
void openGiftDetail(const GiftEntity& gift); // nothing for kinds that have no window

// A row with several gifts shows one after the other in its icon, for three seconds each. All rows change together.
Ref<GiftEntity> giftShownNow(const List<Ref<GiftEntity>>& gifts);
}
