// Operations that are not built yet: the container and the flow of quest and waves. Whoever builds one takes it out
// here.
#include "engine/core/log.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_drop_item.h"
#include "game/battle/battle_event_tutorial.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"

namespace game {
// Supplies placeholder bodies for a second group of BattleLogic methods and for BattleStage.
// Control goes from the caller into notBuilt and, if that returns, straight back: no body calls
// another method of either class, starts a follow-up step or changes a member. Methods with a
// result then return a value-initialised one. Strings and callbacks taken by value are destroyed
// unused when the call ends. Some method names occur in both classes, so the class prefix in the
// text given to notBuilt is what tells them apart.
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
// Both parameters are unnamed, so the body cannot reach the servant passed in and releases
// nothing.
void BattleLogic::releaseServantAfterDead(int32_t, In<BattleServantData>) {
    notBuilt("BattleLogic.releaseServantAfterDead");
}
// The callback is unnamed and therefore cannot be invoked or stored. A caller that puts its next
// step in it will not see that step run.
void BattleLogic::replaceMember(In<BattleActionData::ReplaceMember>, std::function<void()>) {
    notBuilt("BattleLogic.replaceMember");
}
// The bool callback receives neither true nor false here; waiting for its answer would not end
// through this call.
void BattleLogic::callServant(In<BattleActionData>, std::function<void(bool)>) { notBuilt("BattleLogic.callServant"); }
void BattleLogic::updateFieldBuff() { notBuilt("BattleLogic.updateFieldBuff"); }
void BattleLogic::loadBgmName() { notBuilt("BattleLogic.loadBgmName"); }
auto BattleLogic::getBattleBgmName() const -> std::string {
    notBuilt("BattleLogic.getBattleBgmName");
    return {};
}
void BattleLogic::checkEndBattle(std::string, bool) { notBuilt("BattleLogic.checkEndBattle"); }
// The qualified name WinResult needs the full definition of BattleData, so a forward declaration
// would not be enough for this signature.
auto BattleLogic::getForceEndWinReason() const -> BattleData::WinResult {
    notBuilt("BattleLogic.getForceEndWinReason");
    // Value-initialises the result; if WinResult is an enumeration, this is the value zero whether
    // or not an enumerator has that number.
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
// The literal repeats the method's spelling exactly, so a text search for the reported name finds
// the definition. Change both together, along with the declaration.
void BattleLogic::ngContinueBattleLoseInfomation(std::string) {
    notBuilt("BattleLogic.ngContinueBattleLoseInfomation");
}
// As with replaceMember, the completion callback is dropped without being run.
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
// Not linked to the setters above: after setTimeAcceleration(true) this still yields false,
// because no flag is written or read.
auto BattleLogic::isTimeAcceleration() const -> bool {
    notBuilt("BattleLogic.isTimeAcceleration");
    return {};
}
auto BattleLogic::isTutorial() const -> bool {
    notBuilt("BattleLogic.isTutorial");
    return {};
}
// The zero accompanies the false from isTutorial, so the two answers stay consistent for a caller
// that checks both.
auto BattleLogic::getTutorialId() const -> int32_t {
    notBuilt("BattleLogic.getTutorialId");
    return {};
}
// Yields 0 however many turns have been started, since no counter is consulted.
auto BattleLogic::getTurn() const -> int32_t {
    notBuilt("BattleLogic.getTurn");
    return {};
}
void BattleLogic::DropItemCollection() { notBuilt("BattleLogic.DropItemCollection"); }
void BattleLogic::forceDropItem() { notBuilt("BattleLogic.forceDropItem"); }
// Takes one record, and the addActionData overloads below take one record or a whole Records
// collection. None of them queues what it is given.
void BattleStage::playActionData(In<BattleActionData>) { notBuilt("BattleStage.playActionData"); }
void BattleStage::addActionData(In<BattleActionData>) { notBuilt("BattleStage.addActionData"); }
// Reports the same text as the single-record overload, so the text alone does not show which of
// the two was called.
void BattleStage::addActionData(const BattleActionData::Records&) { notBuilt("BattleStage.addActionData"); }
void BattleStage::endActionData() { notBuilt("BattleStage.endActionData"); }
// The four settle overloads are chosen by record type and share one reported name. They take
// non-const references, so a caller must pass a named object; that object comes back unchanged.
void BattleStage::settle(BattleActionData&) { notBuilt("BattleStage.settle"); }
// The two integers are part of the signature for damage records alone; the other overloads take
// just the record.
void BattleStage::settle(BattleActionData::DamageData&, int32_t, int32_t) { notBuilt("BattleStage.settle"); }
void BattleStage::settle(BattleActionData::BuffData&) { notBuilt("BattleStage.settle"); }
void BattleStage::settle(BattleActionData::HealData&) { notBuilt("BattleStage.settle"); }
// Pairs with setBgSaveData, but no value passes between them: whatever was set before, this
// returns a default Value.
auto BattleStage::getBgSaveData() -> Value {
    notBuilt("BattleStage.getBgSaveData");
    return {};
}
void BattleStage::setBgSaveData(const Value&) { notBuilt("BattleStage.setBgSaveData"); }
// Separate from BattleLogic::startContinue; neither forwards to the other.
void BattleStage::startContinue(bool) { notBuilt("BattleStage.startContinue"); }
// The question is not put to anyone and the callback is not called, so neither a yes nor a no
// reaches the caller.
void BattleStage::ask(const std::string&, std::function<void(bool)>) { notBuilt("BattleStage.ask"); }
void BattleStage::setCommandCard(const Cards&, int32_t) { notBuilt("BattleStage.setCommandCard"); }
void BattleStage::SaveCriticalValue(const Cards&) { notBuilt("BattleStage.SaveCriticalValue"); }
void BattleStage::answer(const Event&) { notBuilt("BattleStage.answer"); }
// Takes the Ref by const reference, so passing a record in makes no further copy of the handle,
// and none is kept.
void BattleStage::perform(const Ref<BattleActionData>&) { notBuilt("BattleStage.perform"); }
void BattleStage::pump() { notBuilt("BattleStage.pump"); }
}
