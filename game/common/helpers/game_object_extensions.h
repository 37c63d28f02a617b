#pragma once
// What every screen does with its objects: seek, move, turn, scale them, hang them elsewhere.
//
// Each operation takes the object itself or a component on it. A missing one throws before anything changes. Angles are
// in degrees. Forms with two numbers leave z as it is.
#include "engine/core/object.h"

namespace game {
using namespace engine;

class Node { // the object that an operation works on
public:
    Node(GameObject& object) : object_(&object) {}
    Node(GameObject* object) : object_(object) {
        if (!object) throwMissing("object");
    }
    Node(const Component& component) : object_(&component.gameObject()) {}
    Node(const Component* component) : Node(component ? &component->gameObject() : nullptr) {}
    template<class T> Node(const Ptr<T>& p) : Node(p.get()) {}
    GameObject* operator->() const { return object_; }
    GameObject& operator*() const { return *object_; }

private:
    GameObject* object_;
};

// ---- finding. "Active" is what is shown together with all its parents.
std::vector<GameObject*> GetChildren(Node o, bool includeInactive);                // at any depth, in the tree's order
GameObject* Find(Node o, std::string_view path);                                   // a child, hidden ones too
GameObject* FindDeep(Node o, std::string_view name, bool includeInactive = false); // itself first, then what is below
template<class T> T* FindComponent(Node o, std::string_view objectName) {          // on active objects only
    for (auto c : o->isShown() ? o->allBelow<T>(false) : std::vector<T*>()) {
        if (c->gameObject().name() == objectName) return c;
    }
    return nullptr;
}
template<class T> std::vector<T*> GetComponentsInChildrenWithoutSelf(Node o) { // on active objects only
    auto found = o->isShown() ? o->allBelow<T>(false) : std::vector<T*>();
    std::erase_if(found, [&](T* c) { return &c->gameObject() == &*o; });
    return found;
}
template<class T> T& SafeGetComponent(Node o) { return o->ensure<T>(); } // added when there is none
template<class T> bool HasComponent(Node o) { return o->get<T>(); }
template<class T> void RemoveComponent(Node o) { destroy(o->get<T>()); }
template<class T> void RemoveComponents(Node o) {
    for (auto c : std::vector(o->components())) {
        if (c->classType().is(T::staticType())) destroy(c);
    }
}
bool IsNullOrInactive(const GameObject* o);
inline bool IsNotNullOrInactive(const GameObject* o) { return !IsNullOrInactive(o); }

// ---- the tree
inline GameObject* GetParent(Node o) { return o->parent(); }
inline bool HasParent(Node o) { return o->parent(); }
inline bool HasChild(Node o) { return !o->children().empty(); }
GameObject& GetChild(Node o, int32_t index);
inline GameObject& GetRoot(Node o) { return o->root(); }
inline void SetParent(Node o, Node parent) { o->parent(&*parent, true); } // its place in the world stays
void SafeSetParent(Node o, Node parent); // its local place stays; it alone takes the parent's layer
inline void SetLayerRecursively(Node o, int32_t layer) { o->layerOfAll(layer); }
void addNguiDepth(Node o, int32_t depth, bool flg); // lifts the children's widgets; with the flag, all below

// ---- place in the world
void ResetPosition(Node o);
Vec3 GetPosition(Node o);
float GetPositionX(Node o), GetPositionY(Node o), GetPositionZ(Node o);
void SetPosition(Node o, Vec3 p), SetPosition(Node o, Vec2 p);
void SetPosition(Node o, float x, float y), SetPosition(Node o, float x, float y, float z);
void SetPositionX(Node o, float x), SetPositionY(Node o, float y), SetPositionZ(Node o, float z);
void AddPosition(Node o, Vec3 p), AddPosition(Node o, Vec2 p);
void AddPosition(Node o, float x, float y), AddPosition(Node o, float x, float y, float z);
void AddPositionX(Node o, float x), AddPositionY(Node o, float y), AddPositionZ(Node o, float z);

// ---- place below its parent
void ResetLocalPosition(Node o);
Vec3 GetLocalPosition(Node o);
float GetLocalPositionX(Node o), GetLocalPositionY(Node o), GetLocalPositionZ(Node o);
void SetLocalPosition(Node o, Vec3 p), SetLocalPosition(Node o, Vec2 p);
void SetLocalPosition(Node o, float x, float y), SetLocalPosition(Node o, float x, float y, float z);
void SetLocalPositionX(Node o, float x), SetLocalPositionY(Node o, float y), SetLocalPositionZ(Node o, float z);
void AddLocalPosition(Node o, Vec3 p), AddLocalPosition(Node o, Vec2 p);
void AddLocalPosition(Node o, float x, float y), AddLocalPosition(Node o, float x, float y, float z);
void AddLocalPositionX(Node o, float x), AddLocalPositionY(Node o, float y), AddLocalPositionZ(Node o, float z);

// ---- scale; one number counts for all three
void ResetLocalScale(Node o);
Vec3 GetLocalScale(Node o);
float GetLocalScaleX(Node o), GetLocalScaleY(Node o), GetLocalScaleZ(Node o);
void SetLocalScale(Node o, Vec3 s), SetLocalScale(Node o, Vec2 s), SetLocalScale(Node o, float s);
void SetLocalScale(Node o, float x, float y), SetLocalScale(Node o, float x, float y, float z);
void SetLocalScaleX(Node o, float x), SetLocalScaleY(Node o, float y), SetLocalScaleZ(Node o, float z);
void AddLocalScale(Node o, Vec3 s), AddLocalScale(Node o, Vec2 s), AddLocalScale(Node o, float s);
void AddLocalScale(Node o, float x, float y), AddLocalScale(Node o, float x, float y, float z);
void AddLocalScaleX(Node o, float x), AddLocalScaleY(Node o, float y), AddLocalScaleZ(Node o, float z);

// ---- rotation in the world; Add turns about the world's axes
void ResetEulerAngles(Node o);
Vec3 GetEulerAngles(Node o);
float GetEulerAngleX(Node o), GetEulerAngleY(Node o), GetEulerAngleZ(Node o);
void SetEulerAngles(Node o, Vec3 degrees);
void SetEulerAngleX(Node o, float x), SetEulerAngleY(Node o, float y), SetEulerAngleZ(Node o, float z);
void AddEulerAngleX(Node o, float x), AddEulerAngleY(Node o, float y), AddEulerAngleZ(Node o, float z);
void LookAt(Node o, Vec3 target, Vec3 worldUp = {0, 1, 0}); // its z axis points there
inline void LookAt(Node o, Node target, Vec3 worldUp = {0, 1, 0}) { LookAt(o, target->position(), worldUp); }

// ---- rotation below its parent; Add turns about the object's own axes
void ResetLocalRotation(Node o);
void ResetLocalEulerAngles(Node o);
Vec3 GetLocalEulerAngles(Node o);
float GetLocalEulerAngleX(Node o), GetLocalEulerAngleY(Node o), GetLocalEulerAngleZ(Node o);
void SetLocalEulerAngle(Node o, Vec3 degrees);
void SetLocalEulerAngleX(Node o, float x), SetLocalEulerAngleY(Node o, float y), SetLocalEulerAngleZ(Node o, float z);
void AddLocalEulerAngleX(Node o, float x), AddLocalEulerAngleY(Node o, float y), AddLocalEulerAngleZ(Node o, float z);

void ResetTransform(Node o); // local place, rotation and scale
}
