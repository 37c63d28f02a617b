// Operations that are not built yet: the container and the flow of quest and waves. Whoever builds one takes it out
// here.
#include "engine/core/log.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_drop_item.h"
#include "game/battle/battle_event_tutorial.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"

namespace game {
auto BattleData::Instance() -> BattleData* {
    notBuilt("BattleData.Instance");
    return {};
}
void BattleData::Initialize() { notBuilt("BattleData.Initialize"); }
void BattleData::loadFsmCameraObject(GameObject*) { notBuilt("BattleData.loadFsmCameraObject"); }
void BattleData::initQuest() { notBuilt("BattleData.initQuest"); }
void BattleData::loadQuest() { notBuilt("BattleData.loadQuest"); }
void BattleData::commonQuestLoad() { notBuilt("BattleData.commonQuestLoad"); }
void BattleData::AddMasterSkillDelayIfNeeded() { notBuilt("BattleData.AddMasterSkillDelayIfNeeded"); }
void BattleData::InitGender(bool) { notBuilt("BattleData.InitGender"); }
auto BattleData::IsRetryableQuestPhase() -> bool {
    notBuilt("BattleData.IsRetryableQuestPhase");
    return {};
}
void BattleData::checkTutorialData() { notBuilt("BattleData.checkTutorialData"); }
auto BattleData::getQuestId() const -> int32_t {
    notBuilt("BattleData.getQuestId");
    return {};
}
auto BattleData::getPhase() const -> int32_t {
    notBuilt("BattleData.getPhase");
    return {};
}
auto BattleData::getQuestPhaseScript(std::string_view, int32_t) const -> int32_t {
    notBuilt("BattleData.getQuestPhaseScript");
    return {};
}
auto BattleData::getGroundNo() const -> int32_t {
    notBuilt("BattleData.getGroundNo");
    return {};
}
auto BattleData::getGroundType() const -> int32_t {
    notBuilt("BattleData.getGroundType");
    return {};
}
auto BattleData::getResultBgmId(int32_t) const -> int32_t {
    notBuilt("BattleData.getResultBgmId");
    return {};
}
auto BattleData::getFadeOutBgmBeforeMovie() const -> bool {
    notBuilt("BattleData.getFadeOutBgmBeforeMovie");
    return {};
}
auto BattleData::getLeave(int32_t) const -> int32_t {
    notBuilt("BattleData.getLeave");
    return {};
}
auto BattleData::getResultEnemyVoiceIds() const -> Ids {
    notBuilt("BattleData.getResultEnemyVoiceIds");
    return {};
}
auto BattleData::getEventGroupIds() const -> Ids {
    notBuilt("BattleData.getEventGroupIds");
    return {};
}
auto BattleData::GetGimmickId() const -> int32_t {
    notBuilt("BattleData.GetGimmickId");
    return {};
}
auto BattleData::GetGimmickSvtId() const -> int32_t {
    notBuilt("BattleData.GetGimmickSvtId");
    return {};
}
auto BattleData::GetReelIconArray() const -> Ids {
    notBuilt("BattleData.GetReelIconArray");
    return {};
}
auto BattleData::GetGimmickSkillRateArray() const -> Ids {
    notBuilt("BattleData.GetGimmickSkillRateArray");
    return {};
}
auto BattleData::GetGimmickSkillIdArray() const -> Ids {
    notBuilt("BattleData.GetGimmickSkillIdArray");
    return {};
}
auto BattleData::GetGimmickAnimTypeArray() const -> Ids {
    notBuilt("BattleData.GetGimmickAnimTypeArray");
    return {};
}
auto BattleData::GetGimmickStartVoiceArray() const -> List<std::string> {
    notBuilt("BattleData.GetGimmickStartVoiceArray");
    return {};
}
auto BattleData::GetGimmickResultVoiceArray() const -> List<Value> {
    notBuilt("BattleData.GetGimmickResultVoiceArray");
    return {};
}
auto BattleData::IsOffWinVoice() const -> bool {
    notBuilt("BattleData.IsOffWinVoice");
    return {};
}
auto BattleData::IsWinBgmOff() const -> bool {
    notBuilt("BattleData.IsWinBgmOff");
    return {};
}
auto BattleData::GetFinishEffectId() const -> int32_t {
    notBuilt("BattleData.GetFinishEffectId");
    return {};
}
auto BattleData::getTurnSituationType() const -> int32_t {
    notBuilt("BattleData.getTurnSituationType");
    return {};
}
auto BattleData::getSpecialShadowEffectId() const -> int32_t {
    notBuilt("BattleData.getSpecialShadowEffectId");
    return {};
}
auto BattleData::GetShadowOffSvtIds() const -> Ids {
    notBuilt("BattleData.GetShadowOffSvtIds");
    return {};
}
auto BattleData::IsDeckNoUserSvt() const -> bool {
    notBuilt("BattleData.IsDeckNoUserSvt");
    return {};
}
auto BattleData::GetMultiEffectIds() const -> Ids {
    notBuilt("BattleData.GetMultiEffectIds");
    return {};
}
auto BattleData::IsBattleStartFadeIn() const -> bool {
    notBuilt("BattleData.IsBattleStartFadeIn");
    return {};
}
auto BattleData::IsBattleStartFadeOff() const -> bool {
    notBuilt("BattleData.IsBattleStartFadeOff");
    return {};
}
auto BattleData::GetEffectSvtId() const -> int32_t {
    notBuilt("BattleData.GetEffectSvtId");
    return {};
}
auto BattleData::GetCutInSvtIds(bool) const -> Ids {
    notBuilt("BattleData.GetCutInSvtIds");
    return {};
}
auto BattleData::IsStartBgmOff() const -> bool {
    notBuilt("BattleData.IsStartBgmOff");
    return {};
}
auto BattleData::GetEffectBgmId() const -> int32_t {
    notBuilt("BattleData.GetEffectBgmId");
    return {};
}
auto BattleData::getStartBattleAssetId() const -> int32_t {
    notBuilt("BattleData.getStartBattleAssetId");
    return {};
}
auto BattleData::disableSystemFadeStartBattle() const -> bool {
    notBuilt("BattleData.disableSystemFadeStartBattle");
    return {};
}
auto BattleData::getStageEntity() const -> Ref<StageEntity> {
    notBuilt("BattleData.getStageEntity");
    return {};
}
auto BattleData::getUserCommandCode(int64_t) const -> Ref<CommandCodeInfo> {
    notBuilt("BattleData.getUserCommandCode");
    return {};
}
void BattleData::loadNstage(int32_t) { notBuilt("BattleData.loadNstage"); }
void BattleData::loadStageData() { notBuilt("BattleData.loadStageData"); }
void BattleData::setNextStage() { notBuilt("BattleData.setNextStage"); }
auto BattleData::existsNextBattle() const -> bool {
    notBuilt("BattleData.existsNextBattle");
    return {};
}
auto BattleData::getLastWave() const -> int32_t {
    notBuilt("BattleData.getLastWave");
    return {};
}
void BattleData::SetUsedTurn() { notBuilt("BattleData.SetUsedTurn"); }
auto BattleData::createSummonEnemyServantData(int32_t, int32_t, int32_t, const Ref<Record>&) -> Ref<BattleServantData> {
    notBuilt("BattleData.createSummonEnemyServantData");
    return {};
}
auto BattleData::getNextUniqueID() -> int32_t {
    notBuilt("BattleData.getNextUniqueID");
    return {};
}
auto BattleData::getNextNextIndex() -> int32_t {
    notBuilt("BattleData.getNextNextIndex");
    return {};
}
auto BattleData::getFieldSpace(int32_t, int32_t&) const -> int32_t {
    notBuilt("BattleData.getFieldSpace");
    return {};
}
void BattleData::CheckMultiTargetBattle(bool) { notBuilt("BattleData.CheckMultiTargetBattle"); }
auto BattleData::getPart(MULTI_TARGET_POS) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getPart");
    return {};
}
void BattleData::SaveTurnData() { notBuilt("BattleData.SaveTurnData"); }
void BattleData::loadSaveTurnNstage() { notBuilt("BattleData.loadSaveTurnNstage"); }
auto BattleData::checkTurnData() -> bool {
    notBuilt("BattleData.checkTurnData");
    return {};
}
auto BattleData::getBsate() const -> int64_t {
    notBuilt("BattleData.getBsate");
    return {};
}
void BattleData::setBstate(int64_t) { notBuilt("BattleData.setBstate"); }
void BattleData::SetSavedCommandCardBuffData() { notBuilt("BattleData.SetSavedCommandCardBuffData"); }
void BattleData::SuccessContinue() { notBuilt("BattleData.SuccessContinue"); }
void BattleData::procPlayerContinue(bool) { notBuilt("BattleData.procPlayerContinue"); }
void BattleData::loadSkipSkillConf() { notBuilt("BattleData.loadSkipSkillConf"); }
void BattleData::loadHighSpeedMode() { notBuilt("BattleData.loadHighSpeedMode"); }
void BattleData::loadTdConstantVelocity() { notBuilt("BattleData.loadTdConstantVelocity"); }
void BattleData::loadSkipDead() { notBuilt("BattleData.loadSkipDead"); }
void BattleData::toggleSkipSkillConf() { notBuilt("BattleData.toggleSkipSkillConf"); }
void BattleData::toggleHighSpeedMode() { notBuilt("BattleData.toggleHighSpeedMode"); }
void BattleData::toggleTdConstantVelocity() { notBuilt("BattleData.toggleTdConstantVelocity"); }
void BattleData::toggleSkipDead() { notBuilt("BattleData.toggleSkipDead"); }
auto BattleData::IsHighspeedTd(In<BattleServantData>) -> bool {
    notBuilt("BattleData.IsHighspeedTd");
    return {};
}
auto BattleData::isSkipDead(In<BattleServantData>) const -> bool {
    notBuilt("BattleData.isSkipDead");
    return {};
}
auto BattleData::isTutorialclickTarget() const -> bool {
    notBuilt("BattleData.isTutorialclickTarget");
    return {};
}
auto BattleData::isAliveEntriesByForcedFlag(const Ids&) const -> bool {
    notBuilt("BattleData.isAliveEntriesByForcedFlag");
    return {};
}
void BattleData::release() { notBuilt("BattleData.release"); }
auto BattleData::isDispLoseResult() const -> bool {
    notBuilt("BattleData.isDispLoseResult");
    return {};
}
auto BattleData::isNoResult() const -> bool {
    notBuilt("BattleData.isNoResult");
    return {};
}
auto BattleData::isBreakOnBattleWin() const -> bool {
    notBuilt("BattleData.isBreakOnBattleWin");
    return {};
}
auto BattleData::isBreakOnBattleWinFadeColorBalck() const -> bool {
    notBuilt("BattleData.isBreakOnBattleWinFadeColorBalck");
    return {};
}
auto BattleData::isBreakOnBattleWinAndWait(float&) const -> bool {
    notBuilt("BattleData.isBreakOnBattleWinAndWait");
    return {};
}
auto BattleData::getBattleFinishMovie() const -> std::optional<std::string> {
    notBuilt("BattleData.getBattleFinishMovie");
    return {};
}
auto BattleData::isBattleFinishCameraTargetAll() const -> bool {
    notBuilt("BattleData.isBattleFinishCameraTargetAll");
    return {};
}
auto BattleData::isKnockdownTrialQuest() const -> bool {
    notBuilt("BattleData.isKnockdownTrialQuest");
    return {};
}
auto BattleData::isBattleResultLoseQuestClear() const -> bool {
    notBuilt("BattleData.isBattleResultLoseQuestClear");
    return {};
}
auto BattleData::isBattleRetreatQuestClear() const -> bool {
    notBuilt("BattleData.isBattleRetreatQuestClear");
    return {};
}
auto BattleData::isNgContinue() const -> bool {
    notBuilt("BattleData.isNgContinue");
    return {};
}
auto BattleData::isRaidConnection() const -> bool {
    notBuilt("BattleData.isRaidConnection");
    return {};
}
auto BattleData::isRaidLastDay() const -> bool {
    notBuilt("BattleData.isRaidLastDay");
    return {};
}
auto BattleData::isDisableChangeRaidDownMessage() const -> bool {
    notBuilt("BattleData.isDisableChangeRaidDownMessage");
    return {};
}
auto BattleData::isRaidBattle() const -> bool {
    notBuilt("BattleData.isRaidBattle");
    return {};
}
auto BattleData::isSuperBossBattle() const -> bool {
    notBuilt("BattleData.isSuperBossBattle");
    return {};
}
auto BattleData::isSuperBossDown() const -> bool {
    notBuilt("BattleData.isSuperBossDown");
    return {};
}
auto BattleData::TryGetRaidEntity(Ref<EventRaidEntity>&, int32_t) const -> bool {
    notBuilt("BattleData.TryGetRaidEntity");
    return {};
}
auto BattleData::getRaidBossMaxHp(int32_t) const -> int64_t {
    notBuilt("BattleData.getRaidBossMaxHp");
    return {};
}
auto BattleData::getRaidDay(int32_t) const -> int32_t {
    notBuilt("BattleData.getRaidDay");
    return {};
}
auto BattleData::getRaidInfo(int32_t) const -> Ref<BattleRaidInfo> {
    notBuilt("BattleData.getRaidInfo");
    return {};
}
auto BattleData::getSuperBossMaxHp(int32_t) const -> int64_t {
    notBuilt("BattleData.getSuperBossMaxHp");
    return {};
}
auto BattleData::getSuperBossSplitHp(int32_t) const -> List<int64_t> {
    notBuilt("BattleData.getSuperBossSplitHp");
    return {};
}
void BattleData::saveKnockdownEachWave() { notBuilt("BattleData.saveKnockdownEachWave"); }
void BattleData::setQuestKnockdownResult() { notBuilt("BattleData.setQuestKnockdownResult"); }
auto BattleData::getQuestKnockdownRecord() const -> QuestKnockdownInfo {
    notBuilt("BattleData.getQuestKnockdownRecord");
    return {};
}
auto BattleData::getQuestRecordJson() -> Dict<std::string, int64_t> {
    notBuilt("BattleData.getQuestRecordJson");
    return {};
}
auto BattleData::getAliveEnemys() const -> Ids {
    notBuilt("BattleData.getAliveEnemys");
    return {};
}
void BattleData::addLogCommand() { notBuilt("BattleData.addLogCommand"); }
auto BattleData::getCommandHistory() const -> std::string {
    notBuilt("BattleData.getCommandHistory");
    return {};
}
auto BattleData::getActionList() const -> std::string {
    notBuilt("BattleData.getActionList");
    return {};
}
auto BattleData::getTargetLock(int32_t, bool) -> int32_t {
    notBuilt("BattleData.getTargetLock");
    return {};
}
void BattleData::setProgresslist(bool) { notBuilt("BattleData.setProgresslist"); }
auto BattleData::getAiParam(BattleData&, ConditionsInformation::PARAMATER, int32_t, int32_t, const List<int64_t>&)
    -> List<double> {
    notBuilt("BattleData.getAiParam");
    return {};
}
auto BattleData::getEnemyMasterCommandSpellCnt() const -> int32_t {
    notBuilt("BattleData.getEnemyMasterCommandSpellCnt");
    return {};
}
auto BattleData::getQuestIndividualities() const -> Ids {
    notBuilt("BattleData.getQuestIndividualities");
    return {};
}
auto BattleData::GetFieldIndividuality4Servant() const -> Ids {
    notBuilt("BattleData.GetFieldIndividuality4Servant");
    return {};
}
void BattleData::updateOverwriteBgIndividuality(int32_t, int32_t) {
    notBuilt("BattleData.updateOverwriteBgIndividuality");
}
void BattleData::AddServantVoicePlayed(int32_t, int32_t) { notBuilt("BattleData.AddServantVoicePlayed"); }
void BattleData::removeServantVoicePlayed(int32_t, int32_t) { notBuilt("BattleData.removeServantVoicePlayed"); }
auto BattleData::checkServantVoicePlayed(int32_t, int32_t) const -> bool {
    notBuilt("BattleData.checkServantVoicePlayed");
    return {};
}
auto BattleData::VoicePlayedList() const -> List<List<int32_t>> {
    notBuilt("BattleData.VoicePlayedList");
    return {};
}
auto BattleData::checkEnablePlaySpeedOneFromSkillIdList(int32_t) -> bool {
    notBuilt("BattleData.checkEnablePlaySpeedOneFromSkillIdList");
    return {};
}
auto BattleData::checkEnablePlaySpeedOneFromFieldIdList(int32_t, int32_t) -> bool {
    notBuilt("BattleData.checkEnablePlaySpeedOneFromFieldIdList");
    return {};
}
auto BattleData::checkAndGetOverrideBgm(int32_t&) const -> bool {
    notBuilt("BattleData.checkAndGetOverrideBgm");
    return {};
}
void BattleData::addLoadedCommonEffectPath(const List<std::string>&) {
    notBuilt("BattleData.addLoadedCommonEffectPath");
}
auto BattleData::getLoadedCommonEffectPath(bool) -> List<std::string> {
    notBuilt("BattleData.getLoadedCommonEffectPath");
    return {};
}
auto BattleData::getPlayerServantData(int32_t) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getPlayerServantData");
    return {};
}
auto BattleData::getEnemyServantData(int32_t) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getEnemyServantData");
    return {};
}
auto BattleData::getServantData(int32_t) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getServantData");
    return {};
}
auto BattleData::isPlayerID(int32_t) const -> bool {
    notBuilt("BattleData.isPlayerID");
    return {};
}
auto BattleData::isEnemyID(int32_t) const -> bool {
    notBuilt("BattleData.isEnemyID");
    return {};
}
auto BattleData::getServantId(int32_t) const -> int32_t {
    notBuilt("BattleData.getServantId");
    return {};
}
auto BattleData::getEnemyServantDataFromNpcId(int32_t) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getEnemyServantDataFromNpcId");
    return {};
}
auto BattleData::getTopFieldPlayerServant() const -> Ref<BattleServantData> {
    notBuilt("BattleData.getTopFieldPlayerServant");
    return {};
}
auto BattleData::getServantIndex(bool, int32_t) const -> int32_t {
    notBuilt("BattleData.getServantIndex");
    return {};
}
auto BattleData::getServantDataFromIndex(int32_t, bool) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getServantDataFromIndex");
    return {};
}
auto BattleData::getAliveServantDataFromIndex(int32_t, bool) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getAliveServantDataFromIndex");
    return {};
}
auto BattleData::getEnemyServantDataIndex(int32_t) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getEnemyServantDataIndex");
    return {};
}
auto BattleData::GetPositionIndex() const -> int32_t {
    notBuilt("BattleData.GetPositionIndex");
    return {};
}
auto BattleData::setTargetIndex(int32_t) -> int32_t {
    notBuilt("BattleData.setTargetIndex");
    return {};
}
auto BattleData::getTargetEnemy(bool) const -> Servants {
    notBuilt("BattleData.getTargetEnemy");
    return {};
}
auto BattleData::getTargetEnemyId(bool) const -> int32_t {
    notBuilt("BattleData.getTargetEnemyId");
    return {};
}
auto BattleData::getTargetEnemyIdList(bool) const -> Ids {
    notBuilt("BattleData.getTargetEnemyIdList");
    return {};
}
auto BattleData::getServantList() const -> Servants {
    notBuilt("BattleData.getServantList");
    return {};
}
auto BattleData::getFieldPlayerServantList() const -> Servants {
    notBuilt("BattleData.getFieldPlayerServantList");
    return {};
}
auto BattleData::getFieldEnemyServantList(bool) const -> Servants {
    notBuilt("BattleData.getFieldEnemyServantList");
    return {};
}
auto BattleData::getFieldEnemyCheckDeadServantList(bool, bool) const -> Servants {
    notBuilt("BattleData.getFieldEnemyCheckDeadServantList");
    return {};
}
auto BattleData::getFieldServantList(bool) const -> Servants {
    notBuilt("BattleData.getFieldServantList");
    return {};
}
auto BattleData::getPTList(int32_t) const -> Servants {
    notBuilt("BattleData.getPTList");
    return {};
}
auto BattleData::getFieldPTList(int32_t, bool) const -> Servants {
    notBuilt("BattleData.getFieldPTList");
    return {};
}
auto BattleData::getOpponentList(int32_t) const -> Servants {
    notBuilt("BattleData.getOpponentList");
    return {};
}
auto BattleData::getFieldOpponentList(int32_t, bool) const -> Servants {
    notBuilt("BattleData.getFieldOpponentList");
    return {};
}
auto BattleData::getSubPlayerServantList() -> Servants {
    notBuilt("BattleData.getSubPlayerServantList");
    return {};
}
auto BattleData::getPlayerServantIDList(bool) const -> Ids {
    notBuilt("BattleData.getPlayerServantIDList");
    return {};
}
auto BattleData::getFieldPlayerServantIDList() const -> Ids {
    notBuilt("BattleData.getFieldPlayerServantIDList");
    return {};
}
auto BattleData::getAliveFieldPlayerServantIDList() const -> Ids {
    notBuilt("BattleData.getAliveFieldPlayerServantIDList");
    return {};
}
auto BattleData::getEnemyServantIDList(bool, bool) const -> Ids {
    notBuilt("BattleData.getEnemyServantIDList");
    return {};
}
auto BattleData::getFieldEnemyServantIDList(bool) const -> Ids {
    notBuilt("BattleData.getFieldEnemyServantIDList");
    return {};
}
auto BattleData::getAliveFieldEnemyServantIDList(bool) const -> Ids {
    notBuilt("BattleData.getAliveFieldEnemyServantIDList");
    return {};
}
auto BattleData::getAliveFieldSvtIdArray(int32_t, bool) const -> Ids {
    notBuilt("BattleData.getAliveFieldSvtIdArray");
    return {};
}
auto BattleData::isAressSkill() const -> bool {
    notBuilt("BattleData.isAressSkill");
    return {};
}
auto BattleData::drawTarget(int32_t) -> int32_t {
    notBuilt("BattleData.drawTarget");
    return {};
}
auto BattleData::getPlayerSubServantData() -> Ref<BattleServantData> {
    notBuilt("BattleData.getPlayerSubServantData");
    return {};
}
auto BattleData::getEnemySubServantData(int32_t) const -> Ref<BattleServantData> {
    notBuilt("BattleData.getEnemySubServantData");
    return {};
}
auto BattleData::getEnemySubBackServantData() -> Ref<BattleServantData> {
    notBuilt("BattleData.getEnemySubBackServantData");
    return {};
}
void BattleData::addDamage(int32_t, int32_t, bool) { notBuilt("BattleData.addDamage"); }
void BattleData::AddTotalTurnDamage(int32_t) { notBuilt("BattleData.AddTotalTurnDamage"); }
void BattleData::RenewTurnDamageRecord() { notBuilt("BattleData.RenewTurnDamageRecord"); }
void BattleData::addHeal(int32_t, int32_t, bool) { notBuilt("BattleData.addHeal"); }
auto BattleData::checkAlivePlayers() const -> bool {
    notBuilt("BattleData.checkAlivePlayers");
    return {};
}
auto BattleData::checkAliveAllEnemy() const -> bool {
    notBuilt("BattleData.checkAliveAllEnemy");
    return {};
}
auto BattleData::checkAliveEnemys() const -> bool {
    notBuilt("BattleData.checkAliveEnemys");
    return {};
}
auto BattleData::checkAliveOther(int32_t) const -> bool {
    notBuilt("BattleData.checkAliveOther");
    return {};
}
void BattleData::SubBuffFromPT(int32_t, const Ids&) { notBuilt("BattleData.SubBuffFromPT"); }
void BattleData::SubBuffFromPT(In<BattleServantData>) { notBuilt("BattleData.SubBuffFromPT"); }
auto BattleData::getMasterUserEquipId() const -> int64_t {
    notBuilt("BattleData.getMasterUserEquipId");
    return {};
}
auto BattleData::getMasterEquipId() const -> int32_t {
    notBuilt("BattleData.getMasterEquipId");
    return {};
}
void BattleData::loadMasterSkill() { notBuilt("BattleData.loadMasterSkill"); }
auto BattleData::tryOverwriteEventEquipSkill(Ids&, Ids&, int32_t&) const -> bool {
    notBuilt("BattleData.tryOverwriteEventEquipSkill");
    return {};
}
void BattleData::addMasterSkillInfo(int32_t, int32_t, int32_t, int32_t) { notBuilt("BattleData.addMasterSkillInfo"); }
auto BattleData::getMasterSkillInfo(int32_t) const -> Ref<BattleSkillInfoData> {
    notBuilt("BattleData.getMasterSkillInfo");
    return {};
}
void BattleData::useMasterSkill(In<BattleSkillInfoData>) { notBuilt("BattleData.useMasterSkill"); }
void BattleData::turnProgressing() { notBuilt("BattleData.turnProgressing"); }
void BattleData::loadBoostSkill() { notBuilt("BattleData.loadBoostSkill"); }
auto BattleData::IsFriendChocolateQuest() const -> bool {
    notBuilt("BattleData.IsFriendChocolateQuest");
    return {};
}
auto BattleData::getBoostSkillInfo(int32_t) const -> Ref<BattleBoostItemInfoData> {
    notBuilt("BattleData.getBoostSkillInfo");
    return {};
}
auto BattleData::isEventActivityPoint() const -> bool {
    notBuilt("BattleData.isEventActivityPoint");
    return {};
}
auto BattleData::recordEventMasterSkillUsing(int32_t) -> bool {
    notBuilt("BattleData.recordEventMasterSkillUsing");
    return {};
}
auto BattleData::getEventActivityPoint(int32_t) -> int32_t {
    notBuilt("BattleData.getEventActivityPoint");
    return {};
}
auto BattleData::getUsedEventMasterSkillEventActivityPoint() -> int32_t {
    notBuilt("BattleData.getUsedEventMasterSkillEventActivityPoint");
    return {};
}
void BattleData::updateEventActivityGauge(int32_t) { notBuilt("BattleData.updateEventActivityGauge"); }
auto BattleData::CheckPerformedFuncType(FuncList::TYPE) const -> bool {
    notBuilt("BattleData.CheckPerformedFuncType");
    return {};
}
auto BattleData::CheckFreshBuffDataList(const Ids&) const -> bool {
    notBuilt("BattleData.CheckFreshBuffDataList");
    return {};
}
void BattleData::setLastActionActor(In<BattleActionData>) { notBuilt("BattleData.setLastActionActor"); }
void BattleData::addDropItems(In<DropInfo>) { notBuilt("BattleData.addDropItems"); }
void BattleDropItem::setData(In<DropInfo>) { notBuilt("BattleDropItem.setData"); }
void BattleDropItem::setNum(int32_t, int32_t) { notBuilt("BattleDropItem.setNum"); }
auto BattleDropItem::getOriginalNum() const -> int32_t {
    notBuilt("BattleDropItem.getOriginalNum");
    return {};
}
auto BattleDropItem::getBonusAddNum() const -> int32_t {
    notBuilt("BattleDropItem.getBonusAddNum");
    return {};
}
auto BattleDropItem::getBonusAddNumClamp() const -> int32_t {
    notBuilt("BattleDropItem.getBonusAddNumClamp");
    return {};
}
auto BattleDropItem::getTotalNum() const -> int32_t {
    notBuilt("BattleDropItem.getTotalNum");
    return {};
}
auto BattleDropItem::isBonusAdd() const -> bool {
    notBuilt("BattleDropItem.isBonusAdd");
    return {};
}
auto BattleFriendshipRewardInfo::getGiftEntity() const -> Ref<GiftEntity> {
    notBuilt("BattleFriendshipRewardInfo.getGiftEntity");
    return {};
}
auto BattleFriendshipRewardInfo::isShow() const -> bool {
    notBuilt("BattleFriendshipRewardInfo.isShow");
    return {};
}
auto BattleEventTutorial::CheckHasTacticalPhaseTutorial(int32_t, int32_t) -> bool {
    notBuilt("BattleEventTutorial.CheckHasTacticalPhaseTutorial");
    return {};
}
auto BattleEventTutorial::CheckHasResultPhaseTutorial() -> bool {
    notBuilt("BattleEventTutorial.CheckHasResultPhaseTutorial");
    return {};
}
auto BattleEventTutorial::CheckHasGimmickPhaseTutorial() -> bool {
    notBuilt("BattleEventTutorial.CheckHasGimmickPhaseTutorial");
    return {};
}
auto BattleEventTutorial::isTacticalPhase() const -> bool {
    notBuilt("BattleEventTutorial.isTacticalPhase");
    return {};
}
auto BattleEventTutorial::isResultPhase() const -> bool {
    notBuilt("BattleEventTutorial.isResultPhase");
    return {};
}
void BattleEventTutorial::callBreakGauge(Done) { notBuilt("BattleEventTutorial.callBreakGauge"); }
void BattleEventTutorial::popAndCallNextTutorial(OpenType, Done) {
    notBuilt("BattleEventTutorial.popAndCallNextTutorial");
}
void BattleEventTutorial::ClearTutorialList() { notBuilt("BattleEventTutorial.ClearTutorialList"); }
auto BattleEventTutorial::has(OpenType) const -> bool {
    notBuilt("BattleEventTutorial.has");
    return {};
}
void BattleLogic::initQuest(std::string) { notBuilt("BattleLogic.initQuest"); }
void BattleLogic::loadSaveBattle() { notBuilt("BattleLogic.loadSaveBattle"); }
void BattleLogic::loadSaveWave() { notBuilt("BattleLogic.loadSaveWave"); }
void BattleLogic::loadNstage(std::string) { notBuilt("BattleLogic.loadNstage"); }
void BattleLogic::setNextBattle(std::string) { notBuilt("BattleLogic.setNextBattle"); }
void BattleLogic::loadNextstage(std::string) { notBuilt("BattleLogic.loadNextstage"); }
void BattleLogic::initNextTurnData() { notBuilt("BattleLogic.initNextTurnData"); }
void BattleLogic::initNextWaveData() { notBuilt("BattleLogic.initNextWaveData"); }
void BattleLogic::checkFieldAIStartWave() { notBuilt("BattleLogic.checkFieldAIStartWave"); }
void BattleLogic::checkBoostItem() { notBuilt("BattleLogic.checkBoostItem"); }
void BattleLogic::checkWaveBuff() { notBuilt("BattleLogic.checkWaveBuff"); }
void BattleLogic::checkFirstEntry() { notBuilt("BattleLogic.checkFirstEntry"); }
void BattleLogic::checkEnemyAiWave() { notBuilt("BattleLogic.checkEnemyAiWave"); }
void BattleLogic::checkFieldAIStartTurn() { notBuilt("BattleLogic.checkFieldAIStartTurn"); }
void BattleLogic::checkQuestBehavior() { notBuilt("BattleLogic.checkQuestBehavior"); }
void BattleLogic::checkGimmick() { notBuilt("BattleLogic.checkGimmick"); }
void BattleLogic::startWaveAction() { notBuilt("BattleLogic.startWaveAction"); }
void BattleLogic::endStartWaveAction() { notBuilt("BattleLogic.endStartWaveAction"); }
void BattleLogic::checkEntryMember(std::string, bool, bool) { notBuilt("BattleLogic.checkEntryMember"); }
void BattleLogic::startEntryMember(std::string, bool) { notBuilt("BattleLogic.startEntryMember"); }
void BattleLogic::startRecoverPT(bool) { notBuilt("BattleLogic.startRecoverPT"); }
void BattleLogic::releaseServantAfterDead(int32_t, In<BattleServantData>) {
    notBuilt("BattleLogic.releaseServantAfterDead");
}
void BattleLogic::replaceMember(In<BattleActionData::ReplaceMember>, std::function<void()>) {
    notBuilt("BattleLogic.replaceMember");
}
void BattleLogic::callServant(In<BattleActionData>, std::function<void(bool)>) { notBuilt("BattleLogic.callServant"); }
void BattleLogic::updateFieldBuff() { notBuilt("BattleLogic.updateFieldBuff"); }
void BattleLogic::loadBgmName() { notBuilt("BattleLogic.loadBgmName"); }
auto BattleLogic::getBattleBgmName() const -> std::string {
    notBuilt("BattleLogic.getBattleBgmName");
    return {};
}
void BattleLogic::checkEndBattle(std::string, bool) { notBuilt("BattleLogic.checkEndBattle"); }
auto BattleLogic::getForceEndWinReason() const -> BattleData::WinResult {
    notBuilt("BattleLogic.getForceEndWinReason");
    return {};
}
void BattleLogic::sendWinBattleEvent(BattleData::WinResult) { notBuilt("BattleLogic.sendWinBattleEvent"); }
void BattleLogic::checkNextBattle(std::string) { notBuilt("BattleLogic.checkNextBattle"); }
void BattleLogic::playRetire() { notBuilt("BattleLogic.playRetire"); }
void BattleLogic::sendLoseRetireClearEvent() { notBuilt("BattleLogic.sendLoseRetireClearEvent"); }
void BattleLogic::procRetire() { notBuilt("BattleLogic.procRetire"); }
void BattleLogic::connectBattleResult() { notBuilt("BattleLogic.connectBattleResult"); }
void BattleLogic::callbackRequest(std::string) { notBuilt("BattleLogic.callbackRequest"); }
void BattleLogic::connectResultErrorDialog() { notBuilt("BattleLogic.connectResultErrorDialog"); }
void BattleLogic::responseResultBattle() { notBuilt("BattleLogic.responseResultBattle"); }
void BattleLogic::procWin() { notBuilt("BattleLogic.procWin"); }
void BattleLogic::procLose() { notBuilt("BattleLogic.procLose"); }
void BattleLogic::procLosePerformance() { notBuilt("BattleLogic.procLosePerformance"); }
void BattleLogic::procEndBattle() { notBuilt("BattleLogic.procEndBattle"); }
void BattleLogic::StartResultRequest(std::string) { notBuilt("BattleLogic.StartResultRequest"); }
void BattleLogic::StartShowResult(std::string) { notBuilt("BattleLogic.StartShowResult"); }
void BattleLogic::startContinue(bool) { notBuilt("BattleLogic.startContinue"); }
void BattleLogic::ngContinueBattleLoseInfomation(std::string) {
    notBuilt("BattleLogic.ngContinueBattleLoseInfomation");
}
void BattleLogic::OpenBattleLoseDlg(bool, bool, std::function<void()>) { notBuilt("BattleLogic.OpenBattleLoseDlg"); }
auto BattleLogic::raidBossName() const -> std::string {
    notBuilt("BattleLogic.raidBossName");
    return {};
}
void BattleLogic::setTimeAcceleration(bool) { notBuilt("BattleLogic.setTimeAcceleration"); }
void BattleLogic::resetTimeAcceleration(bool) { notBuilt("BattleLogic.resetTimeAcceleration"); }
void BattleLogic::SetTimeAccelerationFix() { notBuilt("BattleLogic.SetTimeAccelerationFix"); }
void BattleLogic::resetTimeFixAcceleration() { notBuilt("BattleLogic.resetTimeFixAcceleration"); }
void BattleLogic::SetTimeAccelerationFirst() { notBuilt("BattleLogic.SetTimeAccelerationFirst"); }
void BattleLogic::resetTimeFirstAcceleration() { notBuilt("BattleLogic.resetTimeFirstAcceleration"); }
auto BattleLogic::IsTimeAccelerationFirst() const -> bool {
    notBuilt("BattleLogic.IsTimeAccelerationFirst");
    return {};
}
void BattleLogic::SavePartActiontTimeAcceleration() { notBuilt("BattleLogic.SavePartActiontTimeAcceleration"); }
void BattleLogic::ResetPartActiontTimeAcceleration() { notBuilt("BattleLogic.ResetPartActiontTimeAcceleration"); }
auto BattleLogic::isTimeAcceleration() const -> bool {
    notBuilt("BattleLogic.isTimeAcceleration");
    return {};
}
auto BattleLogic::isTutorial() const -> bool {
    notBuilt("BattleLogic.isTutorial");
    return {};
}
auto BattleLogic::getTutorialId() const -> int32_t {
    notBuilt("BattleLogic.getTutorialId");
    return {};
}
auto BattleLogic::getTurn() const -> int32_t {
    notBuilt("BattleLogic.getTurn");
    return {};
}
void BattleLogic::DropItemCollection() { notBuilt("BattleLogic.DropItemCollection"); }
void BattleLogic::forceDropItem() { notBuilt("BattleLogic.forceDropItem"); }
void BattleStage::playActionData(In<BattleActionData>) { notBuilt("BattleStage.playActionData"); }
void BattleStage::addActionData(In<BattleActionData>) { notBuilt("BattleStage.addActionData"); }
void BattleStage::addActionData(const BattleActionData::Records&) { notBuilt("BattleStage.addActionData"); }
void BattleStage::endActionData() { notBuilt("BattleStage.endActionData"); }
void BattleStage::settle(BattleActionData&) { notBuilt("BattleStage.settle"); }
void BattleStage::settle(BattleActionData::DamageData&, int32_t, int32_t) { notBuilt("BattleStage.settle"); }
void BattleStage::settle(BattleActionData::BuffData&) { notBuilt("BattleStage.settle"); }
void BattleStage::settle(BattleActionData::HealData&) { notBuilt("BattleStage.settle"); }
auto BattleStage::getBgSaveData() -> Value {
    notBuilt("BattleStage.getBgSaveData");
    return {};
}
void BattleStage::setBgSaveData(const Value&) { notBuilt("BattleStage.setBgSaveData"); }
void BattleStage::startContinue(bool) { notBuilt("BattleStage.startContinue"); }
void BattleStage::ask(const std::string&, std::function<void(bool)>) { notBuilt("BattleStage.ask"); }
void BattleStage::setCommandCard(const Cards&, int32_t) { notBuilt("BattleStage.setCommandCard"); }
void BattleStage::SaveCriticalValue(const Cards&) { notBuilt("BattleStage.SaveCriticalValue"); }
void BattleStage::answer(const Event&) { notBuilt("BattleStage.answer"); }
void BattleStage::perform(const Ref<BattleActionData>&) { notBuilt("BattleStage.perform"); }
void BattleStage::pump() { notBuilt("BattleStage.pump"); }
}
