#pragma once
// The privilege that takes one servant to its last ascension in a single step. It is open for some time after the
// player got it.
#include <cstdint>

namespace game {
bool IsEnableSpecialAscension();
int64_t specialAscensionEnd(); // in server time; 0 when the player hasn't the privilege
}
