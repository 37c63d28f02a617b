#pragma once
// Luck. One generator for the whole server; a test that needs a certain result gives it a seed.
#include <cstdint>
#include <vector>

namespace server::chance {
void seed(uint32_t number);
int64_t below(int64_t limit);                     // 0 to limit - 1
size_t pick(const std::vector<int64_t>& weights); // an index, by weight; 0 when all are 0

// How well an enhancement went: 1, now and then 2 (one and a half times the experience), seldom 3 (twice).
constexpr int64_t Great = 12; // in a hundred, for 2
int64_t successGrade(int64_t great = Great);
int64_t applyGrade(int64_t exp, int64_t grade);
}
