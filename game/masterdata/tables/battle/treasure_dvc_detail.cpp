/*
 * Looks a description up by its id and replaces the common tags each time it is asked for, so the
 * row keeps its raw text and the place for the level stays open for the caller to fill.
 */
#include "game/masterdata/tables/battle/treasure_dvc_detail.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"

namespace game {
REFLECT(TreasureDvcDetailEntity, id, detail, detailShort, createdAt, updatedAt)
TABLE(TreasureDvcDetailMaster, "mstTreasureDeviceDetail")

std::string TreasureDvcDetailEntity::getDetail() const { return LocalizationManager::ReplaceCommonTag(detail); }

std::string TreasureDvcDetailEntity::getDetailShort() const {
    return LocalizationManager::ReplaceCommonTag(detailShort);
}

std::string TreasureDvcDetailMaster::getDetail(int32_t id) {
    // The row's getter is used rather than its field, since the field still holds the raw tags.
    auto row = table<TreasureDvcDetailMaster>().getEntityFromId(id);
    return row ? row->getDetail() : LocalizationManager::GetUnknownName();
}

std::string TreasureDvcDetailMaster::getDetailShort(int32_t id) {
    auto row = table<TreasureDvcDetailMaster>().getEntityFromId(id);
    return row ? row->getDetailShort() : LocalizationManager::GetUnknownName();
}
}
