/*
 * Splits a run of functions into small objects that carry its state from the checks to the
 * outcome. BattleLogicFunction::procList takes ids and values; a ProcListInArgs holds a
 * FunctionUnitCheck per function, and that holds a FunctionTargetCheck per target. Conditions are
 * asked through a process object picked by function type, and the answers stay in those objects
 * for the linking and the execution to read. The handlers whose names begin with "function" then
 * change the battle and report through BattleActionData. What can outlive a run is the
 * FunctionArgument, with its flags and its memory of executed functions.
 */
#pragma once
// Runs the functions of a skill, treasure device, command spell or buff into an action record.
//
// Every function of a run has an index, and so has every function that another one uses; entries of the record and the
// results of the run are found by it. One run asks each function for its conditions once, links those that depend on
// each other, and then carries them out in order.
#include "game/battle/battle_action_data.h"
#include "game/masterdata/tables/battle/data_vals.h"

namespace game {
class CheckDuplicateFunction;
class BaseFunctionTypeProcess;
class FunctionUnitCheck;

// Gauge points that stand for an enemy's charge turns, and the other way round.
struct BaseNpGaugeConvert : Record {
    // Stays 0 until Init has been given the function's values. With 0 both conversions below yield
    // 0, so a converter used before Init turns an absorbed gauge into nothing without failing.
    float convertCoefficient = 0;
    virtual float Denominator() const { return 1; }
    virtual void Init(const DataVals& baseVals);
    virtual float TurnToPoint(float) const { return 0; }
    virtual float PointToTurn(float) const { return 0; }
};
struct NpPointToTurnConvert : BaseNpGaugeConvert {
    float Denominator() const override { return 100; }
    // A threshold and not a proportion: the size of `point` doesn't matter once it reaches 1. With
    // a coefficient of 2, 0.5 points give 0 turns, 1 point gives 2, and 300 points still give 2.
    float PointToTurn(float point) const override { return point >= 1 ? convertCoefficient : 0; }
};
struct NpTurnToPointConvert : BaseNpGaugeConvert {
    // Proportional, unlike the other direction: with a coefficient of 20, 3 turns give 60 points.
    // A negative turn count would give negative points, since nothing is clamped here.
    float TurnToPoint(float turn) const override { return convertCoefficient * turn; }
};
// Running total of what an absorbing function has taken. It goes by reference through AbsorbNpTurn
// and AbsorbNpPoint, so enemies that count in turns and members that count in points can add to
// the same object, with Convert bridging the two units.
struct NpGaugeAbsorbResult : Record {
    float Point = 0, Turn = 0;
    Ref<BaseNpGaugeConvert> Convert;
    explicit NpGaugeAbsorbResult(In<BaseNpGaugeConvert> convert) : Convert(convert) {}
    void AddTurn(float turn);
    void AddPoint(float point);
};

// ---- what has run already: functions marked CheckDuplicate run once per attack
struct ExecutedFunctionData : Record {
    // Both start at -1 so that a fresh entry can't be mistaken for function 0 or target 0.
    int32_t index = -1, targetId = -1;
    // An entry starts switched off. isMatch takes isCheckEnable so that the caller decides whether
    // this flag counts in the comparison.
    bool isEnable = false;
    bool isMatch(const DataVals& vals, int32_t target, bool isCheckEnable) const;
};
class CheckDuplicateFunction : public Record { // remembers nothing
public:
    virtual void Init() {}
    virtual void enableExecutedFunctions() {}
    // False means "go ahead". As this class is the default of FunctionArgument, a run whose caller
    // sets no other memory holds nothing back as a duplicate.
    virtual bool isNotExec(const DataVals&, const Ids&) { return false; }
};
class CommonCheckDuplicateFunction : public CheckDuplicateFunction {
public:
    // Begins as an empty list, so it can be searched before the first function has been saved.
    List<Ref<ExecutedFunctionData>> executedFuncList = List<Ref<ExecutedFunctionData>>::empty();
    void enableExecutedFunctions() override;
    bool isNotExec(const DataVals& vals, const Ids& targetIds) override;
    virtual bool isCheckCond(const DataVals& vals) const;
    virtual void saveExecutedFunction(const DataVals& vals, const Ids& targetIds);
    // The part that subclasses replace to look somewhere else. isNotExec stays the entry point, so
    // an override should keep to comparing and leave the saving to saveExecutedFunction; being
    // const, it can't change the list here.
    virtual bool isNotExecLocal(const DataVals& vals, const Ids& targetIds) const;
    virtual bool isExecutedFunction(const DataVals& vals) const;
    virtual bool isExecutedTarget(const DataVals& vals, int32_t targetId) const;
};

// The caller's options; several runs may share them.
struct FunctionArgument : Record {
    bool isCommandSideEffect = false, isShift = false, isPassive = false;
    // Filled from the start, because Init and the users of ProcListInArgs::CheckDuplicateFunc go
    // through it without a null test. Replace it with another object, but don't clear it.
    Ref<CheckDuplicateFunction> checkDuplicate = make<CheckDuplicateFunction>();
    virtual void Init() { checkDuplicate->Init(); }
};
struct AttackSideEffectFunctionArgument : FunctionArgument {
    int32_t buffUniqueId = -1; // whose skill runs now
    // Lists kept under a key, beside the single list that CommonCheckDuplicateFunction has. They
    // belong to the argument, so they last as long as runs go on sharing it, and buffUniqueId has
    // to be up to date before the list for the present buff is asked for.
    Dict<int32_t, List<Ref<ExecutedFunctionData>>> executedBuffFuncDic;
    AttackSideEffectFunctionArgument();
    List<Ref<ExecutedFunctionData>> getCheckBuffFuncList();
};
class AttackSideEffectCheckDuplicateFunction : public CommonCheckDuplicateFunction {
public:
    // A plain pointer back to the holder, since the argument already holds this object through
    // checkDuplicate. It mustn't be used after the argument is gone, nor be handed to a second
    // argument.
    AttackSideEffectFunctionArgument* argument; // owns this
    explicit AttackSideEffectCheckDuplicateFunction(AttackSideEffectFunctionArgument* argument) : argument(argument) {}
    void Init() override;
    bool isNotExecLocal(const DataVals& vals, const Ids& targetIds) const override;
};

// ---- one run
class ProcListInArgs : public Record {
public:
    // The function index comes first in the key, while isPrevFuncSuccess and setFuncResult take
    // the target first. The result of function 2 on target 7 is stored under {2, 7} but set with
    // setFuncResult(7, true, 2). Both are plain integers, so a swap compiles.
    std::map<std::pair<int32_t, int32_t>, bool> funcResults; // by function index and target
    Ref<FunctionArgument> externalArg = make<FunctionArgument>();
    int32_t actSetId = 0;
    bool updateField = false;
    int32_t tdCommandTypeChange = -1;
    // Owns the units of the run. The units and their targets point at each other and back at the
    // run with plain pointers, so an element must not be dropped while the run still goes on.
    List<Ref<FunctionUnitCheck>> funcUnitArray = List<Ref<FunctionUnitCheck>>::empty();
    Servants struck = Servants::empty(); // whose sleep this run has broken: marked until it ends
    bool isCountered = false;            // damage suffered was given back

