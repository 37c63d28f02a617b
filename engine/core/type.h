#pragma once
// What text can do with a class: create it, set its listed fields, call its listed operations.
//
// COMPONENT(Class) stands last in the class. In its .cpp, FIELDS(Class, …) lists what a layout may set; it enters the
// class and is needed also when it lists nothing. CALLABLE(Class, …) lists what may be called by name. An overloaded
// operation is listed form by form, with its parameters: CALLABLE(Panel, Close, (Open), (Open, int32_t)).
//
// Both are constant tables: 500 such classes cost the program's start nothing.
#include "engine/core/arg.h"
#include "engine/core/curve.h"
#include "engine/core/each.h"
#include "engine/core/task.h"
#include <array>
#include <cstddef>
#include <cstring>
#include <span>

namespace engine {
enum class Kind : uint8_t {
    Bool,
    Int,
    Long,
    Float,
    Text,
    Place,
    Pair,
    Tint,
    Curve,
    Enum, // values
    Ptr,
    Wired,
    WiredList,
    Template, // references
    Bound     // a constant or a variable of a state machine
};

struct Field {
    std::string_view name;
    uint32_t at;
    Kind kind;
    const Type* type;            // the class that a reference means
    std::string_view (*names)(); // an enumeration's members, as the compiler spells them
};

struct Operation {
    std::string_view name;
    const void* method;                                       // its member pointer, whatever the signature
    bool (*call)(Object&, const void*, std::span<const Arg>); // false: these arguments do not fit
    uint8_t arguments;
};

struct Type {
    const char* name;
    const Type* parent;
    const Field* fields;
    size_t fieldCount;
    Object* (*create)(); // none for an abstract class
    uint8_t frame;       // which of the frame's callbacks the class has
    bool plainPart, onePerScene;
    uint8_t viewPart = 0; // what the view does with it; nothing for most
    std::span<const Operation> operations = {};

    bool is(const Type& base) const {
        for (auto type = this; type; type = type->parent) {
            if (type == &base) return true;
        }
        return false;
    }
    const Field* field(std::string_view name) const; // own and inherited
    bool has(std::string_view operation, size_t arguments) const;
    template<class F> void eachField(F use) const { // the bases' first
        if (parent) parent->eachField(use);
        for (size_t i = 0; i < fieldCount; ++i) use(fields[i]);
    }
    // Calls the form that fits. The answer tells "no such operation" from "none takes these arguments".
    enum Answer { Done, Unknown, Misfit };
    Answer call(Object& o, std::string_view name, std::span<const Arg> arguments) const;
};

const Type* findType(std::string_view name);
bool enterType(Type& type, const void* asObject, const void* asClass);

// ---- fields
// A member that has a property of its own name ends in "_"; a layout writes the name alone.
constexpr std::string_view fieldName(std::string_view member) {
    if (member.ends_with('_')) member.remove_suffix(1);
    return member;
}
template<class M> struct KindOf;
template<Kind K> struct PlainKind {
    static constexpr Kind kind = K;
    static constexpr const Type* type = nullptr;
    static constexpr std::string_view (*names)() = nullptr;
};
template<Kind K, class T> struct PointingKind : PlainKind<K> {
    static constexpr const Type* type = &T::type_;
};
template<> struct KindOf<bool> : PlainKind<Kind::Bool> {};
template<> struct KindOf<int32_t> : PlainKind<Kind::Int> {};
template<> struct KindOf<int64_t> : PlainKind<Kind::Long> {};
template<> struct KindOf<float> : PlainKind<Kind::Float> {};
template<> struct KindOf<std::string> : PlainKind<Kind::Text> {};
template<> struct KindOf<Vec3> : PlainKind<Kind::Place> {};
template<> struct KindOf<glm::vec2> : PlainKind<Kind::Pair> {};
template<> struct KindOf<Colour> : PlainKind<Kind::Tint> {};
template<> struct KindOf<Curve> : PlainKind<Kind::Curve> {};
template<class T> struct KindOf<Ptr<T>> : PointingKind<Kind::Ptr, T> {};
template<class T> struct KindOf<Wired<T>> : PointingKind<Kind::Wired, T> {};
template<class T> struct KindOf<WiredList<T>> : PointingKind<Kind::WiredList, T> {};
template<class T> struct KindOf<Template<T>> : PointingKind<Kind::Template, T> {};

// One instantiation spells all members: "… {Side::LEFT, Side::RIGHT, (Side)2, …}". Values 0 to 127.
template<class E, size_t... I> std::string_view spellMembers(std::index_sequence<I...>) {
    return []<E... V>() -> std::string_view { return __PRETTY_FUNCTION__; }.template operator()<E(I)...>();
}
template<class E>
    requires std::is_enum_v<E>
struct KindOf<E> : PlainKind<Kind::Enum> {
    static_assert(sizeof(E) == sizeof(int32_t));
    static constexpr std::string_view (*names)() = [] { return spellMembers<E>(std::make_index_sequence<128>()); };
};

// ---- operations: one caller per signature, shared by all classes
template<class R, class... A> bool callWith(Object& o, const void* method, std::span<const Arg> a) {
    return [&]<size_t... I>(std::index_sequence<I...>) {
        if (!(As<std::remove_cvref_t<A>>::fits(a[I]) && ...)) return false;
        R (Object::*f)(A...);
        std::memcpy(&f, method, sizeof f); // Object is the first base, so the pointers are alike
        if constexpr (std::is_same_v<R, Task>)
            startCalled(o, (o.*f)(As<std::remove_cvref_t<A>>::get(a[I])...));
        else
            (o.*f)(As<std::remove_cvref_t<A>>::get(a[I])...);
        return true;
    }(std::index_sequence_for<A...>());
}
template<class T, class M> struct Signature;
template<class T, class C, class R, class... A> struct Signature<T, R (C::*)(A...)> {
    using Own = R (T::*)(A...);
    static constexpr auto call = callWith<R, A...>;
    static constexpr uint8_t arguments = sizeof...(A);
};
template<class T, class C, class R, class... A>
struct Signature<T, R (C::*)(A...) const> : Signature<T, R (C::*)(A...)> {
    using Own = R (T::*)(A...) const;
};
template<auto M> inline constexpr auto methodOf = M; // gives the pointer an address, so that the tables are constants
template<class... A> struct Form {
    template<class C, class R> static constexpr auto of(R (C::*m)(A...)) { return m; }
    template<class C, class R> static constexpr auto of(R (C::*m)(A...) const) { return m; }
};

// The nearest described base: every class answers for itself, except to itself.
template<class T> constexpr const Type* describedParent() {
    if constexpr (requires { describedBase((const T*)nullptr, std::type_identity<T>{}); })
        return describedBase((const T*)nullptr, std::type_identity<T>{});
    else
        return nullptr;
}
template<class T> constexpr auto creatorOf() -> Object* (*)() {
    if constexpr (std::is_abstract_v<T>)
        return nullptr;
    else
        return [] { return static_cast<Object*>(new T); };
}
}

