// What a quest has made of servants: the heroine of the story first, then the skills and devices of all.
#include "game/hub/quest_clear_chain.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {

using ResultKind = CombineResultEffectComponent::Kind;
// Shows how a cleared quest has changed servants, by comparing their state before the quest with
// their state now. The heroine's steps run in a fixed order, limit, costume, treasure device,
// friendship, and then hand over to the quest's rewards. Skills and then treasure devices of
// servants form a second run, which ends in StartEventConquestReward(). A step with nothing to
// show calls the next one directly; otherwise the next one starts from the callback of the window.
// The heroine's steps share mQuestClearHeroineInfo, whose fields are switched so that they
// describe one change at a time.
static constexpr int32_t HeroineId = 800100, HeroineShownSkillId = 744450;

// The gate for skills and devices. isOpenedNow() doesn't check IsPhaseClear itself, so its callers
// ask this first.
static bool isAnythingClear() { return TerminalPramsManager::IsPhaseClear || TerminalPramsManager::IsQuestClear; }
// Whether a version that opens with a quest has opened with this clear.
static bool isOpenedNow(int32_t condQuestId, int32_t condQuestPhase) {
    // A row without a quest condition has an id of 0 or less and never counts as opened by this
    // clear.
    if (condQuestId <= 0 || condQuestId != TerminalPramsManager::QuestId) return false;
    // Phase 0 stands for the whole quest. Other phases are compared with PhaseCnt + 1: with
    // PhaseCnt 1, a row for phase 2 has opened now and a row for phase 1 has not.
    return condQuestPhase == 0 ? TerminalPramsManager::IsQuestClear
                               : condQuestPhase == TerminalPramsManager::PhaseCnt + 1;
}
// Every tenth id is the first version of a device.
static bool isFirstVersion(int32_t deviceId) { return deviceId % 10 == 0; }
static Ref<CostumeReleaseAnnounce> gotCostume() {
    // Only the first costume counts, so the heroine's steps show one at most.
    return TerminalPramsManager::questClearCostumeGet.isEmpty() ? nullptr
                                                                : TerminalPramsManager::questClearCostumeGet[0];
}
// Closes the result window before the next step, since that step may open it again. The answer of
// the window is ignored.
static CommonUI::Answer closeThen(std::function<void()> next) {
    return [next = std::move(next)](bool) mutable {
        CommonUI::Instance()->CloseCombineResult();
        next();
    };
}