    const Ref<CheckDuplicateFunction>& CheckDuplicateFunc() const { return externalArg->checkDuplicate; }
    // This and the two accessors below return references into the shared argument, even from a
    // const run. Writing through them changes the flag for other runs that hold the same argument.
    bool& IsCommandSideEffect() const { return externalArg->isCommandSideEffect; }
    bool& IsShift() const { return externalArg->isShift; }
    bool& IsPassive() const { return externalArg->isPassive; }
    // Ties the marks to the lifetime of the run: as long as somebody keeps a reference to it, the
    // struck stay marked, and early exits from a run need no clean-up of their own.
    ~ProcListInArgs() override; // takes its marks off the struck
    // The counter comes by reference because indexes are handed on from one unit to the next,
    // including those used up by dependent functions. Restarting it within a record would make two
    // functions share an index and mix up their results.
    void initFunctionUnitCheck(BattleLogicFunction& runner, const Ids& funcIds, const List<Ref<DataVals>>& vals,
                               int32_t& counter);
    // Pass the function's own index, not that index less one; stepping back is this method's job.
    bool isPrevFuncSuccess(int32_t targetId, int32_t functionIndex) const; // of the function before that one
    void setFuncResult(int32_t targetId, bool result, int32_t functionIndex);
};

enum class FuncInvalidType : int32_t { None, NoEffect, Miss }; // how it shows that nothing happened

class FunctionTargetCheck : public Record { // one function on one target
public:
    // Points back at the unit whose funcTargetArray holds this object; the unit must outlive it.
    FunctionUnitCheck* funcUnit;
    int32_t targetId;
    bool result = false;
    FuncInvalidType invalidType = FuncInvalidType::None;
    // Absent and empty differ here: absent means that no text of its own was given, which is also
    // the default of getMissObject and getNoEffectObject.
    std::optional<std::string> invalidText;
    bool isFixResult = false;
    FunctionTargetCheck(FunctionUnitCheck* unit, int32_t targetId) : funcUnit(unit), targetId(targetId) {}
    void checkFunctionTypeCondtion(BaseFunctionTypeProcess& process, BattleActionData& action);
    void reflectLinkedToSelfResult(FunctionUnitCheck& linked);
    void changeInvalid(const DataVals& vals);
    Ref<BattleActionData> getInvalidObject();
};

class FunctionUnitCheck : public Record { // one function of one run
public:
    BattleLogicFunction* logic;
    ProcListInArgs* procArg;
    Ref<DataVals> dataVals;
    // Tells "not asked yet" from "asked and refused", which `result` alone can't, as both read
    // false. A unit can be reached in its own turn and through a link, so without this flag its
    // conditions could be asked twice.
    bool isChecked = false, result = false;
    // Links in both directions between units of the same run. They own nothing; the run's
    // funcUnitArray keeps the units alive.
    std::vector<FunctionUnitCheck*> linkedToOtherList, linkedToSelfList;
    bool questFuncFlg = false;
    List<Ref<FunctionTargetCheck>> funcTargetArray = List<Ref<FunctionTargetCheck>>::empty();
    bool isLowestStarFunction = false;
    FunctionUnitCheck(BattleLogicFunction* logic, ProcListInArgs* run) : logic(logic), procArg(run) {}
    // This and FuncIndex read through dataVals, which is empty in a new unit. Call setDataVals
    // first.
    FuncList::TYPE FuncType() const { return dataVals->funcType; }
    int32_t FuncIndex() const { return dataVals->funcIndex; }
    BattleData& Data() const;
    BaseFunctionTypeProcess& FuncTypeProc() const;
    void setDataVals(int32_t& counter, int32_t functionId, In<DataVals> vals);
    // Takes the whole list because a link can lead to another unit in it. Call it when the units
    // exist and have their values and indexes, or a partner can't be found.
    void setLinkFunction(const List<Ref<FunctionUnitCheck>>& all);
    void makeTargetArray(const Ids& targetIds);
    bool checkCondtion(BattleActionData& action);
    bool checkFuncTargetResult(int32_t targetId, bool result) const;
    Ref<BattleActionData> getInvalidObject(FunctionTargetCheck& target);
    bool checkSelfCondtion(BattleActionData& action);
    bool checkLinkedToSelfCondition(BattleActionData& action);
    void reflectLinkedToSelfResult(FunctionUnitCheck& linked);
};

// ---- conditions by kind of function
class BaseBuffProcess : public Record {
public:
    // By default a buff adds no condition of its own, so a process needs to be written just for
    // kinds of buff that have one.
    virtual bool CheckCondition(BattleActionData&, FunctionTargetCheck&, BattleServantData&) { return true; }
};
class BaseFunctionTypeProcess : public Record {
public:
    BattleLogicFunction* logic = nullptr;
    virtual void init(BattleLogicFunction* runner) { logic = runner; }
    virtual bool checkCommonCondition(BattleActionData& action, FunctionTargetCheck& target);
    virtual bool checkCondition(BattleActionData& action, FunctionTargetCheck& target);
    // True for a process that has had no init yet, as `logic` is then null, and also for one that
    // was set up for another runner. After init with the same runner it turns false, so repeated
    // look-ups don't set it up again.
    bool IsNeedInit(const BattleLogicFunction* runner) const { return logic != runner; }
    bool checkExecutable(BattleActionData& action, FunctionTargetCheck& target);
    // The result can be empty, and that is the usual case: test it before calling CheckCondition,
    // and take empty as "no further condition".
    Ref<BaseBuffProcess> MakeBuffProcess(BuffList::TYPE type) const; // nothing for most
};
class CommonAddStateProcess : public BaseFunctionTypeProcess {
public:
    // Replaces the condition of the kind and leaves checkCommonCondition as it is, so what holds
    // for functions in general still applies to the adding of buffs. The two classes below inherit
    // this unchanged.
    bool checkCondition(BattleActionData& action, FunctionTargetCheck& target) override;
};
class AddStateProcess : public CommonAddStateProcess {};
class AddStateShortProcess : public CommonAddStateProcess {};

class BattleLogicFunction : public Record {
public:
    using Action = Ref<BattleActionData>;
    struct Options { // of one run; see procList
        bool passive = false, isReduceReset = false, isCommandSideEffect = false, isShift = false;
        bool isTreasureDvc = false, isBuffUpdate = false, isCreateSideEffect = false;
        // Empty unless the caller supplies one. Supply the same object to several runs when they
        // have to share flags or the memory of what has already run.
        Ref<FunctionArgument> argument;
        int32_t skillId = 0;
    };
    BattleData* data = nullptr;
    BattleLogic* logic = nullptr;
    BattleLogicTarget* logictarget = nullptr;
    // One process object per type, reused for different functions and targets. A process must
    // therefore keep nothing about a single target in its members; that belongs in
    // FunctionTargetCheck.
    Dict<int32_t, Ref<BaseFunctionTypeProcess>> dicFuncProcess; // by FuncList::TYPE

