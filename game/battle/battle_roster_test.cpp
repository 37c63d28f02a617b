// Who takes part and where, from the setup to the save.
#include "engine/core/test_log.h"
#include "game/battle/test_functions.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
// Four against four, and a second wave: on each side one waits. The party is 1 to 4, the enemies 5 to 8 and 9.
TestSetup fourAgainstFour() {
    // Numbers run on from the party through the waves: four of the party are 1 to 4, so the first
    // wave begins at 5 and the lone enemy of the second is 9. The first and the fourth share the
    // servant 100100, so only the number tells them apart.
    TestSetup setup;
    setup.questId = 1000002;
    setup.party = {{100100}, {100200}, {100300}, {100100}};
    setup.enemies = {{{990100, 3000}, {990200, 3000}, {990300, 3000}, {990400, 3000}}, {{990100, 3000}}};
    // Those who can be called are named by their place in this list, counted from 1. The first,
    // 990400, has a shift list with 2 in it, so its other form is the second entry, 990300.
    setup.callable = {{990400, 500, 300, {}, {{"shift", Value::array({2})}}}, {990300, 900}};
    return setup;
}
// Each test gets a fresh battle that already stands in its first wave. `data` refers into
// `battle`, so it has to be declared after it.
struct Roster : testing::Test {
    TestBattle battle{fourAgainstFour()};
    BattleData& data = battle.data;
    void SetUp() override {
        data.initQuest();
        data.loadNstage(0);
    }
};
}

TEST_F(Roster, ThreeStandOnEachSideAndTheRestWaits) {
    EXPECT_EQ(data.getFieldPlayerServantIDList(), Ids({1, 2, 3}));
    EXPECT_EQ(data.getFieldEnemyServantIDList(false), Ids({5, 6, 7}));
    // Without the restriction to the field the waiting 8 is listed too, but 9 is not: it belongs
    // to a wave that hasn't been loaded.
    EXPECT_EQ(data.getEnemyServantIDList(false, false), Ids({5, 6, 7, 8}));
    EXPECT_EQ(data.GetTargetId(), 5) << "the first that enters";
    EXPECT_EQ(data.getPlayerSubServantData()->uniqueId, 4);
    EXPECT_EQ(data.getEnemySubServantData(0)->uniqueId, 8);
    // A number that counts as the player's need not have a servant behind it, so a caller still
    // has to check the pointer.
    EXPECT_TRUE(data.isPlayerID(-1) && !data.getServantData(-1));
    EXPECT_EQ(data.getFieldServantList()[0]->uniqueId, 5) << "enemies first";

    battle[8]->hp = 0;
    EXPECT_FALSE(data.getEnemySubServantData(0)) << "the dead don't come in";
    // 6 has no hp left but keeps its place: the lookup by index 1 still finds it, and only the
    // lookup for the living gives nothing.
    battle[6]->hp = 0;
    EXPECT_EQ(data.getAliveFieldEnemyServantIDList(false), Ids({5, 7}));
    EXPECT_TRUE(data.getServantDataFromIndex(1, true) && !data.getAliveServantDataFromIndex(1, true));
}

TEST_F(Roster, APlayerReachesOnlyThePartThatHeAimsAt) {
    data.isMultiTargetBattle = true;
    data.globaltargetId = 6;
    EXPECT_EQ(data.getFieldEnemyServantIDList(true), Ids({6}));
    // The flag narrows the enemy's side whoever asks. For 1 that makes three of his own and one
    // opponent; for 5 it is one of its own and three opponents.
    for (auto& [asked, own, others] : {std::tuple(1, 3, 1), {5, 1, 3}}) {
        EXPECT_EQ(data.getFieldPTList(asked, true).size(), own);
        EXPECT_EQ(data.getFieldOpponentList(asked, true).size(), others);
        EXPECT_EQ(data.getOpponentList(asked).size(), 4) << "also who waits";
    }
    EXPECT_EQ(data.getAliveFieldSvtIdArray(1, false), Ids({6}));
    EXPECT_EQ(data.getAliveFieldSvtIdArray(5, true), Ids({5, 6, 7})) << "an enemy reaches its own side";
    EXPECT_EQ(data.getAliveFieldSvtIdArray(5, false), Ids({1, 2, 3}));
    // Asking for place 0 changes nothing here: the answer is 1, the place of 6, and 6 stays the
    // target.
    EXPECT_EQ(data.setTargetIndex(0), 1);
    EXPECT_EQ(data.GetTargetId(), 6);
    // When the part aimed at has fallen the list is empty; the aim doesn't slip to 5 or 7.
    battle[6]->hp = 0;
    EXPECT_TRUE(data.getAliveFieldEnemyServantIDList(true).isEmpty());
}

