/*
 * Fills one window with what a strengthening brought: a skill, a treasure device, a deeper bond or
 * a plain message. Each opening writes its labels first and then goes through openWith, which
 * shows one of the four blocks and hides the others. Names, details and ranks come from the master
 * tables by id and level, and a missing row leaves its text empty. Since the blocks are used
 * again, each opening also has to reset what an earlier one may have hidden or moved.
 */
#include "game/reward/skill_up_result_window_component.h"
#include "engine/view/label.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/quest/quest_check.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/reward/ultimar_name_overwriter.h"
#include "game/sound/sound_manager.h"
#include "game/status/status_gauges.h"
#include "game/ui/parts/skill_icon.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
FIELDS(ResultSkillComponent, skillIcon, titleLb, detailLb, chargeTimeLb)
FIELDS(HeroineNpChangeInfoComponent, rubyLabel, nameLabel, lvLabel, detailLabel)
FIELDS(SkillUpResultWindowComponent, skillInfo, npInfo, npInfoNormalRoot, npInfoNpChangeRoot, friendshipInfo,
       messageInfo, frame, skillTitleLb, skillBefore, skillAfter, npNameLb, npRubyNameLb, currentNpLvLb, resNpLvLb,
       npBefDetailLb, npAftDetailLb, npChangeSp, npChangeInfoOld, npChangeInfoNow, friendshipLabel,
       friendshipCurrentLvLabel, friendshipResultLvLabel, friendshipLvInfo, messageLabel)

static void fit(Label& label, const std::string& text) { WrapControlText::textBBCodeAdjust(&label, text, 17); }

// ---- one skill, one device
void ResultSkillComponent::Set(int32_t skillId, int32_t skillLv, const Ref<ServantSkillEntity>& strengthening) {
    std::string title, detail;
    auto skill = table<SkillMaster>().getEntityFromId(skillId);
    if (skill) skill->getSkillMessageInfo(title, detail, skillLv);
    // Without a skill the turns are -1 and the label stays empty; a charge of 0 turns is still
    // written.
    int32_t turns = skill ? skill->getEffectChargeTurn(skillLv) : -1;
    skillIcon->Set(skillId, skillLv);
    titleLb->text(title);
    chargeTimeLb->text(turns < 0 ? "" : LocalizationManager::Format("BATTLE_SKILLCHARGETURN", turns));
    // The same component is set again and again, so marks left from an earlier skill go before a
    // new one is made.
    for (auto mark : titleLb->gameObject().allBelow<ServantSkillStrengthStatus>()) destroy(&mark->gameObject());
    if (auto marks = strengthening ? createObject(ServantSkillStrengthStatus::PATH, &titleLb->gameObject()) : nullptr)
        marks->ensure<ServantSkillStrengthStatus>().Set(*titleLb, strengthening->strengthStatus,
                                                        strengthening->skillNum, 20, -9, {20, 18});
    SetDetail(detail);
}
void ResultSkillComponent::SetDetail(const std::string& text) { fit(*detailLb, text); }

void HeroineNpChangeInfoComponent::set(int32_t id, int32_t lv, bool isRankShown) {
    auto device = table<TreasureDvcMaster>().getEntityFromId(id);
    auto step = table<TreasureDvcLvMaster>().getEntityFromId(id, lv);
    rubyLabel->text(device ? device->ruby : "");
    nameLabel->text(device ? device->getName() : "");
    // With the rank shown, a missing device leaves the label empty; the level is written even
    // without a device.
    lvLabel->text(!isRankShown ? LocalizationManager::Format("LEVEL_INFO", lv) : device ? device->rank : "");
    fit(*detailLabel, step ? step->getDetalShort() : "");
}

// ---- the window
void SkillUpResultWindowComponent::openWith(GameObject& block, Callback callback) {
    SoundManager::playSystemSe(SystemSeKind::STATUS_OPEN);
    // Compares addresses, so the block has to be one of these four members; anything else would
    // hide them all.
    for (auto one : {&*skillInfo, &*npInfo, &*friendshipInfo, &*messageInfo}) one->isActive(one == &block);
    // Switched on for each opening, because a bond without news leaves it off.
    frame->isActive(true);
    Open(std::move(callback));
}
void SkillUpResultWindowComponent::openMessage(const std::string& text, Callback callback) {
    messageLabel->text(text);
    openWith(*messageInfo, std::move(callback));
}

