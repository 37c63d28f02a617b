#pragma once
// Boxes and rays, for reaching things with the eye or the finger.
#include "engine/core/object.h"
#include <optional>

namespace engine {
struct Ray {
    Vec3 origin{}, direction{0, 0, 1};
    Vec3 point(float distance) const { return origin + direction * distance; }
};

struct Bounds {
    Vec3 min{INFINITY}, max{-INFINITY};
    Bounds() = default;
    Bounds(Vec3 min, Vec3 max) : min(min), max(max) {}

    bool isEmpty() const { return min.x > max.x; }
    void include(Vec3 p) {
        min = glm::min(min, p);
        max = glm::max(max, p);
    }
    Vec3 center() const { return (min + max) / 2.0f; }
    Vec3 size() const { return isEmpty() ? Vec3() : max - min; }
    bool contains(Vec3 p) const {
        return glm::all(glm::greaterThanEqual(p, min)) && glm::all(glm::lessThanEqual(p, max));
    }
    std::optional<float> hit(const Ray& ray) const; // the distance, in lengths of its direction

    // Around every shown widget on `o` and below it, in the space of `space`; empty when there is none.
    static Bounds ofWidgets(GameObject& o, const GameObject& space, bool withHidden = false);
};
}
