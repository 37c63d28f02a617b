/*
 * Passes the phases of a fight and the changes in BattleData on to the panels of the party, the
 * master and the enemies, and runs the counter of critical stars itself. Initialize() has to come
 * first: it hands the battle to the panels and joins the state machines of party and master. After
 * that modeTactical(), modeCommand(), modeAction() and startSkill() switch the panels over, and
 * isTactical_ tells callbacks that finish late whether the skill phase still lasts. updateView()
 * redraws from the data at any time between.
 */
#include "game/stage/panels/battle_performance_status.h"
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/particles.h"
#include "game/common/format_text.h"
#include "game/stage/director/battle_drops.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_pop_ups.h"
#include "game/stage/panels/battle_performance_enemy.h"
#include "game/stage/panels/battle_performance_enemy_mst.h"
#include "game/stage/panels/battle_performance_info_component.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/stage/panels/battle_performance_player.h"
#include "game/stage/panels/battle_skill_conf_component.h"
#include "game/stage/panels/skill_targets.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/windows/battle_servant_conf_conponent.h"
#include "game/ui/parts/drum_roll_label.h"

namespace game {
FIELDS(BattlePerformanceStatus, playerPerf, masterPerf, targets, enemyPref, enemyMasterPerf, InfoComp, buffConfWindow,
       criticalpointlabel, totalCriticalpointlabel, criticalpointTr, effect_increaseGorgeousStar,
       effect_reduceGorgeousStar, effect_takecri, tapObject)
CALLABLE(BattlePerformanceStatus, actionTouchEvent, modeTactical, modeCommand, modeAction, CloseBuffConf)

void BattlePerformanceStatus::start() {
    // Operations may have been registered before this runs, so the list decides, not a plain
    // false.
    if (tapObject) tapObject->isActive(!tapEvent.isEmpty());
}
void BattlePerformanceStatus::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    targets->Initialize(inperf);
    playerPerf->Initialize(inperf);
    masterPerf->Initialize(inperf);
    // Each machine can now send events to the other one. Until this is set, sendOther() of the
    // party does nothing.
    playerPerf->otherFsm = masterPerf->myFsm.get();
    masterPerf->otherFsm = playerPerf->myfsm.get();
    InfoComp->Initialize();
    criticalpointlabel->ChangeParamNonAnimation(0, false);
    buffConfWindow->setInitData(BattleWindowComponent::ACTIONTYPE::ALPHA, 0.15f, false);
    buffConfWindow->setClose();
    enemyPref->Initialize(inperf);
    enemyMasterPerf->Initialize(*inperf.data);
}
void BattlePerformanceStatus::initQuest() {
    masterPerf->loadData();
    InfoComp->setQuest(*perf->data);
    updateDropItemCount();
}
void BattlePerformanceStatus::loadEnemyMaster() { enemyMasterPerf->loadData(); }
bool BattlePerformanceStatus::isLoading() const { return enemyMasterPerf->IsLoading(); }

// ---- combatants
void BattlePerformanceStatus::setPlayerParam(int32_t index, In<BattleServantData> svtdata) {
    playerPerf->setParam(index, svtdata);
}
void BattlePerformanceStatus::setEnemyParam(int32_t index, In<BattleServantData> svtdata, GameObject* actor) {
    enemyPref->setParam(index, svtdata, actor);
}
void BattlePerformanceStatus::deletePlayerStatus(int32_t index) { playerPerf->deleteStatus(index); }
void BattlePerformanceStatus::deleteEnemyStatus(int32_t index) { enemyPref->deleteStatus(index); }
void BattlePerformanceStatus::setTargetParam(In<BattleServantData> svtdata) { enemyPref->setTarget(svtdata); }
// The party is asked first, then the enemies. The result can be null, which showSideEffect()
// checks for.
BattleServantParamComponent* BattlePerformanceStatus::GetSvtParamComponent(int32_t uniqueId) {
    if (auto panel = playerPerf->panelOf(uniqueId)) return panel;
    return enemyPref->GetSvtParamComponent(uniqueId);
}
void BattlePerformanceStatus::showSideEffect(In<BattleActionData::BuffData> buff) {
    if (auto panel = GetSvtParamComponent(buff->targetId)) panel->showSideEffect(buff);
}

