#pragma once
// Sub-equipment: only replies bring it, the master data has none.
#include "game/masterdata/master_table.h"

namespace game {
struct SubEquipEntity : DataEntityBase {
    int32_t id = 0;
    std::string name, detail;
    int32_t abilityId = 0, abilityLv = 0, condLv = 0, imageId = 0;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(SubEquipEntity)
};

class SubEquipMaster : public PlayerTable<SubEquipEntity> {};
}
