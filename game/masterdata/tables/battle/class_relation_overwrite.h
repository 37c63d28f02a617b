#pragma once
// Class relations that a buff puts in force for its owner's attacks or defence.
#include "game/masterdata/master_table.h"

namespace game {
struct ClassRelationOverwriteEntity : DataEntityBase {
    enum class TYPE : int32_t {
        OVERWRITE_FORCE,            // the row's rate holds
        OVERWRITE_MORE_THAN_TARGET, // the lower of both
        OVERWRITE_LESS_THAN_TARGET  // the higher of both
    };
    int32_t id = 0;
    int32_t atkSide = 0;                // 1: the buff's owner attacks, 0: it defends
    int32_t atkClass = 0, defClass = 0; // 0: any
    int32_t damageRate = 0;             // in thousandths
    int32_t type = 0;

    Key getPrimarykey() const override { return key(id, atkSide, atkClass, defClass); }
    float getRate() const { return float(damageRate) / 1000.0f; }
    std::string getFieldsLogString() const;
    REFLECTED(ClassRelationOverwriteEntity)
};

class ClassRelationOverwriteMaster : public MasterTable<ClassRelationOverwriteEntity> {
public:
    // The row that fits the two classes best: both named, then the attacker's, then the defender's, then neither.
    bool getEntity(Ref<ClassRelationOverwriteEntity>& row, int32_t relationId, bool isAtkSide, int32_t atkClass,
                   int32_t defClass) const;
};
}
