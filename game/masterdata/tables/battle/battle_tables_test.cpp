// The smaller tables of the battle rules: the questions that fights and screens ask them.
#include "game/masterdata/tables/battle/ai.h"
#include "game/masterdata/tables/battle/ai_field.h"
#include "game/masterdata/tables/battle/battle_bg.h"
#include "game/masterdata/tables/battle/card.h"
#include "game/masterdata/tables/battle/class_relation.h"
#include "game/masterdata/tables/battle/class_relation_overwrite.h"
#include "game/masterdata/tables/battle/command_card_rank_param.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/enemy_mst_battle.h"
#include "game/masterdata/tables/battle/equip_exp.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/status_effect_pos_overwrite.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

// Places are asked for from 0 but stored from 1, so index 0 reads num 1 and index 3 reads num 4.
TEST(BattleTables, CardsByPlace) {
    TestTables tables;
    tables.fill<CardMaster>(
        R"([{"id":2,"num":1,"adjustAtk":1400,"individuality":[22]},{"id":4,"num":4,"adjustCritical":500}])");
    EXPECT_EQ(CardMaster::getAtk(2, 0), 1.4f);
    // Index 1 would need num 2, which kind 2 lacks, so the neutral damage rate comes back.
    EXPECT_EQ(CardMaster::getAtk(2, 1), 1.0f);
    EXPECT_EQ(CardMaster::getCritical(4, 3), 0.5f);
    EXPECT_EQ(CardMaster::getTdGauge(3, 0), 0.0f);
    EXPECT_EQ(CardMaster::getIndividualities(2, 5), List<int32_t>{22}); // those of the first place
    // Kind 3 has no first place to fall back on either, so the list is empty.
    EXPECT_EQ(CardMaster::getIndividualities(3, 0).size(), 0u);
}

// The three rows form the bands 0 to 99, 100 to 199, and 200 upwards.
TEST(BattleTables, CardRanksAreBands) {
    TestTables tables;
    auto& ranks = tables.fill<CommandCardRankParamMaster>(
        R"([{"id":1,"rank":1,"rankMaxParam":99},{"id":1,"rank":2,"rankMaxParam":199},{"id":1,"rank":3,"rankMaxParam":-1}])");
    // The value -1 lies below the first band and has no rank; 99 and 100 test both sides of a
    // border, and 5000 the open end.
    for (auto [param, rank] : {std::pair(-1, 0), {0, 1}, {99, 1}, {100, 2}, {200, 3}, {5000, 3}})
        EXPECT_EQ(ranks.GetParamRank(param), rank) << param;
    // The given rank is included, so rank 2 yields the rows of ranks 2 and 3.
    EXPECT_EQ(ranks.GetBeyondEntities(2).size(), 2u);
}

// Checks that a relation holds in one direction only, and that an overwriting row is found from
// the most specific key to the least.
TEST(BattleTables, ClassRelationsAndWhatOverridesThem) {
    TestTables tables;
    tables.fill<ClassRelationMaster>(R"([{"atkClass":1,"defClass":3,"attackRate":1500}])");
    EXPECT_EQ(ClassRelationMaster::getRate(1, 3), 1.5f);
    EXPECT_EQ(ClassRelationMaster::getRate(3, 1), 1.0f);

    // Group 5 has one row for each step of the search, and the rates 1 to 4 tell which one was
    // found. Group 6 has a single row, for the attacking side.
    auto& overwrites = tables.fill<ClassRelationOverwriteMaster>(R"([
        {"id":5,"damageRate":1},{"id":5,"defClass":4,"damageRate":2},{"id":5,"atkClass":3,"damageRate":3},
        {"id":5,"atkClass":3,"defClass":4,"damageRate":4},{"id":6,"atkSide":1,"atkClass":3,"damageRate":5,"type":1}])");
    // A rate of 0 means that no row is expected. Classes 3 and 9 fall to the attacker's row with
    // rate 3, 9 and 4 to the defender's with rate 2, and 9 and 9 to the general one. Group 5 has
    // no attacking rows, so its last case finds nothing.
    struct {
        int32_t id;
        bool isAttack;
        int32_t attacker, defender, rate;
    } cases[] = {{5, false, 3, 4, 4}, {5, false, 3, 9, 3}, {5, false, 9, 4, 2}, {5, false, 9, 9, 1},
                 {5, true, 3, 4, 0},  {6, true, 3, 4, 5},  {6, true, 2, 4, 0}};
    for (auto& c : cases) {
        // A fresh reference for each case keeps an earlier hit from passing for a new one.
        Ref<ClassRelationOverwriteEntity> row;
        EXPECT_EQ(overwrites.getEntity(row, c.id, c.isAttack, c.attacker, c.defender), c.rate != 0);
        EXPECT_EQ(row ? row->damageRate : 0, c.rate) << c.id << " " << c.attacker << " " << c.defender;
    }
    EXPECT_EQ(overwrites.rows()[4].getFieldsLogString(),
              "id:6 side:1 atk:3 def:0 rate:5 type:OVERWRITE_MORE_THAN_TARGET");
}

