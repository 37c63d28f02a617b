#pragma once
// How an event's bonus lists show a function.
#include "game/masterdata/master_table.h"

namespace game {
struct FunctionGroupEntity : DataEntityBase {
    int32_t funcId = 0, eventId = 0;
    int32_t baseFuncId = 0; // the function whose group stands for this one in the same event; 0 for none
    std::string name, nameTotal;
    int32_t iconId = 0, priority = 0;
    bool isDispValue = false;

    Key getPrimarykey() const override { return key(funcId, eventId); }
    REFLECTED(FunctionGroupEntity)
};

class FunctionGroupMaster : public MasterTable<FunctionGroupEntity> {};
}
