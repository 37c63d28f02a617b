/*
 * Numbers the conditions, moments, actions and targets that the thinking of enemies and of the
 * field is written with, and reads raw numbers as these kinds. A condition's number holds two
 * things, which getCond and getReversal take apart. An action's number becomes a kind through
 * AiAct::getType, and the group tests then tell attacks from skills. CHANGE_THINKING is the one
 * action that does not end the thinking. The functions keep no state, and a number without a name
 * passes through the casts unchecked.
 */
#pragma once
#include "engine/core/list.h"
#include "game/common/kinds/kind.h"
#include <cstdlib>

namespace game {
// When an enemy or the field acts. SELF is the one that thinks, PT its own side, OPPONENT the other; ALL counts those
// in reserve too. A row may hold a condition negated: the same one with its result reversed.
struct Ai {
    // The tens group the first conditions only. From 55 on the count runs without a gap, so a
    // condition put in between would shift the numbers of all after it; a new one belongs at the
    // end. 54 is left free. NONE is 0, which has no sign, so it can't be negated.
    enum class COND : int32_t {
        NONE,
        HP_HIGHER = 10,
        HP_LOWER,
        ACTCOUNT = 20,
        ACTCOUNT_MULTIPLE,
        TURN = 30,
        TURN_MULTIPLE,
        BEFORE_ACT_ID = 40,
        BEFORE_ACT_TYPE,
        BEFORE_NOT_ACT_ID,
        BEFORE_NOT_ACT_TYPE,
        CHECK_SELF_BUFF = 50,
        CHECK_SELF_INDIVIDUALITY,
        CHECK_PT_BUFF,
        CHECK_PT_INDIVIDUALITY,
        CHECK_OPPONENT_BUFF = 55,
        CHECK_OPPONENT_INDIVIDUALITY,
        CHECK_SELF_BUFF_INDIVIDUALITY,
        CHECK_PT_BUFF_INDIVIDUALITY,
        CHECK_OPPONENT_BUFF_INDIVIDUALITY,
        CHECK_SELF_NPTURN,
        CHECK_PT_LOWER_NPTURN,
        CHECK_OPPONENT_HEIGHT_NPGAUGE,
        ACTCOUNT_THISTURN,
        CHECK_PT_HP_HIGHER,
        CHECK_PT_HP_LOWER,
        CHECK_SELF_NOT_BUFF_INDIVIDUALITY,
        TURN_AND_ACTCOUNT_THISTURN,
        FIELDTURN,
        FIELDTURN_MULTIPLE,
        CHECK_PT_LOWER_TDTURN,
        RAID_HP_HIGHER,
        RAID_HP_LOWER,
        RAID_COUNT_HIGHER,
        RAID_COUNT_LOWER,
        RAID_COUNT_VALUE_HIGHER,
        RAID_COUNT_VALUE_LOWER,
        CHECK_SPACE,
        TURN_HIGHER,
        TURN_LOWER,
        CHARACTOR_TURN_HIGHER,
        CHARACTOR_TURN_LOWER,
        COUNT_ALIVE_PT,
        COUNT_ALIVE_OPPONENT,
        COUNT_PT_REST_HIGHER,
        COUNT_PT_REST_LOWER,
        COUNT_OPPONENT_REST_HIGHER,
        COUNT_OPPONENT_REST_LOWER,
        COUNT_ITEM_HIGHER,
        COUNT_ITEM_LOWER,
        CHECK_SELF_BUFFCOUNT_INDIVIDUALITY,
        CHECK_PT_BUFFCOUNT_INDIVIDUALITY,
        CHECK_SELF_BUFF_ACTIVE,
        CHECK_PT_BUFF_ACTIVE,
        CHECK_OPPONENT_BUFF_ACTIVE,
        COUNT_ENEMY_COMMAND_SPELL_HIGHER,
        CHECK_PT_ALL_INDIVIDUALITY,
        CHECK_OPPONENT_ALL_INDIVIDUALITY,
        STAR_HIGHER,
        STAR_LOWER,
        CHECK_OPPONENT_HP_HIGHER,
        CHECK_OPPONENT_HP_LOWER,
        CHECK_TARGET_POSITION,
        CHECK_SELF_BUFF_ACTIVE_AND_PASSIVE_INDIVIDUALITY,
        CHECK_PT_BUFF_ACTIVE_AND_PASSIVE_INDIVIDUALITY,
        CHECK_OPPONENT_BUFF_ACTIVE_AND_PASSIVE_INDIVIDUALITY,
        CHECK_PT_ALL_BUFF,
        CHECK_OPPONENT_ALL_BUFF,
        CHECK_PT_ALL_BUFF_INDIVIDUALITY,
        CHECK_OPPONENT_ALL_BUFF_INDIVIDUALITY,
        COUNT_ALIVE_PT_ALL,
        COUNT_ALIVE_OPPONENT_ALL,
        CHECK_PT_ALL_BUFF_ACTIVE,
        CHECK_OPPONENT_ALL_BUFF_ACTIVE,
        COUNT_HIGHER_BUFF_INDIVIDUALITY_SUM_PT,
        COUNT_HIGHER_BUFF_INDIVIDUALITY_SUM_PT_ALL,
        COUNT_HIGHER_BUFF_INDIVIDUALITY_SUM_OPPONENT,
        COUNT_HIGHER_BUFF_INDIVIDUALITY_SUM_OPPONENT_ALL,
        COUNT_HIGHER_BUFF_INDIVIDUALITY_SUM_SELF,
        COUNT_LOWER_BUFF_INDIVIDUALITY_SUM_PT,
        COUNT_LOWER_BUFF_INDIVIDUALITY_SUM_PT_ALL,
        COUNT_LOWER_BUFF_INDIVIDUALITY_SUM_OPPONENT,
        COUNT_LOWER_BUFF_INDIVIDUALITY_SUM_OPPONENT_ALL,
        COUNT_LOWER_BUFF_INDIVIDUALITY_SUM_SELF,
        COUNT_EQUAL_BUFF_INDIVIDUALITY_SUM_PT,
        COUNT_EQUAL_BUFF_INDIVIDUALITY_SUM_PT_ALL,
        COUNT_EQUAL_BUFF_INDIVIDUALITY_SUM_OPPONENT,
        COUNT_EQUAL_BUFF_INDIVIDUALITY_SUM_OPPONENT_ALL,
        COUNT_EQUAL_BUFF_INDIVIDUALITY_SUM_SELF,
        EXIST_INDIVIDUALITY_OPPONENT_FRONT,
        EXIST_INDIVIDUALITY_OPPONENT_CENTER,
        EXIST_INDIVIDUALITY_OPPONENT_BACK,
        TOTAL_COUNT_HIGHER_INDIVIDUALITY_PT,
        TOTAL_COUNT_HIGHER_INDIVIDUALITY_PT_ALL,
        TOTAL_COUNT_HIGHER_INDIVIDUALITY_OPPONENT,
        TOTAL_COUNT_HIGHER_INDIVIDUALITY_OPPONENT_ALL,
        TOTAL_COUNT_HIGHER_INDIVIDUALITY_ALL_FIELD,
        TOTAL_COUNT_LOWER_INDIVIDUALITY_PT,
        TOTAL_COUNT_LOWER_INDIVIDUALITY_PT_ALL,
        TOTAL_COUNT_LOWER_INDIVIDUALITY_OPPONENT,
        TOTAL_COUNT_LOWER_INDIVIDUALITY_OPPONENT_ALL,
        TOTAL_COUNT_LOWER_INDIVIDUALITY_ALL_FIELD,
        TOTAL_COUNT_EQUAL_INDIVIDUALITY_PT,
        TOTAL_COUNT_EQUAL_INDIVIDUALITY_PT_ALL,
        TOTAL_COUNT_EQUAL_INDIVIDUALITY_OPPONENT,
        TOTAL_COUNT_EQUAL_INDIVIDUALITY_OPPONENT_ALL,
        TOTAL_COUNT_EQUAL_INDIVIDUALITY_ALL_FIELD,
        PT_FRONT_DEAD_EQUAL,
        PT_CENTER_DEAD_EQUAL,
        PT_BACK_DEAD_EQUAL
    };
    // The names from -4 to -9, and ANYTIME at -1, have the same numbers in TIMING. -2 and -3 have
    // names only there, -10 and -11 only here.
    enum class ACT_NUM : int32_t { // the number of a normal action, or one of these
        NOMAL = 0,
        ANYTIME = -1,
        REACTION_ENEMYTURN_START = -4,
        REACTION_ENEMYTURN_END = -5,
        REACTION_DEAD = -6,
        REACTION_PLAYERACTIONEND = -7,
        REACTION_WAVESTART = -8,
        MAXNP = -9,
        SHIFT_SARVANT_AFTER = -10,
        USENP_TARGET = -11
    };
    // Some names sound alike but are different moments with different numbers: REACTION_WAVESTART
    // is -8 and WAVE_START 1, REACTION_ENEMYTURN_START is -4 and TURN_ENEMY_START 5. The positive
    // ones run from 1 to 6.
    enum class TIMING : int32_t { // of the field
        NONE,
        ANYTIME = -1,
        REACTION_DAMAGE = -2,
        REACTION_SKILL = -3,
        REACTION_ENEMYTURN_START = -4,
        REACTION_ENEMYTURN_END = -5,
        REACTION_DEAD = -6,
        REACTION_PLAYERACTIONEND = -7,
        REACTION_WAVESTART = -8,
        MAXNP = -9,
        WAVE_START = 1,
        TURN_START,
        TURN_PLAYER_START,
        TURN_PLAYER_END,
        TURN_ENEMY_START,
        TURN_ENEMY_END
    };
    // Compares the numbers as they are. ANYTIME gets no special treatment: Check(-1, 3) is false,
    // so a caller has to ask for it separately.
    static constexpr bool Check(int32_t actNum, int32_t num) { return actNum == num; }
    // A row's -30 gives TURN here and true from getReversal; 30 gives TURN and false. Ask both,
    // since the condition alone has lost the sign.
    static COND getCond(int32_t type) { return COND(std::abs(type)); }
    static constexpr bool getReversal(int32_t type) { return type < 0; }
    // An empty list gives 0, which looks the same as a list that starts with 0.
    static int32_t getChangeThinking(const engine::List<int32_t>& avals) { return avals.isEmpty() ? 0 : avals[0]; }
};

// What it does then, and to whom.
struct AiAct {
    // Not in the order of the numbers: ATTACK_A to ATTACK_Q_CRITICAL are 14 to 19, right after
    // SKILL3 at 13, while ATTACK is 2 and ATTACK_CRITICAL 30. No single range holds all attacks or
    // all skills, so the groups below have to name their members, and a new kind must be added
    // there by hand.
    enum class TYPE : int32_t {
        NONE,
        RANDOM,
        ATTACK,
        SKILL_RANDOM = 10,
        SKILL1,
        SKILL2,
        SKILL3,
        PLAY_MOTION = 71,
        ULTIMAR = 80,
        CHANGE_THINKING = 99,
        ATTACK_CRITICAL = 30,
        SKILL_ID = 40,
        BATTLE_END = 90,
        LOSE_END,
        ATTACK_A = 14,
        ATTACK_B,
        ATTACK_Q,
        ATTACK_A_CRITICAL,
        ATTACK_B_CRITICAL,
        ATTACK_Q_CRITICAL,
        SKILL_ID_CHECKBUFF = 41,
        RESURRECTION
    };
    // The count jumps from HP_LOWER at 3 to NPTURN_LOWER at 10; 4 to 9 name nothing.
    enum class TARGET : int32_t {
        NONE,
        RANDOM,
        HP_HIGHER,
        HP_LOWER,
        NPTURN_LOWER = 10,
        NPGAUGE_HIGHER,
        REVENGE,
        INDIVIDUALITY_ACTIVE,
        BUFF_ACTIVE,
        FRONT,
        CENTER,
        BACK
    };
    // A scoped enum has no built-in comparison with an int, so this line needs an operator== from
    // the included headers.
    static constexpr bool Check(TYPE type, int32_t value) { return type == value; }
    static constexpr TYPE getType(int32_t value) { return TYPE(value); }
    static constexpr int32_t getInt(TYPE type) { return int32_t(type); }
    // NONE and numbers without a name end the thinking too; only 99 lets it go on.
    static constexpr bool isThinkEnd(TYPE type) { return type != TYPE::CHANGE_THINKING; }
    static constexpr bool isThinkEnd(int32_t type) { return isThinkEnd(TYPE(type)); }
    static constexpr bool isAttackCritical(TYPE t) {
        return isOneOf(
            t, {TYPE::ATTACK_A_CRITICAL, TYPE::ATTACK_B_CRITICAL, TYPE::ATTACK_Q_CRITICAL, TYPE::ATTACK_CRITICAL});
    }
    // Takes in the critical attacks as well, so ask isAttackCritical where the two must be told
    // apart.
    static constexpr bool isAttackType(TYPE t) {
        return isAttackCritical(t) || isOneOf(t, {TYPE::ATTACK, TYPE::ATTACK_A, TYPE::ATTACK_B, TYPE::ATTACK_Q});
    }
    // The three card tests accept the normal and the critical form. ATTACK and ATTACK_CRITICAL
    // name no card: they are attacks for which all three are false.
    static constexpr bool isAttackArts(TYPE t) { return t == TYPE::ATTACK_A || t == TYPE::ATTACK_A_CRITICAL; }
    static constexpr bool isAttackBuster(TYPE t) { return t == TYPE::ATTACK_B || t == TYPE::ATTACK_B_CRITICAL; }
    static constexpr bool isAttackQuick(TYPE t) { return t == TYPE::ATTACK_Q || t == TYPE::ATTACK_Q_CRITICAL; }
    // SKILL_RANDOM, 10, gives false here, although SKILL1 to SKILL3 follow it directly.
    static constexpr bool isSkillType(TYPE t) {
        return isOneOf(t, {TYPE::SKILL1, TYPE::SKILL2, TYPE::SKILL3, TYPE::SKILL_ID, TYPE::SKILL_ID_CHECKBUFF});
    }
};
}
