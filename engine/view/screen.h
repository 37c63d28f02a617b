#pragma once
// The surface that the game is shown on. Without a window it is as large as the design: 1024 x 576 pixels.
#include "engine/core/object.h"

namespace engine {
class Screen {
public:
    static constexpr int32_t DesignWidth = 1024, DesignHeight = 576; // units

    static int32_t width() { return width_; } // pixels
    static int32_t height() { return height_; }
    static void size(int32_t width, int32_t height);
    static uint32_t version() { return version_; } // grows with every change of size

    // How many units the screen is high when the whole design fits on it; the rest is shown as bands beside it.
    static float unitsHigh();
    static float unitsWide() { return unitsHigh() * float(width_) / float(height_); }

private:
    static inline int32_t width_ = DesignWidth, height_ = DesignHeight;
    static inline uint32_t version_ = 1;
};
}
