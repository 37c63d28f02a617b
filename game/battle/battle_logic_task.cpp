/*
 * Fills in a task and answers questions about it. A setter for an action picks the kind and stores
 * what that kind needs; the actor and a later target are set apart from it, and fields of other
 * kinds are left as they were. So a task is best given one action only.
 */
#include "game/battle/battle_logic_task.h"
#include "game/common/kinds/target.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"

namespace game {
void BattleLogicTask::setActor(ACTORTYPE type, int32_t uniqueId) { setActor(type, Ids{uniqueId}); }
void BattleLogicTask::setActor(ACTORTYPE type, const Ids& uniqueIds) {
    actortype = type;
    actorIdlist = uniqueIds;
}
void BattleLogicTask::setActionCommand(In<BattleComboData> chain, In<BattleCommandData> card, int32_t index) {
    actiontype = ACTIONTYPE::COMMAND_BATTLE;
    command = card;
    combo = chain;
    command->setCombo(chain, index);
}
// The extra attack comes after the three cards: it takes part in the chain with index 2, like the
// third card, but acts at index 3. The card handed in is itself changed and loses its command code
// and parameter.
void BattleLogicTask::setAddAttackCommand(In<BattleComboData> chain, In<BattleCommandData> card) {
    actiontype = ACTIONTYPE::ADDATTACK;
    command = card;
    combo = chain;
    command->setCombo(chain, 2);
    command->ActionIndex(3);
    command->ClearCommandCode();
    command->commandCardParam = 0;
}
void BattleLogicTask::setActionTreasureDvc(int32_t id, int32_t lv) {
    actiontype = ACTIONTYPE::TREASURE_DEVICE;
    treasureDvcId = id;
    tresureDvcLv = lv;
}
void BattleLogicTask::setActionSkill(In<BattleSkillInfoData> skill, const Ids& targets, const Ids& party,
                                     bool isCheckAlive) {
    actiontype = ACTIONTYPE::SKILL;
    skillInfo = skill;
    targetIdlist = targets;
    ptTarget = party;
    checkAlive = isCheckAlive;
}
void BattleLogicTask::setCommandSpell(int32_t skillId, const Ids& targets, const Ids& party) {
    actiontype = ACTIONTYPE::COMMAND_SPELL;
    // A command spell has no skill info of its own, so one is made here, at level 1.
    skillInfo = make<BattleSkillInfoData>();
    skillInfo->type = BattleSkillInfoData::TYPE::MASTER_COMMAND;
    skillInfo->skillId(skillId);
    skillInfo->skilllv = 1;
    targetIdlist = targets;
    ptTarget = party;
}
void BattleLogicTask::setReservationSkill(In<BattleSkillInfoData> skill, bool isCheckUseSkill) {
    actiontype = ACTIONTYPE::RESERVATION_SKILL;
    skillInfo = skill;
    flgCheckUseSKill = isCheckUseSkill;
}
void BattleLogicTask::setPlayMoiton(std::string name) {
    actiontype = ACTIONTYPE::PLAY_MOTION;
    motionName = std::move(name);
}
void BattleLogicTask::setTargetObject(GameObject* object) { targetObject = object; }
void BattleLogicTask::setMessage(std::string message, MESSAGE_TYPE type) {
    motionMessage = std::move(message);
    messageType = type;
}
void BattleLogicTask::setComboOrder(int32_t type, bool isGrand) {
    actiontype = ACTIONTYPE::COMBO_ORDER;
    ordertype = type;
    grandchainflg = isGrand;
}
void BattleLogicTask::setEnemyMasterCutIn(int32_t cutInType) {
    actiontype = ACTIONTYPE::ENEMY_MASTER_CUTIN;
    status = cutInType;
}
bool BattleLogicTask::checkTargetId(In<BattleLogicTask> task) const {
    // Only the first targets are compared, so {4, 5} and {4} match. Both lists are tested first
    // because getTarget reads entry 0 without asking.
    return task && !targetIdlist.isEmpty() && !task->targetIdlist.isEmpty() && task->getTarget() == getTarget();
}
bool BattleLogicTask::IsTargetTypeEnemy() const {
    if (!isTreasureDvc()) return false;
    // Id and level together find the row. A missing row, or one without functions, counts as not
    // aimed at an enemy; otherwise one function with exactly this target type is enough.
    auto level = table<TreasureDvcLvMaster>().getEntityFromId(treasureDvcId, tresureDvcLv);
    if (!level || !level->funcId) return false;
    auto& functions = table<FunctionMaster>();
    return std::ranges::any_of(level->funcId, [&](int32_t id) {
        auto function = functions.getEntityFromId(id);
        return function && Target::TYPE::ENEMY == function->targetType;
    });
}
}