// ---- phases. The panels of both sides hear of them and close what they have open.
void BattlePerformanceStatus::showParty(bool isShown) {
    // The party is faded here, not switched off: modeCommand() still sends its machine START_COM
    // right afterwards.
    AlphaTween::begin(playerPerf->gameObject(), 0.2f, isShown ? 1 : 0);
}
void BattlePerformanceStatus::modeTactical() {
    isTactical_ = true;
    showParty(true);
    playerPerf->startTac();
    masterPerf->startTac();
    enemyPref->setMode(BattleServantHeadUpComponent::MODE::TAC);
    enemyMasterPerf->SetRootActive(true);
    perf->changeAttackButton(true, true, true);
    SetActiveTotalCriticalStar(true);
}
void BattlePerformanceStatus::modeCommand() {
    // Cleared before anything closes. If a servant's details were still closing when the cards
    // came, the callback in procCloseConf() finds this false and leaves the attack button as it is
    // set below.
    isTactical_ = false;
    showParty(false);
    targets->close();
    playerPerf->startCommand();
    masterPerf->startCommand();
    enemyPref->setMode(BattleServantHeadUpComponent::MODE::COMMAND);
    enemyMasterPerf->SetRootActive(false);
    perf->changeAttackButton(false, false, true);
}
void BattlePerformanceStatus::modeAction() {
    // Ending the gathering here lets the counter follow the battle again even if dealStars() was
    // not called.
    isTactical_ = isGathering_ = false;
    enemyPref->setMode(BattleServantHeadUpComponent::MODE::ACTION);
}
void BattlePerformanceStatus::startSkill() {
    isTactical_ = false;
    perf->changeAttackButton(false, false, false);
    targets->close();
    playerPerf->startSkill();
    masterPerf->startSkill();
    enemyPref->setTargetRoot(false);
}
void BattlePerformanceStatus::endSkill() { // the player's time goes on with modeTactical()
    updateView();
    enemyPref->setTargetRoot(true);
}
bool BattlePerformanceStatus::isOpenOrOpeningMainWindow() const {
    // checkSkipFlg() of the party cancels a tapped skill while one of these is open or opening.
    return masterPerf->isWinSpellWindowOpenOrOpening() || masterPerf->isWinMenuWindowOpenOrOpening() ||
           targets->isOpenOrOpening();
}
void BattlePerformanceStatus::OpenBuffConf(int32_t Id) {
    // With two fingers a skill is asked about in the same moment: it would lie over the button that leads back.
    if (!playerPerf->isOpenSvtConf() || playerPerf->skillConfWindow->isOpenOrOpening()) return;
    if (buffConfWindow->checkBuffId(Id)) return buffConfWindow->Close();
    // For another buff the window is first put into its closed state, so that Open() starts afresh
    // with the new content.
    buffConfWindow->setClose();
    buffConfWindow->setData(Id);
    buffConfWindow->Open();
}
void BattlePerformanceStatus::CloseBuffConf() { buffConfWindow->Close(); }

// ---- the battle
void BattlePerformanceStatus::updateView() {
    // May be called before Initialize() or before there is a battle; then there is nothing to read
    // yet.
    if (!perf || !perf->data->battle_ent) return;
    setShowWave(perf->data->wavecount, perf->data->getLastWave());
    setShowTurn(0);
    InfoComp->updateNokoriEnemyCount(*perf->data);
    playerPerf->updateView();
    enemyPref->updateView();
    updateCriticalPoint();
    updateDropItemCount();
}
void BattlePerformanceStatus::setShowWave(int32_t now, int32_t max) { InfoComp->setShowWave(now, max); }
void BattlePerformanceStatus::setShowTurn(int32_t addturn) { InfoComp->setShowTurn(*perf->data, addturn); }
void BattlePerformanceStatus::updateDropItemCount() {
    InfoComp->updateDropItemCount(*perf->data, perf->get<BattleDrops>()->piecesOut(true));
}

