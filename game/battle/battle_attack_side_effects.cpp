// Skills that a combatant's buffs fire when it strikes, and the memory that lets a function of theirs run only once for
// an attack.
#include "game/battle/battle_data.h"
#include "game/battle/battle_logic_function.h"
#include "game/masterdata/tables/battle/skill_lv.h"

namespace game {
// ---- what has run
bool ExecutedFunctionData::isMatch(const DataVals& vals, int32_t target, bool isCheckEnable) const {
    // A target of -1 matches a record of any target. With isCheckEnable, records that haven't been
    // enabled yet are passed over.
    return index == vals.funcIndex && (target == -1 || target == targetId) && (!isCheckEnable || isEnable);
}
// A saved record blocks nothing until its flag is set, and saveExecutedFunction doesn't set it.
// Functions that ran before this call can block later ones.
void CommonCheckDuplicateFunction::enableExecutedFunctions() {
    for (auto& executed : executedFuncList) executed->isEnable = true;
}
// True means that the function must be left out. The question comes before the saving, so the
// answer rests on earlier runs alone. The run is saved even if it is blocked or its vals ask for
// no check; without targets nothing is saved and nothing is blocked.
bool CommonCheckDuplicateFunction::isNotExec(const DataVals& vals, const Ids& targetIds) {
    if (targetIds.isEmpty()) return false;
    bool isBlocked = isCheckCond(vals) && isNotExecLocal(vals, targetIds);
    saveExecutedFunction(vals, targetIds);
    return isBlocked;
}
bool CommonCheckDuplicateFunction::isCheckCond(const DataVals& vals) const { return vals.isCheckDuplicate(); }
void CommonCheckDuplicateFunction::saveExecutedFunction(const DataVals& vals, const Ids& targetIds) {
    for (int32_t id : targetIds) {
        // One record for each pair of function index and target. The enable flag is ignored here,
        // or a record still waiting to be enabled would be added twice.
        if (std::ranges::any_of(executedFuncList, [&](auto& one) { return one->isMatch(vals, id, false); })) continue;
        auto executed = make<ExecutedFunctionData>();
        executed->index = vals.funcIndex;
        executed->targetId = id;
        executedFuncList.add(executed);
    }
}
bool CommonCheckDuplicateFunction::isNotExecLocal(const DataVals& vals, const Ids&) const {
    // The comparison relies on the order of the enum's values. Within this range a run on any
    // target blocks the function; target types outside it aren't blocked here.
    return vals.targetType >= Target::TYPE::SELF &&
           vals.targetType <= Target::TYPE::COMMAND_TYPE_SELF_TREASURE_DEVICE && isExecutedFunction(vals);
}
bool CommonCheckDuplicateFunction::isExecutedFunction(const DataVals& vals) const { return isExecutedTarget(vals, -1); }
bool CommonCheckDuplicateFunction::isExecutedTarget(const DataVals& vals, int32_t targetId) const {
    return std::ranges::any_of(executedFuncList, [&](auto& one) { return one->isMatch(vals, targetId, true); });
}

// ---- the memory of one attack, by buff
AttackSideEffectFunctionArgument::AttackSideEffectFunctionArgument() {
    checkDuplicate = make<AttackSideEffectCheckDuplicateFunction>(this);
}
List<Ref<ExecutedFunctionData>> AttackSideEffectFunctionArgument::getCheckBuffFuncList() {
    // The memory is kept by buff, so buffUniqueId must be set before this is called.
    auto& list = executedBuffFuncDic.at(buffUniqueId);
    list.own(); // what is added to a copy is added here too
    return list;
}
// Has to run again after buffUniqueId changes, or runs would be checked and saved under the
// previous buff.
void AttackSideEffectCheckDuplicateFunction::Init() { executedFuncList = argument->getCheckBuffFuncList(); }
bool AttackSideEffectCheckDuplicateFunction::isNotExecLocal(const DataVals& vals, const Ids& targetIds) const {
    // For a single enemy the target matters: a function that ran on enemy 4 is blocked for 4 but
    // may still run on 5. targetIds[0] exists because isNotExec returns early on an empty list.
    if (vals.targetType == Target::TYPE::ENEMY) return isExecutedTarget(vals, targetIds[0]);
    return CommonCheckDuplicateFunction::isNotExecLocal(vals, targetIds);
}

// ---- after a hit
void BattleLogicFunction::setAttackSideEffect(In<BattleActionData> action, In<BattleServantData> actor,
                                              bool isTreasureDvc) {
    if (!actor) return;
    Ref<BattleCommandData> card;
    if (isTreasureDvc) card = cardOfDevice(*actor);
    // One memory for the whole call, so a buff that fires for several targets is checked against
    // what it did for the earlier ones.
    auto argument = make<AttackSideEffectFunctionArgument>();
    for (auto& due : action->getDamageAttackSideEffectList()) {
        auto target = data->getServantData(due->targetId);
        std::pair pair(actor->getUniqueID(), due->targetId);
        // An actor's effects on a target go into this action once. The pair is marked further
        // down, only after some buffs were found, so a target for which none applied can be tried
        // again.
        if (!target || action->isReflectedAttackSideEffect(pair)) continue;
        auto buffs = actor->getAttackSideEffectBuffList(due->sideEffectActs, card, target);
        if (buffs.isEmpty()) continue;
        for (auto& buff : buffs) {
            // Each buff gets a record of its own, which is attached to the action as an ATTACK
            // side effect.
            auto record = make<BattleActionData>();
            record->actorId = actor->getUniqueID();
            record->setTargetId(due->targetId);
            setAttackSideEffectBuff(record, buff, argument, true);
            action->addSideEffectActionData(record, BattleActionData::ACTTYPE::ATTACK);
        }
        action->addReflectAttackSideEffect(pair);
    }
}
void BattleLogicFunction::setAttackSideEffectBuff(In<BattleActionData> record, In<BattleBuffData::BuffData> buff,
                                                  In<AttackSideEffectFunctionArgument> argument,
                                                  bool isCommandSideEffect) {
    auto skill = BattleServantData::getSkillFromBuff(buff);
    if (!skill) return;
    // Must come before procList, because it picks the list of past runs that the skill's functions
    // are checked against.
    argument->buffUniqueId = buff->GetUniqueId();
    Options options;
    options.isCommandSideEffect = isCommandSideEffect;
    options.argument = argument;
    procList(record, skill->funcId, skill->getDataValsList(), options);
}
// Makes a new card with the device's card id and the owner's ids, so that the owner's buffs can be
// chosen by card for a treasure device too. For other attacks setAttackSideEffect passes a null
// card.
Ref<BattleCommandData> BattleLogicFunction::cardOfDevice(BattleServantData& owner) {
    auto card = make<BattleCommandData>(owner.getTreasureDvcCardId(true), owner.getSvtId(), owner.getDispLimitCount());
    card->uniqueId = owner.getUniqueID();
    card->treasureDvc = owner.getTreasureDvcId(true);
    return card;
}
}