TEST_F(Roster, TheCalledTakeFreeSlotsAndNewNumbers) {
    int32_t slot = 0;
    EXPECT_EQ(data.getFieldSpace(5, slot), 0);
    // No hp is not enough to free a place. It counts as free once the flag for the finished death
    // animation is set as well.
    battle[6]->hp = 0;
    EXPECT_EQ(data.getFieldSpace(5, slot), 0) << "it still falls";
    battle[6]->setDeadAnimeFlg(true);
    EXPECT_EQ(data.getFieldSpace(5, slot), 1);
    EXPECT_EQ(slot, 1);
    // Emptying the place by hand doesn't help when the wave has it closed: both conditions must
    // hold.
    data.e_entryid[1] = -1;
    data.enemyAppearValid[1] = false;
    EXPECT_EQ(data.getFieldSpace(5, slot), 0) << "closed in this wave";

    int32_t last = data.battle_info->getLastUniqueID();
    // Each call uses up a number, so two calls in a row never give the same one.
    EXPECT_EQ(data.getNextUniqueID(), last + 1);
    EXPECT_EQ(data.getNextUniqueID(), last + 2);
    EXPECT_EQ(data.getNextNextIndex(), 5);
    auto first = data.createSummonEnemyServantData(20, 5, 1), second = data.createSummonEnemyServantData(21, 6, 1);
    EXPECT_EQ(first->uniqueId, 20);
    EXPECT_EQ(first->deckSvt->uniqueId, 20) << "each has a record of its own";
    // The second argument counts from 1 and the index from 0, so 6 becomes 5.
    EXPECT_EQ(second->index, 5);
    first->setChangeServant(data, 0);
    EXPECT_EQ(first->getSvtId(), 990400) << "it knows its own form";
    EXPECT_TRUE(second->isEnemy);
}

TEST_F(Roster, ABattleEndsByWhoStillStands) {
    EXPECT_TRUE(data.checkAliveEnemys() && data.checkAliveOther(-1) && data.checkAliveOther(5));
    // With the leader down the side counts as beaten, though its members still have hp, which the
    // second check shows.
    data.setDeadLeader(true);
    EXPECT_FALSE(data.checkAliveEnemys());
    EXPECT_TRUE(data.checkAliveAllEnemy());
    EXPECT_FALSE(data.isAliveEntriesByForcedFlag({-1, -1, -1}));
    // 1 has no hp and lives only by the flag. Alone in the list he gives true; beside 2, who
    // stands by his own hp, the answer is false.
    battle[1]->hp = 0;
    battle[1]->isSystemAlive = true;
    EXPECT_TRUE(data.isAliveEntriesByForcedFlag({1, -1, -1}));
    EXPECT_FALSE(data.isAliveEntriesByForcedFlag({1, 2, -1}));

    for (auto& enemy : data.enemy_datalist) enemy->hp = 0;
    EXPECT_TRUE(data.existsNextBattle());
    EXPECT_EQ(data.getAliveEnemys(), Ids({9})) << "only the next wave's";
}

TEST_F(Roster, ASavedBattleComesBackAsItWas) {
    data.systemflg_autosave = true;
    // The count has to be set before the used turns are noted, since the resumed battle is
    // expected to show 3 for the first wave.
    data.turnCount = 3;
    data.SetUsedTurn();
    data.criticalstars = 12;
    data.AddServantVoicePlayed(100100, 5);
    data.setOverrideBgmData(4);
    data.createCommandCard();
    data.shuffleCommand();
    auto called = data.createSummonEnemyServantData(20, 5, 1);
    data.e_entryid[1] = 20;
    called->isEntry = true;
    called->setShiftServant(data, 1);
    called->hp = 77;
    called->reducedhp = 5;
    called->restAttackCount = 2;
    called->isUseNP = called->flgEntryFunction = true;
    auto fallen = data.createSummonEnemyServantData(21, 6, 1);
    fallen->isEntry = true;
    fallen->hp = 0;
    fallen->setDeadAnimeFlg(true);
    battle[1]->hp = 1234;
    battle[2]->np = 50;
    battle[7]->hp = 0;
    battle[7]->setDeadAnimeFlg(true);
    // Moves chance away from its start, so that a battle resumed from the beginning of the
    // sequence would be noticed.
    for (int32_t i = 0; i < 7; ++i) BattleRandom::getNext(1000);
    data.SaveTurnData();
    // Drawn after the save: it is the first number that the resumed battle has to draw as well.
    auto next = BattleRandom::getNext(1000000);

    TestSetup same;
    same.isLoaded = false;
    // The setup is built anew and knows nothing of 20 and 21, so whatever is found of them below
    // came from the save.
    auto row = TestBattle::row(fourAgainstFour());
    TestBattle resumed(row, same);
    auto& again = resumed.data;
    ASSERT_TRUE(again.checkTurnData());
    again.loadQuest();
    again.loadSaveTurnNstage();
    EXPECT_EQ(BattleRandom::getNext(1000000), next) << "chance goes on where it stood";
    EXPECT_EQ(again.turnCount, 3);
    EXPECT_EQ(again.waveClearNeedTurn[0], 3);
    EXPECT_EQ(again.criticalstars, 12);
    EXPECT_TRUE(again.checkServantVoicePlayed(100100, 5));
    EXPECT_EQ(again.e_entryid, Ids({5, 20, 7}));
    EXPECT_EQ(resumed[1]->hp, 1234);
    EXPECT_EQ(resumed[2]->np, 50);
    EXPECT_EQ(resumed[20]->hp, 77);
    EXPECT_EQ(resumed[20]->reducedhp, 5);
    EXPECT_EQ(resumed[20]->restAttackCount, 2) << "he may have left before his turn was over";
    EXPECT_TRUE(resumed[20]->isUseNP && resumed[20]->flgEntryFunction);
    EXPECT_EQ(resumed[20]->getSvtId(), 990300);
    EXPECT_EQ(resumed[20]->summonNpcId, 1) << "by which the next save finds him";
    EXPECT_TRUE(resumed[21]->isDeadAnimation()) << "nobody falls twice";
    EXPECT_TRUE(resumed[7]->isDeadAnimation());
    EXPECT_EQ(again.p_shcmlist.size(), data.p_shcmlist.size());
    // The order matters, not only the number of cards: the shuffled pile must come back place by
    // place.
    for (size_t i = 0; i < again.p_shcmlist.size(); ++i)
        EXPECT_EQ(again.p_shcmlist[i]->uniqueId, data.p_shcmlist[i]->uniqueId);
}

