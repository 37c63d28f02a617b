// A battle as the server sets it up, read from its reply and asked as the fight does.
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

// GoogleTest makes a new fixture for each TEST_F, so the rows are read again before each test
// changes them. The order of the members matters: battle is taken from tables, and info from
// battle.
struct Battles : testing::Test {
    TestTables tables;
    // A reference to the row inside the table, not a copy. The id needs more than 32 bits, and two
    // servants share id 70 under different players.
    BattleEntity& battle = tables
                               .fill<BattleMaster>(R"([{"id":9000000000,"questId":10,"questPhase":1,"questSelect":1,
        "userCommandCode":[{"id":5,"commandCodeId":6}],
        "battleInfo":{
            "myDeck":{"svts":[{"id":1,"uniqueId":1,"userSvtId":70,"userId":3}]},
            "enemyDeck":[{"svts":[{"id":1,"uniqueId":11},{"id":2,"uniqueId":12}]},{"svts":[{"id":1,"uniqueId":21,"enemyScript":{"raid":4}}]},
                         {"svts":[{"id":1,"uniqueId":31,"enemyScript":{"raid":5}}]}],
            "callDeck":[{"svts":[{"uniqueId":41,"npcId":400}]},{"svts":[{"uniqueId":42,"npcId":401}]}],
            "raidInfo":[{"day":4,"uniqueId":21,"maxHp":1000}],
            "startRaidInfo":[{"day":4,"totalDamage":150},{"day":5,"totalDamage":250},{"day":6,"totalDamage":50}],
            "superBossInfo":[{"superBossId":7,"maxHp":100,"totalDamage":130}],
            "userSvt":[{"id":70,"userId":2,"svtId":1},{"id":70,"userId":3,"svtId":2,"hp":500,"equipTargetId1":8,"skillId2":9}]}}])")
                               .rows()[0];
    BattleInfoData& info = *battle.battleInfo;
};

TEST_F(Battles, FindsItsFighters) {
    // Both rows have id 70, so the player's id decides: 3 gives svtId 2. Player 4 has no such row
    // and gets null.
    auto servant = info.getUserServantFromID(70, 3);
    EXPECT_EQ(servant->svtId, 2);
    EXPECT_EQ(servant->hp, 500);
    EXPECT_FALSE(info.getUserServantFromID(70, 4));
    // Slots are numbered from 1 and the list from 0, so skillId2 is at [1] and equipTargetId1 at
    // [0].
    EXPECT_EQ(servant->getBattleSkillIdList()[1], 9);
    EXPECT_EQ(servant->getBattleEquipTargetList()[0], 8);
    EXPECT_EQ(info.getDeckServantData(1)->userSvtId, 70);
    EXPECT_EQ(info.getEnemyDeckServantData(31)->getRaidId(), 5);
    EXPECT_EQ(info.getSummonServantData(401)->uniqueId, 42);
    EXPECT_FALSE(info.getShiftServantData(401)); // a deck that the reply left out
    // The called servants 41 and 42 don't count; 31 is the highest in the party and enemy decks.
    EXPECT_EQ(info.getLastUniqueID(), 31);
    EXPECT_EQ(battle.getUserCommandCode(5)->commandCodeId, 6);

    // The overwriting id wins until dispLimitCount is set. Then svtId 2 comes back, though
    // overwriteSvtId is still 88.
    servant->overwriteSvtId = 88;
    EXPECT_EQ(servant->getBattleSvtId(), 88);
    servant->dispLimitCount = 1;
    EXPECT_EQ(servant->getBattleSvtId(), 2);
}

TEST_F(Battles, CountsItsWaves) {
    EXPECT_TRUE(info.isNextBattle(1));
    EXPECT_FALSE(info.isNextBattle(2));
    EXPECT_TRUE(info.isLastStage(2));
    // The list speaks for the current wave alone. Enemy 11 isn't in it and drops out, while 21 and
    // 31 of the later waves are added unasked.
    EXPECT_EQ(info.getAliveEnemys(0, {12}), (List<int32_t>{12, 21, 31}));
    EXPECT_EQ(info.getAliveEnemys(2, {31}), List<int32_t>{31});
    EXPECT_THROW(info.getEnemyDeck(3), engine::MissingThing);
}

