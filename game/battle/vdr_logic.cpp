/*
 * Links the battle's state machine to the code that does the work. VDRLogic passes its code and
 * the name of its event to BattleLogic::proc, which picks the method to run. VDRPerformance sends
 * changes of time acceleration to the stage's logic and has the stage play the other effects.
 * VDRPlayStarDirection recounts the stars, has them shown and saves the turn. VDRLogic and
 * VDRPerformance finish before they start their work, VDRPlayStarDirection after it.
 */
#include "game/battle/vdr_logic.h"
#include "engine/core/log.h"

namespace game {
FIELDS(VDRLogic, gameObject, proc, sendEvent)
FIELDS(VDRPerformance, gameObject, effect, sendEvent)
FIELDS(VDRPlayStarDirection, performanceObj, logicObj, type)

void VDRLogic::enter() {
    auto logic = gameObject.get() ? gameObject.get() : machine().get<BattleLogic>();
    // Comes before the check and the call, so a machine without a battle isn't held up here, and
    // the step is already done if the work sends the event that moves the machine on.
    finish();
    if (!logic) return;
    try {
        logic->proc(proc, sendEvent.get());
    } catch (const std::exception& failure) { // the battle goes on without the step
        engine::log::error("the battle's state " + machine().state() + ": " + failure.what());
        // Sends the event that the failed work would have been asked to answer with; without it
        // the machine could wait in this state for good.
        logic->sendFsmEvent(sendEvent.get());
    }
}
void VDRPerformance::enter() {
    auto stage = gameObject.get();
    // A stage named in the step wins; the one of the machine's logic only fills in when there is
    // none.
    if (auto logic = machine().get<BattleLogic>(); !stage && logic) stage = logic->perf.get();
    finish();
    if (!stage) return;
    // The four effects about time acceleration take effect at once and make no use of sendEvent,
    // so no state should wait for that event after them.
    if (effect == BattleStage::Effect::SET_TIMEACCELERATION)
        stage->logic->setTimeAcceleration(false);
    else if (effect == BattleStage::Effect::RESET_TIMEACCELERATION)
        stage->logic->resetTimeAcceleration(false);
    else if (effect == BattleStage::Effect::SAVE_PART_ACTION_TIMEACCELERATION)
        stage->logic->SavePartActiontTimeAcceleration();
    else if (effect == BattleStage::Effect::RESET_PART_ACTION_TIMEACCELERATION)
        stage->logic->ResetPartActiontTimeAcceleration();
    else
        stage->play(effect, sendEvent.get());
}
void VDRPlayStarDirection::enter() {
    auto logic = logicObj.get() ? logicObj.get() : machine().get<BattleLogic>();
    if (logic) {
        auto& data = *logic->data;
        if (type == DirectionType::Recovery) {
            logic->CalcDownCritical();
        } else if (type == DirectionType::Add) {
            if (data.getSubCriticalCount() > 0) logic->CalcDownCritical(); // it took some first
            logic->CalcCritical(false);
        } else {
            // This is the Refresh case. After a GAIN_STAR it counts twice, first with false and,
            // once loadCriticalstarts has run, again with true; otherwise only the second count
            // takes place.
            if (data.CheckPerformedFuncType(FuncList::TYPE::GAIN_STAR)) {
                logic->CalcCritical(false);
                for (auto& card : data.draw_commandlist) card->ResetPassStar(); // all are dealt anew, and seen once
            }
            data.loadCriticalstarts();
            logic->CalcCritical(true);
        }
        // The stage gets the kind as a number, 0 for Refresh, 1 for Recovery and 2 for Add, so the
        // order in the enum matters.
        logic->perf->playStarDirection(int32_t(type));
        // Must stay below the question about GAIN_STAR, which asks what was performed. The save
        // comes last so that it takes in the new count and both resets.
        data.ResetPerformedVals();
        data.ResetFreshBuffList();
        data.SaveTurnData();
    }
    finish();
}

// Methods that get no endproc leave the step's event unused, so the machine has to move on by some
// other event after them. The switch has no default, and a code without a case would do nothing.
void BattleLogic::proc(PROC code, std::string endproc) {
    switch (code) {
    case PROC::INIT_QUEST: return initQuest(endproc);
    // Here and for START_COMMAND the phase changes only after the work has been started, so that
    // work still runs in the old phase.
    case PROC::INIT_BATTLETURN: initCommandBattle(endproc); return ChangePhase(PhaseType::BATTLE);
    case PROC::SELECT_TACTICAL: return selectTactical(endproc);
    case PROC::END_BATTLETURN: return finishActionBattle(endproc);
    // The two checks share one method and differ in the flag alone: true here, false for the one
    // that ignores the turn.
    case PROC::CHECK_ENDBATTLE: return checkEndBattle(endproc, true);
    case PROC::CHECK_ENDBATTLE_IGNORE_TURN: return checkEndBattle(endproc, false);
    case PROC::TURN_PROGRSSING: return turnProgressing(endproc);
    case PROC::LOAD_N_STAGE: return loadNstage(endproc);
    case PROC::CHECK_NEXTBATTLE: return checkNextBattle(endproc);
    case PROC::SET_NEXTBATTLE: return setNextBattle(endproc);
    case PROC::START_BATTLETURN: return actBattleTask();
    case PROC::PROC_WIN: return procWin();
    case PROC::PROC_LOSE: return procLose();
    case PROC::END_BATTLE: return procEndBattle();
    case PROC::CONNECT_BATTLEEND: return StartResultRequest(endproc);
    case PROC::SHOW_RESULT: return StartShowResult(endproc);
    case PROC::LOAD_NEXT: return loadNextstage(endproc);
    case PROC::START_CONTINUE: return startContinue(false);
    case PROC::START_CONTINUE_TURN: return startContinue(true);
    case PROC::RECOVERPT: return startRecoverPT(false);
    case PROC::RECOVERPT_TACTICAL: return startRecoverPT(true);
    case PROC::START_COMMAND: startCommand(endproc); return ChangePhase(PhaseType::COMMAND);
    case PROC::ENTRY_CHECK: return checkEntryMember(endproc, false, false);
    case PROC::ENTRY_CHECK_TACTICAL: return checkEntryMember(endproc, true, false);
    case PROC::ENTRY_CHECK_EVENT: return checkEntryMember(endproc, true, true);
    case PROC::ENTRY_WAIT: return startEntryMember(endproc, false);
    case PROC::ENTRY_WAIT_TACTICAL: return startEntryMember(endproc, true);
    case PROC::LOSE_PERFORMANCE: return procLosePerformance();
    case PROC::FIELDAI_STARTWAVE: return checkFieldAIStartWave();
    case PROC::BOOSTITEM: return checkBoostItem();
    case PROC::WAVEBUFF: return checkWaveBuff();
    case PROC::FIRSTENTRY: return checkFirstEntry();
    case PROC::ENEMYAI_WAVE: return checkEnemyAiWave();
    case PROC::FIELDAI_TURNSTART: return checkFieldAIStartTurn();
    case PROC::QUEST_BEHAVIOR: return checkQuestBehavior();
    case PROC::GIMMICK: return checkGimmick();
    case PROC::STAR_DIRECTION: return checkStarDirection();
    case PROC::DROP_ITEM_COLLECTION: return DropItemCollection();
    case PROC::FORCE_DROP_ITEM: return forceDropItem();
    // They don't send endproc either, so a state that waits for it gets no answer from here.
    case PROC::DRAW_COMMAND: // these do nothing
    case PROC::CHECK_COMBO:
    case PROC::CHECK_BATTLEEND:
    case PROC::TEST_INITBATTLETURN:
    case PROC::ENTRY_SUBMEMBER: return;
    }
}
}
