#include "game/common/helpers/game_object_extensions.h"
#include "engine/view/widget.h"
#include <glm/gtc/quaternion.hpp>

namespace game {
static void gather(GameObject& object, bool withHidden, std::vector<GameObject*>& found) {
    for (auto child : object.children()) {
        if (!withHidden && !child->isShown()) continue;
        found.push_back(child);
        gather(*child, withHidden, found);
    }
}
std::vector<GameObject*> GetChildren(Node o, bool includeInactive) {
    std::vector<GameObject*> found;
    gather(*o, includeInactive, found);
    return found;
}
GameObject* Find(Node o, std::string_view path) { return o->child(path); }
GameObject* FindDeep(Node o, std::string_view name, bool includeInactive) {
    if (includeInactive) return o->find(name);
    if (!o->isShown()) return nullptr;
    if (o->name() == name) return &*o;
    for (auto child : o->children()) {
        if (auto found = FindDeep(child, name, false)) return found;
    }
    return nullptr;
}
bool IsNullOrInactive(const GameObject* o) { return !o || !o->isShown(); }

GameObject& GetChild(Node o, int32_t index) {
    if (index < 0 || size_t(index) >= o->children().size()) throwMissing("child");
    return *o->children()[size_t(index)];
}
void SafeSetParent(Node o, Node parent) {
    o->parent(&*parent);
    o->layer(parent->layer());
}
void addNguiDepth(Node o, int32_t depth, bool flg) {
    for (auto child : o->children()) {
        if (auto widget = child->get<Widget>()) widget->depth(widget->depth() + depth);
        if (flg) addNguiDepth(child, depth, true);
    }
}

// Three numbers of an object, one at a time or together.
#define THREE_NUMBERS(Name, property, standard)                                                                        \
    void Reset##Name(Node o) { o->property(standard); }                                                                \
    Vec3 Get##Name(Node o) { return o->property(); }                                                                   \
    float Get##Name##X(Node o) { return o->property().x; }                                                             \
    float Get##Name##Y(Node o) { return o->property().y; }                                                             \
    float Get##Name##Z(Node o) { return o->property().z; }                                                             \
    void Set##Name(Node o, Vec3 v) { o->property(v); }                                                                 \
    void Set##Name(Node o, Vec2 v) { o->property({v, o->property().z}); }                                              \
    void Set##Name(Node o, float x, float y) { Set##Name(o, Vec2(x, y)); }                                             \
    void Set##Name(Node o, float x, float y, float z) { o->property({x, y, z}); }                                      \
    void Set##Name##X(Node o, float x) { o->property({x, o->property().y, o->property().z}); }                         \
    void Set##Name##Y(Node o, float y) { o->property({o->property().x, y, o->property().z}); }                         \
    void Set##Name##Z(Node o, float z) { o->property({o->property().x, o->property().y, z}); }                         \
    void Add##Name(Node o, Vec3 v) { o->property(o->property() + v); }                                                 \
    void Add##Name(Node o, Vec2 v) { Add##Name(o, Vec3(v, 0)); }                                                       \
    void Add##Name(Node o, float x, float y) { Add##Name(o, Vec3(x, y, 0)); }                                          \
    void Add##Name(Node o, float x, float y, float z) { Add##Name(o, Vec3(x, y, z)); }                                 \
    void Add##Name##X(Node o, float x) { Add##Name(o, Vec3(x, 0, 0)); }                                                \
    void Add##Name##Y(Node o, float y) { Add##Name(o, Vec3(0, y, 0)); }                                                \
    void Add##Name##Z(Node o, float z) { Add##Name(o, Vec3(0, 0, z)); }
THREE_NUMBERS(Position, position, Vec3(0))
THREE_NUMBERS(LocalPosition, localPosition, Vec3(0))
THREE_NUMBERS(LocalScale, localScale, Vec3(1))
void SetLocalScale(Node o, float s) { o->localScale(Vec3(s)); }
void AddLocalScale(Node o, float s) { AddLocalScale(o, Vec3(s)); }

static Rotation turn(float degrees, Vec3 axis) { return glm::angleAxis(glm::radians(degrees), axis); }

void ResetEulerAngles(Node o) { o->eulerAngles(Vec3(0)); }
Vec3 GetEulerAngles(Node o) { return o->eulerAngles(); }
float GetEulerAngleX(Node o) { return o->eulerAngles().x; }
float GetEulerAngleY(Node o) { return o->eulerAngles().y; }
float GetEulerAngleZ(Node o) { return o->eulerAngles().z; }
void SetEulerAngles(Node o, Vec3 degrees) { o->eulerAngles(degrees); }
void SetEulerAngleX(Node o, float x) { o->eulerAngles({x, GetEulerAngleY(o), GetEulerAngleZ(o)}); }
void SetEulerAngleY(Node o, float y) { o->eulerAngles({GetEulerAngleX(o), y, GetEulerAngleZ(o)}); }
void SetEulerAngleZ(Node o, float z) { o->eulerAngles({GetEulerAngleX(o), GetEulerAngleY(o), z}); }
void AddEulerAngleX(Node o, float x) { o->rotation(turn(x, {1, 0, 0}) * o->rotation()); }
void AddEulerAngleY(Node o, float y) { o->rotation(turn(y, {0, 1, 0}) * o->rotation()); }
void AddEulerAngleZ(Node o, float z) { o->rotation(turn(z, {0, 0, 1}) * o->rotation()); }
void LookAt(Node o, Vec3 target, Vec3 worldUp) {
    auto way = target - o->position();
    if (glm::length(way) < 1e-6f) return; // there already
    way = glm::normalize(way);
    if (glm::length(glm::cross(worldUp, way)) < 1e-4f) worldUp = o->rotation() * Vec3(0, 1, 0); // straight up or down
    if (glm::length(glm::cross(worldUp, way)) < 1e-4f) worldUp = o->rotation() * Vec3(0, 0, 1);
    o->rotation(glm::quatLookAtLH(way, worldUp));
}

void ResetLocalRotation(Node o) { o->localRotation({1, 0, 0, 0}); }
void ResetLocalEulerAngles(Node o) { ResetLocalRotation(o); }
Vec3 GetLocalEulerAngles(Node o) { return o->localEulerAngles(); }
float GetLocalEulerAngleX(Node o) { return o->localEulerAngles().x; }
float GetLocalEulerAngleY(Node o) { return o->localEulerAngles().y; }
float GetLocalEulerAngleZ(Node o) { return o->localEulerAngles().z; }
void SetLocalEulerAngle(Node o, Vec3 degrees) { o->localEulerAngles(degrees); }
void SetLocalEulerAngleX(Node o, float x) { o->localEulerAngles({x, GetLocalEulerAngleY(o), GetLocalEulerAngleZ(o)}); }
void SetLocalEulerAngleY(Node o, float y) { o->localEulerAngles({GetLocalEulerAngleX(o), y, GetLocalEulerAngleZ(o)}); }
void SetLocalEulerAngleZ(Node o, float z) { o->localEulerAngles({GetLocalEulerAngleX(o), GetLocalEulerAngleY(o), z}); }
void AddLocalEulerAngleX(Node o, float x) { o->localRotation(o->localRotation() * turn(x, {1, 0, 0})); }
void AddLocalEulerAngleY(Node o, float y) { o->localRotation(o->localRotation() * turn(y, {0, 1, 0})); }
void AddLocalEulerAngleZ(Node o, float z) { o->localRotation(o->localRotation() * turn(z, {0, 0, 1})); }

void ResetTransform(Node o) {
    ResetLocalPosition(o);
    ResetLocalRotation(o);
    ResetLocalScale(o);
}
}
