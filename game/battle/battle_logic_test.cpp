// The engine's queue, the steps of a turn and the explanations at its start.
#include "engine/core/test_log.h"
#include "game/battle/test_battle.h"
#include "game/common/format_text.h"
#include <gtest/gtest.h>

using namespace game;
using Who = BattleLogicTask::ACTORTYPE;

// The party's three servants have the ids 1 to 3 and the first wave's enemies 4 and 5. A test
// reads what was shown from `told`, as in "1>4" for servant 1 striking enemy 4.
struct BattleQueue : testing::Test {
    TestBattle battle{{.party = {{100100, 10000, 1000, {{"treasureDeviceId", 1001001}}}, {100200}, {100300}},
                       .enemies = {{{990100, 90000}, {990200, 90000}}}}};
    BattleLogic& logic = battle.logic;
    std::string told; // what was shown

    BattleQueue() {
        // Tactics that do nothing leave the battle resting in Faze_Tactical, so a test starts from
        // an idle engine.
        battle.stage.tactics = [](SilentStage&) {};
        battle.play("Faze_Tactical");
        // Set after the battle has reached its first turn, so the records of its opening don't get
        // into `told`.
        battle.stage.watch = [this](const BattleActionData& action) {
            told += (told.empty() ? "" : ", ") + describe(action);
        };
    }
    ~BattleQueue() override { takeLog(); }
    static std::string describe(const BattleActionData& action) {
        auto actor = std::to_string(action.actorId);
        // Asked first, as a pause is told by its length alone. Rounding is needed because 0.01 s
        // as a float times 1000 needn't be exactly 10.
        if (action.isSystem()) return formatText("{0} ms", int32_t(std::lround(action.systemTime * 1000)));
        if (action.motionname == "MOTION_BACK") return actor + " back";
        return actor + ">" + std::to_string(action.targetId) + (action.type ? formatText(" ({0})", action.type) : "");
    }
    static Ref<BattleLogicTask> attack(int32_t actor, int32_t target) {
        auto task = make<BattleLogicTask>();
        task->actiontype = ActionType::COMMAND_BATTLE;
        task->setActor(Who::PLAYER_SERVANT, actor);
        task->setTarget(target);
        return task;
    }
    // A turn of these tasks only, each from a step of its own.
    void play(const std::vector<Tasks>& steps) {
        told.clear();
        // One DEBUG entry for each step: the same function answers them all and tells them apart
        // by `logicindex`, so the second call returns `steps[1]`.
        logic.logiclist.assign(steps.size(), LOGICTYPE::DEBUG);
        logic.funclist[LOGICTYPE::DEBUG] = [&](LOGICTYPE, BattleData&) { return steps[size_t(logic.logicindex)]; };
        logic.actionBattleList[ActionType::COMMAND_BATTLE] = [](In<BattleLogicTask> task) {
            // Target 0 is how a test asks for a task that fails.
            if (task->getTarget() == 0) throw std::runtime_error("nobody");
            auto record = make<BattleActionData>();
            record->actorId = task->getActorId();
            record->targetId = task->getTarget();
            return record;
        };
        logic.initCommandBattle();
        logic.actBattleTask();
        // The queue must be used up and the index must stand one past the last step, or a step was
        // left unasked.
        EXPECT_TRUE(logic.list_logic.empty());
        EXPECT_EQ(logic.logicindex, int32_t(steps.size()));
    }
};

// Actor 1 strikes 4 twice without stepping back. The two steps without tasks and the skipped one,
// told as "0 ms", don't make the engine forget who struck. The change to target 5 then brings "1
// back" and a pause of 10 ms, while the change from actor 1 to 2 at the same target brings
// neither.
TEST_F(BattleQueue, WhoeverStruckStepsBackBeforeTheNextTarget) {
    auto skipped = make<BattleLogicTask>();
    skipped->setSystem();
    skipped->isSkipStep = true;
    play({{attack(1, 4), attack(1, 4)}, {}, {skipped}, Tasks::empty(), {attack(1, 5), attack(2, 5)}});
    EXPECT_EQ(told, "1>4, 1>4, 0 ms, 1 back, 10 ms, 1>5, 2>5");
}