    BattleLogicFunction();
    // Ids and value strings go together by their places. Gives the same record.
    Action procList(In<BattleActionData> action, const Ids& funcIds, const List<Ref<DataVals>>& vals,
                    const Options& options);
    Ref<FunctionEntity> getFunctionEntity(int32_t id);
    FunctionMaster& getFuncMaster();
    bool isSelectTarget(int32_t uniqueId, const Ids& funcIds); // the player has to choose one
    BaseFunctionTypeProcess& getFunctionTypeProcess(FuncList::TYPE type);
    Action getMissObject(int32_t targetId, int32_t funcIndex, In<DataVals> vals, bool isCommandSideEffect,
                         const std::optional<std::string>& uniqueText = {});
    Action getNoEffectObject(int32_t targetId, int32_t funcIndex, In<DataVals> vals, bool isCommandSideEffect,
                             const std::optional<std::string>& uniqueText = {});
    Action getInvalidObject(FunctionTargetCheck& target);
    // What a function shows on one combatant; not in a record yet.
    Ref<BattleActionData::BuffData> getFunctionObject(int32_t targetId, const FunctionEntity& function,
                                                      int32_t funcIndex, bool isCommandSideEffect) const;
    // Draws whether the function succeeds. `isPrevFailed`: it didn't because the one before it had failed.
    bool checkFuncAction(const ProcListInArgs& run, int32_t actorId, int32_t targetId, const DataVals& vals,
                         bool& isPrevFailed);
    bool checkNoActionCondition(int32_t targetId, const DataVals& vals) const;