// A row's exp is the total at which its level is left: 100 at level 1 leads to level 2. The row of
// outfit 2 must not affect the curve of outfit 1.
TEST(BattleTables, OutfitLevelsByExperience) {
    TestTables tables;
    auto& curve = tables.fill<EquipExpMaster>(R"([{"equipId":1,"lv":1,"exp":100},{"equipId":1,"lv":2,"exp":300},
        {"equipId":1,"lv":3,"exp":600},{"equipId":2,"lv":9,"exp":1}])");
    // With 599 both 100 and 300 are passed, giving level 3; 600 stays there because no level 4
    // exists. The search never goes below the starting level, so 0 from 2 stays at 2, and a start
    // beyond the curve is returned unchanged.
    struct {
        int32_t exp, from, reached;
    } cases[] = {{99, 1, 1}, {100, 1, 2}, {599, 1, 3}, {600, 1, 3}, {0, 2, 2}, {50, 5, 5}};
    for (auto& c : cases) EXPECT_EQ(curve.getLevel(1, c.exp, c.from), c.reached) << c.exp << " from " << c.from;
    // An outfit without rows has the highest level 0.
    EXPECT_EQ(curve.getLevelMax(7), 0);
}

// Covers the grouping of AI rows, the moments at which they apply, and the script settings of
// field actions.
TEST(BattleTables, WhenEnemiesAndTheFieldAct) {
    TestTables tables;
    // The row of id 8 stands between those of id 7 to show that grouping goes by id and not by
    // neighbouring position.
    tables.fill<AiMaster>(R"([{"id":7,"idx":1,"actNum":2,"avals":[3]},{"id":8,"idx":1},{"id":7,"idx":2,"actNum":-1},
        {"id":7,"idx":3,"actNum":-6}])");
    auto group = AiMaster::getListFormGroupId(7);
    ASSERT_EQ(group.size(), 3u);
    EXPECT_EQ(AiMaster::getListFormGroupId(9).size(), 0u);
    // Each row adds four signs, one for each moment and count below, so the expected text reads in
    // blocks of four.
    std::string applies;
    for (auto& row : group)
        for (auto [moment, count] :
             {std::pair(AiMoment::NOMAL, 1), {AiMoment::NOMAL, 2}, {AiMoment::DEAD, 2}, {AiMoment::MAXNP, 0}})
            applies += row->isTiming(moment, count) ? '+' : '-';
    // The row with actNum 2 applies only at the normal moment with count 2 (-+--). The one with -1
    // applies there at both counts (++--), and the one with -6 only at DEAD (--+-).
    EXPECT_EQ(applies, "-+--++----+-");
    // The single number in avals is the AI to change to; the action value is then 0, and a row
    // without avals gives 0 for the change as well.
    EXPECT_EQ(group[0]->getChangeAiId(), 3);
    EXPECT_EQ(group[0]->getActionValue(), 0);
    EXPECT_EQ(group[1]->getChangeAiId(), 0);

    auto& field =
        tables.fill<AiFieldMaster>(R"([{"id":1,"idx":1,"timing":1,"script":{"voicePlay":"a:b","forcedSkillSpeed":1}},
        {"id":1,"idx":2,"timing":-1,"script":{}}])");
    // Timing 1 matches the start of a wave even with an action count of 0, while -1 does not match
    // the normal moment here.
    EXPECT_TRUE(field.rows()[0].isTiming(AiMoment::WAVE_START, 0));
    EXPECT_FALSE(field.rows()[1].isTiming(AiMoment::NOMAL, 0));
    EXPECT_EQ(field.rows()[0].getVoice(), "a:b");
    EXPECT_TRUE(field.rows()[0].isForcedSkillSpeedOne());
    // An empty script gives no voice at all, which differs from an empty name.
    EXPECT_FALSE(field.rows()[1].getVoice());
}

