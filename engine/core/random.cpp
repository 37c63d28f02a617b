/*
 * Both ranges draw from one generator, seeded from the device at first use; seedRandom() makes
 * later draws repeatable.
 */
#include "engine/core/random.h"
#include <random>

namespace engine {
static std::mt19937& generator() {
    static std::mt19937 g(std::random_device{}());
    return g;
}
int32_t randomRange(int32_t from, int32_t below) {
    // The distribution includes both ends, hence the - 1: (0, 3) gives 0, 1 or 2.
    return below <= from ? from : std::uniform_int_distribution<int32_t>(from, below - 1)(generator());
}
float randomRange(float from, float to) {
    return from + (to - from) * (float(generator()()) / float(std::mt19937::max()));
}
void seedRandom(uint32_t seed) { generator().seed(seed); }
}
