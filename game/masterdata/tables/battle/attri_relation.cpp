/*
 * Registers the attribute table and answers rate lookups keyed by attacker first and defender
 * second, so each direction needs its own row.
 */
#include "game/masterdata/tables/battle/attri_relation.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(AttriRelationEntity, atkAttri, defAttri, attackRate)
TABLE(AttriRelationMaster, "mstAttriRelation")

float AttriRelationMaster::getRate(int32_t atkAttri, int32_t defAttri) {
    auto row = table<AttriRelationMaster>().getEntityFromId(atkAttri, defAttri);
    return row ? row->getRate() : 1.0f;
}
}
