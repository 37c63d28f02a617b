#pragma once
// Kinds as the master data and the server number them.
//
// Rows hold them as plain numbers, which may name no member: a newer server may know more. So the enumerations compare
// with numbers, and nothing else happens by itself.
#include <cstdint>
#include <initializer_list>
#include <type_traits>

namespace game {
template<class E>
concept KindEnum = std::is_enum_v<E> && !std::is_convertible_v<E, int64_t>;
template<KindEnum E> constexpr bool operator==(E kind, int64_t number) { return int64_t(kind) == number; }
template<KindEnum E> constexpr auto operator<=>(E kind, int64_t number) { return int64_t(kind) <=> number; }

template<KindEnum E> constexpr bool hasFlag(int64_t word, E flag) { return word & int64_t(flag); }
template<KindEnum E> constexpr bool isOneOf(E kind, std::initializer_list<std::type_identity_t<E>> members) {
    for (auto each : members) {
        if (each == kind) return true;
    }
    return false;
}
}
