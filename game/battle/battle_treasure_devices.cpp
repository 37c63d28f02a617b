// Treasure devices: their tasks, and the action that spends the gauge and runs the device's functions with the values
// of its charge.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"

namespace game {
using Actor = BattleLogicTask::ACTORTYPE;

// ---- tasks
static Ref<BattleLogicTask> deviceTask(BattleServantData& owner, int32_t place) {
    // The card is made up here from the owner's device, not taken from the hand.
    // createSpecialData() later gets it back through the task's getCommand(), so everything that
    // the action needs to know of the card has to be filled in here.
    auto card = make<BattleCommandData>();
    card->type(owner.getTreasureDvcCardId(true));
    card->svtlimit = owner.checkEnemy() ? owner.getDispLimitCount() : owner.getCommandDispLimitCount();
    card->uniqueId = owner.getUniqueID();
    card->svtId = owner.getSvtId();
    card->treasureDvc = owner.getTreasureDvcId(true);
    auto task = make<BattleLogicTask>();
    task->setActor(owner.checkEnemy() ? Actor::ENEMY_SERVANT : Actor::PLAYER_SERVANT, owner.getUniqueID());
    task->setActionCommand(make<BattleComboData>(), card, place);
    task->setActionTreasureDvc(card->treasureDvc, 1);
    return task;
}
static Ref<BattleServantData> standingAt(const BattleData& battle, bool isEnemy, int32_t place) {
    // Slots hold unique ids, and an id of 0 or less marks an empty one. The callers get the place
    // by subtracting enumerators, so the range is checked here for all four of them. Null means
    // that the step has nobody to act.
    auto& slots = battle.getEntryIdArray(isEnemy);
    bool isThere = place >= 0 && place < int32_t(slots.size()) && slots[size_t(place)] > 0;
    return isThere ? battle.getServantData(slots[size_t(place)]) : nullptr;
}
Tasks BattleLogicSpecial::taskTresureDvc(LOGICTYPE step, BattleData& battle) {
    // The steps must follow one another in LOGICTYPE in the order of the slots: PLAYER_SPECIAL_1
    // gives slot 0, the value two above it slot 2. An enumerator put in between would shift the
    // slots after it.
    int32_t place = int32_t(step) - int32_t(LOGICTYPE::PLAYER_SPECIAL_1);
    auto servant = standingAt(battle, false, place);
    if (!servant || !servant->checkReadySpecail()) return Tasks::empty();
    auto task = deviceTask(*servant, place);
    task->setTarget(battle.getFieldEnemyServantIDList(true));
    return {task};
}
Tasks BattleLogicSpecial::taskTresureDvcAlways(LOGICTYPE step, BattleData& battle) {
    // This step doesn't ask checkReadySpecail(), so whoever stands in the slot gets a task. The
    // target comes from logictarget instead of being the whole enemy list.
    int32_t place = int32_t(step) - int32_t(LOGICTYPE::PLAYER_SP1_ALWAYS);
    auto servant = standingAt(battle, false, place);
    if (!servant) return Tasks::empty();
    auto task = deviceTask(*servant, place);
    logictarget->getTargetBattleServantData(task);
    return {task};
}
Tasks BattleLogicSpecial::taskEnemyTresureDvc(LOGICTYPE step, BattleData& battle) {
    int32_t place = int32_t(step) - int32_t(LOGICTYPE::ENEMY_SPECIAL_1);
    auto enemy = standingAt(battle, true, place);
    if (!enemy || !enemy->checkReadySpecail()) return Tasks::empty();
    auto task = deviceTask(*enemy, place);
    task->setTarget(battle.getFieldPlayerServantIDList());
    return {task};
}
Tasks BattleLogicSpecial::taskEnemyTresureDvcAlways(LOGICTYPE step, BattleData& battle) {
    int32_t place = int32_t(step) - int32_t(LOGICTYPE::ENEMY_SP1_ALWAYS);
    auto enemy = standingAt(battle, true, place);
    // Readiness isn't asked here either, but there must be a device: an id of 0 or less makes no
    // task.
    if (!enemy || enemy->getTreasureDvcId(true) <= 0) return Tasks::empty();
    auto task = deviceTask(*enemy, place);
    task->setTarget(battle.getFieldPlayerServantIDList());
    return {task};
}

// ---- the action
Ref<BattleActionData> BattleLogicSpecial::createSpecialData(In<BattleLogicTask> task) {
    auto owner = data->getServantData(task->getActorId());
    auto& card = task->getCommand();
    auto record = make<BattleActionData>();
    record->actorId = owner->getUniqueID();
    int32_t targetId = logictarget->getTargetBase(task->getTargetlist(), false);
    record->setTargetId(targetId);
    // Leaves before usedTpWeapon() and changeNp(), so a device without a target, or one that comes
    // after the battle is decided, costs no gauge.
    if (targetId < 1 || data->isDeadLeader() || data->isEndBattle()) return nullptr;

    int32_t reason = 0;
    // An owner who can't act, or can't use the device now, steps back instead. That record is
    // queued on its own, and null tells the caller that there is no device to play; the gauge is
    // untouched.
    if (!owner->isUltimAction(reason) || !owner->checkUseTDvc(true)) {
        data->setCommandAttack(0, 0);
        logic->addBackStepActionData(owner->getUniqueID(), BattleStage::AFTER_BACK_STEP_INTERVAL);
        return nullptr;
    }
    owner->BuffData()->ResetCommandCodeBuffActiveFlg();
    int32_t deviceId = owner->getTreasureDvcId(true);
    auto level = table<TreasureDvcLvMaster>().getEntityFromId(deviceId, owner->getTreasureDvcLevel());
    // The chain bonus goes in before npPer is read, and npPer picks the values below. Reading it
    // earlier would leave the bonus out of the charge.
    owner->usedTpWeapon(card->getChainBonus());
    logic->updateResultServant();
    record->npPer = owner->getNpPer();

    // The values are fetched twice, for the charge reached and for 100, to find out what the
    // overcharge changes. With npPer at 200, each function's values for 200 are held against those
    // for 100.
    auto vals = level->getDataValsList(record->npPer), uncharged = level->getDataValsList(100);
    // A copy, because the side effects below overwrite entries and the row belongs to the master
    // table.
    auto funcIds = orEmpty(level->funcId).copy();
    auto& functions = logicfunction->getFuncMaster();
    for (size_t i = 0; i < std::min({vals.size(), uncharged.size(), funcIds.size()}); ++i) {
        auto function = logicfunction->getFunctionEntity(funcIds[i]);
        if (!function) continue;
        vals[i]->SetTempType(functions, FuncList::TYPE(function->funcType));
        uncharged[i]->SetTempType(functions, FuncList::TYPE(function->funcType));
        if (vals[i]->CheckOverCharge(*uncharged[i])) vals[i]->SetOverCharge(true);
        vals[i]->SetDependOverChargeFlag(uncharged[i]->DependDataValsList());
    }
    for (auto& buff : owner->getNPSideEffect(owner->getIndividualities(card))) { // one function gives way to another
        // The buff's param is the index of the function to replace: 1 swaps the second one. A
        // negative param turns into a huge size_t and fails the range check. Only the first
        // function of the replacing skill is used, and its values go in at the same index, so that
        // both lists stay in step.
        size_t place = size_t(buff->param);
        if (!buff->isTargetSkill() || place >= funcIds.size() || place >= vals.size()) continue;
        auto skill = table<SkillLvMaster>().getEntityFromId(buff->targetSkill[0], buff->targetSkill[1]);
        if (!skill || skill->funcId.isEmpty()) continue;
        funcIds[place] = skill->funcId[0];
        vals[place] = skill->getDataValsList()[0];
    }
    record->treasureDvcId = deviceId;
    data->perf->UpdateRemainingCardBuff(card->ActionIndex());

    BattleLogicFunction::Options options;
    options.isTreasureDvc = options.isReduceReset = options.isBuffUpdate = options.isCreateSideEffect = true;
    record = logicfunction->procList(record, funcIds, vals, options);
    owner->checkRegainNPUsedUltim();
    owner->BuffData()->usedProgressing();
    // Read after procList(), so a change that the device's own functions made to the gauge is kept
    // as well. Swapping this with the next line would save 0.
    owner->tmpNp = owner->np; // comes back when the device has played
    owner->changeNp(0, false);

    // The variable now holds what procList() returned, so the target, type and card are written to
    // that record.
    record->setTargetId(targetId);
    record->setTypeTA();
    record->setCommand(card);
    record->motionId = owner->getTreasureDvcMotionId();
    logic->updateConditionsBuffAll();
    record->prevattackme = false;
    data->setCommandAttack(0, 0);
    return record;
}
}
