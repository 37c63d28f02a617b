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
    if (!from) return;
    for (auto& task : from) to.add(task);
}
Ref<BattleActionData> pause(float length) {
    auto record = make<BattleActionData>();
    record->setStateSystem();
    record->systemTime = length;
    return record;
}
}

// ---- making it
void BattleLogic::Initialize() {
    using Step = LOGICTYPE;
    logictarget = make<BattleLogicTarget>();
    logicEnemyAi = make<BattleLogicEnemyAi>();
    logicFieldAi = make<BattleLogicFieldAi>();
    logicFunction = make<BattleLogicFunction>();
    logicnomal = make<BattleLogicNomal>();
    logicspecial = make<BattleLogicSpecial>();
    logicSkill = make<BattleLogicSkill>();
    logicReaction = make<BattleLogicReaction>();
    logicClassRelation = make<BattleLogicClassRelation>();
    brandom = &gameObject().add<BattleRandom>();

    auto to = [](auto* part, auto operation) {
        return [part, operation](auto&&... arguments) { return (part->*operation)(arguments...); };
    };
    auto* nomal = logicnomal.get();
    auto* special = logicspecial.get();
    auto* enemies = logicEnemyAi.get();
    auto* field = logicFieldAi.get();
    auto* reaction = logicReaction.get();
    auto* skill = logicSkill.get();
    funclist = {{Step::COMMAND_BEFORE, to(nomal, &BattleLogicNomal::taskComboOrderBefore)},
                {Step::COMMAND_ATTACK_1, to(nomal, &BattleLogicNomal::taskCommandAttack)},
                {Step::COMMAND_ATTACK_2, to(nomal, &BattleLogicNomal::taskCommandAttack)},
                {Step::COMMAND_ATTACK_3, to(nomal, &BattleLogicNomal::taskCommandAttack)},
                {Step::COMMAND_ADDATTACK, to(nomal, &BattleLogicNomal::taskAddCommandAttack)},
                {Step::COMMAND_AFTER, to(nomal, &BattleLogicNomal::taskComboOrderAfter)},
                {Step::PLAYER_SPECIAL_1, to(special, &BattleLogicSpecial::taskTresureDvc)},
                {Step::PLAYER_SPECIAL_2, to(special, &BattleLogicSpecial::taskTresureDvc)},
                {Step::PLAYER_SPECIAL_3, to(special, &BattleLogicSpecial::taskTresureDvc)},
                {Step::COMMAND_WAIT, to(this, &BattleLogic::taskCommandWait)},
                {Step::ENEMY_ATTACK_1, to(enemies, &BattleLogicEnemyAi::taskAIAttack)},
                {Step::ENEMY_ATTACK_2, to(enemies, &BattleLogicEnemyAi::taskAIAttack)},
                {Step::ENEMY_ATTACK_3, to(enemies, &BattleLogicEnemyAi::taskAIAttack)},
                {Step::LAST_BACKSTEP, to(this, &BattleLogic::taskLastActorBackStep)},
                {Step::ENEMY_SPECIAL_1, to(special, &BattleLogicSpecial::taskEnemyTresureDvc)},
                {Step::ENEMY_SPECIAL_2, to(special, &BattleLogicSpecial::taskEnemyTresureDvc)},
                {Step::ENEMY_SPECIAL_3, to(special, &BattleLogicSpecial::taskEnemyTresureDvc)},
                {Step::PLAYER_SP1_ALWAYS, to(special, &BattleLogicSpecial::taskTresureDvcAlways)},
                {Step::PLAYER_SP2_ALWAYS, to(special, &BattleLogicSpecial::taskTresureDvcAlways)},
                {Step::PLAYER_SP3_ALWAYS, to(special, &BattleLogicSpecial::taskTresureDvcAlways)},
                {Step::ENEMY_SP1_ALWAYS, to(special, &BattleLogicSpecial::taskEnemyTresureDvcAlways)},
                {Step::ENEMY_SP2_ALWAYS, to(special, &BattleLogicSpecial::taskEnemyTresureDvcAlways)},
                {Step::ENEMY_SP3_ALWAYS, to(special, &BattleLogicSpecial::taskEnemyTresureDvcAlways)},
                {Step::GET_DROPITEM, to(this, &BattleLogic::taskGetCriticalPoint)},
                {Step::PLAYER_ENDTURN, to(this, &BattleLogic::taskEndPlayerTurn)},
                {Step::ENEMY_ENDTURN, to(this, &BattleLogic::taskEndEnemyTurn)},
                {Step::REACTION_STARTENEMY, to(reaction, &BattleLogicReaction::checkEnemyStartTurn)},
                {Step::REACTION_ENDENEMY, to(reaction, &BattleLogicReaction::checkEnemyEndTurn)},
                {Step::ENEMY_ENDWAIT, to(this, &BattleLogic::taskEnemyEndWait)},
                {Step::REACTION_PLAYERACTIONEND, to(reaction, &BattleLogicReaction::checkPlayerActionEnd)},
                {Step::BUFF_ADDPARAM_PLAYER, to(nomal, &BattleLogicNomal::taskBuffAdd)},
                {Step::BUFF_ADDPARAM_ENEMY, to(nomal, &BattleLogicNomal::taskBuffAdd)},
                {Step::START_PLAYERTURN, to(this, &BattleLogic::taskStartPlayerTurn)},
                {Step::START_ENEMYTURN, to(this, &BattleLogic::taskStartEnemyTurn)},
                {Step::TACTICAL_START, to(this, &BattleLogic::taskStartTactical)},
                {Step::REFLECTION_ENEMY, to(nomal, &BattleLogicNomal::checkReflectionTask)},
                {Step::REFLECTION_PLAYER, to(nomal, &BattleLogicNomal::checkReflectionTask)},
                {Step::ENEMY_ATTACK_NORMAL_AI, to(enemies, &BattleLogicEnemyAi::taskAIAttack)},
                {Step::FIELDAI_START_PLAYERTURN, to(field, &BattleLogicFieldAi::checkFieldAiTask)},
                {Step::FIELDAI_END_PLAYERTURN, to(field, &BattleLogicFieldAi::checkFieldAiTask)},
                {Step::FIELDAI_START_ENEMYTURN, to(field, &BattleLogicFieldAi::checkFieldAiTask)},
                {Step::FIELDAI_END_ENEMYTURN, to(field, &BattleLogicFieldAi::checkFieldAiTask)},
                {Step::CHECK_OVERKILL, to(this, &BattleLogic::checkOverKill)},
                {Step::RESET_ENEMYACTLIST, to(enemies, &BattleLogicEnemyAi::resetEnemyActList)},
                {Step::UPDATE_SHIFTSERVANT, to(nomal, &BattleLogicNomal::taskCheckShiftServants)},
                {Step::AFTER_SHIFTSERVANT, to(reaction, &BattleLogicReaction::checkEnemyShiftAfter)}};
    actionBattleList = {{ActionType::COMMAND_BATTLE, to(nomal, &BattleLogicNomal::createCommandBattle)},
                        {ActionType::ADDATTACK, to(nomal, &BattleLogicNomal::createCommandBattle)},
                        {ActionType::SKILL, to(skill, &BattleLogicSkill::createSkillData)},
                        {ActionType::TREASURE_DEVICE, to(special, &BattleLogicSpecial::createSpecialData)},
                        {ActionType::BACKSTEP, to(this, &BattleLogic::createLastActorBackStep)},
                        {ActionType::SYSTEM, to(this, &BattleLogic::createSystem)},
                        {ActionType::COMBO_ORDER, to(nomal, &BattleLogicNomal::createComboOrder)},
                        {ActionType::COMMAND_SPELL, to(skill, &BattleLogicSkill::createCommandSpell)},
                        {ActionType::PLAY_MOTION, to(nomal, &BattleLogicNomal::createPlayMotion)},
                        {ActionType::ENDTURN_PLAYER, to(nomal, &BattleLogicNomal::createEndTurnPlayer)},
                        {ActionType::ENDTURN_ENEMY, to(nomal, &BattleLogicNomal::createEndTurnEnemy)},
                        {ActionType::RESURRECTION, to(reaction, &BattleLogicReaction::createResurrection)},
                        {ActionType::DEAD, to(reaction, &BattleLogicReaction::createDeadMotion)},
                        {ActionType::BUFF_ADD_PLAYER, to(nomal, &BattleLogicNomal::createBuffAddPlayer)},
                        {ActionType::BUFF_ADD_ENEMY, to(nomal, &BattleLogicNomal::createBuffAddEnemy)},
                        {ActionType::STARTTURN_PLAYER, to(nomal, &BattleLogicNomal::createStartTurn)},
                        {ActionType::STARTTURN_ENEMY, to(nomal, &BattleLogicNomal::createStartEnemyTurn)},
                        {ActionType::CAMERA, to(this, &BattleLogic::createCamera)},
                        {ActionType::BREAK_ON_BATTLE, to(this, &BattleLogic::breakOnBattle)},
                        {ActionType::SHIFT_SERVANT, to(nomal, &BattleLogicNomal::createShiftServant)},
                        {ActionType::WITHDRAW, to(reaction, &BattleLogicReaction::createWithdraw)},
                        {ActionType::CHANGE_APP, to(reaction, &BattleLogicReaction::createChangeApp)},
                        {ActionType::ENEMY_MASTER_CUTIN, to(this, &BattleLogic::createEnemyCutIn)}};
    reactionlist.clear();
    logicnomal->setReactionFunction(reactionlist);
    logicFieldAi->setReactionFunction(reactionlist);

    auto enemyAttack = Step::ENEMY_ATTACK_NORMAL_AI;
    logiclist = {// the player's cards
                 Step::TACTICAL_START, Step::START_PLAYERTURN, Step::COMMAND_BEFORE, Step::FIELDAI_START_PLAYERTURN,
                 Step::COMMAND_ATTACK_1, Step::CHECK_OVERKILL, Step::COMMAND_ATTACK_2, Step::CHECK_OVERKILL,
                 Step::COMMAND_ATTACK_3, Step::CHECK_OVERKILL, Step::COMMAND_ADDATTACK, Step::COMMAND_AFTER,
                 // the end of his turn
                 Step::GET_DROPITEM, Step::COMMAND_WAIT, Step::REACTION_PLAYERACTIONEND, Step::REFLECTION_ENEMY,
                 Step::PLAYER_ENDTURN, Step::FIELDAI_END_PLAYERTURN, Step::BUFF_ADDPARAM_ENEMY,
                 Step::UPDATE_SHIFTSERVANT, Step::AFTER_SHIFTSERVANT,
                 // the enemies' turn: each step asks for one more action
                 Step::START_ENEMYTURN, Step::FIELDAI_START_ENEMYTURN, Step::REACTION_STARTENEMY,
                 Step::RESET_ENEMYACTLIST, enemyAttack, enemyAttack, enemyAttack, enemyAttack, enemyAttack, enemyAttack,
                 enemyAttack, enemyAttack, enemyAttack,
                 // and its end
                 Step::REACTION_ENDENEMY, Step::LAST_BACKSTEP, Step::REFLECTION_PLAYER, Step::ENEMY_ENDTURN,
                 Step::FIELDAI_END_ENEMYTURN, Step::BUFF_ADDPARAM_PLAYER, Step::ENEMY_ENDWAIT, Step::GET_DROPITEM};

    auto join = [&](auto& part) {
        part.data = data;
        part.logic = this;
    };
    logictarget->setInit(data);
    join(*logicnomal);
    logicnomal->logictarget = logictarget.get();
    logicnomal->logicfunction = logicFunction.get();
    logicnomal->logicskill = skill;
    join(*logicEnemyAi);
    logicEnemyAi->logictarget = logictarget.get();
    logicEnemyAi->logicNomal = nomal;
    logicEnemyAi->Initialize(data);
    join(*logicFieldAi);
    logicFieldAi->logictarget = logictarget.get();
    logicFieldAi->logicNomal = nomal;
    logicFieldAi->aiLogic = logicEnemyAi->aiLogic;
    join(*logicFunction);
    logicFunction->logictarget = logictarget.get();
    join(*logicSkill);
    logicSkill->logictarget = logictarget.get();
    logicSkill->logicfunction = logicFunction.get();
    join(*logicspecial);
    logicspecial->logictarget = logictarget.get();
    logicspecial->logicfunction = logicFunction.get();
    join(*logicReaction);
    logicReaction->perf = perf;
    logicReaction->logicskill = skill;
    logicReaction->logicfunction = logicFunction.get();
    logicReaction->logicenemyai = enemies;
    logicReaction->logicfieldai = field;
    setActiviteUnusedGameobject(false);
}

