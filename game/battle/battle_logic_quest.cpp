// The way through a quest: its start, its waves, what is due at their beginning, and members that come and go.
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_entity.h"
#include "game/boot/management_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/ui/common/common_ui.h"

namespace game {
using Progress = BattleData::PROGRESS;

// The state machine waits for such a step, so it answers also when it fails; "BROKEN" when nothing can follow.
Task BattleLogic::answering(Task step, std::string eventOfFailure) {
    try {
        // A throw anywhere in the step, before or after its own waits, comes out at this co_await,
        // so the steps below need no handlers of their own. What is not derived from
        // std::exception passes on uncaught.
        co_await step;
    } catch (const std::exception& failure) {
        engine::log::error("the battle's state " + fsm->state() + ": " + failure.what());
        sendFsmEvent(eventOfFailure);
    }
}
void BattleLogic::leaveBroken() {
    // The callback ignores what the dialog reports and reboots in either case. Without a CommonUI
    // instance nothing is shown.
    if (auto hub = CommonUI::Instance()) {
        hub->OpenErrorDialog(text("BATTLE_NOENTITY_TITLE"), text("BATTLE_NOENTITY_CONF"),
                             [](bool) { ManagementManager::reboot(false); });
    }
}
// endproc serves the new quest alone. A saved battle gets IS_SAVE here and is loaded by
// loadSaveBattle, which ends with END_PROC.
void BattleLogic::initQuest(std::string endproc) {
    auto battle = table<BattleMaster>().getSingleEntity();
    if (!battle) return sendFsmEvent("BROKEN");
    perf->SetActiveTutorialDialogMask(true);
    // Made before the two ways part, because runWaveTasks relies on eventTutorial in a new battle
    // as in a resumed one.
    eventTutorial = make<BattleEventTutorial>(battle);
    data->flg_resumebattle = data->checkTurnData();
    if (data->flg_resumebattle)
        sendFsmEvent("IS_SAVE");
    else
        run(answering(startQuest(endproc), "BROKEN"));
}
Task BattleLogic::startQuest(std::string endproc) {
    data->initQuest();
    actPtPassiveSkill();
    data->AddMasterSkillDelayIfNeeded();
    co_await perf->untilReady();
    perf->initQuest();
    co_await perf->untilReady();
    perf->answer(endproc);
}
void BattleLogic::loadSaveBattle() { run(answering(resumeQuest(), "BROKEN")); }
// Mirrors startQuest with loadQuest in place of initQuest, but applies neither the passive skills
// nor the master skill delay again.
Task BattleLogic::resumeQuest() {
    data->loadQuest();
    co_await perf->untilReady();
    perf->initQuest();
    co_await perf->untilReady();
    sendFsmEvent("END_PROC");
}
void BattleLogic::loadSaveWave() { run(answering(resumeWave(), "BROKEN")); }
Task BattleLogic::resumeWave() {
    data->loadSaveTurnNstage();
    co_await perf->untilReady();
    perf->loadNStage(data->wavecount);
    co_await perf->untilReady();
    // Tutorial 2, resumed in its first wave at turn 2, has to find out whether a skill was already
    // used. A skill still recharging tells it: one chargeTurn of 3 among those on the field is
    // enough to set the tutorial's state to 10, while all at 0 leave it alone.
    if (data->tutorialId == 2 && data->wavecount == 0 && data->turnCount == 2) {
        bool hasUsedSkill = std::ranges::any_of(data->getFieldPlayerServantList(), [](auto& combatant) {
            return std::ranges::any_of(combatant->getActiveSkillInfos(),
                                       [](auto& skill) { return skill->chargeTurn > 0; });
        });
        if (hasUsedSkill) data->tutorialState = 10;
    }
    updateEnemyTargetLogic();
    for (auto& combatant : data->getFieldServantList()) combatant->updateBuff(true);
    sendFsmEvent("END_PROC");
}

// ---- waves and turns
void BattleLogic::loadNstage(std::string endproc) { run(answering(loadWave(endproc), "BROKEN")); }
void BattleLogic::loadNextstage(std::string endproc) { loadNstage(endproc); }
// Loads the wave that wavecount names and does not advance it; setNextBattle has to run before
// when another wave is wanted. The data is loaded before the stage, which shows what it finds
// there.
Task BattleLogic::loadWave(std::string endproc) {
    data->loadNstage(data->wavecount);
    co_await perf->untilReady();
    perf->loadNStage(data->wavecount);
    co_await perf->untilReady();
    perf->answer(endproc);
}
void BattleLogic::setNextBattle(std::string) { data->setNextStage(); }

void BattleLogic::initNextTurnData() { nextBaseData(false); }
void BattleLogic::initNextWaveData() { nextBaseData(true); }
void BattleLogic::nextBaseData(bool isWave) {
    // Also of whoever has left since he chose it: he may come back in another form.
    for (auto& combatant : data->player_datalist) combatant->ResetSelectedTreasureDevice();
    if (isWave) // those who did it are gone
        for (auto& combatant : data->getFieldPlayerServantList()) combatant->resetActionHistory();
    // An initturn of 1 marks a turn that is being continued, and is used up here. With turnCount 4
    // it stays 4 and the cards already drawn are kept, unless there are none; the next call finds
    // initturn 0, counts to 5 and draws.
    bool isContinued = data->initturn == 1;
    if (isContinued) {
        data->initturn = 0;
    } else {
        ++data->turnCount;
        data->SetUsedTurn();
    }
    data->setProgresslist(isWave);
    if (!isContinued || data->draw_commandlist.isEmpty()) drawCommand();
}

// ---- what is due at the beginning of a wave or turn. Each check runs once, also when the battle is resumed between.
void BattleLogic::runCheck(int32_t progressBit, const std::function<Tasks()>& make) {
    // The bit is read, then cleared before anything is made, so a check that throws is not tried
    // again either.
    bool isDue = data->checkProgressflg(progressBit);
    data->offProgressflg(progressBit);
    Tasks tasks;
    try {
        // make runs only when the check is due, since some makers change state as they go:
        // skillsOfBuffs, for one, calls usedProgressing. Not due, nothing made and a throw all
        // leave the list empty and end in SKIP.
        if (isDue) tasks = make();
    } catch (const std::exception& failure) { // the battle goes on without it
        engine::log::error(std::string("the start of a wave or turn: ") + failure.what());
    }
    if (tasks.isEmpty())
        sendFsmEvent("SKIP");
    else
        run(answering(runWaveTasks(tasks, progressBit), "SKIP"));
}
// The list is taken by value because runCheck has returned by the time this goes on after its
// first wait.
Task BattleLogic::runWaveTasks(Tasks tasks, int32_t progressBit) {
    co_await perf->untilReady();
    if (progressBit == Progress::GIMMICK && eventTutorial->CheckHasGimmickPhaseTutorial()) {
        co_await answer<Told>([&](auto tell) { eventTutorial->callGimmick(tell); });
    }
    actOneBattleTask(tasks);
}
// A skill for each such buff of those on the field.
Tasks BattleLogic::skillsOfBuffs(BuffList::ACTION action) {
    Tasks all = Tasks::empty();
    for (auto& combatant : data->getFieldServantList()) {
        if (!combatant->isAlive(false)) continue;
        for (auto& buff : combatant->getBuffList(action)) {
            auto skill = make<BattleSkillInfoData>();
            skill->svtUniqueId = combatant->uniqueId;
            // Such a buff carries a skill's id in its first value and the level in its second:
            // {500, 3} gives skill 500 at level 3. The member who has the buff is passed as the
            // skill's owner and as its target.
            skill->skillId(buff->vals[0]);
            skill->skilllv = buff->vals[1];
            for (auto& task : logicSkill->taskSkill(skill, {combatant->uniqueId}, {}, false)) all.add(task);
        }
        combatant->BuffData()->usedProgressing();
    }
    return all;
}
void BattleLogic::checkFieldAIStartWave() {
    runCheck(Progress::FIELDAI_WAVESTART, [&] { return logicFieldAi->checkFieldAiStartWave(); });
}
void BattleLogic::checkBoostItem() {
    runCheck(Progress::BOOSTITEM, [&]() -> Tasks {
        auto skill = data->isFirstStage() ? data->getBoostSkillInfo(0) : nullptr;
        if (!skill) return {};
        // No member owns this skill, so it gets -1 in place of a uniqueId. The loop returns at the
        // first living member, so one set of tasks is made however many stand on the field.
        skill->svtUniqueId = -1;
        for (auto& combatant : data->getFieldServantList()) {
            if (combatant->isAlive(false)) return logicSkill->taskSkill(skill, {combatant->uniqueId}, {}, false);
        }
        return {};
    });
}
void BattleLogic::checkWaveBuff() {
    runCheck(Progress::WAVEBUFF, [&] { return skillsOfBuffs(BuffList::ACTION::FUNCTION_WAVESTART); });
}
// Covers those who stand there when the quest begins. Later arrivals are marked with
// flgEntryFunction instead and get their entry skills from entrySkills.
void BattleLogic::checkFirstEntry() {
    runCheck(Progress::FIRST_ENTRY,
             [&] { return data->isFirstStage() ? skillsOfBuffs(BuffList::ACTION::FUNCTION_ENTRY) : Tasks(); });
}
void BattleLogic::checkEnemyAiWave() {
    runCheck(Progress::ENEMYAI_WAVE, [&] {
        auto tasks = logicReaction->checkEnemyWaveStart(LOGICTYPE::WAVE_START, *data);
        // Without reactions there must be no camera task either, or the check would no longer end
        // in SKIP.
        if (tasks.isEmpty()) return tasks;
        auto camera = make<BattleLogicTask>();
        camera->setCamera();
        camera->endCameraName = "RESET_CAMERA_TAC";
        // The camera task goes into a copy, so the list that logicReaction handed out stays as it
        // was.
        tasks = tasks.copy();
        tasks.add(camera);
        return tasks;
    });
}
void BattleLogic::checkFieldAIStartTurn() {
    runCheck(Progress::FIELDAI_TURNSTART, [&] { return logicFieldAi->checkFieldAiStartTurn(); });
}
void BattleLogic::checkQuestBehavior() {
    runCheck(Progress::QUEST_BEHAVIOR,
             [&] { return data->isFirstStage() ? logicSkill->getQuestBehaviorSkillTask() : Tasks(); });
}
void BattleLogic::checkGimmick() {
    runCheck(Progress::GIMMICK, [&] { return data->isFirstStage() ? logicSkill->getGimmickTask() : Tasks(); });
}
void BattleLogic::startWaveAction() {
    perf->setPositionModeTac();
    perf->endStartWave("END_PROC");
}
void BattleLogic::endStartWaveAction() {
    resetTimeAcceleration(false);
    perf->setFadeAnimationSpeed();
}

// ---- reserves take the places of the fallen
void BattleLogic::checkEntryMember(std::string endproc, bool isTactical, bool isEventBonusCheck) {
    // A failure answers with the caller's own endproc, the same event as when nobody entered, so
    // the battle goes on.
    run(answering(enterMembers(endproc, isTactical, isEventBonusCheck), endproc));
}
// Clears the places of the fallen and fills them from the reserves, players first, then enemies.
// It only loads the newcomers; startEntryMember brings them in, recognising them by isWaitRepop.
Task BattleLogic::enterMembers(std::string endproc, bool isTactical, bool isEventBonusCheck) {
    bool hasEntered = false, isNewDeck = false;
    for (int32_t slot = 0; slot < int32_t(data->p_entryid.size()); ++slot) {
        auto standing = data->getPlayerServantData(data->p_entryid[size_t(slot)]);
        if (standing && standing->isDead()) {
            isNewDeck = true;
            standing->setDeadData();
            perf->unloadDeckActor(slot, standing);
            standing = nullptr;
        }
        if (standing) continue;
        // The place is emptied before a reserve is looked for, so it stays at -1 when none is
        // left.
        data->p_entryid[size_t(slot)] = -1;
        auto reserve = data->getPlayerSubServantData();
        if (!reserve) continue;
        data->p_entryid[size_t(slot)] = reserve->uniqueId;
        reserve->isEntry = reserve->isWaitRepop = reserve->isBuffProgressFlg = true;
        reserve->setDeckIndex(slot);
        perf->preLoadServantSet(reserve);
        co_await perf->untilReady();
        perf->loadPlayerActor(slot);
        hasEntered = isNewDeck = true;
    }
    if (isNewDeck) {
        // The deck also changes when somebody fell and nobody followed. New cards are drawn only
        // in the tactical phase, and only while a player's member is alive.
        data->renewDeck();
        if (isTactical && data->checkAlivePlayers()) drawCommand();
    }
    // Who stays lying keeps his place, unless all who can still be fought wait for one, as a second round shows.
    int32_t places = int32_t(data->e_entryid.size());
    // With three places, i runs from 0 to 5 and visits slots 0, 1, 2 and then 0, 1, 2 again.
    // Places filled in the first round are passed over in the second, as a living enemy stands
    // there; with no places the loop and its division are never reached.
    for (int32_t i = 0; i < 2 * places; ++i) {
        int32_t slot = i % places;
        auto standing = data->getEnemyServantData(data->e_entryid[size_t(slot)]);
        auto reserve = data->enemyAppearValid[size_t(slot)] ? data->getEnemySubServantData(slot) : nullptr;
        if (reserve && isEventBonusCheck && !reserve->isAddition) reserve = nullptr;
        if (standing && standing->isDead()) {
            standing->setDeadData();
            perf->unloadDeckActor(slot, standing);
            // Suppose slot 0 holds a fallen enemy that waits, a reserve is ready for it and nobody
            // else is alive. At i = 0 it keeps the place; at i = 3 it counts as in the way and the
            // reserve takes over.
            bool isInTheWay = i >= places && reserve && data->getAliveFieldEnemyServantIDList(false).isEmpty();
            if (!standing->isDeadWait() || isInTheWay) standing = nullptr;
        }
        if (standing) continue;
        data->e_entryid[size_t(slot)] = -1;
        if (!reserve) continue;
        data->e_entryid[size_t(slot)] = reserve->uniqueId;
        bool isPart = reserve->isMultiTargetUp() || reserve->isMultiTargetUnder(); // it grows where it was
        reserve->isEntry = true;
        // A part appears without an entry motion: with isWaitRepop false, startEntryMember passes
        // it over, and so neither marks it for entry skills nor changes the music for it.
        reserve->isWaitRepop = !isPart;
        perf->preLoadServantSet(reserve);
        co_await perf->untilReady();
        perf->loadEnemyActor(slot);
        if (isPart) perf->PartsIntoTheBody();
        hasEntered = true;
    }
    perf->answer(hasEntered ? "OK" : endproc);
    perf->updateFov();
}
void BattleLogic::startEntryMember(std::string endproc, bool isTactical) {
    perf->playAddition();
    Tasks tasks = Tasks::empty();
    auto enter = [&](const Ref<BattleServantData>& member, int32_t slot) {
        // Reading the flag also clears it, so each newcomer is brought in once even if this method
        // runs again. An empty slot or a member who was there before adds nothing.
        if (!member || !std::exchange(member->isWaitRepop, false)) return false;
        member->flgEntryFunction = true;
        bool isPlayerTactical = isTactical && member->checkPlayer();
        auto place = perf->entryPlace(member->isEnemy, slot, isTactical);
        for (auto& task : logicnomal->taskPlaySubEntryMotion(member, place, isPlayerTactical)) tasks.add(task);
        return true;
    };
    for (int32_t slot = 0; slot < 3; ++slot) enter(data->getServantDataFromIndex(slot, false), slot);
    for (int32_t slot = 0; slot < 3; ++slot) {
        auto enemy = data->getServantDataFromIndex(slot, true);
        if (!enter(enemy, slot)) continue;
        auto music = data->getStageEntity()->GetBossIdAndChangeBgmId();
        // The pair holds an enemy's svtId and the music that comes with it: {700, 42} switches to
        // 42 when enemy 700 has just entered. The override is set before loadBgmName, which asks
        // for it first.
        if (music.size() == 2 && music[0] == enemy->svtId) {
            data->setOverrideBgmData(music[1]);
            loadBgmName();
            perf->playBgm(_CurrentBgmName);
        }
    }
    // endproc is used only when nobody entered. Otherwise the events come from actOneBattleTask
    // and endActionData.
    if (tasks.isEmpty()) return sendFsmEvent(endproc);
    updateFieldBuff();
    // Added after all the entry motions, so the entry skills start once everybody is in place.
    auto effects = make<BattleLogicTask>();
    effects->setCheckEntryFunction();
    tasks.add(effects);
    actOneBattleTask(tasks);
}
void BattleLogic::releaseServantAfterDead(int32_t index, In<BattleServantData> deadSvtData) {
    deadSvtData->setDeadData();
    perf->unloadDeckActor(index, deadSvtData);
    (deadSvtData->isEnemy ? data->e_entryid : data->p_entryid)[size_t(index)] = -1;
}

void BattleLogic::replaceMember(In<BattleActionData::ReplaceMember> replaceData, std::function<void()> endCallBack) {
    run(replaceMemberTask(replaceData, std::move(endCallBack)));
}
// The record is held by value because the exchange goes on after replaceMember has returned. The
// side is taken from the one who leaves and is used for both.
Task BattleLogic::replaceMemberTask(Ref<BattleActionData::ReplaceMember> replaceData,
                                    std::function<void()> endCallBack) {
    int32_t slot = replaceData->index;
    auto leaving = data->getServantData(replaceData->outUniqeId),
         entering = data->getServantData(replaceData->inUniqeId);
    bool isPlayer = leaving->checkPlayer();
    leaving->resetParamObject();
    leaving->isEntry = false;
    isPlayer ? perf->deletePlayerActor(slot) : perf->deleteEnemyActor(slot);
    perf->unloadServantSet(leaving, false);
    // isWaitRepop is left alone, so no entry motion follows, but the newcomer's entry skills are
    // still owed.
    entering->isEntry = entering->flgEntryFunction = true;
    perf->preLoadServantSet(entering);
    co_await perf->untilReady();
    if (isPlayer) {
        perf->loadPlayerActor(slot);
        perf->replacePlayerActor(slot);
    } else {
        perf->loadEnemyActor(slot);
        perf->replaceEnemyActor(slot);
    }
    co_await perf->untilReady();
    updateFieldBuff();
    if (isPlayer) {
        data->replaceCommandCard(entering->uniqueId, leaving->uniqueId);
        setDrawCard();
    } else {
        // Enemies are kept in the order of their deck index after the exchange; equal ones keep
        // their order. If the one who left was the target, the choice falls back to index 0.
        std::stable_sort(data->enemy_datalist.own().begin(), data->enemy_datalist.own().end(),
                         [](auto& a, auto& b) { return a->getDeckIndex() < b->getDeckIndex(); });
        if (getTargetId() == leaving->uniqueId) setTargetIndex(0);
    }
    if (endCallBack) endCallBack();
}

// The called have their slots already; they only appear.
void BattleLogic::callServant(In<BattleActionData> actionData, std::function<void(bool)> endCallBack) {
    run(callServantTask(actionData, std::move(endCallBack)));
}
Task BattleLogic::callServantTask(Ref<BattleActionData> actionData, std::function<void(bool)> endCallBack) {
    std::vector<std::pair<int32_t, bool>> slots;
    for (auto& called : actionData->getSummonServant(-1)) {
        perf->preLoadServantSet(data->getServantData(called->uniqueId));
        int32_t slot = data->getServantIndex(true, called->uniqueId);
        // An enemy without a slot does not appear and does not count for the answer given to
        // endCallBack. All the others are preloaded first and share a single wait.
        if (slot == -1) continue;
        slots.emplace_back(slot, called->isEffectSummon);
        if (called->unloadUniqueId != -1) perf->unloadDeckActor(slot, data->getServantData(called->unloadUniqueId));
    }
    if (!slots.empty()) co_await perf->untilReady();
    for (auto& [slot, isEffect] : slots) {
        perf->loadEnemyActor(slot);
        perf->setCallMotion(slot, data->e_entryid[size_t(slot)], actionData->actorId,
                            isEffect ? "MOTION_SUMMON" : "MOTION_CALL");
    }
    if (endCallBack) endCallBack(!slots.empty());
}

void BattleLogic::startRecoverPT(bool isTactical) { run(answering(reloadParty(isTactical), "END_PROC")); }
Task BattleLogic::reloadParty(bool isTactical) {
    setTimeAcceleration(false);
    for (int32_t slot = 0; slot < 3; ++slot) {
        // Going slot by slot loads the party in the order 0, 1, 2, whatever the order of the list,
        // and leaves out those with a higher index.
        for (auto& combatant : data->getPlayerServantList()) {
            if (combatant->index != slot) continue;
            perf->preLoadServantSet(combatant);
            co_await perf->untilReady();
            perf->loadPlayerActor(slot);
            perf->continuePlayerActor(slot, isTactical);
        }
    }
    co_await seconds(1.4);
    // The condition keeps its own hold of the stage and counts a missing one as finished, so the
    // wait ends in that case too.
    co_await until([stage = perf] { return !stage || stage->isAnyVoiceFinish(); });
    resetTimeAcceleration(false);
    sendFsmEvent("END_PROC");
}

// ---- buffs that depend on who is there
void BattleLogic::updateFieldBuff() {
    Ids onField = Ids::empty();
    auto alive = make<FieldAliveServantData>();
    for (auto& combatant : data->getFieldServantList()) {
        // Someone with isGuts still counts as present although he is not alive. The lists must be
        // complete before the next loop, where each member's buffs are checked against everybody
        // on the field, those in reserve included.
        if (!combatant->isAlive(false) && !combatant->isGuts()) continue;
        onField.add(combatant->uniqueId);
        alive->addSvtUniqueId(combatant->isEnemy, combatant->uniqueId);
    }
    for (auto& combatant : data->getServantList()) {
        if (combatant->isAlive(false) || combatant->isGuts()) combatant->checkFieldBuff(onField, alive, *this);
    }
    updateConditionsBuffAll();
    for (auto& combatant : data->getFieldServantList()) combatant->updateBuff(true);
    updateEnemyTargetLogic();
}

// ---- music
std::string BattleLogic::getBattleBgmName() const {
    auto& music = table<BgmMaster>();
    int32_t bgmId = -1;
    // An override wins only if its id has a row. Otherwise the stage's own music is taken, and
    // failing that the fixed name below.
    auto row = data->checkAndGetOverrideBgm(bgmId) ? music.getEntityFromId(bgmId) : nullptr;
    if (!row) {
        auto stage = data->getStageEntity();
        row = stage ? music.getEntityFromId(stage->bgmId) : nullptr;
    }
    return row ? row->fileName : "BGM_BATTLE_1";
}
void BattleLogic::loadBgmName() {
    // Only sets the name, here and for the state machine; the caller starts the music.
    _CurrentBgmName = getBattleBgmName();
    if (fsm) fsm->set("BgmName", _CurrentBgmName);
}
}
