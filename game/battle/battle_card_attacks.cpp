// Card attacks: what each card of the chain does, and the small actions around them.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/quest/stage.h"

namespace game {
using Actor = BattleLogicTask::ACTORTYPE;
using When = BattleActionData::ACTTYPE;

// ---- steps
Tasks BattleLogicNomal::taskComboOrderBefore(LOGICTYPE, BattleData&) { return Tasks::empty(); }
// The index is the distance from COMMAND_ATTACK_1, so the steps must stay consecutive in
// LOGICTYPE. It is kept in a member because checkOverKill reads it later.
Tasks BattleLogicNomal::taskCommandAttack(LOGICTYPE step, BattleData& battle) {
    commandIndex = int32_t(step) - int32_t(LOGICTYPE::COMMAND_ATTACK_1);
    auto& card = battle.getSelectCommand(commandIndex);
    auto& chain = battle.getSelectCombo();
    // These returns come before the critical draw, so a card that is not played leaves the random
    // sequence as it was.
    if (card->isBlank()) return Tasks::empty();
    auto servant = battle.getServantData(card->uniqueId);
    if (!servant || !servant->isAlive() || !servant->isAction() || !servant->isCardTypeAction(card))
        return Tasks::empty();

    card->checkCriticalRate(BattleRandom::getNext(BattleDataDefine::CRITICAL_HIT_RANDOM_MAX));
    if (battle.isTutorial()) card->checkCriticalRate(0); // any star will do
    // Only the card in the first place sets the bonus. If that one is not played, a later card
    // does not do so in its stead.
    if (commandIndex == 0) battle.setFirstBonus(0, card->type());

    auto task = make<BattleLogicTask>();
    task->setActor(Actor::PLAYER_SERVANT, card->uniqueId);
    // A treasure device has its command and its device on the task before the target is looked
    // for, while an ordinary card gets its target first. Keep both orders when editing, as the
    // target search is handed the task itself.
    if (card->isTreasureDvc()) {
        logic->resetOverKill();
        task->setActionCommand(chain, card, commandIndex);
        task->setActionTreasureDvc(servant->getTreasureDvcId(true), 1); // the one that will play
        logictarget->getTargetBattleServantData(task);
        battle.setTDChain(1);
    } else {
        battle.setTDChain(0);
        logictarget->getTargetBattleServantData(task);
        task->setActionCommand(chain, card, commandIndex);
    }
    return {task};
}
// The extra attack is made by the servant of the third card. That card is copied, so
// setTypeAddAttack changes the copy and the chosen card keeps its type. No critical number is
// drawn here.
Tasks BattleLogicNomal::taskAddCommandAttack(LOGICTYPE, BattleData& battle) {
    if (!battle.AddAttack()) return Tasks::empty();
    auto card = make<BattleCommandData>(battle.getSelectCommand(2));
    auto servant = battle.getServantData(card->uniqueId);
    if (!servant || !servant->isAlive() || !servant->isAction()) return Tasks::empty();
    auto task = make<BattleLogicTask>();
    task->setActor(Actor::PLAYER_SERVANT, card->uniqueId);
    logictarget->getTargetBattleServantData(task);
    card->setTypeAddAttack();
    task->setAddAttackCommand(battle.getSelectCombo(), card);
    return {task};
}
// Clears the overkill state when the chain is over and hands on a system task without an actor.
Tasks BattleLogicNomal::taskComboOrderAfter(LOGICTYPE, BattleData&) {
    logic->resetOverKill();
    auto task = make<BattleLogicTask>();
    task->setSystem();
    return {task};
}
// True while the same servant goes on striking.
bool BattleLogicNomal::checkOverKill() {
    auto& card = data->getSelectCommand(commandIndex);
    if (card->isTreasureDvc()) return false;
    if (commandIndex > 1) return true;
    auto& next = data->getSelectCommand(commandIndex + 1);
    return !next->isTreasureDvc() && next->uniqueId == card->uniqueId;
}

// ---- one attack
Ref<BattleActionData> BattleLogicNomal::createCommandBattle(In<BattleLogicTask> task) {
    auto actor = data->getServantData(task->getActorId());
    auto& card = task->getCommand();
    auto record = make<BattleActionData>();
    logic->updateResultServant();
    record->actorId = task->getActorId();
    record->motionMessage = task->motionMessage;
    // Ids below 1 mean no target, so an empty list is turned into 0. That case also clears the
    // remembered pair of attacker and target.
    int32_t targetId = task->getTargetlist().isEmpty() ? 0 : task->getTarget();
    if (targetId < 1) {
        data->setCommandAttack(0, 0);
        return nullptr;
    }
    if (data->isDeadLeader() || data->isEndBattle()) return nullptr;

    auto opponent = data->getServantData(targetId);
    card->UpdateCritical(actor, opponent, true);
    record->setTargetId(targetId);
    // Runs once for the attack and before the first blow, with the main target already on the
    // record.
    strikeWithCommandCode(*record, *actor, *card);

    auto argument = make<AttackSideEffectFunctionArgument>(); // shared: a skill marked so runs once for the attack
    using Buff = BuffList::ACTION;
    // These effects go into action data of their own, marked as before the attack, whereas those
    // of the after step are written to the record itself. Both move the record's target id to the
    // servant they concern.
    auto before = [&](In<BattleServantData> target) {
        for (auto& buff : actor->getAttackSideEffectBuffList(Buff::FUNCTION_COMMANDATTACK_BEFORE, card, target)) {
            record->setTargetId(target->getUniqueID());
            auto effects = record->MakeSideEffectActionData(When::ATTACK_BEFORE);
            logicfunction->setAttackSideEffectBuff(effects, buff, argument, false);
        }
    };
    auto after = [&](In<BattleServantData> target) {
        auto buffs =
            actor->getAttackSideEffectBuffList({Buff::FUNCTION_COMMANDATTACK, Buff::FUNCTION_ATTACK}, card, target);
        for (auto& buff : buffs) {
            record->setTargetId(target->getUniqueID());
            logicfunction->setAttackSideEffectBuff(record, buff, argument, true);
        }
    };
    // The overkill mark is set only when a player's servant strikes. The damage is returned
    // because the record still needs its attack count.
    auto strike = [&](In<BattleServantData> target) {
        auto damage = logic->getDamagelist(actor, target, card);
        if (actor->checkPlayer()) target->setOverKillTargetId(actor->getUniqueID());
        record->setDamageData(damage);
        return damage;
    };

    auto wake = [&](In<BattleServantData> target) { // whoever sleeps lightly and felt it
        auto& buffs = target->BuffData();
        // The flag must be read before it is cleared. Clearing it for every struck target keeps it
        // from reaching into the next attack.
        if (!buffs->IsNoDamage()) record->addAction(buffs->UseProgressingDoNotAct(*target, false));
        buffs->IsNoDamage(false);
    };

    before(opponent);
    auto damage = strike(opponent);
    // Read only now because UpdateCritical can change the card's type.
    record->type = card->type();
    record->setCommand(card);
    record->actionIndex = card->ActionIndex();
    record->motionId = actor->getMotionId(card);
    record->attackcount = damage->getAttackCount();
    logic->perf->UpdateRemainingCardBuff(card->ActionIndex());
    // Asked before setCommandAttack, further down, stores the present pair as the last one.
    record->prevattackme = data->isPrevAttackMe(record->actorId, targetId);
    after(opponent);
    logic->setDamageSideEffect(record, record->actorId, targetId, card);
    wake(opponent);
    data->setCommandAttack(record->actorId, targetId);

    // This attack type strikes the rest of the opponent's front as well. The main target has had
    // its turn above, so the loop covers only the others.
    if (actor->getAttackType(card) == 2) {
        // True when the servant is not in the list. For those who are in it, the effects after the
        // attack run on the main target alone.
        bool isTwice = std::ranges::find(DataManager::closeAttackHaveMoreBUff, actor->getSvtId()) ==
                       DataManager::closeAttackHaveMoreBUff.end();
        auto front =
            opponent->checkEnemy() ? data->getFieldEnemyServantIDList(true) : data->getFieldPlayerServantIDList();
        for (int32_t id : front) {
            // The main target becomes null here and is skipped with the missing and the dead, so
            // it is not struck a second time.
            auto target = id == targetId ? nullptr : data->getServantData(id);
            if (!target || !target->isAlive()) continue;
            card->UpdateCritical(actor, target, false);
            before(target);
            strike(target);
            if (isTwice) after(target);
            logic->setDamageSideEffect(record, record->actorId, id, card);
            wake(target);
        }
        // The effects above may have left another servant's id on the record, so the main target
        // is put back.
        record->setTargetId(targetId);
        record->isAllAttack = true;
    }
    // Both run once for the whole attack, after the last target, and not between two blows.
    logic->checkUsedBuff();
    logic->updateConditionsBuffAll();
    return record;
}
// The skills of the command code on the card.
void BattleLogicNomal::strikeWithCommandCode(BattleActionData& record, BattleServantData& actor,
                                             const BattleCommandData& card) {
    BattleBuffData::Buffs codes;
    actor.BuffData()->SetCommandCodeBuffActiveFlg(card.userCommandCodeId, codes, true, true);
    if (!card.IsEnableCommandCode()) return;
    for (auto& buff : codes) {
        // Values with fewer than two entries name no skill, so they are passed over before the
        // lookup; a skill that is not found is skipped as well.
        auto level = buff->vals && buff->vals.size() > 1 ? BattleServantData::getSkillFromBuff(buff) : nullptr;
        if (!level) continue;
        auto effects = record.MakeSideEffectActionData(When::ATTACK_BEFORE);
        logicfunction->procList(effects, level->funcId, level->getDataValsList(), {});
    }
}

// ---- motions
Ref<BattleActionData> BattleLogicNomal::createPlayMotion(In<BattleLogicTask> task) {
    auto record = make<BattleActionData>();
    record->setStateMotion();
    record->isForcedSpeedOne = task->isForcedSpeedOne;
    record->actorId = task->getActorId();
    record->motionname = task->motionName;
    record->motionMessage = task->motionMessage;
    record->targetObject = task->targetObject;
    return record;
}
// The type flags are set independently, so a task may carry several, but Buster alone decides the
// field motion. If no id in the target list belongs to a servant, the order is dropped and null
// returned.
Ref<BattleActionData> BattleLogicNomal::createComboOrder(In<BattleLogicTask> task) {
    auto record = make<BattleActionData>();
    record->setStateField();
    if (task->isArts()) record->setTypeOrderArts();
    if (task->isQuick()) record->setTypeOrderQuick();
    if (task->isBuster()) record->setTypeOrderBuster();
    record->motionname = task->isBuster() ? "FIELD_ENEMY" : "FIELD_PLAYER";
    bool isForAnyone =
        std::ranges::any_of(task->getTargetlist(), [&](int32_t id) { return bool(data->getServantData(id)); });
    return isForAnyone ? record : nullptr;
}
Ref<BattleActionData> BattleLogicNomal::createBackStep(int32_t uniqueId) {
    auto record = make<BattleActionData>();
    record->actorId = uniqueId;
    record->motionname = "MOTION_BACK";
    return record;
}
// Counts those still to come: alive and either not entered yet or waiting to return. With three on
// the field, two living in reserve and one dead there, the answer is 2. Empty places are allowed.
int32_t BattleLogicNomal::getCountSubmember(const Servants& list) const {
    return int32_t(std::ranges::count_if(
        list, [](auto& one) { return one && one->isAlive() && (!one->isEntry || one->isWaitRepop); }));
}
Tasks BattleLogicNomal::taskPlayMotion(In<BattleServantData> svtData, const std::string& motionName,
                                       GameObject* place) {
    auto task = make<BattleLogicTask>();
    task->setPlayMoiton(motionName);
    task->setTargetObject(place);
    task->setActor(svtData->checkEnemy() ? Actor::ENEMY_SERVANT : Actor::PLAYER_SERVANT, svtData->getUniqueID());
    return {task};
}
// Adds the message to the first task, so taskPlayMotion must go on returning at least one.
Tasks BattleLogicNomal::taskPlaySubEntryMotion(In<BattleServantData> svtData, GameObject* place, bool isTactical) {
    auto tasks = taskPlayMotion(svtData, isTactical ? "MOTION_ENTRY_TAC" : "MOTION_ENTRY", place);
    std::string message;
    // The stage is looked up for both sides but matters only for enemies, where it may hide how
    // many remain. Without a stage the number is shown.
    if (auto stage = data->getStageEntity(); svtData->checkPlayer())
        message =
            LocalizationManager::Format("BATTLE_SUBENTRY_PLAYER", getCountSubmember(data->getPlayerServantList()));
    else if (stage && stage->isNotDisplayRemain())
        message = text("BATTLE_SUBENTRY_ENEMY_UNKNOWN");
    else
        message = LocalizationManager::Format("BATTLE_SUBENTRY_ENEMY", getCountSubmember(data->getEnemyServantList()));
    tasks[0]->setMessage(message, BattleLogicTask::MESSAGE_TYPE::SUB_ENTRY);
    return tasks;
}
}