void SkillUpResultWindowComponent::OpenSkillUpResultInfo(int32_t targetId, int32_t targetLv, Callback callback,
                                                         int32_t targetIdOld, int32_t targetLvOld, int32_t baseSvtId,
                                                         const List<int32_t>& skillIdBySlot, bool isOpen,
                                                         bool isRelease) {
    auto slots = orEmpty(skillIdBySlot);
    auto place = std::ranges::find(slots, targetId);
    // Slots count from 1, and 0 means not found: 22 in {11, 22, 33} is slot 2. The old skill is
    // looked up in the same slot, as it was replaced there.
    int32_t num = place == slots.end() ? 0 : int32_t(place - slots.begin()) + 1;
    auto versionOf = [&](int32_t skillId) {
        return table<ServantSkillMaster>().getEntityFromSkillId(baseSvtId, num, skillId);
    };
    // An old id marks a replacement by another skill. Without one the same skill has gained a
    // level, unless isOpen says that it is new.
    bool hasOld = targetIdOld > 0;
    skillTitleLb->text(text(isOpen ? "GET_SKILL_TITLE" : hasOld ? "SKILL_RANKUP_TITLE" : "SKILL_LEVELUP_TITLE"));
    skillAfter->gameObject().isActive(!isOpen);
    // A new skill has nothing to compare with, so it takes the first panel and the second stays
    // hidden.
    if (isOpen) {
        skillBefore->Set(targetId, targetLv, versionOf(targetId));
    } else {
        // Without an old id the skill is set against itself one level lower, 6 against 5, and
        // targetLvOld isn't used.
        skillBefore->Set(hasOld ? targetIdOld : targetId, hasOld ? targetLvOld : targetLv - 1,
                         versionOf(hasOld ? targetIdOld : targetId));
        skillAfter->Set(targetId, targetLv, versionOf(targetId));
        // Has to follow Set, which writes the skill's own detail into the same label. Icon, title
        // and turns stay those of the new skill.
        if (hasOld && !isRelease) skillAfter->SetDetail(text("SKILL_COMBINE_EFFFECT_UNRELEASE"));
    }
    openWith(*skillInfo, std::move(callback));
}
void SkillUpResultWindowComponent::OpenSkillChangeResultInfo(int32_t oldId, int32_t oldLv, int32_t newId, int32_t newLv,
                                                             const std::string& costumeName, Callback callback) {
    skillTitleLb->text(LocalizationManager::Format("COSTUME_CHANGE_SKILL_TITLE", costumeName));
    // A skill opened earlier may have hidden this panel.
    skillAfter->gameObject().isActive(true);
    skillBefore->Set(oldId, oldLv);
    skillAfter->Set(newId, newLv);
    openWith(*skillInfo, std::move(callback));
}
void SkillUpResultWindowComponent::OpenSkillChangeMessage(int32_t svtId, Callback callback) {
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    openMessage(LocalizationManager::Format("COSTUME_CHANGE_DESCRIPTION", servant ? servant->battleName : ""),
                std::move(callback));
}
void SkillUpResultWindowComponent::OpenPowerUpResultInfo(Servant who, Callback callback) {
    auto servant = table<ServantMaster>().getEntityFromId(who->svtId);
    openMessage(LocalizationManager::Format("RESULT_BOUNDS_POWERUP", servant ? servant->battleName : ""),
                std::move(callback));
}

