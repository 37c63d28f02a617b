#pragma once
// What screens and scripts do with objects: seek, move, turn, scale them, hang them elsewhere. Later screens find here
// what none of today needs.
//
// Each operation takes the object itself or a component on it. A missing one throws before anything changes. Angles are
// in degrees. Forms with two numbers leave z as it is.
#include "engine/core/object.h"

namespace game {
using namespace engine;

class ObjectRef { // the object that an operation works on
public:
    ObjectRef(GameObject& object) : object_(&object) {}
    ObjectRef(GameObject* object) : object_(object) {
        if (!object) throwMissing("object");
    }
    ObjectRef(const Component& component) : object_(&component.gameObject()) {}
    ObjectRef(const Component* component) : ObjectRef(component ? &component->gameObject() : nullptr) {}
    template<class T> ObjectRef(const Ptr<T>& p) : ObjectRef(p.get()) {}
    GameObject* operator->() const { return object_; }
    GameObject& operator*() const { return *object_; }

private:
    GameObject* object_;
};

// ---- finding. "Active" is what is shown together with all its parents.
std::vector<GameObject*> GetChildren(ObjectRef o, bool includeInactive); // at any depth, in the tree's order
GameObject* Find(ObjectRef o, std::string_view path);                    // a child, hidden ones too
GameObject* FindDeep(ObjectRef o, std::string_view name,
                     bool includeInactive = false);                            // itself first, then what is below
template<class T> T* FindComponent(ObjectRef o, std::string_view objectName) { // on active objects only
    for (auto c : o->isShown() ? o->allBelow<T>(false) : std::vector<T*>()) {
        if (c->gameObject().name() == objectName) return c;
    }
    return nullptr;
}
template<class T> std::vector<T*> GetComponentsInChildrenWithoutSelf(ObjectRef o) { // on active objects only
    auto found = o->isShown() ? o->allBelow<T>(false) : std::vector<T*>();
    std::erase_if(found, [&](T* c) { return &c->gameObject() == &*o; });
    return found;
}
template<class T> T& SafeGetComponent(ObjectRef o) { return o->ensure<T>(); } // added when there is none
template<class T> bool HasComponent(ObjectRef o) { return o->get<T>(); }
template<class T> void RemoveComponent(ObjectRef o) { destroy(o->get<T>()); }
template<class T> void RemoveComponents(ObjectRef o) {
    for (auto c : std::vector(o->components())) {
        if (c->classType().is(T::staticType())) destroy(c);
    }
}
bool IsNullOrInactive(const GameObject* o);
inline bool IsNotNullOrInactive(const GameObject* o) { return !IsNullOrInactive(o); }

// ---- the tree
inline GameObject* GetParent(ObjectRef o) { return o->parent(); }
inline bool HasParent(ObjectRef o) { return o->parent(); }
inline bool HasChild(ObjectRef o) { return !o->children().empty(); }
GameObject& GetChild(ObjectRef o, int32_t index);
inline GameObject& GetRoot(ObjectRef o) { return o->root(); }
inline void SetParent(ObjectRef o, ObjectRef parent) { o->parent(&*parent, true); } // its place in the world stays
void SafeSetParent(ObjectRef o, ObjectRef parent); // its local place stays; it alone takes the parent's layer
inline void SetLayerRecursively(ObjectRef o, int32_t layer) { o->layerOfAll(layer); }
void addNguiDepth(ObjectRef o, int32_t depth, bool flg); // lifts the children's widgets; with the flag, all below

// ---- place in the world
void ResetPosition(ObjectRef o);
Vec3 GetPosition(ObjectRef o);
float GetPositionX(ObjectRef o), GetPositionY(ObjectRef o), GetPositionZ(ObjectRef o);
void SetPosition(ObjectRef o, Vec3 p), SetPosition(ObjectRef o, Vec2 p);
void SetPosition(ObjectRef o, float x, float y), SetPosition(ObjectRef o, float x, float y, float z);
void SetPositionX(ObjectRef o, float x), SetPositionY(ObjectRef o, float y), SetPositionZ(ObjectRef o, float z);
void AddPosition(ObjectRef o, Vec3 p), AddPosition(ObjectRef o, Vec2 p);
void AddPosition(ObjectRef o, float x, float y), AddPosition(ObjectRef o, float x, float y, float z);
void AddPositionX(ObjectRef o, float x), AddPositionY(ObjectRef o, float y), AddPositionZ(ObjectRef o, float z);

// ---- place below its parent
void ResetLocalPosition(ObjectRef o);
Vec3 GetLocalPosition(ObjectRef o);
float GetLocalPositionX(ObjectRef o), GetLocalPositionY(ObjectRef o), GetLocalPositionZ(ObjectRef o);
void SetLocalPosition(ObjectRef o, Vec3 p), SetLocalPosition(ObjectRef o, Vec2 p);
void SetLocalPosition(ObjectRef o, float x, float y), SetLocalPosition(ObjectRef o, float x, float y, float z);
void SetLocalPositionX(ObjectRef o, float x), SetLocalPositionY(ObjectRef o, float y),
    SetLocalPositionZ(ObjectRef o, float z);
void AddLocalPosition(ObjectRef o, Vec3 p), AddLocalPosition(ObjectRef o, Vec2 p);
void AddLocalPosition(ObjectRef o, float x, float y), AddLocalPosition(ObjectRef o, float x, float y, float z);
void AddLocalPositionX(ObjectRef o, float x), AddLocalPositionY(ObjectRef o, float y),
    AddLocalPositionZ(ObjectRef o, float z);

// ---- scale; one number counts for all three
void ResetLocalScale(ObjectRef o);
Vec3 GetLocalScale(ObjectRef o);
float GetLocalScaleX(ObjectRef o), GetLocalScaleY(ObjectRef o), GetLocalScaleZ(ObjectRef o);
void SetLocalScale(ObjectRef o, Vec3 s), SetLocalScale(ObjectRef o, Vec2 s), SetLocalScale(ObjectRef o, float s);
void SetLocalScale(ObjectRef o, float x, float y), SetLocalScale(ObjectRef o, float x, float y, float z);
void SetLocalScaleX(ObjectRef o, float x), SetLocalScaleY(ObjectRef o, float y), SetLocalScaleZ(ObjectRef o, float z);
void AddLocalScale(ObjectRef o, Vec3 s), AddLocalScale(ObjectRef o, Vec2 s), AddLocalScale(ObjectRef o, float s);
void AddLocalScale(ObjectRef o, float x, float y), AddLocalScale(ObjectRef o, float x, float y, float z);
void AddLocalScaleX(ObjectRef o, float x), AddLocalScaleY(ObjectRef o, float y), AddLocalScaleZ(ObjectRef o, float z);

// ---- rotation in the world; Add turns about the world's axes
void ResetEulerAngles(ObjectRef o);
Vec3 GetEulerAngles(ObjectRef o);
float GetEulerAngleX(ObjectRef o), GetEulerAngleY(ObjectRef o), GetEulerAngleZ(ObjectRef o);
void SetEulerAngles(ObjectRef o, Vec3 degrees);
void SetEulerAngleX(ObjectRef o, float x), SetEulerAngleY(ObjectRef o, float y), SetEulerAngleZ(ObjectRef o, float z);
void AddEulerAngleX(ObjectRef o, float x), AddEulerAngleY(ObjectRef o, float y), AddEulerAngleZ(ObjectRef o, float z);
void LookAt(ObjectRef o, Vec3 target, Vec3 worldUp = {0, 1, 0}); // its z axis points there
inline void LookAt(ObjectRef o, ObjectRef target, Vec3 worldUp = {0, 1, 0}) { LookAt(o, target->position(), worldUp); }

// ---- rotation below its parent; Add turns about the object's own axes
void ResetLocalRotation(ObjectRef o);
void ResetLocalEulerAngles(ObjectRef o);
Vec3 GetLocalEulerAngles(ObjectRef o);
float GetLocalEulerAngleX(ObjectRef o), GetLocalEulerAngleY(ObjectRef o), GetLocalEulerAngleZ(ObjectRef o);
void SetLocalEulerAngle(ObjectRef o, Vec3 degrees);
void SetLocalEulerAngleX(ObjectRef o, float x), SetLocalEulerAngleY(ObjectRef o, float y),
    SetLocalEulerAngleZ(ObjectRef o, float z);
void AddLocalEulerAngleX(ObjectRef o, float x), AddLocalEulerAngleY(ObjectRef o, float y),
    AddLocalEulerAngleZ(ObjectRef o, float z);

void ResetTransform(ObjectRef o); // local place, rotation and scale
}