// Groups short checks of several tables whose results depend on missing or empty values.
TEST(BattleTables, SmallSettings) {
    TestTables tables;
    auto& commanders = tables.fill<EnemyMstBattleMaster>(R"([{"id":1,"script":{"cutinId":"12,,15"}},{"id":2}])");
    std::string faces;
    // Positions count from 1. Asking for 0, for the empty second entry or for 4, past the end,
    // gives 0; positions 1 and 3 give 12 and 15.
    for (int32_t n = 0; n <= 4; ++n)
        faces += std::to_string(commanders.rows()[0].GetCommandSpellCntFromCutInId(n)) + " ";
    EXPECT_EQ(faces, "0 12 0 15 0 ");
    EXPECT_EQ(commanders.rows()[1].GetCommandSpellCntFromCutInId(1), 0);

    // The stored image 0 must survive, while type 3 has no row and gets the default image 1.
    auto& grounds = tables.fill<BattleBgMaster>(R"([{"id":1,"type":2,"imageId":0}])");
    EXPECT_EQ(grounds.GetBgShadowImageId(1, 2), 0);
    EXPECT_EQ(grounds.GetBgShadowImageId(1, 3), 1);
    // This tests whether the list is present, not whether it has entries: the row names no traits,
    // yet its list exists.
    EXPECT_TRUE(grounds.GetBgIndividuality(1, 2));
    EXPECT_FALSE(grounds.GetBgIndividuality(1, 3));

    auto& places = tables.fill<StatusEffectPosOverwriteMaster>(
        R"([{"statusEffectId":1,"offsetX":500,"offsetY":-1000,"scaleX":1000,"scaleZ":2000}])");
    // Passing true flips the sign of x only: 500 thousandths become -0.5, and y stays at -1.
    EXPECT_EQ(places.rows()[0].GetOffset(true), glm::vec3(-0.5f, -1, 0));
    // The scale left out for y becomes 0, not 1.
    EXPECT_EQ(places.rows()[0].GetScale(), glm::vec3(1, 0, 2));

    auto& functions = tables.fill<FunctionMaster>(R"([{"id":5,"applyTarget":3},{"id":7,"applyTarget":1},{"id":9}])");
    std::string ids;
    // The repeated 5 appears once, the unknown 6 is dropped, and the result does not keep the
    // order of the request.
    for (auto& row : functions.GetFunctionEntitiesByIds({7, 5, 5, 6})) ids += std::to_string(row->id);
    EXPECT_EQ(ids, "57");
    // Target 3 counts for both sides, while target 1 leaves out the enemy.
    EXPECT_TRUE(functions.rows()[0].isTargetEnemy() && functions.rows()[0].isTargetPlayer());
    EXPECT_FALSE(functions.rows()[1].isTargetEnemy());
}

// Checks how command spells read their values, and which defaults apply without values or a
// script.
TEST(BattleTables, CommandSpells) {
    TestTables tables;
    auto& spells = tables.fill<CommandSpellMaster>(R"([{"id":1,"type":4,"svals":["[5,10]"]},
        {"id":2,"type":1,"svals":["[1000,Value:3]"],"script":{"checkUseTreasure":0,"VoiceVolume":500}},{"id":3}])");
    auto recover = spells.getEntityFromId(1), strike = spells.getEntityFromId(2), bare = spells.getEntityFromId(3);
    EXPECT_EQ(recover->getValues(), (List<List<int32_t>>{{5, 10}}));
    // Plain values must be numbers only, so the named part "Value:3" makes the parse throw.
    EXPECT_THROW(strike->getValues(), std::invalid_argument);
    // A spell without svals still yields one set, made of five zeros, so there is a first set to
    // read.
    EXPECT_EQ(bare->getValues(), (List<List<int32_t>>{{0, 0, 0, 0, 0}}));
    EXPECT_EQ(bare->getDataValsList().size(), 1u);
    EXPECT_TRUE(strike->isUseBattle() && !recover->isUseBattle());
    std::string allowed;
    // Asks for follower kinds 0 to 5 in turn; with the setting at 0, kinds 2 and 4 are refused.
    for (int32_t follower = 0; follower <= 5; ++follower) allowed += strike->checkUseTreasure(follower) ? '+' : '-';
    EXPECT_EQ(allowed, "++-+-+");
    // The volume is in thousandths, so 500 gives 0.5; without the setting it is full volume.
    EXPECT_EQ(strike->getVoiceVolume(), 0.5f);
    EXPECT_EQ(bare->getVoiceVolume(), 1.0f);
}
