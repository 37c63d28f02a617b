#pragma once
// Pages that the client shows in its web view. Most are files of content/samples/web/, the others are made of the same
// rows that decide what a player draws.
#include "server/world.h"

namespace server {
// A file as it reads today: {{days 80010}} are an event's dates, {{closing 80010}} the last day of its rewards,
// {{weekdays 80010}} the same in a week's plan,
// {{detail 80010}} its own words; {{pause}} is when nobody can summon for stones, {{way 7}} what opens a summon,
// {{goods 401}} what a shop calls its goods.
std::string pageOf(const MasterData& master, const std::string& name);
std::string pageOfSummon(World& world, int64_t summonId); // with everybody's rate
std::string pageOfBoxes(const World& world);              // what each box of the lotteries holds
}
