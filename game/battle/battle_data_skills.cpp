// Skills of the player's outfit, boost items, an event's points for them, and what the current action did.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_drop_item.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_boost_item.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_equip_skill_release.h"
#include "game/masterdata/tables/event/event_point_upper.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/userdata/user_equip.h"

namespace game {
using SkillType = BattleSkillInfoData::TYPE;

// Sets up the skills that act for the player as a whole and keeps count of their use.
// loadMasterSkill settles ids and levels from the equipment, the phase and the event, and
// addMasterSkillInfo turns them into entries of masterSkillInfo. useMasterSkill starts the charge
// and turnProgressing runs it down. In an event with activity points, usedEventMasterSkillDict
// connects them: loading enters the skills at zero, and a first use moves the gauge. The checks at
// the end look into the lists filled by the current action.
int64_t BattleData::getMasterUserEquipId() const { return battle_info->userEquipId; }
// Gives 0 when the player has no row for the equipment.
int32_t BattleData::getMasterEquipId() const {
    auto equip = table<UserEquipMaster>().getEntityFromId(getMasterUserEquipId());
    return equip ? equip->equipId : 0;
}

// Works in three layers: the equipment's own skills, single replacements from the phase, then a
// full replacement by the event. The later layer wins.
void BattleData::loadMasterSkill() {
    auto equip = table<UserEquipMaster>().getEntityFromId(getMasterUserEquipId());
    // Without an equipment row nothing is added, not even the skills of an event.
    if (!equip) return;
    auto ids = equip->getSkillIdList().copy();
    Ids levels = Ids::empty();
    // ids and levels run in parallel from here on, and each replacement below keeps them equally
    // long.
    for (size_t i = 0; i < ids.size(); ++i) levels.add(equip->getSkillLv(int32_t(i)));
    masterSkillIconId = 0;
    isShowMasterSkillCutIn = true;
    if (auto overwrite = questphase_ent->GetOverwriteEquipSkills()) {
        if (auto icon = overwrite->find("iconId")) {
            masterSkillIconId = int32_t(icon->asInt());
            isShowMasterSkillCutIn = false;
        }
        auto skills = overwrite->find("skills");
        // The shorter list sets the limit, so the phase can exchange skills but not add any.
        for (size_t i = 0; skills && i < std::min(ids.size(), skills->items().size()); ++i) {
            auto& skill = skills->items()[i];
            auto id = skill.find("id"), lv = skill.find("lv");
            // An entry without a usable id leaves that place to the equipment's skill.
            if (!id || id->asInt() <= 0) continue;
            ids[i] = int32_t(id->asInt());
            // With no level given, or a negative one, the new skill takes the level of the one it
            // replaces.
            if (lv && lv->asInt() >= 0) levels[i] = int32_t(lv->asInt());
        }
    }
    Ids eventIds, eventLevels;
    int32_t eventIcon = 0;
    // Replaces both lists as a whole and undoes the icon and cut-in choices made for the phase.
    if (tryOverwriteEventEquipSkill(eventIds, eventLevels, eventIcon)) {
        ids = eventIds;
        levels = eventLevels;
        isShowMasterSkillCutIn = true;
        masterSkillIconId = eventIcon;
    }
    if (isEventActivityPoint()) {
        // Recording counts just the ids entered here. loadQuest puts saved counts in afterwards,
        // because this clears them.
        usedEventMasterSkillDict.clear();
        for (int32_t id : ids) usedEventMasterSkillDict.set(id, 0);
    }
    for (size_t i = 0; i < ids.size(); ++i)
        addMasterSkillInfo(int32_t(SkillType::MASTER_EQUIP), int32_t(i), ids[i], levels[i]);
}
// Gives true when the event supplies the skills. The outputs are cleared first, so after false
// they are empty and the icon is 0.
bool BattleData::tryOverwriteEventEquipSkill(Ids& skillIds, Ids& skillLvs, int32_t& masterIconId) const {
    skillIds = skillLvs = {};
    masterIconId = 0;
    int32_t event = battle_ent->eventId;
    if (event == 0 || !table<EventDetailMaster>().HasFlag(event, EventDetailEntity::Flag::EVENT_ONLY_EQUIP))
        return false;
    Ref<EventEquipSkillReleaseEntity> release;
    if (!table<EventEquipSkillReleaseMaster>().tryGetOpenEventEquipSkillReleaseEntity(event, release)) return false;
    // Unless the release forces its equipment, the player must have chosen it for this battle.
    if (!release->isForceOverwrite() && !battle_info->useEventEquip) return false;
    for (int32_t i = 0; i < 3; ++i) {
        int32_t id = 0, lv = 0;
        // The result is not looked at, so the lists have three places either way.
        release->tryGetSkill(i, id, lv);
        skillIds.add(id);
        skillLvs.add(lv);
    }
    masterIconId = release->overwriteIconId;
    return true;
}
// Marks the skill as usable if its row exists, and then readies it with no turns to wait. The id
// must be set before the call. Without a row the other fields stay as the caller set them.
static void bindRow(BattleSkillInfoData& skill) {
    auto row = table<SkillMaster>().getEntityFromId(skill.skillId());
    skill.isUseSkill = bool(row);
    if (!row) return;
    skill.isPassive = row->isPassive();
    skill.chargeTurn = skill.sealedTurn = 0;
}
void BattleData::addMasterSkillInfo(int32_t type, int32_t index, int32_t skillId, int32_t skillLv) {
    auto skill = make<BattleSkillInfoData>();
    skill->type = SkillType(type);
    skill->index = index;
    // -1 says that no servant owns the skill.
    skill->svtUniqueId = -1;
    skill->skillId(skillId);
    skill->skilllv = skillLv;
    bindRow(*skill);
    masterSkillInfo.add(skill);
}
Ref<BattleSkillInfoData> BattleData::getMasterSkillInfo(int32_t index) const {
    for (auto& skill : masterSkillInfo) {
        if (skill->type == SkillType::MASTER_EQUIP && skill->index == index) return skill;
    }
    return nullptr;
}
void BattleData::useMasterSkill(In<BattleSkillInfoData> skill) {
    auto level = table<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
    // The gauge moves on the first use alone. A repeat, or a skill that was not entered, starts
    // the charge and nothing more.
    if (recordEventMasterSkillUsing(skill->skillId()))
        updateEventActivityGauge(getEventActivityPoint(skill->skillId()));
    skill->chargeTurn = level->chargeTurn;
}
void BattleData::turnProgressing() {
    int32_t shortened = endMasterSkillTurnBuffValue;
    for (auto& combatant : getFieldPlayerServantList()) {
        // The strongest reduction counts, not the sum: a carried value of 1 with buffs of 2 and 1
        // gives 2, and the skills advance 3 turns together with the turn just ended.
        for (auto& buff : combatant->getBuffList(BuffList::ACTION::SHORTEN_USER_EQUIP_SKILL))
            shortened = std::max(shortened, buff->param);
    }
    // Used up by this turn, so the next one starts from the buffs alone.
    endMasterSkillTurnBuffValue = 0;
    for (auto& skill : masterSkillInfo) skill->TurnProgress(shortened + 1, 0);
    RenewTurnDamageRecord();
}

// ---- boost items
void BattleData::loadBoostSkill() {
    auto items = battle_info->getBattleBoostItemList(flg_resumebattle);
    for (size_t i = 0; items && i < items.size(); ++i) {
        auto skill = make<BattleBoostItemInfoData>();
        skill->type = SkillType::BOOST;
        // Holds if the skill has no row; otherwise bindRow replaces it with what the row says.
        skill->isPassive = true;
        skill->svtUniqueId = -1;
        skill->index = int32_t(i);
        skill->skillId(items[i]->skillId);
        skill->skilllv = 1;
        skill->itemImageId = battle_info->getBoostItemImageId(int32_t(i), flg_resumebattle);
        using Timing = BattleBoostItemInfoData::EFFECT_TIMING;
        if (items[i]->checkEffectTiming(int32_t(Timing::BATTLE_START))) skill->effectTiming = Timing::BATTLE_START;
        skill->boostItemEntity = items[i]->item;
        bindRow(*skill);
        if (skill->isUseSkill && IsFriendChocolateQuest()) continue; // it acts on the result only
        boostSkillInfo.add(skill);
    }
}
bool BattleData::IsFriendChocolateQuest() const {
    return table<EventDetailMaster>().HasFlag(battle_ent->eventId, EventDetailEntity::Flag::FRIEND_POINT_BOOST_ITEM);
}
// Searches by index instead of taking the position, because the loader may leave items out and the
// two then differ.
Ref<BattleBoostItemInfoData> BattleData::getBoostSkillInfo(int32_t index) const {
    for (auto& skill : boostSkillInfo) {
        if (skill->type == SkillType::BOOST && skill->index == index) return skill;
    }
    return nullptr;
}

// ---- points that an event gives for the first use of each skill
bool BattleData::isEventActivityPoint() const {
    return table<EventDetailMaster>().HasFlag(battle_ent->eventId, EventDetailEntity::Flag::EVENT_ACTIVITY_POINT);
}
// True for the first use: the count goes from 0 to 1. The second use makes it 2 and gives false,
// as does an id not in the dictionary.
bool BattleData::recordEventMasterSkillUsing(int32_t skillId) {
    auto count = usedEventMasterSkillDict.find(skillId);
    return count && ++*count == 1;
}
int32_t BattleData::getEventActivityPoint(int32_t masterSkillId) {
    // The table is read on the first call and kept for later ones. The mark is set before reading,
    // so an event without rows is not read again either.
    if (!std::exchange(hasActivityPoints_, true)) {
        constexpr int32_t UseEquipSkill = 2;
        for (auto& row : table<EventPointActivityMaster>().getEntityList(battle_ent->eventId)) {
            if (row->objectType == UseEquipSkill) eventPointActivityDict_.add(row->objectId, row->point);
        }
    }
    auto point = eventPointActivityDict_.find(masterSkillId);
    // A skill without a row is worth 0 points.
    return point ? *point : 0;
}
int32_t BattleData::getUsedEventMasterSkillEventActivityPoint() {
    int32_t sum = 0;
    for (auto& [skillId, count] : usedEventMasterSkillDict) {
        // A skill counts once however often it was used. With counts 2, 0 and 1 and points 10, 20
        // and 5 the sum is 15.
        if (count != 0) sum += getEventActivityPoint(skillId);
    }
    return sum;
}
void BattleData::updateEventActivityGauge(int32_t point) { perf->playEventPoint(point); }

// ---- the current action
bool BattleData::CheckPerformedFuncType(FuncList::TYPE type) const {
    return std::ranges::any_of(performedValsList, [&](auto& vals) { return vals->funcType == type; });
}
bool BattleData::CheckFreshBuffDataList(const Ids& buffTypes) const {
    auto& buffs = table<BuffMaster>();
    return std::ranges::any_of(freshBuffDataList, [&](int32_t id) {
        auto row = buffs.getEntityFromId(id);
        // An id without a row matches nothing.
        return row && std::ranges::find(buffTypes, row->type) != buffTypes.end();
    });
}
void BattleData::setLastActionActor(In<BattleActionData> action) { lastactorId = action->actorId; }
void BattleData::addDropItems(In<DropInfo> item) {
    auto drop = make<BattleDropItem>();
    drop->setData(item);
    droplist.add(drop);
}
}
