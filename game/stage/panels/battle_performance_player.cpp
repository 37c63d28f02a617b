/*
 * Takes the party's side from a tap to its result. The taps only note what was touched and send an
 * event to myfsm; the steps listed in CALLABLE do the work and answer with events such as
 * END_PROC, OK, CANCEL or SKIP. A skill goes from tapped through checkSkipFlg(), perhaps by way of
 * the question in procOpenSkillConf(), into chosen, which UseSkill() hands to the choice of
 * targets. Initialize() has to come first, since most steps read perf.
 */
#include "game/stage/panels/battle_performance_player.h"
#include "engine/scene/graph.h"
#include "game/battle/battle_logic.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/battle_skill_conf_component.h"
#include "game/stage/panels/skill_targets.h"
#include "game/stage/windows/battle_servant_conf_conponent.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BattlePerformancePlayer, myfsm, list_param, confwindowComp, skillConfWindow)
CALLABLE(BattlePerformancePlayer, onClickServant, modeTacPlayerStatus, modeComPlayerStatus, procSelectServant,
         procCloseConf, procCloseAll, checkSkipFlg, procOpenSkillConf, procCloseSkillConf, UseSkill, checkTutorial,
         procTurorial, tutorialSetArrowIcon)

void BattlePerformancePlayer::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    for (size_t i = 0; i < list_param.size(); ++i) {
        list_param[i].setCloseMode();
        list_param[i].setPerf(inperf);
        list_param[i].index = int32_t(i);
        list_param[i].setData(nullptr);
    }
    confwindowComp->Initialize();
    confwindowComp->setClose();
    confwindowComp->setCallBackPushClose(whileAlive([this] { onClickConfClose(); }));
    skillConfWindow->setInit(*perf->data);
    skillConfWindow->setClose();
}
void BattlePerformancePlayer::sendOther(const char* event) {
    if (otherFsm) otherFsm->send(event);
}

// ---- panels
void BattlePerformancePlayer::setParam(int32_t index, In<BattleServantData> svtdata) {
    // The cast turns a negative index into a huge number, so this one comparison refuses -1 as
    // well as 3 when there are three panels.
    if (size_t(index) < list_param.size()) list_param[size_t(index)].setData(svtdata);
}
void BattlePerformancePlayer::deleteStatus(int32_t index) { setParam(index, nullptr); }
void BattlePerformancePlayer::updateView() {
    for (size_t i = 0; i < list_param.size(); ++i) list_param[i].updateView();
}
// Gives nullptr for anyone without a panel here, such as an enemy. GetSvtParamComponent() of the
// status relies on that to go on to the other side.
BattleServantParamComponent* BattlePerformancePlayer::panelOf(int32_t uniqueId) const {
    for (size_t i = 0; i < list_param.size(); ++i)
        if (list_param[i].checkId(uniqueId)) return &list_param[i];
    return nullptr;
}
void BattlePerformancePlayer::playAttackEffect(int32_t uniqueID) {
    if (auto panel = panelOf(uniqueID)) panel->playAttackEffect();
}
bool BattlePerformancePlayer::showSideEffect(In<BattleActionData::BuffData> buffData) {
    auto panel = panelOf(buffData->targetId);
    if (panel) panel->showSideEffect(buffData);
    return panel;
}

// ---- phases
void BattlePerformancePlayer::startTac() { myfsm->send("START_TAC"); }
void BattlePerformancePlayer::startCommand() { myfsm->send("START_COM"); }
void BattlePerformancePlayer::startSkill() { myfsm->send("START_SKILL"); }
void BattlePerformancePlayer::modeTacPlayerStatus() {
    updateView();
    for (size_t i = 0; i < list_param.size(); ++i) {
        list_param[i].setOpenMode();
        list_param[i].callSkillIcon();
    }
}
void BattlePerformancePlayer::modeComPlayerStatus() {
    closeWindows();
    for (size_t i = 0; i < list_param.size(); ++i) list_param[i].setCloseMode();
}
void BattlePerformancePlayer::showNobodysDetails() {
    for (size_t i = 0; i < list_param.size(); ++i) list_param[i].playEndShowServant();
    perf->statusPerf->CloseBuffConf();
}
void BattlePerformancePlayer::closeWindows() {
    ++asked; // nobody waits for an answer any more
    // Asked before Close(), while the window still counts as open. Neither window gets a callback
    // here, so no END_PROC follows from closing them this way.
    if (isOpenSvtConf()) showNobodysDetails();
    confwindowComp->Close();
    skillConfWindow->Close();
}

