#pragma once
// The ranks of a strengthened command card, and what the next step costs. The rows, in the table's order, divide the
// card's parameter into bands: each reaches from the end of the one before to its own rankMaxParam.
#include "game/masterdata/master_table.h"

namespace game {
struct CommandCardRankParamEntity : DataEntityBase {
    int32_t id = 0, rank = 0;
    int32_t rankMaxParam = 0; // -1: no upper end
    int32_t useItemNum = 0, useQp = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id, rank); }
    REFLECTED(CommandCardRankParamEntity)
};

class CommandCardRankParamMaster : public MasterTable<CommandCardRankParamEntity> {
public:
    Ref<CommandCardRankParamEntity> GetRankParamEntity(int32_t param) const;
    int32_t GetParamRank(int32_t param) const; // 0 when no band holds it
    List<Ref<CommandCardRankParamEntity>> GetBeyondEntities(int32_t rank) const;
};
}
