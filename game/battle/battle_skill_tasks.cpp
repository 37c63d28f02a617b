// Skills of everybody, and command spells: as tasks, as the actions that carry their functions, and passive ones, which
// act without being seen.
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/kinds/individuality.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/quest/quest_behavior.h"
#include <charconv>

namespace game {
using Actor = BattleLogicTask::ACTORTYPE;
using SkillType = BattleSkillInfoData::TYPE;

// Null when there is no row for this id at this level. With ranks, the id is that of the current
// rank.
static Ref<SkillLvEntity> levelOf(const BattleSkillInfoData& skill) {
    return table<SkillLvMaster>().getEntityFromId(skill.skillId(), skill.skilllv);
}
// The switches shared by skills, passive skills and command spells; callers add their own to the
// copy.
static BattleLogicFunction::Options plainRun() {
    BattleLogicFunction::Options options;
    options.isReduceReset = options.isBuffUpdate = options.isCreateSideEffect = true;
    return options;
}

// ---- skills
Tasks BattleLogicSkill::taskSkill(In<BattleSkillInfoData> skill, const Ids& ptTargets, const Ids& enemyTargets,
                                  bool checkAlive) {
    // -1 stands for the master, who is no combatant, so isEnemyID isn't asked about it.
    int32_t owner = skill->svtUniqueId;
    bool isMaster = owner == -1, isEnemy = !isMaster && data->isEnemyID(owner);
    Ids targets = enemyTargets;
    // Without given targets, an enemy draws a player's servant at random. For the player's side it
    // is the selected enemy, and a skill aimed at enemies lets logictarget settle which one that
    // is.
    if (!targets) {
        int32_t target = data->globaltargetId;
        if (isEnemy)
            target = logictarget->getTargetAiAct(AiAct::TARGET::RANDOM, owner, Ids::empty(),
                                                 data->getFieldPlayerServantIDList(), true, false);
        else if (skill->IsTargetTypeEnemy())
            target = logictarget->getGlobalTargetId(owner, isMaster);
        targets = {target};
    }
    auto task = make<BattleLogicTask>();
    task->setActionSkill(skill, targets, ptTargets, checkAlive);
    task->setActor(isMaster ? Actor::PLAYER_MASTER : isEnemy ? Actor::ENEMY_SERVANT : Actor::PLAYER_SERVANT, owner);
    return {task};
}
// Expects two elements, the id and then the level. The type stays NONE, so such a skill doesn't
// count as a servant's in checkConditions.
Ref<BattleSkillInfoData> BattleLogicSkill::skillOf(int32_t owner, const Ids& idAndLevel) {
    auto skill = make<BattleSkillInfoData>();
    skill->svtUniqueId = owner;
    skill->skillId(idAndLevel[0]);
    skill->skilllv = idAndLevel[1];
    return skill;
}
Tasks BattleLogicSkill::taskBuffSkill(const BattleServantData& owner, const Ids& idAndLevel, bool isOpponentOnly,
                                      bool checkAlive) {
    int32_t id = owner.uniqueId;
    int32_t revenge = isOpponentOnly ? owner.getRevengeTargetUniqueIdFromOpponent() : owner.getRevengeTargetUniqueId();
    // Whoever damaged the owner last is the target. Unique ids start at 0 or above, so -1 means
    // that nobody was found and a random enemy is taken.
    auto targets = revenge >= 0 ? Ids{revenge} : Target::getTargetIds(*data, id, -1, id, Target::TYPE::ENEMY_RANDOM);
    return taskSkill(skillOf(id, idAndLevel), {id}, targets, checkAlive);
}
// Runs the skill's functions at once and returns the record that will show them. Null means there
// is nothing to show: a row is missing, the actor is dead, or no target could be selected.
Ref<BattleActionData> BattleLogicSkill::createSkillData(In<BattleLogicTask> task) {
    auto record = make<BattleActionData>();
    record->taskActorType = int32_t(task->actortype);
    auto skill = task->skillInfo;
    auto row = table<SkillMaster>().getEntityFromId(skill->skillId());
    auto level = levelOf(*skill);
    if (!row || !level) return nullptr; // a buff may name a skill that is not there
    bool isBoost = skill->type == SkillType::BOOST;
    record->type = isBoost ? BattleActionData::TYPE_BOOSTSKILL : BattleActionData::TYPE_SKILL;
    if (isBoost) {
        // An item that acts at the start of battle still runs its functions below; only its record
        // is marked as having no operation.
        record->imageId = skill->itemImageId;
        auto item = skill.as<BattleBoostItemInfoData>();
        if (item && item->effectTiming == BattleBoostItemInfoData::EFFECT_TIMING::BATTLE_START)
            record->NoOperation(true);
    }
    auto actor = data->getServantData(task->getActorId());
    // Asked now and not when the task was made, as the actor may have died while the task waited.
    if (task->checkAlive && actor && !actor->isAlive()) return nullptr;

    record->isForcedSpeedOne = task->isForcedSpeedOne ||
                               (row->isForcedSkillSpeedOne() && data->checkEnablePlaySpeedOneFromSkillIdList(row->id));
    record->actorId = task->getActorId();
    record->motionId = row->GetMotionId(actor ? actor->getSvtId() : 0);
    // A task may have no targets at all; -1 then stands for none.
    record->setTargetId(task->getTargetlist().isEmpty() ? -1 : task->getTarget());
    record->setPTTargetId(task->ptTarget);
    record->skillMessage = row->getName();
    record->skillInfo = skill;
    if (task->IsGimmick())
        record->SetGimmickData(task->GetGimmickIndexArray(), data->GetGimmickStartVoiceArray(),
                               data->GetGimmickResultVoiceArray(), data->GetGimmickAnimTypeArray());
    record->motionMessage = task->motionMessage;
    // The field and the master have no servant on the stage to act, so their records are marked as
    // the field's.
    if (isOneOf(task->actortype, {Actor::FIELD, Actor::PLAYER_MASTER})) record->setStateField();
    record->setEffect(row->getEffectList());

    // The results are updated before the functions run, so that these start from the present
    // state. Conditions are tested again afterwards, because the functions may have changed what
    // they depend on.
    logic->updateResultServant();
    auto options = plainRun();
    // A boost runs as passive although its record is shown.
    options.passive = isBoost;
    auto vals = level->getDataValsList();
    if (isBoost)
        for (auto& one : vals) one->flgBoost = true;
    else if (skill->changeTDCommandType >= 0)
        record->commandType = skill->changeTDCommandType;
    // procList may hand back another record, so the work goes on with the returned one.
    record = logicfunction->procList(record, level->funcId, vals, options);
    // For a skill with ranks this can spend the rank buff. It comes after row and level were read
    // and the functions run, so all of them belong to the same rank.
    skill->UseSkill();
    logic->updateConditionsBuffAll();
    record->prevattackme = false;
    data->setCommandAttack(0, 0);
    data->actionLogManager->addLogUseSkill(task);

    if (record->isSkillCutIn()) { // the cut-in tells it
        // Moved, not copied, so that the text isn't shown twice. A motion message takes
        // precedence: with name "A" and motion message "B" the cut-in says "B" and both fields end
        // up empty.
        record->skillCutInMessage = std::exchange(record->skillMessage, "");
        if (!record->motionMessage.empty()) record->skillCutInMessage = std::exchange(record->motionMessage, "");
    }
    // The functions have already run at this point; a failed selection only keeps the record from
    // being shown.
    return record->isSuccessTargetSelection ? record : nullptr;
}
// Rows marked active are left out, as those are for use and not for acting by themselves. isShift
// is passed through to the functions.
void BattleLogicSkill::actPassiveSkill(In<BattleSkillInfoData> skill, bool isShift) {
    auto owner = data->getServantData(skill->svtUniqueId);
    auto row = table<SkillMaster>().getEntityFromId(skill->skillId());
    auto level = levelOf(*skill);
    if (!owner || !row || !level || row->isActive()) return;
    // Equipment acts only if its wearer has the traits that the row asks for; the other types
    // aren't tested.
    if (skill->type == SkillType::SERVANT_EQUIP &&
        !Individuality::CheckIndividualities(owner->getIndividualities(), row->getActIndividuality()))
        return;
    auto record = make<BattleActionData>(); // carries the functions and is never shown
    record->actorId = owner->getUniqueID();
    record->motionId = row->GetMotionId(owner->getSvtId());
    record->userCommandCodeId = skill->userCommandCodeId;
    logic->updateResultServant();
    auto options = plainRun();
    options.passive = true;
    options.isShift = isShift;
    options.skillId = level->skillId;
    logicfunction->procList(record, level->funcId, level->getDataValsList(), options);
    // Normally showBuff takes each buff off this list when it is shown. This record never gets
    // there, so the list is emptied here.
    owner->BuffData()->unfixedBuffList = Ids::empty();
    logic->updateConditionsBuffAll();
}

// ---- command spells
Tasks BattleLogicSkill::taskCommandSpell(int32_t skillId, int32_t, const Ids& ptTargets) {
    // The owner and actor are -1, the master. The enemy target is the one selected when the task
    // is made, not when it runs.
    auto task = make<BattleLogicTask>();
    task->setCommandSpell(skillId, {data->globaltargetId}, ptTargets);
    task->setActor(Actor::PLAYER_MASTER, -1);
    return {task};
}
// The spell must have a row in CommandSpellMaster, since its motion and functions are read from it
// directly. Otherwise the same steps as for a skill: results, functions, conditions, log.
Ref<BattleActionData> BattleLogicSkill::createCommandSpell(In<BattleLogicTask> task) {
    auto spell = table<CommandSpellMaster>().getEntityFromId(task->skillInfo->skillId());
    auto record = make<BattleActionData>();
    record->setStateField();
    record->actorId = -1;
    record->motionId = spell->motion;
    record->type = BattleActionData::TYPE_COMMAND_SPELL;
    record->setPTTargetId(task->ptTarget);
    record->skillInfo = task->skillInfo;
    logic->updateResultServant();
    record = logicfunction->procList(record, spell->funcId, spell->getDataValsList(), plainRun());
    logic->updateConditionsBuffAll();
    data->actionLogManager->addLogUseCommandSpell(task);
    return record;
}

// ---- whether the player may use a skill
static std::optional<int32_t> wholeNumber(const Value* value) {
    if (!value || value->isArray() || value->isDictionary()) return {};
    int32_t number = 0;
    auto text = value->text();
    auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number that fits: "12" gives 12, while "12a", "1.5" and an empty
    // text give nothing.
    if (failure != std::errc() || end != text.data() + text.size()) return {};
    return number;
}
// False at the first condition that isn't met, with its message in text. Skills without
// conditions, and those that don't belong to a servant, may be used; text is then empty.
bool BattleLogicSkill::checkConditions(In<BattleSkillInfoData> skill, std::string& text) {
    text.clear();
    auto level = levelOf(*skill);
    if (!level || !level->getCondition().isDictionary() || !skill->isServantSkill()) return true;
    auto owner = data->getServantData(skill->svtUniqueId);
    double percent = owner->getNPVal(), stars = data->getTotalCriticalPoint(), hp = owner->getNowHp();
    // In thousandths of the maximum: 2500 of 10000 HP is 250. The 1000.0 makes it a floating-point
    // division, so that 2505 gives 250.5 and isn't cut to 250.
    double share = hp * 1000.0 / owner->getMaxHp();
    struct Condition {
        const char* name;
        double value;
        bool isLeast;
        const char* message;
    };
    for (auto& [name, value, isLeast, message] :
         {Condition{"NP_HIGHER", percent, true, "BATTLE_SKILLERROR_NP_HIGHER"},
          Condition{"NP_LOWER", percent, false, "BATTLE_SKILLERROR_NP_LOWER"},
          Condition{"STAR_HIGHER", stars, true, "BATTLE_SKILLERROR_STAR_HIGHER"},
          Condition{"STAR_LOWER", stars, false, "BATTLE_SKILLERROR_STAR_LOWER"},
          Condition{"HP_VAL_HIGHER", hp, true, "BATTLE_SKILLERROR_HP_HIGHER"},
          Condition{"HP_VAL_LOWER", hp, false, "BATTLE_SKILLERROR_HP_LOWER"},
          Condition{"HP_PER_HIGHER", share, true, "BATTLE_SKILLERROR_HP_HIGHER"},
          Condition{"HP_PER_LOWER", share, false, "BATTLE_SKILLERROR_HP_LOWER"}}) {
        auto limit = wholeNumber(level->getCondition().find(name));
        // Both bounds include the limit: with NP_HIGHER 100, 100 passes and 99 fails. A condition
        // that is absent or no whole number is skipped.
        if (!limit || (isLeast ? value >= *limit : value <= *limit)) continue;
        text = game::text(message);
        return false;
    }
    return true;
}

// ---- skills of the field
static Ref<BattleLogicTask> fieldSkill(const BattleData& battle, int32_t skillId, int32_t level) {
    // The field owns no combatant, so the skill has the owner -1 and the type TEMP. It is given
    // the servants of both sides, and the functions pick from these by their target type.
    auto skill = make<BattleSkillInfoData>();
    skill->type = SkillType::TEMP;
    skill->svtUniqueId = -1;
    skill->skillId(skillId);
    skill->skilllv = level;
    auto task = make<BattleLogicTask>();
    task->setActionSkill(skill, battle.getFieldEnemyServantIDList(false), battle.getFieldPlayerServantIDList(), false);
    task->setActor(Actor::FIELD, -1);
    return task;
}
Tasks BattleLogicSkill::getQuestBehaviorSkillTask() {
    Tasks tasks;
    auto& behaviors = table<QuestBehaviorMaster>();
    // One task for each row, in the order in which the table gives them.
    for (auto& row : behaviors.getBattleSkill(data->getQuestId(), data->getPhase()))
        tasks.add(fieldSkill(*data, row->getskillId(), row->getskillLv()));
    return tasks;
}
Tasks BattleLogicSkill::getGimmickTask() {
    auto skills = data->GetGimmickSkillIdArray(), rates = data->GetGimmickSkillRateArray();
    // All three lists are needed, even the icons, which aren't used for the draw.
    if (skills.isEmpty() || rates.isEmpty() || data->GetReelIconArray().isEmpty()) return {};
    int32_t drawn = GetHitGimmickSkillId(rates);
    if (drawn < 0) return {};
    // The drawn place is used for the skills as well, so rates must run parallel to them and not
    // be longer. The level is fixed at 1.
    auto task = fieldSkill(*data, skills[size_t(drawn)], 1);
    task->SetGimmickIndexArray({drawn});
    return {task};
}
// Returns a place in rates, not a skill id, or -1 without rates. With {30, 70}, place 1 carries
// the weight 70 against 30 for place 0.
int32_t BattleLogicSkill::GetHitGimmickSkillId(const Ids& rates) {
    if (rates.isEmpty()) return -1;
    WeightRate<int32_t> places;
    for (size_t i = 0; i < rates.size(); ++i) places.setWeight(rates[i], int32_t(i));
    return BattleRandom::draw(places);
}
}
