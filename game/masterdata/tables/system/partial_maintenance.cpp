/*
 * Compares the maintenance rows with the server's time; the entity judges one row, and the master
 * asks its rows until one matches.
 */
#include "game/masterdata/tables/system/partial_maintenance.h"
#include "game/common/signed_in.h"

namespace game {
REFLECT(PartialMaintenanceEntity, type, message, startedAt, endedAt, createdAt, updatedAt)
TABLE(PartialMaintenanceMaster, "mstPartialMaintenance")

bool PartialMaintenanceEntity::isMaintenanceNow(PartialMaintenanceType kind) const {
    auto now = serverTime();
    return isPartialMaintenanceType(kind) && startedAt <= now && now <= endedAt;
}

bool PartialMaintenanceMaster::isMaintenanceNow(Type kind) const {
    for (auto& row : rows())
        if (row.isMaintenanceNow(kind)) return true;
    return false;
}

bool PartialMaintenanceMaster::isChaliceMaintenaceEnd() const {
    // Without a row for the chalice this stays true: a maintenance that was never announced counts
    // as over.
    bool isOver = true;
    for (auto& row : rows())
        if (row.isPartialMaintenanceType(Type::CHALICE)) isOver = serverTime() >= row.endedAt;
    return isOver;
}
}
