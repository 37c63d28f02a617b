// What a frame costs: the demo screen with its thousand rows, scrolling, on one core.
//   build/frame_bench
// "median_ms" is the processor time of the main thread for a frame, without the time inside OpenGL's own calls. At most
// 0.5 ms without drawing and 1 ms with it is what the client promises.
#include "engine/core/content.h"
#include "engine/core/world.h"
#include "engine/scene/layout.h"
#include "engine/view/canvas.h"
#include "engine/view/demo.h"
#include "engine/view/window.h"
#include <benchmark/benchmark.h>
#include <ctime>

using namespace engine;

static double processorTime() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) + double(t.tv_nsec) / 1e9;
}

enum Scene { Scrolling, UnderTheQuestion, Resting };

// Each benchmark runs this from opening the window to closing it, so none inherits a warmed-up
// scene from the one before.
static void frames(benchmark::State& state, Scene which, bool draws) {
    // The 0 keeps a value that is already set, so the benchmark can still be run on a visible
    // display.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Window::open(1024, 576, "frame_bench");
    // An empty draw function leaves the updating of the world as the only cost, for the figure
    // without drawing.
    if (!draws) world().draw = [] {};
    auto& scene =
        world().addRoot(&buildTree(readLayout(readContent("scenes/DemoScene.txt"), "DemoScene.txt"), "DemoScene"));
    auto& root = *scene.get<DemoRoot>();
    root.asksAtStart = which == UnderTheQuestion;
    if (which == Resting) {
        for (auto light : scene.allBelow<DemoTwinkle>()) light->isEnabled(false);
    }
    // At least 30 frames pass, and as many more as the textures need, so that loading and
    // first-time work stay out of the measured frames.
    for (int32_t i = 0; i < 30 || !Texture::areAllLoaded(); ++i) Window::step(1.0 / 60);

    auto& view = *root.list->scrollView;
    std::vector<double> times;
    float speed = 7, top = view.gameObject().localPosition().y;
    for (auto _ : state) {
        double inside = graphics().secondsInside(), start = processorTime();
        if (which != Resting) {
            float at = view.gameObject().localPosition().y - top;
            if (at + speed > 80000 || at + speed < 0) speed = -speed;
            view.moveRelative({0, speed, 0});
        }
        world().frame(1.0 / 60);
        // OpenGL's share is the growth of secondsInside() during the frame: 1.4 ms in total with
        // 0.5 ms inside counts as 0.9 ms.
        double spent = processorTime() - start - (graphics().secondsInside() - inside);
        times.push_back(spent);
        state.SetIterationTime(spent);
        // The swap comes after the time is taken, so it isn't part of the frame's cost.
        graphics().show();
    }
    // Only the middle element has to be in its sorted place: of 2000 times that is index 1000.
    std::ranges::nth_element(times, times.begin() + long(times.size() / 2));
    state.counters["median_ms"] = times[times.size() / 2] * 1000;
    state.counters["widgets"] = double(Canvas::shared().widgetCount());
    state.counters["rows_filled"] = root.list->filled;
    world().clear();
    Window::close();
}
BENCHMARK_CAPTURE(frames, scrolling_without_drawing, Scrolling, false)
    ->UseManualTime()
    ->Iterations(2000)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(frames, scrolling, Scrolling, true)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(frames, scrolling_under_the_question, UnderTheQuestion, true)
    ->UseManualTime()
    ->Iterations(2000)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(frames, resting, Resting, true)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMillisecond);
