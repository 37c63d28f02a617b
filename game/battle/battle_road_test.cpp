// The road through a battle: what holds in each of its states, and that a battle closed anywhere on it ends alike.
#include "engine/core/test_log.h"
#include "game/battle/test_road.h"
#include "game/masterdata/tables/system/constant.h"
#include <gtest/gtest.h>

namespace game {
FIELDS(RoadStep)
}
using namespace game;

// Says for each state of the battle's machine which conditions the watch has to find there, as a
// set of flags. A state needs an entry even if nothing holds in it, because the test below fails
// for a state without one.
static RoadWatch::Rules whatHolds() {
    using W = RoadWatch;
    RoadWatch::Rules rules;
    // Splits the names at blanks and gives all of them the same flags. A name listed twice would
    // keep the flags of the later call.
    auto in = [&](const char* states, uint32_t what) {
        std::istringstream names(states);
        for (std::string name; names >> name;) rules[name] = what;
    };
    in("Idle Quest Assets FirstWave SavedQuest SavedWave Broken", W::NOTHING);
    in("QuestStart Opening OpeningPlays OpeningGoes Wave", W::PLAYS);
    // Neighbouring literals are joined without a gap, so each piece but the last has to end with a
    // blank. Otherwise two names would become one and both states would lose their rule.
    in("SavedAssets SavedStart WaveStart FieldWave FieldWaveActs Boost BoostActs WaveBuff WaveBuffActs FirstEntry "
       "FirstEntryActs EnemyWave EnemyWaveActs Behavior BehaviorActs Gimmick GimmickActs Turn TurnActs TurnCheck",
       W::DEALT);
    in("TurnEntry TurnEnters TurnEntering Tactical", W::PLAYS | W::DEALT);
    // These are the only states that also ask for SAVED.
    in("Tutorial wait_tuto Faze_Tactical", W::PLAYS | W::AIMS | W::HAND | W::SAVED);
    in("SkillTarget Skill Spell Cards", W::PLAYS | W::AIMS | W::HAND);
    in("SkillActs Stars StarsRefresh StarsAdd StarsRecovery SkillEnd SkillSeen SkillCheck SpellActs SpellReport "
       "SpellError "
       "SpellEnd",
       W::DEALT);
    in("SkillEntry SkillEnters SkillEntering SkillOver Entry Enters Entering Raid ToTactical", W::PLAYS | W::DEALT);
    in("Chosen ToBattle ActionBattle Drops ActionEnd Progress ActionCheck", W::CHOSEN);
    in("EntryCheck Won NextWave QuestWon Defeated Continue DefeatedInTurn ContinueTurn LostShown Lost LostWell Retreat "
       "Retire RetireError",
       W::NOTHING);
    in("LastDrops LastDropsFly Report Reporting ReportError Reported Result End", W::DECIDED);
    return rules;
}

// What needs content of its own, a server that refuses, or a developer who tries a treasure device.
static const std::set<std::string> unwalked = {"Behavior>BehaviorActs",
                                               "BehaviorActs>Gimmick",
                                               "Boost>BoostActs",
                                               "BoostActs>WaveBuff",
                                               "Defeated>LostShown",
                                               "DefeatedInTurn>LostShown",
                                               "EnemyWave>EnemyWaveActs",
                                               "EnemyWaveActs>Behavior",
                                               "Enters>EntryCheck",
                                               "EntryCheck>Defeated",
                                               "EntryCheck>Won",
                                               "FieldWave>FieldWaveActs",
                                               "FieldWaveActs>Boost",
                                               "FirstEntry>FirstEntryActs",
                                               "FirstEntryActs>EnemyWave",
                                               "Gimmick>GimmickActs",
                                               "GimmickActs>Turn",
                                               "LostShown>Lost",
                                               "LostWell>Report",
                                               "Progress>Won",
                                               "ReportError>Reporting",
                                               "Reporting>ReportError",
                                               "Retire>RetireError",
                                               "RetireError>Retire",
                                               "Skill>SkillEnd",
                                               "SkillEnd>SkillSeen",
                                               "SkillEnters>SkillCheck",
                                               "SkillSeen>Tutorial",
                                               "SpellError>SpellReport",
                                               "SpellReport>SpellError",
                                               "Tactical>ActionCheck",
                                               "Turn>TurnActs",
                                               "TurnActs>TurnCheck",
                                               "TurnCheck>DefeatedInTurn",
                                               "TurnCheck>Won",
                                               "TurnEntering>TurnCheck",
                                               "TurnEnters>TurnCheck",
                                               "TurnEnters>TurnEntering",
                                               "TurnEntry>TurnEnters",
                                               "Tutorial>Faze_Tactical",
                                               "WaveBuff>WaveBuffActs",
                                               "WaveBuffActs>FirstEntry",
                                               "wait_tuto>Tutorial",
                                               "wait_tuto>Spell",
                                               "wait_tuto>Chosen",
                                               "Faze_Tactical>Chosen"};

