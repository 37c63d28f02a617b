/*
 * Answers questions about a class from its row, and passes the class frames on to the atlases once
 * the rows are there.
 */
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(ServantClassEntity, id, attri, name, attackRate, imageId, iconImageId, priority, groupType, frameId, relationId,
        supportGroup, autoSelSupportType)
TABLE(ServantClassMaster, "mstClass")
REFLECT(ServantCardEntity, svtId, cardId, motion, normalDamage, singleDamage, trinityDamage, unisonDamage, grandDamage,
        attackType, attackIndividuality)
TABLE(ServantCardMaster, "mstSvtCard")

bool ServantClassMaster::preProcess() {
    // Reduces the table to pairs of class id and frame id, so the atlases can look up a frame
    // without this table.
    Dict<int32_t, int32_t> frames;
    for (auto& row : rows()) frames.set(row.id, row.frameId);
    AtlasManager::SetClassTable(std::move(frames));
    return true;
}
float ServantClassMaster::getClassAtk(int32_t classId) {
    return table<ServantClassMaster>().getEntityFromId(classId)->getAttackRate();
}
int32_t ServantClassMaster::getRelationId(int32_t classId) const { return getEntityFromId(classId)->relationId; }
int32_t ServantClassMaster::getSupportGroupType(int32_t classId) const {
    auto row = getEntityFromId(classId);
    // A class without a row is allowed here and gives 999, which no support tab uses.
    return row ? row->supportGroup : int32_t(ServantClassEntity::SupportGroupType::NOT_SUPPORT);
}
}