// ---- entry points
void BattleLogic::initCommandBattle(std::string) {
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
    perf->playActionData(nullptr);
}
void BattleLogic::actOneBattleTask(const Tasks& tasks) {
    acttype = ACTTYPE::ONE;
    addBattleLogicTask(tasks);
    if (!list_logic.empty()) sendFsmEvent("END_PROC");
    perf->playActionData(nullptr);
}
void BattleLogic::addBattleLogicTask(const Tasks& tasks) {
    if (tasks) list_logic.insert(list_logic.end(), tasks.begin(), tasks.end());
}
void BattleLogic::endActionData() {
    if (acttype == ACTTYPE::LIST) return checkBattleTask();
    if (acttype != ACTTYPE::ONE) return;
    if (list_logic.empty())
        sendFsmEvent("END_PROC");
    else
        playTaskBattle();
}
void BattleLogic::sendFsmEvent(std::string event) {
    if (!event.empty()) fsm->send(event);
}

// ---- the queue
void BattleLogic::checkBattleTask() {
    while (list_logic.empty()) {
        if (logicindex >= int32_t(logiclist.size())) {
            return sendFsmEvent("END_TASK");
        }
        auto step = logiclist[size_t(logicindex)];
        if (auto makeTasks = funclist.find(step); makeTasks != funclist.end())
            addBattleLogicTask(makeTasks->second(step, *data));
        ++logicindex;
    }
    playTaskBattle();
}
void BattleLogic::playTaskBattle() {
    auto task = list_logic.front();
    if (task->isTreasureDvc() && !checkUsableTD(task)) list_logic.front() = task = createCommandTask(task);
    Ref<BattleActionData> record;
    if (!checkRelationTask(task)) {
        record = procBattleTask(task);
        list_logic.pop_front();
    }
    perf->playActionData(record);
}
bool BattleLogic::checkUsableTD(In<BattleLogicTask> task) {
    auto actor = data->getServantData(task->getActorId());
    return !actor || !actor->checkEnemy() || (!actor->isTDSeraled() && actor->checkUseTDvc(true));
}
Ref<BattleLogicTask> BattleLogic::createCommandTask(In<BattleLogicTask> task) {
    auto actor = data->getServantData(task->getActorId());
    int32_t targetId = logictarget->getTargetBase(task->getTargetlist(), false);
    if (targetId < 1 || !actor || !actor->checkEnemy()) return task;
    return logicEnemyAi->createCommandRandomTask(actor, targetId, task->getCommand()->ActionIndex());
}

