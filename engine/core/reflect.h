#pragma once
// What a data class says about itself, once: its fields by name. Readers and writers of every format use this
// description, so no class's fields are listed a second time anywhere.
//
//     struct CvEntity : DataEntityBase {                     // cv.h
//         int32_t id = 0;
//         std::string name, comment;
//         REFLECTED(CvEntity)
//     };
//     REFLECT(CvEntity, id, name, comment)                   // cv.cpp: only there must the fields' classes be complete
//
// A derived class lists its own fields only; its base's follow by themselves.
//
// A class that is saved often names each field by one character, in the same order: "." for a field that isn't saved,
// " " for one that keeps its whole name. record_pack.h writes and reads such records.
//
//     REFLECT_SAVED(Slot, "ab.", id, turns, picture)
#include "engine/core/each.h"
#include "engine/core/value.h"
#include <cstddef>
#include <iterator>
#include <optional>

namespace engine::reflect {
enum class Kind : uint8_t {
    Int32,
    Int64,
    Bool,
    Float,
    Double,
    Text,
    MaybeText, // a text that is written as null when it is absent
    Any,       // a Value
    Bytes,
    Bools,
    Int32s,
    Int64s,
    Floats,
    Doubles,
    Texts,
    Object, // a Ref of a reflected class
    Objects // a List of such Refs
};

struct Field {
    std::string_view name;
    uint32_t at; // its place in the object
    Kind kind;
    const Type& (*of)(); // the class of Object and Objects
};

struct Type {
    const char* name;
    const Field* fields;
    size_t count;
    Record* (*create)();
    const Type* (*parent)(); // the nearest reflected base, or nothing
    std::string_view keys;   // one for each field, or none at all

    const Field* find(std::string_view name) const; // own fields, then the bases'
};

template<class M> M& fieldAt(Record& r, const Field& f) {
    return *reinterpret_cast<M*>(reinterpret_cast<char*>(&r) + f.at);
}
template<class M> const M& fieldAt(const Record& r, const Field& f) { return fieldAt<M>(const_cast<Record&>(r), f); }

template<class M> struct KindOf;
template<Kind K> struct Plain {
    static constexpr Kind kind = K;
    static constexpr const Type& (*of)() = nullptr;
};
template<> struct KindOf<int32_t> : Plain<Kind::Int32> {};
template<> struct KindOf<int64_t> : Plain<Kind::Int64> {};
template<> struct KindOf<bool> : Plain<Kind::Bool> {};
template<> struct KindOf<float> : Plain<Kind::Float> {};
template<> struct KindOf<double> : Plain<Kind::Double> {};
template<> struct KindOf<std::string> : Plain<Kind::Text> {};
template<> struct KindOf<std::optional<std::string>> : Plain<Kind::MaybeText> {};
template<> struct KindOf<Value> : Plain<Kind::Any> {};
template<> struct KindOf<List<uint8_t>> : Plain<Kind::Bytes> {};
template<> struct KindOf<List<bool>> : Plain<Kind::Bools> {};
template<> struct KindOf<List<int32_t>> : Plain<Kind::Int32s> {};
template<> struct KindOf<List<int64_t>> : Plain<Kind::Int64s> {};
template<> struct KindOf<List<float>> : Plain<Kind::Floats> {};
template<> struct KindOf<List<double>> : Plain<Kind::Doubles> {};
template<> struct KindOf<List<std::string>> : Plain<Kind::Texts> {};
template<class E>
    requires std::is_enum_v<E>
struct KindOf<E> : Plain<Kind::Int32> {
    static_assert(sizeof(E) == sizeof(int32_t));
};
template<class T> struct KindOf<Ref<T>> {
    static constexpr Kind kind = Kind::Object;
    static const Type& of() { return T::staticType(); }
};
template<class T> struct KindOf<List<Ref<T>>> {
    static constexpr Kind kind = Kind::Objects;
    static const Type& of() { return T::staticType(); }
};

template<class T> Record* create() {
    if constexpr (std::is_abstract_v<T>)
        throwMissing("way to make an abstract class");
    else
        return new T;
}
// Every reflected class answers for itself, except to itself: so T finds its nearest reflected base.
template<class T> const Type* parentOf() {
    if constexpr (requires { reflectedBase((const T*)nullptr, std::type_identity<T>{}); })
        return &reflectedBase((const T*)nullptr, std::type_identity<T>{});
    else
        return nullptr;
}
}

#define REFLECTED(T)                                                                                                   \
    static const ::engine::reflect::Type& staticType();                                                                \
    const ::engine::reflect::Type& reflected() const override;                                                         \
    template<class Asker>                                                                                              \
        requires(!std::is_same_v<Asker, T>)                                                                            \
    friend const ::engine::reflect::Type& reflectedBase(const T*, std::type_identity<Asker>) {                         \
        return staticType();                                                                                           \
    }
#define ENGINE_REFLECT_FIELD(T, f)                                                                                     \
    {#f, offsetof(T, f), ::engine::reflect::KindOf<decltype(T::f)>::kind,                                              \
     ::engine::reflect::KindOf<decltype(T::f)>::of},
#define REFLECT(T, ...) ENGINE_REFLECT(T, "", __VA_ARGS__)
#define REFLECT_SAVED(T, keys, ...)                                                                                    \
    static_assert(std::string_view(keys).size() == ENGINE_COUNT(__VA_ARGS__), "a key for each field");                 \
    ENGINE_REFLECT(T, keys, __VA_ARGS__)
#define ENGINE_REFLECT(T, keys, ...)                                                                                   \
    const ::engine::reflect::Type& T::staticType() {                                                                   \
        static constexpr ::engine::reflect::Field fields[] = {ENGINE_EACH(ENGINE_REFLECT_FIELD, T, __VA_ARGS__)};      \
        static constexpr ::engine::reflect::Type type{                                                                 \
            #T, fields, std::size(fields), ::engine::reflect::create<T>, ::engine::reflect::parentOf<T>, keys};        \
        return type;                                                                                                   \
    }                                                                                                                  \
    const ::engine::reflect::Type& T::reflected() const { return staticType(); }
