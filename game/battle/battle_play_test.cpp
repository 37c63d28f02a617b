// Whole battles, played without a screen.
#include "engine/core/test_log.h"
#include "game/battle/test_battle.h"
#include <gtest/gtest.h>
#include <random>

using namespace game;

TEST(Battle, IsPlayedThroughItsWavesAndWon) {
    // Two waves, of two enemies and of one. `wavecount` starts at 0, so it must end at 1.
    TestBattle battle(
        {.enemies = {{{990100, 3000, 300}, {990200, 3000, 300}}, {{990100, 3000, 300}}}, .questId = 1000002});
    ASSERT_TRUE(battle.play()) << battle.fsm().state();
    EXPECT_TRUE(battle.data.isResultWin());
    EXPECT_EQ(battle.data.wavecount, 1);
    // The battle must also have logged nothing, as a failing task is logged and left out without
    // stopping it.
    EXPECT_EQ(takeLog(), "");
}

// Any party against any enemies, with skills, treasure devices and cards as they come.
struct Player { // chooses by chance
    // Gives the same numbers for the same seed, so the seed printed with a failure brings its
    // battle back. A draw added or moved changes all choices after it.
    std::mt19937 chance;
    explicit Player(uint32_t seed) : chance(seed) {}
    // From 0 to n - 1. n must not be 0, which would divide by zero.
    int32_t below(size_t n) { return int32_t(chance() % uint32_t(n)); }

    TestFighter servant() {
        // The skills' numbers follow from the servant's: 100300 gives 1003000, so its skills are
        // 1003001 to 1003003 and its device is 1003001. The ids run from 100100 to 101200.
        int32_t id = 100100 + 100 * below(12), skill = 1000000 + (id - 100000) / 100 * 1000;
        return {id,
                6000 + below(6000),
                600 + below(600),
                {{"treasureDeviceId", skill + 1},
                 {"skillId1", skill + 1},
                 {"skillLv1", 1 + below(10)},
                 {"skillId2", skill + 2},
                 {"skillLv2", 1 + below(10)},
                 {"skillId3", skill + 3},
                 {"skillLv3", 1 + below(10)}}};
    }
    TestFighter enemy() {
        int32_t kind = 1 + below(6);
        // Kind 2 gives the enemy 990200 with device 9902001. The braces evaluate their entries
        // from left to right, so the draws come in the order written.
        return {990000 + kind * 100,
                2000 + below(9000),
                200 + below(1500),
                {{"treasureDeviceId", 9900001 + kind * 1000},
                 {"chargeTurn", 1 + below(4)},
                 {"criticalRate", 100 * below(6)},
                 {"maxActNum", 1 + below(3)},
                 {"aiId", 990000 + kind * 100}}};
    }
    TestSide side(TestFighter (Player::*kind)(), size_t count) {
        TestSide all;
        while (all.size() < count) all.push_back((this->*kind)());
        return all;
    }
    // Makes one decision per call: it uses a single skill or ends the selection.
    void act(SilentStage& stage) {
        Skills ready = Skills::empty();
        for (auto& servant : stage.data->getFieldPlayerServantList()) {
            for (auto& skill : servant->getActiveSkillInfos())
                if (servant->isAlive() && servant->isUseSkill() && skill->isUseSkill && skill->isChargeOK())
                    ready.add(skill);
        }
        // With skills ready, it still ends the selection one time in three. With none ready, no
        // number is drawn.
        if (ready.isEmpty() || below(3) == 0) return stage.logic->endSelectSkillFaze();
        auto allies = stage.data->getAliveFieldPlayerServantIDList();
        stage.logic->wantUseSkill(ready[size_t(below(ready.size()))], allies[size_t(below(allies.size()))], -1);
    }
    Ids cards(const Cards& offered) {
        std::vector<int32_t> places;
        for (size_t i = 0; i < offered.size(); ++i)
            if (offered[i]) places.push_back(int32_t(i));
        std::ranges::shuffle(places, chance);
        // The first three of the shuffled places are the choice. At least three cards must be on
        // offer, or `resize` would fill up with place 0.
        places.resize(3);
        return Ids(std::move(places));
    }
};

TEST(BattlePlay, AnyPartyAgainstAnyEnemies) {
    bool isLoaded = true;
    int32_t won = 0, lost = 0;
    for (uint32_t seed = 1; seed <= 60; ++seed) {
        Player player(seed);
        TestSetup setup{
            .party = player.side(&Player::servant, size_t(1 + player.below(6))),
            .enemies = {player.side(&Player::enemy, size_t(1 + player.below(5))), player.side(&Player::enemy, 3)},
            .questId = 1000002,
            .seed = int32_t(seed)};
        // True for the first battle only; the exchange leaves false for the other 59.
        setup.isLoaded = std::exchange(isLoaded, false);
        TestBattle battle(setup);
        battle.stage.tactics = [&](SilentStage& stage) { player.act(stage); };
        battle.stage.choose = [&](const Cards& offered) { return player.cards(offered); };
        EXPECT_TRUE(battle.play()) << seed << ": " << battle.fsm().state() << " in turn " << battle.data.turnCount;
        ++(battle.data.isResultWin() ? won : lost);
        // A win and survivors in the party must go together: neither may occur without the other.
        EXPECT_EQ(battle.data.checkAlivePlayers(), battle.data.isResultWin()) << seed;
    }
    EXPECT_TRUE(won > 5 && lost > 5) << won << " won, " << lost << " lost: too one-sided to tell anything";
}
