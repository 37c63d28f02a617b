#pragma once
// What shakes on a story's stage: each cycle it jumps to another place near its own, for a time or until it is told.
#include "engine/core/random.h"
#include "engine/core/world.h"

namespace game {
struct StageShake {
    double shakeTime = 0; // when it ends; 0: not by itself
    float shakeCycle = 0, shakeX = 0, shakeY = 0;

    void begin(float duration, float cycle, float x, float y) {
        auto now = engine::world().clock.time;
        *this = {duration > 0 ? now + duration : 0, cycle, x, y};
    }
    bool isOn() const { return shakeCycle > 0; }
    bool step(engine::GameObject& shaken) { // whether there is a next one, after `shakeCycle`
        if (isOn() && (shakeTime <= 0 || engine::world().clock.time < shakeTime)) {
            shaken.localPosition({engine::randomRange(-shakeX, shakeX), engine::randomRange(-shakeY, shakeY), 0});
            return true;
        }
        shaken.localPosition({});
        shakeCycle = 0;
        return false;
    }
};
}