TEST_F(BattleQueue, WhatATaskSetsOffComesFirstAndOnce) {
    int32_t asked = 0;
    // Asked six times: for each attack of actor 1 and for the two attacks it sets off, so 2 times
    // 3. When actor 1's task comes up again after its reactions, it isn't asked a second time.
    logic.reactionlist[ActionType::COMMAND_BATTLE] = [&](In<BattleLogicTask> task) {
        ++asked;
        // Reactions are asked for theirs, too. If 2 and 3 also answered with attacks, the queue
        // would never run dry.
        return task->getActorId() == 1 ? Tasks{attack(2, 4), attack(3, 4)} : Tasks();
    };
    play({{attack(1, 4), attack(1, 4)}});
    EXPECT_EQ(told, "2>4, 3>4, 1>4, 2>4, 3>4, 1>4");
    EXPECT_EQ(asked, 6);
}

TEST_F(BattleQueue, ATaskThatFailsIsLeftOut) {
    play({{attack(1, 4), attack(1, 0), attack(2, 4)}, {attack(3, 4)}});
    // Only the end is compared, which leaves open what the change to target 0 shows before the
    // failure. Both the rest of the same step and the next step must still be played.
    EXPECT_TRUE(told.ends_with("2>4, 3>4")) << told;
    EXPECT_NE(takeLog().find("nobody"), std::string::npos);
}

TEST_F(BattleQueue, OneServantStrikesFourTimes) {
    battle.stage.tactics = [](SilentStage& stage) {
        // Does nothing from the second turn on, so the battle rests there and the records cover
        // one turn.
        if (stage.data->turnCount > 1) return;
        stage.data->draw_commandlist = stage.data->getShuffleTempCommand(1);
        stage.SetBaseCommandCardData(stage.data->draw_commandlist);
        stage.logic->endSelectSkillFaze();
    };
    // Called by hand, since the battle entered this state in the constructor, when the tactics did
    // nothing.
    battle.stage.playerTactics();
    std::vector<BattleActionData> attacks;
    battle.stage.watch = [&](const BattleActionData& action) {
        if (action.actorId == 1 && action.isCommandAttack()) attacks.push_back(action);
    };
    // Lets the battle leave Faze_Tactical first; `play` is then to run until it comes back to that
    // state a turn later.
    world().frame(0.1);
    ASSERT_TRUE(battle.play("Faze_Tactical"));
    auto cards = battle.data.getSelectCommands();
    ASSERT_EQ(attacks.size(), 4);
    for (int32_t i = 0; i < 4; ++i) {
        auto& action = attacks[size_t(i)];
        // Three cards of one servant earn a fourth attack. The first three follow the order of the
        // chosen cards, the fourth is of type ADDATTACK.
        EXPECT_EQ(action.type, i < 3 ? cards[size_t(i)]->type() : int32_t(BattleCommand::TYPE::ADDATTACK));
        EXPECT_EQ(action.actionIndex, i);
        EXPECT_TRUE(action.three);
        EXPECT_EQ(action.prevattackme, i > 0);
        EXPECT_GT(action.getTotalDamage(), 0);
    }
    EXPECT_LT(battle[4]->getNowHp(), 90000);
    EXPECT_FALSE(battle[4]->isOverKill());
}