// Places in front were left empty, and who waited has taken them.
TEST(BattleRoster, WhoGoesOnAfterADefeatHasNobodyTwice) {
    // With places 1, 3 and 4 taken, the one at 4 moves into the empty second place, which gives 1,
    // 3, 2. With 4, 5 and 6 the whole front is empty and fills in order.
    for (auto& [second, third, stand] : {std::tuple(3, 4, Ids({1, 3, 2})), {5, 6, Ids({1, 2, 3})}}) {
        TestSetup setup;
        setup.party = {{100100}, {100200}, {100300}};
        auto row = TestBattle::row(setup);
        auto& members = row["battleInfo"]["myDeck"]["svts"].items();
        members[0].set("id", second == 3 ? 1 : 4);
        members[1].set("id", second);
        members[2].set("id", third);
        TestBattle battle(row, setup);
        battle.stage.tactics = [](SilentStage&) {};
        ASSERT_TRUE(battle.play("Faze_Tactical"));
        // A reference, so each check below sees the places as they are by then.
        auto& places = battle.data.p_entryid;
        EXPECT_EQ(places, stand);
        for (int32_t id : {1, 2, 3}) battle[id]->hp = 0;
        battle.data.procPlayerContinue(false);
        battle.logic.checkEntryMember("", true, false);
        battle.play("", 10);
        EXPECT_EQ(places, stand);
        // Nobody waits any more, so the place of the fallen becomes -1 and the others stay where
        // they are.
        battle[1]->hp = 0;
        battle.logic.checkEntryMember("", true, false);
        battle.play("", 10);
        EXPECT_EQ(places, Ids({-1, stand[1], stand[2]}));
    }
    EXPECT_EQ(takeLog(), "");
}

// They would hold the places of all who are still to be fought.
TEST(BattleRoster, OneWhoStaysLyingGivesWayToTheLast) {
    TestFighter lying{990100, 3000, 300, {}, {{"kill", 4}}};
    WaitingBattle battle({.enemies = {{lying, lying, lying, {990200}, {990300}}}});
    // 4 and 5 keep their places though 7 and 8 wait. Only when 6, the last of the three, has
    // fallen does the first place go to 7.
    for (int32_t id : {4, 5, 6}) {
        EXPECT_EQ(battle.data.e_entryid, Ids({4, 5, 6}));
        battle[id]->hp = 0;
        battle[id]->setDeadAnimeFlg(true);
        battle.battle.logic.checkEntryMember("", true, false);
        battle.battle.play("", 10);
    }
    EXPECT_EQ(battle.data.e_entryid, Ids({7, 5, 6}));
}

TEST(BattleRoster, WhoLeftHasNoDeviceChosen) {
    WaitingBattle battle({.party = {{100100}, {100200}, {100300}, {100400}}});
    battle[4]->SetSelectedTreasureDevice();
    battle.battle.logic.initNextTurnData();
    EXPECT_EQ(battle[4]->selectedTDId, -1);
}

TEST(BattleRoster, AChoiceAmongNobodyDrawsAllTheSame) {
    WaitingBattle battle;
    for (int32_t id : {1, 2, 3}) battle[id]->hp = 0;
    // The single draw is made even with nobody to choose from, so the sequence of chance stays in
    // step; the result is one 0, not an empty list.
    int32_t before = battle.draws();
    EXPECT_EQ(Target::getTargetIds(battle.data, 1, 4, 1, Target::TYPE::PT_RANDOM, 0), Ids{0});
    EXPECT_EQ(battle.draws(), before + 1);
}
