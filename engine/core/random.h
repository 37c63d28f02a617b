#pragma once
// Chance for show: idle motions, order of tips, a voice out of several. Battle rules have their own streams, which
// both ends can repeat. Tests that depend on it call seedRandom() first.
#include <cstdint>

namespace engine {
int32_t randomRange(int32_t from, int32_t below); // the upper end is left out; `from` when the range is empty
float randomRange(float from, float to);          // the upper end can come up
void seedRandom(uint32_t seed);
}
