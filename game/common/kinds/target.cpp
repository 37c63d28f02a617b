/*
 * Turns a target type into the ids it reaches, seen from the actor's side. getTargetIds first
 * settles whether the actor is an enemy and whether just the aimed-at part of an enemy counts,
 * then takes a list from the roster and narrows it with the helpers. These differ in what they do
 * when the excluded id is missing or nobody is left, so one can't replace another. The random
 * types also advance the roster's stream, so the number of draws is part of the result.
 */
#include "game/common/kinds/target.h"
#include "game/common/kinds/target_roster.h"
#include <algorithm>

namespace game {
using Ids = Target::Ids;
static constexpr int32_t PlayerMaster = 1, Field = 5; // who acts, when it is nobody with an id

// The ids but one, shortened by one also when that one is not among them.
static Ids withoutOne(const Ids& ids, int32_t excludeId) {
    auto rest = Ids::empty();
    for (auto id : ids) {
        // The size check drops the last id when the excluded one is absent: {11, 13, 14} without
        // 12 gives {11, 13}.
        if (id != excludeId && rest.size() + 1 < ids.size()) rest.add(id);
    }
    return rest;
}
static Ids without(const Ids& ids, int32_t excludeId) {
    auto rest = Ids::empty();
    for (auto id : ids) {
        if (id != excludeId) rest.add(id);
    }
    return rest;
}
// Draws also when there is nobody: a battle that is played again must draw the same numbers.
static Ids oneOf(TargetRoster& battle, const Ids& ids) {
    auto chosen = size_t(battle.drawTarget(int32_t(ids.size())));
    // For an empty list the draw is 0, which isn't below the size 0, so the result holds the
    // single id 0 and isn't empty.
    return {chosen < ids.size() ? ids[chosen] : 0};
}
// Unlike oneOf, leaves the stream alone when nobody remains.
static Ids oneOfTheRest(TargetRoster& battle, const Ids& ids, int32_t excludeId) {
    auto rest = without(ids, excludeId);
    return rest.isEmpty() ? rest : oneOf(battle, rest);
}

Ids Target::getOrderOneTargetIdArray(const Ids& checkIdArray, int32_t excludeId, bool isOrderDesc, bool isPrev) {
    auto ids = checkIdArray.copy();
    if (isOrderDesc) std::ranges::reverse(ids.items());
    auto found = std::ranges::find(ids, excludeId);
    size_t chosen = 0;
    // The first has none before it, so the second is taken even with `isPrev`: 21 in {21, 22, 23}
    // gives 22. An id that isn't in the list leaves 0, which picks the head.
    if (found == ids.begin())
        chosen = 1;
    else if (isPrev && found != ids.end())
        chosen = size_t(found - ids.begin()) - 1;
    return chosen < ids.size() ? Ids{ids[chosen]} : Ids::empty();
}

bool Target::CheckAressSkill(const TargetRoster& battle, int32_t taskActorType) {
    return taskActorType == PlayerMaster && battle.isAressSkill();
}
bool Target::IsActorPlayerSide(const TargetRoster& battle, int32_t actorId, int32_t taskActorType) {
    if (actorId >= 0) return battle.isPlayerID(actorId);
    // A negative id tells no side, so the kind of actor decides: the field, or a master whose
    // skill reaches all parts, gives false.
    return taskActorType != Field && !CheckAressSkill(battle, taskActorType);
}

Ids Target::getTargetIds(TargetRoster& battle, int32_t actorId, int32_t targetId, int32_t pttargetId, TYPE type,
                         int32_t taskActorType) {
    bool isEnemy = battle.isEnemyID(actorId);
    // Matters for lists of opposing enemies; lists of the actor's own side are asked for with
    // false and keep all parts.
    bool isTargetOnly = IsActorPlayerSide(battle, actorId, taskActorType);
    auto field = [&](bool ofEnemies, bool targetOnly) {
        return ofEnemies ? battle.getFieldEnemyServantIDList(targetOnly) : battle.getFieldPlayerServantIDList();
    };
    auto alive = [&](bool ofEnemies, bool targetOnly) {
        return ofEnemies ? battle.getAliveFieldEnemyServantIDList(targetOnly)
                         : battle.getAliveFieldPlayerServantIDList();
    };
    // Passes true to leave out the dead, whom `field` keeps.
    auto party = [&](bool ofEnemies, bool targetOnly) {
        return ofEnemies ? battle.getEnemyServantIDList(true, targetOnly) : battle.getPlayerServantIDList(true);
    };
    auto inOrder = [&](bool isDescending, bool isPrevious) {
        return getOrderOneTargetIdArray(alive(isEnemy, false), actorId, isDescending, isPrevious);
    };
    switch (type) {
    case TYPE::SELF:
    case TYPE::COMMAND_TYPE_SELF_TREASURE_DEVICE:
    case TYPE::PTSELECT_SUB: {
        if (actorId != -1) return {actorId};
        auto players = battle.getFieldPlayerServantIDList();
        return {players.isEmpty() ? -1 : players[0]};
    }
    case TYPE::PT_ONE:
    case TYPE::PTSELECT_ONE_SUB: {
        // -1 is ruled out by hand because isPlayerID accepts it as the master.
        bool isThere = battle.isEnemyID(pttargetId) || (pttargetId != -1 && battle.isPlayerID(pttargetId));
        return isThere ? Ids{pttargetId} : Ids::empty();
    }
    case TYPE::ENEMY: return {targetId};
    case TYPE::PT_ALL: return field(isEnemy, false);
    case TYPE::ENEMY_ALL: return field(!isEnemy, isTargetOnly);
    case TYPE::PT_FULL: return party(isEnemy, false);
    case TYPE::ENEMY_FULL: return party(!isEnemy, isTargetOnly);
    case TYPE::PT_OTHER: {
        auto ids = field(isEnemy, false);
        return ids.size() < 2 ? Ids::empty() : without(ids, actorId);
    }
    case TYPE::PT_ONE_OTHER: return withoutOne(field(isEnemy, false), pttargetId);
    case TYPE::ENEMY_OTHER: return withoutOne(field(!isEnemy, isTargetOnly), targetId);
    case TYPE::PT_OTHER_FULL: return withoutOne(party(isEnemy, false), actorId);
    case TYPE::ENEMY_OTHER_FULL: return withoutOne(party(!isEnemy, isTargetOnly), targetId);
    case TYPE::PT_RANDOM: return oneOf(battle, alive(isEnemy, false));
    case TYPE::ENEMY_RANDOM: return oneOf(battle, field(!isEnemy, isTargetOnly));
    case TYPE::PT_SELF_ANOTHER_RANDOM: return oneOfTheRest(battle, alive(isEnemy, false), actorId);
    case TYPE::PT_ONE_ANOTHER_RANDOM: return oneOfTheRest(battle, alive(isEnemy, false), pttargetId);
    case TYPE::ENEMY_ONE_ANOTHER_RANDOM: return oneOfTheRest(battle, alive(!isEnemy, isTargetOnly), targetId);
    case TYPE::PT_SELF_ANOTHER_FIRST: return inOrder(false, false);
    case TYPE::PT_SELF_BEFORE: return inOrder(false, true);
    // In the reversed list the one before is the one after: 22 in {23, 22, 21} gives 23, while 23,
    // now the first, gives 22.
    case TYPE::PT_SELF_AFTER: return inOrder(true, true);
    case TYPE::PT_SELF_ANOTHER_LAST: return inOrder(true, false);
    // PT_ANOTHER and ENEMY_ANOTHER end here and reach nobody.
    default: return Ids::empty();
    }
}
}
