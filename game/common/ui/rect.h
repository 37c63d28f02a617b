#pragma once
// An upright rectangle: its lower left corner, its width and its height.
#include <glm/vec2.hpp>

namespace game {
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
    glm::vec2 center() const { return {x + width / 2, y + height / 2}; }
    bool contains(glm::vec2 place) const {
        return place.x >= x && place.x <= x + width && place.y >= y && place.y <= y + height;
    }
};
}
