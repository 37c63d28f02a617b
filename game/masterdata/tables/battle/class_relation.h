#pragma once
// How much damage a class does to another. Classes are given by their relation ids, which several classes can share.
#include "game/masterdata/master_table.h"

namespace game {
struct ClassRelationEntity : DataEntityBase {
    int32_t atkClass = 0, defClass = 0;
    int32_t attackRate = 0; // in thousandths
    int32_t advIconId = 0, disadvIconId = 0;

    Key getPrimarykey() const override { return key(atkClass, defClass); }
    float getRate() const { return float(attackRate) / 1000.0f; }
    REFLECTED(ClassRelationEntity)
};

class ClassRelationMaster : public MasterTable<ClassRelationEntity> {
public:
    static float getRate(int32_t atkClass, int32_t defClass); // 1 without a row
};
}