TEST(BattleRoad, HoldsInEachStateWhatThosePlayingThereRelyOn) {
    // One watch for all battles: the edges they walk add up, and the check at the end asks for
    // their sum.
    RoadWatch watch;
    watch.rules = whatHolds();
    TestBattle{TestSetup()};
    RoadBattle::loadSkills();
    for (uint32_t number = 1; number <= 60; ++number) {
        // For 15, 30, 45 and 60 the quest played counts as a tutorial. The row is written anew for
        // each number, so that the setting doesn't stay for the next battle.
        table<ConstantMaster>().Updated(Value::array(
            {Value::dictionary({{"name", "TUTORIAL_QUEST_ID1"}, {"value", number % 15 == 0 ? 1000002 : -1}})}));
        BattleData::DeleteContinueData();
        auto setup = RoadBattle::setup(number);
        // The number is also the count of frames before closing: 35 closes after 35 frames, or 3.5
        // seconds. Different multiples of 5 thus break off at different points of the road.
        if (number % 5 == 0) { // one that was closed
            TestBattle battle(setup);
            RoadPlayer::join(battle);
            for (uint32_t frame = 0; frame < number; ++frame) world().frame(0.1);
        }
        TestBattle battle(setup);
        RoadPlayer::join(battle);
        // Joins only the battle that is played to its end, not the one that was closed before it.
        watch.join(battle);
        // 20, 40 and 60 retire when they have to choose. They are multiples of 5 as well, so all
        // three retire from a resumed battle.
        if (number % 20 == 0) battle.stage.tactics = [](SilentStage& stage) { stage.logic->playRetire(); };
        // The faults belong to one battle and are reported with its number, while the edges are
        // kept.
        watch.faults.clear();
        EXPECT_TRUE(battle.play()) << number << ": stands still in " << battle.fsm().state();
        for (auto& fault : watch.faults) ADD_FAILURE() << number << ": " << fault;
        // Later numbers would mostly repeat the failure. The check of the edges still runs, with
        // fewer battles behind it, so edges missing after such a break may only be a consequence.
        if (HasFailure()) break;
    }
    // Goes through the machine as the game loads it, so a new state without a rule or a new
    // transition that nobody walks fails here. Such a transition needs a battle that takes it or
    // an entry in unwalked.
    for (auto& state : Resources::object("Battle/BattleRules")->get<StateMachine>()->graph()->states) {
        EXPECT_TRUE(watch.rules.contains(state.name)) << state.name;
        for (auto& [event, target] : state.transitions) {
            // The event isn't part of the key: two events that lead from one state to the same
            // target count as one edge.
            auto edge = state.name + ">" + target;
            EXPECT_TRUE(watch.edges.contains({state.name, target}) || unwalked.contains(edge)) << edge;
        }
    }
    EXPECT_EQ(takeLog(), "");
}

TEST(BattleRoad, ABattleClosedAnywhereEndsAlike) {
    TestBattle{TestSetup()};
    RoadBattle::loadSkills();
    for (uint32_t number : {2, 3, 5, 7, 11, 13, 17, 19, 23, 29, 31, 37, 97, 118}) {
        // Two moments to close at, made from the number. The first wraps at 256: 97 * 37 = 3589
        // becomes 5. The second stays below 60: 97 * 11 = 1067 gives 47.
        std::array closings{uint8_t(number * 37), uint8_t(number * 11 % 60)};
        // The same number without closings is the measure. The first difference ends the test, and
        // its number is enough to play that battle again.
        ASSERT_EQ(playRoad(number, closings), playRoad(number)) << number;
    }
    EXPECT_EQ(takeLog(), "");
}
