#include "game/common/kinds/svt_class_attri.h"
#include "engine/core/log.h"

namespace game {
float SvtClassAttri::getMagnification(int32_t, int32_t) {
    engine::notBuilt("ClassRelationMaster.getRate");
    return 1;
}
float SvtAttri::getMagnification(int32_t, int32_t) {
    engine::notBuilt("AttriRelationMaster.getRate");
    return 1;
}
}
