/*
 * Registers the class relation table and looks up damage rates by attacker and defender; without a
 * row the damage stays as it is.
 */
#include "game/masterdata/tables/battle/class_relation.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(ClassRelationEntity, atkClass, defClass, attackRate, advIconId, disadvIconId)
TABLE(ClassRelationMaster, "mstClassRelation")

float ClassRelationMaster::getRate(int32_t atkClass, int32_t defClass) {
    auto row = table<ClassRelationMaster>().getEntityFromId(atkClass, defClass);
    return row ? row->getRate() : 1.0f;
}
}
