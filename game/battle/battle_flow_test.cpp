/*
 * Plays battles on a silent stage and checks how they come out. A test describes both sides in a
 * TestBattle and replaces hooks of its stage: tactics acts for the player, continues says whether
 * to go on after a defeat. Then play() runs the state machine to the end or to a named state.
 * Tests that alter rows of the master tables first build an empty TestBattle, which loads them,
 * and pass isLoaded as false for their own battles. Where the log is compared with an empty text,
 * a single message fails the test.
 */
#include "engine/core/test_log.h"
#include "game/battle/test_battle.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include <gtest/gtest.h>

using namespace game;

// Looks up the first word of each step in the rules' graph by reflection, so a method that was
// renamed or removed shows up here without a battle having to reach its state.
TEST(BattleFlow, TheRoadThroughABattleNamesOnlyWhatIsThere) {
    auto rules = Resources::object("Battle/BattleRules");
    ASSERT_TRUE(rules && rules->get<BattleLogic>() && rules->get<StateMachine>());
    auto& logic = rules->get<BattleLogic>()->classType();
    auto& stage = BattleStage::staticType();
    for (auto& state : rules->get<StateMachine>()->graph()->states) {
        for (auto& step : state.steps) {
            auto& word = step.words[0];
            bool isShow = word.starts_with("Performance.");
            // A word may also be "wait" or the name of a type. The prefix "Performance." has 12
            // characters, so substr(12) leaves the bare name of the stage's method.
            EXPECT_TRUE(word == "wait" || findType(word) ||
                        (isShow ? stage.has(word.substr(12), 0) : logic.has(word, 0)))
                << state.name << ": " << word;
        }
    }
    EXPECT_EQ(takeLog(), "");
}

TEST(BattleFlow, EndsAsTheFieldStands) {
    // The numbers have to match those of win_lose, which is compared with them directly.
    enum { WON = 1, LOST, RETIRED };
    using Act = std::function<void(SilentStage&)>;
    Act plays = [](SilentStage& stage) { stage.logic->endSelectSkillFaze(); };
    Act retires = [](SilentStage& stage) { stage.logic->playRetire(); };
    // The count is above 1 only after a continue. From then on the enemies are weakened each time
    // tactics is asked, so the second wave falls as well.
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
    // Waves count from 0, so the one who wins both ends at 1 and the others never leave 0.
    for (auto& c :
         {Case{"beaten", plays, 0, LOST, 0, false}, Case{"beaten again", plays, 2, LOST, 0, false},
          Case{"goes on and wins", winsAfterDefeat, 1, WON, 1, true}, Case{"gives up", retires, 0, RETIRED, 0, true}}) {
        TestBattle battle({.party = weak, .enemies = {strong, strong}, .questId = 1000002});
        int32_t left = c.continues;
        battle.stage.tactics = c.act;
        // With continues at 2 this says yes twice and no the third time: three defeats, and
        // continueCount ends at 3.
        battle.stage.continues = [&] { return left-- > 0; };
        ASSERT_TRUE(battle.play()) << c.what << ": " << battle.fsm().state();
        EXPECT_EQ(battle.data.win_lose, c.result) << c.what;
        EXPECT_EQ(battle.data.wavecount, c.wave) << c.what;
        EXPECT_EQ(battle.data.continueCount, 1 + c.continues) << c.what;
        EXPECT_EQ(battle.data.checkAlivePlayers(), c.isAlive) << c.what;
    }
    EXPECT_EQ(takeLog(), "");
}

