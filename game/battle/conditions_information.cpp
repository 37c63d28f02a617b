// How each condition of an AI row is put together.
#include "game/battle/conditions_information.h"
#include "game/common/kinds/ai.h"
#include <cmath>
#include <map>

namespace game {
using Check = ConditionsInformation::CheckInfo;
using COND = Ai::COND;
using TO = ConditionsInformation::TARGET;
using ASK = ConditionsInformation::PARAMATER;
using IS = ConditionsInformation::CHECK;

// ---- comparisons
static size_t common(const List<double>& a, const List<int64_t>& b) {
    // A list that tests false gives no pairs, and what the longer list has beyond the shorter is
    // ignored: own [3, 5] and row [3] make one pair.
    return a && b ? std::min(a.size(), b.size()) : 0;
}
// Compares by position, own[i] with row[i], and stops at the first pair that holds. With no pairs
// the answer is false, which decides how the comparisons built on it treat empty lists.
template<class Holds> static bool anyPair(const List<double>& own, const List<int64_t>& row, Holds holds) {
    for (size_t i = 0; i < common(own, row); ++i)
        if (holds(own[i], double(row[i]))) return true;
    return false;
}
// Holds whatever the lists contain, so COND::NONE is always fulfilled.
bool ConditionsInformation::isNone(const List<double>&, const List<int64_t>&) { return true; }
// True as long as no pair differs, so all common positions must match: own [3, 1] equals row [3]
// but not row [3, 2]. With nothing to compare it is true.
bool ConditionsInformation::isEqual(const List<double>& own, const List<int64_t>& row) {
    return !anyPair(own, row, std::not_equal_to());
}
// The exact opposite of isEqual: one differing pair is enough, and empty lists give false.
bool ConditionsInformation::isNotEqual(const List<double>& own, const List<int64_t>& row) { return !isEqual(own, row); }
// The bound itself counts: 50 against a row value of 50 holds, as it does in isLower. One pair is
// enough, and with no pairs both are false.
bool ConditionsInformation::isHigher(const List<double>& own, const List<int64_t>& row) {
    return anyPair(own, row, std::greater_equal());
}
bool ConditionsInformation::isLower(const List<double>& own, const List<int64_t>& row) {
    return anyPair(own, row, std::less_equal());
}
// The row holds the divisor: 6 against 3 holds, 7 against 3 doesn't. An own value of 0 is a
// multiple of any divisor but 0, and a divisor of 0 is refused before fmod, which would give no
// number.
bool ConditionsInformation::isMultiple(const List<double>& own, const List<int64_t>& row) {
    return anyPair(own, row, [](double a, double b) { return b != 0 && std::fmod(a, b) == 0; });
}
// Unlike the comparisons above, this ignores positions: each own value is held against each of the
// row, and one match is enough. Own [10, 20] and row [20, 30] match through 20. Either list being
// empty gives false.
bool ConditionsInformation::isExist(const List<double>& own, const List<int64_t>& row) {
    if (!own || !row) return false;
    return std::ranges::any_of(own, [&](double value) {
        // Both sides are narrowed to int32_t, so a fraction is dropped first: 7.9 matches 7.
        return std::ranges::any_of(row, [&](int64_t wanted) { return int32_t(int64_t(value)) == int32_t(wanted); });
    });
}

// ---- recipes
static ConditionsInformation::ISCheckFunction functionOf(IS check) {
    // A CHECK without a case here ends in isNone and so always holds; a new kind of check needs
    // its own case, or its conditions are fulfilled without any test.
    switch (check) {
    case IS::EQUAL: return ConditionsInformation::isEqual;
    case IS::EQUAL_NOT: return ConditionsInformation::isNotEqual;
    case IS::HIGHER: return ConditionsInformation::isHigher;
    case IS::LOWER: return ConditionsInformation::isLower;
    case IS::MULTIPLE: return ConditionsInformation::isMultiple;
    case IS::EXIST: return ConditionsInformation::isExist;
    default: return ConditionsInformation::isNone;
    }
}
// The function is derived from the check here, so the two agree in every recipe. The flags and the
// refinement keep the defaults of the header until a setter changes them.
Check::CheckInfo(TARGET target, PARAMATER paramater, CHECK check)
    : target(target),
      paramater(paramater),
      check(check),
      func(functionOf(check)) {}
// The setters return the recipe itself, so they can be chained onto a temporary one within the
// table; the entry is copied from it before the temporary ends.
Check& Check::setIsIndiv(bool flag) { return isIndiv = flag, *this; }
Check& Check::setRefine(REFINE how) { return refine = how, *this; }
Check& Check::setParams(bool flag) { return isParams = flag, *this; }
Check& Check::setRevival(bool flag) { return isRevival = flag, *this; }

namespace {
// Adds no fields, only settings, so nothing is lost when enterRow stores it as a plain Check. The
// same goes for the type derived from it.
struct BuffIndividualitySumCheckInfo : Check { // counts traits, of buffs and of their holders
    BuffIndividualitySumCheckInfo(TO target, IS check)
        : Check(target, ASK::COUNT_TARGET_BUFF_INDIVIDUALITY_SUM, check) {
        setParams(true);
    }
};
// The base has already turned on isParams when the refinement is set, so these recipes carry both.
struct TotalCountIndividualityCheckInfo : BuffIndividualitySumCheckInfo { // over all of them together
    TotalCountIndividualityCheckInfo(TO target, IS check) : BuffIndividualitySumCheckInfo(target, check) {
        setRefine(ConditionsInformation::REFINE::TOTAL_COUNT);
    }
};
using Table = std::map<COND, Check>;

// Conditions that stand in a row, with the same recipe for one target after the other.
template<class Recipe> void enterRow(Table& table, COND first, IS check, std::initializer_list<TO> targets) {
    // Counts up from the first condition, one number for each target: with PT, PT_ALL, OPPONENT,
    // OPPONENT_ALL and SELF, the condition first + 2 asks about OPPONENT. The enum must therefore
    // keep these conditions adjacent and in the order of the targets. A value inserted between
    // them would move the later recipes to the wrong conditions, and the compiler wouldn't notice.
    int32_t place = int32_t(first);
    // emplace leaves an existing entry alone, so a condition that is already listed in the table
    // keeps its recipe and the one made here is dropped.
    for (auto target : targets) table.emplace(COND(place++), Recipe(target, check));
}
// Single conditions are written out, each as whom to look at, what to ask and how to compare it
// with the row; the regular groups are added by the loops below.
Table makeTable() {
    // An entry reads like this: TURN_MULTIPLE takes the turn of the field and holds in turns 3, 6
    // and 9 if the row says 3. Where three values suffice, braces build the recipe; where a flag
    // or a refinement is needed, Check is named so that a setter can follow. Should a condition be
    // listed twice, the map keeps the first entry without a word.
    Table table = {
        {COND::NONE, {TO::FIELD, ASK::NONE, IS::NONE}},
        {COND::HP_HIGHER, {TO::SELF, ASK::HP, IS::HIGHER}},
        {COND::HP_LOWER, {TO::SELF, ASK::HP, IS::LOWER}},
        {COND::CHECK_PT_HP_HIGHER, Check(TO::PT, ASK::HP, IS::HIGHER).setIsIndiv(true)},
        {COND::CHECK_PT_HP_LOWER, Check(TO::PT, ASK::HP, IS::LOWER).setIsIndiv(true)},
        {COND::CHECK_OPPONENT_HP_HIGHER, Check(TO::OPPONENT, ASK::HP, IS::HIGHER).setIsIndiv(true)},
        {COND::CHECK_OPPONENT_HP_LOWER, Check(TO::OPPONENT, ASK::HP, IS::LOWER).setIsIndiv(true)},

        // ---- turns and actions
        {COND::ACTCOUNT, {TO::SELF, ASK::ACT_COUNT, IS::EQUAL}},
        {COND::ACTCOUNT_MULTIPLE, {TO::SELF, ASK::ACT_COUNT, IS::MULTIPLE}},
        {COND::ACTCOUNT_THISTURN, {TO::SELF, ASK::ACT_COUNT_THISTURN, IS::EQUAL}},
        {COND::TURN, {TO::FIELD, ASK::TURN, IS::EQUAL}},
        {COND::TURN_MULTIPLE, {TO::FIELD, ASK::TURN, IS::MULTIPLE}},
        {COND::TURN_HIGHER, {TO::FIELD, ASK::TURN, IS::HIGHER}},
        {COND::TURN_LOWER, {TO::FIELD, ASK::TURN, IS::LOWER}},
        {COND::TURN_AND_ACTCOUNT_THISTURN, {TO::SELF, ASK::TURN_ACT_COUNT, IS::EQUAL}},
        {COND::FIELDTURN, {TO::SELF, ASK::TURN_FIELD, IS::EQUAL}},
        {COND::FIELDTURN_MULTIPLE, {TO::SELF, ASK::TURN_FIELD, IS::MULTIPLE}},
        {COND::CHARACTOR_TURN_HIGHER, {TO::SELF, ASK::TURN_FIELD, IS::HIGHER}},
        {COND::CHARACTOR_TURN_LOWER, {TO::SELF, ASK::TURN_FIELD, IS::LOWER}},
        {COND::BEFORE_ACT_ID, {TO::SELF, ASK::PREV_ACTID, IS::EQUAL}},
        {COND::BEFORE_NOT_ACT_ID, {TO::SELF, ASK::PREV_ACTID, IS::EQUAL_NOT}},
        {COND::BEFORE_ACT_TYPE, {TO::SELF, ASK::PREV_ACTTYPE, IS::EQUAL}},
        {COND::BEFORE_NOT_ACT_TYPE, {TO::SELF, ASK::PREV_ACTTYPE, IS::EQUAL_NOT}},

        // ---- buffs and traits
        {COND::CHECK_SELF_BUFF, {TO::SELF, ASK::BUFF_ID, IS::EXIST}},
        {COND::CHECK_PT_BUFF, {TO::PT, ASK::BUFF_ID, IS::EXIST}},
        {COND::CHECK_OPPONENT_BUFF, {TO::OPPONENT, ASK::BUFF_ID, IS::EXIST}},
        {COND::CHECK_PT_ALL_BUFF, {TO::PT_ALL, ASK::BUFF_ID, IS::EXIST}},
        {COND::CHECK_OPPONENT_ALL_BUFF, {TO::OPPONENT_ALL, ASK::BUFF_ID, IS::EXIST}},
        {COND::CHECK_SELF_BUFF_ACTIVE, {TO::SELF, ASK::BUFF_ACTIVE_ID, IS::EXIST}},
        {COND::CHECK_PT_BUFF_ACTIVE, {TO::PT, ASK::BUFF_ACTIVE_ID, IS::EXIST}},
        {COND::CHECK_OPPONENT_BUFF_ACTIVE, {TO::OPPONENT, ASK::BUFF_ACTIVE_ID, IS::EXIST}},
        {COND::CHECK_PT_ALL_BUFF_ACTIVE, {TO::PT_ALL, ASK::BUFF_ACTIVE_ID, IS::EXIST}},
        {COND::CHECK_OPPONENT_ALL_BUFF_ACTIVE, {TO::OPPONENT_ALL, ASK::BUFF_ACTIVE_ID, IS::EXIST}},
        {COND::CHECK_SELF_INDIVIDUALITY, {TO::SELF, ASK::INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_PT_INDIVIDUALITY, {TO::PT, ASK::INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_OPPONENT_INDIVIDUALITY, {TO::OPPONENT, ASK::INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_PT_ALL_INDIVIDUALITY, {TO::PT_ALL, ASK::INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_OPPONENT_ALL_INDIVIDUALITY, {TO::OPPONENT_ALL, ASK::INDIVIDUALITY, IS::EXIST}},
        {COND::EXIST_INDIVIDUALITY_OPPONENT_FRONT, {TO::OPPONENT_FRONT, ASK::INDIVIDUALITY, IS::EXIST}},
        {COND::EXIST_INDIVIDUALITY_OPPONENT_CENTER, {TO::OPPONENT_CENTER, ASK::INDIVIDUALITY, IS::EXIST}},
        {COND::EXIST_INDIVIDUALITY_OPPONENT_BACK, {TO::OPPONENT_BACK, ASK::INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_SELF_BUFF_INDIVIDUALITY, {TO::SELF, ASK::BUFF_ACTIVE_INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_PT_BUFF_INDIVIDUALITY, {TO::PT, ASK::BUFF_ACTIVE_INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_OPPONENT_BUFF_INDIVIDUALITY, {TO::OPPONENT, ASK::BUFF_ACTIVE_INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_PT_ALL_BUFF_INDIVIDUALITY, {TO::PT_ALL, ASK::BUFF_ACTIVE_INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_OPPONENT_ALL_BUFF_INDIVIDUALITY, {TO::OPPONENT_ALL, ASK::BUFF_ACTIVE_INDIVIDUALITY, IS::EXIST}},
        // Whoever wants its opposite says so in the row: this is the same test as the next one.
        {COND::CHECK_SELF_NOT_BUFF_INDIVIDUALITY, {TO::SELF, ASK::BUFF_INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_SELF_BUFF_ACTIVE_AND_PASSIVE_INDIVIDUALITY, {TO::SELF, ASK::BUFF_INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_PT_BUFF_ACTIVE_AND_PASSIVE_INDIVIDUALITY, {TO::PT, ASK::BUFF_INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_OPPONENT_BUFF_ACTIVE_AND_PASSIVE_INDIVIDUALITY,
         {TO::OPPONENT, ASK::BUFF_INDIVIDUALITY, IS::EXIST}},
        {COND::CHECK_SELF_BUFFCOUNT_INDIVIDUALITY,
         Check(TO::SELF, ASK::COUNT_BUFFCOUNT_INDIVIDUALITY, IS::EQUAL).setParams(true)},
        {COND::CHECK_PT_BUFFCOUNT_INDIVIDUALITY,
         Check(TO::PT, ASK::COUNT_BUFFCOUNT_INDIVIDUALITY, IS::EQUAL).setParams(true)},

        // ---- gauges
        {COND::CHECK_SELF_NPTURN, {TO::SELF, ASK::TDTURN, IS::EXIST}},
        {COND::CHECK_PT_LOWER_TDTURN,
         Check(TO::PT, ASK::TDTURN, IS::EQUAL).setRefine(ConditionsInformation::REFINE::LOWER)},
        {COND::CHECK_OPPONENT_HEIGHT_NPGAUGE, {TO::OPPONENT, ASK::NPGAUGE, IS::HIGHER}},
        {COND::STAR_HIGHER, {TO::OPPONENT_ALL, ASK::COUNT_STAR, IS::HIGHER}},
        {COND::STAR_LOWER, {TO::OPPONENT_ALL, ASK::COUNT_STAR, IS::LOWER}},

        // ---- raids, members, possessions
        {COND::RAID_HP_HIGHER, {TO::SELF, ASK::RAID_HP, IS::HIGHER}},
        {COND::RAID_HP_LOWER, {TO::SELF, ASK::RAID_HP, IS::LOWER}},
        {COND::RAID_COUNT_HIGHER, {TO::SELF, ASK::RAID_COUNT, IS::HIGHER}},
        {COND::RAID_COUNT_LOWER, {TO::SELF, ASK::RAID_COUNT, IS::LOWER}},
        {COND::RAID_COUNT_VALUE_HIGHER, {TO::SELF, ASK::RAID_COUNT_VALUE, IS::HIGHER}},
        {COND::RAID_COUNT_VALUE_LOWER, {TO::SELF, ASK::RAID_COUNT_VALUE, IS::LOWER}},
        {COND::CHECK_SPACE, {TO::SELF, ASK::SPACE, IS::HIGHER}},
        {COND::COUNT_ALIVE_PT, {TO::PT_FIELD, ASK::COUNT_ALIVE, IS::EQUAL}},
        {COND::COUNT_ALIVE_OPPONENT, {TO::OPPONENT_FIELD, ASK::COUNT_ALIVE, IS::EQUAL}},
        {COND::COUNT_ALIVE_PT_ALL, {TO::PT_FIELD, ASK::COUNT_REST, IS::EQUAL}},
        {COND::COUNT_ALIVE_OPPONENT_ALL, {TO::OPPONENT_FIELD, ASK::COUNT_REST, IS::EQUAL}},
        {COND::COUNT_PT_REST_HIGHER, {TO::PT_FIELD, ASK::COUNT_REST, IS::HIGHER}},
        {COND::COUNT_PT_REST_LOWER, {TO::PT_FIELD, ASK::COUNT_REST, IS::LOWER}},
        {COND::COUNT_OPPONENT_REST_HIGHER, {TO::OPPONENT_FIELD, ASK::COUNT_REST, IS::HIGHER}},
        {COND::COUNT_OPPONENT_REST_LOWER, {TO::OPPONENT_FIELD, ASK::COUNT_REST, IS::LOWER}},
        {COND::COUNT_ITEM_HIGHER, Check(TO::FIELD, ASK::COUNT_ITEM, IS::HIGHER).setParams(true)},
        {COND::COUNT_ITEM_LOWER, Check(TO::FIELD, ASK::COUNT_ITEM, IS::LOWER).setParams(true)},
        {COND::COUNT_ENEMY_COMMAND_SPELL_HIGHER, {TO::FIELD, ASK::ENEMY_MASTER_COMMAND_SPELL_COUNT, IS::HIGHER}},
        {COND::CHECK_TARGET_POSITION, {TO::OPPONENT, ASK::TARGET_POSITION, IS::EXIST}},
        {COND::PT_FRONT_DEAD_EQUAL, Check(TO::PT_FRONT, ASK::DEAD, IS::EQUAL).setRevival(true)},
        {COND::PT_CENTER_DEAD_EQUAL, Check(TO::PT_CENTER, ASK::DEAD, IS::EQUAL).setRevival(true)},
        {COND::PT_BACK_DEAD_EQUAL, Check(TO::PT_BACK, ASK::DEAD, IS::EQUAL).setRevival(true)},
    };
    // Three groups of five conditions, one group for each comparison. Only the first condition of
    // a group is named; the other four follow from its number.
    for (auto [first, check] : {std::pair(COND::COUNT_HIGHER_BUFF_INDIVIDUALITY_SUM_PT, IS::HIGHER),
                                std::pair(COND::COUNT_LOWER_BUFF_INDIVIDUALITY_SUM_PT, IS::LOWER),
                                std::pair(COND::COUNT_EQUAL_BUFF_INDIVIDUALITY_SUM_PT, IS::EQUAL)})
        enterRow<BuffIndividualitySumCheckInfo>(table, first, check,
                                                {TO::PT, TO::PT_ALL, TO::OPPONENT, TO::OPPONENT_ALL, TO::SELF});
    // The same pattern for the totals, but the fifth target is ALL_FIELD where the groups above
    // have SELF. Together the two loops enter 30 conditions.
    for (auto [first, check] : {std::pair(COND::TOTAL_COUNT_HIGHER_INDIVIDUALITY_PT, IS::HIGHER),
                                std::pair(COND::TOTAL_COUNT_LOWER_INDIVIDUALITY_PT, IS::LOWER),
                                std::pair(COND::TOTAL_COUNT_EQUAL_INDIVIDUALITY_PT, IS::EQUAL)})
        enterRow<TotalCountIndividualityCheckInfo>(table, first, check,
                                                   {TO::PT, TO::PT_ALL, TO::OPPONENT, TO::OPPONENT_ALL, TO::ALL_FIELD});
    return table;
}
}
// Gives the recipe for a condition number from an AI row. The recipe is shared by all callers and
// const; whoever asks doesn't own it and must not delete it.
auto ConditionsInformation::getCheckFunction(int32_t condition) -> const CheckInfo* {
    // Built once, at the first call, and not changed afterwards. The entries of the map therefore
    // stay where they are, and a pointer handed out remains valid until the program ends.
    static const Table FuncList = makeTable();
    auto found = FuncList.find(COND(condition));
    // An unknown number gives null, which the caller has to tell apart from COND::NONE: that one
    // has a recipe, and it always holds.
    return found == FuncList.end() ? nullptr : &found->second;
}
}
