#pragma once
#include "game/common/kinds/kind.h"
#include <string>

namespace game {
// Rarities, and the pictures and names that go with them. The operations take rarities from 0 to 5.
struct Rarity {
    enum class TYPE : int32_t { NONE, COMMON, UNCOMMON, RARE, SRARE, SSRARE, ACCESSORY = 101, SUB_EQUIP };
    static constexpr int32_t DEFAULT_RARE = 3, BLANK_RARE = 6, HIDE_RARE = 7;

    static int32_t getFrameTypeImage(int32_t rarity, int32_t classId);
    static std::string getIcon(int32_t rarity);
    static std::string getIcon(int32_t rarity, int32_t exceedCount); // another one when no further step exists
    static const char* getDesignCardPrefix(int32_t rarity);
    static int32_t getLowerColorRarity(int32_t rarity);
    static int32_t getUpperColorRarity(int32_t rarity);
    static std::string getRarityType(int32_t rarity); // its name; empty outside 1 to 5
};
}
