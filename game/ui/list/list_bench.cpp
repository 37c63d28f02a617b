// What a list of 1,500 servants costs: opened, sorted anew, and scrolled.
//   build/list_bench
// Times are those of the main thread, without the time inside OpenGL's own calls. A frame has 16 ms.
#include "engine/scene/scenes.h"
#include "engine/view/canvas.h"
#include "game/ui/list/bench_list.h"
#include "game/ui/list/list_demo.h"

using namespace game;

namespace {
// Opens the demo scene and lets it settle, so that loading stays out of the measured frames.
struct OpenList {
    OpenList() {
        list = Scenes::open("ListDemoScene")->getBelow<DemoServantListViewManager>();
        bench::settle();
    }
    // As a member it exists before the constructor's body runs, and the scene is opened there.
    bench::OpenWindow window;
    DemoServantListViewManager* list = nullptr;
};
// One screen serves all frames of a run; the step gets the frame's number. The counters are read
// after the last frame.
template<class Step> void measure(benchmark::State& state, Step step) {
    OpenList screen;
    bench::measureFrames(state, [&](int32_t frame) { step(*screen.list, frame); });
    state.counters["cells"] = double(screen.list->ObjectList().size());
    state.counters["widgets"] = double(Canvas::shared().widgetCount());
}
}

static void Open(benchmark::State& state) {
    // Builds all rows anew in each frame.
    measure(state, [](auto& list, int32_t) { list.open(); });
}
static void SortAnew(benchmark::State& state) {
    // Flips the order each time, so no run sorts a list that is already in the wanted order.
    measure(state, [](auto& list, int32_t) { list.OnClickSortOrder(); });
}
static void Scroll(benchmark::State& state) {
    measure(state, [](auto& list, int32_t frame) { bench::flick(list, frame); });
}
static void Rest(benchmark::State& state) {
    // The empty step gives the cost of a still list, to compare the others with.
    measure(state, [](auto&, int32_t) {});
}
// Manual time means that the benchmark counts only what measureFrames reports, not the whole loop.
BENCHMARK(Open)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);
BENCHMARK(SortAnew)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);
BENCHMARK(Scroll)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(Rest)->UseManualTime()->Iterations(1000)->Unit(benchmark::kMillisecond);
