#pragma once
// One effect that a skill, treasure device, command spell, command code or AI action applies: its kind, whom it aims
// at and what it needs. Its numbers stand in a value string (data_vals.h) beside each use, because they grow with the
// level.
#include "game/masterdata/stored_table.h"

namespace game {
struct FunctionEntity : DataEntityBase {
    int32_t id = 0, cond = 0;
    int32_t funcType = 0;   // a FuncList::TYPE
    int32_t targetType = 0; // a Target::TYPE
    List<int32_t> vals;     // what the kind works with: buffs to add, traits of the buffs to remove
    List<int32_t> tvals;    // traits that a target must have
    List<int32_t> effectList;
    std::string popupText;
    int32_t popupIconId = 0, popupTextColor = 0;
    int32_t applyTarget = 0; // 1 the player's side, 2 the enemies', 3 both
    int32_t categoryId = 0;
    List<int32_t> questTvals; // traits that the quest must have

    Key getPrimarykey() const override { return key(id); }
    bool isTargetPlayer() const { return applyTarget == 1 || applyTarget == 3; }
    bool isTargetEnemy() const { return applyTarget == 2 || applyTarget == 3; }
    const List<int32_t>& getValues() const { return vals; } // absent in a function built in code
    const List<int32_t>& getTargetValues() const { return tvals; }
    List<int32_t> getEffectList() const { return orEmpty(effectList); }
    List<int32_t> getQuestTargetValues() const { return orEmpty(questTvals); }
    REFLECTED(FunctionEntity)
};

class FunctionMaster : public StoredTable<FunctionEntity> {
public:
    FunctionMaster() : StoredTable("id") {}
    // The rows of the given ids, each once, in the table's order.
    List<Ref<FunctionEntity>> GetFunctionEntitiesByIds(const List<int32_t>& ids) const;
};
}
