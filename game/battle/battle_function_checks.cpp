// Whether a function takes part in a run, and on whom. Asked once for each function; one that is linked to another
// only takes effect where its partner does.
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/tables/battle/function.h"

namespace game {
using FUNC = FuncList::TYPE;
using VAL = DataVals::TYPE;

// ---- a run's functions
ProcListInArgs::~ProcListInArgs() {
    // The mark holds for one run. Clearing it in the destructor resets it however the run is left.
    for (auto& combatant : struck) combatant->isTDLimitCount = false;
}
void ProcListInArgs::initFunctionUnitCheck(BattleLogicFunction& runner, const Ids& funcIds,
                                           const List<Ref<DataVals>>& vals, int32_t& counter) {
    // Links are made in a second pass because a function may be linked to one that comes later, so
    // all units have to exist first.
    FunctionUnitCheck* lowest = nullptr;
    for (size_t i = 0; i < vals.size(); ++i) {
        auto unit = make<FunctionUnitCheck>(&runner, this);
        unit->setDataVals(counter, funcIds && i < funcIds.size() ? funcIds[i] : 0, vals[i]);
        funcUnitArray.add(unit);
        int32_t stars = vals[i]->GetFunctionTriggerStarNum();
        // Negative star numbers don't take part, and of equal ones the first is kept: with -1, 20,
        // 10 and 10 the third unit is chosen.
        if (stars >= 0 && (!lowest || stars < lowest->dataVals->GetFunctionTriggerStarNum())) lowest = unit.get();
    }
    for (auto& unit : funcUnitArray) {
        if (unit->dataVals->IsAddIndividualty() || unit->dataVals->IsAddLinkageTargetIndividualty())
            unit->setLinkFunction(funcUnitArray);
    }
    if (lowest) lowest->isLowestStarFunction = true;
}
// Without a stored result for this target the answer is false, just as after a failure.
bool ProcListInArgs::isPrevFuncSuccess(int32_t targetId, int32_t functionIndex) const {
    auto result = funcResults.find({functionIndex - 1, targetId});
    return result != funcResults.end() && result->second;
}
void ProcListInArgs::setFuncResult(int32_t targetId, bool result, int32_t functionIndex) {
    funcResults[{functionIndex, targetId}] = result;
}

// ---- one function
BattleData& FunctionUnitCheck::Data() const { return *logic->data; }
BaseFunctionTypeProcess& FunctionUnitCheck::FuncTypeProc() const { return logic->getFunctionTypeProcess(FuncType()); }
void FunctionUnitCheck::setDataVals(int32_t& counter, int32_t functionId, In<DataVals> vals) {
    dataVals = vals;
    vals->SetDependDataVals(logic->getFuncMaster(), counter);
    auto function = logic->getFunctionEntity(functionId);
    if (function)
        vals->SetType(function, counter);
    else
        vals->funcIndex = counter; // without a row it does nothing
    // Moves on with or without a row, so that no two units of a run share an index;
    // setLinkFunction tells units apart by it.
    ++counter;
}
// Two units are linked if the traits that one waits for partly match those that the other adds.
// linkedToOtherList holds the units this one waits for, linkedToSelfList those that wait for this
// one. Both hold plain pointers, so the units have to stay alive in the run's list.
void FunctionUnitCheck::setLinkFunction(const List<Ref<FunctionUnitCheck>>& all) {
    auto waitsFor = [](const FunctionUnitCheck& waiting, const FunctionUnitCheck& adding) {
        return Individuality::IsPartialMatchArray(waiting.dataVals->GetLinkageTargetIndividualty(),
                                                  adding.dataVals->GetAddIndividualty());
    };
    for (auto& other : all) {
        if (other->FuncIndex() == FuncIndex()) continue;
        if (waitsFor(*this, *other)) linkedToOtherList.push_back(other.get());
        if (waitsFor(*other, *this)) linkedToSelfList.push_back(other.get());
    }
}
void FunctionUnitCheck::makeTargetArray(const Ids& targetIds) {
    funcTargetArray = List<Ref<FunctionTargetCheck>>::empty();
    for (int32_t id : targetIds) funcTargetArray.add(make<FunctionTargetCheck>(this, id));
}
bool FunctionUnitCheck::checkCondtion(BattleActionData& action) {
    if (isChecked) return result;
    // Set before the partners are asked: two functions that are linked to each other would
    // otherwise ask back and forth without end. A partner that asks back meanwhile gets the result
    // as it stands.
    isChecked = true;
    result = checkSelfCondtion(action);
    if (result) {
        // The units that wait for this one are asked first, because a failure among them takes
        // this one down too. The outcome then goes to the units it waits for, which may have been
        // checked already and wouldn't ask again.
        result = checkLinkedToSelfCondition(action);
        for (auto other : linkedToOtherList) other->reflectLinkedToSelfResult(*this);
    }
    return result;
}
bool FunctionUnitCheck::checkSelfCondtion(BattleActionData& action) {
    if (FuncType() == FUNC::NONE) return false;
    if (FuncType() == FUNC::DAMAGE_NP_COUNTER) action.isSuccessTargetSelection = true;

    auto& battle = Data();
    auto& vals = *dataVals;
    // Comes before the act set, the targets and the stars, so the flags stay set even if the
    // function drops out further down.
    if (vals.IsEndBattle() || vals.IsLoseBattle() || vals.IsWinBattleNotRelatedSurvivalStatus())
        battle.endbattleFlg = true;
    if (vals.IsLoseBattle()) battle.loseBattleFlg = true;
    if (vals.IsWinBattleNotRelatedSurvivalStatus()) battle.winBattleNotRelatedSurvivalStatus = true;

    // Only remembered here. checkCommonCondition applies it to each target, where a mismatch can
    // be shown as NoEffect.
    questFuncFlg =
        Individuality::CheckIndividualities(battle.getQuestIndividualities(), vals.funcEnt->getQuestTargetValues());
    if (vals.checkActSet() && vals.getActSet() != procArg->actSetId) return false;

    auto targets = Target::getTargetIds(battle, action.actorId, action.targetId, action.getPTTargetId(),
                                        vals.targetType, action.taskActorType);
    if (procArg->CheckDuplicateFunc()->isNotExec(vals, targets)) return false;
    // With too few stars a function drops out before it has any targets. The one that needs the
    // fewest goes on, so that checkCommonCondition can mark its targets with NoEffect.
    if (!vals.CheckFunctionTriggerStar(battle.getTotalCriticalPoint()) && !isLowestStarFunction) return false;
    makeTargetArray(targets);
    for (auto& target : funcTargetArray) target->checkFunctionTypeCondtion(FuncTypeProc(), action);
    // Means that the function takes part, even if it failed on each target; those results are kept
    // in funcTargetArray.
    return true;
}
// Checks each waiting partner in full before taking over its failures, and stops at the first that
// doesn't take part at all.
bool FunctionUnitCheck::checkLinkedToSelfCondition(BattleActionData& action) {
    for (auto partner : linkedToSelfList) {
        if (!partner->checkCondtion(action)) return false;
        reflectLinkedToSelfResult(*partner);
    }
    return true;
}
// A partner that dropped out takes the whole function down; one that only missed some targets
// takes away just those.
void FunctionUnitCheck::reflectLinkedToSelfResult(FunctionUnitCheck& linked) {
    if (!linked.result) result = false;
    for (auto& target : funcTargetArray) target->reflectLinkedToSelfResult(linked);
}
// False for either wanted value if the target isn't in the list, so a partner that doesn't aim at
// someone has no say about him.
bool FunctionUnitCheck::checkFuncTargetResult(int32_t targetId, bool wanted) const {
    return std::ranges::any_of(funcTargetArray,
                               [=](auto& target) { return target->targetId == targetId && target->result == wanted; });
}
Ref<BattleActionData> FunctionUnitCheck::getInvalidObject(FunctionTargetCheck& target) {
    return logic->getInvalidObject(target);
}

// ---- one function on one target
void FunctionTargetCheck::checkFunctionTypeCondtion(BaseFunctionTypeProcess& process, BattleActionData& action) {
    result = process.checkExecutable(action, *this);
    // A result that still depends on a roll isn't stored, since isPrevFuncSuccess would take it
    // for the outcome.
    if (isFixResult) funcUnit->procArg->setFuncResult(targetId, result, funcUnit->FuncIndex());
}
void FunctionTargetCheck::reflectLinkedToSelfResult(FunctionUnitCheck& linked) {
    // If the partner aims at 1 and 2 and fails on 2, a function that aims at 2 and 3 loses only
    // target 2.
    if (linked.checkFuncTargetResult(targetId, false)) result = false;
}
void FunctionTargetCheck::changeInvalid(const DataVals& vals) {
    invalidType = FuncInvalidType(vals.GetDisplayLastFuncInvalidType());
}
Ref<BattleActionData> FunctionTargetCheck::getInvalidObject() { return funcUnit->getInvalidObject(*this); }

bool BaseFunctionTypeProcess::checkExecutable(BattleActionData& action, FunctionTargetCheck& target) {
    // Assumed first so that checkCondition can take it back. A target that the common conditions
    // refuse never gets that far and stays decided.
    target.isFixResult = true;
    return checkCommonCondition(action, target) && checkCondition(action, target);
}
bool BaseFunctionTypeProcess::checkCondition(BattleActionData&, FunctionTargetCheck& target) {
    target.isFixResult = false; // the roll decides
    return true;
}
bool BaseFunctionTypeProcess::checkCommonCondition(BattleActionData& action, FunctionTargetCheck& target) {
    auto& unit = *target.funcUnit;
    auto& vals = *unit.dataVals;
    auto& function = *vals.funcEnt;
    auto& battle = *logic->data;
    auto noEffect = [&] {
        target.invalidType = FuncInvalidType::NoEffect;
        return false;
    };
    // Clears the reason of an earlier check. The plain refusals below leave it at None, while
    // noEffect gives one that can be shown.
    target.invalidType = FuncInvalidType::None;
    auto combatant = battle.getServantData(target.targetId);
    if (!combatant) return false;
    if (!(combatant->checkEnemy() ? function.isTargetEnemy() : function.isTargetPlayer())) return false;

    bool reachesDead = vals.isCheckDead() || vals.flgBoost ||
                       isOneOf(vals.funcType, {FUNC::RESURRECTION, FUNC::SET_SYSTEM_ALIVE_FLAG});
    // Someone who is down is still accepted if the function reaches the dead, or if
    // isShiftableServant() or isGuts() holds for him.
    if (!reachesDead && !combatant->isShiftableServant() && !combatant->isLogicResultAlive() && !combatant->isGuts())
        return false;

    // From here on a target counts as found, even if its traits, the quest or the stars refuse it
    // below.
    action.isSuccessTargetSelection = true;
    action.setFuncTargetPlayerType(vals.funcIndex, combatant->checkEnemy());
    if (auto& wanted = function.getTargetValues(); !wanted.isEmpty()) {
        // A copy, because the traits of the buffs are added to it and must not stay with the
        // combatant.
        auto traits = combatant->getIndividualities().copy();
        bool isActiveOnly = vals.GetParam(VAL::IncludePassiveIndividuality) < 1;
        for (int32_t trait : combatant->getBuffIndividualities(isActiveOnly)) traits.add(trait);
        if (!Individuality::CheckSignedIndividualities(traits, wanted)) return noEffect();
    }
    if (!unit.questFuncFlg) return vals.isShowQuestNoEffect() ? noEffect() : false;
    // Only the function with the fewest stars can get here without enough of them;
    // checkSelfCondtion has stopped the others.
    if (unit.isLowestStarFunction && !vals.CheckFunctionTriggerStar(battle.getTotalCriticalPoint())) return noEffect();
    return true;
}
}
