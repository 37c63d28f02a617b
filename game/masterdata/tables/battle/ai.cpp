/*
 * Decides whether an enemy's row applies at a given moment, and gathers the rows of a group. A
 * moment is compared with a special value of actNum; the ordinary one also accepts the number of
 * the action.
 */
#include "game/masterdata/tables/battle/ai.h"
#include "game/common/kinds/ai.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(AiEntity, createdAt, updatedAt)
TABLE(AiMaster, "mstAi")

bool AiEntity::isTiming(AiMoment moment, int32_t actionCount) const {
    auto is = [&](Ai::ACT_NUM timing) { return actNum == int32_t(timing); };
    switch (moment) {
    // A row whose actNum is 3 applies when actionCount is 3, an ANYTIME row at every count.
    case AiMoment::NOMAL: return is(Ai::ACT_NUM::ANYTIME) || actNum == actionCount;
    case AiMoment::DEAD: return is(Ai::ACT_NUM::REACTION_DEAD);
    case AiMoment::PLAYERACTIONEND: return is(Ai::ACT_NUM::REACTION_PLAYERACTIONEND);
    case AiMoment::TURN_START: return is(Ai::ACT_NUM::REACTION_ENEMYTURN_START);
    case AiMoment::TURN_END: return is(Ai::ACT_NUM::REACTION_ENEMYTURN_END);
    case AiMoment::WAVE_START: return is(Ai::ACT_NUM::REACTION_WAVESTART);
    case AiMoment::MAXNP: return is(Ai::ACT_NUM::MAXNP);
    case AiMoment::USENP_TARGET: return is(Ai::ACT_NUM::USENP_TARGET);
    case AiMoment::SHIFT_SERVANT_AFTER: return is(Ai::ACT_NUM::SHIFT_SARVANT_AFTER);
    // Moments that only battlefield rows know, such as TURN_PLAYER_START, end here.
    default: return false;
    }
}

List<Ref<AiEntity>> AiMaster::getListFormGroupId(int32_t id) {
    List<Ref<AiEntity>> group;
    group.own();
    // Goes through the whole table, so the group has the table's order and an unknown id gives no
    // rows.
    for (auto& row : table<AiMaster>().rows())
        if (row.id == id) group.add(&row);
    return group;
}
}
