/*
 * Checks the bands of WeightRate key by key, and the spread of random indices over many draws.
 */
#include "game/common/weight_rate.h"
#include <gtest/gtest.h>

using namespace game;

static std::string bands(const WeightRate<char>& rate) {
    std::string all;
    for (int32_t key = 0; key < rate.getTotalWeight(); ++key) all += rate.getData(key);
    return all;
}

TEST(WeightRate, FirstValueOwnsTheTopBand) {
    WeightRate<char> rate;
    rate.setWeight(3, 'a');
    rate.setWeight(0, 'b');
    rate.setWeight(1, 'c');
    // Of 4 keys 'a' takes the upper three, 1 to 3; 'b' has no weight and so no key.
    EXPECT_EQ(bands(rate), "caaa");
    rate.SetAdjust();
    // The weights are now 4, 1 and 2.
    EXPECT_EQ(bands(rate), "ccbaaaa");
    rate.ReverseWeight();
    // Sorted, 'a' 4, 'c' 2 and 'b' 1 swap from the ends inwards: 'a' gets 1 and 'b' 4. The new
    // order also moves the bands.
    EXPECT_EQ(bands(rate), "bbbbcca");
    rate.removeWeight('b');
    EXPECT_EQ(bands(rate), "cca");
    EXPECT_EQ(rate.getData(-1), '\0');
}

TEST(WeightRate, RandomIndexFollowsTheWeights) {
    engine::seedRandom(1);
    const int32_t weights[] = {0, 3, 1};
    int32_t hits[3] = {};
    for (int32_t i = 0; i < 4000; ++i) ++hits[RandomUtility::GetRandomRangeIndex(weights, -1)];
    EXPECT_EQ(hits[0], 0);
    // 4000 draws at 3 of 4 give 3000, with a standard deviation of about 27.
    EXPECT_NEAR(hits[1], 3000, 150);
    EXPECT_EQ(RandomUtility::GetRandomRangeIndex({}, -1), -1);
}
