/*
 * Declares a category row, which stores its group as a plain number and hands it out as an enum,
 * and the table that selects rows by that group.
 */
#pragma once
// The kinds of effect by which servant equipment is filtered.
#include "game/masterdata/master_table.h"

namespace game {
struct FunctionCategoryEntity : DataEntityBase {
    // The order is part of the data's meaning, since groupType is cast straight to it: 1 is
    // ATTACK, 4 is OTHER.
    enum class GroupType : int32_t { NONE, ATTACK, DEFENCE, STATUS_EFFECT, OTHER };
    int32_t id = 0, groupType = 0;
    std::string name;
    int32_t dispNo = 0;

    Key getPrimarykey() const override { return key(id); }
    GroupType GetGroupType() const { return GroupType(groupType); }
    REFLECTED(FunctionCategoryEntity)
};

class FunctionCategoryMaster : public MasterTable<FunctionCategoryEntity> {
public:
    List<Ref<FunctionCategoryEntity>> GetEntitiesByGroupType(FunctionCategoryEntity::GroupType groupType) const;
};
}
