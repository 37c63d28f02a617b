/*
 * Checks that battle draws and battleSort give exact, written-down results, since a battle must
 * come out the same here as on the server. Seeding restarts a stream, and the static draws then
 * advance a count kept in the component that the fixture puts into the world. The fixture clears
 * the world afterwards, so the tests without it run with no such component and meet the fallback
 * answers. The sorting checks need no world at all.
 */
#include "game/battle/battle_random.h"
#include "game/battle/battle_utility.h"
#include <gtest/gtest.h>
#include <numeric>

using namespace game;
using engine::GameObject, engine::world;

struct BattleRandomTest : testing::Test {
    BattleRandom& random = world().addRoot(new GameObject("random")).add<BattleRandom>();
    ~BattleRandomTest() override { world().clear(); }
};

TEST_F(BattleRandomTest, DrawsTheNumbersThatTheServerDraws) {
    BattleRandom::setSeed(1);
    for (int32_t expected : {248, 110, 467, 771}) EXPECT_EQ(BattleRandom::getNext(1000), expected);
    EXPECT_EQ(random.logicCount, 4);
    EXPECT_EQ(BattleRandom::getGutsNext(1000), 248) << "guts have a stream of their own";

    BattleRandom::setSeed(1);
    // The same draws on a wider range: 534011718 / 2147483647 is about 0.2487, which gives the 248
    // out of 1000 above.
    EXPECT_EQ(BattleRandom::getNext(2147483647), 534011718);
    EXPECT_EQ(BattleRandom::getNext(2147483647), 237820880);
    EXPECT_EQ(BattleRandom::getRandom(0, 2147483647), 1002897798);
}

TEST_F(BattleRandomTest, GoesOnFromSavedCounts) {
    BattleRandom::setSeed(77);
    auto cards = BattleRandom::getShuffle(List<int32_t>{1, 2, 3, 4, 5});
    EXPECT_EQ(random.logicCount, 4);
    EXPECT_EQ(BattleRandom::getShuffle(List<int32_t>{1}).size(), 1u);
    EXPECT_EQ(random.logicCount, 4) << "one card needs no draw";
    BattleRandom::getRandom(900, 1100);
    int32_t next = BattleRandom::getNext(100000);

    BattleRandom::setSeed(77);
    // Four draws for shuffling five cards plus one for getRandom make five, so the next draw is
    // the sixth. The second adjustment must not move the stream any further.
    random.logicCount = 5;
    BattleRandom::adjustment();
    BattleRandom::adjustment();
    EXPECT_EQ(BattleRandom::getNext(100000), next);
}

TEST(BattleRandom, AnswersWithoutABattle) {
    // With no component, getNext gives the highest value below its limit, getRandom its lower
    // bound, and a shuffle keeps the order.
    EXPECT_EQ(BattleRandom::getNext(7), 6);
    EXPECT_EQ(BattleRandom::getRandom(3, 9), 3);
    EXPECT_EQ(BattleRandom::getShuffle(List<int32_t>{1, 2, 3}), (List<int32_t>{1, 2, 3}));
}

TEST(BattleSort, LeavesEqualOnesWhereTheServerDoes) {
    auto sorted = [](int32_t count, auto compare) {
        std::vector<int32_t> list(size_t(count), 0);
        std::iota(list.begin(), list.end(), 0);
        battleSort(list, compare);
        return list;
    };
    auto isOdd = [](int32_t a, int32_t b) { return a % 2 - b % 2; };
    EXPECT_EQ(sorted(3, [](int32_t a, int32_t b) { return (b == 2) - (a == 2); }), (std::vector{2, 1, 0}));
    EXPECT_EQ(sorted(6, isOdd), (std::vector{0, 2, 4, 1, 3, 5}));
    // Equal elements don't keep their order here, so neither a stable sort nor another unstable
    // one can stand in for battleSort.
    EXPECT_EQ(sorted(20, isOdd), (std::vector{0, 2, 16, 4, 6, 14, 8, 18, 10, 12, 17, 15, 13, 9, 7, 5, 3, 1, 11, 19}));

    for (int32_t always : {-1, 1}) { // a comparison that contradicts itself loses nobody
        auto list = sorted(100, [=](int32_t, int32_t) { return always; });
        // Sorting the result must give 0 to 99 again, which shows that nothing was dropped or
        // doubled.
        std::ranges::sort(list);
        EXPECT_EQ(list, sorted(100, [](int32_t a, int32_t b) { return a - b; }));
    }
}
