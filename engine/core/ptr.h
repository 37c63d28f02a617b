#pragma once
// References to scene objects. A Ptr never owns: the scene does. It reads as empty once its object is destroyed, and
// using it then throws MissingThing.
//
// Object must be a class's first base (the program says so at its start when it is not). A Ptr then needs no more of T
// than its name.
#include "engine/core/record.h"
#include <vector>

namespace engine {
struct Type;
class GameObject;
class Component;

class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() {
        if (!mark_) return;
        mark_->object = nullptr;
        if (!mark_->holders) delete mark_;
    }
    virtual const Type& classType() const = 0;
    bool isHeld() const { return mark_ && mark_->holders; } // somebody has a Ptr to it

private:
    friend class PtrBase;
    struct Mark { // outlives the object while somebody still asks for it
        Object* object;
        int32_t holders;
    };
    Mark* mark_ = nullptr;
};

class PtrBase {
public:
    PtrBase() = default;
    explicit PtrBase(Object* o) {
        if (!o) return;
        if (!o->mark_) o->mark_ = new Object::Mark{o, 0};
        mark_ = o->mark_;
        ++mark_->holders;
    }
    PtrBase(const PtrBase& p) : mark_(p.mark_) {
        if (mark_) ++mark_->holders;
    }
    PtrBase(PtrBase&& p) noexcept : mark_(std::exchange(p.mark_, nullptr)) {}
    PtrBase& operator=(PtrBase p) noexcept {
        std::swap(mark_, p.mark_);
        return *this;
    }
    ~PtrBase() {
        if (mark_ && --mark_->holders == 0 && !mark_->object) delete mark_;
    }
    Object* object() const { return mark_ ? mark_->object : nullptr; }
    explicit operator bool() const { return object(); }

private:
    Object::Mark* mark_ = nullptr;
};

template<class T> class Ptr : public PtrBase {
public:
    Ptr() = default;
    Ptr(std::nullptr_t) {}
    Ptr(T* p) : PtrBase((Object*)p) {}
    template<class U>
        requires std::is_convertible_v<U*, T*>
    Ptr(const Ptr<U>& p) : PtrBase(p) {}

    T* get() const { return (T*)object(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!object()) throwMissing("object");
        return *get();
    }
    operator T*() const { return get(); }
};

// The same to use; the types tell what happens when a layout is silent about the field.
template<class T> class Wired : public Ptr<T> { // found in the layout, or made
public:
    using Ptr<T>::Ptr;
};

template<class T> class WiredList { // at least n, found or made: named label1, label2 … for the field `label`
public:
    explicit WiredList(size_t n = 0) : items_(n) {}
    size_t size() const { return items_.size(); }
    T& operator[](size_t i) const {
        if (i >= items_.size()) throwMissing("list index");
        if (!items_[i]) throwMissing("object");
        return *(T*)items_[i].object();
    }

private:
    std::vector<PtrBase> items_; // the first member: binding reads it without knowing T
};

// An object that carries a T, described by a built-in layout or made plain. It is made at its first use and never
// shown itself: copy it with createObject().
class TemplateBase {
public:
    std::string source; // the layout's path, or nothing

protected:
    friend struct Binder;
    GameObject& seedOf(Component& user, const Type& type);
    PtrBase seed_;
};
template<class T> class Template : public TemplateBase {
public:
    // `user` is the component that copies it: shared parts are sought in its scene.
    GameObject& seed(Component& user) { return seedOf(user, T::staticType()); }
    void seed(GameObject* object) { seed_ = PtrBase((Object*)object); } // set by code
};
}

template<class T> struct std::hash<engine::Ptr<T>> {
    size_t operator()(const engine::Ptr<T>& p) const { return std::hash<const void*>()(p.get()); }
};
