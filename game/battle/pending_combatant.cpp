// Operations that are not built yet: combatants, their skills and forms. Whoever builds one takes it out here.
#include "engine/core/log.h"
#include "game/battle/battle_field_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_logic_function.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_skill_info_data.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"

namespace game {
BattleFieldData::BattleFieldData(int32_t, const Value&) { notBuilt("BattleFieldData.BattleFieldData"); }
auto BattleFieldData::getSaveData() const -> Ref<SaveData> {
    notBuilt("BattleFieldData.getSaveData");
    return {};
}
void BattleFieldData::setSaveData(In<SaveData>) { notBuilt("BattleFieldData.setSaveData"); }
auto BattleFieldData::getAiParam(BattleData&, ConditionsInformation::PARAMATER, int32_t, int32_t, const List<int64_t>&)
    -> List<double> {
    notBuilt("BattleFieldData.getAiParam");
    return {};
}
auto BattleFieldStatus::getAiParam(BattleData&, ConditionsInformation::PARAMATER, int32_t, int32_t,
                                   const List<int64_t>&) -> List<double> {
    notBuilt("BattleFieldStatus.getAiParam");
    return {};
}
auto BattleFieldStatus::CommonAliveCount(const Servants&) -> int32_t {
    notBuilt("BattleFieldStatus.CommonAliveCount");
    return {};
}
auto BattleFieldStatus::CommonRestCount(const Servants&) -> int32_t {
    notBuilt("BattleFieldStatus.CommonRestCount");
    return {};
}
auto PlayerFieldStatus::getAiParam(BattleData&, ConditionsInformation::PARAMATER, int32_t, int32_t,
                                   const List<int64_t>&) -> List<double> {
    notBuilt("PlayerFieldStatus.getAiParam");
    return {};
}
auto EnemyFieldStatus::getAiParam(BattleData&, ConditionsInformation::PARAMATER, int32_t, int32_t, const List<int64_t>&)
    -> List<double> {
    notBuilt("EnemyFieldStatus.getAiParam");
    return {};
}
SimpleHpData::SimpleHpData(BattleServantData&) { notBuilt("SimpleHpData.SimpleHpData"); }
EnemySimpleHpData::EnemySimpleHpData(BattleServantData&) { notBuilt("EnemySimpleHpData.EnemySimpleHpData"); }
void BattleLogic::selectTactical(std::string) { notBuilt("BattleLogic.selectTactical"); }
void BattleLogic::endSelectSkillFaze() { notBuilt("BattleLogic.endSelectSkillFaze"); }
void BattleLogic::checkSkillTarget() { notBuilt("BattleLogic.checkSkillTarget"); }
void BattleLogic::useSkill() { notBuilt("BattleLogic.useSkill"); }
void BattleLogic::checkStarDirection() { notBuilt("BattleLogic.checkStarDirection"); }
void BattleLogic::endSkill() { notBuilt("BattleLogic.endSkill"); }
void BattleLogic::actCommandSpell() { notBuilt("BattleLogic.actCommandSpell"); }
void BattleLogic::connectCommandSpell() { notBuilt("BattleLogic.connectCommandSpell"); }
void BattleLogic::openConnectErrorDialog() { notBuilt("BattleLogic.openConnectErrorDialog"); }
void BattleLogic::endCommandSpell() { notBuilt("BattleLogic.endCommandSpell"); }
auto BattleLogic::isTimingUseSkill() -> bool {
    notBuilt("BattleLogic.isTimingUseSkill");
    return {};
}
void BattleLogic::wantUseSkill(In<BattleSkillInfoData>, int32_t, int32_t) { notBuilt("BattleLogic.wantUseSkill"); }
void BattleLogic::useCommandSpell(int32_t, int32_t) { notBuilt("BattleLogic.useCommandSpell"); }
auto BattleLogic::setTargetIndex(int32_t) -> int32_t {
    notBuilt("BattleLogic.setTargetIndex");
    return {};
}
auto BattleLogic::getTargetId() const -> int32_t {
    notBuilt("BattleLogic.getTargetId");
    return {};
}
auto BattleLogic::getTargetIndex(int32_t) const -> int32_t {
    notBuilt("BattleLogic.getTargetIndex");
    return {};
}
void BattleLogic::updateEnemyTarget(bool) { notBuilt("BattleLogic.updateEnemyTarget"); }
auto BattleLogic::GetCommandSpellAssetName(int32_t) const -> std::string {
    notBuilt("BattleLogic.GetCommandSpellAssetName");
    return {};
}
auto BattleLogic::GetCommandSpellPrefabName(int32_t) const -> std::string {
    notBuilt("BattleLogic.GetCommandSpellPrefabName");
    return {};
}
void BattleLogic::StartEnemyCommandSpellEffect() { notBuilt("BattleLogic.StartEnemyCommandSpellEffect"); }
void BattleLogic::actPtPassiveSkill() { notBuilt("BattleLogic.actPtPassiveSkill"); }
void BattleLogic::actEnemyPtPassiveSkill(int32_t, bool) { notBuilt("BattleLogic.actEnemyPtPassiveSkill"); }
void BattleLogic::actEnemyPassiveSkill(int32_t) { notBuilt("BattleLogic.actEnemyPassiveSkill"); }
void BattleLogic::actClassPassiveSkill(int32_t) { notBuilt("BattleLogic.actClassPassiveSkill"); }
void BaseNpGaugeConvert::Init(const DataVals&) { notBuilt("BaseNpGaugeConvert.Init"); }
void NpGaugeAbsorbResult::AddTurn(float) { notBuilt("NpGaugeAbsorbResult.AddTurn"); }
void NpGaugeAbsorbResult::AddPoint(float) { notBuilt("NpGaugeAbsorbResult.AddPoint"); }
void BattleServantData::setServantData(In<BattleDeckServantData>, In<BattleEntity>, Follower::Type, In<SaveData>) {
    notBuilt("BattleServantData.setServantData");
}
void BattleServantData::setServantData(In<BattleDeckServantData>, In<BattleEntity>, Follower::Type,
                                       const std::optional<std::string>&) {
    notBuilt("BattleServantData.setServantData");
}
void BattleServantData::setBaseServantData(In<BattleDeckServantData>, In<BattleEntity>, Follower::Type) {
    notBuilt("BattleServantData.setBaseServantData");
}
void BattleServantData::InitializeBuff() { notBuilt("BattleServantData.InitializeBuff"); }
void BattleServantData::setInitQuest() { notBuilt("BattleServantData.setInitQuest"); }
void BattleServantData::setInitBattle() { notBuilt("BattleServantData.setInitBattle"); }
void BattleServantData::setEnemy() { notBuilt("BattleServantData.setEnemy"); }
void BattleServantData::setSummonNpc() { notBuilt("BattleServantData.setSummonNpc"); }
void BattleServantData::setDressId(int32_t) { notBuilt("BattleServantData.setDressId"); }
void BattleServantData::setDeadData() { notBuilt("BattleServantData.setDeadData"); }
void BattleServantData::SetServantCommandCard() { notBuilt("BattleServantData.SetServantCommandCard"); }
void BattleServantData::addParamObject(GameObject*) { notBuilt("BattleServantData.addParamObject"); }
void BattleServantData::delParamObject(GameObject*) { notBuilt("BattleServantData.delParamObject"); }
auto BattleServantData::isAlive(bool) const -> bool {
    notBuilt("BattleServantData.isAlive");
    return {};
}
auto BattleServantData::getSaveData() -> Ref<SaveData> {
    notBuilt("BattleServantData.getSaveData");
    return {};
}
auto BattleServantData::getSaveDataToString() -> std::string {
    notBuilt("BattleServantData.getSaveDataToString");
    return {};
}
auto BattleServantData::setSaveData(In<SaveData>) -> bool {
    notBuilt("BattleServantData.setSaveData");
    return {};
}
void BattleServantData::setTestSaveData(In<SaveData>) { notBuilt("BattleServantData.setTestSaveData"); }
void BattleServantData::setTestSaveData(const std::string&) { notBuilt("BattleServantData.setTestSaveData"); }
void BattleServantData::addSkillInfo(BattleSkillInfoData::TYPE, int32_t, int32_t, int32_t, int64_t) {
    notBuilt("BattleServantData.addSkillInfo");
}
auto BattleServantData::SetSkillInfo(In<BattleSkillInfoData>, BattleSkillInfoData::TYPE, int32_t, int32_t, int32_t,
                                     int64_t) -> Ref<BattleSkillInfoData> {
    notBuilt("BattleServantData.SetSkillInfo");
    return {};
}
auto BattleServantData::getActiveSkillInfos() const -> Skills {
    notBuilt("BattleServantData.getActiveSkillInfos");
    return {};
}
auto BattleServantData::getPassiveSkills() const -> Skills {
    notBuilt("BattleServantData.getPassiveSkills");
    return {};
}
auto BattleServantData::getSelfSkillInfo(int32_t) const -> Ref<BattleSkillInfoData> {
    notBuilt("BattleServantData.getSelfSkillInfo");
    return {};
}
auto BattleServantData::isUseSelfSkill(int32_t) const -> bool {
    notBuilt("BattleServantData.isUseSelfSkill");
    return {};
}
auto BattleServantData::getTempSkillInfo(int32_t) const -> Ref<BattleSkillInfoData> {
    notBuilt("BattleServantData.getTempSkillInfo");
    return {};
}
void BattleServantData::useSkill(In<BattleSkillInfoData>) { notBuilt("BattleServantData.useSkill"); }
auto BattleServantData::isUseSkill() -> bool {
    notBuilt("BattleServantData.isUseSkill");
    return {};
}
auto BattleServantData::GetHasSideEffectSkillEffectIds() const -> Ids {
    notBuilt("BattleServantData.GetHasSideEffectSkillEffectIds");
    return {};
}
auto BattleServantData::getSkillFromBuff(In<BattleBuffData::BuffData>) -> Ref<SkillLvEntity> {
    notBuilt("BattleServantData.getSkillFromBuff");
    return {};
}
auto BattleServantData::getCommandList() const -> Ids {
    notBuilt("BattleServantData.getCommandList");
    return {};
}
auto BattleServantData::getCommandArray(int32_t) const -> Ids {
    notBuilt("BattleServantData.getCommandArray");
    return {};
}
auto BattleServantData::getSkillInfoDataByAiActType(AiAct::TYPE) const -> Ref<BattleSkillInfoData> {
    notBuilt("BattleServantData.getSkillInfoDataByAiActType");
    return {};
}
void BattleServantData::skillChageShorten(int32_t, int32_t) { notBuilt("BattleServantData.skillChageShorten"); }
void BattleServantData::skillChageExtend(int32_t, int32_t) { notBuilt("BattleServantData.skillChageExtend"); }
auto BattleServantData::GetCommandCodeInfo(int64_t) const -> Ref<CommandCodeInfo> {
    notBuilt("BattleServantData.GetCommandCodeInfo");
    return {};
}
auto BattleServantData::GetCommandCodeIds() const -> Ids {
    notBuilt("BattleServantData.GetCommandCodeIds");
    return {};
}
auto BattleServantData::GetCommandCodeIdsEX() const -> Ids {
    notBuilt("BattleServantData.GetCommandCodeIdsEX");
    return {};
}
auto BattleServantData::getMaxHp() -> int32_t {
    notBuilt("BattleServantData.getMaxHp");
    return {};
}
void BattleServantData::updateHp() { notBuilt("BattleServantData.updateHp"); }
auto BattleServantData::checkPerHP(int32_t, bool) -> bool {
    notBuilt("BattleServantData.checkPerHP");
    return {};
}
auto BattleServantData::playDead() -> bool {
    notBuilt("BattleServantData.playDead");
    return {};
}
auto BattleServantData::provisionalDamage(int32_t) -> bool {
    notBuilt("BattleServantData.provisionalDamage");
    return {};
}
auto BattleServantData::resultDamage(int32_t, int32_t) -> bool {
    notBuilt("BattleServantData.resultDamage");
    return {};
}
void BattleServantData::provisionalHeal(int32_t) { notBuilt("BattleServantData.provisionalHeal"); }
auto BattleServantData::resultHeal(int32_t) -> bool {
    notBuilt("BattleServantData.resultHeal");
    return {};
}
auto BattleServantData::getUpDownHeal(int32_t&) -> int32_t {
    notBuilt("BattleServantData.getUpDownHeal");
    return {};
}
void BattleServantData::resetReducedHp() { notBuilt("BattleServantData.resetReducedHp"); }
void BattleServantData::setHp(int32_t, bool) { notBuilt("BattleServantData.setHp"); }
void BattleServantData::procAccumulationDamage(int32_t, int32_t) {
    notBuilt("BattleServantData.procAccumulationDamage");
}
void BattleServantData::addDamage(int32_t, bool) { notBuilt("BattleServantData.addDamage"); }
auto BattleServantData::healHp(int32_t, bool) -> bool {
    notBuilt("BattleServantData.healHp");
    return {};
}
auto BattleServantData::checkUpdateUpdownHp(int32_t, bool) -> bool {
    notBuilt("BattleServantData.checkUpdateUpdownHp");
    return {};
}
auto BattleServantData::CheckUpdateUpdownOnlyDisplayHp(int32_t, bool) -> bool {
    notBuilt("BattleServantData.CheckUpdateUpdownOnlyDisplayHp");
    return {};
}
auto BattleServantData::checkUpdateResumptionHpFromLossMaxHp() -> bool {
    notBuilt("BattleServantData.checkUpdateResumptionHpFromLossMaxHp");
    return {};
}
auto BattleServantData::addNp(int32_t, bool) -> int32_t {
    notBuilt("BattleServantData.addNp");
    return {};
}
auto BattleServantData::isGainNp(bool) -> bool {
    notBuilt("BattleServantData.isGainNp");
    return {};
}
auto BattleServantData::updownNextTDTurn(int32_t) -> bool {
    notBuilt("BattleServantData.updownNextTDTurn");
    return {};
}
auto BattleServantData::checkUseTDvc(bool) -> bool {
    notBuilt("BattleServantData.checkUseTDvc");
    return {};
}
auto BattleServantData::getNPVal() const -> int32_t {
    notBuilt("BattleServantData.getNPVal");
    return {};
}
auto BattleServantData::isAddNpGauge() const -> bool {
    notBuilt("BattleServantData.isAddNpGauge");
    return {};
}
void BattleServantData::changeNp(int32_t, bool) { notBuilt("BattleServantData.changeNp"); }
void BattleServantData::addNpPer(float) { notBuilt("BattleServantData.addNpPer"); }
void BattleServantData::usedTpWeapon(int32_t) { notBuilt("BattleServantData.usedTpWeapon"); }
auto BattleServantData::getNpPer() const -> int32_t {
    notBuilt("BattleServantData.getNpPer");
    return {};
}
auto BattleServantData::IsEnableNpInfo() const -> bool {
    notBuilt("BattleServantData.IsEnableNpInfo");
    return {};
}
auto BattleServantData::getTreasureDvcCardId(bool) -> int32_t {
    notBuilt("BattleServantData.getTreasureDvcCardId");
    return {};
}
void BattleServantData::SetSelectedTreasureDevice() { notBuilt("BattleServantData.SetSelectedTreasureDevice"); }
void BattleServantData::ResetSelectedTreasureDevice() { notBuilt("BattleServantData.ResetSelectedTreasureDevice"); }
void BattleServantData::SetServantNPSpeedCommonFlag(int32_t) {
    notBuilt("BattleServantData.SetServantNPSpeedCommonFlag");
}
auto BattleServantData::checkRegainNPUsedUltim() -> bool {
    notBuilt("BattleServantData.checkRegainNPUsedUltim");
    return {};
}
auto BattleServantData::getTreasureDvcId(bool) -> int32_t {
    notBuilt("BattleServantData.getTreasureDvcId");
    return {};
}
auto BattleServantData::TreasureDevice() -> Ref<TreasureDvcEntity> {
    notBuilt("BattleServantData.TreasureDevice");
    return {};
}
auto BattleServantData::TDvcLv() -> Ref<TreasureDvcLvEntity> {
    notBuilt("BattleServantData.TDvcLv");
    return {};
}
auto BattleServantData::SvtTDvc() -> Ref<ServantTreasureDvcEntity> {
    notBuilt("BattleServantData.SvtTDvc");
    return {};
}
void BattleServantData::checkServantTreasureDvcEntity() { notBuilt("BattleServantData.checkServantTreasureDvcEntity"); }
auto BattleServantData::hasTreasureDvc() -> bool {
    notBuilt("BattleServantData.hasTreasureDvc");
    return {};
}
auto BattleServantData::isTDSeraled() -> bool {
    notBuilt("BattleServantData.isTDSeraled");
    return {};
}
auto BattleServantData::getTreasureDvcHitRaito() -> Ids {
    notBuilt("BattleServantData.getTreasureDvcHitRaito");
    return {};
}
auto BattleServantData::getTreasureDvcMotionId() -> int32_t {
    notBuilt("BattleServantData.getTreasureDvcMotionId");
    return {};
}
auto BattleServantData::getTreasureDvcName() -> std::string {
    notBuilt("BattleServantData.getTreasureDvcName");
    return {};
}
auto BattleServantData::getTreasureDvcRuby() -> std::string {
    notBuilt("BattleServantData.getTreasureDvcRuby");
    return {};
}
auto BattleServantData::getOverrideTDName() const -> std::optional<std::string> {
    notBuilt("BattleServantData.getOverrideTDName");
    return {};
}
auto BattleServantData::getOverrideTDRuby() const -> std::optional<std::string> {
    notBuilt("BattleServantData.getOverrideTDRuby");
    return {};
}
auto BattleServantData::getOverrideTDVoice() const -> std::optional<std::string> {
    notBuilt("BattleServantData.getOverrideTDVoice");
    return {};
}
auto BattleServantData::IsNpEffectSpeedFix() const -> bool {
    notBuilt("BattleServantData.IsNpEffectSpeedFix");
    return {};
}
auto BattleServantData::IsNpDoubleSpeed() const -> bool {
    notBuilt("BattleServantData.IsNpDoubleSpeed");
    return {};
}
auto BattleServantData::IsOnlyFirstForcedOneSpeed() -> bool {
    notBuilt("BattleServantData.IsOnlyFirstForcedOneSpeed");
    return {};
}
auto BattleServantData::CheckFirstNpPlay(BattleData&) -> bool {
    notBuilt("BattleServantData.CheckFirstNpPlay");
    return {};
}
auto BattleServantData::IsContainsSeqId(BattleData&, int32_t) -> bool {
    notBuilt("BattleServantData.IsContainsSeqId");
    return {};
}
void BattleServantData::SaveFirstNpPlay(BattleData&) { notBuilt("BattleServantData.SaveFirstNpPlay"); }
void BattleServantData::resetRetAttackCount(int32_t) { notBuilt("BattleServantData.resetRetAttackCount"); }
auto BattleServantData::turnProgressing(const Ids&, BattleLogic&, bool, BattleActionData&) -> bool {
    notBuilt("BattleServantData.turnProgressing");
    return {};
}
auto BattleServantData::turnBuffProgressing(const Ids&, BattleLogic&, BattleActionData&) -> BattleBuffData::Buffs {
    notBuilt("BattleServantData.turnBuffProgressing");
    return {};
}
void BattleServantData::turnBuffProgressingIncrease() { notBuilt("BattleServantData.turnBuffProgressingIncrease"); }
void BattleServantData::updateConditionsBuff(const Ids&, BattleLogic&) {
    notBuilt("BattleServantData.updateConditionsBuff");
}
void BattleServantData::updateBuff(bool) { notBuilt("BattleServantData.updateBuff"); }
void BattleServantData::setActionHistory(int32_t, BattleServantActionHistory::TYPE, int32_t, bool) {
    notBuilt("BattleServantData.setActionHistory");
}
void BattleServantData::initTacticalFaze() { notBuilt("BattleServantData.initTacticalFaze"); }
void BattleServantData::forceDead() { notBuilt("BattleServantData.forceDead"); }
auto BattleServantData::getRevengeTargetUniqueId() const -> int32_t {
    notBuilt("BattleServantData.getRevengeTargetUniqueId");
    return {};
}
auto BattleServantData::getRevengeTargetUniqueIdFromOpponent() const -> int32_t {
    notBuilt("BattleServantData.getRevengeTargetUniqueIdFromOpponent");
    return {};
}
auto BattleServantData::getDeadTargetUniqueId() const -> int32_t {
    notBuilt("BattleServantData.getDeadTargetUniqueId");
    return {};
}
void BattleServantData::SetIsSleepWaitMode(bool) { notBuilt("BattleServantData.SetIsSleepWaitMode"); }
void BattleServantData::setTransformServant(BattleData&, int32_t) { notBuilt("BattleServantData.setTransformServant"); }
void BattleServantData::changeTransformServant() { notBuilt("BattleServantData.changeTransformServant"); }
void BattleServantData::changeBaseUpdateServant() { notBuilt("BattleServantData.changeBaseUpdateServant"); }
void BattleServantData::loadTransformServant(BattleData&) { notBuilt("BattleServantData.loadTransformServant"); }
void BattleServantData::setSkillShiftServant(BattleData&, int32_t) {
    notBuilt("BattleServantData.setSkillShiftServant");
}
auto BattleServantData::isChangeAppearance() -> bool {
    notBuilt("BattleServantData.isChangeAppearance");
    return {};
}
void BattleServantData::changeAppearanceId() { notBuilt("BattleServantData.changeAppearanceId"); }
void BattleServantData::setContinue(BattleData&) { notBuilt("BattleServantData.setContinue"); }
auto BattleServantData::GetMaxShiftIconCount() const -> int32_t {
    notBuilt("BattleServantData.GetMaxShiftIconCount");
    return {};
}
auto BattleServantData::GetMaxShiftIconPos() const -> int32_t {
    notBuilt("BattleServantData.GetMaxShiftIconPos");
    return {};
}
auto BattleServantData::GetCurrentShiftPos() const -> int32_t {
    notBuilt("BattleServantData.GetCurrentShiftPos");
    return {};
}
void BattleServantData::setShiftServant(BattleData&, int32_t) { notBuilt("BattleServantData.setShiftServant"); }
void BattleServantData::SetShiftServantChange(BattleData&, const EnemySimpleHpData&, int32_t) {
    notBuilt("BattleServantData.SetShiftServantChange");
}
void BattleServantData::setChangeServant(BattleData&, int32_t) { notBuilt("BattleServantData.setChangeServant"); }
auto BattleServantData::IsTDAppearance() -> bool {
    notBuilt("BattleServantData.IsTDAppearance");
    return {};
}
auto BattleServantData::getheadUpY() const -> float {
    notBuilt("BattleServantData.getheadUpY");
    return {};
}
auto BattleServantData::IsAlmostSame(const BattleServantData&) const -> bool {
    notBuilt("BattleServantData.IsAlmostSame");
    return {};
}
auto BattleServantData::getSvtId() const -> int32_t {
    notBuilt("BattleServantData.getSvtId");
    return {};
}
auto BattleServantData::getClassId() const -> int32_t {
    notBuilt("BattleServantData.getClassId");
    return {};
}
auto BattleServantData::getAttri() const -> int32_t {
    notBuilt("BattleServantData.getAttri");
    return {};
}
auto BattleServantData::getLevelLabel() const -> std::string {
    notBuilt("BattleServantData.getLevelLabel");
    return {};
}
auto BattleServantData::getRarity() const -> int32_t {
    notBuilt("BattleServantData.getRarity");
    return {};
}
auto BattleServantData::getStepRate() const -> int32_t {
    notBuilt("BattleServantData.getStepRate");
    return {};
}
auto BattleServantData::BattleSize() const -> int32_t {
    notBuilt("BattleServantData.BattleSize");
    return {};
}
auto BattleServantData::getDressId() const -> int32_t {
    notBuilt("BattleServantData.getDressId");
    return {};
}
auto BattleServantData::isNameTrue() const -> bool {
    notBuilt("BattleServantData.isNameTrue");
    return {};
}
auto BattleServantData::isHeroine() const -> bool {
    notBuilt("BattleServantData.isHeroine");
    return {};
}
auto BattleServantData::getCameraActionId() const -> int32_t {
    notBuilt("BattleServantData.getCameraActionId");
    return {};
}
auto BattleServantData::checkEntryIndex(int32_t) const -> bool {
    notBuilt("BattleServantData.checkEntryIndex");
    return {};
}
auto BattleServantData::getSummonNpcId(int32_t) const -> int32_t {
    notBuilt("BattleServantData.getSummonNpcId");
    return {};
}
auto BattleServantData::checkScriptValue(std::string_view, int32_t) const -> bool {
    notBuilt("BattleServantData.checkScriptValue");
    return {};
}
auto BattleServantData::getScriptValue(std::string_view) const -> int32_t {
    notBuilt("BattleServantData.getScriptValue");
    return {};
}
auto BattleServantData::getServantName() const -> std::string {
    notBuilt("BattleServantData.getServantName");
    return {};
}
auto BattleServantData::getServantShortName() const -> std::string {
    notBuilt("BattleServantData.getServantShortName");
    return {};
}
auto BattleServantData::getServantOverwriteName(int32_t) const -> std::string {
    notBuilt("BattleServantData.getServantOverwriteName");
    return {};
}
auto BattleServantData::getBattleServantOverwriteName(int32_t) const -> std::string {
    notBuilt("BattleServantData.getBattleServantOverwriteName");
    return {};
}
auto BattleServantData::getDispLimitCount() const -> int32_t {
    notBuilt("BattleServantData.getDispLimitCount");
    return {};
}
auto BattleServantData::getCommandDispLimitCount() const -> int32_t {
    notBuilt("BattleServantData.getCommandDispLimitCount");
    return {};
}
auto BattleServantData::getPortraitLimitCount() const -> int32_t {
    notBuilt("BattleServantData.getPortraitLimitCount");
    return {};
}
auto BattleServantData::getLimitImageIndex() const -> int32_t {
    notBuilt("BattleServantData.getLimitImageIndex");
    return {};
}
auto BattleServantData::getWeaponGroup(bool) const -> int32_t {
    notBuilt("BattleServantData.getWeaponGroup");
    return {};
}
auto BattleServantData::getEffectFolder() const -> int32_t {
    notBuilt("BattleServantData.getEffectFolder");
    return {};
}
auto BattleServantData::getWeaponScale() const -> float {
    notBuilt("BattleServantData.getWeaponScale");
    return {};
}
auto BattleServantData::getWeaponColor() const -> int32_t {
    notBuilt("BattleServantData.getWeaponColor");
    return {};
}
auto BattleServantData::getStrParam() const -> int32_t {
    notBuilt("BattleServantData.getStrParam");
    return {};
}
auto BattleServantData::getActorScale() const -> float {
    notBuilt("BattleServantData.getActorScale");
    return {};
}
auto BattleServantData::getConnenctData() const -> Ref<ConnectData> {
    notBuilt("BattleServantData.getConnenctData");
    return {};
}
auto BattleServantData::IsNoVoice() const -> bool {
    notBuilt("BattleServantData.IsNoVoice");
    return {};
}
auto BattleServantData::GetBillBoardGroup() const -> int32_t {
    notBuilt("BattleServantData.GetBillBoardGroup");
    return {};
}
auto BattleServantData::isMultiTargetCore() const -> bool {
    notBuilt("BattleServantData.isMultiTargetCore");
    return {};
}
auto BattleServantData::isMultiTargetUp() const -> bool {
    notBuilt("BattleServantData.isMultiTargetUp");
    return {};
}
auto BattleServantData::isMultiTargetUnder() const -> bool {
    notBuilt("BattleServantData.isMultiTargetUnder");
    return {};
}
auto BattleServantData::isMultiTargetBattleStartPos() const -> bool {
    notBuilt("BattleServantData.isMultiTargetBattleStartPos");
    return {};
}
auto BattleServantData::getMultiTargetBattleDeadChangePos() const -> int32_t {
    notBuilt("BattleServantData.getMultiTargetBattleDeadChangePos");
    return {};
}
auto BattleServantData::getAiParam(BattleData&, ConditionsInformation::PARAMATER, int32_t, int32_t,
                                   const List<int64_t>&) -> List<double> {
    notBuilt("BattleServantData.getAiParam");
    return {};
}
auto BattleServantData::isAiTarget(const ConditionsInformation::CheckInfo&, const List<int64_t>&) -> bool {
    notBuilt("BattleServantData.isAiTarget");
    return {};
}
void BattleServantData::changeUpdateStatus() { notBuilt("BattleServantData.changeUpdateStatus"); }
void BattleServantData::fixUpdateStatus() { notBuilt("BattleServantData.fixUpdateStatus"); }
void BattleServantData::shiftUpdateStatus() { notBuilt("BattleServantData.shiftUpdateStatus"); }
void BattleServantData::updateView() { notBuilt("BattleServantData.updateView"); }
void BattleServantData::updateTDGauge() { notBuilt("BattleServantData.updateTDGauge"); }
void BattleServantData::updateNpGauge() { notBuilt("BattleServantData.updateNpGauge"); }
void BattleServantData::updateNpGauge(const Ids&, int32_t) { notBuilt("BattleServantData.updateNpGauge"); }
void BattleServantData::sendParamMessage(const std::string&) { notBuilt("BattleServantData.sendParamMessage"); }
void BattleServantData::addBuff(In<BattleBuffData::BuffData>, bool, bool, bool) {
    notBuilt("BattleServantData.addBuff");
}
auto BattleServantData::subBuffFromIndividualites(const Ids&, int32_t, int32_t, BattleBuffData::Buffs&) -> bool {
    notBuilt("BattleServantData.subBuffFromIndividualites");
    return {};
}
void BattleServantData::checkFieldBuff(const Ids&, In<FieldAliveServantData>, BattleLogic&) {
    notBuilt("BattleServantData.checkFieldBuff");
}
auto BattleServantData::ChangeBuffValue(int32_t, const Ids&, bool, bool) -> bool {
    notBuilt("BattleServantData.ChangeBuffValue");
    return {};
}
auto BattleServantData::isAction() -> bool {
    notBuilt("BattleServantData.isAction");
    return {};
}
auto BattleServantData::isCardTypeAction(In<BattleCommandData>) -> bool {
    notBuilt("BattleServantData.isCardTypeAction");
    return {};
}
auto BattleServantData::isUltimSeal() -> bool {
    notBuilt("BattleServantData.isUltimSeal");
    return {};
}
auto BattleServantData::isUltimConditionMismatch() -> bool {
    notBuilt("BattleServantData.isUltimConditionMismatch");
    return {};
}
auto BattleServantData::isUltimAction(int32_t&) -> bool {
    notBuilt("BattleServantData.isUltimAction");
    return {};
}
auto BattleServantData::getSkillSealTurn() -> int32_t {
    notBuilt("BattleServantData.getSkillSealTurn");
    return {};
}
auto BattleServantData::getNotActTurn() -> int32_t {
    notBuilt("BattleServantData.getNotActTurn");
    return {};
}
auto BattleServantData::isGuts() -> bool {
    notBuilt("BattleServantData.isGuts");
    return {};
}
auto BattleServantData::isGuts(Ref<BattleBuffData::BuffData>&) -> bool {
    notBuilt("BattleServantData.isGuts");
    return {};
}
auto BattleServantData::useGuts(int32_t, std::string&) -> int32_t {
    notBuilt("BattleServantData.useGuts");
    return {};
}
auto BattleServantData::isUpHate(const Ids&) -> bool {
    notBuilt("BattleServantData.isUpHate");
    return {};
}
auto BattleServantData::checkSilentDeadType(BattleLogicEnemyAi&) -> bool {
    notBuilt("BattleServantData.checkSilentDeadType");
    return {};
}
auto BattleServantData::getBuffList(BuffList::ACTION) -> Buffs {
    notBuilt("BattleServantData.getBuffList");
    return {};
}
auto BattleServantData::getTdTypeChangeBuffSingle() -> Ref<BattleBuffData::BuffData> {
    notBuilt("BattleServantData.getTdTypeChangeBuffSingle");
    return {};
}
auto BattleServantData::getNPSideEffect(const Ids&) -> Buffs {
    notBuilt("BattleServantData.getNPSideEffect");
    return {};
}
auto BattleServantData::getCommandSideEffect(In<BattleCommandData>, In<BattleServantData>) -> Buffs {
    notBuilt("BattleServantData.getCommandSideEffect");
    return {};
}
auto BattleServantData::getDeadAttackSideEffect(In<BattleServantData>) -> Buffs {
    notBuilt("BattleServantData.getDeadAttackSideEffect");
    return {};
}
auto BattleServantData::getDamageSideEffect(In<BattleCommandData>, In<BattleServantData>) -> Buffs {
    notBuilt("BattleServantData.getDamageSideEffect");
    return {};
}
auto BattleServantData::getAttackSideEffectBuffList(BuffList::ACTION, In<BattleCommandData>, In<BattleServantData>)
    -> Buffs {
    notBuilt("BattleServantData.getAttackSideEffectBuffList");
    return {};
}
auto BattleServantData::getAttackSideEffectBuffList(const List<BuffList::ACTION>&, In<BattleCommandData>,
                                                    In<BattleServantData>) -> Buffs {
    notBuilt("BattleServantData.getAttackSideEffectBuffList");
    return {};
}
auto BattleSkillInfoData::MakeSkillData(TYPE) -> Ref<BattleSkillInfoData> {
    notBuilt("BattleSkillInfoData.MakeSkillData");
    return {};
}
auto BattleSkillInfoData::ToString() const -> std::string {
    notBuilt("BattleSkillInfoData.ToString");
    return {};
}
auto BattleSkillInfoData::getCutInId() -> int32_t {
    notBuilt("BattleSkillInfoData.getCutInId");
    return {};
}
void BattleSkillInfoData::PreLoad() { notBuilt("BattleSkillInfoData.PreLoad"); }
void BattleSkillInfoData::UnLoad() { notBuilt("BattleSkillInfoData.UnLoad"); }
auto BattleSkillInfoData::GetLoadArray() -> List<Ref<BattleSkillInfoData>> {
    notBuilt("BattleSkillInfoData.GetLoadArray");
    return {};
}
auto BattleSkillInfoData::TurnProgress(int32_t, int32_t) -> bool {
    notBuilt("BattleSkillInfoData.TurnProgress");
    return {};
}
void BattleSkillInfoData::TurnExtend(int32_t, int32_t) { notBuilt("BattleSkillInfoData.TurnExtend"); }
void BattleSkillInfoData::TurnExtendForDelay(int32_t, int32_t) { notBuilt("BattleSkillInfoData.TurnExtendForDelay"); }
auto BattleSkillInfoData::getSkillCutInVoices() const -> List<std::string> {
    notBuilt("BattleSkillInfoData.getSkillCutInVoices");
    return {};
}
auto BattleSkillInfoData::getSkillCutInPrefabInfo() const -> List<std::string> {
    notBuilt("BattleSkillInfoData.getSkillCutInPrefabInfo");
    return {};
}
auto BattleSkillInfoData::getSkillCutInPrefabOffsets() const -> List<glm::vec3> {
    notBuilt("BattleSkillInfoData.getSkillCutInPrefabOffsets");
    return {};
}
auto BattleSkillInfoData::getSkillCutInPrefabSizes() const -> List<glm::vec3> {
    notBuilt("BattleSkillInfoData.getSkillCutInPrefabSizes");
    return {};
}
auto BattleSkillInfoData::getSkillCutInCamPlayerAll() const -> bool {
    notBuilt("BattleSkillInfoData.getSkillCutInCamPlayerAll");
    return {};
}
auto BattleSkillInfoData::getSkillCutInMessageMode() const -> int32_t {
    notBuilt("BattleSkillInfoData.getSkillCutInMessageMode");
    return {};
}
auto BattleSkillInfoData::IsContainsCommandTypeTarget() const -> bool {
    notBuilt("BattleSkillInfoData.IsContainsCommandTypeTarget");
    return {};
}
auto BattleSkillInfoData::IsTargetTypeEnemy() const -> bool {
    notBuilt("BattleSkillInfoData.IsTargetTypeEnemy");
    return {};
}
auto BattleBoostItemInfoData::checkEffectTiming(int32_t) const -> bool {
    notBuilt("BattleBoostItemInfoData.checkEffectTiming");
    return {};
}
auto BattleBoostItemInfoData::useCustomEffectIcon() const -> bool {
    notBuilt("BattleBoostItemInfoData.useCustomEffectIcon");
    return {};
}
auto BattleBoostItemInfoData::effectIconAtlasImageId() const -> int32_t {
    notBuilt("BattleBoostItemInfoData.effectIconAtlasImageId");
    return {};
}
auto BattleBoostItemInfoData::infoMessage() const -> std::string {
    notBuilt("BattleBoostItemInfoData.infoMessage");
    return {};
}
auto BattleRankUpSkillInfoData::RankUpLimit() const -> int32_t {
    notBuilt("BattleRankUpSkillInfoData.RankUpLimit");
    return {};
}
auto BattleRankUpSkillInfoData::CurrentRank() const -> int32_t {
    notBuilt("BattleRankUpSkillInfoData.CurrentRank");
    return {};
}
auto BattleRankUpSkillInfoData::CurrentLogicRank() const -> int32_t {
    notBuilt("BattleRankUpSkillInfoData.CurrentLogicRank");
    return {};
}
auto BattleRankUpSkillInfoData::FixRank() const -> int32_t {
    notBuilt("BattleRankUpSkillInfoData.FixRank");
    return {};
}
auto BattleRankUpSkillInfoData::Current() const -> Ref<BattleSkillInfoData> {
    notBuilt("BattleRankUpSkillInfoData.Current");
    return {};
}
auto BattleRankUpSkillInfoData::skillId() const -> int32_t {
    notBuilt("BattleRankUpSkillInfoData.skillId");
    return {};
}
auto BattleRankUpSkillInfoData::getCutInId() -> int32_t {
    notBuilt("BattleRankUpSkillInfoData.getCutInId");
    return {};
}
auto BattleRankUpSkillInfoData::GetLoadArray() -> Skills {
    notBuilt("BattleRankUpSkillInfoData.GetLoadArray");
    return {};
}
auto BattleRankUpSkillInfoData::IsChangeable() -> bool {
    notBuilt("BattleRankUpSkillInfoData.IsChangeable");
    return {};
}
auto BattleRankUpSkillInfoData::GetRankUpState() const -> RankUpState {
    notBuilt("BattleRankUpSkillInfoData.GetRankUpState");
    return {};
}
void BattleRankUpSkillInfoData::UseSkill() { notBuilt("BattleRankUpSkillInfoData.UseSkill"); }
void BattleSelfSkillInfoData::PreAddProcess(BattleServantData&) { notBuilt("BattleSelfSkillInfoData.PreAddProcess"); }
auto BattleSelfSkillInfoData::GetRankUpSkillIds(int32_t, int32_t) -> Ids {
    notBuilt("BattleSelfSkillInfoData.GetRankUpSkillIds");
    return {};
}
void BattleSubject::Add(BattleObserver*) { notBuilt("BattleSubject.Add"); }
void BattleSubject::Remove(BattleObserver*) { notBuilt("BattleSubject.Remove"); }
void BattleSubject::Notify() { notBuilt("BattleSubject.Notify"); }
void BattleObserver::Add(BattleSubject*) { notBuilt("BattleObserver.Add"); }
void BattleObserver::Remove() { notBuilt("BattleObserver.Remove"); }
void ChangeBattlePhaseNotify::UpdatePhase(PhaseType) { notBuilt("ChangeBattlePhaseNotify.UpdatePhase"); }
void ChangeBattlePhaseObserver::Update(BattleSubject&) { notBuilt("ChangeBattlePhaseObserver.Update"); }
}
