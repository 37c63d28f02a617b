#include "game/masterdata/tables/servant/servant_class.h"
#include "engine/core/log.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(ServantClassEntity, id, attri, name, attackRate, imageId, iconImageId, priority, groupType, frameId, relationId,
        supportGroup, autoSelSupportType)
TABLE(ServantClassMaster)
REFLECT(ServantCardEntity, svtId, cardId, motion, normalDamage, singleDamage, trinityDamage, unisonDamage, grandDamage,
        attackType, attackIndividuality)
TABLE(ServantCardMaster)

bool ServantClassMaster::preProcess() {
    engine::notBuilt("AtlasManager.SetClassTable");
    return true;
}
float ServantClassMaster::getClassAtk(int32_t classId) {
    return DataManager::getMasterData<ServantClassMaster>().getEntityFromId(classId)->getAttackRate();
}
int32_t ServantClassMaster::getRelationId(int32_t classId) const { return getEntityFromId(classId)->relationId; }
int32_t ServantClassMaster::getSupportGroupType(int32_t classId) const {
    auto row = getEntityFromId(classId);
    return row ? row->supportGroup : int32_t(ServantClassEntity::SupportGroupType::NOT_SUPPORT);
}
}
