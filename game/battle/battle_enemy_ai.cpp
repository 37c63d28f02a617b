// What each enemy does: its actions in the enemies' turn, and its answers at the moments that its rows name.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/ai_act.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
using ACT = AiAct::TYPE;
using Actor = BattleLogicTask::ACTORTYPE;
using Card = BattleCommand::TYPE;
using Critical = BattleCommandData::CriticalDecisionType;
// Equal for all, so only the number of possibilities sets the odds: an attack and two usable
// skills have 10 in 30 each.
static constexpr int32_t ActWeight = 10; // of each possibility in a draw

void BattleLogicEnemyAi::Initialize(BattleData* battle) {
    aiLogic = make<AiLogic>();
    aiLogic->Initialize(battle);
    // A bare row that taskAIAttack() uses when no row fits, so that an enemy able to act still has
    // an action to carry out.
    noThinkAiEnt = make<AiEntity>();
    noThinkAiEnt->aiActId = ConstantMaster::getValue("NOTHINK_AIACTID");
}

// ---- whose turn it is
void BattleLogicEnemyAi::resetAct() {
    actlist = Ids::empty();
    data->countEnemyAttack = 0;
    for (auto& enemy : data->getFieldEnemyServantList()) enemy->resetRetAttackCount(-1);
}
Tasks BattleLogicEnemyAi::resetEnemyActList(LOGICTYPE, BattleData&) {
    resetAct();
    return Tasks::empty();
}
void BattleLogicEnemyAi::updateActPriorityList() {
    // The order is made only when the last one is used up. An enemy is listed once in each pass,
    // so one with two attacks left has its second only after the others had their turn.
    if (!actlist.isEmpty()) return;
    auto enemies = data->getFieldEnemyServantList(true);
    // The comparison is turned round to put the highest first: 5 against 3 gives -1, so 5 goes
    // before 3.
    battleSort(enemies.own(),
               [](auto& a, auto& b) { return (a->actPriority < b->actPriority) - (a->actPriority > b->actPriority); });
    for (auto& enemy : enemies)
        if (enemy->isAlive() && enemy->restAttackCount > 0) actlist.add(enemy->uniqueId);
}
void BattleLogicEnemyAi::addEnemyActPriorityList(In<BattleServantData> combatant) {
    // Goes before the order by priority. It also leaves the list filled, so
    // updateActPriorityList() won't make a new one until this entry is taken.
    actlist.own().insert(actlist.own().begin(), combatant->getUniqueID());
}

