#include "game/stage/panels/battle_performance_status.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/tactical_panel.h"

namespace game {
FIELDS(BattlePerformanceStatus, playerParam, enemyParam, tacticalPanel, infoLabel, waveLabel, turnLabel, starLabel,
       dropLabel, tapObject)
CALLABLE(BattlePerformanceStatus, actionTouchEvent, modeTactical, modeCommand, modeAction)

void BattlePerformanceStatus::start() {
    infoLabel->gameObject().isActive(false);
    if (tapObject) tapObject->isActive(!tapEvent.isEmpty());
}
void BattlePerformanceStatus::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    tacticalPanel->Initialize(inperf);
}
void BattlePerformanceStatus::initQuest() {
    tacticalPanel->loadMasterSkills();
    updateDropItemCount();
}

// ---- combatants
void BattlePerformanceStatus::setPlayerParam(int32_t index, In<BattleServantData> svtdata) {
    playerParam[size_t(index)].setData(svtdata);
}
void BattlePerformanceStatus::setEnemyParam(int32_t index, In<BattleServantData> svtdata, GameObject*) {
    enemyParam[size_t(index)].setData(svtdata);
}
void BattlePerformanceStatus::deletePlayerStatus(int32_t index) {
    if (size_t(index) < playerParam.size()) playerParam[size_t(index)].setData(nullptr);
}
void BattlePerformanceStatus::deleteEnemyStatus(int32_t index) {
    if (size_t(index) < enemyParam.size()) enemyParam[size_t(index)].setData(nullptr);
}
void BattlePerformanceStatus::setTargetParam(In<BattleServantData> svtdata) {
    for (size_t i = 0; i < enemyParam.size(); ++i) {
        if (auto& mark = enemyParam[i].targetMark) mark->isActive(svtdata && enemyParam[i].getData() == svtdata);
    }
}

// ---- phases
void BattlePerformanceStatus::modeTactical() { tacticalPanel->open(); }
void BattlePerformanceStatus::modeCommand() { tacticalPanel->gameObject().isActive(false); }
void BattlePerformanceStatus::modeAction() { tacticalPanel->close(); }
void BattlePerformanceStatus::startSkill() { tacticalPanel->close(); }
void BattlePerformanceStatus::endSkill() { updateView(); }

// ---- the battle
void BattlePerformanceStatus::updateView() {
    if (!perf || !perf->data->battle_ent) return;
    setShowWave(perf->data->wavecount, perf->data->getLastWave());
    setShowTurn(0);
    updateCriticalPoint();
    updateDropItemCount();
}
void BattlePerformanceStatus::setShowWave(int32_t now, int32_t max) {
    waveLabel->text(formatText("{0}/{1}", now + 1, max + 1));
}
void BattlePerformanceStatus::setShowTurn(int32_t addturn) {
    int32_t turn = std::max(perf->data->turnCount, 1) + addturn, limit = perf->data->limitTurnCount;
    turnLabel->text(limit > 0 ? formatText("{0}/{1}", turn, limit) : std::to_string(turn));
}
void BattlePerformanceStatus::updateCriticalPoint(int32_t maxLabelCont, bool) {
    int32_t stars = perf->data->getCriticalPoint() + perf->data->getAddCriticalCount();
    starLabel->text(std::to_string(maxLabelCont > 0 ? std::min(stars, maxLabelCont) : stars));
}
void BattlePerformanceStatus::updateDropItemCount() { dropLabel->text(std::to_string(perf->data->droplist.size())); }
bool BattlePerformanceStatus::checkRaidHPUpdate() const {
    notBuilt("BattlePerformanceStatus.checkRaidHPUpdate");
    return false;
}
void BattlePerformanceStatus::updateRaidHp() { notBuilt("BattlePerformanceStatus.updateRaidHp"); }
void BattlePerformanceStatus::showMessage(const std::string& text) {
    if (text.empty()) return;
    infoLabel->text(text);
    infoLabel->gameObject().isActive(true);
    stop("message");
    run(hideMessage(), "message");
}
Task BattlePerformanceStatus::hideMessage() {
    co_await seconds(1.4);
    infoLabel->gameObject().isActive(false);
}
GameObject* BattlePerformanceStatus::getCollectDropPoint() const { return &dropLabel->gameObject(); }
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
