/*
 * Describes the rows of a board game and how they are found. Each key begins with the event, so
 * cells and tokens are numbered within their event, and number 1 may stand in several. Rewards are
 * keyed by a phase of a quest instead of by a token.
 */
#pragma once
// Events with a board: its cells, and the tokens that join the player and bring rewards.
#include "game/masterdata/master_table.h"

namespace game {
enum class EventBoardGameCellType : int32_t { FORCE_STOP = 1, MOVE, QUEST };

struct EventBoardGameCellEntity : DataEntityBase {
    int32_t eventId = 0, cellId = 0;
    std::string name;
    int32_t cellType = 0, cellValue = 0;
    Value script;
    Key getPrimarykey() const override { return key(eventId, cellId); }
    // The cast checks nothing: a cellType outside 1 to 3 gives a value that equals none of the
    // names, so a switch over it has to cope with that.
    EventBoardGameCellType GetCellType() const { return EventBoardGameCellType(cellType); }
    REFLECTED(EventBoardGameCellEntity)
};
class EventBoardGameCellMaster : public MasterTable<EventBoardGameCellEntity> {
public:
    Ref<EventBoardGameCellEntity> GetEntityFromEventIdAndCellId(int32_t eventId, int32_t cellId) const {
        return getEntityFromId(eventId, cellId);
    }
    int32_t GetBoardSquareCount(int32_t eventId) const;
};

struct EventBoardGameTokenEntity : DataEntityBase {
    // One bit for each game, so that a single flag can name several: 5 is FIRST_GAME and
    // THIRD_GAME together.
    enum class EventBoardGameTokenFlag : int32_t {
        FIRST_GAME = 1,
        SECOND_GAME = 2,
        THIRD_GAME = 4,
        FOURTH_GAME = 8,
        FIFTH_GAME = 16,
        SIXTH_GAME = 32
    };
    int32_t eventId = 0, tokenId = 0;
    std::string name;
    int32_t svtId = 0, condQuestId = 0, condQuestPhase = 0, imageId = 0, beforeImageId = 0, flag = 0;
    Key getPrimarykey() const override { return key(eventId, tokenId); }
    REFLECTED(EventBoardGameTokenEntity)
};
class EventBoardGameTokenMaster : public MasterTable<EventBoardGameTokenEntity> {
public:
    std::vector<Ref<EventBoardGameTokenEntity>> GetEntities(int32_t eventId) const;
};

struct EventBoardGameTokenRewardEntity : DataEntityBase {
    int32_t eventId = 0, questId = 0, questPhase = 0;
    List<int32_t> useTokenIds;
    int32_t giftId = 0;
    // useTokenIds is not part of the key, so rows for the same phase that differ only in their
    // tokens would share one key.
    Key getPrimarykey() const override { return key(eventId, questId, questPhase); }
    REFLECTED(EventBoardGameTokenRewardEntity)
};
class EventBoardGameTokenRewardMaster : public MasterTable<EventBoardGameTokenRewardEntity> {};
}