// ---- one action
Tasks BattleLogicEnemyAi::taskAIAttack(LOGICTYPE, BattleData&) {
    // Takes one step of the enemies' turn: the first in the order acts once, with its device if
    // that is ready and otherwise by its rows. Empty tasks don't mean that the turn is over, as
    // several branches below return none.
    if (data->perf) data->perf->setOffTarget();
    if (!data->checkAlivePlayers() || data->isDeadLeader() || data->isEndBattle()) return Tasks::empty();
    if (data->countEnemyAttack >= data->enemyActCount) return Tasks::empty();
    updateActPriorityList();
    if (actlist.isEmpty()) {
        // Counted although nobody acted, so that repeated calls still reach enemyActCount and the
        // turn can end.
        ++data->countEnemyAttack;
        return Tasks::empty();
    }
    auto enemy = data->getServantData(actlist[0]);
    // Taken out before the check, so a fallen enemy loses its place in the order without using up
    // one of the stage's actions.
    actlist.own().erase(actlist.own().begin());
    if (!enemy || !enemy->isAlive()) return Tasks::empty();

    auto tasks = Tasks::empty();
    if (enemy->isAction()) {
        // A device that is sealed or not ready leaves the enemy to its normal rows.
        if (enemy->isTDSeraled() || !enemy->checkUseTDvc(true)) {
            auto row = aiLogic->getAction(enemy, PROC_STATE::NOMAL, data->turnCount);
            tasks = procAiAct(enemy, row ? row : noThinkAiEnt, data->countEnemyAttack, PROC_STATE::NOMAL);
        } else {
            // Rows for a full charge come first; only if they bring no task is the device used
            // directly.
            tasks = taskAIEnemyMaxNp(enemy->uniqueId);
            if (tasks.isEmpty()) tasks = {taskOfDevice(enemy)};
        }
    }
    // Also reached when isAction() is false: an enemy that can't act still spends its attack and
    // one of the stage's actions.
    --enemy->restAttackCount;
    ++data->countEnemyAttack;
    return tasks;
}
static bool aimsAtOpponents(BattleLogic& logic, BattleServantData& enemy) {
    auto level =
        table<TreasureDvcLvMaster>().getEntityFromId(enemy.getTreasureDvcId(true), enemy.getTreasureDvcLevel());
    // Without data for the device's level it is treated as aimed at opponents, so forced targets
    // count.
    return !level || logic.checkEnemyTargetFunction(level->funcId, {});
}
static void useDevice(BattleLogicTask& task, BattleServantData& enemy, int32_t targetId, int32_t actionIndex) {
    // Shared by taskOfDevice() and by rows of type ULTIMAR, so both ways lead to the same card and
    // actor; only the target and the action's number differ.
    auto card = make<BattleCommandData>();
    card->type(enemy.getTreasureDvcCardId(true));
    card->svtlimit = enemy.getDispLimitCount();
    card->uniqueId = enemy.uniqueId;
    card->svtId = enemy.getSvtId();
    card->treasureDvc = enemy.getTreasureDvcId(true);
    task.setActor(Actor::ENEMY_SERVANT, enemy.uniqueId);
    task.setTarget(targetId);
    task.setActionCommand(make<BattleComboData>(), card, actionIndex);
    task.setActionTreasureDvc(card->treasureDvc, 1);
}
// For an enemy whose rows say nothing about a full charge.
Ref<BattleLogicTask> BattleLogicEnemyAi::taskOfDevice(In<BattleServantData> enemy) {
    bool isCheckHate = aimsAtOpponents(*logic, *enemy);
    auto rule = AiAct::TARGET::RANDOM;
    Ids traits = Ids::empty();
    // Such a row only lends its rule and traits for the target. Its action isn't carried out, and
    // without one the target is random among the player's side.
    if (auto row = aiLogic->getAction(enemy, PROC_STATE::USENP_TARGET, data->turnCount)) {
        if (auto act = table<AiActMaster>().getEntityFromId(row->aiActId)) {
            rule = AiAct::TARGET(act->target);
            traits = orEmpty(act->targetIndividuality);
        }
    }
    int32_t target = logictarget->getTargetAiAct(rule, enemy->uniqueId, traits, data->getFieldPlayerServantIDList(),
                                                 isCheckHate, false);
    auto task = make<BattleLogicTask>();
    useDevice(*task, *enemy, target, data->countEnemyAttack);
    return task;
}