// ---- the heroine
void QuestClearChain::StartHeroineLimitAction() {
    // Reset first, so that a quest without heroine data doesn't keep the rank of an earlier one.
    oldFriendShipRank = -1;
    auto info = TerminalPramsManager::mQuestClearHeroineInfo;
    auto ui = CommonUI::Instance();
    if (!info) return StartHeroineCostumeAction();
    // The rank moves into the member and the other changes are switched off, so that the info
    // describes the limit change alone. StartHeroineFriendshipAction() puts the rank back.
    oldFriendShipRank = info->oldFriendShipRank; // shown later, on its own
    info->isChangeTreasureDvc = false;
    info->oldFriendShipRank = -1;
    if (!info->isChangeLimitcnt || !ui) return StartHeroineCostumeAction();
    ui->OpenLimitUpCombineResult(ResultKind::LIMITUP, info->oldUsrSvtData,
                                 closeThen(whileAlive([this] { StartHeroineCostumeAction(); })));
}
void QuestClearChain::StartHeroineCostumeAction() {
    auto info = TerminalPramsManager::mQuestClearHeroineInfo;
    auto got = gotCostume();
    auto ui = CommonUI::Instance();
    // Without the servant as it was, there is nothing to show the costume on. A costume without a
    // master row is still shown, with an empty name.
    if (!info || !info->oldUsrSvtData || !got || !ui) return StartHeroineTreasureAction();
    auto costume = table<ServantCostumeMaster>().getEntityFromId(got->svtId, got->costumeId);
    ui->OpenCostumeCombineResult(info->oldUsrSvtData, got->costumeId, costume ? costume->name : "",
                                 closeThen(whileAlive([this] { StartHeroineTreasureAction(); })));
}
void QuestClearChain::StartHeroineTreasureAction() {
    auto info = TerminalPramsManager::mQuestClearHeroineInfo;
    auto old = info ? info->oldUsrSvtData : nullptr;
    // The old data is a snapshot from before the quest. The same id is looked up again in the user
    // table to get the present state.
    auto now = old ? table<UserServantMaster>().getEntityFromId(old->id) : nullptr;
    auto ui = CommonUI::Instance();
    // A costume from this quest also means that the device step is left out, even if the device
    // has changed.
    if (gotCostume() || !now || !ui) return StartHeroineFriendshipAction();
    Ref<TreasureDvcInfo> before, after;
    // The old side is asked with this quest's id and the new side without it. The difference
    // between the two answers is what gets shown.
    bool isUseOld = old->getTreasureDeviceInfo(before, TerminalPramsManager::QuestId) && before && before->isUse;
    bool isUseNow = now->getTreasureDeviceInfo(after) && after && after->isUse;
    auto oldId = before ? before->id : 0, oldLv = before ? before->lv : 0;
    // Nothing to show if no device is usable now, or if id and level are both unchanged.
    if (!isUseNow || (isUseOld && oldId == after->id && oldLv == after->lv)) return StartHeroineFriendshipAction();

    auto kind = ResultKind::TREASUREDVCOPEN;
    // With the same id only the level can differ here. From 101 to 102 it is a rank-up, from 100
    // to 101 an opening, since 100 is a first version; a heroine never gets the rank-up. Without a
    // usable old device it is an opening as well.
    if (isUseOld && oldId == after->id)
        kind = ResultKind::TREASUREDVC_LEVELUP;
    else if (isUseOld && !isFirstVersion(oldId) && !old->IsHeroine())
        kind = ResultKind::TREASUREDVC_RANKUP;
    // Switches the info over to the device alone, in the way the limit step did for its own
    // change. The friendship step clears these flags again.
    info->isChangeLimitcnt = false;
    info->oldFriendShipRank = -1;
    info->isChangeTreasureDvc = true;
    info->treasureDvcId = after->id;
    info->treasureDvcLv = after->lv;
    ui->OpenNobleCombineResult(kind, old, info->treasureDvcId, info->treasureDvcLv,
                               closeThen(whileAlive([this] { StartHeroineFriendshipAction(); })), oldId, oldLv);
}
void QuestClearChain::StartHeroineFriendshipAction() {
    auto info = TerminalPramsManager::mQuestClearHeroineInfo;
    auto ui = CommonUI::Instance();
    // All the heroine's steps lead here, even when there is no heroine data, and from here to the
    // rewards of the quest.
    if (!info) return StartQuestClearItemAction();
    info->isChangeLimitcnt = info->isChangeTreasureDvc = false;
    // Must be restored before IsUpFriendShipRank() is asked, because the limit step left -1 in the
    // info.
    info->oldFriendShipRank = oldFriendShipRank;
    if (!info->IsUpFriendShipRank() || !ui) return StartQuestClearItemAction();
    ui->OpenFriendshipUp(info->oldUsrSvtData, oldFriendShipRank,
                         whileAlive([this](bool) { StartQuestClearItemAction(); }));
}

