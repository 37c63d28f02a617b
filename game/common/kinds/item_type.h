/*
 * Numbers item types and item pictures, and tells which mark goes with an amount. The two
 * enumerations are separate: QP is 1 as a type but 5 as a picture, so one must not be cast to the
 * other.
 */
#pragma once
#include "game/common/kinds/kind.h"
#include <string>

namespace game {
struct ItemType {
    enum class Type : int32_t {
        // The members count up from here to DICE at 26, so one put in the middle would renumber
        // those after it.
        QP = 1,
        STONE,
        AP_RECOVER,
        AP_ADD,
        MANA,
        KEY,
        GACHA_CLASS,
        GACHA_RELIC,
        GACHA_TICKET,
        LIMIT,
        SKILL_LV_UP,
        TD_LV_UP,
        FRIEND_POINT,
        EVENT_POINT,
        EVENT_ITEM,
        QUEST_REWARD_QP,
        CHARGE_STONE,
        RP_ADD,
        BOOST_ITEM,
        STONE_FRAGMENTS,
        ANONYMOUS,
        RARE_PRI,
        COSTUME_RELEASE,
        ITEM_SELECT,
        COMMAND_CARD_PRM_UP,
        DICE
    };
    static std::string GetCountText(Type type, int64_t count); // "3 QP", in the player's language
    static constexpr bool IsCountableWithPlus(Type type) {
        return isOneOf(type, {Type::QP, Type::FRIEND_POINT, Type::EVENT_POINT, Type::QUEST_REWARD_QP});
    }
    // QP gives "+" and STONE gives "x", as does a number that names no member.
    static constexpr const char* GetCountableString(Type type) { return IsCountableWithPlus(type) ? "+" : "x"; }
};

// The picture of an item.
struct ImageItem {
    enum class Id : int32_t {
        NONE,
        TREASURE_1,
        TREASURE_2,
        TREASURE_3,
        SERVANT,
        QP,
        STONE,
        MANA,
        NP,
        SKILL,
        SVT_EQUIP,
        GACHA_TICKET,
        FRIEND_POINT,
        // After a gap, counting goes on from the last written number, which makes RARE_PRI 18 and,
        // further down, SERVANT_EQ 8009.
        STONE_FRAGMENTS = 16,
        ANONYMOUS,
        RARE_PRI,
        SVT_COSTUME_RELEASE = 23,
        QUESTION_MARK = 99,
        QUESTION_MARK2 = 8007,
        SERVANT_SVT,
        SERVANT_EQ,
        COMMAND_CODE = 8014
    };
    // Relies on the three treasures having neighbouring numbers.
    static constexpr bool IsTreasure(Id id) { return id >= Id::TREASURE_1 && id <= Id::TREASURE_3; }
    static constexpr bool IsTreasure(int32_t id) { return IsTreasure(Id(id)); }
};
}