// ---- answers
Tasks BattleLogicEnemyAi::answer(int32_t uniqueId, PROC_STATE state) {
    auto enemy = data->getServantData(uniqueId);
    // After a change of form the enemy answers even if none of the player's side is alive.
    bool needsPlayers = state != PROC_STATE::SHIFT_SERVANT_AFTER;
    // The two sides of == must differ: for DEAD an enemy still alive is turned away, for the other
    // moments one that has fallen.
    if (!enemy || enemy->isAlive() == (state == PROC_STATE::DEAD) || (needsPlayers && !data->checkAlivePlayers()))
        return Tasks::empty();
    auto row = aiLogic->getAction(enemy, state, data->turnCount);
    // No row means no answer; noThinkAiEnt serves only the normal turn. NONE as the state frees
    // the skills from the check of isUseSkill() in resolve().
    return row ? procAiAct(enemy, row, 0, PROC_STATE::NONE) : Tasks::empty();
}
Tasks BattleLogicEnemyAi::taskAIEnemyMaxNp(int32_t id) { return answer(id, PROC_STATE::MAXNP); }
Tasks BattleLogicEnemyAi::taskAIDead(int32_t id) { return answer(id, PROC_STATE::DEAD); }
Tasks BattleLogicEnemyAi::taskAIPlayerActionEnd(int32_t id) { return answer(id, PROC_STATE::PLAYERACTIONEND); }
Tasks BattleLogicEnemyAi::taskAIEnemyStartTurn(int32_t id) { return answer(id, PROC_STATE::TURN_START); }
Tasks BattleLogicEnemyAi::taskAIEnemyEndTurn(int32_t id) { return answer(id, PROC_STATE::TURN_END); }
Tasks BattleLogicEnemyAi::taskAIEnemyWaveStart(int32_t id) { return answer(id, PROC_STATE::WAVE_START); }
Tasks BattleLogicEnemyAi::taskAIEnemyShiftAfter(int32_t id) { return answer(id, PROC_STATE::SHIFT_SERVANT_AFTER); }
bool BattleLogicEnemyAi::hasRow(int32_t uniqueId, PROC_STATE state) {
    auto enemy = data->getServantData(uniqueId);
    // Asks whether such a row exists without making tasks. An id that isn't found counts as having
    // none.
    return enemy && aiLogic->checkThinking(enemy, state);
}
bool BattleLogicEnemyAi::checkWaveStartLogicList(int32_t id) { return hasRow(id, PROC_STATE::WAVE_START); }
bool BattleLogicEnemyAi::checkShiftAfterLogicList(int32_t id) { return hasRow(id, PROC_STATE::SHIFT_SERVANT_AFTER); }
bool BattleLogicEnemyAi::checkDeadLogicList(int32_t id) { return hasRow(id, PROC_STATE::DEAD); }

