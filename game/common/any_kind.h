#pragma once
// A member of some enumeration, for headers that pass one on without knowing its class: it takes any and becomes any.
// A callback that wants a member of its own enumeration fits one that hands out an AnyKind, and the other way round.
#include <cstdint>
#include <type_traits>

namespace game {
class AnyKind {
public:
    template<class E>
        requires std::is_enum_v<E>
    AnyKind(E kind) : value_(int32_t(kind)) {}
    template<class E>
        requires std::is_enum_v<E>
    operator E() const {
        return E(value_);
    }
    int32_t value() const { return value_; }

private:
    int32_t value_;
};
}
