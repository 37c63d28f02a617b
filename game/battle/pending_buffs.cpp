// Operations that are not built yet: buffs and numbers. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_buff_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_logic_function.h"
#include "game/battle/battle_logic_parts.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_stage.h"

namespace game {
auto BattleActionEffect::BaseServant::GetServant(BattleData&) const -> Ref<BattleServantData> {
    notBuilt("BaseServant.GetServant");
    return {};
}
void BattleActionEffect::BaseServant::AfterEffectProc(BattleData&) { notBuilt("BaseServant.AfterEffectProc"); }
auto BattleActionEffect::MaxHpBuffServant::InitBuff(const BattleBuffData::Buffs&, int32_t, int32_t)
    -> Ref<MaxHpBuffServant> {
    notBuilt("MaxHpBuffServant.InitBuff");
    return {};
}
void BattleActionEffect::MaxHpBuffServant::PreActionProc(BattleData&) { notBuilt("MaxHpBuffServant.PreActionProc"); }
void BattleActionEffect::AddChangeMaxHpBuff::PartialAfterEffectProc(BattleData&, BattleServantData&) {
    notBuilt("AddChangeMaxHpBuff.PartialAfterEffectProc");
}
void BattleActionEffect::AddChangeMaxHpBuff::PartialPreActionProc(BattleData&, BattleServantData&) {
    notBuilt("AddChangeMaxHpBuff.PartialPreActionProc");
}
void BattleActionEffect::SubChangeMaxHpBuff::PartialAfterEffectProc(BattleData&, BattleServantData&) {
    notBuilt("SubChangeMaxHpBuff.PartialAfterEffectProc");
}
void BattleActionEffect::SubChangeMaxHpBuff::PartialPreActionProc(BattleData&, BattleServantData&) {
    notBuilt("SubChangeMaxHpBuff.PartialPreActionProc");
}
void BattleActionEffect::LossHPFunc::PartialAfterEffectProc(BattleData&, BattleServantData&) {
    notBuilt("LossHPFunc.PartialAfterEffectProc");
}
void BattleBuffData::BuffData::setShowState(int32_t) { notBuilt("BuffData.setShowState"); }
auto BattleBuffData::BuffData::GetIndividualty() const -> Ids {
    notBuilt("BuffData.GetIndividualty");
    return {};
}
auto BattleBuffData::BuffData::isEffectBuff() const -> bool {
    notBuilt("BuffData.isEffectBuff");
    return {};
}
auto BattleBuffData::BuffData::CheckCond(BattleBuffData&, const BuffList::ActInfo&, const Ids&, const Ids&, bool)
    -> bool {
    notBuilt("BuffData.CheckCond");
    return {};
}
auto BattleBuffData::BuffData::CheckCond(BattleBuffData&, const BuffList::ActInfo&, const Ids&, const Ids&, bool,
                                         int32_t&) -> bool {
    notBuilt("BuffData.CheckCond");
    return {};
}
auto BattleBuffData::BuffData::checkRelationOrder(In<BuffData>, bool) const -> int32_t {
    notBuilt("BuffData.checkRelationOrder");
    return {};
}
BattleBuffData::ShowBuffData::ShowBuffData(const BuffData&) { notBuilt("ShowBuffData.ShowBuffData"); }
void BattleBuffData::SkillRankChangeData::Update() { notBuilt("SkillRankChangeData.Update"); }
auto BattleBuffData::SkillRankChangeData::GetLogicRankUpCount() -> int32_t {
    notBuilt("SkillRankChangeData.GetLogicRankUpCount");
    return {};
}
void BattleBuffData::SkillRankChangeData::UseBuff() { notBuilt("SkillRankChangeData.UseBuff"); }
void BattleBuffData::SkillRankChangeData::RevertUnusedBuff(const Buffs&) {
    notBuilt("SkillRankChangeData.RevertUnusedBuff");
}
void BattleBuffData::SkillRankChangeData::UpdateAddRightAfter(bool) {
    notBuilt("SkillRankChangeData.UpdateAddRightAfter");
}
void BattleBuffData::Initialize() { notBuilt("BattleBuffData.Initialize"); }
void BattleBuffData::addBuff(In<BuffData>, bool, bool) { notBuilt("BattleBuffData.addBuff"); }
void BattleBuffData::AddForceBuff(const Buffs&) { notBuilt("BattleBuffData.AddForceBuff"); }
void BattleBuffData::DelForceBuff(const Buffs&) { notBuilt("BattleBuffData.DelForceBuff"); }
void BattleBuffData::UpdateForceBuff(In<BuffData>, bool) { notBuilt("BattleBuffData.UpdateForceBuff"); }
void BattleBuffData::clearActiveBuff() { notBuilt("BattleBuffData.clearActiveBuff"); }
void BattleBuffData::clearAuraBuff() { notBuilt("BattleBuffData.clearAuraBuff"); }
auto BattleBuffData::getPassiveList() const -> Buffs {
    notBuilt("BattleBuffData.getPassiveList");
    return {};
}
auto BattleBuffData::getActiveList() const -> Buffs {
    notBuilt("BattleBuffData.getActiveList");
    return {};
}
auto BattleBuffData::getPassiveListDebug() const -> Buffs {
    notBuilt("BattleBuffData.getPassiveListDebug");
    return {};
}
auto BattleBuffData::getActiveListDebug() const -> Buffs {
    notBuilt("BattleBuffData.getActiveListDebug");
    return {};
}
auto BattleBuffData::getAuraBuffList() const -> Buffs {
    notBuilt("BattleBuffData.getAuraBuffList");
    return {};
}
auto BattleBuffData::checkAuraBuff() const -> bool {
    notBuilt("BattleBuffData.checkAuraBuff");
    return {};
}
void BattleBuffData::updateAuraBuffList() { notBuilt("BattleBuffData.updateAuraBuffList"); }
auto BattleBuffData::IsCheckActState(int32_t) const -> bool {
    notBuilt("BattleBuffData.IsCheckActState");
    return {};
}
auto BattleBuffData::OnStateWithAuraConditionCheck(In<BuffData>, int32_t) -> bool {
    notBuilt("BattleBuffData.OnStateWithAuraConditionCheck");
    return {};
}
auto BattleBuffData::OffStateWithAuraConditionCheck(In<BuffData>, int32_t) -> bool {
    notBuilt("BattleBuffData.OffStateWithAuraConditionCheck");
    return {};
}
void BattleBuffData::ApplyBuffData(In<BuffData>, const Buffs&) { notBuilt("BattleBuffData.ApplyBuffData"); }
auto BattleBuffData::IsUnfix(In<BuffData>) const -> bool {
    notBuilt("BattleBuffData.IsUnfix");
    return {};
}
auto BattleBuffData::buffMst() const -> BuffMaster& {
    notBuilt("BattleBuffData.buffMst");
    throwMissing("BattleBuffData.buffMst");
}
auto BattleBuffData::getSaveData() const -> Ref<SaveData> {
    notBuilt("BattleBuffData.getSaveData");
    return {};
}
void BattleBuffData::setSaveData(In<SaveData>) { notBuilt("BattleBuffData.setSaveData"); }
auto BattleBuffData::turnProgressing(BattleLogic&) -> Buffs {
    notBuilt("BattleBuffData.turnProgressing");
    return {};
}
void BattleBuffData::turnProgressingIncrease() { notBuilt("BattleBuffData.turnProgressingIncrease"); }
void BattleBuffData::turnProgressingIncreaseCalc(In<BuffData>) {
    notBuilt("BattleBuffData.turnProgressingIncreaseCalc");
}
void BattleBuffData::usedProgressing() { notBuilt("BattleBuffData.usedProgressing"); }
void BattleBuffData::usedProgressingGuts() { notBuilt("BattleBuffData.usedProgressingGuts"); }
void BattleBuffData::UsedProgressing(const Buffs&) { notBuilt("BattleBuffData.UsedProgressing"); }
void BattleBuffData::RemoveProgressingBuffList(const Buffs&) { notBuilt("BattleBuffData.RemoveProgressingBuffList"); }
auto BattleBuffData::checkBuffClear(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.checkBuffClear");
    return {};
}
auto BattleBuffData::removeLinkageBuff(const Buffs&) -> Buffs {
    notBuilt("BattleBuffData.removeLinkageBuff");
    return {};
}
auto BattleBuffData::checkSameElement(int32_t, const Ids&) -> bool {
    notBuilt("BattleBuffData.checkSameElement");
    return {};
}
void BattleBuffData::syncLinkageBuffChangeParam(const Buffs&) { notBuilt("BattleBuffData.syncLinkageBuffChangeParam"); }
void BattleBuffData::syncLinkageBuffChangeParam(In<BuffData>, const Buffs&, Buffs&) {
    notBuilt("BattleBuffData.syncLinkageBuffChangeParam");
}
auto BattleBuffData::UseProgressingDoNotAct(BattleServantData&, bool) -> Ref<BattleActionData> {
    notBuilt("BattleBuffData.UseProgressingDoNotAct");
    return {};
}
auto BattleBuffData::UseFieldProgressingDoNotAct(BattleServantData&, int32_t) -> Ref<Record> {
    notBuilt("BattleBuffData.UseFieldProgressingDoNotAct");
    return {};
}
auto BattleBuffData::subBuffFromIndividualites(const Ids&, int32_t, int32_t, Buffs&) -> bool {
    notBuilt("BattleBuffData.subBuffFromIndividualites");
    return {};
}
void BattleBuffData::InitializeShift(int32_t, const Ids&) { notBuilt("BattleBuffData.InitializeShift"); }
auto BattleBuffData::checkShiftClear(In<BuffData>, const Ids&) const -> bool {
    notBuilt("BattleBuffData.checkShiftClear");
    return {};
}
void BattleBuffData::RemoveClassPassive(const Ids&) { notBuilt("BattleBuffData.RemoveClassPassive"); }
auto BattleBuffData::isGuts(Ref<BuffData>&) -> bool {
    notBuilt("BattleBuffData.isGuts");
    return {};
}
auto BattleBuffData::checkGutsBuffSuccessfulIndividual(const Buffs&, Ref<BuffData>&) -> bool {
    notBuilt("BattleBuffData.checkGutsBuffSuccessfulIndividual");
    return {};
}
auto BattleBuffData::checkGutsBuffSuccessful(In<BuffData>, bool) -> bool {
    notBuilt("BattleBuffData.checkGutsBuffSuccessful");
    return {};
}
auto BattleBuffData::getBuffSuccessfulIndividual(const Buffs&) -> Ref<BuffData> {
    notBuilt("BattleBuffData.getBuffSuccessfulIndividual");
    return {};
}
auto BattleBuffData::useGuts(int32_t, std::string&) -> int32_t {
    notBuilt("BattleBuffData.useGuts");
    return {};
}
void BattleBuffData::AddResumptionHpFromLossMaxHp(int32_t) { notBuilt("BattleBuffData.AddResumptionHpFromLossMaxHp"); }
auto BattleBuffData::getResumptionHpFromLossMaxHp(bool) -> int32_t {
    notBuilt("BattleBuffData.getResumptionHpFromLossMaxHp");
    return {};
}
void BattleBuffData::checkAndAddResumptionHpFromLossMaxHp(const Buffs&) {
    notBuilt("BattleBuffData.checkAndAddResumptionHpFromLossMaxHp");
}
void BattleBuffData::CheckAndUpdateFieldIndividualityBuff(const Buffs&, BattleLogic&) {
    notBuilt("BattleBuffData.CheckAndUpdateFieldIndividualityBuff");
}
auto BattleBuffData::checkConditions(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.checkConditions");
    return {};
}
auto BattleBuffData::isContainConditionsHp(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isContainConditionsHp");
    return {};
}
auto BattleBuffData::isContainConditionIndividuality(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isContainConditionIndividuality");
    return {};
}
auto BattleBuffData::isConditionHp(In<BuffData>, int32_t, int32_t) -> bool {
    notBuilt("BattleBuffData.isConditionHp");
    return {};
}
auto BattleBuffData::isConditionIndividuality(In<BuffData>, const Ids&, const Ids&, const Ids&) -> bool {
    notBuilt("BattleBuffData.isConditionIndividuality");
    return {};
}
void BattleBuffData::changeBuffStateIfNeeded(int32_t, int32_t, const Ids&, const Ids&, const Ids&, BattleServantData&,
                                             BattleLogic&) {
    notBuilt("BattleBuffData.changeBuffStateIfNeeded");
}
void BattleBuffData::checkFieldBuff(const Ids&, In<FieldAliveServantData>, BattleLogic&) {
    notBuilt("BattleBuffData.checkFieldBuff");
}
void BattleBuffData::checkFieldAlive(In<FieldAliveServantData>, const Buffs&, BattleLogic&) {
    notBuilt("BattleBuffData.checkFieldAlive");
}
void BattleBuffData::UpdateForceAllBuffNoAct(int32_t) { notBuilt("BattleBuffData.UpdateForceAllBuffNoAct"); }
auto BattleBuffData::getCalculationParam(const BuffList::ActInfo&, const Ids&, BuffInterface*, const Ids&, int32_t&,
                                         bool&, std::optional<std::string>&, int32_t&) -> int32_t {
    notBuilt("BattleBuffData.getCalculationParam");
    return {};
}
auto BattleBuffData::getActValue(BuffList::ACTION, const Ids&) -> int32_t {
    notBuilt("BattleBuffData.getActValue");
    return {};
}
auto BattleBuffData::getActValue(BuffList::ACTION, const Ids&, bool&) -> int32_t {
    notBuilt("BattleBuffData.getActValue");
    return {};
}
auto BattleBuffData::getActValue(BuffList::ACTION, const Ids&, bool&, std::optional<std::string>&) -> int32_t {
    notBuilt("BattleBuffData.getActValue");
    return {};
}
auto BattleBuffData::getActValue(BuffList::ACTION, const Ids&, const Ids&, BuffInterface*) -> int32_t {
    notBuilt("BattleBuffData.getActValue");
    return {};
}
auto BattleBuffData::getActValue(BuffList::ACTION, const Ids&, const Ids&, std::optional<std::string>&, BuffInterface*)
    -> int32_t {
    notBuilt("BattleBuffData.getActValue");
    return {};
}
auto BattleBuffData::getActMag(BuffList::ACTION, const Ids&) -> float {
    notBuilt("BattleBuffData.getActMag");
    return {};
}
auto BattleBuffData::getActMag(BuffList::ACTION, const Ids&, const Ids&, BuffInterface*) -> float {
    notBuilt("BattleBuffData.getActMag");
    return {};
}
auto BattleBuffData::getActMag(BuffList::ACTION, const Ids&, const Ids&, std::optional<std::string>&, BuffInterface*)
    -> float {
    notBuilt("BattleBuffData.getActMag");
    return {};
}
auto BattleBuffData::checkIndiviuality(const BuffList::ActInfo&, In<BuffData>, const Ids&, const Ids&, int32_t&)
    -> bool {
    notBuilt("BattleBuffData.checkIndiviuality");
    return {};
}
auto BattleBuffData::checkTypePlusMinus(const BuffList::ActInfo&, BuffList::TYPE, int32_t&) -> bool {
    notBuilt("BattleBuffData.checkTypePlusMinus");
    return {};
}
auto BattleBuffData::checkBuffTypeIndiviuality(const Ids&, const Ids&, In<BuffEntity>) -> bool {
    notBuilt("BattleBuffData.checkBuffTypeIndiviuality");
    return {};
}
auto BattleBuffData::checkBuffSuccessful(In<BuffData>, bool) -> bool {
    notBuilt("BattleBuffData.checkBuffSuccessful");
    return {};
}
auto BattleBuffData::geCheckBuffSuccessful(const Buffs&) -> Buffs {
    notBuilt("BattleBuffData.geCheckBuffSuccessful");
    return {};
}
auto BattleBuffData::checkAddParam(const Buffs&, bool) -> int32_t {
    notBuilt("BattleBuffData.checkAddParam");
    return {};
}
auto BattleBuffData::confirmationBuff(const BuffList::ActInfo&, const Ids&, const Ids&, bool, int32_t&) -> bool {
    notBuilt("BattleBuffData.confirmationBuff");
    return {};
}
auto BattleBuffData::checkActBuff(BuffList::ACTION, const Ids&, const Ids&) -> bool {
    notBuilt("BattleBuffData.checkActBuff");
    return {};
}
auto BattleBuffData::getActBuff(BuffList::ACTION, const Ids&, const Ids&, int32_t&) -> bool {
    notBuilt("BattleBuffData.getActBuff");
    return {};
}
auto BattleBuffData::getTestActBuff(BuffList::ACTION, const Ids&, const Ids&, int32_t&) -> bool {
    notBuilt("BattleBuffData.getTestActBuff");
    return {};
}
auto BattleBuffData::getMaxTurnBuffBase(BuffList::ACTION, const Ids&, const Ids&, bool, bool&) -> int32_t {
    notBuilt("BattleBuffData.getMaxTurnBuffBase");
    return {};
}
auto BattleBuffData::getMaxTurnBuff(BuffList::ACTION, const Ids&) -> int32_t {
    notBuilt("BattleBuffData.getMaxTurnBuff");
    return {};
}
auto BattleBuffData::isTurnBuff(BuffList::ACTION, const Ids&, bool) -> bool {
    notBuilt("BattleBuffData.isTurnBuff");
    return {};
}
auto BattleBuffData::getBuffParamList(BuffList::ACTION) -> Ids {
    notBuilt("BattleBuffData.getBuffParamList");
    return {};
}
auto BattleBuffData::getBuffList(BuffList::ACTION, const Ids&) -> Buffs {
    notBuilt("BattleBuffData.getBuffList");
    return {};
}
auto BattleBuffData::getBuffList(BuffList::ACTION, const Ids&, const Ids&, bool) -> Buffs {
    notBuilt("BattleBuffData.getBuffList");
    return {};
}
auto BattleBuffData::GetFixBuffArray(BuffList::ACTION, const Ids&, const Ids&, bool) -> Buffs {
    notBuilt("BattleBuffData.GetFixBuffArray");
    return {};
}
auto BattleBuffData::GetFixedBuffArray(BuffList::ACTION, const Ids&) -> Buffs {
    notBuilt("BattleBuffData.GetFixedBuffArray");
    return {};
}
auto BattleBuffData::CheckAndGetFixedBuffArray(const Buffs&) const -> Buffs {
    notBuilt("BattleBuffData.CheckAndGetFixedBuffArray");
    return {};
}
auto BattleBuffData::GetFirstMatchCondBuff(BuffList::ACTION, const Ids&, const Ids&, bool) -> Ref<BuffData> {
    notBuilt("BattleBuffData.GetFirstMatchCondBuff");
    return {};
}
void BattleBuffData::startBattleRec() { notBuilt("BattleBuffData.startBattleRec"); }
void BattleBuffData::recBuff(In<BuffData>) { notBuilt("BattleBuffData.recBuff"); }
auto BattleBuffData::getBuffList(const List<BuffList::TYPE>&, const Ids&, const Buffs&) -> Buffs {
    notBuilt("BattleBuffData.getBuffList");
    return {};
}
auto BattleBuffData::GetFixedBuffArray(const List<BuffList::TYPE>&, const Ids&, const Buffs&) -> Buffs {
    notBuilt("BattleBuffData.GetFixedBuffArray");
    return {};
}
auto BattleBuffData::getReflectionEffectFunction() -> Buffs {
    notBuilt("BattleBuffData.getReflectionEffectFunction");
    return {};
}
auto BattleBuffData::getTDTypeChangeBuffData() -> Ref<BuffData> {
    notBuilt("BattleBuffData.getTDTypeChangeBuffData");
    return {};
}
auto BattleBuffData::isTDTypeChange() -> bool {
    notBuilt("BattleBuffData.isTDTypeChange");
    return {};
}
auto BattleBuffData::GetCommandCardTypeChangeBuff() -> Ref<BuffData> {
    notBuilt("BattleBuffData.GetCommandCardTypeChangeBuff");
    return {};
}
auto BattleBuffData::GetMotionChange() const -> int32_t {
    notBuilt("BattleBuffData.GetMotionChange");
    return {};
}
auto BattleBuffData::isSphitBuff(int32_t&) const -> bool {
    notBuilt("BattleBuffData.isSphitBuff");
    return {};
}
auto BattleBuffData::checkBuffGroup(int32_t) const -> bool {
    notBuilt("BattleBuffData.checkBuffGroup");
    return {};
}
auto BattleBuffData::checkBuffIndividualities(const Ids&, bool) const -> bool {
    notBuilt("BattleBuffData.checkBuffIndividualities");
    return {};
}
auto BattleBuffData::getBuffIndividualities(bool) const -> Ids {
    notBuilt("BattleBuffData.getBuffIndividualities");
    return {};
}
auto BattleBuffData::getSameIndivualityBuffSum(const Ids&, bool) const -> int32_t {
    notBuilt("BattleBuffData.getSameIndivualityBuffSum");
    return {};
}
auto BattleBuffData::getActiveIndividualitiesNum(const Ids&) const -> int32_t {
    notBuilt("BattleBuffData.getActiveIndividualitiesNum");
    return {};
}
auto BattleBuffData::getActiveBuffNum(const Ids&) const -> int32_t {
    notBuilt("BattleBuffData.getActiveBuffNum");
    return {};
}
auto BattleBuffData::checkBuffId(const Ids&) const -> bool {
    notBuilt("BattleBuffData.checkBuffId");
    return {};
}
auto BattleBuffData::getBuffIDList() const -> Ids {
    notBuilt("BattleBuffData.getBuffIDList");
    return {};
}
auto BattleBuffData::getBuffActiveIDList() const -> Ids {
    notBuilt("BattleBuffData.getBuffActiveIDList");
    return {};
}
auto BattleBuffData::getMaxBuffCount(const List<int64_t>&, bool) const -> int64_t {
    notBuilt("BattleBuffData.getMaxBuffCount");
    return {};
}
auto BattleBuffData::IsIgnoreIndividuality(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.IsIgnoreIndividuality");
    return {};
}
auto BattleBuffData::GetIgnoreAuraBuffIds() const -> Ids {
    notBuilt("BattleBuffData.GetIgnoreAuraBuffIds");
    return {};
}
void BattleBuffData::SetCommandCodeBuffActiveFlg(int64_t, Buffs&, bool, bool) {
    notBuilt("BattleBuffData.SetCommandCodeBuffActiveFlg");
}
void BattleBuffData::SetCommandCodeBuffActiveFlg(int64_t) { notBuilt("BattleBuffData.SetCommandCodeBuffActiveFlg"); }
void BattleBuffData::RechargeCommandCodeBuff(In<BuffData>) { notBuilt("BattleBuffData.RechargeCommandCodeBuff"); }
void BattleBuffData::ResetCommandCodeBuffActiveFlg() { notBuilt("BattleBuffData.ResetCommandCodeBuffActiveFlg"); }
auto BattleBuffData::GetAllCommandCodeBuff() const -> Buffs {
    notBuilt("BattleBuffData.GetAllCommandCodeBuff");
    return {};
}
void BattleBuffData::UpdateSkillRelationBuff() { notBuilt("BattleBuffData.UpdateSkillRelationBuff"); }
auto BattleBuffData::isHide(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isHide");
    return {};
}
auto BattleBuffData::isShow(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isShow");
    return {};
}
auto BattleBuffData::isShowDeff(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isShowDeff");
    return {};
}
auto BattleBuffData::isShowStatusBuffOnly(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isShowStatusBuffOnly");
    return {};
}
auto BattleBuffData::isShowDamageAndCommandCardBuff(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isShowDamageAndCommandCardBuff");
    return {};
}
auto BattleBuffData::isHideOtherCommand(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isHideOtherCommand");
    return {};
}
auto BattleBuffData::isInvalidHide(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.isInvalidHide");
    return {};
}
auto BattleBuffData::checkBuffSpecialAttack(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.checkBuffSpecialAttack");
    return {};
}
auto BattleBuffData::checkBuffTurnCount(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.checkBuffTurnCount");
    return {};
}
auto BattleBuffData::checkBoostSkill(In<BuffData>) -> bool {
    notBuilt("BattleBuffData.checkBoostSkill");
    return {};
}
auto BattleBuffData::getShowServantParam() const -> Icons {
    notBuilt("BattleBuffData.getShowServantParam");
    return {};
}
auto BattleBuffData::getShowServantConf() const -> Icons {
    notBuilt("BattleBuffData.getShowServantConf");
    return {};
}
auto BattleBuffData::DebugGetShowServantParamAll() const -> Icons {
    notBuilt("BattleBuffData.DebugGetShowServantParamAll");
    return {};
}
auto BattleBuffData::getShowCommandBuffListActive() const -> Buffs {
    notBuilt("BattleBuffData.getShowCommandBuffListActive");
    return {};
}
auto BattleBuffData::getShowCommandBuffListPassive() const -> Buffs {
    notBuilt("BattleBuffData.getShowCommandBuffListPassive");
    return {};
}
auto BattleBuffData::getRectBuffList(bool, bool, bool) const -> Icons {
    notBuilt("BattleBuffData.getRectBuffList");
    return {};
}
auto BattleBuffData::GetEffectBuffList() const -> Buffs {
    notBuilt("BattleBuffData.GetEffectBuffList");
    return {};
}
auto BattleLogic::getDamagelist(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>)
    -> Ref<DamageData> {
    notBuilt("BattleLogic.getDamagelist");
    return {};
}
auto BattleLogic::getDamagelist(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>, DamageType,
                                int32_t, const Ids&, const Ids&, const Ids&, const Ids&) -> Ref<DamageData> {
    notBuilt("BattleLogic.getDamagelist");
    return {};
}
auto BattleLogic::getFunctionDamagelist(In<BattleServantData>, In<BattleServantData>, int32_t, int32_t)
    -> Ref<DamageData> {
    notBuilt("BattleLogic.getFunctionDamagelist");
    return {};
}
auto BattleLogic::getFunctionNpDamagelist(In<BattleServantData>, In<BattleServantData>, const Ids&, int32_t, DamageType,
                                          const Ids&, const Ids&, const Ids&) -> Ref<DamageData> {
    notBuilt("BattleLogic.getFunctionNpDamagelist");
    return {};
}
auto BattleLogic::getAttackNp(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>, bool, bool)
    -> int32_t {
    notBuilt("BattleLogic.getAttackNp");
    return {};
}
auto BattleLogic::getDefenseNp(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>) -> int32_t {
    notBuilt("BattleLogic.getDefenseNp");
    return {};
}
auto BattleLogic::getAttackStar(In<BattleServantData>, In<BattleServantData>, In<BattleCommandData>, bool) -> int32_t {
    notBuilt("BattleLogic.getAttackStar");
    return {};
}
auto BattleLogic::getClassMagnification(In<BattleCommandData>, In<BattleServantData>, In<BattleServantData>, bool,
                                        ClassRelationBuffShowState&, ClassRelationBuffShowState&) -> float {
    notBuilt("BattleLogic.getClassMagnification");
    return {};
}
auto BattleLogic::getClassMagnification(In<BattleCommandData>, In<BattleServantData>, In<BattleServantData>, bool)
    -> float {
    notBuilt("BattleLogic.getClassMagnification");
    return {};
}
void BattleLogic::checkUsedBuff() { notBuilt("BattleLogic.checkUsedBuff"); }
void BattleLogic::checkUsedGutsBuff(int32_t) { notBuilt("BattleLogic.checkUsedGutsBuff"); }
void BattleLogic::resetReducedHpAll() { notBuilt("BattleLogic.resetReducedHpAll"); }
void BattleLogic::updateResultServant() { notBuilt("BattleLogic.updateResultServant"); }
void BattleLogic::updateConditionsBuffAll() { notBuilt("BattleLogic.updateConditionsBuffAll"); }
auto BattleLogic::setDamageSideEffect(In<BattleActionData>, int32_t, int32_t, In<BattleCommandData>) -> bool {
    notBuilt("BattleLogic.setDamageSideEffect");
    return {};
}
auto BattleLogic::checkSelectFunctionTarget(const Ids&, bool) -> bool {
    notBuilt("BattleLogic.checkSelectFunctionTarget");
    return {};
}
auto BattleLogic::checkSelectTargetFunction(const Ids&, bool&, bool&) -> bool {
    notBuilt("BattleLogic.checkSelectTargetFunction");
    return {};
}
auto BattleLogic::checkEnemyTargetFunction(const Ids&, const List<Ref<DataVals>>&) -> bool {
    notBuilt("BattleLogic.checkEnemyTargetFunction");
    return {};
}
auto BattleLogic::checkPtTargetFunction(const Ids&) -> bool {
    notBuilt("BattleLogic.checkPtTargetFunction");
    return {};
}
auto BattleLogic::checkFunctionTargetsAvailable(const Ids&, bool&) -> bool {
    notBuilt("BattleLogic.checkFunctionTargetsAvailable");
    return {};
}
auto BaseFunctionTypeProcess::MakeBuffProcess(BuffList::TYPE) const -> Ref<BaseBuffProcess> {
    notBuilt("BaseFunctionTypeProcess.MakeBuffProcess");
    return {};
}
auto CommonAddStateProcess::checkCondition(BattleActionData&, FunctionTargetCheck&) -> bool {
    notBuilt("CommonAddStateProcess.checkCondition");
    return {};
}
auto BattleLogicFunction::isDisabledBuff(bool, bool, const DataVals&) const -> bool {
    notBuilt("BattleLogicFunction.isDisabledBuff");
    return {};
}
auto BattleLogicFunction::isFailDependentLastResult(ProcListInArgs&, int32_t, const DataVals&) const -> bool {
    notBuilt("BattleLogicFunction.isFailDependentLastResult");
    return {};
}
auto BattleLogicFunction::functionAddState(ProcListInArgs&, int32_t, int32_t, In<BuffEntity>, In<FunctionEntity>,
                                           In<DataVals>, int32_t, bool, bool, bool, int64_t, bool, int32_t, int32_t)
    -> Action {
    notBuilt("BattleLogicFunction.functionAddState");
    return {};
}
auto BattleLogicFunction::functionSubState(int32_t, In<FunctionEntity>, In<DataVals>, int32_t, bool) -> Action {
    notBuilt("BattleLogicFunction.functionSubState");
    return {};
}
auto BattleLogicTarget::getTargetBattleServantData(In<BattleLogicTask>) -> Ref<BattleServantData> {
    notBuilt("BattleLogicTarget.getTargetBattleServantData");
    return {};
}
auto BattleLogicTarget::getGlobalTargetId(int32_t, bool) -> int32_t {
    notBuilt("BattleLogicTarget.getGlobalTargetId");
    return {};
}
auto BattleLogicTarget::getTargetAiAct(AiAct::TARGET, int32_t, const Ids&, const Ids&, bool, bool) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetAiAct");
    return {};
}
auto BattleLogicTarget::getTargetBase(const Ids&, bool) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetBase");
    return {};
}
auto BattleLogicTarget::getTargetRandom(const Ids&, bool) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetRandom");
    return {};
}
auto BattleLogicTarget::getTargetHighHp(const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetHighHp");
    return {};
}
auto BattleLogicTarget::getTargetLowHp(const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetLowHp");
    return {};
}
auto BattleLogicTarget::getTargetNpTurnLower(const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetNpTurnLower");
    return {};
}
auto BattleLogicTarget::getTargetNpGaugeHeighter(const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetNpGaugeHeighter");
    return {};
}
auto BattleLogicTarget::getRevenge(int32_t, const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getRevenge");
    return {};
}
auto BattleLogicTarget::getTargetActiveIndividualities(const Ids&, const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetActiveIndividualities");
    return {};
}
auto BattleLogicTarget::getTargetActiveBuff(const Ids&, const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetActiveBuff");
    return {};
}
auto BattleLogicTarget::getTargetPosition(Position, const Ids&) -> int32_t {
    notBuilt("BattleLogicTarget.getTargetPosition");
    return {};
}
auto BattleLogicTarget::narrowDownHate(const Ids&, In<BattleServantData>, bool) -> Ids {
    notBuilt("BattleLogicTarget.narrowDownHate");
    return {};
}
auto BattleLogicTarget::narrowDownIndividuality(const Ids&, const Ids&, bool, bool) -> Ids {
    notBuilt("BattleLogicTarget.narrowDownIndividuality");
    return {};
}
void BattleLogicTarget::updateEnemyTarget(const Ids&) { notBuilt("BattleLogicTarget.updateEnemyTarget"); }
void BattleLogicTarget::updateGlobalTarget() { notBuilt("BattleLogicTarget.updateGlobalTarget"); }
auto BattleLogicClassRelation::proc(Argument) -> ResultData {
    notBuilt("BattleLogicClassRelation.proc");
    return {};
}
void BattleRandom::setSeed(int32_t) { notBuilt("BattleRandom.setSeed"); }
void BattleRandom::adjustment() { notBuilt("BattleRandom.adjustment"); }
auto BattleRandom::getNext(int32_t) -> int32_t {
    notBuilt("BattleRandom.getNext");
    return {};
}
auto BattleRandom::getGutsNext(int32_t) -> int32_t {
    notBuilt("BattleRandom.getGutsNext");
    return {};
}
auto BattleRandom::getRandom(int32_t, int32_t) -> int32_t {
    notBuilt("BattleRandom.getRandom");
    return {};
}
auto BattleRandom::Instance() -> BattleRandom* {
    notBuilt("BattleRandom.Instance");
    return {};
}
void BattleRandom::wake() { notBuilt("BattleRandom.wake"); }
void BattleRandom::destroyed() { notBuilt("BattleRandom.destroyed"); }
auto BattleServantData::getUpDownAtk(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownAtk");
    return {};
}
auto BattleServantData::getUpDownDef(In<BattleCommandData>, In<BattleServantData>, bool) -> float {
    notBuilt("BattleServantData.getUpDownDef");
    return {};
}
auto BattleServantData::checkPierceDefence(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkPierceDefence");
    return {};
}
auto BattleServantData::getUpDownSpecialDef(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownSpecialDef");
    return {};
}
auto BattleServantData::getUpdownPower(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownPower");
    return {};
}
auto BattleServantData::getUpdownPowerSpecial(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownPowerSpecial");
    return {};
}
auto BattleServantData::getUpdownCriticalAtk(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownCriticalAtk");
    return {};
}
auto BattleServantData::getUpdownNpAtk(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownNpAtk");
    return {};
}
auto BattleServantData::getUpdownSelfDamage(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpdownSelfDamage");
    return {};
}
auto BattleServantData::getBuffDamageValue(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffDamageValue");
    return {};
}
auto BattleServantData::getBuffSelfDamageValue(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffSelfDamageValue");
    return {};
}
auto BattleServantData::getUpDownDropNp(In<BattleCommandData>, In<BattleServantData>, bool) -> float {
    notBuilt("BattleServantData.getUpDownDropNp");
    return {};
}
auto BattleServantData::getUpDownDamageDropNp(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownDamageDropNp");
    return {};
}
auto BattleServantData::getUpDownGiveNp(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownGiveNp");
    return {};
}
auto BattleServantData::getUpdownDropStar(In<BattleCommandData>, In<BattleServantData>, bool) -> float {
    notBuilt("BattleServantData.getUpdownDropStar");
    return {};
}
auto BattleServantData::GetUpDownDropStarDamageTaken(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.GetUpDownDropStarDamageTaken");
    return {};
}
auto BattleServantData::getUpDownCriticalRate(std::optional<std::string>&) -> int32_t {
    notBuilt("BattleServantData.getUpDownCriticalRate");
    return {};
}
auto BattleServantData::GetUpDownCriticalRateDamageTaken(In<BattleCommandData>, In<BattleServantData>) -> int32_t {
    notBuilt("BattleServantData.GetUpDownCriticalRateDamageTaken");
    return {};
}
auto BattleServantData::getCriticalWeight(In<BattleCommandData>) -> int32_t {
    notBuilt("BattleServantData.getCriticalWeight");
    return {};
}
auto BattleServantData::getCorrectedValueFuncGainNp(int32_t) -> int32_t {
    notBuilt("BattleServantData.getCorrectedValueFuncGainNp");
    return {};
}
auto BattleServantData::getUpDownGiveHeal(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getUpDownGiveHeal");
    return {};
}
auto BattleServantData::getUpDownGutsHp(int32_t&) -> int32_t {
    notBuilt("BattleServantData.getUpDownGutsHp");
    return {};
}
auto BattleServantData::getBuffGRANTSTATEMagnification(const Ids&, In<BattleServantData>, std::optional<std::string>&)
    -> float {
    notBuilt("BattleServantData.getBuffGRANTSTATEMagnification");
    return {};
}
auto BattleServantData::getBuffTOLERANCEMagnification(const Ids&, In<BattleServantData>, std::optional<std::string>&)
    -> float {
    notBuilt("BattleServantData.getBuffTOLERANCEMagnification");
    return {};
}
auto BattleServantData::getBuffGRANTSUBSTATEMagnification(const Ids&, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffGRANTSUBSTATEMagnification");
    return {};
}
auto BattleServantData::getBuffTOLERANCESUBSTATEMagnification(const Ids&, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffTOLERANCESUBSTATEMagnification");
    return {};
}
auto BattleServantData::getBuffResistInstantDeath(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffResistInstantDeath");
    return {};
}
auto BattleServantData::getBuffNonResistInstantDeath(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffNonResistInstantDeath");
    return {};
}
auto BattleServantData::getGrantInstantDeathMagnification(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getGrantInstantDeathMagnification");
    return {};
}
auto BattleServantData::getBuffResistDelayNPTurn(In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getBuffResistDelayNPTurn");
    return {};
}
auto BattleServantData::isBuffClassRelatioAtk(In<BattleCommandData>, In<BattleServantData>, float&, bool) -> bool {
    notBuilt("BattleServantData.isBuffClassRelatioAtk");
    return {};
}
auto BattleServantData::isBuffClassRelatioDef(In<BattleCommandData>, In<BattleServantData>, float&, bool) -> bool {
    notBuilt("BattleServantData.isBuffClassRelatioDef");
    return {};
}
auto BattleServantData::getBuffOverwriteClassRelationArray(In<BattleCommandData>, In<BattleServantData>, bool)
    -> BattleBuffData::Buffs {
    notBuilt("BattleServantData.getBuffOverwriteClassRelationArray");
    return {};
}
auto BattleServantData::getMotionId(In<BattleCommandData>) const -> int32_t {
    notBuilt("BattleServantData.getMotionId");
    return {};
}
auto BattleServantData::getAttackType(In<BattleCommandData>) const -> int32_t {
    notBuilt("BattleServantData.getAttackType");
    return {};
}
auto BattleServantData::getServantCommandIndividuality(In<BattleCommandData>) const -> Ids {
    notBuilt("BattleServantData.getServantCommandIndividuality");
    return {};
}
auto BattleServantData::getAttackRaitoBase(In<BattleCommandData>) -> Ids {
    notBuilt("BattleServantData.getAttackRaitoBase");
    return {};
}
auto BattleServantData::getAttackRaito(In<BattleCommandData>, In<BattleServantData>, int32_t&) -> Ids {
    notBuilt("BattleServantData.getAttackRaito");
    return {};
}
auto BattleServantData::getClassAtk() const -> float {
    notBuilt("BattleServantData.getClassAtk");
    return {};
}
auto BattleServantData::getBaseStarRate() const -> int32_t {
    notBuilt("BattleServantData.getBaseStarRate");
    return {};
}
auto BattleServantData::getCriticalRate(In<BattleCommandData>, In<BattleServantData>) -> int32_t {
    notBuilt("BattleServantData.getCriticalRate");
    return {};
}
auto BattleServantData::getAttackBaseNp(In<BattleCommandData>, bool) -> int32_t {
    notBuilt("BattleServantData.getAttackBaseNp");
    return {};
}
auto BattleServantData::getDefenceBaseNp() -> int32_t {
    notBuilt("BattleServantData.getDefenceBaseNp");
    return {};
}
auto BattleServantData::getCommandCardATK(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getCommandCardATK");
    return {};
}
auto BattleServantData::getCommandCardNP(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getCommandCardNP");
    return {};
}
auto BattleServantData::getCommandStar(In<BattleCommandData>, In<BattleServantData>) -> float {
    notBuilt("BattleServantData.getCommandStar");
    return {};
}
auto BattleServantData::getIndividualities(const Ids&) -> Ids {
    notBuilt("BattleServantData.getIndividualities");
    return {};
}
auto BattleServantData::getIndividualities(In<BattleCommandData>) -> Ids {
    notBuilt("BattleServantData.getIndividualities");
    return {};
}
auto BattleServantData::getBuffIndividualities(bool) -> Ids {
    notBuilt("BattleServantData.getBuffIndividualities");
    return {};
}
auto BattleServantData::getWeaponIndividualities() const -> Ids {
    notBuilt("BattleServantData.getWeaponIndividualities");
    return {};
}
auto BattleServantData::CriticalIndividuality() -> int32_t {
    notBuilt("BattleServantData.CriticalIndividuality");
    return {};
}
auto BattleServantData::checkIndividualities(const Ids&) -> bool {
    notBuilt("BattleServantData.checkIndividualities");
    return {};
}
auto BattleServantData::checkAllIndividualities(const Ids&) -> bool {
    notBuilt("BattleServantData.checkAllIndividualities");
    return {};
}
auto BattleServantData::checkBuffIndividualities(const Ids&, bool) -> bool {
    notBuilt("BattleServantData.checkBuffIndividualities");
    return {};
}
auto BattleServantData::checkBuffId(const Ids&) -> bool {
    notBuilt("BattleServantData.checkBuffId");
    return {};
}
auto BattleServantData::checkBuffGroup(int32_t) -> bool {
    notBuilt("BattleServantData.checkBuffGroup");
    return {};
}
auto BattleServantData::getSameIndiualityBuffSum(const Ids&, bool) -> int32_t {
    notBuilt("BattleServantData.getSameIndiualityBuffSum");
    return {};
}
auto BattleServantData::getSameIndiualityServantSum(const Ids&) -> int32_t {
    notBuilt("BattleServantData.getSameIndiualityServantSum");
    return {};
}
auto BattleServantData::getActiveIndividualitiesNum(const Ids&) -> int32_t {
    notBuilt("BattleServantData.getActiveIndividualitiesNum");
    return {};
}
auto BattleServantData::getActiveBuffNum(const Ids&) -> int32_t {
    notBuilt("BattleServantData.getActiveBuffNum");
    return {};
}
auto BattleServantData::isTargetRarity(const Ids&) const -> bool {
    notBuilt("BattleServantData.isTargetRarity");
    return {};
}
auto BattleServantData::getAuraIdList() const -> Ids {
    notBuilt("BattleServantData.getAuraIdList");
    return {};
}
void BattleServantData::recordUse() { notBuilt("BattleServantData.recordUse"); }
auto BattleServantData::isSphitBuff(int32_t&) -> bool {
    notBuilt("BattleServantData.isSphitBuff");
    return {};
}
auto BattleServantData::getRecBuffList(bool, bool, bool) -> BattleBuffData::Icons {
    notBuilt("BattleServantData.getRecBuffList");
    return {};
}
void BattleServantData::setBuffState() { notBuilt("BattleServantData.setBuffState"); }
auto BattleServantData::GetWkHpRatio() -> double {
    notBuilt("BattleServantData.GetWkHpRatio");
    return {};
}
auto BattleServantData::getBuffStateValue(BuffList::CHANGEVALUE, int32_t) -> int32_t {
    notBuilt("BattleServantData.getBuffStateValue");
    return {};
}
auto BattleServantData::getBuffRangeValue(int32_t, int32_t, int32_t, int32_t) -> int32_t {
    notBuilt("BattleServantData.getBuffRangeValue");
    return {};
}
auto BattleServantData::checkAvoidance(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkAvoidance");
    return {};
}
auto BattleServantData::checkBreakAvoidance(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkBreakAvoidance");
    return {};
}
auto BattleServantData::checkInvincible(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkInvincible");
    return {};
}
auto BattleServantData::checkPierceInvincible(In<BattleCommandData>, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkPierceInvincible");
    return {};
}
auto BattleServantData::checkSpecialInvincible(In<BattleCommandData>, In<BattleServantData>, bool&) -> bool {
    notBuilt("BattleServantData.checkSpecialInvincible");
    return {};
}
auto BattleServantData::CheckAvoidanceIndividuality(In<BattleCommandData>, In<BattleServantData>, int32_t&) -> bool {
    notBuilt("BattleServantData.CheckAvoidanceIndividuality");
    return {};
}
auto BattleServantData::checkBuffAvoid(const Ids&, In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkBuffAvoid");
    return {};
}
auto BattleServantData::checkAvoidInstantDeath(In<BattleServantData>) -> bool {
    notBuilt("BattleServantData.checkAvoidInstantDeath");
    return {};
}
}
