#pragma once
// The screens of the shop, one of which is open at a time.
#include <cstdint>

namespace game {
struct ShopRootConstants {
    enum class State : int32_t {
        INIT, // the shop isn't open
        TOP,  // the menu that leads to all others
        MANA_PRI,
        RARE_PRI,
        STONE_FRAGMENTS,
        SPECIAL, // materials for others
        ANONYMOUS,
        EVENT, // the list of events, each with its own goods
        EVENT_ITEM,
        SELL_SERVANT,
        BANK, // stones for money
        SERVANT_STORAGE,
        EQUIP_STORAGE,
        HELP
    };
    static constexpr State GetStateOnBack(State state) {
        return state == State::EVENT_ITEM ? State::EVENT : State::TOP;
    }
};
}
