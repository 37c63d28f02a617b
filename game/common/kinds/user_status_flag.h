/*
 * Names the player's settings twice, as consecutive numbers and as bits, and cuts the sale choices
 * out of the combined flag. The two enums must keep the same order, since each mask is 1 shifted
 * left by the number of its kind: FIRST_NP_SPEED is 10 and its mask 1024.
 */
#pragma once
#include "game/common/kinds/kind.h"

namespace game {
// The player's settings that the server keeps: bits of the player record's `flag`.
struct UserStatusFlag {
    enum class Kind : int32_t {
        COMBINE_MATERIAL_C,
        COMBINE_MATERIAL_UC,
        COMBINE_MATERIAL_R,
        STATUS_UP_C,
        STATUS_UP_UC,
        STATUS_UP_R,
        SVT_EQUIP_C,
        SVT_EQUIP_UC,
        SVT_EQUIP_R,
        COSTUME_DISPLAY_SETTING,
        FIRST_NP_SPEED,
        FIX_MAIN_SUPPORT_DECK,
        FIX_EVENT_SUPPORT_DECK,
        QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_C,
        QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_UC,
        QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_R,
        QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_SR,
        RANDOM_LIMIT_COUNT,
        RANDOM_LIMIT_COUNT_SUPPORT,
        SVT_LIMIT_SPOILER_PROTECTION
    };
    enum class Mask : int32_t { // the bit of each
        COMBINE_MATERIAL_C = 1,
        // Gets 2 by following 1, so nothing may be put between the two.
        COMBINE_MATERIAL_UC,
        COMBINE_MATERIAL_R = 4,
        STATUS_UP_C = 8,
        STATUS_UP_UC = 16,
        STATUS_UP_R = 32,
        SVT_EQUIP_C = 64,
        SVT_EQUIP_UC = 128,
        SVT_EQUIP_R = 256,
        COSTUME_DISPLAY_SETTING = 512,
        FIRST_NP_SPEED = 1024,
        FIX_MAIN_SUPPORT_DECK = 2048,
        FIX_EVENT_SUPPORT_DECK = 4096,
        QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_C = 8192,
        QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_UC = 16384,
        QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_R = 32768,
        QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_SR = 65536,
        RANDOM_LIMIT_COUNT = 131072,
        RANDOM_LIMIT_COUNT_SUPPORT = 262144,
        SVT_LIMIT_SPOILER_PROTECTION = 524288
    };
    static constexpr int32_t GetAutoSaleBitFlag(int32_t flag) {
        // 511 is the sum of the nine lowest masks, 1 to 256. A flag of 513, which is 512 + 1,
        // gives 1.
        return flag & 511;
    } // the choices of the automatic sale
};
}
