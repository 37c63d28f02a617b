#pragma once
// A box that takes touches. It follows its widget, or its object's size, until somebody gives it a place or size of its
// own. A disabled or hidden one takes nothing and lets touches through, from that moment on.
#include "engine/view/affine.h"
#include "engine/view/bounds.h"
#include "engine/view/mesh.h"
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
    Vec3 pressedScale{1}; // by which its object gives under the finger, while its touch area stays as large
    virtual Bounds localBounds() const;
    Bounds bounds() const; // in the world

    std::optional<float> hit(const Ray& ray) const; // the distance
    virtual std::optional<float> hit(const Ray& ray, const Affine& world) const;

    COMPONENT(Collider)

private:
    Vec3 center_{}, size_{};
    bool isOwn_ = false;
};

// Takes touches where a mesh is, for instance one that a posed model was baked into.
class MeshCollider : public Collider {
public:
    Mesh* sharedMesh() const { return mesh_; }
    void sharedMesh(Ptr<Mesh> mesh) { mesh_ = mesh; }
    Bounds localBounds() const override { return mesh_ ? mesh_->bounds() : Bounds(); }
    using Collider::hit;
    std::optional<float> hit(const Ray& ray, const Affine& world) const override;
    COMPONENT(MeshCollider)

private:
    Ptr<Mesh> mesh_;
};

// Tells the objects of colliders that come into its own one, with OnTriggerEnter(zone), once each time. The zone must
// lie in the same scene and takes no touches.
class TriggerZone : public Component {
public:
    static constexpr bool plainPart = true;
    std::string tag;
    Vec3 size{}; // the object's when nobody gives one
    Bounds bounds() const;
    void lateUpdate() override;
    COMPONENT(TriggerZone)

private:
    std::vector<Ptr<Collider>> inside_;
};
}
