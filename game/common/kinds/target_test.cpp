/*
 * Checks the choice of targets against a small made-up battle whose draws can be foretold. Roster
 * answers from fixed lists and counts the draws, so a test can compare both the ids and the use of
 * the random stream. The tests go from a full field through an almost empty one to an enemy in
 * parts, changing the roster's fields between calls.
 */
#include "game/common/kinds/target.h"
#include "game/common/kinds/target_roster.h"
#include <gtest/gtest.h>

using namespace game;
using Type = Target::TYPE;
using Ids = Target::Ids;

// Players 11 to 13 on the field (12 is dead) and 14 on the bench, enemies 21 to 23 and 24. The player aims at 22.
struct Roster : TargetRoster {
    Ids players{11, 12, 13}, alivePlayers{11, 13};
    bool isInParts = false, isAress = false;
    int32_t draws = 0;

    bool isPlayerID(int32_t id) const override { return id == -1 || (id > 10 && id < 20); }
    bool isEnemyID(int32_t id) const override { return id > 20 && id < 30; }
    Ids getFieldPlayerServantIDList() const override { return players; }
    Ids getFieldEnemyServantIDList(bool isTargetOnly) const override {
        // Both must hold: an enemy in parts shrinks to 22 when the caller asks for the target
        // alone.
        return isInParts && isTargetOnly ? Ids{22} : Ids{21, 22, 23};
    }
    Ids getAliveFieldPlayerServantIDList() const override { return alivePlayers; }
    Ids getAliveFieldEnemyServantIDList(bool isTargetOnly) const override {
        // No enemy is dead here, so the living are the whole field.
        return getFieldEnemyServantIDList(isTargetOnly);
    }
    // Leaves out 12 whatever is asked, which lets PT_OTHER_FULL be tried with an actor who isn't
    // in the list.
    Ids getPlayerServantIDList(bool) const override { return {11, 13, 14}; }
    Ids getEnemyServantIDList(bool, bool isTargetOnly) const override {
        return isInParts && isTargetOnly ? Ids{22} : Ids{21, 22, 23, 24};
    }
    bool isAressSkill() const override { return isInParts && isAress; }
    int32_t drawTarget(int32_t count) override {
        ++draws;
        // Picks the last of the list: among the living {11, 13} the draw is 1, hence 13.
        return count ? count - 1 : 0;
    }
};

TEST(Targets, OfEveryKind) {
    struct {
        Type type;
        int32_t actor;
        Ids ids;
        // Stays 0 for the cases that name no number, so they also prove that nothing was drawn.
        int32_t draws = 0;
    } cases[] = {
        {Type::SELF, 12, {12}},
        {Type::SELF, -1, {11}},
        {Type::PT_ONE, 11, {13}},
        {Type::ENEMY, 11, {22}},
        {Type::PT_ALL, 11, {11, 12, 13}},
        {Type::PT_ALL, 21, {21, 22, 23}},
        {Type::ENEMY_ALL, 21, {11, 12, 13}},
        {Type::ENEMY_FULL, -1, {21, 22, 23, 24}},
        {Type::PT_OTHER, 12, {11, 13}},
        {Type::PT_OTHER_FULL, 12, {11, 13}}, // 12 is not among them, and the last one is left out
        {Type::PT_ONE_OTHER, 11, {11, 12}},
        {Type::ENEMY_OTHER, 11, {21, 23}},
        {Type::PT_RANDOM, 11, {13}, 1},
        {Type::PT_SELF_ANOTHER_RANDOM, 13, {11}, 1},
        {Type::ENEMY_ONE_ANOTHER_RANDOM, 11, {23}, 1},
        {Type::PT_SELF_BEFORE, 22, {21}},
        {Type::PT_SELF_BEFORE, 21, {22}},
        {Type::PT_SELF_AFTER, 22, {23}},
        {Type::PT_SELF_AFTER, 23, {22}},
        {Type::PT_SELF_ANOTHER_FIRST, 22, {21}},
        {Type::PT_SELF_ANOTHER_LAST, 23, {22}},
        {Type::PT_ANOTHER, 11, Ids::empty()},
    };
    for (auto& [type, actor, ids, draws] : cases) {
        // A new roster for each case, or the draws of earlier ones would add up.
        Roster battle;
        // The aim is 22 and the chosen ally 13 throughout; just the actor and the type vary.
        EXPECT_EQ(Target::getTargetIds(battle, actor, 22, 13, type), ids) << int32_t(type) << " by " << actor;
        EXPECT_EQ(battle.draws, draws) << int32_t(type) << " by " << actor;
    }
}

TEST(Targets, WhenHardlyAnybodyIsLeft) {
    Roster battle;
    battle.players = {11};
    battle.alivePlayers = {11};
    for (auto type : {Type::PT_OTHER, Type::PT_ONE_OTHER, Type::PT_SELF_ANOTHER_RANDOM, Type::PT_SELF_BEFORE,
                      Type::PT_SELF_ANOTHER_LAST})
        EXPECT_EQ(Target::getTargetIds(battle, 11, 22, 11, type), Ids::empty()) << int32_t(type);
    // The random type in the list found nobody but the actor and so drew nothing.
    EXPECT_EQ(battle.draws, 0);
    battle.alivePlayers = Ids::empty();
    // PT_RANDOM excludes nobody and draws even from an empty list, which yields the id 0.
    EXPECT_EQ(Target::getTargetIds(battle, 11, 22, 11, Type::PT_RANDOM), Ids{0});
    EXPECT_EQ(battle.draws, 1);
}

TEST(Targets, AnEnemyInParts) {
    Roster battle;
    battle.isInParts = true;
    auto reached = [&](int32_t actor, Type type, int32_t actorType) {
        return Target::getTargetIds(battle, actor, 22, 11, type, actorType);
    };
    Ids aimedAt{22}, all{21, 22, 23};
    EXPECT_EQ(reached(11, Type::ENEMY_ALL, 2), aimedAt);
    // An enemy acting on its own side reaches all parts, though the player aims at one.
    EXPECT_EQ(reached(21, Type::PT_ALL, 3), all);
    EXPECT_EQ(reached(-1, Type::ENEMY_ALL, 1), aimedAt); // the player's master
    EXPECT_EQ(reached(-1, Type::ENEMY_ALL, 5), all);     // the field itself
    battle.isAress = true;
    // The same call as for the master above, now widened by the skill.
    EXPECT_EQ(reached(-1, Type::ENEMY_ALL, 1), all);
}
