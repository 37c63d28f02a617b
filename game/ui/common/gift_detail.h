#pragma once
// Tells the player what a gift is: an item's text, the status of a servant, of equipment or of a code, a costume. The
// window closes by itself.
#include "engine/core/list.h"

namespace game {
using namespace engine;
struct GiftEntity;
// Nothing happens for kinds that have no window. Of a costume a mission tells how it comes, others what it is.
void openGiftDetail(const GiftEntity& gift, bool isOfMission = false);

// A row with several gifts shows one after the other in its icon, for three seconds each. All rows change together.
Ref<GiftEntity> giftShownNow(const List<Ref<GiftEntity>>& gifts);
float giftAlphaNow(const List<Ref<GiftEntity>>& gifts); // of that icon, which fades from one to the next
}
