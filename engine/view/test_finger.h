#pragma once
// A finger for tests that play. Places are units from the middle of the screen; each step takes a frame.
#include "engine/core/world.h"
#include "engine/view/camera.h"
#include "engine/view/collider.h"
#include "engine/view/input.h"
#include "engine/view/pointer.h"
#include "engine/view/screen.h"
#include "engine/view/window.h"

namespace engine {
struct Finger {
    int32_t number = 1;
    Vec2 at{};

    static Vec2 pixels(Vec2 units) {
        float perUnit = float(Screen::height()) / Screen::unitsHigh();
        return Vec2(Screen::width(), Screen::height()) / 2.0f + units * perUnit;
    }
    void press(Vec2 units) {
        Input::press(number, pixels(at = units));
        Window::step(1.0 / 60);
    }
    void move(Vec2 to, int32_t steps = 1) {
        auto from = at;
        for (int32_t i = 1; i <= steps; ++i) {
            Input::move(number, pixels(at = glm::mix(from, to, float(i) / float(steps))));
            Window::step(1.0 / 60);
        }
    }
    void lift() {
        Input::lift(number, pixels(at));
        Window::step(1.0 / 60);
    }
    void tap(Vec2 units) {
        press(units);
        lift();
    }
    // Where the object's collider, or the first one below it, is seen.
    static Vec2 placeOf(GameObject& object) {
        auto collider = object.getBelow<Collider>(false);
        auto middle = collider ? collider->bounds().center() : object.position();
        auto seen = Vec2(Camera::of(object.layer()).worldToScreen(middle));
        return (seen - Vec2(Screen::width(), Screen::height()) / 2.0f) * Screen::unitsHigh() / float(Screen::height());
    }
    void tap(GameObject& object) { // which it has seen
        while (Pointer::hasJustCome(pixels(placeOf(object)))) Window::step(1.0 / 60);
        tap(placeOf(object));
    }
};
}
