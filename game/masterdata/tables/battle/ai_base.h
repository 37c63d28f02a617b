#pragma once
// What enemies and the battlefield choose their actions from. Rows with the same id form a group; each says when it
// applies, how much it is preferred, on which condition, and which action it takes.
#include "game/masterdata/master_table.h"

namespace game {
// The moments at which an AI is asked for an action.
enum class AiMoment : int32_t {
    NONE = 0,
    NOMAL = 1,
    DEAD = 2,
    PLAYERACTIONEND = 3,
    TURN_START = 4,
    TURN_END = 5,
    WAVE_START = 6,
    MAXNP = 7,
    USENP_TARGET = 8,
    TURN_ENEMY_START = 10,
    TURN_ENEMY_END = 11,
    TURN_PLAYER_START = 12,
    TURN_PLAYER_END = 13,
    SHIFT_SERVANT_AFTER = 14
};

struct AiBaseEntity : DataEntityBase {
    int32_t id = 0, idx = 0;
    int32_t actNum = 0;
    int32_t priority = 0;    // higher ones are tried first
    int32_t probability = 0; // its weight among rows of the same priority
    int32_t cond = 0;        // an Ai::COND; negative: the opposite
    List<int64_t> vals;      // the condition's values
    int32_t aiActId = 0;
    List<int32_t> avals; // the group to change to, the action's value
    std::string infoText;

    Key getPrimarykey() const override { return key(id, idx); }
    List<int64_t> getVals() const { return orEmpty(vals); }
    int32_t getIndexAval(int32_t index) const;
    int32_t getChangeAiId() const { return getIndexAval(0); }
    int32_t getActionValue() const { return getIndexAval(1); }
    virtual bool isTiming(AiMoment moment, int32_t actionCount) const; // whether the row applies
    REFLECTED(AiBaseEntity)
};
}
