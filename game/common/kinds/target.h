#pragma once
#include "engine/core/list.h"
#include "game/common/kinds/kind.h"

namespace game {
class TargetRoster;

// Whom a function of a skill or treasure device reaches.
struct Target {
    enum class TYPE : int32_t {
        SELF,
        PT_ONE,
        PT_ANOTHER,
        PT_ALL,
        ENEMY,
        ENEMY_ANOTHER,
        ENEMY_ALL,
        PT_FULL,
        ENEMY_FULL,
        PT_OTHER,
        PT_ONE_OTHER,
        PT_RANDOM,
        ENEMY_OTHER,
        ENEMY_RANDOM,
        PT_OTHER_FULL,
        ENEMY_OTHER_FULL,
        PTSELECT_ONE_SUB,
        PTSELECT_SUB,
        PT_ONE_ANOTHER_RANDOM,
        PT_SELF_ANOTHER_RANDOM,
        ENEMY_ONE_ANOTHER_RANDOM,
        PT_SELF_ANOTHER_FIRST,
        PT_SELF_BEFORE,
        PT_SELF_AFTER,
        PT_SELF_ANOTHER_LAST,
        COMMAND_TYPE_SELF_TREASURE_DEVICE
    };
    enum class PlayerTypeFlag : int32_t { NONE, PLAYER, ENEMY, ALL };

    static constexpr bool Check(TYPE a, TYPE b) { return a == b; }
    static constexpr bool isChoose(TYPE t) {
        return isOneOf(t, {TYPE::PT_ONE, TYPE::PT_ONE_OTHER});
    } // the player picks an ally
    static constexpr bool isSubChoose(TYPE t) { return isOneOf(t, {TYPE::PTSELECT_ONE_SUB, TYPE::PTSELECT_SUB}); }
    static constexpr bool isEnemy(TYPE t) {
        return isOneOf(t, {TYPE::ENEMY, TYPE::ENEMY_ANOTHER, TYPE::ENEMY_ALL, TYPE::ENEMY_FULL, TYPE::ENEMY_OTHER,
                           TYPE::ENEMY_RANDOM, TYPE::ENEMY_OTHER_FULL, TYPE::ENEMY_ONE_ANOTHER_RANDOM});
    }
    static constexpr bool isFieldEnemy(TYPE t) {
        return isOneOf(t, {TYPE::ENEMY, TYPE::ENEMY_ANOTHER, TYPE::ENEMY_ALL, TYPE::ENEMY_OTHER, TYPE::ENEMY_RANDOM,
                           TYPE::ENEMY_ONE_ANOTHER_RANDOM});
    }
    static constexpr bool isPlayer(TYPE t) {
        return isOneOf(t, {TYPE::SELF, TYPE::PT_ONE, TYPE::PT_ANOTHER, TYPE::PT_ALL, TYPE::PT_FULL, TYPE::PT_OTHER,
                           TYPE::PT_ONE_OTHER, TYPE::PT_RANDOM, TYPE::PT_OTHER_FULL, TYPE::PTSELECT_ONE_SUB,
                           TYPE::PTSELECT_SUB, TYPE::PT_ONE_ANOTHER_RANDOM, TYPE::PT_SELF_ANOTHER_RANDOM,
                           TYPE::PT_SELF_ANOTHER_FIRST, TYPE::PT_SELF_BEFORE, TYPE::PT_SELF_AFTER,
                           TYPE::PT_SELF_ANOTHER_LAST, TYPE::COMMAND_TYPE_SELF_TREASURE_DEVICE});
    }
    static constexpr bool isFieldPlayer(TYPE t) {
        return isPlayer(t) && t != TYPE::PT_FULL && t != TYPE::PT_OTHER_FULL;
    }
    static constexpr bool isAllTargets(TYPE t) {
        return isOneOf(t, {TYPE::PT_ALL, TYPE::PT_FULL, TYPE::ENEMY_ALL, TYPE::ENEMY_FULL});
    }
    static constexpr bool isCommandType(TYPE t) { return t == TYPE::COMMAND_TYPE_SELF_TREASURE_DEVICE; }

    // The ids of those whom it reaches, possibly none. The actor -1 is the player's master; `targetId` is the enemy
    // that the player aims at, `pttargetId` the ally whom he chose, `taskActorType` who acts. Draws from the battle's
    // stream are part of what it repeats: asking twice changes the battle.
    using Ids = engine::List<int32_t>;
    static Ids getTargetIds(TargetRoster& battle, int32_t actorId, int32_t targetId, int32_t pttargetId, TYPE type,
                            int32_t taskActorType = 0);
    // One neighbour of `excludeId`: the first of the others, or with `isPrev` the one before it.
    static Ids getOrderOneTargetIdArray(const Ids& checkIdArray, int32_t excludeId, bool isOrderDesc, bool isPrev);
    static bool IsActorPlayerSide(const TargetRoster& battle, int32_t actorId, int32_t taskActorType);
    static bool CheckAressSkill(const TargetRoster& battle, int32_t taskActorType);
};
}
