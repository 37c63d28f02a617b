#include "game/common/kinds/svt_class_attri.h"
#include "engine/core/log.h"
#include "game/masterdata/tables/battle/attri_relation.h"
#include "game/masterdata/tables/battle/class_relation.h"

namespace game {
float SvtClassAttri::getMagnification(int32_t attacker, int32_t defender) {
    engine::notBuilt("ServantClassMaster.getRelationId");
    return ClassRelationMaster::getRate(attacker, defender);
}
float SvtAttri::getMagnification(int32_t attacker, int32_t defender) {
    return AttriRelationMaster::getRate(attacker, defender);
}
}