// Puts what has to happen first in front of the task; true when there is something.
bool BattleLogic::checkRelationTask(In<BattleLogicTask> task) {
    Tasks first = Tasks::empty();
    append(first, logicReaction->checkChangeApp());
    append(first, logicReaction->checkResurrection());
    append(first, logicReaction->checkWithdraw());
    append(first, logicReaction->checkDead());

    if (!task->isSkipStep) {
        // Whoever struck steps back before somebody else acts, or before it turns to another target.
        if (!task->checkActorId(prevTask)) {
            if (prevTask) perf->playBackStepMotion(prevTask->getActorId());
            perf->hideOverKillMessage();
        } else if (!task->checkTargetId(prevTask)) {
            addBackStepActionData(task->getActorId(), BattleStage::AFTER_BACK_STEP_INTERVAL);
        }
        prevTask = task->isCommandAction() || task->isAddAttack() ? task : nullptr;
    }
    if (first.isEmpty()) append(first, taskReaction(task));
    if (first.isEmpty()) return false;
    list_logic.insert(list_logic.begin(), first.begin(), first.end());
    return true;
}
// What the task itself sets off, once.
Tasks BattleLogic::taskReaction(In<BattleLogicTask> task) {
    if (task->status != 0) return Tasks::empty();
    task->status = 1;
    int32_t actorId = task->getActorId();
    auto actor = data->getServantData(actorId);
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
        auto owner = data->getServantData(task->skillInfo->svtUniqueId);
        if (owner && owner->isAlive() && (!task->flgCheckUseSKill || owner->isUseSkill()))
            append(tasks, logicSkill->taskSkill(task->skillInfo, {owner->getUniqueID()}, {}, false));
        break;
    }
    default: break;
    }
    if (auto reaction = reactionlist.find(task->actiontype); reaction != reactionlist.end())
        return reaction->second(task);
    return tasks;
}
// The skills that members bring along when they enter.
Tasks BattleLogic::entrySkills() {
    Tasks tasks = Tasks::empty();
    for (auto& member : data->getFieldServantList()) {
        if (!std::exchange(member->flgEntryFunction, false)) continue;
        for (auto& buff : member->getBuffList(BuffList::ACTION::FUNCTION_ENTRY)) {
            if (!buff->vals || buff->vals.size() < 2) continue;
            auto skill = make<BattleSkillInfoData>();
            skill->svtUniqueId = member->getUniqueID();
            skill->skillId(buff->vals[0]);
            skill->skilllv = buff->vals[1];
            auto task = make<BattleLogicTask>();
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
    auto record = pause(0);
    record->setEndCamera(task->endCameraName);
    return record;
}
Ref<BattleActionData> BattleLogic::createLastActorBackStep(In<BattleLogicTask>) {
    auto actor = data->getServantData(data->getLastActionActor());
    return actor && actor->isAlive() ? logicnomal->createBackStep(actor->getUniqueID()) : nullptr;
}
Ref<BattleActionData> BattleLogic::breakOnBattle(In<BattleLogicTask> task) {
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
    perf->addActionData(logicnomal->createBackStep(actorId));
    perf->addActionData(pause(waitTime));
}

// ---- services
void BattleLogic::ChangePhase(PhaseType phase) { data->changePhaseNotify->Phase(phase); }
void BattleLogic::OnPhaseTactical() {
    perf->SetActiveTutorialDialogMask(false);
    ChangePhase(PhaseType::TACTICAL);
}
int32_t BattleLogic::getWave() const { return data->wavecount; }
bool BattleLogic::checkInField(int32_t uniqueId) {
    return std::ranges::any_of(data->getFieldServantList(),
                               [&](auto& one) { return one->checkID(uniqueId) && one->isAlive(); });
}
bool BattleLogic::isDeadOkTurn(int32_t uniqueId) {
    auto one = data->getServantData(uniqueId);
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
    if (data->isTargetLock()) logictarget->updateGlobalTarget();
}
}
