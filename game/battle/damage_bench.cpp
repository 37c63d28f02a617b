// One blow of three hits between two combatants with twenty buffs each: what a battle does most.
#include "game/battle/test_battle.h"
#include "game/battle/test_buffs.h"
#include <benchmark/benchmark.h>

using namespace game;

// Times getDamagelist for one Quick card that the party's servant, id 1, plays against the enemy,
// id 2. Setup and buffs stay outside the timed loop.
static void Blow(benchmark::State& state) {
    TestBattle battle({.party = {{100100, 10000, 1000, {{"treasureDeviceId", 1001001}}}}, .enemies = {{{990100}}}});
    battle.data.initQuest();
    battle.data.loadNstage(0);
    using TYPE = BuffList::TYPE;
    for (int32_t i = 0; i < 5; ++i)
        for (auto type : {TYPE::UP_ATK, TYPE::UP_DEFENCE, TYPE::UP_CRITICALDAMAGE, TYPE::UP_DROPNP})
            for (int32_t id : {1, 2}) giveBuff(battle[id], type, 10);
    auto card = make<BattleCommandData>(int32_t(BattleCommand::TYPE::QUICK), 100100, 0);
    auto actor = battle[1], target = battle[2];
    for (auto _ : state) {
        // Each pass starts from the same target, so that no blow depends on the ones before it.
        // These resets are timed too.
        target->hp = target->resultHp = 1000000;
        target->reducedhp = 0;
        target->resetActionHistory();
        benchmark::DoNotOptimize(battle.logic.getDamagelist(actor, target, card));
        battle.logic.checkUsedBuff();
    }
}
BENCHMARK(Blow);