// ---- skills
static List<Ref<ServantSkillEntity>> strengthenedSkills() {
    // Gathers rows from two sources: skills that name the quest themselves, and the release table
    // that points to skills. A row found in both stands in the list twice;
    // StartQuestClearSkillAction() still takes each servant once.
    List<Ref<ServantSkillEntity>> rows;
    auto& skills = table<ServantSkillMaster>();
    for (auto& skill : skills.getEntitys()) {
        if (isOpenedNow(skill->condQuestId, skill->condQuestPhase)) rows.add(skill);
    }
    auto addReleased = [&](CondType::Kind kind) {
        for (auto& release : table<ServantSkillReleaseMaster>().GetEntryListFromCondType(int32_t(kind))) {
            if (release->condTargetId != TerminalPramsManager::QuestId) continue;
            // Only the phase condition carries a phase in condNum, counted one ahead of PhaseCnt.
            if (kind == CondType::Kind::QUEST_CLEAR_PHASE && release->condNum != TerminalPramsManager::PhaseCnt + 1)
                continue;
            // A release names the skill by servant, slot and priority. One that points to no
            // existing row is dropped.
            if (auto skill = skills.getEntityFromId(release->svtId, release->num, release->priority)) rows.add(skill);
        }
    };
    addReleased(CondType::Kind::QUEST_CLEAR);
    addReleased(CondType::Kind::QUEST_CLEAR_PHASE);
    return rows;
}
void QuestClearChain::StartQuestClearSkillAction() {
    // Set on each run, also to an empty list, so that no rows of an earlier quest remain.
    // versionsOf() and IsExistsNextSkill() read this list later in the walk.
    TerminalPramsManager::mQuestClearReward_Skill =
        isAnythingClear() ? strengthenedSkills() : List<Ref<ServantSkillEntity>>();
    std::vector<int32_t> servants;
    for (auto& skill : orEmpty(TerminalPramsManager::mQuestClearReward_Skill)) {
        // One entry for each servant, in the order of first appearance. Several strengthened
        // skills of one servant are handled by the walk through the slots.
        if (std::ranges::find(servants, skill->svtId) == servants.end()) servants.push_back(skill->svtId);
    }
    StartQuestClearSkillAction_usd(std::move(servants), 0);
}

// Shared by the callbacks of all windows of one servant, so the compared states are worked out
// once and kept until the last slot.
struct QuestClearChain::SkillWalk : Record { // through the slots of one servant
    int32_t svtId = 0;
    bool isOwned = false, isHeroine = false;
    // The servant given to the result window: the heroine's own record, one made from the
    // collection, or an otherwise new one with just the servant's id.
    Ref<UserServantEntity> shown;
    // Index 0 is the skill with num 1, and both lists are read at the same index.
    List<Ref<SkillInfo>> before, now;
    // Starts the next servant; called when no slot is left to show.
    std::function<void()> next;
};

// For a servant that the player hasn't got, each slot that has a version before the new one.
static void versionsOf(int32_t svtId, List<Ref<SkillInfo>>& before, List<Ref<SkillInfo>>& now) {
    for (int32_t num = 1; num <= BalanceConfig::SvtSkillListMax; ++num) {
        // Each slot gets an entry, even one without a change, so that index num - 1 holds. Two
        // untouched entries are equal, and the walk passes over them.
        before.add(make<SkillInfo>());
        now.add(make<SkillInfo>());
        for (auto& skill : TerminalPramsManager::mQuestClearReward_Skill) {
            if (skill->svtId != svtId || skill->num != num) continue;
            // The version before is the one with priority one lower. A row with priority 2 is
            // compared with priority 1; if there is no such row, the slot stays blank and isn't
            // shown.
            if (auto earlier = table<ServantSkillMaster>().getEntityFromId(svtId, num, skill->priority - 1)) {
                before[size_t(num - 1)]->id = earlier->skillId;
                now[size_t(num - 1)]->id = skill->skillId;
                before[size_t(num - 1)]->isUse = now[size_t(num - 1)]->isUse = true;
            }
            // Only the first row for a slot counts, so a second one can't overwrite the pair.
            break;
        }
    }
}

