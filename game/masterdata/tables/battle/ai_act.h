#pragma once
// What an enemy or the battlefield does when one of its rows is chosen.
#include "game/masterdata/master_table.h"

namespace game {
struct AiActEntity : DataEntityBase {
    int32_t id = 0;
    int32_t type = 0;   // an AiAct::TYPE
    int32_t target = 0; // an AiAct::TARGET
    List<int32_t> targetIndividuality;
    List<int32_t> skillVals; // skill and level
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    bool isThinkEnd() const; // false: the row only changes the group
    REFLECTED(AiActEntity)
};

class AiActMaster : public MasterTable<AiActEntity> {};
}
