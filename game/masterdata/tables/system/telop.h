/*
 * Declares a caption row keyed by its id, and the player table that holds such rows.
 */
#pragma once
// Captions that only replies bring.
#include "game/masterdata/master_table.h"

namespace game {
struct TelopEntity : DataEntityBase {
    int32_t id = 0;
    std::string message;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(TelopEntity)
};

class TelopMaster : public PlayerTable<TelopEntity> {};
}
