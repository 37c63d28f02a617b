#pragma once
// The two questions that every family asks about the signed-in player. The network client answers them: it corrects
// the device's clock by what the server said last.
#include <cstdint>

namespace game {
int64_t serverTime(); // seconds since 1970, by the server's clock
int64_t userId();     // 0 before the first login
}
