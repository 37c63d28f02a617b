#pragma once
// A box that takes touches. It follows its widget, or its object's size, until somebody gives it a place or size of its
// own. A disabled or hidden one takes nothing and lets touches through, from that moment on.
#include "engine/view/affine.h"
#include "engine/view/bounds.h"
#include "engine/view/view_part.h"

namespace engine {
class Collider : public Component {
public:
    static constexpr bool plainPart = true;
    static constexpr uint8_t viewPart = view_part::Collider;

    Vec3 center() const;
    void center(Vec3 center);
    Vec3 size() const;
    void size(Vec3 size);
    bool followsWidget() const { return !isOwn_; }
    void followsWidget(bool on) { isOwn_ = !on; }
    Bounds localBounds() const;
    Bounds bounds() const; // in the world

    std::optional<float> hit(const Ray& ray) const; // the distance
    std::optional<float> hit(const Ray& ray, const Affine& world) const;

    COMPONENT(Collider)

private:
    Vec3 center_{}, size_{};
    bool isOwn_ = false;
};
}
