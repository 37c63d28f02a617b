// Whole battles without pictures: six servants with twenty buffs each against three waves of three enemies.
#include "game/battle/test_battle.h"
#include <benchmark/benchmark.h>

using namespace game;

static void playBattles(benchmark::State& state) {
    TestSide enemies(3, {990100, 4000, 300});
    TestSetup setup{.party = TestSide(6, {100100, 90000, 900, {{"treasureDeviceId", 1001001}}}),
                    .enemies = {enemies, enemies, enemies},
                    .questId = 1000004,
                    .isSaved = state.range(0) != 0};
    {
        TestBattle first(setup);
    }
    setup.isLoaded = false;
    int64_t turns = 0, won = 0;
    for (auto _ : state) {
        ++setup.seed;
        BattleData::DeleteContinueData();
        TestBattle battle(setup);
        battle.stage.tactics = [&](SilentStage& stage) {
            if (turns++; stage.data->wavecount == 0 && stage.data->turnCount == 1) {
                for (auto& servant : stage.data->getPlayerServantList()) {
                    for (int32_t i = 0; i < 20; ++i) {
                        auto buff = make<BattleBuffData::BuffData>();
                        buff->buffId = 101 + i % 10;
                        buff->param = 10;
                        buff->turn = buff->count = -1;
                        servant->addBuff(buff, true, false, false);
                    }
                }
            }
            stage.logic->endSelectSkillFaze();
        };
        won += battle.play();
    }
    state.counters["turns"] = double(turns) / double(state.iterations());
    state.counters["ended"] = double(won) / double(state.iterations());
}
BENCHMARK(playBattles)->ArgName("saved")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
