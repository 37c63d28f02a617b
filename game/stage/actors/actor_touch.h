#pragma once
// Takes touches where the actor's figure is at that moment, not where its box is: of two that overlap, the finger means
// the one that it sees.
#include "engine/view/collider.h"

namespace game {
using namespace engine;

class ActorTouch : public MeshCollider {
public:
    using MeshCollider::hit;
    std::optional<float> hit(const Ray& ray, const Affine& world) const override;
    COMPONENT(ActorTouch)

private:
    Ptr<Mesh> BakeMesh(const Affine& world) const;
};
}