void QuestClearChain::StartQuestClearSkillAction_usd(std::vector<int32_t> servants, size_t index) {
    // The end of the skills, and the way out if the UI is gone: the chain goes on with the
    // treasure devices in both cases.
    if (index >= servants.size() || !CommonUI::Instance()) return StartQuestClearTreasureAction();
    auto walk = make<SkillWalk>();
    walk->svtId = servants[index];
    walk->next = [=, this] { StartQuestClearSkillAction_usd(servants, index + 1); };
    auto servant = table<ServantMaster>().getEntityFromId(walk->svtId);
    auto known = table<UserServantCollectionMaster>().getEntityFromId(userId(), walk->svtId);
    walk->isHeroine = servant && servant->checkIsHeroineSvt();
    walk->isOwned = known && known->IsGet();
    if (walk->isOwned) {
        auto heroine = walk->isHeroine ? table<UserServantMaster>().getHeroineData(HeroineId) : nullptr;
        // Stays -1 for everyone but the heroine. Hers is the highest among her displayed limit
        // count and the costumes in her collection.
        int32_t look = -1;
        if (heroine) {
            look = heroine->getDispLimitCount();
            for (auto costume : orEmpty(known->getCostumeList())) look = std::max(look, costume);
        }
        // The same query twice: with this quest's id for the state before, with -1 for the present
        // one. Both need the same look, or a difference in look could pass for a change of skill.
        known->getSkillInfo(walk->before, TerminalPramsManager::QuestId, look);
        known->getSkillInfo(walk->now, -1, look);
        walk->shown = heroine ? heroine : make<UserServantEntity>(*known);
    } else {
        // The player has no state to compare, so the two versions come from the master data
        // instead.
        versionsOf(walk->svtId, walk->before, walk->now);
        walk->shown = make<UserServantEntity>();
        walk->shown->svtId = walk->svtId;
    }
    // If no slot had anything to show, no window will call back, and the next servant must be
    // started here.
    if (!StartQuestClearSkillAction_slot(walk, 0)) walk->next();
}

bool QuestClearChain::StartQuestClearSkillAction_slot(Ref<SkillWalk> walk, size_t slot) {
    // The lists may differ in length; only slots that exist in both can be compared.
    for (auto slots = std::min(walk->before.size(), walk->now.size()); slot < slots; ++slot) {
        auto &before = *walk->before[slot], &now = *walk->now[slot];
        auto kind = ResultKind::SKILLOPEN;
        // Usable now but not before is a newly opened skill, shown for the heroine too. All other
        // cases have to pass the checks for a rank-up.
        if (!now.isUse || before.isUse) {
            // The call has a side effect: if it returns true, now already holds the next version.
            // The heroine check below therefore looks at the replaced id.
            if (before.id == now.id && !IsExistsNextSkill(walk->svtId, now)) continue;
            // The heroine's rank-ups are passed over, except for this one skill of this one
            // servant.
            if (walk->isHeroine && !(now.id == HeroineShownSkillId && walk->svtId == HeroineId)) continue;
            kind = walk->isOwned ? ResultKind::SKILL_RANKUP : ResultKind::SKILL_RANKUP_DUMMY;
        }
        // The highest level the player has for this skill, but at least 1, so a servant who isn't
        // owned is shown with level 1. It replaces the level set by IsExistsNextSkill().
        auto lv = std::max(table<UserServantMaster>().GetHaveServantSkillLevelMax(walk->svtId, int32_t(slot)), 1);
        before.lv = now.lv = lv;
        auto next = whileAlive([=, this] {
            if (!StartQuestClearSkillAction_slot(walk, slot + 1)) walk->next();
        });
        CommonUI::Instance()->OpenSkillCombineResult(kind, walk->shown, now.id, lv, closeThen(next), before.id, lv);
        // True tells the caller to wait: the closing window resumes at the next slot or, if none
        // is left, starts the next servant.
        return true;
    }
    return false;
}

// The slot's next version has come with this quest, too: then that one is shown.
bool QuestClearChain::IsExistsNextSkill(int32_t svtId, SkillInfo& slot) {
    auto& skills = table<ServantSkillMaster>();
    for (auto& skill : skills.getServantSkillList(svtId)) {
        // Finds the row of the present skill to learn its slot and priority, and looks one
        // priority higher. If skill A has priority 1 and B, with priority 2, is among this quest's
        // rows, the slot changes from A to B.
        if (skill->skillId != slot.id) continue;
        auto next = skills.getEntityFromId(svtId, skill->num, skill->priority + 1);
        auto& rows = TerminalPramsManager::mQuestClearReward_Skill;
        // A next version that exists but didn't come with this quest isn't shown, and the slot is
        // left untouched.
        if (!next || !rows || std::ranges::find(rows, next) == rows.end()) return false;
        slot.id = next->skillId;
        slot.lv = 1;
        return true;
    }
    return false;
}

