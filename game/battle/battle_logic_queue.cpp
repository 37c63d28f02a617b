// The engine's queue: from the steps of a turn to tasks, from tasks to what they set off, and to action records.
//
// Nothing here calls itself: where there is nothing to show, the stage goes on by itself.
#include "engine/scene/graph.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"

namespace game {
namespace {
void append(Tasks& to, const Tasks& from) {
    // A maker may hand back a null list, which counts as empty. The receiving list is not checked;
    // the callers start it with Tasks::empty().
    if (!from) return;
    for (auto& task : from) to.add(task);
}
// A record of the system kind that shows no action and only takes time. A length of 0 is used
// where a record is needed just to carry something else.
Ref<BattleActionData> pause(float length) {
    auto record = make<BattleActionData>();
    record->setStateSystem();
    record->systemTime = length;
    return record;
}

// ---- how the engine is put together
using Step = LOGICTYPE;
// The order here is the order of play. A step that makes no tasks costs no time, as
// checkBattleTask passes straight on, so the nine enemy steps are an upper number of requests and
// not of actions that must happen.
std::vector<Step> stepsOfTurn() {
    auto enemyAttack = Step::ENEMY_ATTACK_NORMAL_AI;
    return {// the player's cards
            Step::TACTICAL_START, Step::START_PLAYERTURN, Step::COMMAND_BEFORE, Step::FIELDAI_START_PLAYERTURN,
            Step::COMMAND_ATTACK_1, Step::CHECK_OVERKILL, Step::COMMAND_ATTACK_2, Step::CHECK_OVERKILL,
            Step::COMMAND_ATTACK_3, Step::CHECK_OVERKILL, Step::COMMAND_ADDATTACK, Step::COMMAND_AFTER,
            // the end of his turn
            Step::GET_DROPITEM, Step::COMMAND_WAIT, Step::REACTION_PLAYERACTIONEND, Step::REFLECTION_ENEMY,
            Step::PLAYER_ENDTURN, Step::FIELDAI_END_PLAYERTURN, Step::BUFF_ADDPARAM_ENEMY, Step::UPDATE_SHIFTSERVANT,
            Step::AFTER_SHIFTSERVANT,
            // the enemies' turn: each step asks for one more action
            Step::START_ENEMYTURN, Step::FIELDAI_START_ENEMYTURN, Step::REACTION_STARTENEMY, Step::RESET_ENEMYACTLIST,
            enemyAttack, enemyAttack, enemyAttack, enemyAttack, enemyAttack, enemyAttack, enemyAttack, enemyAttack,
            enemyAttack,
            // and its end
            Step::REACTION_ENDENEMY, Step::LAST_BACKSTEP, Step::REFLECTION_PLAYER, Step::ENEMY_ENDTURN,
            Step::FIELDAI_END_ENEMYTURN, Step::BUFF_ADDPARAM_PLAYER, Step::ENEMY_ENDWAIT, Step::GET_DROPITEM};
}
// An operation of one of the engine's parts, as the tables below hold it.
template<class P, class O> auto to(P& part, O operation) {
    // The part is captured by reference and not owned: the tables are valid as long as the part
    // lives, and have to be filled again if a part is replaced.
    return [&part, operation](auto&&... arguments) { return (part.*operation)(arguments...); };
}
void setTaskMakers(BattleLogic& logic) { // of each step
    // Each maker is called with the step and the battle's data. That is how one maker can serve
    // several steps: taskCommandAttack is told whether it is COMMAND_ATTACK_1, 2 or 3. The
    // assignment replaces the whole table, and the parts must exist already because they are
    // dereferenced here.
    logic.funclist = {
        {Step::COMMAND_BEFORE, to(*logic.logicnomal, &BattleLogicNomal::taskComboOrderBefore)},
        {Step::COMMAND_ATTACK_1, to(*logic.logicnomal, &BattleLogicNomal::taskCommandAttack)},
        {Step::COMMAND_ATTACK_2, to(*logic.logicnomal, &BattleLogicNomal::taskCommandAttack)},
        {Step::COMMAND_ATTACK_3, to(*logic.logicnomal, &BattleLogicNomal::taskCommandAttack)},
        {Step::COMMAND_ADDATTACK, to(*logic.logicnomal, &BattleLogicNomal::taskAddCommandAttack)},
        {Step::COMMAND_AFTER, to(*logic.logicnomal, &BattleLogicNomal::taskComboOrderAfter)},
        {Step::PLAYER_SPECIAL_1, to(*logic.logicspecial, &BattleLogicSpecial::taskTresureDvc)},
        {Step::PLAYER_SPECIAL_2, to(*logic.logicspecial, &BattleLogicSpecial::taskTresureDvc)},
        {Step::PLAYER_SPECIAL_3, to(*logic.logicspecial, &BattleLogicSpecial::taskTresureDvc)},
        {Step::COMMAND_WAIT, to(logic, &BattleLogic::taskCommandWait)},
        {Step::ENEMY_ATTACK_1, to(*logic.logicEnemyAi, &BattleLogicEnemyAi::taskAIAttack)},
        {Step::ENEMY_ATTACK_2, to(*logic.logicEnemyAi, &BattleLogicEnemyAi::taskAIAttack)},
        {Step::ENEMY_ATTACK_3, to(*logic.logicEnemyAi, &BattleLogicEnemyAi::taskAIAttack)},
        {Step::LAST_BACKSTEP, to(logic, &BattleLogic::taskLastActorBackStep)},
        {Step::ENEMY_SPECIAL_1, to(*logic.logicspecial, &BattleLogicSpecial::taskEnemyTresureDvc)},
        {Step::ENEMY_SPECIAL_2, to(*logic.logicspecial, &BattleLogicSpecial::taskEnemyTresureDvc)},
        {Step::ENEMY_SPECIAL_3, to(*logic.logicspecial, &BattleLogicSpecial::taskEnemyTresureDvc)},
        {Step::PLAYER_SP1_ALWAYS, to(*logic.logicspecial, &BattleLogicSpecial::taskTresureDvcAlways)},
        {Step::PLAYER_SP2_ALWAYS, to(*logic.logicspecial, &BattleLogicSpecial::taskTresureDvcAlways)},
        {Step::PLAYER_SP3_ALWAYS, to(*logic.logicspecial, &BattleLogicSpecial::taskTresureDvcAlways)},
        {Step::ENEMY_SP1_ALWAYS, to(*logic.logicspecial, &BattleLogicSpecial::taskEnemyTresureDvcAlways)},
        {Step::ENEMY_SP2_ALWAYS, to(*logic.logicspecial, &BattleLogicSpecial::taskEnemyTresureDvcAlways)},
        {Step::ENEMY_SP3_ALWAYS, to(*logic.logicspecial, &BattleLogicSpecial::taskEnemyTresureDvcAlways)},
        {Step::GET_DROPITEM, to(logic, &BattleLogic::taskGetCriticalPoint)},
        {Step::PLAYER_ENDTURN, to(logic, &BattleLogic::taskEndPlayerTurn)},
        {Step::ENEMY_ENDTURN, to(logic, &BattleLogic::taskEndEnemyTurn)},
        {Step::REACTION_STARTENEMY, to(*logic.logicReaction, &BattleLogicReaction::checkEnemyStartTurn)},
        {Step::REACTION_ENDENEMY, to(*logic.logicReaction, &BattleLogicReaction::checkEnemyEndTurn)},
        {Step::ENEMY_ENDWAIT, to(logic, &BattleLogic::taskEnemyEndWait)},
        {Step::REACTION_PLAYERACTIONEND, to(*logic.logicReaction, &BattleLogicReaction::checkPlayerActionEnd)},
        {Step::BUFF_ADDPARAM_PLAYER, to(*logic.logicnomal, &BattleLogicNomal::taskBuffAdd)},
        {Step::BUFF_ADDPARAM_ENEMY, to(*logic.logicnomal, &BattleLogicNomal::taskBuffAdd)},
        {Step::START_PLAYERTURN, to(logic, &BattleLogic::taskStartPlayerTurn)},
        {Step::START_ENEMYTURN, to(logic, &BattleLogic::taskStartEnemyTurn)},
        {Step::TACTICAL_START, to(logic, &BattleLogic::taskStartTactical)},
        {Step::REFLECTION_ENEMY, to(*logic.logicnomal, &BattleLogicNomal::checkReflectionTask)},
        {Step::REFLECTION_PLAYER, to(*logic.logicnomal, &BattleLogicNomal::checkReflectionTask)},
        {Step::ENEMY_ATTACK_NORMAL_AI, to(*logic.logicEnemyAi, &BattleLogicEnemyAi::taskAIAttack)},
        {Step::FIELDAI_START_PLAYERTURN, to(*logic.logicFieldAi, &BattleLogicFieldAi::checkFieldAiTask)},
        {Step::FIELDAI_END_PLAYERTURN, to(*logic.logicFieldAi, &BattleLogicFieldAi::checkFieldAiTask)},
        {Step::FIELDAI_START_ENEMYTURN, to(*logic.logicFieldAi, &BattleLogicFieldAi::checkFieldAiTask)},
        {Step::FIELDAI_END_ENEMYTURN, to(*logic.logicFieldAi, &BattleLogicFieldAi::checkFieldAiTask)},
        {Step::CHECK_OVERKILL, to(logic, &BattleLogic::checkOverKill)},
        {Step::RESET_ENEMYACTLIST, to(*logic.logicEnemyAi, &BattleLogicEnemyAi::resetEnemyActList)},
        {Step::UPDATE_SHIFTSERVANT, to(*logic.logicnomal, &BattleLogicNomal::taskCheckShiftServants)},
        {Step::AFTER_SHIFTSERVANT, to(*logic.logicReaction, &BattleLogicReaction::checkEnemyShiftAfter)}};
}
void setRecordMakers(BattleLogic& logic) { // of each kind of task
    // A kind of task that has no entry gives no record, and the stage then goes on by itself.
    // FUNCTIONCHECK_ENTRY and RESERVATION_SKILL are such kinds: they work through taskReaction, by
    // putting other tasks in front of themselves.
    logic.actionBattleList = {
        {ActionType::COMMAND_BATTLE, to(*logic.logicnomal, &BattleLogicNomal::createCommandBattle)},
        {ActionType::ADDATTACK, to(*logic.logicnomal, &BattleLogicNomal::createCommandBattle)},
        {ActionType::SKILL, to(*logic.logicSkill, &BattleLogicSkill::createSkillData)},
        {ActionType::TREASURE_DEVICE, to(*logic.logicspecial, &BattleLogicSpecial::createSpecialData)},
        {ActionType::BACKSTEP, to(logic, &BattleLogic::createLastActorBackStep)},
        {ActionType::SYSTEM, to(logic, &BattleLogic::createSystem)},
        {ActionType::COMBO_ORDER, to(*logic.logicnomal, &BattleLogicNomal::createComboOrder)},
        {ActionType::COMMAND_SPELL, to(*logic.logicSkill, &BattleLogicSkill::createCommandSpell)},
        {ActionType::PLAY_MOTION, to(*logic.logicnomal, &BattleLogicNomal::createPlayMotion)},
        {ActionType::ENDTURN_PLAYER, to(*logic.logicnomal, &BattleLogicNomal::createEndTurnPlayer)},
        {ActionType::ENDTURN_ENEMY, to(*logic.logicnomal, &BattleLogicNomal::createEndTurnEnemy)},
        {ActionType::RESURRECTION, to(*logic.logicReaction, &BattleLogicReaction::createResurrection)},
        {ActionType::DEAD, to(*logic.logicReaction, &BattleLogicReaction::createDeadMotion)},
        {ActionType::BUFF_ADD_PLAYER, to(*logic.logicnomal, &BattleLogicNomal::createBuffAddPlayer)},
        {ActionType::BUFF_ADD_ENEMY, to(*logic.logicnomal, &BattleLogicNomal::createBuffAddEnemy)},
        {ActionType::STARTTURN_PLAYER, to(*logic.logicnomal, &BattleLogicNomal::createStartTurn)},
        {ActionType::STARTTURN_ENEMY, to(*logic.logicnomal, &BattleLogicNomal::createStartEnemyTurn)},
        {ActionType::CAMERA, to(logic, &BattleLogic::createCamera)},
        {ActionType::BREAK_ON_BATTLE, to(logic, &BattleLogic::breakOnBattle)},
        {ActionType::SHIFT_SERVANT, to(*logic.logicnomal, &BattleLogicNomal::createShiftServant)},
        {ActionType::WITHDRAW, to(*logic.logicReaction, &BattleLogicReaction::createWithdraw)},
        {ActionType::CHANGE_APP, to(*logic.logicReaction, &BattleLogicReaction::createChangeApp)},
        {ActionType::ENEMY_MASTER_CUTIN, to(logic, &BattleLogic::createEnemyCutIn)}};
}
// The parts know each other by plain pointers that BattleLogic's own references keep valid. data
// and perf are copied from the logic, so both have to be set before Initialize.
void joinParts(BattleLogic& logic) {
    auto join = [&](auto& part) {
        part.data = logic.data;
        part.logic = &logic;
    };
    logic.logictarget->setInit(logic.data);
    join(*logic.logicnomal);
    logic.logicnomal->logictarget = logic.logictarget.get();
    logic.logicnomal->logicfunction = logic.logicFunction.get();
    logic.logicnomal->logicskill = logic.logicSkill.get();
    join(*logic.logicEnemyAi);
    logic.logicEnemyAi->logictarget = logic.logictarget.get();
    logic.logicEnemyAi->logicNomal = logic.logicnomal.get();
    // Called once the part has its data, its logic and the two parts it works with. The field AI
    // takes over aiLogic only after this, so that both share what the enemy AI holds after its
    // set-up.
    logic.logicEnemyAi->Initialize(logic.data);
    join(*logic.logicFieldAi);
    logic.logicFieldAi->logictarget = logic.logictarget.get();
    logic.logicFieldAi->logicNomal = logic.logicnomal.get();
    logic.logicFieldAi->aiLogic = logic.logicEnemyAi->aiLogic;
    join(*logic.logicFunction);
    logic.logicFunction->logictarget = logic.logictarget.get();
    join(*logic.logicSkill);
    logic.logicSkill->logictarget = logic.logictarget.get();
    logic.logicSkill->logicfunction = logic.logicFunction.get();
    join(*logic.logicspecial);
    logic.logicspecial->logictarget = logic.logictarget.get();
    logic.logicspecial->logicfunction = logic.logicFunction.get();
    join(*logic.logicReaction);
    logic.logicReaction->perf = logic.perf;
    logic.logicReaction->logicskill = logic.logicSkill.get();
    logic.logicReaction->logicfunction = logic.logicFunction.get();
    logic.logicReaction->logicenemyai = logic.logicEnemyAi.get();
    logic.logicReaction->logicfieldai = logic.logicFieldAi.get();
}
}

// The order matters: the parts are made first, then the tables that refer to them, and last they
// are joined to each other.
void BattleLogic::Initialize() {
    logictarget = make<BattleLogicTarget>();
    logicEnemyAi = make<BattleLogicEnemyAi>();
    logicFieldAi = make<BattleLogicFieldAi>();
    logicFunction = make<BattleLogicFunction>();
    logicnomal = make<BattleLogicNomal>();
    logicspecial = make<BattleLogicSpecial>();
    logicSkill = make<BattleLogicSkill>();
    logicReaction = make<BattleLogicReaction>();
    logicClassRelation = make<BattleLogicClassRelation>();
    // The random source is a component of the game object, which owns it; only its address is kept
    // here.
    brandom = &gameObject().add<BattleRandom>();
    logiclist = stepsOfTurn();
    setTaskMakers(*this);
    setRecordMakers(*this);
    // Both parts below enter their reactions in this one map, so it is emptied once, before the
    // first. They do so before joinParts has given them data or logic, so they can register
    // functions here but not yet use the battle.
    reactionlist.clear();
    logicnomal->setReactionFunction(reactionlist);
    logicFieldAi->setReactionFunction(reactionlist);
    joinParts(*this);
}

// ---- entry points
void BattleLogic::initCommandBattle(std::string) {
    // Back to the first step with an empty queue, so nothing left from an earlier run is played.
    // This only prepares the turn; actBattleTask sets it going.
    logicindex = 0;
    list_logic.clear();
    logicEnemyAi->resetAct();
    data->setInitCommandBattle();
    perf->setInitpos();
    perf->setPositionModeBattle();
    perf->setTargetChangeActive(true);
    sendFsmEvent("END_PROC");
}
void BattleLogic::actBattleTask() {
    data->clearLastActionActor();
    acttype = ACTTYPE::LIST;
    // Nothing is handed over to be shown, so the stage comes back through endActionData, which in
    // this mode leads to checkBattleTask. Going by way of the stage keeps the calls from nesting
    // deeper with every task.
    perf->playActionData(nullptr);
}
// Plays a given batch outside the steps of a turn, and leaves logicindex alone.
void BattleLogic::actOneBattleTask(const Tasks& tasks) {
    acttype = ACTTYPE::ONE;
    logicReaction->beginStep();
    addBattleLogicTask(tasks);
    if (!list_logic.empty()) {
        // The blank task is needed because the fallen are looked for before a task and not after
        // it. Take one task that fells somebody: once it is popped only the blank is left, and
        // checkRelationTask puts the death in front of that. Without it the queue would be empty
        // and the batch over.
        addBattleLogicTask({make<BattleLogicTask>()}); // a blank one: before it, whoever the last one felled falls
        // With something to play, END_PROC goes out twice: now, before the stage starts, and again
        // from endActionData when the queue is empty. An empty batch sends only the second.
        sendFsmEvent("END_PROC");
    }
    perf->playActionData(nullptr);
}
void BattleLogic::addBattleLogicTask(const Tasks& tasks) {
    if (tasks) list_logic.insert(list_logic.end(), tasks.begin(), tasks.end());
}
void BattleLogic::endActionData() {
    // An empty queue means different things in the two modes. In a turn the next step may fill it
    // again, so checkBattleTask decides; a single batch is finished.
    if (acttype == ACTTYPE::LIST) return checkBattleTask();
    if (acttype != ACTTYPE::ONE) return;
    if (list_logic.empty())
        sendFsmEvent("END_PROC");
    else
        playTaskBattle();
}
void BattleLogic::sendFsmEvent(std::string event) {
    // An empty name means that the caller wants no event.
    if (!event.empty()) fsm->send(event);
}

// ---- the queue
void BattleLogic::checkBattleTask() {
    // Steps are turned into tasks one at a time, when the queue has run dry. A maker therefore
    // sees the battle as the earlier steps left it, and whatever a step's tasks set off is played
    // before the next step is asked.
    while (list_logic.empty()) {
        if (logicindex >= int32_t(logiclist.size())) {
            return sendFsmEvent("END_TASK");
        }
        auto step = logiclist[size_t(logicindex)];
        logicReaction->beginStep();
        if (auto makeTasks = funclist.find(step); makeTasks != funclist.end())
            addBattleLogicTask(makeTasks->second(step, *data));
        // Moved on before the tasks are played. If step 5 gives two tasks, the index is already 6
        // while they play, and step 6 is asked once both and all they set off are gone.
        ++logicindex;
    }
    playTaskBattle();
}
void BattleLogic::playTaskBattle() {
    auto task = list_logic.front();
    // An enemy may have lost the use of its treasure device since the task was queued. The
    // replacement is also written into the queue, because the task may have to wait there behind
    // others and is then read again.
    if (task->isTreasureDvc() && !checkUsableTD(task)) list_logic.front() = task = createCommandTask(task);
    Ref<BattleActionData> record;
    // When something has to happen first, the task stays in the queue and no record is given. The
    // stage comes back, plays what was put in front, and reaches this task again later.
    if (!checkRelationTask(task)) {
        record = procBattleTask(task);
        // The front is removed after the record is built, so a record maker must not put anything
        // in front of the queue itself.
        list_logic.pop_front();
    }
    perf->playActionData(record);
}
bool BattleLogic::checkUsableTD(In<BattleLogicTask> task) {
    auto actor = data->getServantData(task->getActorId());
    // Only enemies are checked again here; a player's member or a missing actor counts as able.
    return !actor || !actor->checkEnemy() || (!actor->isTDSeraled() && actor->checkUseTDvc(true));
}
Ref<BattleLogicTask> BattleLogic::createCommandTask(In<BattleLogicTask> task) {
    auto actor = data->getServantData(task->getActorId());
    int32_t targetId = logictarget->getTargetBase(task->getTargetlist(), false);
    // With no valid target, or an actor that is gone or no enemy, the task is returned unchanged.
    // Otherwise the new one keeps the action index of the old.
    if (targetId < 1 || !actor || !actor->checkEnemy()) return task;
    return logicEnemyAi->createCommandRandomTask(actor, targetId, task->getCommand()->ActionIndex());
}

// Puts what has to happen first in front of the task; true when there is something.
bool BattleLogic::checkRelationTask(In<BattleLogicTask> task) {
    Tasks first = Tasks::empty();
    // The four lists are played in this order: changes of appearance, resurrections, withdrawals,
    // deaths.
    append(first, logicReaction->checkChangeApp());
    append(first, logicReaction->checkResurrection());
    append(first, logicReaction->checkWithdraw());
    append(first, logicReaction->checkDead());

    // A task with isSkipStep neither makes anybody step back nor changes who is remembered as the
    // last to strike.
    if (!task->isSkipStep) {
        // Whoever struck steps back before somebody else acts, or before it turns to another target.
        if (!task->checkActorId(prevTask)) {
            if (prevTask) perf->playBackStepMotion(prevTask->getActorId());
            perf->hideOverKillMessage();
        } else if (!task->checkTargetId(prevTask)) {
            // Say A strikes X and then Y: A steps back and a short pause follows before the second
            // blow. If B strikes next instead, the branch above sends A back.
            addBackStepActionData(task->getActorId(), BattleStage::AFTER_BACK_STEP_INTERVAL);
        }
        // Only blows are remembered. After a skill, for example, this is null and the next actor
        // finds nobody to send back.
        prevTask = task->isCommandAction() || task->isAddAttack() ? task : nullptr;
    }
    // What the task itself sets off waits until nothing more urgent is left, as taskReaction
    // answers only once and its answer would otherwise have to be kept.
    if (first.isEmpty()) append(first, taskReaction(task));
    if (first.isEmpty()) return false;
    // Inserted as one block, so the tasks keep their order and all come before the one that waits.
    list_logic.insert(list_logic.begin(), first.begin(), first.end());
    return true;
}
// What the task itself sets off, once.
Tasks BattleLogic::taskReaction(In<BattleLogicTask> task) {
    // The status marks a task that has been asked already. Without it a task would put its
    // reaction in front of itself on each visit and never be played.
    if (task->status != 0) return Tasks::empty();
    task->status = 1;
    int32_t actorId = task->getActorId();
    auto actor = data->getServantData(actorId);
    // Both are false when the actor is missing, so neither the reactions of the living nor those
    // of the fallen apply.
    bool isAlive = actor && actor->isAlive(), isFallen = actor && !actor->isAlive();
    Tasks tasks = Tasks::empty();
    switch (task->actiontype) {
    case ActionType::DEAD:
        if (isFallen) append(tasks, logicReaction->createTaskDead(actorId));
        break;
    case ActionType::ENEMYLOGIC_ENEMYDEAD:
        if (isFallen) append(tasks, logicEnemyAi->taskAIDead(actorId));
        break;
    case ActionType::ENEMYLOGIC_PLAYERACTIONEND:
        if (isAlive) append(tasks, logicEnemyAi->taskAIPlayerActionEnd(actorId));
        break;
    case ActionType::ENEMYLOGIC_STARTTURN:
        if (isAlive) append(tasks, logicEnemyAi->taskAIEnemyStartTurn(actorId));
        break;
    case ActionType::ENEMYLOGIC_ENDTURN:
        if (isAlive) append(tasks, logicEnemyAi->taskAIEnemyEndTurn(actorId));
        break;
    case ActionType::ENEMYLOGIC_WAVESTART:
        if (isAlive) append(tasks, logicEnemyAi->taskAIEnemyWaveStart(actorId));
        break;
    case ActionType::SHIFT_SERVANT_AFTER:
        if (isAlive) append(tasks, logicEnemyAi->taskAIEnemyShiftAfter(actorId));
        break;
    case ActionType::FUNCTIONCHECK_ENTRY: append(tasks, entrySkills()); break;
    case ActionType::RESERVATION_SKILL: {
        // The owner is looked at now and not when the skill was reserved: he may have fallen in
        // between or, where the task asks for that check, be unable to use skills. In that case
        // the reservation passes without effect.
        auto owner = data->getServantData(task->skillInfo->svtUniqueId);
        if (owner && owner->isAlive() && (!task->flgCheckUseSKill || owner->isUseSkill()))
            append(tasks, logicSkill->taskSkill(task->skillInfo, {owner->getUniqueID()}, {}, false));
        break;
    }
    default: break;
    }
    // A function registered for this kind of task has the last word: its list is returned in place
    // of what was gathered above.
    if (auto reaction = reactionlist.find(task->actiontype); reaction != reactionlist.end())
        return reaction->second(task);
    return tasks;
}
// The skills that members bring along when they enter.
Tasks BattleLogic::entrySkills() {
    Tasks tasks = Tasks::empty();
    for (auto& member : data->getFieldServantList()) {
        // The mark is taken off as it is read, with or without entry buffs, so one arrival sets
        // them off once.
        if (!std::exchange(member->flgEntryFunction, false)) continue;
        for (auto& buff : member->getBuffList(BuffList::ACTION::FUNCTION_ENTRY)) {
            // Both the skill's id and its level are needed; a buff with fewer than two values is
            // passed over.
            if (!buff->vals || buff->vals.size() < 2) continue;
            auto skill = make<BattleSkillInfoData>();
            skill->svtUniqueId = member->getUniqueID();
            skill->skillId(buff->vals[0]);
            skill->skilllv = buff->vals[1];
            auto task = make<BattleLogicTask>();
            // Only reserved for now. The skill's own tasks are made when its turn comes, so an
            // earlier entry skill can still change whether its owner is able to act.
            task->setReservationSkill(skill, true);
            tasks.add(task);
        }
        member->BuffData()->usedProgressing();
    }
    return tasks;
}
Ref<BattleActionData> BattleLogic::procBattleTask(In<BattleLogicTask> task) {
    auto build = actionBattleList.find(task->actiontype);
    return build == actionBattleList.end() ? nullptr : build->second(task);
}

// ---- records of the engine itself
Ref<BattleActionData> BattleLogic::createSystem(In<BattleLogicTask> task) { return pause(task->systemTime); }
Ref<BattleActionData> BattleLogic::createCamera(In<BattleLogicTask> task) {
    // The record takes no time; it is there to carry the name of the camera.
    auto record = pause(0);
    record->setEndCamera(task->endCameraName);
    return record;
}
Ref<BattleActionData> BattleLogic::createLastActorBackStep(In<BattleLogicTask>) {
    auto actor = data->getServantData(data->getLastActionActor());
    // If the last to act has fallen or is gone, nobody steps back and there is no record.
    return actor && actor->isAlive() ? logicnomal->createBackStep(actor->getUniqueID()) : nullptr;
}
Ref<BattleActionData> BattleLogic::breakOnBattle(In<BattleLogicTask> task) {
    // The side is tested first, so playBreakOnBattle is not called for a player's member. Its
    // answer decides whether the battle pauses for 0.15 seconds or goes straight on.
    return data->isEnemyID(task->getActorId()) && perf->playBreakOnBattle(task->getActorId()) ? pause(0.15f) : nullptr;
}
Ref<BattleActionData> BattleLogic::createEnemyCutIn(In<BattleLogicTask> task) {
    auto record = make<BattleActionData>();
    record->SetTypeEnemyCutIn(AiFieldEntity::EffectType(task->status));
    record->motionname = task->motionName;
    record->isForcedSpeedOne = task->isForcedSpeedOne;
    return record;
}
void BattleLogic::addBackStepActionData(int32_t actorId, float waitTime) {
    // Both are handed to the stage ahead of the record that playTaskBattle gives it afterwards, so
    // the step back and the pause come before the next blow.
    perf->addActionData(logicnomal->createBackStep(actorId));
    perf->addActionData(pause(waitTime));
}

// ---- services
void BattleLogic::ChangePhase(PhaseType phase) { data->changePhaseNotify->Phase(phase); }
void BattleLogic::OnPhaseTactical() {
    // Takes away the mask that initQuest put up at the start.
    perf->SetActiveTutorialDialogMask(false);
    ChangePhase(PhaseType::TACTICAL);
}
int32_t BattleLogic::getWave() const { return data->wavecount; }
bool BattleLogic::checkInField(int32_t uniqueId) {
    // Standing on the field is not enough: someone who has fallen but not yet been replaced does
    // not count.
    return std::ranges::any_of(data->getFieldServantList(),
                               [&](auto& one) { return one->checkID(uniqueId) && one->isAlive(); });
}
bool BattleLogic::isDeadOkTurn(int32_t uniqueId) {
    auto one = data->getServantData(uniqueId);
    // False in one case only: an enemy that can still shift, during the enemies' turn. The same
    // enemy in the player's turn gives true, and so does an id that belongs to nobody.
    return !one || !one->isShiftableServant() || !one->checkEnemy() || data->typeTurn != BattleData::TYPETURN::ENEMY;
}
void BattleLogic::addEnemyActPriorityList(In<BattleServantData> combatant) {
    logicEnemyAi->addEnemyActPriorityList(combatant);
}
Ref<BattleActionData> BattleLogic::getNoEffectObject(int32_t targetId, int32_t funcIndex, In<DataVals> vals,
                                                     bool isCommandSideEffect,
                                                     const std::optional<std::string>& uniqueText) {
    return logicFunction->getNoEffectObject(targetId, funcIndex, vals, isCommandSideEffect, uniqueText);
}
void BattleLogic::updateEnemyTargetLogic() { logictarget->updateEnemyTarget(); }
void BattleLogic::updateGlobalTarget() {
    // Without a target lock the global target stays as it is, whereas updateEnemyTargetLogic works
    // without that condition.
    if (data->isTargetLock()) logictarget->updateGlobalTarget();
}
}
