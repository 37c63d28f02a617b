#pragma once
// What the news tell today. An entry of announcements.json comes on the day of its "addtime", is new for a week, and
// leaves after its "until".
#include "server/world.h"

namespace server {
Value newsOf(World& world);
std::string lastNewsDay(World& world); // "2027-03-08": the latest entry's, which may have left since
}
