#pragma once
// Marks the place where rows or cells of a list appear: it knows their template and the object that holds them, and
// gives them its own place, turn and scale.
#include "engine/core/object.h"

namespace game {
using namespace engine;

// The template of a list's cells, or of the copies that are dragged.
class CellTemplate : public Template<GameObject> {
public:
    bool isGiven() const { return seed_ || !source.empty(); }
    using Template<GameObject>::seed;
    GameObject& seed(Component& user, const Type& cellClass) {
        return seedOf(user, cellClass);
    } // made plain if need be
};

class ItemSeed : public Component {
public:
    static constexpr bool plainPart = true;
    Ptr<GameObject> parent;
    CellTemplate prefab;

    GameObject* Parent() const { return parent; }
    GameObject* Prefab() { return &prefab.seed(*this); } // never shown itself
    GameObject& Prefab(const Type& cellClass) { return prefab.seed(*this, cellClass); }
    Vec3 GetPosition() const { return gameObject().position(); }
    Vec3 GetLocalPosition() const { return parent->toLocal(GetPosition()); }
    void SetTransform(GameObject& obj) const; // `obj` lies under the parent
    COMPONENT(ItemSeed)

protected:
    void place(GameObject& obj, Vec3 at) const;
};
}
template<> struct engine::KindOf<game::CellTemplate> : engine::KindOf<engine::Template<engine::GameObject>> {};
