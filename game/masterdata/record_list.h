#pragma once
// The records of a list message, one after the other; nothing at its end. Fields of a later schema are skipped.
#include "game/masterdata/record_plan.h"

namespace game {
inline std::optional<std::string_view> nextRecord(WireReader& list) {
    constexpr uint64_t records = 1 << 3 | 2;
    while (!list.isAtEnd()) {
        auto tag = list.number();
        if (tag == records) return list.block();
        list.skip(uint32_t(tag & 7));
    }
    return std::nullopt;
}
}
