#pragma once
// What the benches of lists share: the window, the tables of the sample world, and how a frame is measured: the main
// thread's time, without that inside OpenGL's own calls.
#include "engine/core/content.h"
#include "engine/core/world.h"
#include "engine/view/graphics.h"
#include "engine/view/window.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/wire/compression.h"
#include "game/ui/list/list_view_manager.h"
#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>
#include <sstream>

namespace game::bench {
class OpenWindow {
public:
    OpenWindow() {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        Window::open(1024, 576, "bench");
    }
    OpenWindow(const OpenWindow&) = delete;
    ~OpenWindow() {
        world().clear();
        Window::close();
    }
};

inline void loadSampleTables() {
    world().addRoot(new GameObject("AtlasManager")).add<AtlasManager>();
    LocalizationManager::Initialize();
    DataManager::Initialize();
    std::istringstream version(readContent("served/version"));
    std::string number;
    version >> number;
    DataManager::load(wire::bunzip2(readContent("served/MasterDataCachesOutput/" + number + "/data.bin")));
}

inline void settle() { // until all pictures are there
    for (int32_t i = 0; i < 30 || !Texture::areAllLoaded(); ++i) Window::step(1.0 / 60);
}

inline double processorTime() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) + double(t.tv_nsec) / 1e9;
}

// `step` gets the frame's number.
template<class Step> void measureFrames(benchmark::State& state, Step step) {
    std::vector<double> times;
    for (auto _ : state) {
        double inside = graphics().secondsInside(), start = processorTime();
        step(int32_t(times.size()));
        world().frame(1.0 / 60);
        double spent = processorTime() - start - (graphics().secondsInside() - inside);
        times.push_back(spent);
        state.SetIterationTime(spent);
        graphics().show();
    }
    std::ranges::sort(times);
    state.counters["median_ms"] = times[times.size() / 2] * 1000;
    state.counters["worst_ms"] = times.back() * 1000;
}

inline void flick(ListViewManager& list, int32_t frame) { // fast: a row of cells every seven frames
    list.scrollView->moveRelative({0, frame / 1000 % 2 ? -26.0f : 26.0f, 0});
}
}
