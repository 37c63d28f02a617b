// Entries of a stage that act by themselves, one after the other: each task of a chain makes its entry's tasks and the
// next one of the chain.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/ai_act.h"
#include "game/masterdata/tables/battle/ai_field.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/sound/sound_manager.h"

namespace game {
using ACT = AiAct::TYPE;
using Actor = BattleLogicTask::ACTORTYPE;

// Ties a step of the battle's flow to the task that carries its chain and to the moment for which
// the AI chooses a row. checkFieldAiTask searches by step, createBaseActionTask by task.
struct Moment {
    LOGICTYPE step;
    ActionType task;
    AiMoment state;
};
static const std::vector<Moment>& moments() {
    static const std::vector<Moment> all = {
        {LOGICTYPE::FIELDAI_START_PLAYERTURN, ActionType::FIELDAI_START_PLAYERTURN, AiMoment::TURN_PLAYER_START},
        {LOGICTYPE::FIELDAI_END_PLAYERTURN, ActionType::FIELDAI_END_PLAYERTURN, AiMoment::TURN_PLAYER_END},
        {LOGICTYPE::FIELDAI_START_ENEMYTURN, ActionType::FIELDAI_START_ENEMYTURN, AiMoment::TURN_ENEMY_START},
        {LOGICTYPE::FIELDAI_END_ENEMYTURN, ActionType::FIELDAI_END_ENEMYTURN, AiMoment::TURN_ENEMY_END},
        {LOGICTYPE::FIELDAI_START_WAVE, ActionType::FIELDAI_START_WAVE, AiMoment::WAVE_START},
        {LOGICTYPE::FIELDAI_START_TURN, ActionType::FIELDAI_START_TURN, AiMoment::TURN_START}};
    return all;
}

// ---- chains
void BattleLogicFieldAi::setReactionFunction(ReactionList& list) {
    // One handler serves all the chains, since it reads the kind from the task. It captures this,
    // so the list must not be used once this object is gone.
    auto expand = [this](In<BattleLogicTask> task) { return createBaseActionTask(task); };
    for (auto& moment : moments()) list[moment.task] = expand;
    list[ActionType::FIELDAI_REACT_DEAD] = expand;
}
Tasks BattleLogicFieldAi::checkFieldAiTask(LOGICTYPE step, BattleData&) {
    auto moment = std::ranges::find(moments(), step, &Moment::step);
    return moment == moments().end() ? Tasks::empty() : createBase(moment->task, 0);
}
Tasks BattleLogicFieldAi::createBase(ActionType type, int32_t index) {
    auto task = make<BattleLogicTask>();
    task->actiontype = type;
    // In a chain the actor id is the index of the entry to ask next, not its unique id as in the
    // tasks that procAiAct makes.
    task->setActor(Actor::FIELD, index);
    return {task};
}
Tasks BattleLogicFieldAi::createBaseActionTask(In<BattleLogicTask> task) {
    // Death has no row in moments(), as no step of the flow leads to it, so it is the default and
    // skips the search.
    auto state = AiMoment::DEAD;
    if (!task->isCheck(ActionType::FIELDAI_REACT_DEAD)) {
        auto moment = std::ranges::find(moments(), task->actiontype, &Moment::task);
        if (moment == moments().end()) return Tasks::empty();
        state = moment->state;
    }
    int32_t index = task->actortype == Actor::FIELD ? task->getActorId() : 0;
    // Here the chain ends. With two entries the tasks for 0 and 1 each add a successor, and the
    // one for index 2 returns nothing.
    if (index < 0 || index >= int32_t(data->field_datalist.size())) return Tasks::empty();
    auto& entry = data->getBattleFieldData(index);
    auto row = aiLogic->getAction(entry, state, data->turnCount);
    auto tasks = row ? procAiAct(entry, row) : Tasks::empty();
    // The next link stands behind this entry's own tasks and is added even if it had no row, so an
    // idle entry doesn't cut off those after it. The next entry chooses its row only when that
    // link is expanded.
    tasks.add(createBase(task->actiontype, index + 1)[0]);
    return tasks;
}
Tasks BattleLogicFieldAi::createDeadActionTask() {
    // Expands entry 0 at once instead of returning a starting task as checkFieldAiTask does.
    return createBaseActionTask(createBase(ActionType::FIELDAI_REACT_DEAD, 0)[0]);
}
Tasks BattleLogicFieldAi::checkFieldAiStartWave() {
    // One entry for which checkThinking holds is enough to start the chain, which then visits all
    // entries and not just that one.
    bool isWanted = std::ranges::any_of(
        data->field_datalist, [this](auto& entry) { return aiLogic->checkThinking(entry, AiMoment::WAVE_START); });
    return isWanted ? checkFieldAiTask(LOGICTYPE::FIELDAI_START_WAVE, *data) : Tasks::empty();
}
Tasks BattleLogicFieldAi::checkFieldAiStartTurn() {
    bool isWanted = std::ranges::any_of(
        data->field_datalist, [this](auto& entry) { return aiLogic->checkThinking(entry, AiMoment::TURN_START); });
    return isWanted ? checkFieldAiTask(LOGICTYPE::FIELDAI_START_TURN, *data) : Tasks::empty();
}

// ---- carrying a row out
Tasks BattleLogicFieldAi::procAiAct(In<BattleFieldData> entry, In<AiFieldEntity> row) {
    // An early return below leaves a changed think group and the remembered action in place, even
    // though no task comes out.
    auto tasks = Tasks::empty();
    auto act = table<AiActMaster>().getEntityFromId(row->aiActId);
    if (!act) return tasks;
    int32_t group = row->getChangeAiId();
    // An act that doesn't end the thinking switches to the row's group whatever its number, 0
    // included, and does nothing else. One that ends it switches only to a group above 0 and is
    // then carried out.
    if (!act->isThinkEnd() || group > 0) entry->getAiState()->changeThinking(group);
    if (!act->isThinkEnd()) return tasks;

    auto type = ACT(act->type);
    bool isSkill = isOneOf(type, {ACT::SKILL_ID, ACT::SKILL_ID_CHECKBUFF});
    Ref<SkillLvEntity> level;
    // The first two values select the row of the skill's level. With fewer of them level stays
    // null.
    if (isSkill && act->skillVals && act->skillVals.size() >= 2)
        level = table<SkillLvMaster>().getEntityFromId(act->skillVals[0], act->skillVals[1]);
    // Both endings work through these flags alone and make no task; LOSE_END sets the two of them.
    if (isOneOf(type, {ACT::BATTLE_END, ACT::LOSE_END})) data->endbattleFlg = true;
    if (type == ACT::LOSE_END) data->loseBattleFlg = true;
    // What can't be carried out becomes NONE before it is remembered as the last action: a skill
    // without a level row, or a type other than the three named here.
    if (isSkill ? !level : !isOneOf(type, {ACT::PLAY_MOTION, ACT::BATTLE_END, ACT::LOSE_END})) type = ACT::NONE;

    bool isForced = row->isForcedSkillSpeedOne() && data->checkEnablePlaySpeedOneFromFieldIdList(row->id, row->idx);
    int32_t id = entry->getUniqueID();
    auto task = make<BattleLogicTask>();
    task->isForcedSpeedOne = isForced;
    task->motionMessage = row->infoText;
    entry->getAiState()->setBeforeAction(type, row->aiActId);

    if (type == ACT::PLAY_MOTION) {
        int32_t motion = row->getActionValue();
        // Motions count from 1: a value of 3 plays "MOTION_3", while 0 or less makes no task.
        if (motion < 1) return tasks;
        AddAiFieldScriptTask(row, tasks, isForced);
        task->setPlayMoiton("MOTION_" + std::to_string(motion));
        task->setTargetObject(data->perf->getServantGameObject(id));
    } else if (level && type != ACT::NONE) {
        bool isRevival = false, keepsAlive = false, isCheckHate = false;
        for (int32_t funcId : orEmpty(level->funcId)) {
            auto function = table<FunctionMaster>().getEntityFromId(funcId);
            if (!function) continue;
            // A resurrection counts only as the skill's sole function. With two functions
            // isRevival stays false and the targets are checked as for other skills.
            if (FuncList::Check(FuncList::TYPE::RESURRECTION, function->funcType))
                isRevival = level->funcId.size() == 1;
            if (FuncList::Check(FuncList::TYPE::SET_SYSTEM_ALIVE_FLAG, function->funcType)) keepsAlive = true;
        }
        // Comes before the voice and the cut-in, so a skill that finds nobody passes without
        // either.
        if (!isRevival && !logic->checkFunctionTargetsAvailable(level->funcId, isCheckHate)) return tasks;
        auto choose = [&](const Ids& among) {
            return logictarget->getTargetAiAct(AiAct::TARGET(act->target), id, orEmpty(act->targetIndividuality), among,
                                               false, isRevival || keepsAlive);
        };
        // The same rule chooses once among the enemies and once among the players, and the task
        // carries both ids.
        int32_t target = choose(data->getFieldEnemyServantIDList(false));
        int32_t ptTarget = choose(data->getFieldPlayerServantIDList());
        AddAiFieldScriptTask(row, tasks, isForced);
        auto skill = BattleLogicSkill::skillOf(id, act->skillVals);
        skill->type = BattleSkillInfoData::TYPE::TEMP;
        task->setActionSkill(skill, {target}, {ptTarget}, false);
    } else
        return tasks;
    task->setActor(Actor::FIELD, id);
    tasks.add(task);
    return tasks;
}
// Makes one task for each target, with the target itself as the actor and the same skill and
// message for all. Negative ids are passed over.
Tasks BattleLogicFieldAi::makeResurrectionTask(const Ids& targetIds, In<BattleSkillInfoData> skill,
                                               const std::string& message, bool isForcedSpeedOne) {
    auto tasks = Tasks::empty();
    for (int32_t id : targetIds) {
        if (id < 0) continue;
        auto task = make<BattleLogicTask>();
        task->setResurrection();
        task->skillInfo = skill;
        task->setActor(Actor::FIELD, id);
        task->motionMessage = message;
        task->isForcedSpeedOne = isForcedSpeedOne;
        tasks.add(task);
    }
    return tasks;
}
// With a cut-in the voice travels in a task and waits its turn. Otherwise it is played right here,
// while the list is still being built. Callers add their own task afterwards, so that a cut-in
// stands in front of it.
void BattleLogicFieldAi::AddAiFieldScriptTask(In<AiFieldEntity> row, Tasks& tasks, bool isForcedSpeedOne) {
    if (!row) return;
    auto voice = row->getVoice();
    if (data->enemyMasterInfo && row->getEffectType() != 0) { // the cut-in speaks
        auto task = make<BattleLogicTask>();
        task->setEnemyMasterCutIn(row->getEffectType());
        task->motionName = voice.value_or("");
        task->isForcedSpeedOne = isForcedSpeedOne;
        tasks.add(task);
        return;
    }
    if (!voice) return;
    // A voice such as "a:b:0.5" gives two names and a number. Without the third part the number is
    // 1, and a third part that is no number reads as 0. Text without a colon is passed on whole.
    auto parts = script::split(*voice, ':');
    if (parts.size() < 2)
        SoundManager::playVoice(*voice);
    else
        SoundManager::playVoice(parts[0], parts[1], parts.size() > 2 ? std::strtof(parts[2].c_str(), nullptr) : 1.0f,
                                {});
}
}
