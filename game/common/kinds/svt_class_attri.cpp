/*
 * Looks up how strongly one fighter's class or attribute acts on another's.
 */
#include "game/common/kinds/svt_class_attri.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/attri_relation.h"
#include "game/masterdata/tables/battle/class_relation.h"
#include "game/masterdata/tables/servant/servant_class.h"

namespace game {
float SvtClassAttri::getMagnification(int32_t attacker, int32_t defender) {
    auto& classes = table<ServantClassMaster>();
    // The rates go by relation id, so both class ids are translated first; attributes are passed
    // on as they are. The attacker stays first in both.
    return ClassRelationMaster::getRate(classes.getRelationId(attacker), classes.getRelationId(defender));
}
float SvtAttri::getMagnification(int32_t attacker, int32_t defender) {
    return AttriRelationMaster::getRate(attacker, defender);
}
}
