/*
 * Answers for single features whether they are under maintenance. The type alone is a row's key,
 * so a feature has one period at a time. The named checks only pass their kind on to the general
 * one.
 */
#pragma once
// Features that are under maintenance while the rest of the game stays open.
#include "game/masterdata/master_table.h"

namespace game {
struct PartialMaintenanceEntity : DataEntityBase {
    enum class PartialMaintenanceType : int32_t { STONE_GACHA = 1, CHALICE = 2 };
    int32_t type = 0;
    std::string message;
    int64_t startedAt = 0, endedAt = 0; // both ends belong to it
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(type); }
    // Compares plain numbers, so a type that the enum lacks matches no kind.
    bool isPartialMaintenanceType(PartialMaintenanceType kind) const { return type == int32_t(kind); }
    bool isMaintenanceNow(PartialMaintenanceType kind) const;
    REFLECTED(PartialMaintenanceEntity)
};

class PartialMaintenanceMaster : public MasterTable<PartialMaintenanceEntity> {
public:
    using Type = PartialMaintenanceEntity::PartialMaintenanceType;
    bool isMaintenanceNow(Type kind) const;
    bool isStoneGachaMaintenanceNow() const { return isMaintenanceNow(Type::STONE_GACHA); }
    bool isChaliceMaintenanceNow() const { return isMaintenanceNow(Type::CHALICE); }
    // Not the opposite of isChaliceMaintenanceNow: before the start of a planned maintenance both
    // are false.
    bool isChaliceMaintenaceEnd() const;
};
}
