/*
 * Numbers what the functions of skills and treasure devices do, groups some of them, and reads
 * their settings out of a plain list of numbers. The readers keep no state and all end in
 * getValueFronIndex, which checks the index, so a caller may ask for a number that the list
 * doesn't hold. Only getValue and getTransformIndex look at the type; the others read a fixed
 * place whatever the function is.
 */
#pragma once
#include "engine/core/list.h"
#include "game/common/kinds/kind.h"

namespace game {
// What a function of a skill or treasure device does. The readers take the positional numbers of its values: rate
// first, then turn, count, value and use rate for states, the value second for all others. A list that is too short
// gives 0.
struct FuncList {
    // The count runs from 0 to 60 and starts again at 101, so 61 to 100 name nothing. A number's
    // range doesn't tell its group: DAMAGE is 3 and DAMAGE_VALUE_SAFE 122, and isDamage has to
    // list both.
    enum class TYPE : int32_t {
        NONE,
        ADD_STATE,
        SUB_STATE,
        DAMAGE,
        DAMAGE_NP,
        GAIN_STAR,
        GAIN_HP,
        GAIN_NP,
        LOSS_NP,
        SHORTEN_SKILL,
        EXTEND_SKILL,
        RELEASE_STATE,
        LOSS_HP,
        INSTANT_DEATH,
        DAMAGE_NP_PIERCE,
        DAMAGE_NP_INDIVIDUAL,
        ADD_STATE_SHORT,
        GAIN_HP_PER,
        DAMAGE_NP_STATE_INDIVIDUAL,
        HASTEN_NPTURN,
        DELAY_NPTURN,
        DAMAGE_NP_HPRATIO_HIGH,
        DAMAGE_NP_HPRATIO_LOW,
        CARD_RESET,
        REPLACE_MEMBER,
        LOSS_HP_SAFE,
        DAMAGE_NP_COUNTER,
        DAMAGE_NP_STATE_INDIVIDUAL_FIX,
        DAMAGE_NP_SAFE,
        CALL_SERVANT,
        PT_SHUFFLE,
        LOSS_STAR,
        CHANGE_SERVANT,
        CHANGE_BG,
        DAMAGE_VALUE,
        WITHDRAW,
        FIX_COMMANDCARD,
        SHORTEN_BUFFTURN,
        EXTEND_BUFFTURN,
        SHORTEN_BUFFCOUNT,
        EXTEND_BUFFCOUNT,
        CHANGE_BGM,
        DISPLAY_BUFFSTRING,
        RESURRECTION,
        GAIN_NP_BUFF_INDIVIDUAL_SUM,
        SET_SYSTEM_ALIVE_FLAG,
        FORCE_INSTANT_DEATH,
        DAMAGE_NP_RARE,
        GAIN_NP_FROM_TARGETS,
        GAIN_HP_FROM_TARGETS,
        LOSS_HP_PER,
        LOSS_HP_PER_SAFE,
        SHORTEN_USER_EQUIP_SKILL,
        QUICK_CHANGE_BG,
        SHIFT_SERVANT,
        DAMAGE_NP_AND_CHECK_INDIVIDUALITY,
        ABSORB_NPTURN,
        OVERWRITE_DEAD_TYPE,
        FORCE_ALL_BUFF_NOACT,
        BREAK_GAUGE_UP,
        BREAK_GAUGE_DOWN,
        EXP_UP = 101,
        QP_UP,
        DROP_UP,
        FRIEND_POINT_UP,
        EVENT_DROP_UP,
        EVENT_DROP_RATE_UP,
        EVENT_POINT_UP,
        EVENT_POINT_RATE_UP,
        TRANSFORM_SERVANT,
        QP_DROP_UP,
        SERVANT_FRIENDSHIP_UP,
        USER_EQUIP_EXP_UP,
        CLASS_DROP_UP,
        ENEMY_ENCOUNT_COPY_RATE_UP,
        ENEMY_ENCOUNT_RATE_UP,
        ENEMY_PROB_DOWN,
        GET_REWARD_GIFT,
        SEND_SUPPORT_FRIEND_POINT,
        MOVE_POSITION,
        REVIVAL,
        DAMAGE_NP_INDIVIDUAL_SUM,
        DAMAGE_VALUE_SAFE,
        FRIEND_POINT_UP_DUPLICATE
    };
    enum class COND : int32_t { NONE, INVARIABLY, PROB, MOREHP, LESSHP };
    using Values = engine::List<int32_t>;

    static constexpr bool Check(TYPE type, int32_t value) { return type == value; }
    // GAIN_HP_FROM_TARGETS is not counted here.
    static constexpr bool isGainHp(TYPE type) { return type == TYPE::GAIN_HP || type == TYPE::GAIN_HP_PER; }
    static constexpr bool isAddState(TYPE type) { return type == TYPE::ADD_STATE || type == TYPE::ADD_STATE_SHORT; }
    static bool isDamage(TYPE type);
    static int32_t getRate(TYPE, const Values& values) { return getValueFronIndex(values, 0); }
    // Means a turn only for states. For the others index 1 holds the value, so a DAMAGE with
    // {1000, 500} would give 500 turns.
    static int32_t getTurn(TYPE, const Values& values) { return getValueFronIndex(values, 1); }
    static int32_t getCount(TYPE, const Values& values) { return getValueFronIndex(values, 2); }
    static int32_t getUseRate(TYPE, const Values& values) { return getValueFronIndex(values, 4); }
    static int32_t getValue(TYPE type, const Values& values);
    // Reads the same place as getCount, so the type is checked first. A result of 0 can mean
    // another type, a short list or a real 0.
    static int32_t getTransformIndex(TYPE type, const Values& values) { // which of his forms it turns him into
        return type == TYPE::TRANSFORM_SERVANT ? getValueFronIndex(values, 2) : 0;
    }
    // A null or short list and a negative index all give 0, so a caller can't tell a missing
    // number from a 0 in the list.
    static int32_t getValueFronIndex(const Values& values, int32_t index);
};
}
