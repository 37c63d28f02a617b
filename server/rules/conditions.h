#pragma once
// What the master data ask before something is in force. The server judges the kinds that its world uses; any other
// isn't met, and stands in the log as an error.
#include "server/call.h"

namespace server {
int64_t countOf(const Player& player, int64_t kind, int64_t target); // how far the player is
bool isMet(const Player& player, int64_t now, int64_t kind, int64_t target, int64_t value);
}
