#pragma once
// Events that come back under their own numbers: whoever was there before begins them anew.
#include "server/call.h"

namespace server {
// Points, boxes, stocks and missions are as on the first day, and quests give their rewards again. What the player has
// won stays his, and so do the stories in his archive.
void beginReturned(Call& call);
}
