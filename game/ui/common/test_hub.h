/*
 * Gives a test its own small scene with the shared windows in it. A test opens a window with
 * callbacks from say() or sayAnswer(), lets time pass with frames(), taps by path and compares
 * what took() returns.
 */
#pragma once
// For tests: the shared windows on an empty screen, and a finger that taps them.
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/test_finger.h"
#include "game/ui/common/common_ui.h"
#include <gtest/gtest.h>

namespace game {
using Lines = std::vector<std::string>;

struct HubTest : testing::Test {
    GameObject& scene = world().addRoot(&buildTree(
        readLayout("UIRoot\n  CommonUI like=CommonUI/CommonUI\n  MainMenuBar like=CommonUI/MainMenuBar\n", "Hub"),
        "Hub"));
    // Must be declared after `scene`: members are initialised in that order, and building the tree
    // comes before asking for the instance.
    CommonUI& hub = *CommonUI::Instance();
    Finger finger;
    Lines heard;

    HubTest() { takeLog(); }
    ~HubTest() override {
        Pointer::cancelAll();
        world().clear();
    }
    void frames(double forSeconds = 0.5) {
        // Half a second makes about 30 steps.
        for (; forSeconds > 0; forSeconds -= 1.0 / 60) Window::step(1.0 / 60);
    }
    template<class C> void tap(C& window, const char* path) {
        auto button = window.gameObject().child(path);
        // A failed ASSERT leaves tap() but not the test that called it.
        ASSERT_TRUE(button) << path;
        finger.tap(*button);
    }
    auto say(std::string what) {
        return [this, what] { heard.push_back(what); };
    }
    auto sayAnswer(std::string what) {
        return [this, what](bool isDecide) { heard.push_back(what + (isDecide ? " yes" : " no")); };
    }
    Lines took() { return std::exchange(heard, {}); }
};
}
