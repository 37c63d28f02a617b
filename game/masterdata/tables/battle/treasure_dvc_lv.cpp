/*
 * Picks one of five value columns by the charge and reads it either as fresh DataVals or as plain
 * numbers. Both readings get their index from column(), which keeps it within 0 to 4. The
 * descriptions come from the detail table and have the level put in here.
 */
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc_detail.h"

namespace game {
REFLECT(TreasureDvcLvEntity, treaureDeviceId, lv, gaugeCount, funcId, svals, svals2, svals3, svals4, svals5, detailId,
        tdPoint, tdPointDef, qp, tdPointQ, tdPointA, tdPointB, tdPointEx, createdAt, updatedAt)
TABLE(TreasureDvcLvMaster, "mstTreasureDeviceLv")

size_t TreasureDvcLvEntity::column(int32_t gaugePercent) { return size_t(std::clamp(gaugePercent / 100, 1, 5) - 1); }

const List<std::string>& TreasureDvcLvEntity::texts(size_t column) const {
    const List<std::string>* columns[] = {&svals, &svals2, &svals3, &svals4, &svals5};
    return *columns[column];
}

// A charge of 299 gives 299 / 100 = 2, less 1 is column 1, so svals2 is read. Each column has its
// own parsed_ entry, so the same index must pick both.
List<Ref<DataVals>> TreasureDvcLvEntity::getDataValsList(int32_t gaugePercent) const {
    auto chosen = column(gaugePercent);
    return parsed_[chosen].makeDataVals(texts(chosen));
}

List<List<int32_t>> TreasureDvcLvEntity::getValues(int32_t gaugePercent) const {
    return plainNumbers(texts(column(gaugePercent)));
}

static std::string withLevel(const std::string& detail, int32_t lv) {
    // Below level 1 an empty text fills the place, so that no bare {0} is left.
    return formatText(detail, lv < 1 ? std::string() : LocalizationManager::GetLevelInfo(lv));
}

std::string TreasureDvcLvEntity::getDetail(int32_t lv) const {
    return withLevel(TreasureDvcDetailMaster::getDetail(detailId), lv);
}

std::string TreasureDvcLvEntity::getDetalShort(int32_t lv) const {
    return withLevel(TreasureDvcDetailMaster::getDetailShort(detailId), lv);
}
}
