/*
 * Reads skill descriptions, long or short, and replaces their common tags on each call, so the row
 * itself keeps the raw text.
 */
#include "game/masterdata/tables/battle/skill_detail.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"

namespace game {
REFLECT(SkillDetailEntity, id, detail, detailShort, createdAt, updatedAt)
TABLE(SkillDetailMaster, "mstSkillDetail")

std::string SkillDetailEntity::getDetail() const { return LocalizationManager::ReplaceCommonTag(detail); }
std::string SkillDetailEntity::getDetailShort() const { return LocalizationManager::ReplaceCommonTag(detailShort); }

std::string SkillDetailMaster::getDetail(int32_t id, bool isShort) {
    auto row = table<SkillDetailMaster>().getEntityFromId(id);
    // A missing row gives the placeholder name, so a level with an unknown skillDetailId still
    // shows some text.
    if (!row) return LocalizationManager::GetUnknownName();
    return isShort ? row->getDetailShort() : row->getDetail();
}
}
