/*
 * Declares a row of a number and a name, keyed by the number alone, and its table.
 */
#pragma once
// Commanders on the enemies' side.
#include "game/masterdata/master_table.h"

namespace game {
struct EnemyMstEntity : DataEntityBase {
    int32_t id = 0;
    std::string name;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(EnemyMstEntity)
};

class EnemyMstMaster : public MasterTable<EnemyMstEntity> {};
}
