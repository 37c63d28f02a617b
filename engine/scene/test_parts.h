/*
 * Collects in one string what tests say, runs frames, and empties the world after each test.
 */
#pragma once
// For tests: components that say what happens to them.
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "engine/scene/layout.h"
#include <gtest/gtest.h>

inline std::string seen;
inline std::string took() { return std::exchange(seen, {}); }
inline void say(const std::string& text) { seen += text + " "; }
inline void frames(int32_t n, double seconds = 0.1) {
    while (n--) engine::world().frame(seconds);
}
struct CleanWorld : testing::Test {
    decltype(engine::layoutText) ownLayouts = engine::layoutText;
    ~CleanWorld() override {
        // The world goes first, since what is destroyed with it may still say something, which
        // seen.clear() then removes.
        engine::world().clear();
        engine::layoutText = ownLayouts;
        seen.clear();
    }
};
