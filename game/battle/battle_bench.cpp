// Whole battles without pictures: six servants with twenty buffs each against three waves of three enemies. The digest
// tells whether a change that makes them faster also changes how they end.
#include "game/battle/test_battle.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include <benchmark/benchmark.h>

using namespace game;

static constexpr int32_t QUEST = 900001; // of its own, so that its battles stay what they are
// Waves count from 1, so three of them give the stage rows 1, 2 and 3, all under the quest's
// single phase.
static void makeQuest(size_t waves) {
    auto stages = Value::array();
    for (size_t wave = 1; wave <= waves; ++wave)
        stages.add(Value::dictionary({{"questId", QUEST}, {"questPhase", 1}, {"wave", int64_t(wave)}}));
    table<QuestMaster>().Updated(Value::array({Value::dictionary({{"id", QUEST}})}));
    table<QuestPhaseMaster>().Updated(Value::array({Value::dictionary({{"questId", QUEST}, {"phase", 1}})}));
    table<StageMaster>().Updated(stages);
}

struct Played {
    int32_t turns = 0;
    std::string outcome;
};
static Played playOne(const TestSetup& setup) {
    // Declared before the battle, because the tactics hold a reference to it and must not outlive
    // it.
    Played played;
    BattleData::DeleteContinueData();
    TestBattle battle(setup);
    battle.stage.tactics = [&](SilentStage& stage) {
        // Each call counts as a turn. The count is still 0 at the first one, so the buffs are
        // given only once.
        if (played.turns++ == 0) {
            for (auto& servant : stage.data->getPlayerServantList()) {
                for (int32_t i = 0; i < 20; ++i) {
                    auto buff = make<BattleBuffData::BuffData>();
                    // The ids run from 101 to 110 and then again, so a servant gets each of them
                    // twice.
                    buff->buffId = 101 + i % 10;
                    buff->param = 10;
                    // Neither turns nor uses may end them, or later turns would be played with
                    // fewer buffs than the first.
                    buff->turn = buff->count = -1;
                    servant->addBuff(buff, true, false, false);
                }
            }
        }
        stage.logic->endSelectSkillFaze();
    };
    if (!battle.play()) throw std::runtime_error("a battle doesn't end, with the seed " + std::to_string(setup.seed));
    played.outcome = battle.outcome();
    return played;
}

static void playBattles(benchmark::State& state) {
    TestSide enemies(3, {990100, 4000, 300});
    TestSetup setup{.party = TestSide(6, {100100, 90000, 900, {{"treasureDeviceId", 1001001}}}),
                    .enemies = {enemies, enemies, enemies},
                    .questId = QUEST,
                    .isSaved = state.range(0) != 0,
                    .isLoaded = false};
    TestBattle(); // loads the tables
    makeQuest(setup.enemies.size());
    std::string outcomes;
    // Played outside the timed loop, so the digest doesn't depend on how many iterations the
    // library chooses.
    for (setup.seed = 1; setup.seed <= 20; ++setup.seed) outcomes += playOne(setup).outcome;
    std::ostringstream digest;
    // std::hash may differ between standard libraries, so digests compare only between builds that
    // use the same one.
    digest << "digest " << std::hex << std::hash<std::string>()(outcomes);
    state.SetLabel(digest.str());

    int64_t turns = 0;
    for (auto _ : state) {
        // Another battle each time, from seed 22 on, as the loop above leaves 21. Its setup is
        // timed with it.
        ++setup.seed;
        turns += playOne(setup).turns;
    }
    state.counters["turns"] = double(turns) / double(state.iterations());
}
BENCHMARK(playBattles)->ArgName("saved")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
