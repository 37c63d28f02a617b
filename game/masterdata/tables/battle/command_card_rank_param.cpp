/*
 * Maps a card's parameter to its rank by walking the rows as adjoining bands, and lists the rows
 * from a given rank on.
 */
#include "game/masterdata/tables/battle/command_card_rank_param.h"

namespace game {
REFLECT(CommandCardRankParamEntity, id, rank, rankMaxParam, useItemNum, useQp, createdAt, updatedAt)
TABLE(CommandCardRankParamMaster, "mstCommandCardRankParam")

Ref<CommandCardRankParamEntity> CommandCardRankParamMaster::GetRankParamEntity(int32_t param) const {
    int32_t lowest = 0;
    for (auto& row : rows()) {
        if (param >= lowest && (param <= row.rankMaxParam || row.rankMaxParam == -1)) return &row;
        // The next band starts just past this one, so an end of 99 makes it start at 100. This
        // needs rows in rising order with the open band last, because its -1 would set the start
        // back to 0.
        lowest = row.rankMaxParam + 1;
    }
    return {};
}

int32_t CommandCardRankParamMaster::GetParamRank(int32_t param) const {
    auto row = GetRankParamEntity(param);
    return row ? row->rank : 0;
}

List<Ref<CommandCardRankParamEntity>> CommandCardRankParamMaster::GetBeyondEntities(int32_t rank) const {
    List<Ref<CommandCardRankParamEntity>> found;
    found.own();
    for (auto& row : rows())
        if (row.rank >= rank) found.add(&row);
    return found;
}
}
