/*
 * Ties the function rows to mstFunc and collects the rows for a set of ids in one pass over the
 * table.
 */
#include "game/masterdata/tables/battle/function.h"

namespace game {
REFLECT(FunctionEntity, id, cond, funcType, targetType, vals, tvals, effectList, popupText, popupIconId, popupTextColor,
        applyTarget, categoryId, questTvals)
TABLE(FunctionMaster, "mstFunc")

List<Ref<FunctionEntity>> FunctionMaster::GetFunctionEntitiesByIds(const List<int32_t>& ids) const {
    // A set drops repeated ids and keeps the pass from searching the list for each row.
    std::unordered_set<int32_t> wanted(ids.begin(), ids.end());
    List<Ref<FunctionEntity>> found;
    found.own();
    for (auto& row : rows())
        if (wanted.contains(row.id)) found.add(&row);
    return found;
}
}
