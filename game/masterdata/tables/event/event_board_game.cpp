/*
 * Registers the board tables and answers by event alone, which takes a pass over the rows because
 * their keys hold more than the event.
 */
#include "game/masterdata/tables/event/event_board_game.h"
#include "game/masterdata/select_rows.h"

namespace game {
REFLECT(EventBoardGameCellEntity, eventId, cellId, name, cellType, cellValue, script)
TABLE(EventBoardGameCellMaster, "mstEventBoardGameCell")
REFLECT(EventBoardGameTokenEntity, eventId, tokenId, name, svtId, condQuestId, condQuestPhase, imageId, beforeImageId,
        flag)
TABLE(EventBoardGameTokenMaster, "mstEventBoardGameToken")
REFLECT(EventBoardGameTokenRewardEntity, eventId, questId, questPhase, useTokenIds, giftId)
TABLE(EventBoardGameTokenRewardMaster, "mstEventBoardGameTokenReward")

int32_t EventBoardGameCellMaster::GetBoardSquareCount(int32_t eventId) const {
    // Counts rows instead of reading the highest cellId, so gaps in the numbering add no squares;
    // an event without cells gives 0.
    return int32_t(selectRows(*this, [&](auto& row) { return row.eventId == eventId; }).size());
}
std::vector<Ref<EventBoardGameTokenEntity>> EventBoardGameTokenMaster::GetEntities(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}
}