// ---- a servant's details
bool BattlePerformancePlayer::isOpenSvtConf() const { return confwindowComp->isOpenOrOpening(); }
void BattlePerformancePlayer::onClickServant(int32_t uniqueID) {
    if (isOpenSvtConf() && confwindowComp->isTargetSvt(uniqueID)) return onClickConfClose();
    // Noted before the event is sent, because procSelectServant() finds the panel by it.
    tmp_uniqueId = uniqueID;
    myfsm->send("CLICK_SVTWINDOW");
}
void BattlePerformancePlayer::onClickConfClose() { myfsm->send("CLICK_CLOSE"); }
void BattlePerformancePlayer::procSelectServant() {
    auto& data = *perf->data;
    if (data.tutorialId == 3 && data.wavecount == 1 && data.turnCount == 1) return;
    auto panel = panelOf(tmp_uniqueId);
    if (!panel) return;
    sendOther("START_CLOSE");
    SoundManager::playSe("Battle", "ba20");
    for (size_t i = 0; i < list_param.size(); ++i)
        &list_param[i] == panel ? panel->playSelectServant() : list_param[i].playCloseSelectServant();
    perf->statusPerf->CloseBuffConf();
    // With the details already open, a tap on another member only exchanges their content. Open()
    // and its END_PROC belong to the first tap alone.
    confwindowComp->setConfData(panel->getData(), false);
    if (!isOpenSvtConf()) confwindowComp->Open(whileAlive([this] { myfsm->send("END_PROC"); }));
    perf->changeAttackButton(false, false, false);
}
// Does nothing, and sends nothing, when the details are not open. flg only decides about the
// sound. The attack button that procSelectServant() took away comes back once the window has
// closed, provided the skill phase still lasts.
void BattlePerformancePlayer::procCloseConf(bool flg) {
    if (!confwindowComp->isOpenOrOpening()) return;
    if (flg) SoundManager::playSe("Battle", "ba21");
    showNobodysDetails();
    confwindowComp->Close(whileAlive([this] {
        if (perf->statusPerf->isTactical()) perf->changeAttackButton(true, true, true); // else something else has begun
        myfsm->send("END_PROC");
    }));
}
void BattlePerformancePlayer::procCloseAll() {
    procCloseConf(false);
    // procCloseConf() is silent when there was nothing to close, so the machine is told here in
    // either case.
    myfsm->send("END_PROC");
}

