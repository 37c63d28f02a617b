/*
 * Records in world space where the two points were and draws a ribbon through these places.
 * lateUpdate drops the old ones at the back and puts the new one in front, with a strength taken
 * from the tip's speed; shape and localBounds only read them. The bounds are wanted in the
 * object's space, so there the places are turned back into it.
 */
#include "game/effect/weapon_trail.h"
#include "engine/core/world.h"
#include "engine/view/affine.h"

namespace game {
FIELDS(WeaponTrail, from, to, colour, time, slow)

void WeaponTrail::lateUpdate() {
    if (!sharedMaterial()) sharedMaterial(Material::create(Shader::find("Particles/Additive")));
    auto& clock = world().clock;
    // While the clock stands still there is no speed to measure, and the division below would
    // fail.
    if (clock.delta <= 0) return;
    while (!places_.empty() && clock.time - places_.back().at > double(time)) places_.pop_back();
    auto own = Affine::of(gameObject());
    auto tip = own.point(to);
    float way = places_.empty() ? 0 : glm::distance(tip, places_.front().to);
    // With slow at 5, a tip at 5 units a second has strength 0, at 7.5 it has 0.5, and from 10 on
    // 1.
    places_.push_front({own.point(from), tip, clock.time, std::clamp(way / float(clock.delta) / slow - 1, 0.0f, 1.0f)});
}
Bounds WeaponTrail::localBounds() const {
    Bounds all;
    auto toOwn = Affine::of(gameObject()).inverse();
    for (auto& place : places_) {
        all.include(toOwn.point(place.from));
        all.include(toOwn.point(place.to));
    }
    return all;
}
// Blows are quick: between two frames the weapon has gone along an arc.
static Vec3 along(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t) {
    // A Catmull-Rom curve: t = 0 gives b, t = 1 gives c, and a and d only bend the way between.
    return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                   (3.0f * b - a - 3.0f * c + d) * t * t * t);
}
void WeaponTrail::shape(Triangles& out, const Camera&) {
    constexpr size_t PARTS = 4;
    if (places_.size() < 2) return;
    double now = world().clock.time;
    auto at = [&](ptrdiff_t i) -> const Place& {
        // Beyond the ends the outermost place is used again; the index is signed because n - 1
        // starts at -1.
        return places_[size_t(std::clamp<ptrdiff_t>(i, 0, ptrdiff_t(places_.size()) - 1))];
    };
    Vertex before[2];
    out.begin(0);
    for (size_t i = 0; i + 1 < places_.size(); ++i) {
        auto n = ptrdiff_t(i);
        for (size_t part = 0; part <= PARTS; ++part) {
            float t = float(part) / PARTS;
            float age = std::lerp(float(now - at(n).at), float(now - at(n + 1).at), t) / time;
            auto seen = colour;
            seen.a *= std::clamp(1 - age, 0.0f, 1.0f) * std::lerp(at(n).strength, at(n + 1).strength, t);
            auto hilt = seen;
            hilt.a *= 0.25f;
            auto low = along(at(n - 1).from, at(n).from, at(n + 1).from, at(n + 2).from, t);
            auto high = along(at(n - 1).to, at(n).to, at(n + 1).to, at(n + 2).to, t);
            Vertex edge[2] = {{low, {age, 0}, Tint(hilt).premultiplied()},
                              {high, {age, 1}, Tint(seen).premultiplied()}};
            // The very first edge has nothing before it to join.
            if (i + part > 0) out.quad(before[0], edge[0], edge[1], before[1]);
            before[0] = edge[0];
            before[1] = edge[1];
        }
    }
}
}
