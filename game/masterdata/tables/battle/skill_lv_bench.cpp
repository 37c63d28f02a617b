// What the battle asks for every skill it uses: the level's row, its functions and their numbers.
#include "game/common/format_text.h"
#include "game/masterdata/tables/battle/card.h"
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/test_tables.h"
#include <benchmark/benchmark.h>

using namespace game;

// Wraps each formatted row in its own braces, so the columns hold just the inside of an object,
// with {0} standing for the row number from 1. For example, a count of 2 with "id":{0} gives
// [{"id":1},{"id":2}].
static std::string rows(int32_t count, const char* columns) {
    std::string text = "[";
    for (int32_t i = 1; i <= count; ++i) text += (i > 1 ? ",{" : "{") + formatText(columns, i) + "}";
    return text + "]";
}

static void ValuesOfASkill(benchmark::State& state) {
    TestTables tables;
    auto& functions = tables.fill<FunctionMaster>(rows(5000, R"("id":{0},"funcType":1)"));
    auto& levels = tables.fill<SkillLvMaster>(
        rows(30000, R"("skillId":{0},"lv":1,"funcId":[7,8],"svals":["[1000,3,-1,200,ShowState:1]","[1000,1,1,50]"])"));
    int32_t skill = 0;
    for (auto _ : state) {
        // Goes round the skills 1 to 300 of the 30000 rows, so every lookup finds a row: a counter
        // of 299 asks for skill 300, and 300 starts again at skill 1.
        auto level = levels.getEntityFromId(skill++ % 300 + 1, 1);
        auto vals = level->getDataValsList();
        for (size_t i = 0; i < vals.size(); ++i) {
            // The type has to be set before GetValue, since which number counts as the value
            // depends on the function.
            vals[i]->SetType(functions.getEntityFromId(level->funcId[i]), int32_t(i));
            benchmark::DoNotOptimize(vals[i]->GetValue());
        }
    }
}
BENCHMARK(ValuesOfASkill);

static void RateOfACard(benchmark::State& state) {
    TestTables tables;
    tables.fill<CardMaster>(R"([{"id":1,"num":1},{"id":1,"num":2},{"id":2,"num":1,"adjustAtk":1500}])");
    for (auto _ : state) benchmark::DoNotOptimize(CardMaster::getAtk(2, 0));
}
BENCHMARK(RateOfACard);
