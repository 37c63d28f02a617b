#include "engine/core/test_log.h"
#include "game/battle/test_battle.h"
#include <gtest/gtest.h>

using namespace game;

TEST(BattleFlow, TheRoadThroughABattleNamesOnlyWhatIsThere) {
    auto rules = Resources::object("Battle/BattleRules");
    ASSERT_TRUE(rules && rules->get<BattleLogic>() && rules->get<StateMachine>());
    auto& logic = rules->get<BattleLogic>()->classType();
    auto& stage = BattleStage::staticType();
    for (auto& state : rules->get<StateMachine>()->graph()->states) {
        for (auto& step : state.steps) {
            auto& word = step.words[0];
            bool isShow = word.starts_with("Performance.");
            EXPECT_TRUE(word == "wait" || findType(word) ||
                        (isShow ? stage.has(word.substr(12), 0) : logic.has(word, 0)))
                << state.name << ": " << word;
        }
    }
    EXPECT_EQ(takeLog(), "");
}
