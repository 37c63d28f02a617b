/*
 * Maps an id to a text; the table class adds nothing to the lookups it inherits from MasterTable.
 */
#pragma once
// Why something is still locked.
#include "game/masterdata/master_table.h"

namespace game {
struct ClosedMessageEntity : DataEntityBase {
    int32_t id = 0;
    std::string message;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(ClosedMessageEntity)
};

class ClosedMessageMaster : public MasterTable<ClosedMessageEntity> {};
}
