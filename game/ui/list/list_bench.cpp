// What a list of 1,500 servants costs: opened, sorted anew, and scrolled.
//   build/list_bench
// Times are those of the main thread, without the time inside OpenGL's own calls. A frame has 16 ms.
#include "engine/core/world.h"
#include "engine/scene/scenes.h"
#include "engine/view/canvas.h"
#include "engine/view/graphics.h"
#include "engine/view/window.h"
#include "game/ui/list/list_demo.h"
#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>

using namespace game;

namespace {
double processorTime() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) + double(t.tv_nsec) / 1e9;
}
struct OpenList {
    OpenList() {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        Window::open(1024, 576, "list_bench");
        list = Scenes::open("ListDemoScene")->getBelow<DemoServantListViewManager>();
        for (int32_t i = 0; i < 30 || !Texture::areAllLoaded(); ++i) Window::step(1.0 / 60);
    }
    ~OpenList() {
        world().clear();
        Window::close();
    }
    DemoServantListViewManager* list = nullptr;
};
template<class Step> void measure(benchmark::State& state, Step step) {
    OpenList screen;
    std::vector<double> times;
    for (auto _ : state) {
        double inside = graphics().secondsInside(), start = processorTime();
        step(*screen.list, int32_t(times.size()));
        world().frame(1.0 / 60);
        double spent = processorTime() - start - (graphics().secondsInside() - inside);
        times.push_back(spent);
        state.SetIterationTime(spent);
        graphics().show();
    }
    std::ranges::sort(times);
    state.counters["median_ms"] = times[times.size() / 2] * 1000;
    state.counters["worst_ms"] = times.back() * 1000;
    state.counters["cells"] = double(screen.list->ObjectList().size());
    state.counters["widgets"] = double(Canvas::shared().widgetCount());
}
}

static void Open(benchmark::State& state) {
    measure(state, [](auto& list, int32_t) { list.open(); });
}
static void SortAnew(benchmark::State& state) {
    measure(state, [](auto& list, int32_t) { list.OnClickSortOrder(); });
}
static void Scroll(benchmark::State& state) { // a fast flick: a row of cells every seven frames
    measure(state, [](auto& list, int32_t frame) {
        list.scrollView->moveRelative({0, frame / 1000 % 2 ? -26.0f : 26.0f, 0});
    });
}
static void Rest(benchmark::State& state) {
    measure(state, [](auto&, int32_t) {});
}
BENCHMARK(Open)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);
BENCHMARK(SortAnew)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);
BENCHMARK(Scroll)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(Rest)->UseManualTime()->Iterations(1000)->Unit(benchmark::kMillisecond);
