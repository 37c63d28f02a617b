#pragma once
// Where the player's cards are in use. Worked out once for a whole list, which hands it to each of its rows.
#include <cstdint>
#include <unordered_map>
#include <unordered_set>

namespace game {
struct CardUse {
    std::unordered_map<int64_t, int32_t> parties; // servants and equipment: their place among all that are in one
    std::unordered_set<int64_t> supports;         // both, in the decks that others borrow from
    std::unordered_set<int64_t> attached;         // command codes on somebody's cards
    int64_t favorite = 0;                         // the player's favourite servant
    CardUse();
};
}
