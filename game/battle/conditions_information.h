#pragma once
// The conditions of AI rows: whom a condition looks at, which of their values it asks for and how it compares them.
#include "engine/core/reflect.h"
#include "game/battle/types.h"

namespace game {
class ConditionsInformation {
public:
    enum class TARGET : int32_t {
        NONE,
        FIELD,
        SELF,
        PT,
        OPPONENT,
        PT_FIELD,
        OPPONENT_FIELD,
        PT_ALL,
        OPPONENT_ALL,
        OPPONENT_FRONT,
        OPPONENT_CENTER,
        OPPONENT_BACK,
        ALL_FIELD,
        PT_FRONT,
        PT_CENTER,
        PT_BACK
    };
    enum class CHECK : int32_t { NONE, EQUAL, EQUAL_NOT, HIGHER, LOWER, MULTIPLE, EXIST };
    enum class REFINE : int32_t { ANY, ALL, HIGHER, LOWER, TOTAL_COUNT }; // of several objects
    enum class PARAMATER : int32_t {
        NONE,
        TURN,
        SPACE,
        PREV_ACTID,
        PREV_ACTTYPE,
        HP,
        NPGAUGE,
        TDTURN,
        ACT_COUNT,
        ACT_COUNT_THISTURN,
        TURN_FIELD,
        TURN_ACT_COUNT,
        BUFF_ID,
        INDIVIDUALITY,
        BUFF_INDIVIDUALITY,
        BUFF_ACTIVE_INDIVIDUALITY,
        RAID_HP,
        RAID_COUNT,
        RAID_COUNT_VALUE,
        COUNT_ALIVE,
        COUNT_REST,
        COUNT_ITEM,
        COUNT_BUFFCOUNT_INDIVIDUALITY,
        BUFF_ACTIVE_ID,
        ENEMY_MASTER_COMMAND_SPELL_COUNT,
        COUNT_STAR,
        TARGET_POSITION,
        COUNT_TARGET_BUFF_INDIVIDUALITY_SUM,
        DEAD
    };
    // The object's values against those of the row.
    using ISCheckFunction = bool (*)(const List<double>& selfValues, const List<int64_t>& rowValues);

    struct CheckInfo {
        TARGET target = TARGET::FIELD;
        PARAMATER paramater = PARAMATER::NONE;
        CHECK check = CHECK::NONE;
        REFINE refine = REFINE::ANY;
        bool isIndiv = false; // the row's values after the first are traits that an object must have
        ISCheckFunction func = isNone;
        bool isParams = false;  // the row's values after the first are handed to getAiParam
        bool isRevival = false; // the dead take part too

        CheckInfo() = default;
        CheckInfo(TARGET target, PARAMATER paramater, CHECK check);
        CheckInfo& setIsIndiv(bool flag);
        CheckInfo& setRefine(REFINE how);
        CheckInfo& setParams(bool flag);
        CheckInfo& setRevival(bool flag);
        ISCheckFunction getCheckFunction() const { return func; }
    };

    static const CheckInfo* getCheckFunction(int32_t condition); // an Ai::COND; nothing for an unknown one
    static bool isNone(const List<double>& selfValues, const List<int64_t>& rowValues);
    static bool isEqual(const List<double>& selfValues, const List<int64_t>& rowValues);
    static bool isNotEqual(const List<double>& selfValues, const List<int64_t>& rowValues);
    static bool isHigher(const List<double>& selfValues, const List<int64_t>& rowValues);
    static bool isLower(const List<double>& selfValues, const List<int64_t>& rowValues);
    static bool isMultiple(const List<double>& selfValues, const List<int64_t>& rowValues);
    static bool isExist(const List<double>& selfValues, const List<int64_t>& rowValues);
};

// What a condition looks at: the battle, a combatant, a field entry, a whole side.
class AiInterface {
public:
    virtual ~AiInterface() = default;
    virtual List<double> getAiParam(BattleData& battle, ConditionsInformation::PARAMATER param, int32_t turn,
                                    int32_t actCount, const List<int64_t>& checkParams) = 0;
    virtual bool isAiTarget(const ConditionsInformation::CheckInfo& info, const List<int64_t>& individualities) = 0;
};
}