    // Mind the order of the flags: isShift comes before passive here, but functionAddState takes
    // passive, then isShort, then isShift. The compiler won't notice a swap.
    bool isDisabledBuff(bool isShift, bool passive, const DataVals& vals) const;
    bool isFailDependentLastResult(ProcListInArgs& run, int32_t targetId, const DataVals& vals) const;
    Action functionAddState(ProcListInArgs& run, int32_t actorId, int32_t targetId, In<BuffEntity> buff,
                            In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex, bool passive,
                            bool isShort, bool isShift, int64_t userCommandCodeId, bool isCommandSideEffect,
                            int32_t treasureDvcId, int32_t skillId);
    Action functionSubState(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex,
                            bool isCommandSideEffect);

    // ---- damage and HP
    Action functionDamage(int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t funcIndex);
    Action functionNPDamage(int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t funcIndex,
                            int32_t damageType);
    Action functionValueDamage(int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t funcIndex, bool isSafe);
    Action functionReflection(int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t funcIndex);
    // An `amount` of -1 stands for "none given". Pass 0 for a heal of nothing; it isn't the same
    // as leaving the argument out. functionlossHp and the turns of functionHastenNpTurn have the
    // same default.
    Action functionGainHp(int32_t actorId, int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                          int32_t funcIndex, bool isCommandSideEffect, int32_t amount = -1);
    Action functionGainHpPer(int32_t actorId, int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                             int32_t funcIndex, bool isCommandSideEffect);
    // Gets the record of the run besides the target, because the amount depends on what earlier
    // functions did to others. It has to come after them.
    Action functionGainHpFromTargets(ProcListInArgs& run, In<BattleActionData> action, FunctionTargetCheck& target);
    void SetGainHpBuff(BattleActionData& record, int32_t amount, int32_t funcIndex, In<BattleServantData> target,
                       In<FunctionEntity> function, In<DataVals> vals, bool isCommandSideEffect, bool isHideEffect);
    Action functionlossHp(int32_t actorId, int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                          int32_t funcIndex, bool isSafe, bool isCommandSideEffect, int32_t amount = -1);
    int32_t getHpPerValue(const DataVals& vals, In<BattleServantData> target) const;
    Action functionInstantDeath(int32_t actorId, int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                                int32_t funcIndex, bool isCommandSideEffect, bool noAccumulation);
    int32_t GetInstantDeathRate(int32_t rate, In<BattleServantData> target, In<BattleServantData> actor) const;
    Action functionResurrection(int32_t targetId, int32_t funcIndex, In<FunctionEntity> function, In<DataVals> vals,
                                bool isCommandSideEffect);
    void functionRevival(In<BattleActionData> action, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex,
                         bool isCommandSideEffect);
    Action createRevivalHealData(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex,
                                 bool isCommandSideEffect);

