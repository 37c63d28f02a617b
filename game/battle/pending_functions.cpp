// Operations that are not built yet: effect functions, reactions and AI. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/battle/ai_state.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_logic_function.h"
#include "game/battle/battle_logic_parts.h"
#include "game/battle/battle_stage.h"
#include "game/battle/conditions_information.h"

namespace game {
// Supplies placeholder bodies for AiState, AiLogic, the BattleLogicNomal, BattleLogicEnemyAi and
// BattleLogicFieldAi classes, and ConditionsInformation. Each one names itself to notBuilt, then
// returns a value-initialised result if it has one to give. Within these bodies no class calls
// another, so a thinking check does not lead to an action, nor an action to a task. Reference
// arguments such as task lists and reaction lists come back as they went in. Overloads of one name
// report the same text.
void AiState::Initialize(int32_t) { notBuilt("AiState.Initialize"); }
void AiState::changeThinking(int32_t) { notBuilt("AiState.changeThinking"); }
void AiState::setBeforeAction(AiAct::TYPE, int32_t) { notBuilt("AiState.setBeforeAction"); }
// The return type is written after the parameter list because names there are looked up inside the
// class, so a nested type needs no AiState:: in front.
auto AiState::getSaveData() const -> Ref<SaveData> {
    notBuilt("AiState.getSaveData");
    return {};
}
// Leaves the state as it was; a setSaveData followed by getSaveData does not return the same data.
void AiState::setSaveData(In<SaveData>) { notBuilt("AiState.setSaveData"); }
// The shape (LOGICTYPE, BattleData&) -> Tasks recurs in several classes. Keep it identical when
// moving a body, because a different parameter list would define an undeclared function.
auto BattleLogicNomal::taskBuffAdd(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicNomal.taskBuffAdd");
    return {};
}
auto BattleLogicNomal::checkReflectionTask(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicNomal.checkReflectionTask");
    return {};
}
auto BattleLogicNomal::taskCheckShiftServants(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicNomal.taskCheckShiftServants");
    return {};
}
// From here to createShiftServant the methods turn one task into one action record by signature.
// No record is allocated, so test the returned Ref before using it.
auto BattleLogicNomal::createStartTurn(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createStartTurn");
    return {};
}
auto BattleLogicNomal::createStartEnemyTurn(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createStartEnemyTurn");
    return {};
}
auto BattleLogicNomal::createEndTurnPlayer(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createEndTurnPlayer");
    return {};
}
auto BattleLogicNomal::createEndTurnEnemy(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createEndTurnEnemy");
    return {};
}
auto BattleLogicNomal::createBuffAddPlayer(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createBuffAddPlayer");
    return {};
}
auto BattleLogicNomal::createBuffAddEnemy(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createBuffAddEnemy");
    return {};
}
auto BattleLogicNomal::createShiftServant(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicNomal.createShiftServant");
    return {};
}
// Returns Tasks where its neighbours return a single record; the default value adds no follow-up
// work.
auto BattleLogicNomal::shiftServantTaskReaction(In<BattleLogicTask>) -> Tasks {
    notBuilt("BattleLogicNomal.shiftServantTaskReaction");
    return {};
}
// The list is passed by non-const reference but nothing is added, so no reaction is registered
// through this call.
void BattleLogicNomal::setReactionFunction(ReactionList&) { notBuilt("BattleLogicNomal.setReactionFunction"); }
auto BattleLogicNomal::getShiftableUniqueId(int32_t) const -> int32_t {
    notBuilt("BattleLogicNomal.getShiftableUniqueId");
    // Zero comes back for any argument, for example 0 for both getShiftableUniqueId(1) and
    // getShiftableUniqueId(9), so it does not identify a particular servant.
    return {};
}
auto BattleLogicNomal::CheckDeadEnemy() const -> bool {
    notBuilt("BattleLogicNomal.CheckDeadEnemy");
    return {};
}
// The pointer is not kept. Nothing here takes ownership of the BattleData or depends on how long
// it lives.
void AiLogic::Initialize(BattleData*) { notBuilt("AiLogic.Initialize"); }
// Three overloads share this name: one for a servant, one for the field, one for an AiInfo with a
// single entity. None passes its work on to checkThinkingBase.
auto AiLogic::checkThinking(In<BattleServantData>, PROC_STATE) -> bool {
    notBuilt("AiLogic.checkThinking");
    return {};
}
auto AiLogic::checkThinking(In<BattleFieldData>, PROC_STATE) -> bool {
    notBuilt("AiLogic.checkThinking");
    return {};
}
auto AiLogic::checkThinking(const AiInfo&, In<AiBaseEntity>, int32_t, int32_t) -> bool {
    notBuilt("AiLogic.checkThinking");
    return {};
}
auto AiLogic::checkThinkingBase(const AiInfo&, PROC_STATE) -> bool {
    notBuilt("AiLogic.checkThinkingBase");
    return {};
}
// The servant and field versions differ in result type as well, AiEntity against AiFieldEntity,
// while getActionBase and getBasicAct use AiBaseEntity.
auto AiLogic::getAction(In<BattleServantData>, PROC_STATE, int32_t) -> Ref<AiEntity> {
    notBuilt("AiLogic.getAction");
    return {};
}
auto AiLogic::getAction(In<BattleFieldData>, PROC_STATE, int32_t) -> Ref<AiFieldEntity> {
    notBuilt("AiLogic.getAction");
    return {};
}
// Yields a default Ref, so there is no entity whose concrete type a caller could narrow to.
auto AiLogic::getActionBase(const AiInfo&, PROC_STATE, int32_t) -> Ref<AiBaseEntity> {
    notBuilt("AiLogic.getActionBase");
    return {};
}
auto AiLogic::getBasicAct(const AiInfo&, PROC_STATE, int32_t, int32_t) -> Ref<AiBaseEntity> {
    notBuilt("AiLogic.getBasicAct");
    return {};
}
void AiLogic::updateThinkGroup(const AiInfo&, const AiState&) { notBuilt("AiLogic.updateThinkGroup"); }
// The vector is the output parameter. It is neither cleared nor appended to, so entries already in
// it survive: a list of 3 stays at 3.
void AiLogic::getTargetPosServant(std::vector<AiInterface*>&, bool, const AiInfo&, int32_t) {
    notBuilt("AiLogic.getTargetPosServant");
}
// Like AiLogic::Initialize, it lets the pointer go when the call ends; the two classes share
// nothing through it.
void BattleLogicEnemyAi::Initialize(BattleData*) { notBuilt("BattleLogicEnemyAi.Initialize"); }
auto BattleLogicEnemyAi::taskAIAttack(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicEnemyAi.taskAIAttack");
    return {};
}
auto BattleLogicEnemyAi::resetEnemyActList(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicEnemyAi.resetEnemyActList");
    return {};
}
void BattleLogicEnemyAi::resetAct() { notBuilt("BattleLogicEnemyAi.resetAct"); }
void BattleLogicEnemyAi::updateActPriorityList() { notBuilt("BattleLogicEnemyAi.updateActPriorityList"); }
void BattleLogicEnemyAi::addEnemyActPriorityList(In<BattleServantData>) {
    notBuilt("BattleLogicEnemyAi.addEnemyActPriorityList");
}
// The methods taking one int32_t and returning Tasks differ by name alone, so swapping two of them
// at a call site would still compile.
auto BattleLogicEnemyAi::taskAIEnemyMaxNp(int32_t) -> Tasks {
    notBuilt("BattleLogicEnemyAi.taskAIEnemyMaxNp");
    return {};
}
auto BattleLogicEnemyAi::procAiAct(In<BattleServantData>, In<AiEntity>, int32_t, PROC_STATE) -> Tasks {
    notBuilt("BattleLogicEnemyAi.procAiAct");
    return {};
}
auto BattleLogicEnemyAi::GetCommandArray(In<BattleServantData>) -> Ids {
    notBuilt("BattleLogicEnemyAi.GetCommandArray");
    return {};
}
auto BattleLogicEnemyAi::taskAIDead(int32_t) -> Tasks {
    notBuilt("BattleLogicEnemyAi.taskAIDead");
    return {};
}
auto BattleLogicEnemyAi::taskAIPlayerActionEnd(int32_t) -> Tasks {
    notBuilt("BattleLogicEnemyAi.taskAIPlayerActionEnd");
    return {};
}
auto BattleLogicEnemyAi::taskAIEnemyStartTurn(int32_t) -> Tasks {
    notBuilt("BattleLogicEnemyAi.taskAIEnemyStartTurn");
    return {};
}
auto BattleLogicEnemyAi::taskAIEnemyEndTurn(int32_t) -> Tasks {
    notBuilt("BattleLogicEnemyAi.taskAIEnemyEndTurn");
    return {};
}
auto BattleLogicEnemyAi::taskAIEnemyWaveStart(int32_t) -> Tasks {
    notBuilt("BattleLogicEnemyAi.taskAIEnemyWaveStart");
    return {};
}
auto BattleLogicEnemyAi::taskAIEnemyShiftAfter(int32_t) -> Tasks {
    notBuilt("BattleLogicEnemyAi.taskAIEnemyShiftAfter");
    return {};
}
// This check, checkShiftAfterLogicList and checkDeadLogicList answer false for any id, without
// looking at the AI state.
auto BattleLogicEnemyAi::checkWaveStartLogicList(int32_t) -> bool {
    notBuilt("BattleLogicEnemyAi.checkWaveStartLogicList");
    return {};
}
auto BattleLogicEnemyAi::checkShiftAfterLogicList(int32_t) -> bool {
    notBuilt("BattleLogicEnemyAi.checkShiftAfterLogicList");
    return {};
}
auto BattleLogicEnemyAi::checkDeadLogicList(int32_t) -> bool {
    notBuilt("BattleLogicEnemyAi.checkDeadLogicList");
    return {};
}
auto BattleLogicEnemyAi::createCommandRandomTask(In<BattleServantData>, int32_t, int32_t) -> Ref<BattleLogicTask> {
    notBuilt("BattleLogicEnemyAi.createCommandRandomTask");
    return {};
}
// Has the same signature as BattleLogicNomal::setReactionFunction, but the class in the reported
// text differs.
void BattleLogicFieldAi::setReactionFunction(ReactionList&) { notBuilt("BattleLogicFieldAi.setReactionFunction"); }
auto BattleLogicFieldAi::checkFieldAiTask(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicFieldAi.checkFieldAiTask");
    return {};
}
auto BattleLogicFieldAi::createBase(ActionType, int32_t) -> Tasks {
    notBuilt("BattleLogicFieldAi.createBase");
    return {};
}
auto BattleLogicFieldAi::createBaseActionTask(In<BattleLogicTask>) -> Tasks {
    notBuilt("BattleLogicFieldAi.createBaseActionTask");
    return {};
}
auto BattleLogicFieldAi::procAiAct(In<BattleFieldData>, In<AiFieldEntity>) -> Tasks {
    notBuilt("BattleLogicFieldAi.procAiAct");
    return {};
}
// Tasks& is an in-out argument: what the caller has collected so far is preserved and no script
// task joins it.
void BattleLogicFieldAi::AddAiFieldScriptTask(In<AiFieldEntity>, Tasks&, bool) {
    notBuilt("BattleLogicFieldAi.AddAiFieldScriptTask");
}
auto BattleLogicFieldAi::createDeadActionTask() -> Tasks {
    notBuilt("BattleLogicFieldAi.createDeadActionTask");
    return {};
}
auto BattleLogicFieldAi::checkFieldAiStartWave() -> Tasks {
    notBuilt("BattleLogicFieldAi.checkFieldAiStartWave");
    return {};
}
auto BattleLogicFieldAi::checkFieldAiStartTurn() -> Tasks {
    notBuilt("BattleLogicFieldAi.checkFieldAiStartTurn");
    return {};
}
// The Ids and the string come by const reference, so the caller's copies stay intact and none is
// retained.
auto BattleLogicFieldAi::makeResurrectionTask(const Ids&, In<BattleSkillInfoData>, const std::string&, bool) -> Tasks {
    notBuilt("BattleLogicFieldAi.makeResurrectionTask");
    return {};
}
auto ConditionsInformation::getCheckFunction(int32_t) -> const CheckInfo* {
    notBuilt("ConditionsInformation.getCheckFunction");
    // For a pointer the braces give nullptr. Callers must check it before dereferencing, whichever
    // type number they passed.
    return {};
}
// The comparisons share one signature, a List<double> and a List<int64_t>, which lets them be used
// interchangeably. Neither list is read, so empty and unequal lengths make no difference.
auto ConditionsInformation::isNone(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isNone");
    return {};
}
auto ConditionsInformation::isEqual(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isEqual");
    return {};
}
// Not the complement of isEqual: with the same arguments both return false, so !isEqual(a, b) is
// true while isNotEqual(a, b) is false. Do not replace one by the negation of the other.
auto ConditionsInformation::isNotEqual(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isNotEqual");
    return {};
}
auto ConditionsInformation::isHigher(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isHigher");
    return {};
}
// isHigher, isLower and isEqual are all false for the same input, so a chain of the three falls
// through to its last else.
auto ConditionsInformation::isLower(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isLower");
    return {};
}
auto ConditionsInformation::isMultiple(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isMultiple");
    return {};
}
auto ConditionsInformation::isExist(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isExist");
    return {};
}
}