// ---- critical stars
void BattlePerformanceStatus::updateCriticalPoint(int32_t maxLabelCont, bool isUseEffect) {
    int32_t total = perf->data->getTotalCriticalPoint(), now = perf->data->getCriticalPoint();
    totalCriticalpointlabel->text(formatText("({0})", total));
    // exchange() stores the new sum and gives back the old one: 10 + 5 after a sum of 12 makes a
    // change of 3. Stars that merely pass from the counter to the cards leave the sum alone and
    // count as no change. This runs without the effect too, so that a later call with it shows
    // only what is new.
    int32_t change = total + now - std::exchange(lastTotalCriticalPoint, total + now);
    float flight = isUseEffect ? ShowCriticalStarEffectForSkill(change) : 0;
    // With 12 stars of which 4 are still flying, the counter shows 8. max() keeps it from going
    // below zero when more are out than the battle has.
    int32_t stars = std::max(now - perf->get<BattleDrops>()->piecesOut(false), 0); // those count when they arrive
    // The default of -1, like 0, means no ceiling.
    if (maxLabelCont > 0) stars = std::min(stars, maxLabelCont);
    // The comparison is with the number the label is rolling towards, not the one seen at the
    // moment, so a running roll is not started again for the same goal.
    if (isGathering_ || stars == criticalpointlabel->getFinalCount()) return;
    criticalpointlabel->changeParam(stars, false, {}, flight);
    if (stars > 0 && !isTakingStars_) run(takeStars(flight));
}
void BattlePerformanceStatus::ChangeCriticalLabelColor(Colour colour) { criticalpointlabel->SetLabelColor(colour); }
void BattlePerformanceStatus::gatherStars() {
    constexpr int32_t MOST = 99;
    isGathering_ = true;
    // Goes to the label directly, because updateCriticalPoint() leaves it alone while isGathering_
    // is set. A total of 120 is shown as 99.
    criticalpointlabel->changeParam(std::min(perf->data->getTotalCriticalPoint(), MOST), false, {}, 0);
}
void BattlePerformanceStatus::dealStars() {
    // Has to be cleared first, or updateCriticalPoint() would return before it reaches the label.
    isGathering_ = false;
    updateCriticalPoint();
}
void BattlePerformanceStatus::SetActiveTotalCriticalStar(bool value) {
    totalCriticalpointlabel->gameObject().isActive(value);
}
static bool isInterfaceSeen() { // a treasure device may have the battlefield for itself
    auto device = BattleSequenceManager::Instance();
    return !device || device->NowTargetAlpha() >= 1;
}
// Gives 0 when nothing changed or the template has no particles. While the interface is hidden no
// stars are made, but the time is still given, so the counter keeps the same pace.
float BattlePerformanceStatus::ShowCriticalStarEffectForSkill(int32_t starCount) {
    constexpr int32_t MOST = 50;
    if (starCount == 0) return 0;
    auto seed = Resources::object(starCount > 0 ? effect_increaseGorgeousStar : effect_reduceGorgeousStar);
    auto stars = seed ? seed->getBelow<ParticleSystem>(true) : nullptr;
    if (!stars) return 0;
    // The longest a star can take: a delay of 0.2 and a life of at most 0.8 give 1.0.
    float flight = stars->startDelay + stars->lifetimeMost;
    if (!isInterfaceSeen()) return flight;
    auto shown = createObject(seed, criticalpointTr);
    // Set on the new object, so the template keeps its own number. A loss of 7 bursts as 7, a gain
    // of 80 as 50.
    shown->getBelow<ParticleSystem>(true)->burst = std::min(std::abs(starCount), MOST);
    return flight;
}
Task BattlePerformanceStatus::takeStars(float waitTime) {
    // Calls to updateCriticalPoint() during the wait see the flag and start no second task, so
    // three arrivals within it share one effect.
    isTakingStars_ = true; // many may arrive at once
    co_await seconds(waitTime);
    isTakingStars_ = false;
    // Asked after the wait, since the interface may have been hidden or shown again meanwhile.
    if (isInterfaceSeen()) createObject(effect_takecri, criticalpointTr);
}

bool BattlePerformanceStatus::checkRaidHPUpdate() const { return enemyPref->checkRaidUpdateHp(); }
void BattlePerformanceStatus::updateRaidHp() { enemyPref->updateRaidHp(); }
GameObject* BattlePerformanceStatus::getCollectDropPoint() const { return &InfoComp->stockLabel->gameObject(); }
GameObject* BattlePerformanceStatus::getCollectStarPoint() const { return criticalpointTr; }
void BattlePerformanceStatus::changeLayer(GameObject& obj) {
    // Only the position is converted; the object keeps its parent.
    obj.position(perf->get<BattlePopUps>()->toInterface(obj.position()));
}

// ---- taps anywhere
void BattlePerformanceStatus::setTouchOn(Component& target, const std::string& operation) {
    // The object that catches taps is active just as long as the list holds something. It is
    // optional, and without it the operations are still kept for actionTouchEvent().
    tapEvent.add(&target, operation);
    if (tapObject) tapObject->isActive(true);
}
void BattlePerformanceStatus::setTouchOff(Component& target, const std::string& operation) {
    tapEvent.remove(&target, operation);
    if (tapObject) tapObject->isActive(!tapEvent.isEmpty()); // others may still need it
}
void BattlePerformanceStatus::actionTouchEvent() { tapEvent.run(); }
}
