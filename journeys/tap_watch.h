#pragma once
// Looks on in every journey: whoever taps the same place twice does nothing that he hasn't seen. What comes there after
// a tap, or asks something else behind the same button, takes the next tap only once he could have looked.
#include "engine/core/object.h"
#include <set>

namespace journeys {
using namespace engine;

class TapWatch {
public:
    void look(); // after each frame

private:
    Vec2 at{};                   // of the last tap, in pixels
    std::string first, now;      // what a tap there meant, and what it means
    double since = 0, until = 0; // real times
    std::set<std::string> told;
};
}