// Whoever stood up again when time is up would have lost at once.
TEST(BattleFlow, NobodyPaysForABattleThatIsLostAnyway) {
    TestBattle{}; // loads the tables
    auto stage = table<StageMaster>().getEntityFromId(1000002, 1, 1);
    struct Case {
        const char* what;
        int32_t attack, turns, asked;
    };
    // Only a defeat with turns left may ask for a continue. With a limit of 1 the defeat in turn 1
    // comes too late; with a limit of 2 the same defeat asks once.
    for (auto& c : {Case{"everybody stands", 1, 2, 0}, Case{"beaten in the last turn", 90000, 1, 0},
                    Case{"beaten before it", 90000, 2, 1}}) {
        stage->script = Value::dictionary({{"turn", c.turns}, {"LimitAct", 2}});
        TestBattle battle({.enemies = {{{990100, 1000000, c.attack, {{"maxActNum", 3}}}}, {{990100}}},
                           .questId = 1000002,
                           .isLoaded = false});
        int32_t asked = 0;
        // Counts the questions and declines; only a tenth one would get a yes.
        battle.stage.continues = [&] { return ++asked > 9; };
        ASSERT_TRUE(battle.play()) << c.what;
        EXPECT_EQ(std::tuple(asked, battle.data.win_lose, battle.data.turnCount > c.turns),
                  std::tuple(c.asked, 2, false))
            << c.what;
    }
    EXPECT_EQ(takeLog(), "");
}
TEST(BattleFlow, WhoLeavesACountedBattleKeepsWhatHeHasFelled) {
    // The two enemies with 10 HP are to fall before turn 2, while the one with 900000 keeps the
    // battle going until the retreat. The record must then still show 2.
    TestBattle battle({.party = TestSide(3, {100100, 30000, 5000}),
                       .enemies = {{{990400, 10, 1}, {990600, 10, 1}, {990400, 900000, 1}}},
                       .questId = 1003011});
    battle.stage.tactics = [](SilentStage& stage) {
        stage.data->turnCount == 2 ? stage.logic->playRetire() : stage.logic->endSelectSkillFaze();
    };
    ASSERT_TRUE(battle.play());
    EXPECT_EQ(battle.data.getQuestRecordJson()["knockdownNum"], 2);
    EXPECT_EQ(takeLog(), "");
}
TEST(BattleFlow, ADefeatThatEndsAQuestWellDoesSoAfterTheLastDropsToo) {
    TestBattle{}; // loads the tables
    // With this flag a defeat has to count as a win, although the party of one with 1 HP is
    // beaten.
    table<QuestMaster>().getEntityFromId(1000002)->flag |= int64_t(QuestEntity::Flag::BATTLE_RESULT_LOSE_QUEST_CLEAR);
    for (bool hasDrops : {false, true}) {
        TestFighter enemy{990100, 90000, 9000};
        if (hasDrops) enemy.script = {{"forceDropItem", 1}};
        TestBattle battle({.party = {{100100, 1, 1}}, .enemies = {{enemy}}, .questId = 1000002, .isLoaded = false});
        battle.stage.watch = [&](auto& record) { // his blow ends the battle, too
            // Once set, the flag stays: a plain assignment would let the next record of a player's
            // action clear it.
            battle.data.endbattleFlg |= battle.data.isEnemyID(record.actorId);
        };
        ASSERT_TRUE(battle.play());
        EXPECT_TRUE(battle.data.isResultWin()) << "with drops: " << hasDrops;
    }
}

TEST(BattleFlow, OfAQuestWithBranchesTheOneThatIsPlayedDecides) {
    TestBattle{}; // loads the tables
    // Makes quest 1000001 a branch of 1000002. The battle is set up with 1000002, yet the flag
    // that bars spells and skills is set on the branch.
    table<QuestPhaseMaster>().getEntityFromId(1000002, 1)->script =
        Value::dictionary({{"questSelect", Value::array({1000001})}});
    TestSetup setup{.questId = 1000002, .isLoaded = false};
    // The order matters: the flag stays in the table once it is set, so the pass without it has to
    // come first.
    for (bool isBarred : {false, true}) {
        if (isBarred) table<QuestMaster>().getEntityFromId(1000001)->flag |= int64_t(QuestEntity::Flag::HIDE_MASTER);
        TestBattle battle(setup);
        // Does nothing, so the battle rests in the tactical phase, the state at which play is told
        // to stop.
        battle.stage.tactics = [](SilentStage&) {};
        ASSERT_TRUE(battle.play("Faze_Tactical"));
        EXPECT_EQ(battle.data.areCommandSpellsBarred(), isBarred);
        EXPECT_EQ(battle.data.areMasterSkillsBarred(), isBarred);
    }
}

TEST(BattleFlow, AFaultyRowNeverStopsABattle) {
    // No enemy is meant to exist under this id. The battle then has to reach the state "Broken",
    // and the log has to name the step "FirstWave".
    TestBattle nobody({.enemies = {{{12345}}}});
    EXPECT_TRUE(nobody.play("Broken")) << "the player is told";
    EXPECT_NE(takeLog().find("FirstWave"), std::string::npos);

    TestBattle battle({.party = {{100100, 8000, 700, {{"skillId1", 1001001}, {"skillLv1", 77}}}, {100200}}});
    int32_t turns = 0;
    battle.stage.tactics = [&](SilentStage& stage) {
        // The first call tries a skill with an unknown id and leaves without ending the phase. The
        // battle can only finish if tactics is asked again after that.
        if (++turns > 1) return stage.logic->endSelectSkillFaze();
        auto skill = stage.data->getServantData(1)->getSelfSkillInfo(0);
        skill->skillId(99999999);
        stage.logic->wantUseSkill(skill, 1, -1);
    };
    EXPECT_TRUE(battle.play()) << battle.fsm().state();
    // Throws the messages away unchecked, since faulty rows may well leave some and a later test
    // that expects an empty log would find them.
    takeLog();
}
