/*
 * Ties the category rows to mstFuncCategory and selects those of one group.
 */
#include "game/masterdata/tables/battle/function_category.h"

namespace game {
REFLECT(FunctionCategoryEntity, id, groupType, name, dispNo)
TABLE(FunctionCategoryMaster, "mstFuncCategory")

List<Ref<FunctionCategoryEntity>>
FunctionCategoryMaster::GetEntitiesByGroupType(FunctionCategoryEntity::GroupType groupType) const {
    List<Ref<FunctionCategoryEntity>> found;
    found.own();
    // Matches stay in the table's order; dispNo is not used to sort them here.
    for (auto& row : rows())
        if (row.GetGroupType() == groupType) found.add(&row);
    return found;
}
}
