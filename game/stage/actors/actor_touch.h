#pragma once
// Takes touches where the actor's figure is at that moment, not where its box is: of two that overlap, the finger means
// the one that it sees.
#include "engine/view/collider.h"

namespace game {
using namespace engine;

class ActorTouch : public MeshCollider {
public:
    Bounds localBounds() const override; // of the present pose, which touches mean from then on
    COMPONENT(ActorTouch)

private:
    Ptr<Mesh> BakeMesh() const;
};
}
