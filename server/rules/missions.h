#pragma once
// Missions of events and of the master: which run now, and what the player's deeds bring them on by.
#include "server/call.h"

namespace server {
// Starts what has begun, and starts daily and weekly ones anew when their time has come.
void refreshMissions(Call& call);
// A quest was won: missions that count victories move on, and what is reached is announced.
void countQuest(Call& call, int64_t questId);
}