// ---- skills
void BattlePerformancePlayer::onClickSkillIcon(In<BattleSkillInfoData> skillInfo, bool isLong) {
    auto& data = *perf->data;
    bool isLesson = data.tutorialId == 2 && data.turnCount == 2;
    // In this lesson only a servant's own skill with index 1 gets through; other icons are ignored
    // without an event.
    if (isLesson && (skillInfo->type != BattleSkillInfoData::TYPE::SERVANT_SELF || skillInfo->index != 1)) return;
    if (!perf->statusPerf->masterPerf->isCloseEnemyConf() || !perf->logic->isTimingUseSkill()) return;
    // Both are stored before the event goes out: checkSkipFlg() reads them. A tap refused above
    // leaves the earlier values alone.
    tapped = skillInfo;
    isLongTap = isLong;
    myfsm->send("CLICK_SKILLICON");
}
// Sorts a tap into four events. An open window gives CANCEL; an owner who is gone or cannot use
// skills, or a skill still charging, gives END_PROC; OK leads to the question and SKIP past it.
// With systemflg_skipskillconf set, a short tap skips while a long one still asks.
void BattlePerformancePlayer::checkSkipFlg() {
    auto owner = perf->data->getServantData(tapped->svtUniqueId);
    if (perf->statusPerf->isOpenOrOpeningMainWindow() || skillConfWindow->isOpenOrOpening())
        return myfsm->send("CANCEL");
    if (!owner || !owner->isUseSkill() || !tapped->isChargeOK()) return myfsm->send("END_PROC");
    if (!perf->data->systemflg_skipskillconf || isLongTap) return myfsm->send("OK");
    // No question will be answered on this way, so the choice is made here.
    chosen = tapped;
    myfsm->send("SKIP");
}
void BattlePerformancePlayer::procOpenSkillConf(bool cancelFlg) {
    sendOther("WAIT_OTHER_SKILL");
    perf->statusPerf->CloseBuffConf(); // it would lie over the button that leads back
    // The answer carries its own number and skill. If this is question 4 and closeWindows() raises
    // asked to 5, a late answer finds 4 != 5 and is dropped. Since the skill is captured as well,
    // a later change of tapped cannot alter what was agreed to.
    skillConfWindow->SetSkillConf(tapped, cancelFlg,
                                  whileAlive([this, question = ++asked, skill = tapped](bool isUsed) {
                                      if (question != asked) return;
                                      if (isUsed) chosen = skill;
                                      myfsm->send(isUsed ? "OK" : "CANCEL");
                                  }));
    skillConfWindow->Open();
    SoundManager::playSe("Battle", "ba18");
}
void BattlePerformancePlayer::procCloseSkillConf() {
    ++asked;
    SoundManager::playSe("Battle", "ba19");
    // The master's machine was sent WAIT_OTHER_SKILL when the question opened; it gets its
    // END_PROC only when the window has closed.
    skillConfWindow->Close(whileAlive([this] { sendOther("END_PROC"); }));
}
void BattlePerformancePlayer::UseSkill(bool playSe) {
    if (playSe) SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    // The reply comes through the callback: true if the skill was used, false if the player backed
    // out of it.
    perf->statusPerf->targets->useSkill(
        chosen, whileAlive([this](bool isUsed) { myfsm->send(isUsed ? "END_PROC" : "CANCEL"); }));
    if (perf->data->isTutorialSelectsvtCancel()) procTurorial(3);
}

// ---- lessons
void BattlePerformancePlayer::checkTutorial() {
    auto& data = *perf->data;
    bool isLesson = data.tutorialId == 1 || (data.tutorialId == 2 && data.turnCount < 3);
    if (!isLesson) return myfsm->send("END_PROC");
    // Within a lesson nothing is sent unless this condition holds. procTurorial(3) sets
    // tutorialState to 5, after which it no longer does.
    if (data.tutorialId == 2 && data.turnCount == 2 && data.tutorialState == -1) myfsm->send("TUTORIAL_SKILL");
}
// Steps 3 and 2 first close what is shown and point to the next place from the callback, so the
// two never overlap; step 0 only closes. Without a CommonUI even tutorialState stays as it was.
void BattlePerformancePlayer::procTurorial(int32_t param) {
    auto hub = CommonUI::Instance();
    if (!hub) return;
    if (param == 3) {
        perf->data->tutorialState = 5;
        hub->CloseTutorialArrowMark(whileAlive([this] { tutorialSetSelectSvt(); }));
    }
    if (param == 2) hub->CloseTutorialNotificationDialogArrow(whileAlive([this] { tutorialSetSelect(); }));
    if (param == 0) hub->CloseTutorialNotificationDialogArrow();
}
static void point(Vec2 place, float way, Rect window) {
    if (auto hub = CommonUI::Instance()) hub->OpenTutorialArrowMark(place, way, window);
}
// The arrow stands at the middle of one edge of the window: -389 + 56 / 2 = -361 and -274 + 56 =
// -218.
void BattlePerformancePlayer::tutorialSetArrowIcon() { point({-361, -218}, 0, {-389, -274, 56, 56}); }
void BattlePerformancePlayer::tutorialSetSelect() { point({212, -97}, 270, {-308, -146, 616, 298}); }
void BattlePerformancePlayer::tutorialSetSelectSvt() { point({-70, 24}, 90, {-200, -175, 400, 350}); }
}