// ---- carrying a row out
// What a row comes to, as things stand. An attack that stands in for a skill keeps silent about it.
ACT BattleLogicEnemyAi::resolve(BattleServantData& enemy, const AiActEntity& act, bool isNormal, bool& isTextHidden) {
    // Only a normal action depends on isUseSkill(); an answer to a moment may use skills
    // regardless.
    bool mayUseSkills = !isNormal || enemy.isUseSkill();
    auto instead = [&] {
        isTextHidden = true;
        return ACT::ATTACK;
    };
    auto type = ACT(act.type);
    switch (type) {
    case ACT::RANDOM:
    case ACT::SKILL_RANDOM: {
        WeightRate<ACT> choice;
        // With the attack in the draw RANDOM always has a choice. SKILL_RANDOM may have none, and
        // then an attack stands in. If skills 1 and 3 are usable, RANDOM draws from three and
        // SKILL_RANDOM from two.
        if (type == ACT::RANDOM) choice.setWeight(ActWeight, ACT::ATTACK);
        for (int32_t i = 0; mayUseSkills && i < 3; ++i)
            if (enemy.isUseSelfSkill(i)) choice.setWeight(ActWeight, ACT(int32_t(ACT::SKILL1) + i));
        return choice.getCount() ? BattleRandom::draw(choice) : instead();
    }
    case ACT::SKILL1:
    case ACT::SKILL2:
    case ACT::SKILL3:
        if (!mayUseSkills) return instead();
        // The three skill types must follow one another in the enum, as the difference from SKILL1
        // is used as the skill's index, 0 to 2.
        return enemy.isUseSelfSkill(int32_t(type) - int32_t(ACT::SKILL1)) ? type : ACT::ATTACK;
    case ACT::SKILL_ID:
    case ACT::SKILL_ID_CHECKBUFF: {
        // The row has to bring both the skill's id and its level. Without them, or without data
        // for that level, the result is NONE and procAiAct() makes no task.
        if (!act.skillVals || act.skillVals.size() < 2) return ACT::NONE;
        if (type == ACT::SKILL_ID_CHECKBUFF && !mayUseSkills) return instead();
        int32_t id = act.skillVals[0], level = act.skillVals[1];
        if (!table<SkillLvMaster>().getEntityFromId(id, level)) return ACT::NONE;
        // The skill needn't be one of the enemy's own. It is added as a temporary one, so that
        // procAiAct() can then find it by the action's type.
        enemy.addSkillInfo(BattleSkillInfoData::TYPE::TEMP, 0, id, level, -1);
        return type;
    }
    case ACT::ULTIMAR: {
        int32_t reason = 0;
        return enemy.hasTreasureDvc() && enemy.isUltimAction(reason) ? type : instead();
    }
    // Falls through on purpose: a lost battle is also an ended one, so both flags are set.
    case ACT::LOSE_END: data->loseBattleFlg = true; [[fallthrough]];
    case ACT::BATTLE_END: data->endbattleFlg = true; return type;
    default: return type;
    }
}
Tasks BattleLogicEnemyAi::procAiAct(In<BattleServantData> enemy, In<AiEntity> row, int32_t actionIndex,
                                    PROC_STATE state) {
    // Turns a row into tasks: switch the group of rows if asked, settle the action, choose
    // targets, then fill the task. An unknown action gives none.
    auto act = table<AiActMaster>().getEntityFromId(row->aiActId);
    if (!act) return Tasks::empty();
    int32_t group = row->getChangeAiId();
    // An action that doesn't end the thinking only switches the group and brings no task. One that
    // does end it is carried out, and switches as well if the row names a group above 0.
    if (!act->isThinkEnd() || group > 0) enemy->getAiState()->changeThinking(group);
    if (!act->isThinkEnd()) return Tasks::empty();

    bool isTextHidden = false;
    auto type = resolve(*enemy, *act, state == PROC_STATE::NOMAL, isTextHidden);
    auto task = make<BattleLogicTask>();
    if (!isTextHidden) task->motionMessage = row->infoText;
    task->setActor(Actor::ENEMY_SERVANT, enemy->uniqueId);
    // Remembers what was settled on, not what the row said: a RANDOM that came to SKILL2 is kept
    // as SKILL2. This happens even if no task follows.
    enemy->getAiState()->setBeforeAction(type, row->aiActId);

    if (type == ACT::PLAY_MOTION) {
        int32_t motion = row->getActionValue();
        if (motion < 1) return Tasks::empty();
        task->setPlayMoiton("MOTION_" + std::to_string(motion));
        task->setTargetObject(data->perf->getServantGameObject(enemy->uniqueId));
        return {task};
    }
    if (type == ACT::BATTLE_END) {
        // resolve() has already set endbattleFlg; the task that breaks the battle off is made only
        // if isBreakOnBattleWin() holds.
        if (!data->isBreakOnBattleWin()) return Tasks::empty();
        task->actiontype = ActionType::BREAK_ON_BATTLE;
        return {task};
    }
    if (type == ACT::NONE) return Tasks::empty();
    bool isAttack = AiAct::isAttackType(type), isSkill = AiAct::isSkillType(type);

    // Whether forced targets count depends on the action: for attacks they do, while a skill or
    // device is judged by its functions. A skill without data for its level keeps the true.
    bool isCheckHate = true;
    if (auto skill = isSkill ? enemy->getSkillInfoDataByAiActType(type) : nullptr) {
        auto level = table<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
        if (level) isCheckHate = logic->checkEnemyTargetFunction(level->funcId, level->getDataValsList());
    }
    if (type == ACT::ULTIMAR) isCheckHate = aimsAtOpponents(*logic, *enemy);
    auto rule = AiAct::TARGET(act->target);
    auto traits = orEmpty(act->targetIndividuality);
    int32_t target = logictarget->getTargetAiAct(rule, enemy->uniqueId, traits, data->getFieldPlayerServantIDList(),
                                                 isCheckHate, false);
    // The same rule applied to the enemy's own side, where forced targets play no part. Both
    // choices are made whatever the action is, and as they can draw random numbers, leaving one
    // out or swapping them would change later draws.
    int32_t ptTarget = logictarget->getTargetAiAct(rule, enemy->uniqueId, traits,
                                                   data->getFieldEnemyServantIDList(false), false, false);
    if (isAttack) {
        // 0 stands for an attack without a fixed card, which attackWith() then draws.
        int32_t cardType = AiAct::isAttackArts(type)     ? int32_t(Card::ARTS)
                           : AiAct::isAttackBuster(type) ? int32_t(Card::BUSTER)
                           : AiAct::isAttackQuick(type)  ? int32_t(Card::QUICK)
                                                         : 0;
        attackWith(*task, *enemy, cardType, GetCommandArray(enemy), target, actionIndex, AiAct::isAttackCritical(type));
        return {task};
    }
    if (type == ACT::ULTIMAR) {
        useDevice(*task, *enemy, target, actionIndex);
        return {task};
    }
    auto skill = isSkill ? enemy->getSkillInfoDataByAiActType(type) : nullptr;
    if (!skill) return Tasks::empty(); // choosing the targets has drawn all the same
    task->setActionSkill(skill, {target}, {ptTarget}, false);
    // The blank one lets whoever the skill felled fall before the next step.
    return {task, make<BattleLogicTask>()};
}

