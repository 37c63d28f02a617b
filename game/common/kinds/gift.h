/*
 * Numbers the kinds of gift and sorts them into groups, for callers that hold a Type and for those
 * that hold the raw number. The groups overlap, and some kinds, such as QUEST_REWARD_ICON, belong
 * to none, so a chain of tests needs the narrow ones first and an answer for the rest.
 */
#pragma once
#include "game/common/kinds/kind.h"
#include <string>

namespace game {
// What a gift, a reward or a present is.
struct Gift {
    enum class Type : int32_t {
        SERVANT = 1,
        ITEM,
        FRIENDSHIP,
        USER_EXP,
        EQUIP,
        EVENT_SVT_JOIN,
        EVENT_SVT_GET,
        QUEST_REWARD_ICON,
        COSTUME_RELEASE,
        COSTUME_GET,
        COMMAND_CODE,
        EVENT_POINT_BUFF,
        EVENT_BOARD_GAME_TOKEN
    };
    // Covers the numbers 2 to 5, so friendship and experience count as items here, while
    // COMMAND_CODE and EVENT_POINT_BUFF do not.
    static constexpr bool IsItem(Type t) {
        return isOneOf(t, {Type::ITEM, Type::FRIENDSHIP, Type::USER_EXP, Type::EQUIP});
    }
    // True for 1, 6 and 7, so it also holds for whatever IsEventSvtJoin or IsEventSvtGet accepts.
    static constexpr bool IsServant(Type t) {
        return isOneOf(t, {Type::SERVANT, Type::EVENT_SVT_JOIN, Type::EVENT_SVT_GET});
    }
    static constexpr bool IsEventSvtGet(Type t) { return t == Type::EVENT_SVT_GET; }
    static constexpr bool IsEventSvtJoin(Type t) { return t == Type::EVENT_SVT_JOIN; }
    static constexpr bool IsCostumeRelease(Type t) { return t == Type::COSTUME_RELEASE; }
    static constexpr bool IsCostumeGet(Type t) { return t == Type::COSTUME_GET; }
    static constexpr bool IsEquip(Type t) { return t == Type::EQUIP; }
    static constexpr bool IsCommandCode(Type t) { return t == Type::COMMAND_CODE; }
    static constexpr bool IsEventPointBuff(Type t) { return t == Type::EVENT_POINT_BUFF; }
    // From here on the same tests take raw numbers. Type doesn't turn into an int by itself, so
    // the two sets never compete for a call. A number without a name fails them all.
    static constexpr bool IsItem(int32_t t) { return IsItem(Type(t)); }
    static constexpr bool IsServant(int32_t t) { return IsServant(Type(t)); }
    static constexpr bool IsEventSvtGet(int32_t t) { return IsEventSvtGet(Type(t)); }
    static constexpr bool IsEventSvtJoin(int32_t t) { return IsEventSvtJoin(Type(t)); }
    static constexpr bool IsCostumeRelease(int32_t t) { return IsCostumeRelease(Type(t)); }
    static constexpr bool IsCostumeGet(int32_t t) { return IsCostumeGet(Type(t)); }
    static constexpr bool IsEquip(int32_t t) { return IsEquip(Type(t)); }
    static constexpr bool IsCommandCode(int32_t t) { return IsCommandCode(Type(t)); }
    static constexpr bool IsEventPointBuff(int32_t t) { return IsEventPointBuff(Type(t)); }
    // "+3" or "×3 pieces": the unit's format holds {0}.
    static std::string CountTextWithPrefix(Type type, const std::string& unitFormat, int64_t count);
};
}
