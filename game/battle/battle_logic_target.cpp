// Whom an attack hits. Shuffles, sorts and tests run in a fixed order: a battle that is played again must choose alike.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"
#include "game/common/kinds/individuality.h"

namespace game {
// Nobody is not usable. One who is down still counts while guts can bring him back, unless
// checkDeadTurn holds for the side whose turn it is.
static bool isUsable(const BattleData& battle, In<BattleServantData> combatant, bool isResurrectable) {
    return combatant && (combatant->isAlive(isResurrectable) ||
                         (combatant->isGuts() && !combatant->checkDeadTurn(int32_t(battle.typeTurn))));
}
// Builds a new list in the old order and leaves the given one alone, so a fixed order stays fixed.
template<class F> static Ids filter(const Ids& list, F keeps) {
    auto result = Ids::empty();
    for (auto id : list)
        if (keeps(id)) result.add(id);
    return result;
}
// In place, the greatest first.
template<class F> static void sortDown(const Ids& list, F value) {
    // This reorders the caller's own list although it is const, so hand it a list that may be
    // changed, such as a shuffled one. A positive result puts y before x: for 5 and 9 it is 4, and
    // 9 comes first.
    if (!list.isEmpty())
        battleSort(list.items(), [&](int32_t x, int32_t y) {
            auto first = value(x), second = value(y);
            return second - first;
        });
}

// ---- by rule
int32_t BattleLogicTarget::getTargetBase(const Ids& targets, bool isResurrectable) {
    // The first usable id wins, so the order of the list is the choice. With none usable the
    // result is -1.
    for (auto id : targets)
        if (isUsable(*data, data->getServantData(id), isResurrectable)) return id;
    return -1;
}
int32_t BattleLogicTarget::getTargetRandom(const Ids& targets, bool isResurrectable) {
    return getTargetBase(BattleRandom::getShuffle(targets), isResurrectable);
}
int32_t BattleLogicTarget::getTargetHighHp(const Ids& targets) {
    sortDown(targets, [this](int32_t id) { return data->getServantData(id)->hp; });
    return getTargetBase(targets);
}
int32_t BattleLogicTarget::getTargetLowHp(const Ids& targets) {
    // Negated, the lowest comes first: 5 and 9 become -5 and -9. One with 0 hp is sorted to the
    // front too, but getTargetBase passes over him unless he is still usable.
    sortDown(targets, [this](int32_t id) { return -data->getServantData(id)->hp; });
    return getTargetBase(targets);
}
int32_t BattleLogicTarget::getTargetNpTurnLower(const Ids& targets) {
    sortDown(targets, [this](int32_t id) {
        auto combatant = data->getServantData(id);
        // One turn left of 4 gives -1, while no charge at all gives -999 or less and so sorts
        // behind.
        return -(combatant->nexttpturn + (combatant->maxtpturn < 1 ? 999 : 0)); // without a charge: last
    });
    return getTargetBase(targets);
}
int32_t BattleLogicTarget::getTargetNpGaugeHeighter(const Ids& targets) {
    sortDown(targets, [this](int32_t id) { return data->getServantData(id)->np; });
    return getTargetBase(targets);
}
int32_t BattleLogicTarget::getRevenge(int32_t actId, const Ids& targets) {
    auto actor = data->getServantData(actId); // nobody, when the field acts
    int32_t id = actor ? actor->getRevengeTargetUniqueId() : -1;
    // Whoever is to be repaid may be unknown or beaten by now; then chance decides among the
    // targets.
    return id > 0 && isUsable(*data, data->getServantData(id), false) ? id : getTargetRandom(targets, false);
}
int32_t BattleLogicTarget::getTargetActiveIndividualities(const Ids& individuality, const Ids& targets) {
    // With fewer than two nothing is compared, so counts would stay empty and there would be no
    // best to look up.
    if (targets.size() < 2) return getTargetBase(targets);
    Dict<int32_t, int32_t> counts; // in the order in which they were compared
    // The comparisons fill counts as a side effect, and each id of two or more is compared at
    // least once. The sort leaves the highest count at targets[0]; with counts of 2, 2 and 1 the
    // first two go into the draw.
    sortDown(targets, [&](int32_t id) {
        return counts.at(id) = data->getServantData(id)->getActiveIndividualitiesNum(individuality);
    });
    auto best = Ids::empty();
    for (auto& [id, count] : counts)
        if (count == counts[targets[0]]) best.add(id);
    return getTargetRandom(best, false);
}
int32_t BattleLogicTarget::getTargetActiveBuff(const Ids& buffIds, const Ids& targets) {
    sortDown(targets, [&](int32_t id) { return data->getServantData(id)->getActiveBuffNum(buffIds); });
    return getTargetBase(targets);
}
// The place must match and its holder must be alive; guts do not help here. An empty or beaten
// place falls back to a random target.
int32_t BattleLogicTarget::getTargetPosition(Position position, const Ids& targets) {
    for (auto id : targets) {
        auto combatant = data->getServantData(id);
        if (combatant && combatant->getDeckIndex() == int32_t(position) && combatant->isAlive()) return id;
    }
    return getTargetRandom(targets, false);
}

// Narrowing is a preference, not a condition: those who draw attacks come first, then those with
// the traits, and if neither finds anybody all targets stay. The rule then picks from that group
// alone, so a taunting target with 5 hp is hit under HP_HIGHER although another has 9.
int32_t BattleLogicTarget::getTargetAiAct(AiAct::TARGET rule, int32_t actId, const Ids& individuality,
                                          const Ids& targets, bool isCheckHate, bool isResurrectable) {
    using RULE = AiAct::TARGET;
    auto filtered = Ids::empty();
    if (isCheckHate) filtered = narrowDownHate(targets, data->getServantData(actId), isResurrectable);
    if (!individuality.isEmpty() && filtered.isEmpty())
        filtered = narrowDownIndividuality(targets, individuality, isResurrectable, rule != RULE::INDIVIDUALITY_ACTIVE);
    // The shuffle gives the default rule its chance. It also yields a separate list, so the sorts
    // below do not disturb the caller's.
    auto candidates = BattleRandom::getShuffle(filtered.isEmpty() ? targets : filtered);
    switch (rule) {
    case RULE::HP_HIGHER: return getTargetHighHp(candidates);
    case RULE::HP_LOWER: return getTargetLowHp(candidates);
    case RULE::NPTURN_LOWER: return getTargetNpTurnLower(candidates);
    case RULE::NPGAUGE_HIGHER: return getTargetNpGaugeHeighter(candidates);
    case RULE::REVENGE: return getRevenge(actId, candidates);
    case RULE::INDIVIDUALITY_ACTIVE: return getTargetActiveIndividualities(individuality, candidates);
    // For this rule the list holds buff ids and not traits.
    case RULE::BUFF_ACTIVE: return getTargetActiveBuff(individuality, candidates);
    case RULE::FRONT: return getTargetPosition(Position::FRONT, candidates);
    case RULE::CENTER: return getTargetPosition(Position::CENTER, candidates);
    case RULE::BACK: return getTargetPosition(Position::BACK, candidates);
    // Only this rule passes isResurrectable on to the final choice; for the others it matters in
    // the narrowing alone.
    default: return getTargetBase(candidates, isResurrectable);
    }
}

// ---- who draws attacks, who has the traits
Ids BattleLogicTarget::narrowDownHate(const Ids& list, In<BattleServantData> attacker, bool isResurrectable) {
    // When the field acts there is no attacker, and the taunts are asked with no traits.
    auto traits = attacker ? attacker->getIndividualities() : Ids::empty();
    return filter(list, [&](int32_t id) {
        auto combatant = data->getServantData(id);
        return isUsable(*data, combatant, isResurrectable) && combatant->isUpHate(traits);
    });
}
Ids BattleLogicTarget::narrowDownIndividuality(const Ids& list, const Ids& individuality, bool isResurrectable,
                                               bool isCheckBuff) {
    return filter(list, [&](int32_t id) {
        auto combatant = data->getServantData(id);
        if (!isUsable(*data, combatant, isResurrectable)) return false;
        // The copy keeps the buffs' traits, which are added next, out of the combatant's own list.
        auto traits = combatant->getIndividualities().copy();
        if (isCheckBuff)
            for (auto trait : combatant->getBuffIndividualities(false)) traits.add(trait);
        return Individuality::CheckSignedIndividualities(traits, individuality);
    });
}

// ---- the player's target
int32_t BattleLogicTarget::getGlobalTargetId(int32_t uniqueId, bool isMaster) {
    // Under a lock the target is worked out anew for each attacker, so this getter writes
    // globaltargetId and redraws the marks.
    if (data->isTargetLock()) {
        data->globaltargetId = data->getTargetLock(uniqueId, isMaster);
        data->perf->reViewTargetMarks();
    }
    return data->globaltargetId;
}
Ref<BattleServantData> BattleLogicTarget::getTargetBattleServantData(In<BattleLogicTask> task) {
    int32_t actorId = task->getActorId();
    if (data->isTargetLock()) {
        // A treasure device that has no function aimed at a single enemy leaves the player's
        // target as it is.
        if (!task->isTreasureDvc() || task->IsTargetTypeEnemy())
            data->globaltargetId = data->getTargetLock(actorId, false);
        data->perf->reViewTargetMarks();
    }
    if (auto current = data->getServantData(data->globaltargetId)) {
        // A chain goes on hitting the one that it has just beaten.
        bool isHit = current->isAlive() || current->checkOverKill(actorId);
        if (!isHit) {
            // The chain is over for this actor, so its mark is wiped before guts are asked; later
            // attacks then look for a new target.
            current->setOverKillTargetId(-1);
            isHit = current->isGuts();
        }
        if (isHit) {
            task->setTarget(current->getUniqueID());
            return current;
        }
    }
    auto enemies = data->getFieldEnemyServantIDList(true);
    // The order matters: first a plain fallback, then the lock is renewed from the living, and
    // only then is the target read, so that a taunt overrules the fallback. With no enemy left and
    // no lock the task gets -1.
    data->globaltargetId = getTargetBase(enemies);
    updateEnemyTarget(enemies);
    int32_t id = getGlobalTargetId(actorId, false);
    task->setTarget(id);
    return data->getServantData(id);
}
void BattleLogicTarget::updateEnemyTarget(const Ids& targetIdList) {
    if (data->isMultiTargetBattle) return;
    // A null list means all enemies on the field. The lock is replaced even when nobody taunts, so
    // an old one does not linger. The empty traits ask for taunts that work on anyone.
    data->setTargetLock(
        filter(targetIdList ? targetIdList : data->getFieldEnemyServantIDList(false), [this](int32_t id) {
            auto enemy = data->getServantData(id);
            return enemy && (enemy->isAlive(false) || enemy->isGuts()) && enemy->isUpHate({});
        }));
}
// Of an enemy in parts its core comes first.
void BattleLogicTarget::updateGlobalTarget() {
    // Without a living core the first living enemy is taken; with nobody alive the old target
    // stays.
    auto core = data->getPart(BattleData::MULTI_TARGET_POS::CORE);
    auto living = data->getAliveFieldEnemyServantIDList(false);
    if (core && core->isAlive())
        data->globaltargetId = core->uniqueId;
    else if (!living.isEmpty())
        data->globaltargetId = living[0];
}
}
