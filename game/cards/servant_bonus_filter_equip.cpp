/*
 * Builds the rows of equipment and equipment groups that the bonus filters of the given events
 * name, each with a button whose setting is kept in the preferences. CreateList makes the rows
 * through addEquip and addGroup, and a row loads its own setting in SetItem. Taps change the row
 * alone; UpdateFilterSave has to be called for them to last. Keys are numbered by place, counted
 * apart for equipment and groups, so a setting belongs to a place and an id together.
 */
#include "game/cards/servant_bonus_filter_equip.h"
#include "engine/device/preferences.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/event/event_bonus_filter.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/event_item.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/skill_icon.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantBonusFilterEquipListViewItemDraw, servantFaceIcon, eventUpValIcon, equipNameLabel, skillTextLabel,
       buttonLabel, skillIcon, changeDisplayButton)
CALLABLE(ServantBonusFilterEquipListViewItemDraw, OnClickChangeDisplay)
FIELDS(ServantBonusFilterEquipComponent)

using engine::Preferences;

// ---- a row
void ServantBonusFilterEquipListViewItemDraw::show(const std::string& name, const std::string& skills,
                                                   const Lines& lines) {
    equipNameLabel->text(name);
    WrapControlText::textAdjust(&*skillTextLabel, skills, skillTextLabel->fontSize());
    eventUpValIcon->Set(lines);
}
void ServantBonusFilterEquipListViewItemDraw::SetItem(int32_t index, const ServantEntity& equip, int32_t skillId,
                                                      const std::string& skills, const Lines& lines) {
    servantFaceIcon->Set(equip.id, 0, -1, 0, make<IconLabelInfo>(), nullptr, CollectionStatus::Kind::GET, false, false);
    skillIcon->Set(skillId);
    show(equip.getName(), skills, lines);
    load(ServantBonusFilterEquipComponent::SAVE_KEY_BONUS_FILTER_EQUIP_ID + std::to_string(index), equip.id);
}
void ServantBonusFilterEquipListViewItemDraw::SetItem(int32_t index, const EventBonusFilterGroupInfoEntity& group,
                                                      const Lines& lines) {
    servantFaceIcon->SetEventBonus(group.iconId, group.rarity);
    skillIcon->SetSpecifyIconId(group.skillIconId);
    show(group.name, group.skillDetail, lines);
    load(ServantBonusFilterEquipComponent::SAVE_KEY_BONUS_FILTER_GROUP_ID + std::to_string(index), group.groupId);
}
void ServantBonusFilterEquipListViewItemDraw::load(const std::string& key, int32_t id) {
    saveKey = key;
    saveId = id;
    // The key names a place and the value what stood there, and both must agree. If place 0 was
    // saved with 101 and the new list puts 205 there, the button starts switched off.
    isButtonOn = Preferences::plain().getInt(key) == id;
    if (!isButtonOn) Preferences::plain().remove(key); // of what stood here in another event
    SetButton();
}
void ServantBonusFilterEquipListViewItemDraw::SetButton() {
    changeDisplayButton->get<Sprite>()->spriteName(isButtonOn ? "btn_bg_04" : "btn_bg_03");
    buttonLabel->text(text(isButtonOn ? "SERVANT_SORT_INDIVIDUAL_NOT_DISPLAY" : "SERVANT_SORT_INDIVIDUAL_DISPLAY"));
}
void ServantBonusFilterEquipListViewItemDraw::OnClickChangeDisplay() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The preferences stay as they are until UpdateFilterSave, so a menu left without it keeps the
    // stored setting.
    isButtonOn = !isButtonOn;
    SetButton();
}
void ServantBonusFilterEquipListViewItemDraw::ResetDisplayButton() {
    isButtonOn = false;
    SetButton();
}
// Off is stored as a missing key, the same form in which load leaves a place whose id differs.
void ServantBonusFilterEquipListViewItemDraw::UpdateFilterSave() const {
    if (isButtonOn)
        Preferences::plain().setInt(saveKey, saveId);
    else
        Preferences::plain().remove(saveKey);
}

