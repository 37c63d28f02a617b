#pragma once
// A place, turn and size in the world: three axes and an origin. What a 4 x 4 matrix says, at a fraction of its cost.
#include "engine/core/object.h"

namespace engine {
struct Affine {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin{};

    Affine() = default;
    Affine(Vec3 x, Vec3 y, Vec3 z, Vec3 origin) : x(x), y(y), z(z), origin(origin) {}
    explicit Affine(const Matrix& m) : x(m[0]), y(m[1]), z(m[2]), origin(m[3]) {}

    Vec3 point(Vec3 p) const { return x * p.x + y * p.y + z * p.z + origin; }
    Vec3 flat(float px, float py) const { return x * px + y * py + origin; } // a point with z = 0
    Vec3 direction(Vec3 d) const { return x * d.x + y * d.y + z * d.z; }
    Affine operator*(const Affine& o) const {
        return {direction(o.x), direction(o.y), direction(o.z), point(o.origin)};
    }
    Affine inverse() const { // all zero when it is flat
        Vec3 a = glm::cross(y, z), b = glm::cross(z, x), c = glm::cross(x, y);
        float volume = glm::dot(x, a);
        float by = volume == 0 ? 0 : 1 / volume;
        Affine out{Vec3(a.x, b.x, c.x) * by, Vec3(a.y, b.y, c.y) * by, Vec3(a.z, b.z, c.z) * by, {}};
        out.origin = -out.direction(origin);
        return out;
    }
    Matrix matrix() const { return {{x, 0}, {y, 0}, {z, 0}, {origin, 1}}; }
    bool operator==(const Affine&) const = default;

    // The object's own place below `parent`.
    static Affine below(const Affine& parent, const GameObject& o) {
        auto place = o.localPosition(), scale = o.localScale();
        auto turn = o.localRotation();
        Vec3 origin = parent.point(place);
        if (turn.w == 1 || (turn.x == 0 && turn.y == 0 && turn.z == 0)) {
            if (scale == Vec3(1)) return {parent.x, parent.y, parent.z, origin};
            return {parent.x * scale.x, parent.y * scale.y, parent.z * scale.z, origin};
        }
        auto axes = glm::mat3_cast(turn);
        return {parent.direction(axes[0] * scale.x), parent.direction(axes[1] * scale.y),
                parent.direction(axes[2] * scale.z), origin};
    }
    static Affine of(const GameObject& o) { return below(o.parent() ? of(*o.parent()) : Affine(), o); }
};
}
