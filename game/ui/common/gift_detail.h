#pragma once
// Tells the player what a gift is: an item's text, the status of a servant, of equipment or of a code, a costume. The
// window closes by itself.
#include "engine/core/record.h"

namespace game {
struct GiftEntity;
void openGiftDetail(const GiftEntity& gift); // nothing for kinds that have no window
}
