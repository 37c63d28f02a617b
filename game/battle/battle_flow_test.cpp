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

TEST(BattleFlow, EndsAsTheFieldStands) {
    enum { WON = 1, LOST, RETIRED };
    using Act = std::function<void(SilentStage&)>;
    Act plays = [](SilentStage& stage) { stage.logic->endSelectSkillFaze(); };
    Act retires = [](SilentStage& stage) { stage.logic->playRetire(); };
    Act winsAfterDefeat = [](SilentStage& stage) {
        if (stage.data->continueCount > 1) {
            for (auto& enemy : stage.data->enemy_datalist) enemy->hp = 1;
        }
        stage.logic->endSelectSkillFaze();
    };
    TestSide weak = {{100100, 1}, {100200, 1}, {100300, 1}}, strong = {{990100, 1000000, 90000}};
    struct Case {
        const char* what;
        Act act;
        int32_t continues, result, wave; // the count starts at 1
        bool isAlive;
    };
    for (auto& c :
         {Case{"beaten", plays, 0, LOST, 0, false}, Case{"beaten again", plays, 2, LOST, 0, false},
          Case{"goes on and wins", winsAfterDefeat, 1, WON, 1, true}, Case{"gives up", retires, 0, RETIRED, 0, true}}) {
        TestBattle battle({.party = weak, .enemies = {strong, strong}, .questId = 1000002});
        int32_t left = c.continues;
        battle.stage.tactics = c.act;
        battle.stage.continues = [&] { return left-- > 0; };
        ASSERT_TRUE(battle.play()) << c.what << ": " << battle.fsm().state();
        EXPECT_EQ(battle.data.win_lose, c.result) << c.what;
        EXPECT_EQ(battle.data.wavecount, c.wave) << c.what;
        EXPECT_EQ(battle.data.continueCount, 1 + c.continues) << c.what;
        EXPECT_EQ(battle.data.checkAlivePlayers(), c.isAlive) << c.what;
    }
    EXPECT_EQ(takeLog(), "");
}

TEST(BattleFlow, AFaultyRowNeverStopsABattle) {
    TestBattle nobody({.enemies = {{{12345}}}});
    EXPECT_TRUE(nobody.play("Broken")) << "the player is told";
    EXPECT_NE(takeLog().find("FirstWave"), std::string::npos);

    TestBattle battle({.party = {{100100, 8000, 700, {{"skillId1", 1001001}, {"skillLv1", 77}}}, {100200}}});
    int32_t turns = 0;
    battle.stage.tactics = [&](SilentStage& stage) {
        if (++turns > 1) return stage.logic->endSelectSkillFaze();
        auto skill = stage.data->getServantData(1)->getSelfSkillInfo(0);
        skill->skillId(99999999);
        stage.logic->wantUseSkill(skill, 1, -1);
    };
    EXPECT_TRUE(battle.play()) << battle.fsm().state();
    takeLog();
}