TEST_F(BattleQueue, ThreeServantsStrikeOnceEachThoughADeviceIsReady) {
    battle.stage.tactics = [](SilentStage& stage) {
        if (stage.data->turnCount > 1) return;
        auto hand = stage.data->getShuffleTempCommand(1);
        // Servant 2's card goes to place 1 and servant 3's to place 2, so places 0 to 2 belong to
        // 1, 2 and 3 in turn.
        for (int32_t other : {2, 3}) hand[size_t(other) - 1] = stage.data->getShuffleTempCommand(other)[0];
        stage.data->draw_commandlist = hand;
        stage.SetBaseCommandCardData(hand);
        stage.logic->endSelectSkillFaze();
    };
    battle[1]->np = battle[1]->lineMaxNp;
    battle.stage.choose = [](const Cards& offered) {
        // Places 0 to 4 are the hand and 5 to 7 the devices of the three servants. Only servant 1
        // has a full gauge, and the choice below passes the device over.
        EXPECT_TRUE(offered[5] && offered[5]->isTreasureDvc());
        EXPECT_FALSE(offered[6] || offered[7]) << "those of the others aren't";
        return Ids(std::vector{0, 1, 2});
    };
    std::vector<int32_t> struck;
    battle.stage.watch = [&](const BattleActionData& action) {
        if (action.actorId <= 3 && action.isCommandAttack()) struck.push_back(action.actorId);
    };
    battle.stage.playerTactics();
    world().frame(0.1);
    ASSERT_TRUE(battle.play("Faze_Tactical"));
    EXPECT_EQ(struck, (std::vector{1, 2, 3}));
}

TEST_F(BattleQueue, TheThirdBattlesSecondWaveWaitsForItsExplanation) {
    for (int32_t wave : {0, 1}) {
        auto& machine = world().addRoot(new GameObject("events")).add<StateMachine>();
        // Stands in for the battle's own machine: it reaches GoesOn only if END_ABILITYFAZE is
        // sent.
        machine.graph(Graph::read("Start: END_ABILITYFAZE > GoesOn\nGoesOn:", "test"));
        logic.fsm = &machine;
        world().frame(0.1);
        battle.data.tutorialId = 3;
        battle.data.wavecount = wave;
        battle.data.turnCount = 1;
        // 0 means that the explanation still waits for the player. It holds the second wave back,
        // but not the first, where `wavecount` is 0.
        battle.data.tutorialState = 0;
        logic.endSelectSkillFaze();
        world().frame(0.1);
        EXPECT_EQ(machine.state(), wave == 0 ? "GoesOn" : "Start");
        world().destroyNow(machine.gameObject());
    }
}

TEST_F(BattleQueue, TheFirstBattlesExplainThemselves) {
    // `events` names the state that the small machine ends in: Over after END_PROC alone, Shown
    // after OK alone, OverShown after END_PROC and then OK.
    struct {
        int32_t tutorial, wave, turn, state;
        const char* events;
        int32_t stateAfter;
    } cases[] = {{-1, 0, 1, -1, "Over", -1},    {1, 0, 1, -1, "Shown", -1}, {1, 0, 5, -1, "Shown", 10},
                 {1, 0, 6, -1, "Shown", -1},    {2, 0, 1, -1, "Shown", -1}, {2, 0, 2, 10, "Shown", 10},
                 {2, 0, 2, 5, "OverShown", 5},  {3, 1, 1, -1, "Shown", 0},  {3, 0, 1, -1, "OverShown", -1},
                 {4, 0, 1, -1, "OverShown", -1}};
    for (auto& each : cases) {
        auto& machine = world().addRoot(new GameObject("events")).add<StateMachine>();
        machine.graph(
            Graph::read("Start: END_PROC > Over; OK > Shown\nOver: OK > OverShown\nShown:\nOverShown:", "test"));
        logic.fsm = &machine;
        world().frame(0.1);
        battle.data.tutorialId = each.tutorial;
        battle.data.wavecount = each.wave;
        battle.data.turnCount = each.turn;
        battle.data.tutorialState = each.state;
        logic.checkTurnStart();
        world().frame(0.1);
        EXPECT_EQ(machine.state(), each.events) << each.tutorial << "/" << each.turn;
        EXPECT_EQ(battle.data.tutorialState, each.stateAfter) << each.tutorial << "/" << each.turn;
        world().destroyNow(machine.gameObject());
    }
    EXPECT_GE(battle[1]->getNp(), battle[1]->lineMaxNp) << "the first battle's fifth turn is for a treasure device";
}
