// What is due for everyone on the field around an attack, and whom functions need as targets.
#include "game/battle/battle_logic.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_lv.h"

namespace game {
void BattleLogic::checkUsedBuff() {
    for (auto& combatant : data->getFieldServantList()) combatant->getBuffData()->usedProgressing();
}
void BattleLogic::checkUsedGutsBuff(int32_t targetId) {
    // An id that finds nobody is passed over.
    if (auto combatant = data->getServantData(targetId)) combatant->getBuffData()->usedProgressingGuts();
}
void BattleLogic::resetReducedHpAll() {
    for (auto& combatant : data->getFieldServantList()) combatant->resetReducedHp();
}
void BattleLogic::updateResultServant() {
    for (auto& combatant : data->getFieldServantList()) combatant->updateResultState();
}
// A state that begins or ends can be what another waits for, so a judging within a judging asks for one more round.
// Some states undo their own condition: they would go on for ever.
void BattleLogic::updateConditionsBuffAll() {
    // Noted before the check below: a call from within a round returns at once, but leaves its
    // request for the loop to find.
    isJudgingDue_ = true;
    if (isJudging_) return;
    // Ends states that keep switching each other on and off after eight rounds.
    constexpr int32_t most = 8;
    isJudging_ = true;
    // Serves as a guard: a `shared_ptr` calls its deleter even for a null pointer, so the flag
    // falls on leaving, also by an exception. If it stayed up, later calls would return without
    // judging.
    std::shared_ptr<void> over(nullptr, [this](void*) { isJudging_ = false; });
    // The request is cleared before the round, so one made during it counts for the next. A single
    // nested call thus gives two rounds.
    for (int32_t round = 0; round < most && std::exchange(isJudgingDue_, false); ++round) {
        auto fieldTraits = data->getQuestIndividualities();
        for (auto& combatant : data->getFieldServantList()) combatant->updateConditionsBuff(fieldTraits, *this);
    }
}

// Lets the target answer a blow through its buffs and hangs the answers on the main action. True
// means that it had such buffs, even if none of them led to a skill.
bool BattleLogic::setDamageSideEffect(In<BattleActionData> mainAction, int32_t attackId, int32_t targetId,
                                      In<BattleCommandData> card) {
    auto attacker = data->getServantData(attackId), target = data->getServantData(targetId);
    if (!attacker || !target || mainAction->isReflectedDamageSideEffect(targetId)) return false;
    auto buffs = target->getDamageSideEffect(card, attacker);
    if (buffs.isEmpty()) return false;
    // Entered before the loop, so the copies made for the answers name this target, too.
    mainAction->addReflectDamageSideEffect(targetId);
    for (auto& buff : buffs) {
        auto skill = BattleServantData::getSkillFromBuff(buff);
        if (!skill) continue;
        auto answer = make<BattleActionData>();
        // The roles are swapped: if 1 strikes 4, the answer has 4 as its actor and 1 as its
        // target.
        answer->actorId = targetId;
        answer->setTargetId(attackId);
        // Who has answered is silent in what his answer leads to, or two of them would go on for ever.
        answer->damageSideEffectedSvtIds = mainAction->damageSideEffectedSvtIds.copy();
        BattleLogicFunction::Options options;
        options.isBuffUpdate = options.isCreateSideEffect = true;
        logicFunction->procList(answer, skill->funcId, skill->getDataValsList(), options);
        mainAction->addSideEffectActionData(answer, BattleActionData::ACTTYPE::DAMAGE);
        // Answers to an answer move up to the main action, which keeps its list flat. The exchange
        // empties the answer's own list, so that none of them hangs in two places.
        for (auto& further : std::exchange(answer->sideEffectList, BattleActionData::Records::empty()))
            mainAction->sideEffectList.add(further);
    }
    return true;
}

// ---- whom functions aim at
static List<Ref<FunctionEntity>> functionsOf(const Ids& funcIds) {
    auto rows = List<Ref<FunctionEntity>>::empty();
    if (funcIds)
        for (auto id : funcIds) rows.add(table<FunctionMaster>().getEntityFromId(id));
    return rows;
}
static bool anyAims(const Ids& funcIds, bool (*isMeant)(Target::TYPE)) {
    return std::ranges::any_of(
        functionsOf(funcIds), [=](In<FunctionEntity> function) { return isMeant(Target::TYPE(function->targetType)); });
}
// True for an empty or null list, where `anyAims` is false; callers that need at least one
// function have to check for it.
static bool allAim(const Ids& funcIds, bool (*isMeant)(Target::TYPE)) {
    return std::ranges::all_of(
        functionsOf(funcIds), [=](In<FunctionEntity> function) { return isMeant(Target::TYPE(function->targetType)); });
}
bool BattleLogic::checkSelectFunctionTarget(const Ids& funcIds, bool isCheckCommandType) {
    return anyAims(funcIds, Target::isChoose) || (isCheckCommandType && anyAims(funcIds, Target::isCommandType));
}
bool BattleLogic::checkSelectTargetFunction(const Ids& funcIds, bool& mainFlg, bool& subFlg) {
    // Both flags are worked out before the return, since the caller gets both and a short-circuit
    // would leave `subFlg` unset.
    mainFlg = anyAims(funcIds, Target::isChoose);
    subFlg = anyAims(funcIds, Target::isSubChoose);
    return mainFlg || subFlg;
}
bool BattleLogic::checkEnemyTargetFunction(const Ids& funcIds, const List<Ref<DataVals>>& dataVals) {
    if (anyAims(funcIds, Target::isEnemy)) return true;
    if (!dataVals || !funcIds) return false;
    auto& functions = table<FunctionMaster>();
    // The lists may differ in length; what has no partner is ignored.
    for (size_t i = 0; i < std::min(funcIds.size(), dataVals.size()); ++i) {
        if (!dataVals[i]) continue;
        // The type has to be set before the dependent ids are read from the same values.
        dataVals[i]->SetTempType(functions, FuncList::TYPE(functions.getEntityFromId(funcIds[i])->funcType));
        // Passes no values on, so the search goes one level deep and can't run in circles.
        if (checkEnemyTargetFunction(dataVals[i]->GetDependFuncIdArray(), {})) return true;
    }
    return false;
}
bool BattleLogic::checkPtTargetFunction(const Ids& funcIds) { return anyAims(funcIds, Target::isPlayer); }
// Fails only if all functions aim at one side and nobody there is alive. One function for allies
// and one for enemies pass without a look at who lives. `isCheckHate` stays true on failure; on
// success it tells whether any function aims at enemies.
bool BattleLogic::checkFunctionTargetsAvailable(const Ids& funcIds, bool& isCheckHate) {
    isCheckHate = true;
    if (allAim(funcIds, Target::isFieldPlayer)) {
        if (data->getAliveFieldPlayerServantIDList().isEmpty()) return false;
    } else if (allAim(funcIds, Target::isPlayer) && !data->checkAlivePlayers())
        return false;

    bool aimsAtEnemies = anyAims(funcIds, Target::isEnemy);
    if (allAim(funcIds, Target::isFieldEnemy)) {
        if (data->getAliveFieldEnemyServantIDList(true).isEmpty()) return false;
    } else if (allAim(funcIds, Target::isEnemy) && !data->checkAliveEnemys())
        return false;
    isCheckHate = aimsAtEnemies;
    return true;
}
}
