#pragma once
// What the news tell today. An entry of announcements.json comes on the day of its "addtime", is new for a week, and
// leaves after its "until". One about an "event" has the event's days, also when it comes back; one about a
// "closingEvent" the days after its end on which its rewards can still be had.
#include "server/world.h"

namespace server {
struct Days { // the moments of a first and a last one
    int64_t first = 0, last = 0;
};
Days daysOf(const MasterData& master, int64_t eventId);
Value newsOf(World& world);
std::string lastNewsDay(World& world); // "2027-03-08": the latest entry's, which may have left since
}