TEST_F(Battles, KnowsItsBosses) {
    tables.fill<EventRaidMaster>(R"([{"eventId":1,"day":4,"splitAiMode":["A","B","C"],"splitHp":[100,200]},
        {"eventId":1,"day":5,"splitAiMode":["A","B","C"],"splitHp":[100,200]},
        {"eventId":1,"day":6,"splitAiMode":["A","B","C"],"splitHp":[100,200]},{"eventId":2,"day":4}])");
    // Damage of 150, 250 and 50 against the limits 100 and 200 gives B, C and A: two limits part
    // three modes.
    EXPECT_EQ(info.getStartRaidState(1, 4) + info.getStartRaidState(1, 5) + info.getStartRaidState(1, 6), "BCA");
    EXPECT_EQ(info.getStartRaidState(2, 4), "");
    EXPECT_EQ(info.getRaidId(), 4);
    // The argument is an enemy's uniqueId. 4 is a day, so it finds nothing and gives -1.
    EXPECT_EQ(info.getRaidDay(21), 4);
    EXPECT_EQ(info.getRaidDay(4), -1);
    EXPECT_EQ(info.getRaidBossMaxHp(4), 1000);
    // 100 less 130: the rest is not cut off at 0.
    EXPECT_EQ(info.getSuperBossNokoriHp(7), -30);
    EXPECT_EQ(info.getSuperBossMaxHp(8), 0);
}

TEST_F(Battles, PlaysTheBranchThatTheStoryChose) {
    tables.fill<QuestPhaseMaster>(
        R"([{"questId":10,"phase":1,"script":{"questSelect":[20,21]}},{"questId":21,"phase":1}])");
    tables.fill<StageMaster>(
        R"([{"questId":21,"questPhase":1,"wave":1,"bgmId":1},{"questId":30,"questPhase":1,"wave":2,"bgmId":2}])");
    // Just the quest is remapped. The stage found is quest 30, phase 1, wave 2, although the row
    // says 9 for both phase and wave.
    tables.fill<ReprintStageMaster>(
        R"([{"questId":21,"questPhase":1,"wave":2,"remapQuestId":30,"remapPhase":9,"remapWave":9}])");
    Ref<QuestPhaseEntity> phase;
    EXPECT_EQ(battle.getSelectableQuestPhase(phase), 21);
    EXPECT_EQ(phase->questId, 21);
    // Waves count from 0 here and from 1 in the table.
    EXPECT_EQ(battle.GetStageEntityAtWave(0)->bgmId, 1);
    EXPECT_EQ(battle.GetStageEntityAtWave(1)->bgmId, 2);
    EXPECT_FALSE(battle.GetStageEntityAtWave(2));
    // Two branches have no index 5, so the battle's own quest is played.
    battle.questSelect = 5;
    EXPECT_EQ(battle.getSelectableQuestPhase(phase), 10);
}

TEST(BattleEnemies, ReadTheirScripts) {
    BattleDeckServantData enemy;
    enemy.npcId = 5;
    EXPECT_TRUE(enemy.checkEntryIndex(2));
    EXPECT_EQ(enemy.getScale(), 100);
    EXPECT_EQ(enemy.getNpCharge(), -1);
    EXPECT_EQ(enemy.getShiftList().size(), 0u);
    enemy.enemyScript =
        engine::json::parse(R"({"kill":2,"leader":2,"forceDropItem":0,"entryIndex":2,"call":["1001",1002],
        "svt_change":{"svt_voice_id":[{"priority":1,"value":-1},{"priority":2,"value":77}]},"svtVoiceId":50})");
    // The key forceDropItem is enough, even with 0, while leader needs another value than 2.
    EXPECT_TRUE(enemy.isDeadStand() && !enemy.isEscape() && !enemy.isLeader() && enemy.getIsForceDropItem());
    EXPECT_TRUE(enemy.checkEntryIndex(1) && !enemy.checkEntryIndex(2));
    // -1 asks for the enemy's own npcId; an index past the list gives -1. The text "1001" is read
    // as a number.
    EXPECT_EQ(enemy.getSummonNpcId(-1), 5);
    EXPECT_EQ(enemy.getSummonNpcId(0), 1001);
    EXPECT_EQ(enemy.getSummonNpcId(2), -1);
    int32_t value;
    // A value of -1 counts as none, which is why the voice for priority 1 falls back to svtVoiceId
    // 50.
    EXPECT_FALSE(enemy.tryGetSvtChangeInt("svt_voice_id", 1, value));
    EXPECT_TRUE(enemy.tryGetSvtChangeInt("svt_voice_id", 2, value));
    EXPECT_EQ(value, 77);
    EXPECT_EQ(enemy.getOverwriteSvtVoiceId(1), 50);
}
