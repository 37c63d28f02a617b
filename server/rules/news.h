#pragma once
// What the news tell today. An entry of announcements.json comes on the day of its "addtime", is new for a week, and
// leaves after its "until". One about an "event" has the event's days, also when it comes back.
#include "server/world.h"

namespace server {
struct Days { // the moments of a first and a last one
    int64_t first = 0, last = 0;
};
Days daysOf(const MasterData& master, int64_t eventId);
// A page of content/samples/web/ as it is today: {{days 80010}} are an event's dates, {{weekdays 80010}} the same in a
// week's plan, {{detail 80010}} its own words; {{pause}} is when nobody can summon for stones, {{way 7}} what opens a
// summon, {{goods 401}} what a shop calls its goods.
std::string pageOf(const MasterData& master, const std::string& name);
Value newsOf(World& world);
std::string lastNewsDay(World& world); // "2027-03-08": the latest entry's, which may have left since
}