    // ---- gauges, turns, cards
    Action functionHastenNpTurn(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex,
                                bool isCommandSideEffect, int32_t turns = -1);
    // Hands back through absorbedTurns how far the gauge really moved, which can differ from what
    // the values ask for. An absorbing function should pass on this number and not the wanted one.
    Action functionDelayNpTurn(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex,
                               bool isCommandSideEffect, int32_t& absorbedTurns);
    Action functionAbsorbNpTurn(int32_t targetId, In<FunctionEntity> function, In<BattleActionData> action,
                                FunctionTargetCheck& target, bool isCommandSideEffect);
    Action functionGainNpFromTargets(ProcListInArgs& run, In<BattleActionData> action, FunctionTargetCheck& target);
    Action AbsorbNpTurn(In<BattleActionData> action, FunctionTargetCheck& target, NpGaugeAbsorbResult& result);
    Action AbsorbNpPoint(In<BattleActionData> action, FunctionTargetCheck& target, NpGaugeAbsorbResult& result);
    Action functionGainNp(ProcListInArgs& run, int32_t actorId, int32_t targetId, In<DataVals> vals, int32_t amount);
    Action functionLossNp(ProcListInArgs& run, int32_t actorId, int32_t targetId, In<DataVals> vals,
                          int32_t& lostPoints);
    Action functionResetCommandCard(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                                    int32_t funcIndex);
    void UserEquipSkillTurnProgress(int32_t turns);
    void functionBreakGaugeChange(In<BattleActionData> action, FunctionUnitCheck& unit, FunctionTargetCheck& target,
                                  In<BattleActionData::BaseShiftGaugeData> gauge);

