#pragma once
#include "engine/view/widget.h"

namespace game {
// One frame's step of a widget's alpha towards its target: a part of what is left, and at last the target itself, so
// that what is gone takes no touches.
inline void fadeTowards(engine::Widget& widget, float target, float rate) {
    float left = target - widget.alpha();
    widget.alpha(std::abs(left) < 0.002f ? target : widget.alpha() + left * rate);
}
}
