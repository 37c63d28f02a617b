// What objects cost.
//   build/scene_bench
// "stands": 2,000 objects from their text, bound, woken and through their first frame: at most 10 ms. "copied": the
// same from a template. "resting": a frame of 5,000 components in which nothing happens: "allocations" must be 0.
#include "engine/core/world.h"
#include "engine/scene/layout.h"
#include "engine/scene/resources.h"
#include <benchmark/benchmark.h>
#include <cstdlib>

using namespace engine;

static size_t allocations = 0;
// Replacing the global operator new counts what is allocated through it anywhere in the program;
// memory taken straight from malloc() is not counted. The deletes below must match it with free().
void* operator new(size_t size) {
    ++allocations;
    if (auto memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

struct BenchRow : Component {
    Wired<GameObject> frame, icon;
    // Three places, for digit1 to digit3 in the text from rows().
    WiredList<GameObject> digit{3};
    int32_t number = 0;
    void update() override { ++number; }
    void OnClick() {}
    COMPONENT(BenchRow)
};
FIELDS(BenchRow, frame, icon, digit, number)
CALLABLE(BenchRow, OnClick)

static std::string rows(int32_t count) { // ten objects each
    std::string text = "Component\n";
    for (int32_t i = 0; i < count; ++i) {
        // Each y is i * -60, so row 2 is placed at 0,-120. The deeper indent puts icon under
        // frame; the other eight lie directly under the row.
        text += "  row" + std::to_string(i) + " BenchRow 0," + std::to_string(i * -60) +
                " 400x58 number=3\n"
                "    frame Sprite 0,0 400x58 spriteName=frame\n      icon Sprite -170,0 40x40 spriteName=icon depth=2\n"
                "    name 0,0 200x30 \"name\" fontSize=20\n    level 120,10 80x20 \"99\"\n"
                "    digit1 Sprite 1,2\n    digit2 Sprite 3,4\n    digit3 Sprite 5,6\n    mark Sprite 7,8 off\n"
                "    shadow Sprite 9,9\n";
    }
    return text;
}
static void stands(benchmark::State& state) {
    auto text = rows(200);
    for (auto _ : state) {
        world().addRoot(&buildTree(readLayout(text, "rows"), "rows"));
        world().frame(0.016);
        // Clearing is kept out of the measured time, but has to happen each round, or the next
        // frame would also run the objects of the rounds before.
        state.PauseTiming();
        world().clear();
        state.ResumeTiming();
    }
}
static void copied(benchmark::State& state) {
    // Built once, outside the loop, so that only copying and the first frame are measured.
    auto seed = buildTemplate(rows(200), "rows");
    for (auto _ : state) {
        copy(*seed, nullptr);
        world().frame(0.016);
        state.PauseTiming();
        world().clear();
        state.ResumeTiming();
    }
}
static void resting(benchmark::State& state) {
    world().addRoot(&buildTree(readLayout(rows(500), "rows"), "rows"));
    // These frames let the work of waking and starting finish before the count is taken.
    for (int32_t i = 0; i < 3; ++i) world().frame(0.016);
    auto before = allocations;
    for (auto _ : state) world().frame(0.016);
    // The sum over the measured frames, not an average, so even a single allocation shows.
    state.counters["allocations"] = double(allocations - before);
    world().clear();
}
BENCHMARK(stands)->Unit(benchmark::kMillisecond);
BENCHMARK(copied)->Unit(benchmark::kMillisecond);
BENCHMARK(resting)->Unit(benchmark::kMicrosecond);
