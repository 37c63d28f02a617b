// Functions that do damage, heal, take HP away, kill and bring back.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_lv.h"

namespace game {
using FUNC = FuncList::TYPE;
using VAL = DataVals::TYPE;
using DAMAGE = BattleLogic::DamageType;
using Damage = BattleActionData::DamageData;
using Entry = BattleActionData::BuffData;
using History = BattleServantActionHistory::TYPE;

// Whom a function that another one uses reaches, from where that one acts.
Ids BattleLogicFunction::targetsOfDependent(const BattleActionData& action, const DataVals& dependent) const {
    // The dependent's own targetType decides, not that of the function using it, so a function can
    // take from one group and give to another.
    return Target::getTargetIds(*data, action.actorId, action.targetId, action.getPTTargetId(), dependent.targetType);
}

// ---- damage
auto BattleLogicFunction::functionDamage(int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t funcIndex)
    -> Action {
    auto record = make<BattleActionData>();
    auto damage = logic->getFunctionDamagelist(data->getServantData(actorId), data->getServantData(targetId),
                                               vals->GetValue(), funcIndex);
    damage->addAttackSideEffectAction(BuffList::ACTION::FUNCTION_ATTACK);
    record->setDamageData(damage, vals);
    return record;
}
// Sorts the values into the lists that the kind of damage needs, then leaves the calculation to
// getFunctionNpDamagelist. Lists that a kind doesn't use stay empty.
auto BattleLogicFunction::functionNPDamage(int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t funcIndex,
                                           int32_t damageType) -> Action {
    auto kind = DAMAGE(damageType);
    // The order in numbers has a meaning, as they are passed on without names: the value comes
    // first, then what the kind adds. ULTIM_INDIVIDUAL with value 3000 and correction 1500 gives
    // {3000, 1500}.
    Ids numbers{vals->GetValue()}, traits, buffTraits, rarities;
    bool isIndividual = false;
    int32_t correction = vals->GetParam(VAL::Correction), target = vals->GetParam(VAL::Target);
    switch (kind) {
    case DAMAGE::ULTIM_INDIVIDUAL:
        numbers.add(correction);
        traits = {target};
        isIndividual = true;
        break;
    // Target goes into buffTraits here and not into traits, which is what sets these two kinds
    // apart from ULTIM_INDIVIDUAL.
    case DAMAGE::ULTIM_STATE_INDIVIDUAL:
    case DAMAGE::ULTIM_STATE_INDIVIDUAL_FIX:
        numbers.add(correction);
        buffTraits = {target};
        isIndividual = true;
        break;
    case DAMAGE::ULTIM_HPRATIO_HIGH:
    // For these two kinds Target is a number for the calculation and not a trait.
    case DAMAGE::ULTIM_HPRATIO_LOW: numbers.add(target); break;
    case DAMAGE::ULTIM_RARE:
        numbers.add(correction);
        rarities = vals->GetTargetRarityList();
        break;
    case DAMAGE::ULTIM_AND_CHECK_INDIVIDUAL:
        numbers.add(correction);
        traits = vals->GetAndCheckIndividuality();
        isIndividual = true;
        break;
    // Five numbers in a fixed order: value, correction, ParamAddMaxValue, ParamAddMaxCount,
    // Value2. One list serves as both traits and buffTraits, and isIndividual depends on the
    // overcharge state instead of being simply true.
    case DAMAGE::ULTIM_INDIVIDUAL_SUM:
        for (int32_t number : {correction, vals->GetParam(VAL::ParamAddMaxValue), vals->GetParam(VAL::ParamAddMaxCount),
                               vals->GetValue2()})
            numbers.add(number);
        traits = buffTraits = vals->GetTargetList();
        isIndividual = !vals->IsOverChargeState(DataVals::OverChargeState::VALUE | DataVals::OverChargeState::VALUE2);
        break;
    default: break;
    }
    auto record = make<BattleActionData>();
    auto damage = logic->getFunctionNpDamagelist(data->getServantData(actorId), data->getServantData(targetId), numbers,
                                                 funcIndex, kind, traits, buffTraits, rarities);
    damage->addAttackSideEffectAction(BuffList::ACTION::FUNCTION_ATTACK);
    record->setDamageData(damage, vals, isIndividual, kind == DAMAGE::ULTIM_RARE);
    return record;
}
// One amount that no formula changes.
auto BattleLogicFunction::strikeFor(int32_t amount, int32_t actorId, In<BattleServantData> target, In<DataVals> vals,
                                    int32_t funcIndex, int32_t effectId, History kind) -> Action {
    auto damage = make<Damage>();
    damage->targetId = target->getUniqueID();
    damage->functionIndex = funcIndex;
    damage->atkbufflist = damage->defbufflist = BattleBuffData::Icons::empty();
    // The whole amount is one hit. The gauge and star lists beside it are empty, so the strike
    // brings neither.
    damage->damagelist = {amount};
    damage->atknplist = damage->defnplist = damage->starlist = Ids::empty();
    damage->damageValueEffectId = effectId;
    target->provisionalDamage(amount);
    // The 0 is the HP that must be left, so this can kill. A target that has to live must have had
    // its amount cut by leaveAlive before it gets here.
    target->resultDamage(amount, 0);
    // Has to follow resultDamage, which settles whether the target is still alive.
    if (!target->isLogicResultAlive()) target->recordDeadTurn(int32_t(data->typeTurn));
    damage->addAttackSideEffectAction(BuffList::ACTION::FUNCTION_ATTACK);
    auto record = make<BattleActionData>();
    record->setDamageData(damage, vals);
    target->setActionHistory(actorId, kind, data->wavecount,
                             data->IsOpponentPTUniqueID(actorId, target->getUniqueID()));
    return record;
}
// In a turn in which the target may not die, something is left of what it has.
int32_t BattleLogicFunction::leaveAlive(int32_t amount, BattleServantData& target) const {
    // With hp 1000 and reducedhp 400, 600 are left: an amount of 600 or more becomes 599, and 599
    // passes unchanged. If nothing is left, the amount is not touched.
    int32_t left = target.hp - target.reducedhp;
    return !logic->isDeadOkTurn(target.getUniqueID()) && left > 0 && left <= amount ? left - 1 : amount;
}
auto BattleLogicFunction::functionValueDamage(int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t funcIndex,
                                              bool isSafe) -> Action {
    auto target = data->getServantData(targetId);
    // Value2 counts only if it is above Value: 500 and 0 give least = most = 500, and getRandom
    // gets 500 and 501.
    int32_t least = vals->GetValue(), most = std::max(least, vals->GetValue2());
    int32_t drawn = BattleRandom::getRandom(least, most + 1);
    int32_t amount = leaveAlive(drawn, *target);
    // The safe variant also spares 1 of resultHp, unless leaveAlive has already cut the amount:
    // resultHp 300 and 500 drawn gives 299. The inner max keeps a target at 0 from getting a
    // negative amount.
    if (isSafe && amount == drawn) amount = std::min(amount, std::max(0, target->resultHp - 1));
    // The first effect of the function is shown with the number; -1 stands for none.
    auto effects = vals->funcEnt->getEffectList();
    return strikeFor(amount, actorId, target, vals, funcIndex, effects.isEmpty() ? -1 : effects[0],
                     History::DAMAGE_VALUE);
}
// The amount comes from the damage that the actor itself has accumulated, not from a formula. The
// value is in thousandths: 12000 suffered with a value of 1500 gives 18000. The product is made in
// 64 bits, as it can outgrow 32.
auto BattleLogicFunction::functionReflection(int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t funcIndex)
    -> Action {
    auto target = data->getServantData(targetId);
    int64_t suffered = data->getServantData(actorId)->getAccumulationDamage();
    int32_t amount = int32_t(double(suffered * vals->GetValue()) / 1000.0);
    return strikeFor(leaveAlive(amount, *target), actorId, target, vals, funcIndex, -1, History::DAMAGE_COMMAND);
}

// ---- healing. `rate` is changed like an amount; who can't be healed gets 0.
int32_t BattleLogicFunction::healOf(int32_t rate, int32_t actorId, In<BattleServantData> target, DataVals& vals,
                                    bool& isHidden) const {
    // Cleared on each call because vals outlives it, and SetGainHpBuff would otherwise read the
    // flag of an earlier target.
    isHidden = vals.isShowForcedEffect = false;
    // Unaffected values pass unchanged, ahead of the checks below, so neither a fallen target nor
    // DONOT_RECOVERY stops them.
    if (vals.isUnaffected()) return rate;
    if (target->resultHp < 1) {
        // A fallen target gets nothing, and the entry is hidden too, unless a further gauge or
        // guts can keep it in the fight.
        isHidden = !target->isShiftableServant() && !target->isGuts();
        return 0;
    }
    if (target->isShiftReady() ||
        target->BuffData()->isTurnBuff(BuffList::ACTION::DONOT_RECOVERY, target->getIndividualities(), true))
        return 0;
    // Without an actor the giver's factor is left out and the receiver's still applies.
    if (auto actor = data->getServantData(actorId))
        rate = BattleUtility::FloorToInt(float(rate) * actor->getUpDownGiveHeal(target));
    int32_t digit = 0;
    // The factor comes as a fraction, with digit as its lower part: received 1200, digit 1000 and
    // rate 2000 give 2400. A digit of 0 gives 0 instead of a division by zero.
    int64_t received = target->getUpDownHeal(digit);
    // From here on even a heal that comes to 0 is shown as a heal and not as no effect.
    vals.isShowForcedEffect = true;
    return digit ? int32_t(received * rate / digit) : 0;
}
auto BattleLogicFunction::functionGainHp(int32_t actorId, int32_t targetId, In<FunctionEntity> function,
                                         In<DataVals> vals, int32_t funcIndex, bool isCommandSideEffect, int32_t amount)
    -> Action {
    auto target = data->getServantData(targetId);
    bool isHidden = false;
    // -1 asks for the value itself. A total from functionGainHpFromTargets can be 0 but not
    // negative, so it isn't mistaken for that.
    amount = healOf(amount == -1 ? vals->GetValue() : amount, actorId, target, *vals, isHidden);
    auto record = make<BattleActionData>();
    SetGainHpBuff(*record, amount, funcIndex, target, function, vals, isCommandSideEffect, isHidden);
    return record;
}
// healOf corrects the rate, and only then is it made into HP: a rate of 200 with 10000 max HP
// gives 2000. The rate is held in 64 bits so that the product can't overflow.
auto BattleLogicFunction::functionGainHpPer(int32_t actorId, int32_t targetId, In<FunctionEntity> function,
                                            In<DataVals> vals, int32_t funcIndex, bool isCommandSideEffect) -> Action {
    auto target = data->getServantData(targetId);
    bool isHidden = false;
    int64_t rate = healOf(vals->GetValue(), actorId, target, *vals, isHidden);
    auto record = make<BattleActionData>();
    SetGainHpBuff(*record, int32_t(target->getMaxHp() * rate / 1000), funcIndex, target, function, vals,
                  isCommandSideEffect, isHidden);
    return record;
}
// Applies the heal and records it, or records no effect. The amount is final here: blocks and
// corrections belong to healOf, which a caller may leave out, as createRevivalHealData does.
void BattleLogicFunction::SetGainHpBuff(BattleActionData& record, int32_t amount, int32_t funcIndex,
                                        In<BattleServantData> target, In<FunctionEntity> function, In<DataVals> vals,
                                        bool isCommandSideEffect, bool isHideEffect) {
    int32_t id = target->getUniqueID();
    auto heal = record.setHealData(id, amount, funcIndex, 0, vals, isCommandSideEffect);
    auto shown = BattleActionData::Entries<Entry>::empty();
    if (amount > 0 || vals->isShowForcedEffect) {
        target->resultHeal(amount);
        heal->effect = getFunctionObject(id, *function, funcIndex, isCommandSideEffect);
        heal->popDelay = vals->GetParam(VAL::PopLabelDelay);
        shown.add(heal->effect);
    } else {
        record.addAction(getNoEffectObject(id, funcIndex, vals, isCommandSideEffect));
        // Fetched back from the record so that the loop below can mark the no-effect entries too,
        // which is why addAction must come first.
        shown = record.getBuffList(funcIndex);
    }
    for (auto& entry : shown) {
        entry->isHideEffect = isHideEffect;
        // Asked after resultHeal, so a target that the heal has brought above 0 is judged by its
        // new state.
        if (target->isLogicResultAlive()) entry->SetCheckHideWhenDeadInfo(vals);
    }
}
// What others lose is the target's.
auto BattleLogicFunction::functionGainHpFromTargets(ProcListInArgs& run, In<BattleActionData> action,
                                                    FunctionTargetCheck& entry) -> Action {
    auto record = make<BattleActionData>();
    auto& vals = entry.funcUnit->dataVals;
    bool isAfter = run.IsCommandSideEffect();
    int32_t total = 0;
    for (auto& dependent :
         vals->GetDependDataValsArray({FUNC::LOSS_HP, FUNC::LOSS_HP_SAFE, FUNC::LOSS_HP_PER, FUNC::LOSS_HP_PER_SAFE})) {
        auto type = dependent->funcType;
        bool isSafe = isOneOf(type, {FUNC::LOSS_HP_SAFE, FUNC::LOSS_HP_PER_SAFE});
        bool isShare = isOneOf(type, {FUNC::LOSS_HP_PER, FUNC::LOSS_HP_PER_SAFE});
        for (int32_t id : targetsOfDependent(*action, *dependent)) {
            auto victim = data->getServantData(id);
            if (!victim) continue;
            int32_t before = victim->resultHp;
            Action loss;
            // A victim already at 0 is not struck. Its loss stays null, lost is 0, and a no-effect
            // entry is recorded instead.
            if (before > 0)
                loss = functionlossHp(action->actorId, id, dependent->funcEnt, dependent, dependent->funcIndex, isSafe,
                                      isAfter, isShare ? getHpPerValue(*dependent, victim) : dependent->GetValue());
            // Measured from resultHp and not from the amount asked for: a victim that goes from
            // 300 to 1 adds 299.
            int32_t lost = before - victim->resultHp;
            record->addAction(lost < 1 ? getNoEffectObject(id, dependent->funcIndex, dependent, isAfter) : loss);
            total += std::max(0, lost);
        }
    }
    // The sum still goes through healOf, so the target's healing factors and blocks change what it
    // receives.
    record->addAction(
        functionGainHp(action->actorId, entry.targetId, vals->funcEnt, vals, vals->funcIndex, isAfter, total));
    return record;
}

// ---- losing HP
int32_t BattleLogicFunction::getHpPerValue(const DataVals& vals, In<BattleServantData> target) const {
    // Thousandths of max HP, multiplied in 64 bits: 15000 with a value of 100 gives 1500.
    return int32_t(int64_t(target->getMaxHp()) * vals.GetValue() / 1000);
}
// Takes HP without the damage lists of a strike. Null means that the target had none to lose, so
// callers must be ready for it.
auto BattleLogicFunction::functionlossHp(int32_t actorId, int32_t targetId, In<FunctionEntity> function,
                                         In<DataVals> vals, int32_t funcIndex, bool isSafe, bool isCommandSideEffect,
                                         int32_t amount) -> Action {
    auto target = data->getServantData(targetId);
    if (amount == -1) amount = vals->GetValue();
    if (target->resultHp < 1) return nullptr;
    // The target may reach 0 only in a turn in which it may die and if the function isn't the safe
    // kind; otherwise 1 HP is kept.
    int32_t before = target->resultHp, least = logic->isDeadOkTurn(targetId) && !isSafe ? 0 : 1;
    bool isOpponent = data->IsOpponentPTUniqueID(actorId, targetId);
    target->resultDamage(amount, least);
    target->setActionHistory(actorId, History::HPLOSS, logic->getWave(), isOpponent);

    auto record = make<BattleActionData>();
    auto entry = getFunctionObject(targetId, *function, funcIndex, isCommandSideEffect);
    entry->procType = Entry::BuffProcType::UPDATE_HP;
    entry->SetActionEffectProc(make<BattleActionEffect::LossHPFunc>(targetId, amount, least > 0));
    record->setBuffData(entry, vals);
    if (vals->isLossHpChangeDamage())
        record->setBuffData(target->BuffData()->UseFieldProgressingDoNotAct(*target, funcIndex).as<Entry>());
    // Only what the other side takes counts as accumulated damage, not a loss caused by the
    // target's own party. It needs resultHp after the loss, so it can't move above resultDamage.
    if (isOpponent) target->procAccumulationDamage(before, target->resultHp);
    return record;
}
// Kills without drawing a chance or asking isDeadOkTurn, so both must be settled before the call.
auto BattleLogicFunction::functionInstantDeath(int32_t actorId, int32_t targetId, In<FunctionEntity> function,
                                               In<DataVals> vals, int32_t funcIndex, bool isCommandSideEffect,
                                               bool noAccumulation) -> Action {
    auto target = data->getServantData(targetId);
    // Brings hp - reducedhp to 0, the remainder that leaveAlive works with; resultDamage below
    // does the same for resultHp. Both have to agree that the target is dead.
    target->reducedhp = target->hp;
    target->setActionHistory(actorId, History::INSTANT_DEATH, logic->getWave(),
                             data->IsOpponentPTUniqueID(actorId, targetId));
    target->resultDamage(target->resultHp, 0);
    target->recordDeadTurn(int32_t(data->typeTurn));
    auto record = make<BattleActionData>();
    auto entry = getFunctionObject(targetId, *function, funcIndex, isCommandSideEffect);
    entry->procType = Entry::BuffProcType::INSTANT_DEATH;
    // A servant that kills itself is marked in the same way, whatever the caller passed.
    entry->noAccumulation = noAccumulation || actorId == targetId;
    record->setBuffData(entry, vals);
    return record;
}
int32_t BattleLogicFunction::GetInstantDeathRate(int32_t rate, In<BattleServantData> target,
                                                 In<BattleServantData> actor) const {
    float resist = target->getBuffResistInstantDeath(actor), cancelled = target->getBuffNonResistInstantDeath(actor);
    // Without an actor nothing is added to the chance.
    float granted = actor ? actor->getGrantInstantDeathMagnification(target) : 0;
    // Cancelled resistance is taken off the resistance before that lowers the chance. Death rate
    // 0.5, rate 1000, resist 0.5, cancelled 0.25 and granted 0.5 give 500 * 1.25 = 625. The result
    // isn't limited, so it can be below 0.
    return BattleUtility::FloorToInt(target->getDeathRate() * float(rate) * (1 - (resist - cancelled) + granted));
}

// ---- coming back
namespace {
struct ResurrectionFunc : BattleActionEffect::BaseFuncServant { // whose model has dissolved is seen again
    // Set in the body because a member of the base can't be named in this constructor's
    // initializer list.
    explicit ResurrectionFunc(int32_t target) { targetId = target; }
    void PartialAfterEffectProc(BattleData& battle, BattleServantData& servant) override {
        if (!servant.isDeadStand() && !servant.isDeadWait()) battle.perf->reloadActor(servant.uniqueId);
    }
};
}
// Only a target without HP can come back. funcIndex and isCommandSideEffect serve the no-effect
// answer alone; the entry of a success is made with 0 and false.
auto BattleLogicFunction::functionResurrection(int32_t targetId, int32_t funcIndex, In<FunctionEntity> function,
                                               In<DataVals> vals, bool isCommandSideEffect) -> Action {
    auto target = data->getServantData(targetId);
    if (target->hp > 0) return getNoEffectObject(targetId, funcIndex, vals, isCommandSideEffect);
    // Value2 from 1 upwards is a share in thousandths and wins over Value: max HP 12000 with 500
    // gives 6000. Below 1, Value is the HP itself.
    int32_t hp = vals->GetValue2() >= 1 ? int32_t(int64_t(target->maxhp) * vals->GetValue2() / 1000) : vals->GetValue();
    // A small share can round down to 0, as 900 * 1 / 1000 does, and the servant would come back
    // dead; so at least 1 is set.
    target->setHp(std::max(1, hp), true);
    data->raise(target);
    if (target->isDeadEscape() && data->isEndBattle()) target->isSystemDead = true;
    auto record = make<BattleActionData>();
    auto entry = getFunctionObject(targetId, *function, 0, false);
    entry->procType = Entry::BuffProcType::UPDATE_HP;
    entry->SetActionEffectProc(make<ResurrectionFunc>(targetId));
    record->setBuffData(entry);
    return record;
}
// The fallen parts of an enemy grow again, one after the other.
void BattleLogicFunction::functionRevival(In<BattleActionData> action, In<FunctionEntity> function, In<DataVals> vals,
                                          int32_t funcIndex, bool isCommandSideEffect) {
    using Place = BattleData::MULTI_TARGET_POS;
    // Which parts grow again is written in the skill, so an action without one, or with a level
    // not in the table, does nothing.
    if (!action->skillInfo) return;
    auto skill = table<SkillLvMaster>().getEntityFromId(action->skillInfo->skillId(), action->skillInfo->skilllv);
    if (!skill) return;
    auto revive = [&](Place place, int32_t motion) -> Action {
        auto part = data->getPart(place);
        // A part that is missing or still alive is passed over, so only fallen ones get a record.
        if (!part || part->isAlive()) return nullptr;
        auto record = make<BattleActionData>();
        record->actorId = action->actorId;
        record->setTargetId(part->getUniqueID());
        record->setStateActors();
        record->isRevival = true;
        record->motionId = motion;
        record->addAction(createRevivalHealData(part->getUniqueID(), function, vals, funcIndex, isCommandSideEffect));
        return record;
    };
    auto up = skill->IsRevivalUp() ? revive(Place::UP, 2201) : nullptr;
    auto under = skill->IsRevivalUnder() ? revive(Place::UNDER, 2202) : nullptr;
    // With both parts, under hangs behind up and up behind the action, which gives the order. With
    // one part, that one follows the action directly.
    if (up && under) up->AddAfterActionData(under);
    if (up || under) action->AddAfterActionData(up ? up : under);
}
auto BattleLogicFunction::createRevivalHealData(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                                                int32_t funcIndex, bool isCommandSideEffect) -> Action {
    auto record = make<BattleActionData>();
    // Stands in for healOf, which is not called here: the value is healed uncorrected, and forcing
    // the effect makes it show as a heal even at 0.
    vals->isShowForcedEffect = true;
    SetGainHpBuff(*record, vals->GetValue(), funcIndex, data->getServantData(targetId), function, vals,
                  isCommandSideEffect, false);
    return record;
}
}
