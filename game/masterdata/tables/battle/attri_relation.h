#pragma once
// How much damage a servant's attribute does to another.
#include "game/masterdata/master_table.h"

namespace game {
struct AttriRelationEntity : DataEntityBase {
    int32_t atkAttri = 0, defAttri = 0;
    int32_t attackRate = 0; // in thousandths

    Key getPrimarykey() const override { return key(atkAttri, defAttri); }
    float getRate() const { return float(attackRate) / 1000.0f; }
    REFLECTED(AttriRelationEntity)
};

class AttriRelationMaster : public MasterTable<AttriRelationEntity> {
public:
    static float getRate(int32_t atkAttri, int32_t defAttri); // 1 without a row
};
}
