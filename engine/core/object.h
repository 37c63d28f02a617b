#pragma once
// Scene objects and their components.
//
// A GameObject belongs to its parent, a component to its object, a root to the world. destroy() takes effect at the
// end of the frame: until then everything works, afterwards every Ptr reads as empty. Callbacks may enable, hide, add,
// re-parent or destroy anything, also themselves. What a callback throws is logged with the object's path, and the
// others go on.
#include "engine/core/type.h"
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>

namespace engine {
using Vec2 = glm::vec2;
using Matrix = glm::mat4;
using Rotation = glm::quat;

class GameObject final : public Object {
public:
    explicit GameObject(std::string name = {}) : name_(std::move(name)) {}
    ~GameObject() override;
    static Type type_;
    static const Type& staticType() { return type_; }
    const Type& classType() const override { return type_; }

    const std::string& name() const { return name_; }
    void name(std::string n) { name_ = std::move(n); }
    std::string path() const;                 // "Scene/Window/CancelButton"
    bool isActive() const { return active_; } // its own flag
    void isActive(bool on) {
        treeVersion_ += on != active_;
        active_ = on;
        refresh();
    }
    bool isShown() const { return shown_; } // it and all its parents are active
    int32_t layer() const { return layer_; }
    void layer(int32_t number) { layer_ = number; }
    void layerOfAll(int32_t number); // and of everything below

    // ---- the tree
    GameObject* parent() const { return parent_; }
    void parent(GameObject* p, bool keepWorldPlace = false); // nothing: a root
    GameObject& root();
    const std::vector<GameObject*>& children() const { return children_; }
    // Grows when any tree's objects or components come, go, or are switched on or off: what was listed may be gone.
    static uint32_t treeVersion() { return treeVersion_; }
    size_t siblingIndex() const;
    void siblingIndex(size_t index); // its place among its parent's children
    GameObject& addChild(std::string name);
    GameObject& childOrNew(std::string_view path);

    // ---- place, relative to the parent and in the world
    Vec3 localPosition() const { return position_; }
    void localPosition(Vec3 p) { position_ = p; }
    Rotation localRotation() const { return rotation_; }
    void localRotation(Rotation r) { rotation_ = r; }
    Vec3 localEulerAngles() const; // degrees, turned about z, then x, then y
    void localEulerAngles(Vec3 degrees);
    Vec3 localScale() const { return scale_; }
    void localScale(Vec3 s) { scale_ = s; }
    Matrix localMatrix() const;
    Matrix worldMatrix() const;
    Vec3 position() const { return Vec3(worldMatrix()[3]); }
    void position(Vec3 p);
    Rotation rotation() const;
    void rotation(Rotation r);
    Vec3 eulerAngles() const;
    void eulerAngles(Vec3 degrees);
    Vec3 lossyScale() const; // as far as one can speak of it below turned parents
    Vec3 toWorld(Vec3 local) const;
    Vec3 toLocal(Vec3 world) const;

    Vec2 size{};           // what its layout gives; widgets, panels and colliders on it start with it
    bool isPlaced = false; // somebody said where it goes

    // ---- finding
    GameObject* child(std::string_view path) const; // "Window/CancelButton", hidden ones too
    GameObject* find(std::string_view name);        // depth first, itself first
    const std::vector<Component*>& components() const { return components_; }
    Component* get(const Type& type) const;
    template<class T> T* get() const { return static_cast<T*>(get(T::staticType())); }
    template<class T> T* getBelow(bool withHidden = true) const { // on itself or the nearest below, depth first
        if (!withHidden && !active_) return nullptr;
        if (auto c = get<T>()) return c;
        for (auto o : children_) {
            if (auto c = o->template getBelow<T>(withHidden)) return c;
        }
        return nullptr;
    }
    template<class T> std::vector<T*> allBelow(bool withHidden = true) const { // on itself and everything below
        std::vector<T*> found;
        gather(found, withHidden);
        return found;
    }
    template<class T> T* getAbove() const { // on itself or the nearest above
        for (auto o = this; o; o = o->parent_) {
            if (auto c = o->template get<T>()) return c;
        }
        return nullptr;
    }
    Component& add(const Type& type); // binds its fields, then wakes it when the object is shown
    template<class T> T& add() { return static_cast<T&>(add(T::staticType())); }
    template<class T> T& ensure(); // the one that is there, unless it goes at the end of the frame, else a new one
    Component& attach(const Type& type); // neither: for whoever builds a tree

    // ---- messages
    // Calls the operation on each component that has it; says whether any had. Hidden objects hear it too.
    bool send(std::string_view operation, std::span<const Arg> arguments);
    bool send(std::string_view operation, std::initializer_list<Arg> arguments = {}) {
        return send(operation, std::span(arguments.begin(), arguments.size()));
    }
    void broadcast(std::string_view operation, std::initializer_list<Arg> arguments = {}); // and to everything below

private:
    friend class Component;
    friend class World;
    template<class T> void gather(std::vector<T*>& found, bool withHidden) const {
        if (!withHidden && !active_) return;
        for (auto c : components_) {
            if (auto wanted = dynamic_cast<T*>((Object*)c)) found.push_back(wanted);
        }
        for (auto o : children_) o->gather(found, withHidden);
    }
    void refresh(); // brings flags and callbacks in line with the tree
    void end();
    void sink(int32_t depth);