#define COMPONENT(T)                                                                                                   \
public:                                                                                                                \
    static ::engine::Type type_;                                                                                       \
    static const ::engine::Type& staticType() { return type_; }                                                        \
    const ::engine::Type& classType() const override { return type_; }                                                 \
    struct Fields_;                                                                                                    \
    struct Operations_;                                                                                                \
    static const bool entered_, callable_;                                                                             \
    template<class Asker>                                                                                              \
        requires(!std::is_same_v<Asker, T>)                                                                            \
    friend constexpr const ::engine::Type* describedBase(const T*, std::type_identity<Asker>) {                        \
        return &T::type_;                                                                                              \
    }

#define ENGINE_FIELD(T, f)                                                                                             \
    {::engine::fieldName(#f), offsetof(T, f), ::engine::KindOf<decltype(T::f)>::kind,                                  \
     ::engine::KindOf<decltype(T::f)>::type, ::engine::KindOf<decltype(T::f)>::names},
#define FIELDS(T, ...)                                                                                                 \
    struct T::Fields_ {                                                                                                \
        static constexpr std::array<::engine::Field, 0 __VA_OPT__(+ENGINE_COUNT(__VA_ARGS__))> list{                   \
            {__VA_OPT__(ENGINE_EACH(ENGINE_FIELD, T, __VA_ARGS__))}};                                                  \
    };                                                                                                                 \
    constinit ::engine::Type T::type_{#T,                                                                              \
                                      ::engine::describedParent<T>(),                                                  \
                                      Fields_::list.data(),                                                            \
                                      Fields_::list.size(),                                                            \
                                      ::engine::creatorOf<T>(),                                                        \
                                      T::frameOf(T::has(&T::update), T::has(&T::lateUpdate)) | T::animated << 1,       \
                                      T::plainPart,                                                                    \
                                      T::onePerScene,                                                                  \
                                      T::viewPart};                                                                    \
    const bool T::entered_ = ::engine::enterType(type_, static_cast<::engine::Object*>((T*)64), (T*)64);

// An entry of CALLABLE is a name alone, or (name, parameter types…): told apart by the parentheses.
#define ENGINE_SECOND(a, b, ...) b
#define ENGINE_PROBE(...) ~, ENGINE_FORM
#define ENGINE_PICK(...) ENGINE_SECOND(__VA_ARGS__)
#define ENGINE_OPERATION(T, x) ENGINE_PICK(ENGINE_PROBE x, ENGINE_NAME, ~)(T, x)
#define ENGINE_NAME(T, x) ENGINE_ENTRY(T, x, &T::x)
#define ENGINE_FORM(T, x) ENGINE_FORM_(T, ENGINE_UNWRAP x)
#define ENGINE_UNWRAP(...) __VA_ARGS__
#define ENGINE_FORM_(...) ENGINE_FORM__(__VA_ARGS__)
#define ENGINE_FORM__(T, x, ...) ENGINE_ENTRY(T, x, ::engine::Form<__VA_ARGS__>::of(&T::x))
#define ENGINE_SIGNATURE(T, ...) ::engine::Signature<T, decltype(__VA_ARGS__)>
#define ENGINE_ENTRY(T, x, ...)                                                                                        \
    {#x, &::engine::methodOf<typename ENGINE_SIGNATURE(T, __VA_ARGS__)::Own(__VA_ARGS__)>,                             \
     ENGINE_SIGNATURE(T, __VA_ARGS__)::call, ENGINE_SIGNATURE(T, __VA_ARGS__)::arguments},
#define CALLABLE(T, ...)                                                                                               \
    struct T::Operations_ {                                                                                            \
        static constexpr ::engine::Operation list[] = {ENGINE_EACH(ENGINE_OPERATION, T, __VA_ARGS__)};                 \
    };                                                                                                                 \
    const bool T::callable_ = (type_.operations = Operations_::list, true);
