#pragma once
// What the master data ask before something is in force. The server judges the kinds that its world uses.
#include "server/call.h"

namespace server {
bool isMet(const Player& player, int64_t now, int64_t kind, int64_t target, int64_t value);
}
