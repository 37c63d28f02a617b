// The steps of a turn that the engine answers itself, and the explanations at a turn's start.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/ui/common/common_ui.h"

namespace game {
namespace {
// Makes a list of a single task, whose kind is set by the method that is passed in.
Tasks one(void (BattleLogicTask::*kind)()) {
    auto task = make<BattleLogicTask>();
    (task.get()->*kind)();
    return {task};
}
// The length is in seconds: 0.8 holds the queue for 800 ms.
Tasks pause(float length) {
    auto tasks = one(&BattleLogicTask::setSystem);
    tasks[0]->systemTime = length;
    return tasks;
}

// Where the explanations of the first battles point, and how they stand.
const glm::vec2 arrows[] = {{291, -186}, {-361, -218}, {-219, 125}};
// Goes with `arrows` by index: one `place` picks both the arrow and the square, so the two lists
// must keep the same order.
const Rect squares[] = {{226, -276, 280, 88}, {-389, -274, 56, 56}, {-330, -70, 270, 200}};
// Picked by the `layout` argument of `openCardTutorial`, 0 to 8, apart from the place: battle
// one's turns share place 0 but use layouts 0 to 4.
const struct {
    float way;
    glm::vec2 position;
    int32_t fontSize;
} layouts[] = {{0, {0, 24}, 30}, {0, {0, 24}, 28}, {0, {0, 8}, 28},  {0, {0, 24}, 26},  {0, {0, 8}, 26},
               {0, {0, 24}, 30}, {0, {0, 24}, 30}, {0, {0, 24}, 26}, {0, {160, 80}, 26}};
}

// ---- steps
Tasks BattleLogic::taskStartTactical(LOGICTYPE, BattleData& battle) {
    for (auto& servant : battle.getServantList()) servant->isBuffProgressFlg = false;
    battle.typeTurn = BattleData::TYPETURN::PLAYER;
    return Tasks::empty();
}
Tasks BattleLogic::taskStartPlayerTurn(LOGICTYPE, BattleData& battle) {
    battle.typeTurn = BattleData::TYPETURN::PLAYER;
    return one(&BattleLogicTask::setStartTurnPlayer);
}
// The overkill targets are forgotten only when `logicnomal` answers false. The step then returns a
// pause of no length marked `isSkipStep`; otherwise it adds nothing to the queue.
Tasks BattleLogic::checkOverKill(LOGICTYPE, BattleData&) {
    if (logicnomal->checkOverKill()) return Tasks::empty();
    resetOverKill();
    auto tasks = pause(0);
    tasks[0]->isSkipStep = true;
    return tasks;
}
Tasks BattleLogic::taskGetCriticalPoint(LOGICTYPE, BattleData&) {
    perf->startMovePopObject();
    return Tasks::empty();
}
Tasks BattleLogic::taskCommandWait(LOGICTYPE, BattleData&) { return pause(0.8f); }
Tasks BattleLogic::taskEndPlayerTurn(LOGICTYPE, BattleData&) {
    perf->fadeOutAllCard();
    return one(&BattleLogicTask::setEndTurnPlayer);
}
Tasks BattleLogic::taskStartEnemyTurn(LOGICTYPE, BattleData& battle) {
    battle.typeTurn = BattleData::TYPETURN::ENEMY;
    return one(&BattleLogicTask::setStartTurnEnemy);
}
Tasks BattleLogic::taskLastActorBackStep(LOGICTYPE, BattleData&) { return one(&BattleLogicTask::setBackStep); }
Tasks BattleLogic::taskEndEnemyTurn(LOGICTYPE, BattleData&) { return one(&BattleLogicTask::setEndTurnEnemy); }
Tasks BattleLogic::taskEnemyEndWait(LOGICTYPE, BattleData&) { return pause(0.2f); }
void BattleLogic::resetOverKill() {
    // -1 stands for no target. Both sides on the field are reset.
    for (auto& servant : data->getFieldServantList()) servant->setOverKillTargetId(-1);
}

// ---- after the attacks
void BattleLogic::finishActionBattle(std::string endproc) {
    for (auto& servant : data->getFieldPlayerServantList()) servant->refreshActionBattle();
    perf->updateStatus();
    sendFsmEvent(endproc);
}
// The data move on first, as the display, the enemy target and the choice of event all read the
// new state. BREAK_ON_BATTLE replaces the caller's event only if the battle has ended and is set
// to break on a win.
void BattleLogic::turnProgressing(std::string endproc) {
    data->turnProgressing();
    perf->updateStatus();
    updateEnemyTargetLogic();
    sendFsmEvent(data->isEndBattle() && data->isBreakOnBattleWin() ? "BREAK_ON_BATTLE" : endproc);
}

// ---- explanations at the start of a turn
void BattleLogic::openCardTutorial(const char* key, size_t place, size_t layout, std::function<void()> callback) {
    auto hub = CommonUI::Instance();
    // Without a user interface nobody could close the dialog, so its callback runs at once and the
    // battle doesn't wait for ever.
    if (!hub) {
        if (callback) callback();
        return;
    }
    auto& form = layouts[layout];
    hub->OpenTutorialNotificationDialogArrow(text(key), arrows[place], squares[place], form.way, form.position,
                                             form.fontSize, std::move(callback));
}
// Tells the state machine how to go on. An ordinary turn sends END_PROC alone. A turn with an
// explanation sends OK alone. A turn of a tutorial with nothing to explain sends END_PROC and then
// OK.
void BattleLogic::checkTurnStart() {
    perf->SetActiveTutorialDialogMask(false);
    bool hasEventTutorial = eventTutorial && eventTutorial->isTacticalPhase();
    if (!hasEventTutorial && !data->isTutorial()) return sendFsmEvent("END_PROC");

    int32_t turn = data->turnCount, state = data->tutorialState;
    bool isShown = true;
    // `isShown` stays true here in any turn, so the sixth turn sends OK alone although no dialog
    // opens.
    if (data->tutorialId == 1) {
        if (turn == 1) openCardTutorial("TUTORIAL_MESSAGE_BATTLE_110", 0, 0);
        if (turn == 2) openCardTutorial("TUTORIAL_MESSAGE_BATTLE_121", 0, 1);
        if (turn == 3) openCardTutorial("TUTORIAL_MESSAGE_BATTLE_130", 0, 2);
        if (turn == 4) openCardTutorial("TUTORIAL_MESSAGE_BATTLE_140", 0, 3);
        if (turn == 5)
            openCardTutorial("TUTORIAL_MESSAGE_BATTLE_150", 0, 4, whileAlive([this] { callbackTutorialAttack02(); }));
    } else if (data->tutorialId == 2) {
        // The second turn has two explanations, told apart by the state: -1 brings the first and
        // 10 the second. With a state of 5 nothing is shown.
        if (turn == 1)
            openCardTutorial("TUTORIAL_MESSAGE_BATTLE_210", 0, 5);
        else if (turn == 2 && state == -1)
            openCardTutorial("TUTORIAL_MESSAGE_BATTLE_220", 1, 6);
        else if (turn == 2 && state == 10)
            openCardTutorial("TUTORIAL_MESSAGE_BATTLE_222", 0, 7);
        else
            isShown = false;
    } else if (data->tutorialId == 3) {
        isShown = data->wavecount == 1 && turn == 1;
        if (isShown) {
            // 0 marks the explanation as open; `checkSelectEnemyClick` reacts only in this state.
            data->tutorialState = 0;
            openCardTutorial("TUTORIAL_MESSAGE_BATTLE_320", 2, 8);
        }
    } else {
        perf->SetActiveTutorialDialogMask(true);
        auto after = whileAlive([this] { callbackEventTutorialBase(); });
        // Started even if a start or wave explanation takes this call, so that the show of the
        // turns left doesn't run ahead of the turn's explanation.
        if (eventTutorial && eventTutorial->isTurn()) run(holdTurnsLeft());
        if (!eventTutorial)
            isShown = false;
        else if (eventTutorial->isStart())
            eventTutorial->callStart(after);
        else if (eventTutorial->isWave())
            eventTutorial->callWave(after);
        else if (eventTutorial->isTurn())
            run(playTurnTutorial());
        else if (eventTutorial->isBreakGauge())
            eventTutorial->callBreakGauge(after);
        else
            isShown = false;
    }
    // Takes back the mask that the event branch has put up; with no explanation there is no
    // callback to do it.
    if (!isShown) {
        perf->SetActiveTutorialDialogMask(false);
        sendFsmEvent("END_PROC");
    }
    sendFsmEvent("OK");
}
// One explanation belongs beside the show of the turns that are left: that waits for it, and for those before it.
Task BattleLogic::holdTurnsLeft() {
    while (!perf->holdLimitTurnEffect()) co_await nextFrame();
}
Task BattleLogic::playTurnTutorial() {
    // The explanation must not open before the show is held, since its callback resumes that show.
    co_await holdTurnsLeft();
    eventTutorial->callTurn(whileAlive([this] { callbackResumeLimitTurnEffect(); }));
}
void BattleLogic::callbackResumeLimitTurnEffect() {
    perf->resumeLimitTurnEffect();
    callbackEventTutorialBase();
}
void BattleLogic::callbackEventTutorialBase() {
    perf->SetActiveTutorialDialogMask(false);
    sendFsmEvent("END_PROC");
}
void BattleLogic::callbackTutorialAttack02() {
    // Fills the first servant's gauge for the treasure device that the fifth turn is about.
    // Without a user interface this happens within `checkTurnStart` itself.
    data->getFieldPlayerServantList()[0]->addNp(ConstantMaster::getValue("FULL_TD_POINT"), true);
    data->tutorialState = 10;
}

// In the third battle the player is to choose the second enemy.
void BattleLogic::checkSelectEnemyClick(int32_t index) {
    // The index counts from 0, so 1 is the second enemy. State 0 comes from `checkTurnStart`;
    // setting it to 1 below makes a second click do nothing.
    if (data->tutorialId != 3 || data->wavecount != 1 || data->turnCount != 1 || index != 1 || data->tutorialState != 0)
        return;
    data->tutorialState = 1;
    // Passed on as a callback so that the next arrow opens after the old dialog has closed.
    auto next = whileAlive([this] { callbackTutorialSelectEnemyNext(); });
    if (auto hub = CommonUI::Instance())
        hub->CloseTutorialNotificationDialogArrow(next);
    else
        next();
}
void BattleLogic::callbackTutorialSelectEnemyNext() {
    if (auto hub = CommonUI::Instance())
        hub->OpenTutorialNotificationDialogArrow("", arrows[0], squares[0], 0.0f, {0, 0}, -1);
}
// True throughout the first battle, in the second except in turn 3, and in the third only in the
// first turn of its second wave. False outside these battles.
bool BattleLogic::isTutorialMasterStatus() {
    if (data->tutorialId == 1) return true;
    if (data->tutorialId == 2) return data->turnCount != 3;
    return data->tutorialId == 3 && data->wavecount == 1 && data->turnCount == 1;
}
}