// ---- treasure devices
bool QuestClearChain::IsUseTreasureDevice(const ServantTreasureDvcEntity& row) {
    return table<ServantTreasureDeviceReleaseMaster>().isUse(row.svtId, row.num, row.priority, 0,
                                                             TerminalPramsManager::QuestId, true);
}
void QuestClearChain::StartQuestClearTreasureAction() {
    using Flag = ServantTreasureDvcEntity::Flag;
    // Holds one row at most for each servant and device slot. The list is absent until the first
    // row is added, hence the test of rows in the loop and orEmpty() further down.
    List<Ref<ServantTreasureDvcEntity>> rows;
    if (isAnythingClear()) {
        for (auto& device : table<ServantTreasureDvcMaster>().getEntitys()) {
            if (!isOpenedNow(device->condQuestId, device->condQuestPhase)) continue;
            if (device->HasFlag(Flag::NONE_TREASURE_DEVICE_EFFECT) || device->HasFlag(Flag::SECRET_TREASURE_DEVICE))
                continue;
            bool isKnown = false;
            for (size_t i = 0; rows && i < rows.size(); ++i) {
                if (rows[i]->svtId != device->svtId || rows[i]->num != device->num) continue;
                isKnown = true;
                // A higher version takes the place of a lower one only if it can be used. With
                // priorities 1, 2 and 3 in this order and 3 not usable, row 2 remains.
                if (rows[i]->priority < device->priority && IsUseTreasureDevice(*device)) rows[i] = device;
            }
            if (!isKnown) rows.add(device);
        }
    }
    TerminalPramsManager::mQuestClearReward_Treasure = rows;

    std::vector<Ref<UserServantCollectionEntity>> servants;
    auto heroine = TerminalPramsManager::mQuestClearHeroineInfo
                       ? TerminalPramsManager::mQuestClearHeroineInfo->oldUsrSvtData
                       : nullptr;
    for (auto& device : orEmpty(rows)) {
        if (heroine && device->svtId == heroine->svtId) continue; // hers was shown
        auto known = table<UserServantCollectionMaster>().getEntityFromId(userId(), device->svtId);
        // Unlike skills, devices are shown only for servants that the player has got.
        if (known && known->IsGet()) servants.push_back(known);
    }
    StartQuestClearTreasureAction_usd(std::move(servants), 0);
}
void QuestClearChain::StartQuestClearTreasureAction_usd(std::vector<Ref<UserServantCollectionEntity>> servants,
                                                        size_t index) {
    // Runs on over servants without a change and leaves at the first window. Its callback comes
    // back with index + 1.
    for (; index < servants.size() && CommonUI::Instance(); ++index) {
        Ref<TreasureDvcInfo> before, now;
        bool isUseOld =
            servants[index]->getTreasureDeviceInfo(before, TerminalPramsManager::QuestId) && before && before->isUse;
        bool isUseNow = servants[index]->getTreasureDeviceInfo(now) && now && now->isUse;
        auto oldId = before ? before->id : 0, oldLv = before ? before->lv : 0;
        // Only a different device counts here; a mere change of level, which is shown for the
        // heroine, is passed over.
        if (!isUseNow || (isUseOld && oldId == now->id)) continue;
        // The old version decides: from 101 to 102 it is a rank-up, while from 100 to 101, or
        // without a usable old device, it is an opening.
        auto kind = isUseOld && !isFirstVersion(oldId) ? ResultKind::TREASUREDVC_RANKUP : ResultKind::TREASUREDVCOPEN;
        auto next = whileAlive([=, this] { StartQuestClearTreasureAction_usd(servants, index + 1); });
        return CommonUI::Instance()->OpenNobleCombineResult(kind, make<UserServantEntity>(*servants[index]), now->id,
                                                            now->lv, closeThen(next), oldId, oldLv);
    }
    // Reached when the list is done or the UI is gone, so the chain goes on either way.
    StartEventConquestReward();
}
}