// ---- all of them
int32_t ServantBonusFilterEquipComponent::GetMaxIndividualFilter() {
    constexpr int32_t Spare = 20;
    // Bounds the places that CreateList clears; it must not fall below the number of places ever
    // saved, or old keys would stay.
    return int32_t(table<ServantMaster>().GetCollectionList().size()) + Spare;
}
ServantBonusFilterEquipListViewItemDraw& ServantBonusFilterEquipComponent::addRow() {
    auto made = createObject("CommonUI/Sort/BonusEquip", &gameObject());
    // The size is read before the row is added: with an interval of 100 the first row lies at -50
    // and the second at -150.
    made->localPosition({0, -float(POS_Y_INTERVAL) * (float(equipList.size()) + 0.5f), 0});
    equipList.push_back(made->get<ServantBonusFilterEquipListViewItemDraw>());
    return *equipList.back();
}
static void addLines(std::vector<Ref<EventMargeItemUpValInfo>>& lines, const EventUpValInfo& bonus) {
    for (auto& drop : orEmpty(bonus.GetDropItemList(-1))) {
        auto& line = *lines.emplace_back(make<EventMargeItemUpValInfo>(*drop));
        line.addCount = drop->addCount;
        line.rateCount = drop->rateCount;
    }
}
bool ServantBonusFilterEquipComponent::addEquip(int32_t index, int32_t svtId, const Ref<EventUpValSetupInfo>& setup) {
    auto equip = table<ServantMaster>().getEntityFromId(svtId);
    if (!equip) return false;
    int32_t firstSkill = 0;
    std::string skills;
    std::vector<Ref<EventMargeItemUpValInfo>> lines;
    for (auto& skill : table<ServantSkillMaster>().getServantSkillList(svtId)) {
        // A skill with a condLimitCount is left out by giving it no level; the others are judged
        // at level 1.
        auto level = skill->condLimitCount ? nullptr : table<SkillLvMaster>().getEntityFromId(skill->skillId, 1);
        // A new holder for each skill: addLines takes over the whole drop list, so a shared one
        // could bring earlier lines twice.
        auto bonus = make<EventUpValInfo>(setup, svtId, 0, 0, 0);
        if (!level || !level->getEventUpVal(bonus, true, true, false, false)) continue;
        std::string title, explanation;
        skill->getAcquisitionMethodExplanation(title, explanation);
        // firstSkill is still 0 at the first title, so "A" and "B" become "A + B"; setting it
        // earlier would put a plus in front.
        skills += (firstSkill ? " + " : "") + title;
        if (!firstSkill) firstSkill = skill->skillId;
        addLines(lines, *bonus);
    }
    if (firstSkill) addRow().SetItem(index, *equip, firstSkill, skills, Row::Lines(std::move(lines)));
    // False when no skill gave a bonus: no row was made then, and CreateList uses the index again
    // for the next equipment.
    return firstSkill;
}
bool ServantBonusFilterEquipComponent::addGroup(int32_t index, int32_t groupId, const Ref<EventUpValSetupInfo>& setup) {
    auto group = table<EventBonusFilterGroupInfoMaster>().getEntityFromId(groupId);
    if (!group) return false;
    std::vector<Ref<EventMargeItemUpValInfo>> sorted;
    for (int32_t skillId : orEmpty(group->skillIds)) {
        auto level = table<SkillLvMaster>().getEntityFromId(skillId, 1);
        auto bonus = make<EventUpValInfo>(setup, 0, 0, 0, 0);
        if (!level || !level->getEventUpVal(bonus, true, true, false, false)) continue;
        addLines(sorted, *bonus);
    }
    // Puts the lines of several skills into one order; equal ones keep the order of skillIds.
    std::ranges::stable_sort(sorted, [](auto& a, auto& b) { return a->CompPersonalPriority(*b) < 0; });
    // Unlike in addEquip, a known group gets its row even without a bonus line, since its name and
    // text come from the group itself.
    addRow().SetItem(index, *group, Row::Lines(std::move(sorted)));
    return true;
}
int32_t ServantBonusFilterEquipComponent::CreateList(const List<int32_t>& eventIdList) {
    for (auto& old : equipList) destroy(&old->gameObject());
    equipList.clear();
    int32_t equips = 0, groups = 0;
    if (!eventIdList.isEmpty()) {
        auto setup = make<EventUpValSetupInfo>(eventIdList, false);
        auto rows = table<EventBonusFilterMaster>().GetFilterList(eventIdList, true);
        sortRowsDown(rows, &EventBonusFilterEntity::priority);
        // The counters go up only for rows that were made. Equipment, group, equipment gives the
        // key numbers 0, 0 and 1, and 3 is returned.
        for (auto& row : rows) {
            if (row->CheckBonusFilterType(EventBonusFilterEntity::EventBonusFilterType::FILTER_GROUP))
                groups += addGroup(groups, row->value, setup);
            else
                equips += addEquip(equips, row->value, setup);
        }
    }
    for (int32_t i = 0; i < GetMaxIndividualFilter(); ++i) { // places that nothing stands in any more
        // With 3 equipment rows and 1 group, equipment keys from 3 and group keys from 1 are
        // removed; without events both go from 0.
        if (i >= equips) Preferences::plain().remove(SAVE_KEY_BONUS_FILTER_EQUIP_ID + std::to_string(i));
        if (i >= groups) Preferences::plain().remove(SAVE_KEY_BONUS_FILTER_GROUP_ID + std::to_string(i));
    }
    return equips + groups;
}
bool ServantBonusFilterEquipComponent::IsSetIndividualFilter() const {
    return std::ranges::any_of(equipList, [](auto& row) { return row->IsSetFilter(); });
}
void ServantBonusFilterEquipComponent::ResetIndividualFilter() {
    for (auto& row : equipList) row->ResetDisplayButton();
}
void ServantBonusFilterEquipComponent::UpdateFilterSave() const {
    for (auto& row : equipList) row->UpdateFilterSave();
}
}
