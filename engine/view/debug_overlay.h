#pragma once
// Boxes, texts and buttons for developers, over everything else. Whoever wants one calls for it in each frame in which
// it is to be seen. Places are pixels from the upper left corner.
#include "engine/view/geometry.h"

namespace engine {
class DebugOverlay {
public:
    static void box(float x, float y, float width, float height, Colour colour = {0, 0, 0, 0.5f});
    static void text(float x, float y, float width, float height, std::string text, Colour colour = Colour(1));
    // True in the frame in which it is pressed.
    static bool button(float x, float y, float width, float height, std::string text, Colour colour = Colour(1));

    static bool isSeen(); // in this frame
    static void fill(Geometry& g);
};
}
