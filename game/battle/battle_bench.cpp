// Whole battles without pictures: six servants with twenty buffs each against three waves of three enemies. The digest
// tells whether a change that makes them faster also changes how they end.
#include "game/battle/test_battle.h"
#include <benchmark/benchmark.h>

using namespace game;

struct Played {
    int32_t turns = 0;
    bool isOver = false;
    std::string outcome;
};
static Played playOne(const TestSetup& setup) {
    Played played;
    BattleData::DeleteContinueData();
    TestBattle battle(setup);
    battle.stage.tactics = [&](SilentStage& stage) {
        if (played.turns++ == 0) {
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
    played.isOver = battle.play();
    played.outcome = battle.outcome();
    return played;
}

static void playBattles(benchmark::State& state) {
    TestSide enemies(3, {990100, 4000, 300});
    TestSetup setup{.party = TestSide(6, {100100, 90000, 900, {{"treasureDeviceId", 1001001}}}),
                    .enemies = {enemies, enemies, enemies},
                    .questId = 1000004,
                    .isSaved = state.range(0) != 0};
    {
        TestBattle first(setup); // loads the tables
    }
    setup.isLoaded = false;
    std::string outcomes;
    for (setup.seed = 1; setup.seed <= 20; ++setup.seed) outcomes += playOne(setup).outcome;
    std::ostringstream digest;
    digest << "digest " << std::hex << std::hash<std::string>()(outcomes);
    state.SetLabel(digest.str());

    int64_t turns = 0, ended = 0;
    for (auto _ : state) {
        ++setup.seed;
        auto played = playOne(setup);
        turns += played.turns;
        ended += played.isOver;
    }
    state.counters["turns"] = double(turns) / double(state.iterations());
    state.counters["ended"] = double(ended) / double(state.iterations());
}
BENCHMARK(playBattles)->ArgName("saved")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
