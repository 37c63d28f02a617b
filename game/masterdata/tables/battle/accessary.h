#pragma once
// Accessories: only replies bring them, the master data has none.
#include "game/masterdata/master_table.h"

namespace game {
struct AccessaryEntity : DataEntityBase {
    int32_t id = 0, rariry = 0;
    std::string name, detail;
    int32_t adjustAtk = 0, adjustHp = 0, abilityId = 0, skillId = 0, condLv = 0, condSvtId = 0, sellCoin = 0;
    int32_t imageId = 0;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(AccessaryEntity)
};

class AccessaryMaster : public PlayerTable<AccessaryEntity> {};
}
