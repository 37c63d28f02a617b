#pragma once
// An object that trembles about its place for a moment and then lies there again.
#include "engine/core/object.h"
#include "engine/core/random.h"
#include "engine/core/world.h"

namespace game {
class Shake {
public:
    void begin(engine::Vec3 widths, float seconds) { // full widths
        widths_ = widths;
        left_ = seconds;
    }
    bool step(engine::GameObject& object) { // each frame; false: it lies still
        if (left_ < 0) return false;
        auto sway = [](float width) { return engine::randomRange(-width / 2, width / 2); };
        left_ -= float(engine::world().clock.delta);
        object.localPosition(left_ > 0 ? engine::Vec3(sway(widths_.x), sway(widths_.y), sway(widths_.z))
                                       : engine::Vec3());
        if (left_ <= 0) left_ = -1;
        return true;
    }

private:
    engine::Vec3 widths_{};
    float left_ = -1;
};
}
