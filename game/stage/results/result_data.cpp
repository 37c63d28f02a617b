/*
 * Names the fields of a battle's result for reflection and tells whether anybody who joined
 * through it is new.
 */
#include "game/stage/results/result_data.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/helpers/action_extensions.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_game.h"

namespace game {
REFLECT(resultData, eventEndTitle, eventEndMessage, phaseClearQp, originalPhaseClearQp, firstClearRewardQp, myDeck,
        oldUserEquip, oldUserEvent, oldUserGame, oldUserEventPoint, masterLvRewardInfos, resultDropInfos,
        resultEventRewardInfos, resultDamageRewardInfos, followerId, followerType, followerStatus, followerClassId,
        friendshipRewardInfos, addDamagePoint, battleResult, eventPointBoostRate, friendshipExpBase, dropUpInfos,
        isTrialQuestNewRecord, getJoinSvts)

bool resultData::IsGetJoinSvtsEffect() const {
    // One new servant among those who joined is enough; when nobody joined, the answer is false.
    return std::ranges::any_of(orEmpty(getJoinSvts), [](auto& joined) { return joined->isNew; });
}
}