// ---- treasure devices
void SkillUpResultWindowComponent::OpenNpUpResultInfo(int32_t oldId, int32_t oldLv, int32_t newId, int32_t newLv,
                                                      Callback callback) {
    // Two full panels stand side by side here, so the normal layout with its arrow is put away.
    npInfoNormalRoot->isActive(false);
    npInfoNpChangeRoot->isActive(true);
    npChangeInfoOld->Setup(oldId, oldLv);
    npChangeInfoNow->Setup(newId, newLv);
    openWith(*npInfo, std::move(callback));
}
void SkillUpResultWindowComponent::OpenNpUpResultInfo(Servant who, int32_t targetId, int32_t targetLv,
                                                      Callback callback, int32_t targetIdOld, int32_t targetLvOld,
                                                      AnyKind kind) {
    using Kind = CombineResultEffectComponent::Kind;
    // Only a heroine whose device and level both differ, and who had a device before, gets the two
    // panels. If one of them is unchanged she goes on like everybody else.
    if (who->IsHeroine() && targetId != targetIdOld && targetLv != targetLvOld && targetIdOld > 0)
        return OpenNpUpResultInfo(targetIdOld, targetLvOld, targetId, targetLv, std::move(callback));
    bool isSecret = kind == Kind::SECRET_TREASURE_RANKUP;
    npInfoNormalRoot->isActive(!isSecret);
    npInfoNpChangeRoot->isActive(isSecret);
    if (isSecret) {
        npChangeInfoOld->SetupForNpChange(targetIdOld, targetLvOld);
        npChangeInfoNow->SetupForNpChange(targetId, targetLv);
    } else {
        // An old id equal to the new one is passed as 0, which makes showDevice compare levels
        // instead of ranks.
        showDevice(targetId, targetLv, targetIdOld == targetId ? 0 : targetIdOld, targetLvOld,
                   kind == Kind::TREASUREDVCOPEN);
        // Comes after showDevice, which has just written the table's names into these two labels.
        UltimarNameOverwriter::SetOverwriteNpLabel(*who, *npNameLb, *npRubyNameLb);
    }
    openWith(*npInfo, std::move(callback));
}
// Ranks when another device has come, else levels; one that has just opened has nothing before it.
void SkillUpResultWindowComponent::showDevice(int32_t id, int32_t lv, int32_t oldId, int32_t oldLv, bool isOpened) {
    constexpr float BesideArrow = 100;
    auto& devices = table<TreasureDvcMaster>();
    auto& steps = table<TreasureDvcLvMaster>();
    auto device = devices.getEntityFromId(id), old = oldId > 0 ? devices.getEntityFromId(oldId) : nullptr;
    // When no other device came before, the old step is read from the same device at its old
    // level.
    auto step = steps.getEntityFromId(id, lv), oldStep = steps.getEntityFromId(old ? oldId : id, oldLv);
    npRubyNameLb->text(device ? device->ruby : "");
    npNameLb->text(device ? device->getName() : "");
    // From level 2 to 3 of one device both levels are shown; with another device before it, both
    // ranks; a device just opened shows its rank alone. An old level of 0 without an old device
    // also counts as nothing before.
    bool isRank = old || isOpened, hasBefore = !isOpened && (old || oldLv > 0);
    auto level = [](int32_t n) { return LocalizationManager::Format("LEVEL_INFO", n); };
    currentNpLvLb->text(!hasBefore ? "" : old ? old->rank : level(oldLv));
    resNpLvLb->text(!isRank ? level(lv) : device ? device->rank : "");
    resNpLvLb->colour(COLOR_VAL);
    npChangeSp->isActive(hasBefore);
    // The result stands at 100 beside the arrow and goes back to 0 without it. It is set both ways
    // because the label keeps its place between openings.
    resNpLvLb->gameObject().localPosition({hasBefore ? BesideArrow : 0, resNpLvLb->gameObject().localPosition().y, 0});
    auto now = step ? step->getDetalShort(lv) : "";
    // With nothing before, the new detail moves into the first label and the second one is hidden.
    fit(*npBefDetailLb, !hasBefore ? now : oldStep ? oldStep->getDetalShort(oldLv) : "");
    npAftDetailLb->gameObject().isActive(hasBefore);
    fit(*npAftDetailLb, now);
}

// ---- bonds
void SkillUpResultWindowComponent::OpenFriendshipUpResultInfo(Servant who, int32_t oldFriendShipRank,
                                                              Callback callback) {
    auto known = table<UserServantCollectionMaster>().getEntityFromId(userId(), who->svtId);
    // Without an entry in the collection the old rank stands for the new one, so no rise is shown
    // below.
    int32_t rank = known ? known->getFriendShipRank() : oldFriendShipRank;
    std::string lines;
    // The old rank is the point of comparison for quests, material and voices alike, so the caller
    // has to pass the rank from before the gain.
    for (auto& quest : clsQuestCheck::Instance().GetReleaseQuestEntityByServantFriendShip(
             who->svtId, oldFriendShipRank, QuestEntity::TypeFlag::FRIENDSHIP)) {
        if (quest) lines += LocalizationManager::Format("RESULT_BOUNDS_OPENQUEST", quest->getQuestName()) + "\n";
    }
    if (ServantCommentManager::IsOpenByServantFriendShip(who->svtId, oldFriendShipRank))
        lines += text("RESULT_BOUNDS_UPDATE_MATERIAL") + "\n";
    // Voices also depend on the highest stage reached, which only the collection entry knows;
    // without it none are told.
    if (known && ServantVoiceMaster::isOpenByServantFriendShip(who->svtId, known->maxLimitCount, oldFriendShipRank))
        lines += text("RESULT_BOUNDS_GETVOICE") + "\n";
    friendshipLabel->text(lines);
    // The two ranks appear only on a real rise, 5 to 6 for example; news alone can still fill the
    // lines.
    friendshipLvInfo->isActive(oldFriendShipRank < rank);
    friendshipCurrentLvLabel->text(std::to_string(oldFriendShipRank));
    friendshipResultLvLabel->text(std::to_string(rank));
    friendshipResultLvLabel->colour(COLOR_VAL);
    openWith(*friendshipInfo, std::move(callback));
    // Has to come after openWith, which switches the frame on. Without lines there is nothing for
    // it to surround.
    frame->isActive(!lines.empty());
}
}
