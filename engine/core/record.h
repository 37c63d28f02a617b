#pragma once
// Shared data: table rows, list items, battle state.
//
// A Record is held by counted Refs and lives as long as one of them does, so a row that a reply replaces stays whole
// for whoever still shows it. Everything happens on the main thread, and the count is a plain number. Point back to an
// owner with a plain pointer: Refs in a circle are never freed.
//
// Using an empty Ref throws MissingThing, as everything does here that asks for what is not there.
#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>

namespace engine {
struct MissingThing : std::runtime_error {
    using runtime_error::runtime_error;
};
[[noreturn]] void throwMissing(const char* what);

namespace reflect {
struct Type;
}

class Record {
public:
    Record() = default;
    Record(const Record&) noexcept {} // a copy starts without holders
    Record& operator=(const Record&) noexcept { return *this; }
    virtual ~Record() = default;
    // The class's description; only classes marked REFLECTED have one, others throw.
    virtual const reflect::Type& reflected() const;

private:
    template<class> friend class Ref;
    int32_t holders_ = 0;
};

// Record must be a class's first base. A Ref then needs no more of T than its name.
template<class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* p) : p_(p) { hold(); }
    Ref(const Ref& o) : p_(o.p_) { hold(); }
    Ref(Ref&& o) noexcept : p_(std::exchange(o.p_, nullptr)) {}
    template<class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& o) : p_(o.get()) {
        hold();
    }
    ~Ref() { drop(); }
    Ref& operator=(Ref o) noexcept {
        std::swap(p_, o.p_);
        return *this;
    }

    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!p_) throwMissing("record");
        return *p_;
    }
    T* get() const { return p_; }
    explicit operator bool() const { return p_; }
    bool operator==(const Ref& o) const { return p_ == o.p_; }
    bool operator==(std::nullptr_t) const { return !p_; }

    // The same record as a U; empty when it is none.
    template<class U> Ref<U> as() const { return dynamic_cast<U*>(p_); }

private:
    Record* record() const { return (Record*)p_; }
    void hold() {
        if (p_) ++record()->holders_;
    }
    void drop() {
        if (p_ && --record()->holders_ == 0) delete record();
    }
    T* p_ = nullptr;
};

template<class T, class... A> Ref<T> make(A&&... arguments) {
    static_assert(std::is_base_of_v<Record, T>);
    return Ref<T>(new T(std::forward<A>(arguments)...));
}
}

template<class T> struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& r) const { return std::hash<T*>()(r.get()); }
};
