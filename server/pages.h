#pragma once
// Pages that the client shows in its web view. Most are files of content/samples/web/; these two are made of the same
// rows that decide what a player draws.
#include "server/world.h"

namespace server {
std::string pageOfSummon(World& world, int64_t summonId); // with everybody's rate
std::string pageOfBoxes(World& world);                    // what each box of the lotteries holds
}
