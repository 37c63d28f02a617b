// What the battle does on its own between two tasks: those who reached 0 HP survive or die, some withdraw or change
// their looks, and enemies get their chances to answer.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/masterdata/tables/battle/buff.h"

namespace game {
using Actor = BattleLogicTask::ACTORTYPE;
using STATUS = BattleServantData::STATUS;
using Buff = BattleBuffData::BuffData;

static Ref<BattleLogicTask> taskOf(const BattleServantData& combatant) {
    auto task = make<BattleLogicTask>();
    task->setActor(combatant.isEnemy ? Actor::ENEMY_SERVANT : Actor::PLAYER_SERVANT, combatant.uniqueId);
    return task;
}
static void append(Tasks& all, const Tasks& more) {
    if (!more) return;
    for (auto& task : more) all.add(task);
}
// Both front lines, the side that is not acting first. Asked after each action, so without a list of them.
template<class F> static void eachWaitingSideFirst(const BattleData& battle, F look) {
    bool isPlayersTurn = battle.typeTurn == BattleData::TYPETURN::PLAYER;
    for (bool isEnemy : {isPlayersTurn, !isPlayersTurn}) {
        for (int32_t id : battle.getEntryIdArray(isEnemy)) {
            if (id <= 0) continue;
            if (auto one = isEnemy ? battle.getEnemyServantData(id) : battle.getPlayerServantData(id)) look(one);
        }
    }
}
static Tasks skillsOf(BattleLogicSkill& skills, const BattleServantData& owner, const BattleBuffData::Buffs& buffs) {
    auto tasks = Tasks::empty();
    for (auto& buff : buffs)
        append(tasks,
               skills.taskBuffSkill(owner, buff->vals, buff->checkState(Buff::STATEENUM::ISOPPONENTONLY), false));
    return tasks;
}

// ---- what is due
Tasks BattleLogicReaction::checkChangeApp() {
    auto tasks = Tasks::empty();
    eachWaitingSideFirst(*data, [&](auto& combatant) {
        if (combatant->status == STATUS::NOMAL && combatant->isChangeAppearance())
            append(tasks, getChangeAppearance(combatant, false));
    });
    return tasks;
}
Tasks BattleLogicReaction::checkResurrection() {
    auto tasks = Tasks::empty();
    for (auto& combatant : data->getFieldServantList()) {
        if (combatant->status != STATUS::NOMAL || combatant->isAlive() || combatant->isOverKill()) continue;
        Ref<Buff> guts;
        if (!combatant->isGuts(guts)) {
            logic->checkUsedGutsBuff(combatant->uniqueId);
            continue;
        }
        combatant->status = STATUS::ACT_RESURRECTION;
        auto task = taskOf(*combatant);
        task->setResurrection();
        tasks.add(task);
        if (guts && guts->isTargetSkill())
            append(tasks, logicskill->taskBuffSkill(*combatant, guts->targetSkill, false, false));
        append(tasks, createTaskGuts(combatant->uniqueId));
    }
    return tasks;
}
Tasks BattleLogicReaction::checkWithdraw() {
    auto tasks = Tasks::empty();
    eachWaitingSideFirst(*data, [&](auto& combatant) {
        if (combatant->status != STATUS::NOMAL || !combatant->isWithdraw) return;
        combatant->status = STATUS::ACT_WITHDRAW;
        auto task = taskOf(*combatant);
        task->actiontype = ActionType::WITHDRAW;
        tasks.add(task);
    });
    return tasks;
}
Tasks BattleLogicReaction::checkDead() {
    auto tasks = Tasks::empty();
    eachWaitingSideFirst(*data, [&](auto& combatant) {
        if (combatant->status != STATUS::NOMAL || combatant->isAlive() || combatant->isOverKill() ||
            combatant->isDeadAnimation())
            return;
        if (combatant->isAppearanceId()) append(tasks, getChangeAppearance(combatant, true));
        combatant->status = STATUS::ACT_DEAD;
        auto task = taskOf(*combatant);
        task->setDead();
        tasks.add(task);
    });
    return tasks;
}
Tasks BattleLogicReaction::getChangeAppearance(In<BattleServantData> combatant, bool) {
    combatant->status = STATUS::ACT_CHANGEAPP;
    auto task = taskOf(*combatant);
    task->actiontype = ActionType::CHANGE_APP;
    return {task};
}

// ---- what it sets off
Tasks BattleLogicReaction::createTaskGuts(int32_t uniqueId) {
    auto combatant = data->getServantData(uniqueId);
    return combatant ? skillsOf(*logicskill, *combatant, combatant->getGutsBufflist()) : Tasks::empty();
}
Tasks BattleLogicReaction::createTaskDead(int32_t uniqueId) {
    auto combatant = data->getServantData(uniqueId);
    if (!combatant) return Tasks::empty();
    auto tasks = isAnsweredFirst(uniqueId, false) ? skillsOf(*logicskill, *combatant, combatant->getDeadBufflist())
                                                  : Tasks::empty();
    combatant->BuffData()->usedProgressing();
    auto buffs = make<BattleLogicTask>();
    buffs->setProcBuffDead();
    buffs->setActor(Actor::ENEMY_SERVANT, uniqueId);
    tasks.add(buffs);
    if (combatant->isEnemy) append(tasks, createTaskProcBuffDead(uniqueId));
    append(tasks, logicfieldai->createDeadActionTask());
    return tasks;
}
Tasks BattleLogicReaction::createTaskProcBuffDead(int32_t uniqueId) {
    auto task = make<BattleLogicTask>();
    task->setEnemyLogicDead();
    task->setActor(Actor::ENEMY_SERVANT, uniqueId);
    return {task};
}

// ---- the actions
Ref<BattleActionData> BattleLogicReaction::createResurrection(In<BattleLogicTask> task) {
    auto survivor = data->getServantData(task->getActorId());
    survivor->hp = 1;
    survivor->reducedhp = 0;
    auto record = make<BattleActionData>();
    record->actorId = survivor->uniqueId;
    record->type = BattleActionData::TYPE_RESURRECTION;
    record->motionname = "MOTION_RESURRECTION";
    record->isForcedSpeedOne = task->isForcedSpeedOne;

    auto entry = make<BattleActionData::BuffData>();
    entry->targetId = survivor->uniqueId;
    entry->procType = BattleActionData::BuffData::BuffProcType::UPDATE_HP;
    entry->effectList = Ids::empty();
    Ref<Buff> guts;
    if (survivor->isGuts(guts) && guts) {
        entry->popLabel = guts->row()->getGutsText();
        entry->popIcon = guts->row()->getGutsIcon();
        entry->popColor = guts->row()->getgutsTextColor();
    }
    std::string motion;
    int64_t left = survivor->useGuts(survivor->maxhp, motion);
    if (!motion.empty()) {
        record->motionname = motion;
        entry->popLabel = "";
    }
    int32_t digit = 1000;
    int64_t rate = survivor->getUpDownGutsHp(digit);
    survivor->setHp(int32_t(std::max<int64_t>(1, digit ? rate * left / digit : 0)), true);
    if (std::exchange(survivor->isGutsSleepRelease, true))
        survivor->BuffData()->UseProgressingDoNotAct(*survivor, false);
    logic->checkUsedGutsBuff(survivor->uniqueId);
    record->setBuffData(entry);
    survivor->status = STATUS::NOMAL;
    return record;
}
static const char* deathMotion(BattleServantData::DEADTYPE type) {
    using DEAD = BattleServantData::DEADTYPE;
    switch (type) {
    case DEAD::ESCAPE: return "MOTION_NO_DEAD";
    case DEAD::STAND: return "MOTION_STAND_DEAD";
    case DEAD::EFFECT: return "MOTION_EFFECT_DEAD";
    case DEAD::WAIT: return "MOTION_WAIT_DEAD";
    default: return "MOTION_DEAD";
    }
}
// Whoever goes, fallen or not, takes along what he meant to the others.
void BattleLogicReaction::leaveField(In<BattleServantData> leaving) {
    leaving->setDeadAnimeFlg(true);
    if (data->globaltargetId == leaving->uniqueId) data->globaltargetId = -1;
    if (leaving->isLeader) data->setDeadLeader(true);
    data->SubBuffFromPT(leaving);
    logic->updateFieldBuff();
    perf->updateStatus();
}
Ref<BattleActionData> BattleLogicReaction::createDeadMotion(In<BattleLogicTask> task) {
    auto fallen = data->getServantData(task->getActorId());
    if (fallen->isAlive()) {
        fallen->status = STATUS::NOMAL;
        return nullptr;
    }
    if (fallen->isDeadAnimation()) return nullptr;
    perf->updateView();
    auto record = make<BattleActionData>();
    record->actorId = fallen->uniqueId;
    record->type = BattleActionData::TYPE_DEAD;
    record->motionname = deathMotion(fallen->deadtype);
    if (data->isMultiTargetBattle && fallen->isEnemy) data->justDeadTargetId = data->globaltargetId;
    leaveField(fallen);

    int32_t killerId = fallen->getDeadTargetUniqueId();
    auto killer = killerId > 0 ? data->getServantData(killerId) : nullptr;
    if (!killer || killer->isDeadAnimation() || fallen->isSystemDead) return record;
    if (!isAnsweredFirst(fallen->uniqueId, true)) return record;
    for (auto& buff : killer->getDeadAttackSideEffect(fallen)) {
        auto skill = BattleLogicSkill::skillOf(killerId, buff->vals);
        for (auto& due : logicskill->taskSkill(skill, {killerId}, {fallen->uniqueId}, false)) {
            if (auto shown = logicskill->createSkillData(due)) perf->addActionData(shown);
        }
    }
    killer->BuffData()->usedProgressing();
    return record;
}
Ref<BattleActionData> BattleLogicReaction::createWithdraw(In<BattleLogicTask> task) {
    auto leaving = data->getServantData(task->getActorId());
    leaving->hp = 0;
    leaving->shiftDeckIndex = leaving->shiftDeckList ? int32_t(leaving->shiftDeckList.size()) : 0;
    perf->updateView();
    leaveField(leaving);
    return nullptr;
}
Ref<BattleActionData> BattleLogicReaction::createChangeApp(In<BattleLogicTask> task) {
    auto combatant = data->getServantData(task->getActorId());
    if (combatant->status == STATUS::ACT_CHANGEAPP) combatant->status = STATUS::NOMAL;
    auto record = make<BattleActionData>();
    record->actorId = combatant->uniqueId;
    record->motionname = "MOTION_APP";
    return record;
}

// ---- the enemies' chances
static Tasks askEnemies(const BattleData& battle, ActionType moment, std::function<bool(int32_t)> hasLogic = {}) {
    auto tasks = Tasks::empty();
    for (auto& enemy : battle.getFieldEnemyServantList(true)) {
        if (enemy->status != STATUS::NOMAL || !enemy->isAlive() || (hasLogic && !hasLogic(enemy->uniqueId))) continue;
        auto task = taskOf(*enemy);
        task->actiontype = moment;
        tasks.add(task);
    }
    return tasks;
}
Tasks BattleLogicReaction::checkPlayerActionEnd(LOGICTYPE, BattleData& battle) {
    return askEnemies(battle, ActionType::ENEMYLOGIC_PLAYERACTIONEND);
}
Tasks BattleLogicReaction::checkEnemyStartTurn(LOGICTYPE, BattleData& battle) {
    return askEnemies(battle, ActionType::ENEMYLOGIC_STARTTURN);
}
Tasks BattleLogicReaction::checkEnemyEndTurn(LOGICTYPE, BattleData& battle) {
    return askEnemies(battle, ActionType::ENEMYLOGIC_ENDTURN);
}
Tasks BattleLogicReaction::checkEnemyWaveStart(LOGICTYPE, BattleData& battle) {
    return askEnemies(battle, ActionType::ENEMYLOGIC_WAVESTART,
                      [this](int32_t id) { return logicenemyai->checkWaveStartLogicList(id); });
}
Tasks BattleLogicReaction::checkEnemyShiftAfter(LOGICTYPE, BattleData& battle) {
    return askEnemies(battle, ActionType::SHIFT_SERVANT_AFTER,
                      [this](int32_t id) { return logicenemyai->checkShiftAfterLogicList(id); });
}
}
