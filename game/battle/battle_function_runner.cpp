// Carries out the functions of a skill, treasure device, command spell or buff, one after the other.
//
// The order of draws is fixed: a battle that goes on from its save repeats them.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/servant/servant.h"

namespace game {
using FUNC = FuncList::TYPE;
using VAL = DataVals::TYPE;
using BUFF = BuffList::TYPE;
using Entry = BattleActionData::BuffData;
using Show = Entry::BuffProcType;
using DAMAGE = BattleLogic::DamageType;

// One function on one target, bundled for the methods that carry it out or report its failure. It
// holds only references, so it must not outlive the turn of the loop in runUnit that builds it.
struct BattleLogicFunction::Step {
    ProcListInArgs& run;
    const Ref<BattleActionData>& action;
    FunctionUnitCheck& unit;
    FunctionTargetCheck& target;

    const Ref<DataVals>& vals() const { return unit.dataVals; }
    const Ref<FunctionEntity>& function() const { return unit.dataVals->funcEnt; }
    int32_t actorId() const { return action->actorId; }
    int32_t targetId() const { return target.targetId; }
    int32_t index() const { return unit.FuncIndex(); }
    bool isAfter() const { return run.IsCommandSideEffect(); }
};

// NONE must be registered, since getFunctionTypeProcess falls back to it for each type that has no
// process of its own.
BattleLogicFunction::BattleLogicFunction() {
    dicFuncProcess.set(int32_t(FUNC::NONE), make<BaseFunctionTypeProcess>());
    dicFuncProcess.set(int32_t(FUNC::ADD_STATE), make<AddStateProcess>());
    dicFuncProcess.set(int32_t(FUNC::ADD_STATE_SHORT), make<AddStateShortProcess>());
}
Ref<FunctionEntity> BattleLogicFunction::getFunctionEntity(int32_t id) { return getFuncMaster().getEntityFromId(id); }
// The table is looked up on first use and remembered from then on.
FunctionMaster& BattleLogicFunction::getFuncMaster() {
    if (!master) master = &table<FunctionMaster>();
    return *master;
}
// One function that needs a choice is enough. Unknown ids are passed over, and an empty list gives
// false.
bool BattleLogicFunction::isSelectTarget(int32_t, const Ids& funcIds) {
    return std::ranges::any_of(funcIds, [this](int32_t id) {
        auto function = getFunctionEntity(id);
        return function && Target::isChoose(Target::TYPE(function->targetType));
    });
}
// A process is initialised when it is first asked for, not in the constructor. Types that share
// the fallback also share its one object and its state.
BaseFunctionTypeProcess& BattleLogicFunction::getFunctionTypeProcess(FUNC type) {
    auto own = dicFuncProcess.find(int32_t(type));
    auto& process = own ? *own : dicFuncProcess[int32_t(FUNC::NONE)];
    if (process->IsNeedInit(this)) process->init(this);
    return *process;
}

// ---- a run
auto BattleLogicFunction::procList(In<BattleActionData> action, const Ids& funcIds, const List<Ref<DataVals>>& vals,
                                   const Options& options) -> Action {
    // The result is this same record, filled as the functions run.
    Ref<BattleActionData> record = action; // the caller's own may change meanwhile
    data->beforeAction = record;
    if (options.isReduceReset) logic->resetReducedHpAll();

    auto run = make<ProcListInArgs>();
    // The caller's argument is put in before Init, so Init works on that object and not on one it
    // would replace.
    if (options.argument) run->externalArg = options.argument;
    run->IsCommandSideEffect() = options.isCommandSideEffect;
    run->IsShift() = options.isShift;
    run->IsPassive() = options.passive;
    run->externalArg->Init();
    int32_t count = 0;
    // The count comes back through the last argument and sizes the target types of the record
    // below.
    run->initFunctionUnitCheck(*this, funcIds, vals, count);
    // The set is drawn ahead of the conditions, so its random number comes before those of the
    // functions.
    chooseActSet(*run, vals);
    record->initFuncTargetPlayerType(count);
    // A run with no functions at all also counts as a success here, because all_of is true for an
    // empty list.
    if (std::ranges::all_of(run->funcUnitArray, [](auto& unit) { return unit->FuncType() == FUNC::NONE; }))
        record->isSuccessTargetSelection = true;

    // Conditions are checked one function at a time, right before it runs, so they see what the
    // earlier functions have changed.
    for (auto& unit : run->funcUnitArray) {
        if (unit->checkCondtion(*record)) runUnit(*run, record, *unit, options);
    }
    run->CheckDuplicateFunc()->enableExecutedFunctions();

    // carryOut marks the run when it meets DAMAGE_NP_COUNTER. The reset waits until here so that
    // it doesn't take the accumulated damage from later functions of the same run.
    auto actor = data->getServantData(record->actorId);
    if (actor && run->isCountered) actor->resetAccumulationDamage();
    // Enemies called by functionCallServant start their passive skills only after the last
    // function, so these can't mix with the run's own steps.
    for (auto& summoned : record->getSummonServant()) logic->actEnemyPassiveSkill(summoned->uniqueId);
    if (options.isBuffUpdate) logic->checkUsedBuff();
    // Asked for by PT_SHUFFLE, and done once however many functions asked.
    if (run->updateField) logic->updateFieldBuff();
    return record;
}
// Picks by weight which one of several alternative sets of functions this run uses.
void BattleLogicFunction::chooseActSet(ProcListInArgs& run, const List<Ref<DataVals>>& vals) {
    WeightRate<int32_t> sets;
    for (auto& one : vals) {
        // The set must be loaded before it is tested. Values without a set, or with a weight of 0
        // or less, don't enter the draw.
        one->loadActSet();
        if (one->checkActSet() && one->getActSetWeight() > 0) sets.setWeight(one->getActSetWeight(), one->getActSet());
    }
    // With no candidates nothing is drawn, so the sequence of random numbers doesn't move and
    // actSetId keeps its value.
    if (sets.checkWeight()) run.actSetId = BattleRandom::draw(sets);
}

// Handles the targets in order: each is refused, fails, is passed over or is acted on. The side
// effects of the attack come after the last target.
void BattleLogicFunction::runUnit(ProcListInArgs& run, In<BattleActionData> action, FunctionUnitCheck& unit,
                                  const Options& options) {
    auto type = unit.FuncType();
    for (auto& target : unit.funcTargetArray) {
        Step step{run, action, unit, *target};
        // A target refused by the conditions only shows why. It uses no success draw here and no
        // result is stored for it.
        if (!target->result) {
            action->addAction(target->getInvalidObject());
            continue;
        }
        // Success is assumed and taken back by addFailure or by the check for functions that do
        // nothing.
        action->funcResult = true;
        // Cleared for each target, so the card type addState stores for one of them isn't carried
        // over to the next.
        run.tdCommandTypeChange = -1;
        bool isPrevFailed = false;
        if (FuncList::isAddState(type))
            addState(step, options); // has drawn its success with its conditions
        else if (!checkFuncAction(run, action->actorId, target->targetId, *unit.dataVals, isPrevFailed))
            addFailure(step, isPrevFailed);
        else if (checkNoActionCondition(target->targetId, *unit.dataVals))
            action->funcResult = false;
        else
            carryOut(step);

        auto combatant = data->getServantData(target->targetId);
        if (FuncList::isDamage(type) && combatant && !combatant->isTDLimitCount) {
            auto& buffs = combatant->BuffData();
            // A blow flagged as harmless wakes nobody and leaves isTDLimitCount unset, so a later
            // real blow in the run still can.
            if (!buffs->IsNoDamage()) { // a blow wakes those who sleep, once in a run
                combatant->isTDLimitCount = true;
                run.struck.add(combatant);
                action->addSideEffectActionData(buffs->UseProgressingDoNotAct(*combatant, false),
                                                BattleActionData::ACTTYPE::DAMAGE);
            }
            // The flag is used up by this blow, so the next one is judged by itself.
            buffs->IsNoDamage(false);
        }
        // Stored under target and function index once the result is final. checkFuncAction asks
        // for it when a later function depends on this one.
        run.setFuncResult(target->targetId, action->funcResult, unit.FuncIndex());
    }
    if (!options.isCreateSideEffect) return;

    auto actor = data->getServantData(action->actorId);
    // DAMAGE_NP_COUNTER counts as a treasure device here even if the run wasn't started by one.
    setAttackSideEffect(action, actor, options.isTreasureDvc || type == FUNC::DAMAGE_NP_COUNTER);
    auto struck = action->getDamageTargetIdList();
    if (struck.isEmpty()) return;
    Ref<BattleCommandData> card;
    // The card stays null outside a treasure device or without an actor, and is handed on like
    // that.
    if (options.isTreasureDvc && actor) card = cardOfDevice(*actor);
    for (int32_t id : struck) logic->setDamageSideEffect(action, action->actorId, id, card);
}

// ---- success
bool BattleLogicFunction::checkFuncAction(const ProcListInArgs& run, int32_t actorId, int32_t targetId,
                                          const DataVals& vals, bool& isPrevFailed) {
    // A negative rate ties the function to the success of the previous one on the same target.
    // With -500, an earlier failure ends it at once without a draw; otherwise it goes on with 500.
    // isPrevFailed tells the caller which of the two kinds of failure it was.
    int32_t rate = vals.GetParam(VAL::Rate);
    isPrevFailed = rate < 0 && !run.isPrevFuncSuccess(targetId, vals.funcIndex);
    if (isPrevFailed) return false;
    rate = std::abs(rate);
    auto actor = data->getServantData(actorId), target = data->getServantData(targetId);
    // A number is drawn only when this is called. The number of calls on each path is part of the
    // fixed order of draws, so moving or dropping one shifts all later results.
    auto roll = [] { return BattleRandom::getNext(1000); };
    // Adds a bonus given as a fraction to a value in thousandths, rounding down: 500 with 0.25
    // becomes 750.
    auto raised = [](int32_t base, float by) { return BattleUtility::FloorToInt(float(base) + 1000.0f * by); };

    switch (vals.funcType) {
    case FUNC::FORCE_INSTANT_DEATH: return true;
    case FUNC::INSTANT_DEATH:
        // A forced death of oneself and an avoided death are both settled without a draw.
        if (actorId == targetId && vals.GetParam(VAL::ForceSelfInstantDeath) > 0) return true;
        if (target->checkAvoidInstantDeath(actor)) return false;
        return roll() < GetInstantDeathRate(rate, target, actor);
    case FUNC::SUB_STATE: {
        // Drawn before the actor is looked at, so a missing actor doesn't change the number of
        // draws. The target's tolerance raises the drawn number and the actor's bonus raises the
        // rate. A draw of 400 with a tolerance of 0.25 becomes 650: it fails against a rate of
        // 500, but passes if a bonus of 0.25 lifts that to 750.
        int32_t drawn = roll();
        if (!actor) return drawn < rate;
        auto& traits = vals.funcEnt->getValues();
        return raised(drawn, target->getBuffTOLERANCESUBSTATEMagnification(traits, actor)) <
               raised(rate, actor->getBuffGRANTSUBSTATEMagnification(traits, target));
    }
    case FUNC::DELAY_NPTURN: {
        // Resistance works against the draw, not the rate: 300 with a resistance of 0.5 becomes
        // 800 and fails against 500.
        int32_t drawn = roll();
        return raised(drawn, target->getBuffResistDelayNPTurn(actor)) < rate;
    }
    // The number is drawn whatever the rate is, even 0.
    default: return roll() < rate;
    }
}
// These functions do nothing to an enemy and show nothing either. runUnit asks only after the
// success check, so the random number has been used by then.
bool BattleLogicFunction::checkNoActionCondition(int32_t targetId, const DataVals& vals) const {
    return isOneOf(vals.funcType, {FUNC::GAIN_NP, FUNC::LOSS_NP, FUNC::GAIN_NP_BUFF_INDIVIDUAL_SUM}) &&
           data->isEnemyID(targetId);
}
// What raises the quest's rewards does nothing in the battle, so it can't miss there either.
static bool isForRewards(FUNC type) {
    // The range depends on the numeric order of FUNC. TRANSFORM_SERVANT is therefore excluded by
    // name, and a new type numbered between the two ends would count as a reward too.
    return type != FUNC::TRANSFORM_SERVANT && ((type >= FUNC::EXP_UP && type <= FUNC::SEND_SUPPORT_FRIEND_POINT) ||
                                               type == FUNC::FRIEND_POINT_UP_DUPLICATE);
}
// The action is marked as failed on each path, but some failures are deliberately silent.
void BattleLogicFunction::addFailure(const Step& step, bool isPrevFailed) {
    auto& action = *step.action;
    auto& vals = step.vals();
    auto target = data->getServantData(step.targetId()), actor = data->getServantData(step.actorId());
    action.funcResult = false;
    if (isPrevFailed) {
        // The reason must be set on the target first, because the object on the next line is built
        // from it.
        step.target.changeInvalid(*vals);
        return action.addAction(step.target.getInvalidObject());
    }
    auto type = vals->funcType;
    if (isForRewards(type)) return;
    // A failed gauge change is reported only on the side it applies to: NP for players, turns for
    // enemies. Elsewhere it ends without a word.
    if (isOneOf(type, {FUNC::GAIN_NP, FUNC::LOSS_NP}) && !target->checkPlayer()) return;
    if (isOneOf(type, {FUNC::HASTEN_NPTURN, FUNC::DELAY_NPTURN}) && !target->checkEnemy()) return;
    // checkFuncAction gives only a yes or no, so the avoidance is tested again to show "no effect"
    // instead of a miss.
    if (type == FUNC::INSTANT_DEATH && target->checkAvoidInstantDeath(actor))
        return action.addAction(getNoEffectObject(step.targetId(), step.index(), vals, step.isAfter()));
    // Left empty, the usual miss text appears. A target with any tolerance above 0 shows the guard
    // text, whether or not the tolerance decided the draw.
    std::optional<std::string> text;
    if (type == FUNC::SUB_STATE && actor &&
        target->getBuffTOLERANCESUBSTATEMagnification(step.function()->getValues(), actor) > 0)
        text = game::text("BATTLE_GUARD_FUNCTION");
    action.addAction(getMissObject(step.targetId(), step.index(), vals, step.isAfter(), text));
}

// ---- what is shown of a function
auto BattleLogicFunction::getFunctionObject(int32_t targetId, const FunctionEntity& function, int32_t funcIndex,
                                            bool isCommandSideEffect) const -> Ref<Entry> {
    // The texts, icon and effects come from the function itself. The kind of display is left to
    // the caller, as show in carryOut does.
    auto entry = make<Entry>();
    entry->targetId = targetId;
    entry->functionIndex = funcIndex;
    entry->popLabel = function.popupText;
    entry->popIcon = function.popupIconId;
    entry->popColor = function.popupTextColor;
    entry->effectList = function.getEffectList();
    entry->isCommandAfter = isCommandSideEffect;
    return entry;
}
// Shared by misses and functions without effect. Both carry isMiss; only IsNoEffect tells them
// apart.
auto BattleLogicFunction::invalidObject(int32_t targetId, int32_t funcIndex, std::string text, In<DataVals> vals,
                                        bool isCommandSideEffect, bool isNoEffect) const -> Action {
    auto entry = make<Entry>();
    entry->functionIndex = funcIndex;
    entry->targetId = targetId;
    entry->isMiss = true;
    entry->popLabel = std::move(text);
    entry->effectList = Ids::empty();
    entry->IsNoEffect = isNoEffect;
    entry->isCommandAfter = isCommandSideEffect;
    // The values may be null here, and then the text isn't delayed.
    entry->popDelay = vals ? vals->GetParam(VAL::PopLabelDelay) : 0;
    auto record = make<BattleActionData>();
    record->setBuffData(entry);
    record->funcResult = false;
    return record;
}
auto BattleLogicFunction::getMissObject(int32_t targetId, int32_t funcIndex, In<DataVals> vals,
                                        bool isCommandSideEffect, const std::optional<std::string>& uniqueText)
    -> Action {
    auto text = uniqueText ? *uniqueText : game::text("BATTLE_MISS_FUNCTION");
    // Hiding clears the text, even one given by the caller, but the record of the miss is still
    // made.
    if (vals && vals->isHideMiss()) text.clear();
    return invalidObject(targetId, funcIndex, text, vals, isCommandSideEffect, false);
}
auto BattleLogicFunction::getNoEffectObject(int32_t targetId, int32_t funcIndex, In<DataVals> vals,
                                            bool isCommandSideEffect, const std::optional<std::string>& uniqueText)
    -> Action {
    auto text = uniqueText ? *uniqueText : game::text("BATTLE_NO_EFFECT_FUNCTION");
    // Has its own switch, so a function can hide this text and still show its misses.
    if (vals && vals->isHideNoEffect()) text.clear();
    return invalidObject(targetId, funcIndex, text, vals, isCommandSideEffect, true);
}
auto BattleLogicFunction::getInvalidObject(FunctionTargetCheck& target) -> Action {
    auto& unit = *target.funcUnit;
    bool isAfter = unit.procArg->IsCommandSideEffect();
    // Only these two reasons have something to show; any other gives null.
    switch (target.invalidType) {
    case FuncInvalidType::NoEffect:
        return getNoEffectObject(target.targetId, unit.FuncIndex(), unit.dataVals, isAfter, target.invalidText);
    case FuncInvalidType::Miss:
        return getMissObject(target.targetId, unit.FuncIndex(), unit.dataVals, isAfter, target.invalidText);
    default: return nullptr;
    }
}

// ---- what each kind does
void BattleLogicFunction::addState(const Step& step, const Options& options) {
    auto& action = step.action;
    // The first value of the function is the id of the buff, so the function must have at least
    // one value and the buff must exist.
    auto buff = table<BuffMaster>().getEntityFromId(step.function()->getValues()[0]);
    // The card type is put into the run before functionAddState receives that run. The plain kind
    // takes the type of the current command, while the other three name a fixed one.
    switch (BUFF(buff->type)) {
    case BUFF::TD_TYPE_CHANGE: step.run.tdCommandTypeChange = action->commandType; break;
    case BUFF::TD_TYPE_CHANGE_ARTS: step.run.tdCommandTypeChange = int32_t(BattleCommand::TYPE::ARTS); break;
    case BUFF::TD_TYPE_CHANGE_BUSTER: step.run.tdCommandTypeChange = int32_t(BattleCommand::TYPE::BUSTER); break;
    case BUFF::TD_TYPE_CHANGE_QUICK: step.run.tdCommandTypeChange = int32_t(BattleCommand::TYPE::QUICK); break;
    default: break;
    }
    action->addAction(functionAddState(step.run, step.actorId(), step.targetId(), buff, step.function(), step.vals(),
                                       step.index(), options.passive, step.unit.FuncType() == FUNC::ADD_STATE_SHORT,
                                       options.isShift, action->userCommandCodeId, options.isCommandSideEffect,
                                       action->treasureDvcId, options.skillId));
}
// Empty for all that isn't listed. carryOut asks here before its own switch, so a new kind of
// device damage is added here. DAMAGE_NP_COUNTER is left out because it goes through
// functionReflection.
static std::optional<DAMAGE> damageOfDevice(FUNC type) {
    switch (type) {
    case FUNC::DAMAGE_NP: return DAMAGE::ULTIM_NOMAL;
    case FUNC::DAMAGE_NP_PIERCE: return DAMAGE::ULTIM_PIERCE;
    case FUNC::DAMAGE_NP_INDIVIDUAL: return DAMAGE::ULTIM_INDIVIDUAL;
    case FUNC::DAMAGE_NP_STATE_INDIVIDUAL: return DAMAGE::ULTIM_STATE_INDIVIDUAL;
    case FUNC::DAMAGE_NP_STATE_INDIVIDUAL_FIX: return DAMAGE::ULTIM_STATE_INDIVIDUAL_FIX;
    case FUNC::DAMAGE_NP_HPRATIO_HIGH: return DAMAGE::ULTIM_HPRATIO_HIGH;
    case FUNC::DAMAGE_NP_HPRATIO_LOW: return DAMAGE::ULTIM_HPRATIO_LOW;
    case FUNC::DAMAGE_NP_SAFE: return DAMAGE::ULTIM_SAFE;
    case FUNC::DAMAGE_NP_RARE: return DAMAGE::ULTIM_RARE;
    case FUNC::DAMAGE_NP_AND_CHECK_INDIVIDUALITY: return DAMAGE::ULTIM_AND_CHECK_INDIVIDUAL;
    case FUNC::DAMAGE_NP_INDIVIDUAL_SUM: return DAMAGE::ULTIM_INDIVIDUAL_SUM;
    default: return {};
    }
}
// Reached only once the success is settled. A function either returns a record to add, changes the
// battle and shows an entry, or works on the action itself. Types not listed do nothing, yet still
// count as successful.
void BattleLogicFunction::carryOut(const Step& step) {
    auto& action = step.action;
    auto& vals = step.vals();
    auto& function = step.function();
    int32_t actorId = step.actorId(), targetId = step.targetId(), index = step.index(), value = vals->GetValue();
    bool isAfter = step.isAfter();
    auto target = data->getServantData(targetId);
    auto type = vals->funcType;
    auto add = [&](const Action& record) { action->addAction(record); };
    // The entry is handed back after it has joined the action, so the caller can still complete
    // it, as LOSS_NP does with the remaining NP.
    auto show = [&](Show how = Show::NONE) {
        auto entry = getFunctionObject(targetId, *function, index, isAfter);
        entry->procType = how;
        action->setBuffData(entry, vals);
        return entry;
    };
    auto addNoEffect = [&] { add(getNoEffectObject(targetId, index, vals, isAfter)); };

    if (auto kind = damageOfDevice(type)) return add(functionNPDamage(actorId, targetId, vals, index, int32_t(*kind)));
    switch (type) {
    case FUNC::SUB_STATE: return add(functionSubState(targetId, function, vals, index, isAfter));

    // ---- damage and HP
    case FUNC::DAMAGE: return add(functionDamage(actorId, targetId, vals, index));
    case FUNC::DAMAGE_VALUE:
    // A safe variant shares the method of the plain one and differs only in a flag; the HP losses
    // and instant deaths below follow the same pattern.
    case FUNC::DAMAGE_VALUE_SAFE:
        return add(functionValueDamage(actorId, targetId, vals, index, type == FUNC::DAMAGE_VALUE_SAFE));
    case FUNC::DAMAGE_NP_COUNTER:
        // Lets procList clear the accumulated damage at the end of the run.
        step.run.isCountered = true;
        return add(functionReflection(actorId, targetId, vals, index));
    case FUNC::GAIN_HP: return add(functionGainHp(actorId, targetId, function, vals, index, isAfter));
    case FUNC::GAIN_HP_PER: return add(functionGainHpPer(actorId, targetId, function, vals, index, isAfter));
    case FUNC::GAIN_HP_FROM_TARGETS: return add(functionGainHpFromTargets(step.run, action, step.target));
    case FUNC::LOSS_HP:
    case FUNC::LOSS_HP_SAFE:
        return add(functionlossHp(actorId, targetId, function, vals, index, type == FUNC::LOSS_HP_SAFE, isAfter));
    case FUNC::LOSS_HP_PER:
    case FUNC::LOSS_HP_PER_SAFE:
        // The same method as for a fixed loss, with the amount worked out from this target and
        // passed as the last argument.
        return add(functionlossHp(actorId, targetId, function, vals, index, type == FUNC::LOSS_HP_PER_SAFE, isAfter,
                                  getHpPerValue(*vals, target)));
    case FUNC::INSTANT_DEATH:
    case FUNC::FORCE_INSTANT_DEATH:
        return add(
            functionInstantDeath(actorId, targetId, function, vals, index, isAfter, type == FUNC::FORCE_INSTANT_DEATH));
    case FUNC::RESURRECTION: return add(functionResurrection(targetId, index, function, vals, isAfter));
    // Writes to the action itself, so there is no record to add.
    case FUNC::REVIVAL: return functionRevival(action, function, vals, index, isAfter);

    // ---- stars, gauges, turns
    case FUNC::GAIN_STAR:
    case FUNC::LOSS_STAR:
        if (type == FUNC::GAIN_STAR)
            data->addCriticalPoint(value);
        else
            data->lossCriticalPoint(value);
        // The stars belong to the battle, not to the target, which only serves as the place for
        // the display.
        show(Show::UPDATE_CRITICAL);
        return data->AddPerformedVals(vals);
    case FUNC::GAIN_NP: return add(functionGainNp(step.run, actorId, targetId, vals, value));
    case FUNC::GAIN_NP_BUFF_INDIVIDUAL_SUM:
        // The value counts once for each unit of the matching buffs' sum: a sum of 3 and a value
        // of 500 give 1500.
        return add(functionGainNp(step.run, actorId, targetId, vals,
                                  target->getSameIndiualityBuffSum(function->getValues(), true) * value));
    // The gauge is lowered first, so the entry stores what is left.
    case FUNC::LOSS_NP: target->addNp(-value, false); return show(Show::UPDATE_NP)->setSaveNp(target->np);
    case FUNC::GAIN_NP_FROM_TARGETS: return add(functionGainNpFromTargets(step.run, action, step.target));
    case FUNC::HASTEN_NPTURN: return add(functionHastenNpTurn(targetId, function, vals, index, isAfter));
    case FUNC::DELAY_NPTURN: {
        // The method needs somewhere to put the turns, but they aren't used here.
        int32_t turns = 0;
        return add(functionDelayNpTurn(targetId, function, vals, index, isAfter, turns));
    }
    case FUNC::ABSORB_NPTURN: return add(functionAbsorbNpTurn(targetId, function, action, step.target, isAfter));
    case FUNC::BREAK_GAUGE_UP:
        // Up and down share one method; the type of the record passed in gives the direction.
        return functionBreakGaugeChange(action, step.unit, step.target, make<BattleActionData::UpShiftGaugeData>());
    case FUNC::BREAK_GAUGE_DOWN:
        return functionBreakGaugeChange(action, step.unit, step.target, make<BattleActionData::DownShiftGaugeData>());

    // ---- skills, buffs, cards
    case FUNC::SHORTEN_SKILL: target->skillChageShorten(value, 0); return void(show());
    case FUNC::EXTEND_SKILL: target->skillChageExtend(value, 999); return void(show());
    case FUNC::SHORTEN_USER_EQUIP_SKILL: return UserEquipSkillTurnProgress(value);
    case FUNC::SHORTEN_BUFFTURN:
    case FUNC::EXTEND_BUFFTURN:
    case FUNC::SHORTEN_BUFFCOUNT:
    case FUNC::EXTEND_BUFFCOUNT: {
        bool isTurn = isOneOf(type, {FUNC::SHORTEN_BUFFTURN, FUNC::EXTEND_BUFFTURN});
        bool isLess = isOneOf(type, {FUNC::SHORTEN_BUFFTURN, FUNC::SHORTEN_BUFFCOUNT});
        // A value of 3 becomes -6 for shortening turns and 3 for extending a count.
        int32_t change = value * (isTurn ? 2 : 1) * (isLess ? -1 : 1); // turns are kept in halves
        // If no buff was changed, the player sees "no effect" instead of the function's own
        // display.
        if (!target->ChangeBuffValue(change, vals->GetTargetList(), isTurn, true)) return addNoEffect();
        return void(show());
    }
    case FUNC::FORCE_ALL_BUFF_NOACT:
        target->BuffData()->UpdateForceAllBuffNoAct(vals->GetParam(VAL::ShowState));
        return void(show());
    case FUNC::CARD_RESET:
        add(functionResetCommandCard(targetId, function, vals, index));
        return data->AddPerformedVals(vals);
    case FUNC::FIX_COMMANDCARD: data->SetFixCommandData(data->draw_commandlist); return void(show());
    case FUNC::DISPLAY_BUFFSTRING: return action->setBuffData(getFunctionObject(targetId, *function, index, isAfter));

    // ---- members
    case FUNC::REPLACE_MEMBER:
        // 2 stands for the enemy's side and 1 for the player's; anything else does nothing. For
        // the player, the target leaves and the chosen second target comes in.
        if (function->applyTarget == 2) return add(functionReplaceEnemyMember(function, vals, index));
        if (function->applyTarget != 1) return;
        add(functionReplaceMember(targetId, action->getPTSubTargetId(), function, vals, index));
        return data->AddPerformedVals(vals);
    case FUNC::TRANSFORM_SERVANT: return add(functionTransformServant(targetId, function, vals, index));
    case FUNC::CALL_SERVANT: return add(functionCallServant(actorId, function, vals, index, isAfter));
    case FUNC::PT_SHUFFLE:
        add(functionPtShuffle(actorId, function, vals, index));
        // The field buffs are updated by procList after the whole run, not in the middle of it.
        step.run.updateField = true;
        return data->AddPerformedVals(vals);
    case FUNC::CHANGE_SERVANT: return add(functionChangeServant(actorId, function, vals, index));
    case FUNC::SHIFT_SERVANT:
        // A servant that can't be shifted by a skill is turned away before anything about it
        // changes.
        if (target->SvtEnt()->isInvalidSkillShift()) return addNoEffect();
        return functionShiftServant(action, step.target, vals->GetParam(VAL::ShiftNpcId));
    case FUNC::MOVE_POSITION: return functionMovePosition(action, step.target);
    // Only marks the target; it isn't taken off the field at this point.
    case FUNC::WITHDRAW: target->isWithdraw = true; return;
    // Only a value of exactly 1 sets the flag, and any other clears it.
    case FUNC::SET_SYSTEM_ALIVE_FLAG: target->isSystemAlive = value == 1; return;
    case FUNC::OVERWRITE_DEAD_TYPE: target->deadtype = BattleServantData::DEADTYPE(value); return;

    // ---- the field
    case FUNC::CHANGE_BG: return add(functionChangeBg(actorId, function, vals, index));
    case FUNC::QUICK_CHANGE_BG:
        // Changes the stage at once instead of through a record. The battle's own traits of the
        // background follow only if Target is above 0.
        data->perf->changeBg(value, vals->GetValue2());
        if (vals->GetParam(VAL::Target) > 0) data->updateOverwriteBgIndividuality(value, vals->GetValue2());
        return;
    case FUNC::CHANGE_BGM:
        // The order matters: the override is set before the name is loaded, and the name is loaded
        // before it is played.
        data->setOverrideBgmData(value);
        logic->loadBgmName();
        return data->perf->playBgm(logic->CurrentBgmName());
    default: return;
    }
}
}
