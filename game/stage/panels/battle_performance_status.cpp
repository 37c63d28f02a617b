#include "game/stage/panels/battle_performance_status.h"
#include "engine/core/log.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/stage/director/battle_drops.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_enemy.h"
#include "game/stage/panels/battle_performance_info_component.h"
#include "game/stage/panels/tactical_panel.h"

namespace game {
FIELDS(BattlePerformanceStatus, playerParam, enemyPref, tacticalPanel, InfoComp, starLabel, party, tapObject)
CALLABLE(BattlePerformanceStatus, actionTouchEvent, modeTactical, modeCommand, modeAction)

void BattlePerformanceStatus::start() {
    if (tapObject) tapObject->isActive(!tapEvent.isEmpty());
}
void BattlePerformanceStatus::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    tacticalPanel->Initialize(inperf);
    InfoComp->Initialize();
    for (size_t i = 0; i < playerParam.size(); ++i) {
        playerParam[i].setPerf(inperf);
        playerParam[i].index = int32_t(i);
        playerParam[i].setData(nullptr);
    }
    enemyPref->Initialize(inperf);
}
void BattlePerformanceStatus::initQuest() {
    tacticalPanel->loadMasterSkills();
    InfoComp->setQuest(*perf->data);
    updateDropItemCount();
}

// ---- combatants
void BattlePerformanceStatus::setPlayerParam(int32_t index, In<BattleServantData> svtdata) {
    playerParam[size_t(index)].setData(svtdata);
}
void BattlePerformanceStatus::setEnemyParam(int32_t index, In<BattleServantData> svtdata, GameObject* actor) {
    enemyPref->setParam(index, svtdata, actor);
}
void BattlePerformanceStatus::deletePlayerStatus(int32_t index) {
    if (size_t(index) < playerParam.size()) playerParam[size_t(index)].setData(nullptr);
}
void BattlePerformanceStatus::deleteEnemyStatus(int32_t index) { enemyPref->deleteStatus(index); }
void BattlePerformanceStatus::setTargetParam(In<BattleServantData> svtdata) { enemyPref->setTarget(svtdata); }
BattleServantParamComponent* BattlePerformanceStatus::GetSvtParamComponent(int32_t uniqueId) {
    for (size_t i = 0; i < playerParam.size(); ++i)
        if (playerParam[i].checkId(uniqueId)) return &playerParam[i];
    return enemyPref->GetSvtParamComponent(uniqueId);
}
void BattlePerformanceStatus::showSideEffect(In<BattleActionData::BuffData> buff) {
    if (auto panel = GetSvtParamComponent(buff->targetId)) panel->showSideEffect(buff);
}

// ---- phases
void BattlePerformanceStatus::showParty(bool isShown) {
    if (party) AlphaTween::begin(*party, 0.2f, isShown ? 1 : 0);
}
void BattlePerformanceStatus::modeTactical() {
    showParty(true);
    tacticalPanel->open();
    for (size_t i = 0; i < playerParam.size(); ++i) {
        playerParam[i].setOpenMode();
        playerParam[i].callSkillIcon();
    }
    enemyPref->setMode(BattleServantHeadUpComponent::MODE::TAC);
}
void BattlePerformanceStatus::modeCommand() {
    tacticalPanel->close();
    showParty(false);
    enemyPref->setMode(BattleServantHeadUpComponent::MODE::COMMAND);
}
void BattlePerformanceStatus::modeAction() {
    tacticalPanel->close();
    for (size_t i = 0; i < playerParam.size(); ++i) playerParam[i].setCloseMode();
    enemyPref->setMode(BattleServantHeadUpComponent::MODE::ACTION);
}
void BattlePerformanceStatus::startSkill() {
    tacticalPanel->close();
    enemyPref->setTargetRoot(false);
}
void BattlePerformanceStatus::endSkill() {
    updateView();
    enemyPref->setTargetRoot(true);
}

// ---- the battle
void BattlePerformanceStatus::updateView() {
    if (!perf || !perf->data->battle_ent) return;
    setShowWave(perf->data->wavecount, perf->data->getLastWave());
    setShowTurn(0);
    InfoComp->updateNokoriEnemyCount(*perf->data);
    for (size_t i = 0; i < playerParam.size(); ++i) playerParam[i].updateView();
    enemyPref->updateView();
    updateCriticalPoint();
    updateDropItemCount();
}
void BattlePerformanceStatus::setShowWave(int32_t now, int32_t max) { InfoComp->setShowWave(now, max); }
void BattlePerformanceStatus::setShowTurn(int32_t addturn) { InfoComp->setShowTurn(*perf->data, addturn); }
void BattlePerformanceStatus::updateCriticalPoint(int32_t maxLabelCont, bool) {
    int32_t stars = perf->data->getCriticalPoint();
    stars = std::max(stars - perf->get<BattleDrops>()->piecesOut(false), 0); // those count when they arrive
    starLabel->text(std::to_string(maxLabelCont > 0 ? std::min(stars, maxLabelCont) : stars));
}
void BattlePerformanceStatus::updateDropItemCount() {
    InfoComp->updateDropItemCount(*perf->data, perf->get<BattleDrops>()->piecesOut(true));
}
bool BattlePerformanceStatus::checkRaidHPUpdate() const { return enemyPref->checkRaidUpdateHp(); }
void BattlePerformanceStatus::updateRaidHp() { enemyPref->updateRaidHp(); }
GameObject* BattlePerformanceStatus::getCollectDropPoint() const { return &InfoComp->stockLabel->gameObject(); }
GameObject* BattlePerformanceStatus::getCollectStarPoint() const { return &starLabel->gameObject(); }

// ---- taps anywhere
void BattlePerformanceStatus::setTouchOn(Component& target, const std::string& operation) {
    tapEvent.add(&target, operation);
    if (tapObject) tapObject->isActive(true);
}
void BattlePerformanceStatus::setTouchOff(Component& target, const std::string& operation) {
    tapEvent.remove(&target, operation);
    if (tapObject) tapObject->isActive(!tapEvent.isEmpty()); // others may still need it
}
void BattlePerformanceStatus::actionTouchEvent() { tapEvent.run(); }
}
