/*
 * Declares a row with two separate pairs of offsets, one of them for Myroom, keyed by id, and its
 * table.
 */
#pragma once
// Where the pictures of the player's outfits stand.
#include "game/masterdata/master_table.h"

namespace game {
struct EquipImageEntity : DataEntityBase {
    int32_t id = 0, offsetX = 0, offsetY = 0, offsetXMyroom = 0, offsetYMyroom = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(EquipImageEntity)
};

class EquipImageMaster : public MasterTable<EquipImageEntity> {};
}
