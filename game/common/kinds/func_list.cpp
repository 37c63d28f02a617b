/*
 * Picks out the functions that deal damage and reads single numbers from the value lists.
 */
#include "game/common/kinds/func_list.h"

namespace game {
bool FuncList::isDamage(TYPE type) {
    return isOneOf(type, {TYPE::DAMAGE, TYPE::DAMAGE_NP, TYPE::DAMAGE_NP_PIERCE, TYPE::DAMAGE_NP_INDIVIDUAL,
                          TYPE::DAMAGE_NP_STATE_INDIVIDUAL, TYPE::DAMAGE_NP_HPRATIO_HIGH, TYPE::DAMAGE_NP_HPRATIO_LOW,
                          TYPE::DAMAGE_NP_COUNTER, TYPE::DAMAGE_NP_STATE_INDIVIDUAL_FIX, TYPE::DAMAGE_NP_SAFE,
                          TYPE::DAMAGE_VALUE, TYPE::DAMAGE_NP_RARE, TYPE::DAMAGE_NP_AND_CHECK_INDIVIDUALITY,
                          TYPE::DAMAGE_NP_INDIVIDUAL_SUM, TYPE::DAMAGE_VALUE_SAFE});
}
int32_t FuncList::getValueFronIndex(const Values& values, int32_t index) {
    return values && index >= 0 && size_t(index) < values.size() ? values[size_t(index)] : 0;
}
// States keep the value at index 3: {1000, 3, 1, 20} gives 20. With fewer than four numbers they
// are read like the others, at index 1, so {1000, 3} gives 3.
int32_t FuncList::getValue(TYPE type, const Values& values) {
    return getValueFronIndex(values, isAddState(type) && values && values.size() >= 4 ? 3 : 1);
}
}
