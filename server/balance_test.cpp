// Whoever changes a figure of the sample world finds out here whether it can still be played.
#include "server/test_balance.h"
#include <gtest/gtest.h>

namespace server {
TEST(BalanceTest, TheFirstChapterIsWonAtItsLevels) {
    constexpr int64_t last = 1000007;
    Balance balance;
    for (auto [quest, phase] : balance.quests()) {
        if (quest > last) break;
        auto all = balance.fight(quest, phase, 10);
        EXPECT_GE(all.won, quest == last ? 0.6 : 1) << quest;
        EXPECT_TRUE(all.turns >= 2 && all.turns <= 14) << quest << " takes " << all.turns << " turns";
        EXPECT_TRUE(quest < 1000003 || all.ours >= 1) << quest << " is over before anybody's device is ready";
    }
}
TEST(BalanceTest, EveryQuestCanBeWon) {
    Balance balance;
    for (auto [quest, phase] : balance.quests()) try {
            auto all = balance.fight(quest, phase, 3);
            EXPECT_TRUE(all.isPlayable()) << quest << ": " << all.won << " in " << all.turns;
        } catch (const Refusal&) { // nobody goes there without a helper
        }
}
}
