#pragma once
// The light that a weapon leaves behind it: a ribbon between the ways of two points of its object, which fades from its
// end. A weapon that is held still leaves none.
//
//     trail WeaponTrail from=0,0.3 to=0,1.15 colour=#dff2ff
#include "engine/view/renderer.h"
#include <deque>

namespace game {
using namespace engine;

class WeaponTrail : public Renderer {
public:
    Vec3 from{}, to{0, 1, 0}; // the hilt's end and the tip, in the object's space
    Colour colour{1};
    float time = 0.14f; // seconds until a place is forgotten
    float slow = 5;     // units a second: what is slower isn't seen

    void lateUpdate() override;
    void disable() override { places_.clear(); }
    Bounds localBounds() const override;
    void shape(Triangles& out, const Camera& camera) override;
    COMPONENT(WeaponTrail)

private:
    struct Place {
        Vec3 from, to;
        double at;
        float strength;
    };
    std::deque<Place> places_; // the newest first
};
}
