/*
 * Draws random numbers from one shared generator, and builds weighted picks and enhancement grades
 * on them.
 */
#include "server/rules/chance.h"
#include <numeric>
#include <random>

namespace server::chance {
static std::mt19937& generator() {
    static std::mt19937 all{std::random_device{}()};
    return all;
}
void seed(uint32_t number) { generator().seed(number); }
int64_t below(int64_t limit) {
    // The distribution needs an upper bound not below 0, so a limit of 0 or less gives 0.
    return std::uniform_int_distribution<int64_t>(0, std::max<int64_t>(limit, 1) - 1)(generator());
}
size_t pick(const std::vector<int64_t>& weights) {
    auto left = below(std::accumulate(weights.begin(), weights.end(), int64_t(0)));
    for (size_t i = 0; i < weights.size(); ++i) {
        // With weights 2, 3, 5 a draw of 4 goes to 2, then to -1: index 1.
        if ((left -= weights[i]) < 0) return i;
    }
    return 0;
}
int64_t successGrade(int64_t great) {
    constexpr int64_t Super = 3;
    great = std::min(great, 100 - Super);
    return int64_t(pick({100 - Super - great, great, Super})) + 1;
}
int64_t applyGrade(int64_t exp, int64_t grade) { return exp * (1 + grade) / 2; }
}