// ---- attacks with a card. A type of 0 is drawn.
void BattleLogicEnemyAi::attackWith(BattleLogicTask& task, BattleServantData& enemy, int32_t cardType,
                                    const Ids& cardTypes, int32_t targetId, int32_t actionIndex, bool isCritical) {
    // Overrules even a card that the row asked for. It has to come before the draw, so that such
    // an enemy uses no random number for its card.
    if (SvtType::Type::ENEMY == enemy.svtType) cardType = int32_t(Card::WEAK);
    if (cardType == 0) {
        WeightRate<int32_t> choice;
        for (int32_t one : cardTypes) choice.setWeight(ActWeight, one);
        cardType = BattleRandom::draw(choice);
    }
    auto card = make<BattleCommandData>(cardType, enemy.getSvtId(), enemy.getDispLimitCount());
    card->uniqueId = enemy.uniqueId;
    // Only an attack of a critical type is sure to be one; the others are left to the usual
    // decision for enemies.
    card->SetCriticalDecisionType(isCritical ? Critical::FORCE : Critical::ENEMY_NORMAL);
    task.setTarget(targetId);
    task.setActor(Actor::ENEMY_SERVANT, enemy.uniqueId);
    task.setActionCommand(make<BattleComboData>(), card, actionIndex);
}
Ids BattleLogicEnemyAi::GetCommandArray(In<BattleServantData> combatant) {
    auto stage = data->getStageEntity();
    // The stage can prescribe cards for a particular enemy by its npcId. With 0, or without a
    // stage or deck entry, the combatant's own list is used.
    int32_t bits =
        stage && combatant->deckSvt ? stage->GetAiActTypeAttackCommandCardType(combatant->deckSvt->npcId) : 0;
    return bits ? combatant->getCommandArray(bits) : combatant->getCommandList();
}
Ref<BattleLogicTask> BattleLogicEnemyAi::createCommandRandomTask(In<BattleServantData> combatant, int32_t targetId,
                                                                 int32_t actionIndex) {
    auto task = make<BattleLogicTask>();
    // Draws from the combatant's own list, without the stage's prescription, and doesn't force a
    // critical.
    attackWith(*task, *combatant, 0, combatant->getCommandList(), targetId, actionIndex, false);
    return task;
}
}
