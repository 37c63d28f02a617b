// Functions that move gauges: the party's points, the enemies' charge turns, an enemy's break gauge. And those that
// deal new cards or shorten the master's waiting.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/masterdata/tables/battle/function.h"

namespace game {
using FUNC = FuncList::TYPE;
using VAL = DataVals::TYPE;
using Show = BattleActionData::BuffData::BuffProcType;

// ---- an enemy's charge
auto BattleLogicFunction::functionHastenNpTurn(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                                               int32_t funcIndex, bool isCommandSideEffect, int32_t turns) -> Action {
    auto target = data->getServantData(targetId);
    if (!target || !target->checkEnemy()) return nullptr;
    auto noEffect = [&] { return getNoEffectObject(targetId, funcIndex, vals, isCommandSideEffect); };
    if (!target->hasTreasureDvc() || target->isTDSeraled()) return noEffect();
    // A positive number is an amount the caller has worked out, 0 says that nothing was collected,
    // and a negative one leaves the amount to GetValue().
    if (turns == 0) return noEffect();
    bool canGain = target->isGainNp(true);
    // The refusal is reported only for a handed-over amount. With negative turns the update is
    // still recorded, though the counter stays where it is.
    if (turns > 0 && !canGain) return noEffect();
    // Hastening lowers the counter, hence the minus: turns = 2 calls updownNextTDTurn(-2).
    if (canGain) target->updownNextTDTurn(-(turns > 0 ? turns : vals->GetValue()));
    auto record = make<BattleActionData>();
    auto entry = getFunctionObject(targetId, *function, funcIndex, isCommandSideEffect);
    entry->procType = Show::UPDATE_NPTURN;
    record->setBuffData(entry, vals);
    return record;
}
// Tells through absorbedTurns how far the counter really moved, so that AbsorbNpTurn can pass
// those turns on. It is cleared before the first return, so a refusal can't leave an old number
// with the caller.
auto BattleLogicFunction::functionDelayNpTurn(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                                              int32_t funcIndex, bool isCommandSideEffect, int32_t& absorbedTurns)
    -> Action {
    absorbedTurns = 0;
    auto target = data->getServantData(targetId);
    if (!target || !target->checkEnemy() || (!target->isLogicResultAlive() && !target->ExistsResurrection()))
        return nullptr;
    int32_t before = target->nexttpturn;
    // The order counts: updownNextTDTurn changes the counter while it is being tested, so it must
    // come after both checks, and before has to be read above it.
    if (!target->hasTreasureDvc() || target->isTDSeraled() || !target->updownNextTDTurn(vals->GetValue()))
        return getNoEffectObject(targetId, funcIndex, vals, isCommandSideEffect);
    absorbedTurns = target->nexttpturn - before;
    auto record = make<BattleActionData>();
    auto entry = getFunctionObject(targetId, *function, funcIndex, isCommandSideEffect);
    entry->procType = Show::UPDATE_NPTURN;
    record->setBuffData(entry, vals);
    return record;
}

// ---- from several to one. Points count as turns for an enemy, turns as points for a servant.
auto BattleLogicFunction::functionAbsorbNpTurn(int32_t targetId, In<FunctionEntity> function,
                                               In<BattleActionData> action, FunctionTargetCheck& target,
                                               bool isCommandSideEffect) -> Action {
    // Both collecting calls add to this one result, whose converter makes turns of lost points.
    // They must run before the hastening, which uses the sum.
    NpGaugeAbsorbResult taken(make<NpPointToTurnConvert>());
    auto record = make<BattleActionData>();
    record->addAction(AbsorbNpTurn(action, target, taken));
    record->addAction(AbsorbNpPoint(action, target, taken));
    auto& vals = target.funcUnit->dataVals;
    // The cast drops fractions: 1.5 collected turns hasten by 1, and 0.5 becomes 0, which
    // functionHastenNpTurn answers with no effect.
    record->addAction(
        functionHastenNpTurn(targetId, function, vals, vals->funcIndex, isCommandSideEffect, int32_t(taken.Turn)));
    return record;
}
// The mirror of functionAbsorbNpTurn: points are the common unit here, and the servant gets them
// through functionGainNp, whose corrections and refusals still apply.
auto BattleLogicFunction::functionGainNpFromTargets(ProcListInArgs& run, In<BattleActionData> action,
                                                    FunctionTargetCheck& target) -> Action {
    NpGaugeAbsorbResult taken(make<NpTurnToPointConvert>());
    auto record = make<BattleActionData>();
    record->addAction(AbsorbNpPoint(action, target, taken));
    record->addAction(AbsorbNpTurn(action, target, taken));
    record->addAction(
        functionGainNp(run, action->actorId, target.targetId, target.funcUnit->dataVals, int32_t(taken.Point)));
    return record;
}
auto BattleLogicFunction::AbsorbNpTurn(In<BattleActionData> action, FunctionTargetCheck& target,
                                       NpGaugeAbsorbResult& result) -> Action {
    auto record = make<BattleActionData>();
    auto& unit = *target.funcUnit;
    for (auto& dependent : unit.dataVals->GetDependDataValsArray({FUNC::DELAY_NPTURN})) {
        // Set up anew for each dependent function, before its targets are gone through, so that
        // their turns are counted by its own values.
        result.Convert->Init(*dependent);
        for (int32_t id : targetsOfDependent(*action, *dependent)) {
            int32_t turns = 0;
            record->addAction(functionDelayNpTurn(id, dependent->funcEnt, dependent, dependent->funcIndex,
                                                  unit.procArg->IsCommandSideEffect(), turns));
            // A refused target leaves turns at 0 and adds nothing to the sum.
            if (turns > 0) result.AddTurn(float(turns));
        }
    }
    return record;
}
auto BattleLogicFunction::AbsorbNpPoint(In<BattleActionData> action, FunctionTargetCheck& target,
                                        NpGaugeAbsorbResult& result) -> Action {
    auto record = make<BattleActionData>();
    auto& run = *target.funcUnit->procArg;
    for (auto& dependent : target.funcUnit->dataVals->GetDependDataValsArray({FUNC::LOSS_NP})) {
        result.Convert->Init(*dependent);
        for (int32_t id : targetsOfDependent(*action, *dependent)) {
            int32_t points = 0;
            auto loss = functionLossNp(run, action->actorId, id, dependent, points);
            // There are three outcomes: lost points are recorded and summed; a valid target that
            // lost no whole percent gets a no-effect entry in place of the loss; a null loss
            // leaves no trace.
            if (points > 0) {
                record->addAction(loss);
                result.AddPoint(float(points));
            } else if (loss)
                record->addAction(getNoEffectObject(id, dependent->funcIndex, dependent, run.IsCommandSideEffect()));
        }
    }
    return record;
}

// ---- a servant's points
auto BattleLogicFunction::functionGainNp(ProcListInArgs& run, int32_t, int32_t targetId, In<DataVals> vals,
                                         int32_t amount) -> Action {
    auto target = data->getServantData(targetId);
    if (!target || !target->checkPlayer()) return nullptr;
    if (!vals->isUnaffected()) amount = target->getCorrectedValueFuncGainNp(amount);
    bool isPlain = vals->funcType == FUNC::GAIN_NP; // shown whatever comes of it
    // A GAIN_NP that comes to 0 goes on and is recorded as an update, while other types stop here.
    // A target that may not gain is refused in either case.
    if ((amount <= 0 && !isPlain) || !target->isGainNp(true))
        return getNoEffectObject(targetId, vals->funcIndex, vals, run.IsCommandSideEffect());
    auto record = make<BattleActionData>();
    auto entry = getFunctionObject(targetId, *vals->funcEnt, vals->funcIndex, run.IsCommandSideEffect());
    entry->procType = Show::UPDATE_NP;
    entry->setSaveNp(target->addNp(amount, false));
    record->setBuffData(entry, vals);
    return record;
}
auto BattleLogicFunction::functionLossNp(ProcListInArgs& run, int32_t, int32_t targetId, In<DataVals> vals,
                                         int32_t& lostPoints) -> Action {
    lostPoints = 0;
    auto target = data->getServantData(targetId);
    if (!target || !target->checkPlayer() || (!target->isLogicResultAlive() && !target->isGuts())) return nullptr;
    // Evaluated from left to right, so before is read ahead of the change.
    int32_t before = target->np, after = target->addNp(-vals->GetValue(), false);
    lostPoints = before - after;
    // From 1050 down to 300 makes 750 lost: 50 go back through the second addNp and 700 are
    // reported.
    int32_t rest = lostPoints % 100; // only whole percents move
    target->addNp(rest, false);
    lostPoints -= rest;
    auto record = make<BattleActionData>();
    auto entry = getFunctionObject(targetId, *vals->funcEnt, vals->funcIndex, run.IsCommandSideEffect());
    entry->procType = Show::UPDATE_NP;
    entry->setSaveNp(after);
    record->setBuffData(entry, vals);
    return record;
}

// ---- cards, the master's skills
auto BattleLogicFunction::functionResetCommandCard(int32_t, In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    data->SubBuffFromPT(nullptr);
    // Shuffle first, then draw, so that the new hand comes out of the new order.
    data->shuffleCommand();
    logic->drawCommand();
    logic->setDrawCard();
    auto record = make<BattleActionData>();
    record->redrawCommandCard = true;
    return record;
}
void BattleLogicFunction::UserEquipSkillTurnProgress(int32_t turns) {
    for (auto& skill : data->getMasterSkillInfos()) skill->TurnProgress(turns, 0);
}

// ---- the break gauge
void BattleLogicFunction::functionBreakGaugeChange(In<BattleActionData> action, FunctionUnitCheck& unit,
                                                   FunctionTargetCheck& entry,
                                                   In<BattleActionData::BaseShiftGaugeData> gauge) {
    // The id must belong to a servant that exists, since target is used below without a test for
    // null.
    auto target = data->getServantData(entry.targetId);
    auto& vals = unit.dataVals;
    bool isAfter = unit.procArg->IsCommandSideEffect();
    if (!target->isShiftServant() || gauge->IsInvalid(target))
        return action->addAction(getNoEffectObject(entry.targetId, unit.FuncIndex(), vals, isAfter));

    auto record = make<BattleActionData>();
    record->actorId = entry.targetId;
    record->setTargetId(entry.targetId);
    record->motionname = gauge->Motion();
    auto shown = getFunctionObject(entry.targetId, *vals->funcEnt, unit.FuncIndex(), isAfter);
    shown->isUpdateShowBuffAfter = false;
    record->setBuffData(shown);
    auto shift = make<BattleActionData::ShiftServant>();
    // Holds the state ahead of the steps. setCheckSvtData takes the state after them, so the loop
    // has to stay between the two.
    shift->setBeforeSvtData(target);
    auto before = make<SimpleHpData>(*target);
    // Stays as it was before the first step and is handed to each of them, while before moves
    // along.
    EnemySimpleHpData enemyBefore(*target);

    gauge->Init(target);
    // The sign is the direction and the size the number of steps: -2 runs the loop twice with -1.
    // With 0 the loop is skipped, yet the record is still added.
    int32_t steps = gauge->GetShiftValue(target, vals->GetValue());
    for (int32_t left = std::abs(steps); left > 0; --left) {
        target->SetShiftServantChange(*data, enemyBefore, steps > 0 ? 1 : -1);
        gauge->UpdateMaxShift(target, vals->GetParam(VAL::ChangeMaxBreakGauge) > 0);
        auto after = make<SimpleHpData>(*target);
        gauge->AddShiftHpData(target->GetCurrentShiftPos(), target->GetMaxShiftIconPos(), before, after);
        // The next step starts where this one ended, so the stages added to the gauge join up.
        before = after;
    }
    // Done once, after the last step, and not at all if there was none.
    if (steps != 0) logic->actEnemyPtPassiveSkill(entry.targetId, true);
    shift->setCheckSvtData(target);
    record->setShiftServant(shift);
    record->SetShiftGauge(gauge);
    action->AddAfterActionData(record);
}
}
