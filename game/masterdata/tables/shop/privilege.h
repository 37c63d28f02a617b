#pragma once
// Advantages that last for a time from when the player got them.
#include "game/masterdata/master_table.h"

namespace game {
struct PrivilegeEntity : DataEntityBase {
    int32_t id = 0, defaultNum = 0;
    int32_t validTime = 0; // seconds
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(PrivilegeEntity)
};
class PrivilegeMaster : public MasterTable<PrivilegeEntity> {};
}
