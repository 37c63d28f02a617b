/*
 * Numbers the sources of a support servant and tells from them whether its treasure device can be
 * used and whether it is an NPC.
 */
#pragma once
#include "game/common/kinds/kind.h"

namespace game {
// Where a support servant comes from.
struct Follower {
    enum class Type : int32_t { NONE, FRIEND, NOT_FRIEND, NPC, NPC_NO_TD, FOLLOW };
    static constexpr Type getType(int32_t type) { return Type(type); }
    static constexpr int32_t getInt(Type type) { return int32_t(type); }
    static constexpr bool IsNotUsedTreasure(Type type) { return type == Type::NOT_FRIEND || type == Type::NPC_NO_TD; }
    // Whatever is not barred by name may use it, so NONE gives true as well.
    static constexpr bool isUseTreasure(Type type) { return !IsNotUsedTreasure(type); }
    static constexpr bool IsNpc(Type type) { return type == Type::NPC || type == Type::NPC_NO_TD; }
    static constexpr bool isNpc(Type type) { return IsNpc(type); }
};
}
