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
// The guide offers him three cards in each turn, then a free choice, and at last a treasure device with two more: he
// may play it behind them.
TEST(BalanceTest, TheFirstBattleLastsUntilItsTreasureDevice) {
    Balance balance;
    int32_t battles = 0;
    auto all = balance.fight(balance.master().constant("TUTORIAL_QUEST_ID1"), 1, 100, [&](TestBattle& battle) {
        std::vector<int32_t> places{0, 1, 2};
        for (int32_t i = battles++ % 6; i > 0; --i) std::ranges::next_permutation(places);
        battle.stage.choose = [=, &data = battle.data, strongest = battle.stage.choose](const Cards& cards) {
            constexpr int32_t Free = 4, Device = 5;
            if (data.turnCount == Free) return strongest(cards);
            return data.turnCount < Free ? Ids(std::vector(places)) : Ids{0, 1, Device};
        };
    });
    EXPECT_EQ(all.won, 1);
    EXPECT_EQ(all.ours, 1);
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