    // ---- members and the field
    Action functionReplaceMember(int32_t outTargetId, int32_t inTargetId, In<FunctionEntity> function,
                                 In<DataVals> vals, int32_t funcIndex);
    Action functionReplaceEnemyMember(In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex);
    Action functionTransformServant(int32_t targetId, In<FunctionEntity> function, In<DataVals> vals,
                                    int32_t funcIndex);
    Action functionCallServant(int32_t actorId, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex,
                               bool isCommandSideEffect);
    Action functionPtShuffle(int32_t actorId, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex);
    Action functionChangeServant(int32_t actorId, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex);
    Action functionChangeBg(int32_t actorId, In<FunctionEntity> function, In<DataVals> vals, int32_t funcIndex);
    // Returns nothing, as does functionMovePosition: the record passed in is where the outcome can
    // go, whereas the handlers above that return an Action hand theirs back to the caller.
    void functionShiftServant(In<BattleActionData> action, FunctionTargetCheck& target, int32_t npcId);
    void functionMovePosition(In<BattleActionData> action, FunctionTargetCheck& target);

    // ---- what a hit sets off
    void setAttackSideEffect(In<BattleActionData> action, In<BattleServantData> actor, bool isTreasureDvc);
    // Takes the shared argument so that the skills of several buffs set off by one attack consult
    // the same memory. A new argument for each buff would let a function marked CheckDuplicate run
    // again.
    void setAttackSideEffectBuff(In<BattleActionData> record, In<BattleBuffData::BuffData> buff,
                                 In<AttackSideEffectFunctionArgument> argument, bool isCommandSideEffect);

private:
    struct Step; // one function on one target
    void chooseActSet(ProcListInArgs& run, const List<Ref<DataVals>>& vals);
    void runUnit(ProcListInArgs& run, In<BattleActionData> action, FunctionUnitCheck& unit, const Options& options);
    void addState(const Step& step, const Options& options);
    void addFailure(const Step& step, bool isPrevFailed);
    void carryOut(const Step& step);
    // Common ground for a miss and for no effect: the callers differ in the text and in
    // isNoEffect, so a change to how failures look belongs here.
    Action invalidObject(int32_t targetId, int32_t funcIndex, std::string text, In<DataVals> vals,
                         bool isCommandSideEffect, bool isNoEffect) const;
    Action strikeFor(int32_t amount, int32_t actorId, In<BattleServantData> target, In<DataVals> vals,
                     int32_t funcIndex, int32_t effectId, BattleServantActionHistory::TYPE kind);
    int32_t leaveAlive(int32_t amount, BattleServantData& target) const;
    // Returns the amount and tells through isHidden whether the effect is to be kept from view.
    // `vals` comes as a plain reference and so may be changed by the call.
    int32_t healOf(int32_t rate, int32_t actorId, In<BattleServantData> target, DataVals& vals, bool& isHidden) const;
    static Ref<BattleCommandData> cardOfDevice(BattleServantData& owner);
    // Works from what the record already holds, which it can't alter, so the function that the
    // dependent one relies on must have been written into it before.
    Ids targetsOfDependent(const BattleActionData& action, const DataVals& dependent) const;
    // Null in a new object; go through getFuncMaster, which returns a reference, instead of
    // reading this directly.
    FunctionMaster* master = nullptr;
};
}
