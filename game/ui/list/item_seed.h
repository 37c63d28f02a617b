#pragma once
// Marks the place where rows or cells of a list appear: it knows their template and the object that holds them, and
// gives them its own place, turn and scale.
#include "engine/core/object.h"

namespace game {
using namespace engine;

class ItemSeed : public Component {
public:
    static constexpr bool plainPart = true;
    Ptr<GameObject> parent;
    Template<GameObject> prefab;

    GameObject* Parent() const { return parent; }
    GameObject* Prefab() { return &prefab.seed(*this); } // never shown itself
    GameObject& Prefab(const Type& cellClass);           // the same; without a layout, a plain one of that class
    Vec3 GetPosition() const { return gameObject().position(); }
    Vec3 GetLocalPosition() const { return parent->toLocal(GetPosition()); }
    void SetTransform(GameObject& obj) const; // `obj` lies under the parent
    COMPONENT(ItemSeed)

protected:
    void place(GameObject& obj, Vec3 at) const;
};
}
