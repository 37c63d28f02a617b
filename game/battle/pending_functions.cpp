// Operations that are not built yet: effect functions, reactions and AI. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/battle/ai_state.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_logic_function.h"
#include "game/battle/battle_logic_parts.h"
#include "game/battle/battle_stage.h"
#include "game/battle/conditions_information.h"

namespace game {
void AiState::Initialize(int32_t) { notBuilt("AiState.Initialize"); }
void AiState::changeThinking(int32_t) { notBuilt("AiState.changeThinking"); }
void AiState::setBeforeAction(AiAct::TYPE, int32_t) { notBuilt("AiState.setBeforeAction"); }
auto AiState::getSaveData() const -> Ref<SaveData> {
    notBuilt("AiState.getSaveData");
    return {};
}
void AiState::setSaveData(In<SaveData>) { notBuilt("AiState.setSaveData"); }
auto ExecutedFunctionData::isMatch(const DataVals&, int32_t, bool) const -> bool {
    notBuilt("ExecutedFunctionData.isMatch");
    return {};
}
void CommonCheckDuplicateFunction::enableExecutedFunctions() {
    notBuilt("CommonCheckDuplicateFunction.enableExecutedFunctions");
}
auto CommonCheckDuplicateFunction::isNotExec(const DataVals&, const Ids&) -> bool {
    notBuilt("CommonCheckDuplicateFunction.isNotExec");
    return {};
}
auto CommonCheckDuplicateFunction::isCheckCond(const DataVals&) const -> bool {
    notBuilt("CommonCheckDuplicateFunction.isCheckCond");
    return {};
}
void CommonCheckDuplicateFunction::saveExecutedFunction(const DataVals&, const Ids&) {
    notBuilt("CommonCheckDuplicateFunction.saveExecutedFunction");
}
auto CommonCheckDuplicateFunction::isNotExecLocal(const DataVals&, const Ids&) const -> bool {
    notBuilt("CommonCheckDuplicateFunction.isNotExecLocal");
    return {};
}
auto CommonCheckDuplicateFunction::isExecutedFunction(const DataVals&) const -> bool {
    notBuilt("CommonCheckDuplicateFunction.isExecutedFunction");
    return {};
}
auto CommonCheckDuplicateFunction::isExecutedTarget(const DataVals&, int32_t) const -> bool {
    notBuilt("CommonCheckDuplicateFunction.isExecutedTarget");
    return {};
}
AttackSideEffectFunctionArgument::AttackSideEffectFunctionArgument() {
    notBuilt("AttackSideEffectFunctionArgument.AttackSideEffectFunctionArgument");
}
auto AttackSideEffectFunctionArgument::getCheckBuffFuncList() -> List<Ref<ExecutedFunctionData>> {
    notBuilt("AttackSideEffectFunctionArgument.getCheckBuffFuncList");
    return {};
}
void AttackSideEffectCheckDuplicateFunction::Init() { notBuilt("AttackSideEffectCheckDuplicateFunction.Init"); }
auto AttackSideEffectCheckDuplicateFunction::isNotExecLocal(const DataVals&, const Ids&) const -> bool {
    notBuilt("AttackSideEffectCheckDuplicateFunction.isNotExecLocal");
    return {};
}
ProcListInArgs::~ProcListInArgs() {}
void ProcListInArgs::initFunctionUnitCheck(BattleLogicFunction&, const Ids&, const List<Ref<DataVals>>&, int32_t&) {
    notBuilt("ProcListInArgs.initFunctionUnitCheck");
}
auto ProcListInArgs::isPrevFuncSuccess(int32_t, int32_t) const -> bool {
    notBuilt("ProcListInArgs.isPrevFuncSuccess");
    return {};
}
void ProcListInArgs::setFuncResult(int32_t, bool, int32_t) { notBuilt("ProcListInArgs.setFuncResult"); }
void FunctionTargetCheck::checkFunctionTypeCondtion(BaseFunctionTypeProcess&, BattleActionData&) {
    notBuilt("FunctionTargetCheck.checkFunctionTypeCondtion");
}
void FunctionTargetCheck::reflectLinkedToSelfResult(FunctionUnitCheck&) {
    notBuilt("FunctionTargetCheck.reflectLinkedToSelfResult");
}
void FunctionTargetCheck::changeInvalid(const DataVals&) { notBuilt("FunctionTargetCheck.changeInvalid"); }
auto FunctionTargetCheck::getInvalidObject() -> Ref<BattleActionData> {
    notBuilt("FunctionTargetCheck.getInvalidObject");
    return {};
}
auto FunctionUnitCheck::Data() const -> BattleData& {
    notBuilt("FunctionUnitCheck.Data");
    throwMissing("FunctionUnitCheck.Data");
}
auto FunctionUnitCheck::FuncTypeProc() const -> BaseFunctionTypeProcess& {
    notBuilt("FunctionUnitCheck.FuncTypeProc");
    throwMissing("FunctionUnitCheck.FuncTypeProc");
}
void FunctionUnitCheck::setDataVals(int32_t&, int32_t, In<DataVals>) { notBuilt("FunctionUnitCheck.setDataVals"); }
void FunctionUnitCheck::setLinkFunction(const List<Ref<FunctionUnitCheck>>&) {
    notBuilt("FunctionUnitCheck.setLinkFunction");
}
void FunctionUnitCheck::makeTargetArray(const Ids&) { notBuilt("FunctionUnitCheck.makeTargetArray"); }
auto FunctionUnitCheck::checkCondtion(BattleActionData&) -> bool {
    notBuilt("FunctionUnitCheck.checkCondtion");
    return {};
}
auto FunctionUnitCheck::checkFuncTargetResult(int32_t, bool) const -> bool {
    notBuilt("FunctionUnitCheck.checkFuncTargetResult");
    return {};
}
auto FunctionUnitCheck::getInvalidObject(FunctionTargetCheck&) -> Ref<BattleActionData> {
    notBuilt("FunctionUnitCheck.getInvalidObject");
    return {};
}
auto FunctionUnitCheck::checkSelfCondtion(BattleActionData&) -> bool {
    notBuilt("FunctionUnitCheck.checkSelfCondtion");
    return {};
}
auto FunctionUnitCheck::checkLinkedToSelfCondition(BattleActionData&) -> bool {
    notBuilt("FunctionUnitCheck.checkLinkedToSelfCondition");
    return {};
}
void FunctionUnitCheck::reflectLinkedToSelfResult(FunctionUnitCheck&) {
    notBuilt("FunctionUnitCheck.reflectLinkedToSelfResult");
}
auto BaseFunctionTypeProcess::checkCommonCondition(BattleActionData&, FunctionTargetCheck&) -> bool {
    notBuilt("BaseFunctionTypeProcess.checkCommonCondition");
    return {};
}
auto BaseFunctionTypeProcess::checkCondition(BattleActionData&, FunctionTargetCheck&) -> bool {
    notBuilt("BaseFunctionTypeProcess.checkCondition");
    return {};
}
auto BaseFunctionTypeProcess::checkExecutable(BattleActionData&, FunctionTargetCheck&) -> bool {
    notBuilt("BaseFunctionTypeProcess.checkExecutable");
    return {};
}
BattleLogicFunction::BattleLogicFunction() { notBuilt("BattleLogicFunction.BattleLogicFunction"); }
auto BattleLogicFunction::procList(In<BattleActionData>, const Ids&, const List<Ref<DataVals>>&, const Options&)
    -> Action {
    notBuilt("BattleLogicFunction.procList");
    return {};
}
auto BattleLogicFunction::getFunctionEntity(int32_t) -> Ref<FunctionEntity> {
    notBuilt("BattleLogicFunction.getFunctionEntity");
    return {};
}
auto BattleLogicFunction::getFuncMaster() -> FunctionMaster& {
    notBuilt("BattleLogicFunction.getFuncMaster");
    throwMissing("BattleLogicFunction.getFuncMaster");
}
auto BattleLogicFunction::getFunctionTypeProcess(FuncList::TYPE) -> BaseFunctionTypeProcess& {
    notBuilt("BattleLogicFunction.getFunctionTypeProcess");
    throwMissing("BattleLogicFunction.getFunctionTypeProcess");
}
auto BattleLogicFunction::isSelectTarget(int32_t, const Ids&) -> bool {
    notBuilt("BattleLogicFunction.isSelectTarget");
    return {};
}
auto BattleLogicFunction::getMissObject(int32_t, int32_t, In<DataVals>, bool, const std::optional<std::string>&)
    -> Action {
    notBuilt("BattleLogicFunction.getMissObject");
    return {};
}
auto BattleLogicFunction::getNoEffectObject(int32_t, int32_t, In<DataVals>, bool, const std::optional<std::string>&)
    -> Action {
    notBuilt("BattleLogicFunction.getNoEffectObject");
    return {};
}
auto BattleLogicFunction::getInvalidObject(FunctionTargetCheck&) -> Action {
    notBuilt("BattleLogicFunction.getInvalidObject");
    return {};
}
auto BattleLogicFunction::getFunctionObject(int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool) -> Action {
    notBuilt("BattleLogicFunction.getFunctionObject");
    return {};
}
auto BattleLogicFunction::checkFuncAction(ProcListInArgs&, int32_t, const DataVals&, int32_t) -> bool {
    notBuilt("BattleLogicFunction.checkFuncAction");
    return {};
}
auto BattleLogicFunction::checkNoActionCondition(ProcListInArgs&, In<BattleServantData>, const DataVals&) -> bool {
    notBuilt("BattleLogicFunction.checkNoActionCondition");
    return {};
}
auto BattleLogicFunction::functionDamage(int32_t, int32_t, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionDamage");
    return {};
}
auto BattleLogicFunction::functionNPDamage(int32_t, int32_t, In<DataVals>, int32_t, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionNPDamage");
    return {};
}
auto BattleLogicFunction::functionValueDamage(int32_t, int32_t, In<DataVals>, int32_t, bool) -> Action {
    notBuilt("BattleLogicFunction.functionValueDamage");
    return {};
}
auto BattleLogicFunction::functionReflection(int32_t, int32_t, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionReflection");
    return {};
}
auto BattleLogicFunction::functionGainHp(int32_t, int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool, int32_t)
    -> Action {
    notBuilt("BattleLogicFunction.functionGainHp");
    return {};
}
auto BattleLogicFunction::functionGainHpPer(int32_t, int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool)
    -> Action {
    notBuilt("BattleLogicFunction.functionGainHpPer");
    return {};
}
auto BattleLogicFunction::functionGainHpFromTargets(ProcListInArgs&, In<BattleActionData>, FunctionTargetCheck&)
    -> Action {
    notBuilt("BattleLogicFunction.functionGainHpFromTargets");
    return {};
}
void BattleLogicFunction::SetGainHpBuff(BattleActionData&, int32_t, int32_t, In<BattleServantData>, In<FunctionEntity>,
                                        In<DataVals>, bool, bool) {
    notBuilt("BattleLogicFunction.SetGainHpBuff");
}
auto BattleLogicFunction::functionlossHp(int32_t, int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool, bool,
                                         int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionlossHp");
    return {};
}
auto BattleLogicFunction::getHpPerValue(const DataVals&, In<BattleServantData>) const -> int32_t {
    notBuilt("BattleLogicFunction.getHpPerValue");
    return {};
}
auto BattleLogicFunction::functionInstantDeath(int32_t, int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool, bool)
    -> Action {
    notBuilt("BattleLogicFunction.functionInstantDeath");
    return {};
}
auto BattleLogicFunction::GetInstantDeathRate(int32_t, In<BattleServantData>, In<BattleServantData>) const -> int32_t {
    notBuilt("BattleLogicFunction.GetInstantDeathRate");
    return {};
}
auto BattleLogicFunction::functionResurrection(int32_t, int32_t, In<FunctionEntity>, In<DataVals>, bool) -> Action {
    notBuilt("BattleLogicFunction.functionResurrection");
    return {};
}
void BattleLogicFunction::functionRevival(In<BattleActionData>, In<FunctionEntity>, In<DataVals>, int32_t, bool) {
    notBuilt("BattleLogicFunction.functionRevival");
}
auto BattleLogicFunction::createRevivalHealData(int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool) -> Action {
    notBuilt("BattleLogicFunction.createRevivalHealData");
    return {};
}
auto BattleLogicFunction::functionHastenNpTurn(int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool, int32_t)
    -> Action {
    notBuilt("BattleLogicFunction.functionHastenNpTurn");
    return {};
}
auto BattleLogicFunction::functionDelayNpTurn(int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool, int32_t&)
    -> Action {
    notBuilt("BattleLogicFunction.functionDelayNpTurn");
    return {};
}
auto BattleLogicFunction::functionAbsorbNpTurn(int32_t, In<FunctionEntity>, In<BattleActionData>, FunctionTargetCheck&,
                                               bool) -> Action {
    notBuilt("BattleLogicFunction.functionAbsorbNpTurn");
    return {};
}
auto BattleLogicFunction::functionGainNpFromTargets(ProcListInArgs&, In<BattleActionData>, FunctionTargetCheck&)
    -> Action {
    notBuilt("BattleLogicFunction.functionGainNpFromTargets");
    return {};
}
auto BattleLogicFunction::AbsorbNpTurn(In<BattleActionData>, FunctionTargetCheck&, NpGaugeAbsorbResult&) -> Action {
    notBuilt("BattleLogicFunction.AbsorbNpTurn");
    return {};
}
auto BattleLogicFunction::AbsorbNpPoint(In<BattleActionData>, FunctionTargetCheck&, NpGaugeAbsorbResult&) -> Action {
    notBuilt("BattleLogicFunction.AbsorbNpPoint");
    return {};
}
auto BattleLogicFunction::functionGainNp(ProcListInArgs&, int32_t, int32_t, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionGainNp");
    return {};
}
auto BattleLogicFunction::functionLossNp(ProcListInArgs&, int32_t, int32_t, In<DataVals>, int32_t&) -> Action {
    notBuilt("BattleLogicFunction.functionLossNp");
    return {};
}
auto BattleLogicFunction::functionResetCommandCard(int32_t, In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionResetCommandCard");
    return {};
}
void BattleLogicFunction::UserEquipSkillTurnProgress(int32_t) {
    notBuilt("BattleLogicFunction.UserEquipSkillTurnProgress");
}
void BattleLogicFunction::functionBreakGaugeChange(In<BattleActionData>, FunctionUnitCheck&, FunctionTargetCheck&,
                                                   In<BattleActionData::BaseShiftGaugeData>) {
    notBuilt("BattleLogicFunction.functionBreakGaugeChange");
}
auto BattleLogicFunction::functionReplaceMember(int32_t, int32_t, In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionReplaceMember");
    return {};
}
auto BattleLogicFunction::functionReplaceEnemyMember(In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionReplaceEnemyMember");
    return {};
}
auto BattleLogicFunction::functionTransformServant(int32_t, In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionTransformServant");
    return {};
}
auto BattleLogicFunction::functionCallServant(int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool) -> Action {
    notBuilt("BattleLogicFunction.functionCallServant");
    return {};
}
auto BattleLogicFunction::functionPtShuffle(int32_t, In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionPtShuffle");
    return {};
}
auto BattleLogicFunction::functionChangeServant(int32_t, In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionChangeServant");
    return {};
}
auto BattleLogicFunction::functionChangeBg(int32_t, In<FunctionEntity>, In<DataVals>, int32_t) -> Action {
    notBuilt("BattleLogicFunction.functionChangeBg");
    return {};
}
void BattleLogicFunction::functionShiftServant(In<BattleActionData>, FunctionTargetCheck&, int32_t) {
    notBuilt("BattleLogicFunction.functionShiftServant");
}
void BattleLogicFunction::functionMovePosition(In<BattleActionData>, FunctionTargetCheck&) {
    notBuilt("BattleLogicFunction.functionMovePosition");
}
void BattleLogicFunction::setAttackSideEffect(In<BattleActionData>, In<BattleServantData>, bool) {
    notBuilt("BattleLogicFunction.setAttackSideEffect");
}
void BattleLogicFunction::setAttackSideEffectBuff(In<BattleActionData>, In<BattleBuffData::BuffData>,
                                                  In<AttackSideEffectFunctionArgument>, bool) {
    notBuilt("BattleLogicFunction.setAttackSideEffectBuff");
}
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
auto BattleLogicNomal::shiftServantTaskReaction(In<BattleLogicTask>) -> Tasks {
    notBuilt("BattleLogicNomal.shiftServantTaskReaction");
    return {};
}
void BattleLogicNomal::setReactionFunction(ReactionList&) { notBuilt("BattleLogicNomal.setReactionFunction"); }
auto BattleLogicNomal::getShiftableUniqueId(int32_t) const -> int32_t {
    notBuilt("BattleLogicNomal.getShiftableUniqueId");
    return {};
}
auto BattleLogicNomal::CheckDeadEnemy() const -> bool {
    notBuilt("BattleLogicNomal.CheckDeadEnemy");
    return {};
}
auto BattleLogicSkill::taskSkill(In<BattleSkillInfoData>, const Ids&, const Ids&, bool) -> Tasks {
    notBuilt("BattleLogicSkill.taskSkill");
    return {};
}
auto BattleLogicSkill::createSkillData(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicSkill.createSkillData");
    return {};
}
void BattleLogicSkill::actPassiveSkill(In<BattleSkillInfoData>, bool) { notBuilt("BattleLogicSkill.actPassiveSkill"); }
auto BattleLogicSkill::taskCommandSpell(int32_t, int32_t, const Ids&) -> Tasks {
    notBuilt("BattleLogicSkill.taskCommandSpell");
    return {};
}
auto BattleLogicSkill::createCommandSpell(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicSkill.createCommandSpell");
    return {};
}
auto BattleLogicSkill::checkConditions(In<BattleSkillInfoData>, std::string&) -> bool {
    notBuilt("BattleLogicSkill.checkConditions");
    return {};
}
auto BattleLogicSkill::getQuestBehaviorSkillTask() -> Tasks {
    notBuilt("BattleLogicSkill.getQuestBehaviorSkillTask");
    return {};
}
auto BattleLogicSkill::getGimmickTask() -> Tasks {
    notBuilt("BattleLogicSkill.getGimmickTask");
    return {};
}
auto BattleLogicSkill::GetHitGimmickSkillId(const Ids&) -> int32_t {
    notBuilt("BattleLogicSkill.GetHitGimmickSkillId");
    return {};
}
auto BattleLogicSpecial::taskTresureDvc(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicSpecial.taskTresureDvc");
    return {};
}
auto BattleLogicSpecial::taskTresureDvcAlways(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicSpecial.taskTresureDvcAlways");
    return {};
}
auto BattleLogicSpecial::taskEnemyTresureDvc(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicSpecial.taskEnemyTresureDvc");
    return {};
}
auto BattleLogicSpecial::taskEnemyTresureDvcAlways(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicSpecial.taskEnemyTresureDvcAlways");
    return {};
}
auto BattleLogicSpecial::createSpecialData(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicSpecial.createSpecialData");
    return {};
}
auto BattleLogicReaction::checkChangeApp() -> Tasks {
    notBuilt("BattleLogicReaction.checkChangeApp");
    return {};
}
auto BattleLogicReaction::checkResurrection() -> Tasks {
    notBuilt("BattleLogicReaction.checkResurrection");
    return {};
}
auto BattleLogicReaction::checkWithdraw() -> Tasks {
    notBuilt("BattleLogicReaction.checkWithdraw");
    return {};
}
auto BattleLogicReaction::checkDead() -> Tasks {
    notBuilt("BattleLogicReaction.checkDead");
    return {};
}
auto BattleLogicReaction::getChangeAppearance(In<BattleServantData>, bool) -> Tasks {
    notBuilt("BattleLogicReaction.getChangeAppearance");
    return {};
}
auto BattleLogicReaction::createResurrection(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicReaction.createResurrection");
    return {};
}
auto BattleLogicReaction::createDeadMotion(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicReaction.createDeadMotion");
    return {};
}
auto BattleLogicReaction::createWithdraw(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicReaction.createWithdraw");
    return {};
}
auto BattleLogicReaction::createChangeApp(In<BattleLogicTask>) -> Ref<BattleActionData> {
    notBuilt("BattleLogicReaction.createChangeApp");
    return {};
}
auto BattleLogicReaction::createTaskDead(int32_t) -> Tasks {
    notBuilt("BattleLogicReaction.createTaskDead");
    return {};
}
auto BattleLogicReaction::createTaskGuts(int32_t) -> Tasks {
    notBuilt("BattleLogicReaction.createTaskGuts");
    return {};
}
auto BattleLogicReaction::createTaskProcBuffDead(int32_t) -> Tasks {
    notBuilt("BattleLogicReaction.createTaskProcBuffDead");
    return {};
}
auto BattleLogicReaction::checkPlayerActionEnd(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicReaction.checkPlayerActionEnd");
    return {};
}
auto BattleLogicReaction::checkEnemyStartTurn(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicReaction.checkEnemyStartTurn");
    return {};
}
auto BattleLogicReaction::checkEnemyEndTurn(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicReaction.checkEnemyEndTurn");
    return {};
}
auto BattleLogicReaction::checkEnemyWaveStart(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicReaction.checkEnemyWaveStart");
    return {};
}
auto BattleLogicReaction::checkEnemyShiftAfter(LOGICTYPE, BattleData&) -> Tasks {
    notBuilt("BattleLogicReaction.checkEnemyShiftAfter");
    return {};
}
void AiLogic::Initialize(BattleData*) { notBuilt("AiLogic.Initialize"); }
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
auto AiLogic::getAction(In<BattleServantData>, PROC_STATE, int32_t) -> Ref<AiEntity> {
    notBuilt("AiLogic.getAction");
    return {};
}
auto AiLogic::getAction(In<BattleFieldData>, PROC_STATE, int32_t) -> Ref<AiFieldEntity> {
    notBuilt("AiLogic.getAction");
    return {};
}
auto AiLogic::getActionBase(const AiInfo&, PROC_STATE, int32_t) -> Ref<AiBaseEntity> {
    notBuilt("AiLogic.getActionBase");
    return {};
}
auto AiLogic::getBasicAct(const AiInfo&, PROC_STATE, int32_t, int32_t) -> Ref<AiBaseEntity> {
    notBuilt("AiLogic.getBasicAct");
    return {};
}
void AiLogic::updateThinkGroup(const AiInfo&, const AiState&) { notBuilt("AiLogic.updateThinkGroup"); }
void AiLogic::getTargetPosServant(std::vector<AiInterface*>&, bool, const AiInfo&, int32_t) {
    notBuilt("AiLogic.getTargetPosServant");
}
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
auto BattleLogicFieldAi::makeResurrectionTask(const Ids&, In<BattleSkillInfoData>, const std::string&, bool) -> Tasks {
    notBuilt("BattleLogicFieldAi.makeResurrectionTask");
    return {};
}
auto ConditionsInformation::getCheckFunction(int32_t) -> const CheckInfo* {
    notBuilt("ConditionsInformation.getCheckFunction");
    return {};
}
auto ConditionsInformation::isNone(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isNone");
    return {};
}
auto ConditionsInformation::isEqual(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isEqual");
    return {};
}
auto ConditionsInformation::isNotEqual(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isNotEqual");
    return {};
}
auto ConditionsInformation::isHigher(const List<double>&, const List<int64_t>&) -> bool {
    notBuilt("ConditionsInformation.isHigher");
    return {};
}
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
