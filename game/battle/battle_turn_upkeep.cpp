// Between the attacks: buffs count down and fire their skills, combatants go through the end of their turn, enemies
// take their next form, and the player's aim moves on from a fallen part.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/skill_lv.h"

namespace game {
using Actor = BattleLogicTask::ACTORTYPE;
using Place = BattleData::MULTI_TARGET_POS;
using Buffs = BattleBuffData::Buffs;

// ---- steps
Tasks BattleLogicNomal::taskBuffAdd(LOGICTYPE step, BattleData&) {
    // Any step but the two buff steps yields no task, and the one made here is dropped.
    auto task = make<BattleLogicTask>();
    if (step == LOGICTYPE::BUFF_ADDPARAM_PLAYER)
        task->setBuffAddPlayer();
    else if (step == LOGICTYPE::BUFF_ADDPARAM_ENEMY)
        task->setBuffAddEnemy();
    else
        return Tasks::empty();
    return {task};
}
Tasks BattleLogicNomal::checkReflectionTask(LOGICTYPE step, BattleData& battle) {
    auto tasks = Tasks::empty();
    bool isEnemy = step == LOGICTYPE::REFLECTION_ENEMY;
    for (auto& combatant : isEnemy ? battle.getFieldEnemyServantList(true) : battle.getFieldPlayerServantList()) {
        // Only those who are alive and in the normal state react. The rest are passed over
        // entirely, so usedProgressing() isn't called for them either.
        if (combatant->status != BattleServantData::STATUS::NOMAL || !combatant->isAlive()) continue;
        for (auto& buff : combatant->getReflectionEffect()) {
            auto task = make<BattleLogicTask>();
            task->setReservationSkill(BattleLogicSkill::skillOf(combatant->uniqueId, buff->vals), false);
            task->setActor(isEnemy ? Actor::ENEMY_SERVANT : Actor::PLAYER_SERVANT, combatant->uniqueId);
            tasks.add(task);
        }
        // Comes after the loop, when every reflection buff of this combatant has its task, and
        // also runs for one who had none.
        combatant->BuffData()->usedProgressing();
    }
    return tasks;
}

// ---- a turn starts
Ref<BattleActionData> BattleLogicNomal::createStartTurn(In<BattleLogicTask>) {
    // countDown() in endTurn() passes over anyone without this flag. It is given to those on the
    // field as the turn starts, so one who joins later doesn't get it from here.
    for (auto& combatant : data->getFieldServantList()) combatant->isBuffProgressFlg = true;
    data->systemflg_skipDeadtemp = false;
    return nullptr;
}
Ref<BattleActionData> BattleLogicNomal::createStartEnemyTurn(In<BattleLogicTask> task) {
    createStartTurn(task);
    // DeadChangePos() clears the fallen part's id, so the change of focus is made once. The camera
    // is reset only if there is a record to play.
    auto record = CheckDeadEnemy() ? DeadChangePos() : nullptr;
    if (record) data->perf->sendCameraEvent("RESET_CAMERA_BAT");
    return record;
}

// ---- a turn ends
Ref<BattleActionData> BattleLogicNomal::createEndTurnPlayer(In<BattleLogicTask>) {
    // Moves the aim but leaves justDeadTargetId as it is, because createStartEnemyTurn() still
    // needs it to make the focus record.
    SetNextTargetId();
    return endTurn(true);
}
Ref<BattleActionData> BattleLogicNomal::createEndTurnEnemy(In<BattleLogicTask>) { return endTurn(false); }
Ref<BattleActionData> BattleLogicNomal::endTurn(bool isPlayersTurn) {
    auto record = make<BattleActionData>();
    record->setStateField();
    record->motionname = isPlayersTurn ? "MOTION_PLAYER_TURN_END" : "MOTION_ENEMY_TURN_END";
    logic->resetReducedHpAll();
    logic->updateResultServant();

    auto traits = data->getQuestIndividualities();
    // Skills are collected first and queued after both sides have been gone through. Those of the
    // turn's end come before those of buffs that ran out, whoever owns them.
    std::vector<std::pair<int32_t, Buffs>> acting, ended; // in the order in which they came
    bool isShown = false;
    auto goOn = [&](BattleServantData& combatant) {
        bool opponentsAlive = isPlayersTurn ? data->checkAliveEnemys() : data->checkAlivePlayers();
        if (combatant.turnProgressing(traits, *logic, opponentsAlive, *record)) isShown = true;
        // Asked after turnProgressing(), which may have changed the answer: one who doesn't
        // outlive its own turn end fires nothing.
        if (combatant.isLogicResultAlive()) {
            auto buffs = combatant.getTTurnEndBufflist();
            if (!buffs.isEmpty()) acting.emplace_back(combatant.uniqueId, buffs);
        }
        combatant.BuffData()->usedProgressing();
    };
    auto countDown = [&](BattleServantData& combatant) {
        // Buffs of both sides count down at the end of either turn, while goOn() runs only for the
        // side whose turn it was.
        if (!combatant.isBuffProgressFlg) return Buffs::empty();
        auto over = combatant.turnBuffProgressing(*logic, *record);
        if (combatant.isAlive() && combatant.isLogicResultAlive() && !over.isEmpty())
            ended.emplace_back(combatant.uniqueId, over);
        // Returned even when the owner has fallen and nothing is queued for it, since the player's
        // loop still looks through the list.
        return over;
    };
    for (auto& servant : data->getFieldPlayerServantList()) {
        if (isPlayersTurn && servant->isAlive()) goOn(*servant);
        for (auto& buff : orEmpty(countDown(*servant))) {
            int32_t& shortened = data->endMasterSkillTurnBuffValue;
            // The largest value counts, not the sum: buffs of 1 and 2 that run out together leave
            // 2.
            if (buff->type() == BuffList::TYPE::SHORTEN_USER_EQUIP_SKILL) shortened = std::max(shortened, buff->param);
        }
    }
    if (!data->isDeadLeader() || !data->isEndBattle()) {
        for (auto& enemy : data->getFieldEnemyServantList()) {
            if (!isPlayersTurn && enemy->isAlive()) goOn(*enemy);
            countDown(*enemy);
        }
    }

    for (auto& [id, buffs] : acting)
        for (auto& buff : buffs) fireAtTurnEnd(id, buff);
    for (auto& [id, buffs] : ended) {
        // Looked up again by id, because the list keeps only ids. Without an owner the traits are
        // empty, and fireAtTurnEnd() gives up on its own.
        auto owner = data->getServantData(id);
        auto own = owner ? owner->getIndividualities() : Ids();
        for (auto& buff : buffs)
            if (buff->row() && buff->row()->isEndAct(own)) fireAtTurnEnd(id, buff);
    }
    // The counting and the queued skills stand in any case; null only means that there is nothing
    // to show.
    return isShown ? record : nullptr;
}
void BattleLogicNomal::fireAtTurnEnd(int32_t ownerId, In<BattleBuffData::BuffData> buff) {
    auto owner = data->getServantData(ownerId);
    // The buff's first two values are the id and level of the skill that it fires. If the table
    // has no such row, nothing happens.
    auto level = table<SkillLvMaster>().getEntityFromId(buff->vals[0], buff->vals[1]);
    if (!owner || !level) return;
    // When checkAliveOther() finds nobody, the skill is still queued if checkPtTargetFunction()
    // accepts its functions.
    if (!data->checkAliveOther(ownerId) && !logic->checkPtTargetFunction(level->funcId)) return;
    logic->addBattleLogicTask(logicskill->taskBuffSkill(*owner, buff->vals, false, true));
}

// ---- buffs that grow
static void growBuffs(const Servants& side) {
    for (auto& combatant : side) {
        if (!combatant->isAlive()) continue;
        // Has to be read before the buffs grow, as it is what the new maximum is compared with. HP
        // is updated only if that check reports a change.
        int32_t before = combatant->getMaxHp();
        combatant->turnBuffProgressingIncrease();
        if (combatant->checkUpdateUpdownHp(before, true)) combatant->updateHp();
    }
}
Ref<BattleActionData> BattleLogicNomal::createBuffAddPlayer(In<BattleLogicTask>) {
    growBuffs(data->getFieldPlayerServantList());
    return nullptr;
}
Ref<BattleActionData> BattleLogicNomal::createBuffAddEnemy(In<BattleLogicTask>) {
    growBuffs(data->getFieldEnemyServantList());
    return nullptr;
}

// ---- the next form of a defeated enemy, one after the other
Tasks BattleLogicNomal::taskCheckShiftServants(LOGICTYPE, BattleData&) {
    return shiftServantTaskReaction(tmpShiftTask);
}
void BattleLogicNomal::setReactionFunction(ReactionList& list) {
    list[ActionType::CHECK_SHIFTSERVANT] = [this](In<BattleLogicTask> task) { return shiftServantTaskReaction(task); };
}
Tasks BattleLogicNomal::shiftServantTaskReaction(In<BattleLogicTask> task) {
    // Each round queues one change of form and then another check with the same actor. If 5 and 7
    // are ready, the first round queues a shift and a check for 5; that check passes over 5 and
    // finds 7. The chain ends when nobody but the actor is ready.
    int32_t id = getShiftableUniqueId(task->getActorId());
    if (id == 0) return Tasks::empty();
    auto tasks = Tasks::empty();
    for (auto type : {ActionType::SHIFT_SERVANT, ActionType::CHECK_SHIFTSERVANT}) {
        auto due = make<BattleLogicTask>();
        due->actiontype = type;
        due->setActor(Actor::ENEMY_SERVANT, id);
        tasks.add(due);
    }
    return tasks;
}
int32_t BattleLogicNomal::getShiftableUniqueId(int32_t uniqueId) const {
    for (auto& enemy : data->getFieldEnemyServantList(true))
        if (enemy->uniqueId != uniqueId && enemy->isShiftReady()) return enemy->uniqueId;
    // Zero stands for nobody, so the caller makes no tasks.
    return 0;
}
Ref<BattleActionData> BattleLogicNomal::createShiftServant(In<BattleLogicTask> task) {
    auto enemy = data->getServantData(task->getActorId());
    auto record = make<BattleActionData>();
    record->actorId = enemy->uniqueId;
    record->motionname = "MOTION_SHIFT";
    auto shift = make<BattleActionData::ShiftServant>();
    // The enemy is changed in place, so the order matters: the old form is noted before
    // setShiftServant() and the new one after it. The passive skills follow last and so belong to
    // the new form.
    shift->setBeforeSvtData(enemy);
    enemy->setShiftServant(*data, 1);
    shift->setCheckSvtData(enemy);
    record->setShiftServant(shift);
    logic->actEnemyPtPassiveSkill(enemy->uniqueId, true);
    return record;
}

// ---- an enemy of several parts: the aim moves on when one has fallen
bool BattleLogicNomal::CheckDeadEnemy() const { return data->isMultiTargetBattle && data->justDeadTargetId != -1; }
static Ref<BattleServantData> livingPart(const BattleData& battle, Place place) {
    auto part = battle.getPart(place);
    return part && part->isAlive() ? part : nullptr;
}
void BattleLogicNomal::SetNextTargetId() {
    auto fallen = CheckDeadEnemy() ? data->getServantData(data->justDeadTargetId) : nullptr;
    if (!fallen) return;
    // The fallen part names the place that comes after it. If that is UNDER and the part there
    // lives, the aim goes to it at once. If it doesn't, a living core is left to DeadChangePos(),
    // and only without one is a new target looked for.
    auto next = livingPart(*data, Place(fallen->getMultiTargetBattleDeadChangePos()));
    if (next)
        data->globaltargetId = next->uniqueId;
    else if (!livingPart(*data, Place::CORE)) // else it is the core, as the enemies' turn begins
        logictarget->updateGlobalTarget();
}
Ref<BattleActionData> BattleLogicNomal::DeadChangePos() {
    // Reset to -1 before any return, so each fall is handled once, even when no record comes of
    // it.
    auto fallen = data->getServantData(std::exchange(data->justDeadTargetId, -1));
    // Only the upper and lower parts cause a change of focus; when the core itself falls, the aim
    // stays as it is here.
    if (!fallen || (!fallen->isMultiTargetUp() && !fallen->isMultiTargetUnder())) return nullptr;
    auto wanted = Place(fallen->getMultiTargetBattleDeadChangePos());
    const char* name = BattleData::FOCUSCENTER;
    // The core is the fallback and is set first; a living part at the wanted place then overrides
    // both the aim and the motion. With UNDER wanted and alive, the result is FOCUSUNDER and that
    // part's id; with it fallen, FOCUSCENTER and the core's.
    if (auto core = livingPart(*data, Place::CORE)) data->globaltargetId = core->uniqueId;
    auto part = wanted == Place::CORE ? nullptr : livingPart(*data, wanted);
    if (part) {
        name = wanted == Place::UP ? BattleData::FOCUSUP : BattleData::FOCUSUNDER;
        data->globaltargetId = part->uniqueId;
    }
    auto record = make<BattleActionData>();
    record->actorId = fallen->uniqueId;
    record->setTargetId(fallen->uniqueId);
    record->setStateField();
    record->motionname = name;
    return record;
}
}
