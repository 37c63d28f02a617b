/*
 * Draws the support that another player lends and answers taps on it. Set() looks up the entry for
 * a class position and support type and fills face, texts, skills, cards and grade from it, with
 * an empty look where there is no entry. It keeps the player only if taps are allowed; shown()
 * later finds the entry again from the kept player, position and type, so Set() has to come before
 * any tap. Dialogs open through CommonUI and are closed by the callbacks given to them, and the
 * two function members can replace the usual answer to a tap.
 */
#include "game/ui/parts/friend_icon.h"
#include "engine/view/collider.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/status_rank.h"
#include "game/common/option_manager.h"
#include "game/common/scene_jump_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/servant_command_cards.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/skill_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/text_place.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/ui/parts/ui_icon_label.h"

namespace game {
FIELDS(FriendIconComponent, servantFaceIcon, playerNameLabel, playerLevelIconLabel, servantNameLabel, svtNpTitleLabel,
       svtNpCommandCard, loginDataLabel, skillBaseList, skillIconList, skillLevelIconLabelList, skillButtonList,
       svtCommandCardList, baseButton, baseSpr, gradeIcon)
CALLABLE(FriendIconComponent, OnClickServantStatus, OnClickSkill1, OnClickSkill2, OnClickSkill13, OnClickEquip,
         OnLongPushSkill1, OnLongPushSkill2, OnLongPushSkill3, OnLongPushEquip, OnClickSupportInfo)

using StatusKind = ServantStatusDialog::Kind;

GameObject& FriendIconComponent::build() {
    takeLook(gameObject(), "CommonUI/FriendIcon");
    return gameObject();
}
void FriendIconComponent::wake() {
    // Objects that are missing or have no UITouchPress are passed over, so a look without them
    // still works.
    auto hear = [this](GameObject* o, const char* operation) {
        if (auto press = o ? o->get<UITouchPress>() : nullptr) press->onLongPress.add(this, operation);
    };
    // The handlers are found by name, so these strings must match the names given to CALLABLE. The
    // order is that of the skill places: the first calls OpenSkillInfoDialog(0).
    static const char* const skills[] = {"OnLongPushSkill1", "OnLongPushSkill2", "OnLongPushSkill3"};
    for (size_t i = 0; i < skillBaseList.size() && i < std::size(skills); ++i) hear(&skillBaseList[i], skills[i]);
    hear(gameObject().child("equipButton"), "OnLongPushEquip");
}

// Without a player the icon keeps the look it had, and just the button is switched off.
void FriendIconComponent::Set(const Ref<OtherUserGameEntity>& player, bool isUseServantStatus, int32_t classPos,
                              SupportType displayServantType, Follower::Type ftype) {
    userGameEntity = isUseServantStatus ? player : nullptr;
    followerType = ftype;
    this->displayServantType = displayServantType;
    this->classPos = classPos;
    if (player) {
        auto entry = player->getServantLeaderInfo(classPos, displayServantType, true);
        // An entry with neither a servant nor anything worn counts as no entry at all. One with
        // userSvtId 0 whose equipTarget1 has svtId 7 stays, because its equipment can still be
        // shown.
        if (entry && entry->userSvtId == 0 && entry->equipTarget1 && entry->equipTarget1->svtId == 0) entry = nullptr;
        servantFaceIcon->Set(entry, value1, value2, isNewMarked);
        servantFaceIcon->takeTurns();
        playerNameLabel->text(player->userName);
        playerLevelIconLabel->Set(IconKind::LEVEL, player->userLv);
        showTexts(entry, player->getSvtId(classPos, displayServantType));
        loginDataLabel->text(LocalizationManager::Format(
            "TIME_BEFORE_TITLE_COLOR", LocalizationManager::GetBeforeTime(player->getUpdatedAt(classPos))));
        showSkills(entry);
        // Cleared when there is no entry, or an icon used again in a list would keep the cards of
        // the servant before.
        if (svtCommandCardList && entry)
            svtCommandCardList->Set(entry->svtId, entry->commandCardParam, entry->getCommandCodeIdList(),
                                    CollectionStatus::Kind::GET, AtlasManager::CARD_ICON_TYPE::M);
        else if (svtCommandCardList)
            svtCommandCardList->Clear();
        showGrade(*player);
    }
    // The button takes touches just when a player was kept, which is also what shown() depends on.
    if (baseButton) baseButton->SetColliderEnable(bool(userGameEntity), true);
}
// The name may differ by the servant's stage and the device's level. When the spoiler setting is
// off, the stage first goes through the protection table, so the name fits the shape that may be
// seen; an NPC's stage is taken as it is.
std::string deviceNameOf(const ServantLeaderInfo& lent, const TreasureDvcInfo& device) {
    auto stage = lent.GetFriendIconDispLimitCount();
    if (!OptionManager::GetSpoilerSetting() && !lent.IsNpc())
        stage = table<ServantLimitSpoilerProtectionMaster>().ChangeLimitCountBySpoilerProtection(lent.svtId, stage);
    return table<ServantLimitAddMaster>().GetOverwriteTDName(lent.svtId, stage, device.name, device.lv);
}
void FriendIconComponent::showTexts(const Ref<ServantLeaderInfo>& entry, int32_t svtId) {
    // A servant that the master data doesn't know is treated like an empty place, and the lookup
    // is spared when the id is 0.
    auto servant = entry && svtId ? table<ServantMaster>().getEntityFromId(svtId) : nullptr;
    if (!servant) {
        servantNameLabel->Set(text("COMMON_NO_ENTRY"));
        svtNpTitleLabel->Set(LocalizationManager::GetNoEntryName());
        if (svtNpCommandCard) svtNpCommandCard->Clear();
        return;
    }
    // A name given to this entry goes before the servant's name at its limitCount.
    auto& ownName = entry->GetOverWriteServantName();
    servantNameLabel->Set(ownName.empty() ? servant->getName(entry->limitCount) : ownName);

    Ref<TreasureDvcInfo> device;
    // A servant without a device keeps its name; title and card are emptied, so that nothing
    // remains of the one shown before.
    if (!entry->getTreasureDeviceInfo(device) || !device) {
        svtNpTitleLabel->Set({});
        if (svtNpCommandCard) svtNpCommandCard->Clear();
        return;
    }
    auto name = deviceNameOf(*entry, *device);
    // From 2 upwards the level icon gives the title its other colour; 0 and 1 have the plain one.
    auto form = entry->getTreasureDeviceLevelIcon() > 1 ? "NP_MAX_COLOR_NAME" : "NP_COLOR_NAME";
    // There may be no icon name for a strength, and a string must not be made from a null pointer,
    // so "" is passed instead.
    auto icon = StrengthStatus::getIconName(StrengthStatus::Kind(device->strengthStatus));
    svtNpTitleLabel->Set(LocalizationManager::Format(form, name), icon ? icon : "");
    if (svtNpCommandCard) svtNpCommandCard->Set(device);
}
void FriendIconComponent::showSkills(const Ref<ServantLeaderInfo>& entry) {
    List<Ref<SkillInfo>> skills;
    if (entry && entry->svtId > 0) entry->getSkillInfo(skills);
    // Starts from the smaller of both sizes, then drops free places at the end. With three icons,
    // the ids 11, 0, 0 leave one and 11, 0, 13 leave three, so a skill keeps its place and its
    // long press the right index.
    size_t count = skills ? std::min(skills.size(), skillIconList.size()) : 0;
    while (count && skills[count - 1]->id < 1) --count; // free places between skills stay
    for (size_t i = 0; i < skillIconList.size() && i < skillBaseList.size(); ++i) {
        skillBaseList[i].isActive(i < count);
        if (i >= count) continue;
        auto& skill = *skills[i];
        skillIconList[i].Set(skill.id, skill.lv, skill.strengthStatus, skill.skillRecord);
        // The level labels are a list of their own, which may be shorter than that of the icons.
        if (i < skillLevelIconLabelList.size())
            skillLevelIconLabelList[i].Set(IconKind::FOLLOWER_SKILL_LEVEL, skill.lv);
    }
}
void FriendIconComponent::showGrade(const OtherUserGameEntity& player) {
    auto grade = Grade::GetKind(player);
    auto background = Grade::GetSupportBgImage(grade);
    if (baseSpr && background) AtlasManager::SetGradeIcon(baseSpr, background);
    if (!gradeIcon) return;
    gradeIcon->Set(grade);
    auto& badge = gradeIcon->gameObject();
    // Needs the player's name to be in its label already, which is why Set() calls this after the
    // texts. With the label at 10, its text reaching to 120 and a badge 40 wide, the badge goes to
    // 10 + 120 + 20 = 150, half its width past the name.
    float end = playerNameLabel->gameObject().localPosition().x + textPlace(*playerNameLabel).right;
    badge.localPosition({end + gradeIcon->GetGradeLocalSize().x / 2, 57, badge.localPosition().z});
}

// ---- taps
Ref<ServantLeaderInfo> FriendIconComponent::shown() const {
    return userGameEntity ? userGameEntity->getServantLeaderInfo(classPos, displayServantType) : nullptr;
}
void FriendIconComponent::OnClickServantStatus() {
    // Comes before the sound, so whoever sets onServant also decides what is heard.
    if (onServant) return onServant();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto entry = shown();
    auto hub = CommonUI::Instance();
    // The dialog may outlast this icon, so the callback, which uses `this`, is wrapped in
    // whileAlive().
    if (entry && hub)
        hub->OpenServantStatusDialog(
            StatusKind::FOLLOWER, entry,
            std::function<void(bool)>(whileAlive([this](bool isDecide) { EndShowServant(isDecide); })));
}
// The dialog is closed whatever the player answered.
void FriendIconComponent::EndShowServant(bool) {
    if (auto hub = CommonUI::Instance()) hub->CloseServantStatusDialog();
}
void FriendIconComponent::OpenSkillInfoDialog(int32_t skillIndex) {
    auto entry = shown();
    if (entry && entry->userSvtId != 0) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        auto ids = entry->getSkillIdList(), levels = entry->getSkillLevelList();
        auto at = size_t(skillIndex);
        // Ids and levels are parallel lists, so the index must lie in both. An id or level of 0 is
        // a free place, and a negative index turns into a huge one here and fails too.
        if (ids && levels && at < ids.size() && at < levels.size() && ids[at] > 0 && levels[at] > 0) {
            auto skill = table<SkillMaster>().getEntityFromId(ids[at]);
            auto level = table<SkillLvMaster>().getEntityFromId(ids[at], levels[at]);
            auto hub = CommonUI::Instance();
            if (skill && level && hub) {
                std::string name, detail;
                skill->getSkillMessageInfo(name, detail, levels[at]);
                // Returns at once, so the warning at the end is heard when the dialog couldn't be
                // opened.
                return hub->OpenDetailLongInfoDialog(
                    name + " " + LocalizationManager::Format("MASTER_EQSKILL_LV_TXT", levels[at]),
                    LocalizationManager::Format("BATTLE_SKILLCHARGETURN", level->chargeTurn), detail);
            }
        }
    }
    SoundManager::playSystemSe(SystemSeKind::WARNING);
}
void FriendIconComponent::OnLongPushEquip() {
    auto entry = shown();
    auto equip = userGameEntity ? userGameEntity->getEquipInfo(classPos, displayServantType) : nullptr;
    // The entry may be missing while there is equipment, so it is asked about hiding only if it
    // exists.
    if (!equip || equip->svtId < 1 || (entry && entry->IsHideEquip()))
        return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The first match counts: FOLLOW goes before NPC, and whatever is left is shown as a friend's.
    SelectShowServantEquip(equip, followerType == Follower::Type::FOLLOW ? StatusKind::FOLLOWER_SERVANT_EQUIP
                                  : entry && entry->IsNpc()              ? StatusKind::NPC_FOLLOWER_SERVANT_EQUIP
                                                                         : StatusKind::FRIEND_SERVANT_EQUIP);
}
void FriendIconComponent::SelectShowServantEquip(const Ref<EquipTargetInfo>& equipInfo, AnyKind statusKind) {
    if (auto hub = CommonUI::Instance())
        hub->OpenServantEquipStatusDialog(
            statusKind, equipInfo,
            std::function<void(bool)>(whileAlive([this](bool isDecide) { EndShowServantEquip(isDecide); })));
}
void FriendIconComponent::EndShowServantEquip(bool) {
    if (auto hub = CommonUI::Instance()) hub->CloseServantEquipStatusDialog();
}
void FriendIconComponent::OnClickSupportInfo() {
    // As with onServant, the replacement comes before both the sound and the change of scene.
    if (onSupportInfo) return onSupportInfo();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    MeridelSceneManager::pushScene(SceneList::Type::SupportSelect, MeridelSceneManager::FadeType::BLACK,
                                   make<SupportInfoJump>(userGameEntity, FriendStatus::Kind::SEARCH, false));
}
}
