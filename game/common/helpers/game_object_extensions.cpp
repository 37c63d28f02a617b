/*
 * Carries out the searches, moves and turns on objects. An ObjectRef has already refused a missing
 * object, so the functions that take one don't check again. GetChildren and FindDeep go depth
 * first and, when hidden objects aren't wanted, pass over a hidden one with all that is below it.
 * Setters for one axis read the whole value, replace one number and write it back. Turns are
 * products of quaternions, where the side on which the new turn stands decides whose axes count.
 */
#include "game/common/helpers/game_object_extensions.h"
#include "engine/view/widget.h"
#include <glm/gtc/quaternion.hpp>

namespace game {
// Adds each child before what is below it, which gives the tree's order. The start itself is not
// added; a caller that wants it must add it.
static void gather(GameObject& object, bool withHidden, std::vector<GameObject*>& found) {
    for (auto child : object.children()) {
        if (!withHidden && !child->isShown()) continue;
        found.push_back(child);
        gather(*child, withHidden, found);
    }
}
std::vector<GameObject*> GetChildren(ObjectRef o, bool includeInactive) {
    std::vector<GameObject*> found;
    gather(*o, includeInactive, found);
    return found;
}
GameObject* Find(ObjectRef o, std::string_view path) { return o->child(path); }
// With hidden ones the object's own search does the work. Otherwise the start is tested first,
// then each child's whole branch before the next child, so a deep match in the first branch wins
// over a shallow one in the second. A hidden start finds nothing.
GameObject* FindDeep(ObjectRef o, std::string_view name, bool includeInactive) {
    if (includeInactive) return o->find(name);
    if (!o->isShown()) return nullptr;
    if (o->name() == name) return &*o;
    for (auto child : o->children()) {
        if (auto found = FindDeep(child, name, false)) return found;
    }
    return nullptr;
}
bool IsNullOrInactive(const GameObject* o) { return !o || !o->isShown(); }

// Hidden children count too, so an index doesn't shift when one of them is hidden.
GameObject& GetChild(ObjectRef o, int32_t index) {
    if (index < 0 || size_t(index) >= o->children().size()) throwMissing("child");
    return *o->children()[size_t(index)];
}
void SafeSetParent(ObjectRef o, ObjectRef parent) {
    o->parent(&*parent);
    // What hangs below the object keeps its old layer; SetLayerRecursively is there for the whole
    // branch.
    o->layer(parent->layer());
}
// The object's own widget is left alone; only those below it rise. A child without a widget
// doesn't stop the way down: with the flag its children are still reached.
void addNguiDepth(ObjectRef o, int32_t depth, bool flg) {
    for (auto child : o->children()) {
        if (auto widget = child->get<Widget>()) widget->depth(widget->depth() + depth);
        if (flg) addNguiDepth(child, depth, true);
    }
}

// Three numbers of an object, one at a time or together.
#define THREE_NUMBERS(Name, property, standard)                                                                        \
    void Reset##Name(ObjectRef o) { o->property(standard); }                                                           \
    Vec3 Get##Name(ObjectRef o) { return o->property(); }                                                              \
    float Get##Name##X(ObjectRef o) { return o->property().x; }                                                        \
    float Get##Name##Y(ObjectRef o) { return o->property().y; }                                                        \
    float Get##Name##Z(ObjectRef o) { return o->property().z; }                                                        \
    void Set##Name(ObjectRef o, Vec3 v) { o->property(v); }                                                            \
    void Set##Name(ObjectRef o, Vec2 v) { o->property({v, o->property().z}); }                                         \
    void Set##Name(ObjectRef o, float x, float y) { Set##Name(o, Vec2(x, y)); }                                        \
    void Set##Name(ObjectRef o, float x, float y, float z) { o->property({x, y, z}); }                                 \
    void Set##Name##X(ObjectRef o, float x) { o->property({x, o->property().y, o->property().z}); }                    \
    void Set##Name##Y(ObjectRef o, float y) { o->property({o->property().x, y, o->property().z}); }                    \
    void Set##Name##Z(ObjectRef o, float z) { o->property({o->property().x, o->property().y, z}); }                    \
    void Add##Name(ObjectRef o, Vec3 v) { o->property(o->property() + v); }                                            \
    void Add##Name(ObjectRef o, Vec2 v) { Add##Name(o, Vec3(v, 0)); }                                                  \
    void Add##Name(ObjectRef o, float x, float y) { Add##Name(o, Vec3(x, y, 0)); }                                     \
    void Add##Name(ObjectRef o, float x, float y, float z) { Add##Name(o, Vec3(x, y, z)); }                            \
    void Add##Name##X(ObjectRef o, float x) { Add##Name(o, Vec3(x, 0, 0)); }                                           \
    void Add##Name##Y(ObjectRef o, float y) { Add##Name(o, Vec3(0, y, 0)); }                                           \
    void Add##Name##Z(ObjectRef o, float z) { Add##Name(o, Vec3(0, 0, z)); }
// The last argument is what Reset writes: 0 for places, but 1 for the scale, as 0 would shrink the
// object to nothing. From (1, 2, 3), setting y to 5 writes (1, 5, 3), and adding (1, 1) passes 0
// for z and writes (2, 3, 3).
THREE_NUMBERS(Position, position, Vec3(0))
THREE_NUMBERS(LocalPosition, localPosition, Vec3(0))
THREE_NUMBERS(LocalScale, localScale, Vec3(1))
void SetLocalScale(ObjectRef o, float s) { o->localScale(Vec3(s)); }
// The Vec3 picks the form for three numbers; a bare s would call this function again without end.
void AddLocalScale(ObjectRef o, float s) { AddLocalScale(o, Vec3(s)); }

// The axis must have length 1, since angleAxis doesn't normalize it; the callers pass plain unit
// axes.
static Rotation turn(float degrees, Vec3 axis) { return glm::angleAxis(glm::radians(degrees), axis); }

void ResetEulerAngles(ObjectRef o) { o->eulerAngles(Vec3(0)); }
Vec3 GetEulerAngles(ObjectRef o) { return o->eulerAngles(); }
float GetEulerAngleX(ObjectRef o) { return o->eulerAngles().x; }
float GetEulerAngleY(ObjectRef o) { return o->eulerAngles().y; }
float GetEulerAngleZ(ObjectRef o) { return o->eulerAngles().z; }
void SetEulerAngles(ObjectRef o, Vec3 degrees) { o->eulerAngles(degrees); }
// The two other angles are read before anything is written, then all three go back together.
void SetEulerAngleX(ObjectRef o, float x) { o->eulerAngles({x, GetEulerAngleY(o), GetEulerAngleZ(o)}); }
void SetEulerAngleY(ObjectRef o, float y) { o->eulerAngles({GetEulerAngleX(o), y, GetEulerAngleZ(o)}); }
void SetEulerAngleZ(ObjectRef o, float z) { o->eulerAngles({GetEulerAngleX(o), GetEulerAngleY(o), z}); }
// In a product the right side acts first. With the new turn on the left, it comes after the
// present rotation and so goes about the world's axis. An object turned by 90 about x has its y
// axis along the world's z; 90 more about the world's y brings that axis to x.
void AddEulerAngleX(ObjectRef o, float x) { o->rotation(turn(x, {1, 0, 0}) * o->rotation()); }
void AddEulerAngleY(ObjectRef o, float y) { o->rotation(turn(y, {0, 1, 0}) * o->rotation()); }
void AddEulerAngleZ(ObjectRef o, float z) { o->rotation(turn(z, {0, 0, 1}) * o->rotation()); }
void LookAt(ObjectRef o, Vec3 target, Vec3 worldUp) {
    auto way = target - o->position();
    // Normalizing a way of length 0 would put NaN into the rotation, so the object stays as it is.
    if (glm::length(way) < 1e-6f) return; // there already
    way = glm::normalize(way);
    if (glm::length(glm::cross(worldUp, way)) < 1e-4f) worldUp = o->rotation() * Vec3(0, 1, 0); // straight up or down
    // The object's own y axis may lie along the way as well. Its z axis stands at a right angle to
    // that one, so it can't be parallel too. An unturned object looking at (0, 3, 0) gets here:
    // the world's up and its own are both (0, 1, 0), and (0, 0, 1) serves.
    if (glm::length(glm::cross(worldUp, way)) < 1e-4f) worldUp = o->rotation() * Vec3(0, 0, 1);
    // The left-handed form points the z axis at the target; the right-handed one would point it
    // away.
    o->rotation(glm::quatLookAtLH(way, worldUp));
}

// The first number is w, so this is the rotation that turns nothing.
void ResetLocalRotation(ObjectRef o) { o->localRotation({1, 0, 0, 0}); }
void ResetLocalEulerAngles(ObjectRef o) { ResetLocalRotation(o); }
Vec3 GetLocalEulerAngles(ObjectRef o) { return o->localEulerAngles(); }
float GetLocalEulerAngleX(ObjectRef o) { return o->localEulerAngles().x; }
float GetLocalEulerAngleY(ObjectRef o) { return o->localEulerAngles().y; }
float GetLocalEulerAngleZ(ObjectRef o) { return o->localEulerAngles().z; }
void SetLocalEulerAngle(ObjectRef o, Vec3 degrees) { o->localEulerAngles(degrees); }
void SetLocalEulerAngleX(ObjectRef o, float x) {
    o->localEulerAngles({x, GetLocalEulerAngleY(o), GetLocalEulerAngleZ(o)});
}
void SetLocalEulerAngleY(ObjectRef o, float y) {
    o->localEulerAngles({GetLocalEulerAngleX(o), y, GetLocalEulerAngleZ(o)});
}
void SetLocalEulerAngleZ(ObjectRef o, float z) {
    o->localEulerAngles({GetLocalEulerAngleX(o), GetLocalEulerAngleY(o), z});
}
// Here the new turn stands on the right and acts before the present rotation, so it goes about the
// object's own axis, wherever that points by now.
void AddLocalEulerAngleX(ObjectRef o, float x) { o->localRotation(o->localRotation() * turn(x, {1, 0, 0})); }
void AddLocalEulerAngleY(ObjectRef o, float y) { o->localRotation(o->localRotation() * turn(y, {0, 1, 0})); }
void AddLocalEulerAngleZ(ObjectRef o, float z) { o->localRotation(o->localRotation() * turn(z, {0, 0, 1})); }

// Afterwards the object lies exactly on its parent, turned and scaled like it.
void ResetTransform(ObjectRef o) {
    ResetLocalPosition(o);
    ResetLocalRotation(o);
    ResetLocalScale(o);
}
}