    static inline uint32_t treeVersion_ = 1;
    Vec3 position_{}, scale_{1, 1, 1}; // what each frame reads lies together
    Rotation rotation_{1, 0, 0, 0};
    int32_t depth_ = 0, layer_ = 0;
    bool active_ = true, shown_ = false, inWorld_ = false, hasJobs_ = false, doomed_ = false, ending_ = false;
    GameObject* parent_ = nullptr;
    std::vector<GameObject*> children_;
    std::vector<Component*> components_;
    std::string name_;
};

class Component : public Object {
public:
    // What a class or a base of it may say about itself.
    static constexpr bool plainPart = false;   // a label, a picture: bound last, may lie inside others
    static constexpr bool onePerScene = false; // many in the scene mean the same one
    static constexpr bool animated = false;    // the engine's own: has animate()
    static constexpr uint8_t viewPart = 0;     // the engine's own: drawn, touched or drawing

    COMPONENT(Component)
    // Makes the parts that a class brings along and sets the fields that mean them; gives the place for what the
    // other fields need. Runs once, before the fields are bound, long before wake(); a copy has its parts already.
    virtual GameObject& build() { return *object_; }
    virtual void copied(const Component&) {}   // in a copy: takes over what no listed field holds
    virtual bool isSurplus() { return false; } // asked before it wakes: then it is destroyed instead
    virtual void wake() {}                     // once, when first shown
    virtual void enable() {}                   // each time it becomes enabled on a shown object
    virtual void start() {}                    // once, before the first update
    virtual void update() {}                   // each frame
    virtual void animate() {}                  // tweens and state machines: after updates, tasks and delayed calls
    virtual void lateUpdate() {}               // each frame, when everything has moved
    virtual void disable() {}                  // when it is disabled, hidden or about to be destroyed
    virtual void destroyed() {}                // once, only if it ever woke
    virtual void appPause(bool) {}
    virtual void appFocus(bool) {}
    virtual void appQuit() {}

    GameObject& gameObject() const { return *object_; }
    bool isEnabled() const { return enabled_; } // its own flag
    void isEnabled(bool on) {
        GameObject::treeVersion_ += on != enabled_;
        enabled_ = on;
        refresh();
    }
    bool isLive() const { return live_; }     // enabled, on a shown object
    bool isDoomed() const { return doomed_; } // it goes at the end of the frame
    template<class T> T* get() const { return object_->get<T>(); }

    bool call(std::string_view operation, std::span<const Arg> arguments); // false: no such operation
    bool call(std::string_view operation, std::initializer_list<Arg> arguments = {}) {
        return call(operation, std::span(arguments.begin(), arguments.size()));
    }
    // Calls by name after a delay in game time; never at once, also with a delay of 0. With an interval it repeats.
    // Goes on while hidden or disabled, ends with the component.
    void callLater(std::string operation, double delay, double interval = -1);
    void cancelCalls(std::string_view operation = {}); // all without a name
    bool isCallPending(std::string_view operation) const;

    uint32_t run(Task task,
                 std::string name = {}); // gives a number for stop(); 0 on a hidden object, which starts none
    void stop(uint32_t task);
    void stop(std::string_view name);

    // A callback that does nothing once this component is destroyed: for whatever is handed out.
    template<class F> auto whileAlive(F f) {
        return [self = PtrBase(this), f = std::move(f)](auto&&... a) mutable {
            if (self) f(std::forward<decltype(a)>(a)...);
        };
    }

    // For the class descriptions.
    enum Frame : uint8_t { Update = 1, Animate = 2, LateUpdate = 4 };
    static constexpr uint8_t frameOf(bool update, bool late) { return uint8_t(update * Update | late * LateUpdate); }
    template<class C> static constexpr bool has(void (C::*)()) { return !std::is_same_v<C, Component>; }
    static constexpr bool has(...) { return false; }

private:
    friend class GameObject;
    friend class World;
    friend struct Binder;
    void refresh();
    GameObject* object_ = nullptr;
    uint32_t serial_ = 0;
    uint8_t frame_ = 0;
    bool enabled_ = true, woken_ = false, live_ = false, started_ = false, listed_ = false, doomed_ = false,
         ended_ = false;
};

template<class T> T& GameObject::ensure() {
    for (auto c : components_) {
        if (!c->doomed_ && c->classType().is(T::staticType())) return static_cast<T&>(*c);
    }
    return add<T>();
}

void destroy(Object* o);    // at the end of the frame; nothing for nothing
void destroyNow(Object* o); // at once: for materials and tools, never for what may be running

// A copy of the whole tree, named like the original plus "(Clone)". Listed fields are copied; references to what lies
// inside point into the copy. What code filled starts empty.
GameObject& copy(GameObject& original, GameObject* parent);
// Such a copy at local place 0, rotation 0 and scale 1, then at the world place of `at`; nothing for no template.
GameObject* createObject(GameObject* seed, GameObject* parent, GameObject* at = nullptr);

// Layers are numbers with names; a new name gets the next free number, up to 31.
int32_t layerOf(std::string_view name);
bool isLayerFree(std::string_view name); // it is known, or there is a number left for it
std::string layerName(int32_t number);
}
