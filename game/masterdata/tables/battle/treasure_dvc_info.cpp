/*
 * Compares device records by id and level alone, and takes a device's name from its master row
 * rather than from the record's own `name`.
 */
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"

namespace game {
bool TreasureDvcInfo::Equals(const Ref<TreasureDvcInfo>& other) const {
    return other ? id == other->id && lv == other->lv : id == 0;
}

std::string TreasureDvcInfo::GetName() const {
    // No device gives an empty text; the placeholder is kept for an id that has no row.
    if (id < 1) return {};
    auto row = table<TreasureDvcMaster>().getEntityFromId(id);
    return row ? LocalizationManager::Format("NP_NAME", row->name) : LocalizationManager::GetUnknownName();
}
}
