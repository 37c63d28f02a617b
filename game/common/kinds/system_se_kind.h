#pragma once
#include <cstdint>

namespace game {
// The fixed sounds of the interface, named by what they go with.
enum class SystemSeKind : int32_t {
    DECIDE,
    CANCEL,
    WARNING, // refused
    METER,   // goes on until it is stopped
    GET_ITEM,
    LEVEL_UP,
    STATUS_OPEN,
    WINDOW_SLIDE,
    DECIDE2,
    UNIOPEN,
    UNICLOSE,
    LOCK
};
}
