/*
 * Builds the supports that the game itself offers for a phase of a quest. GetQuestFollowerList
 * takes the phase's rows whose release allows them and passes each to supportOf, which lets the
 * servant row fill in a FollowerInfo and then adds the equipment. GetFollower builds a single
 * support the same way. While filling in, the servant row looks the support's row up again,
 * because its script can replace the name and the treasure device; that is why follower id, quest
 * and phase are handed through all these calls.
 */
#include "game/masterdata/tables/quest/npc_follower.h"
#include "game/common/kinds/follower.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/servant/follower_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
REFLECT(NpcFollowerEntity, id, questId, questPhase, priority, leaderSvtId, svtEquipIds, flag, npcScript, createdAt,
        updatedAt)
TABLE(NpcFollowerMaster, "npcFollower")
REFLECT(NpcFollowerReleaseEntity, id, questId, questPhase, condType, condTargetId, condValue, createdAt, updatedAt)
TABLE(NpcFollowerReleaseMaster, "npcFollowerRelease")
REFLECT(NpcServantFollowerEntity, id, svtId, name, lv, limitCount, hp, atk, treasureDeviceId, treasureDeviceLv,
        skillId1, skillId2, skillId3, skillLv1, skillLv2, skillLv3, passiveSkill, flag, createdAt, updatedAt)
TABLE(NpcServantFollowerMaster, "npcSvtFollower")
REFLECT(NpcServantEquipEntity, id, svtId, lv, limitCount)
TABLE(NpcServantEquipMaster, "npcSvtEquip")

// ---- what a support's script says
int32_t NpcFollowerEntity::GetScriptInt(std::string_view key, int32_t defVal) const {
    return script::number(npcScript, key, defVal);
}

const Value* NpcFollowerEntity::GetSvtChangeData() const {
    auto changes = script::find(npcScript, "svt_change");
    // Anything but a dictionary counts as no changes at all, so callers needn't test the kind
    // again.
    return changes && changes->isDictionary() ? changes : nullptr;
}

std::vector<Value> NpcFollowerEntity::GetSvtChangeDataParams(std::string_view key) const {
    auto changes = GetSvtChangeData();
    auto list = changes ? changes->find(key) : nullptr;
    std::vector<Value> entries;
    if (!list || !list->isArray()) return entries;
    // Entries of another kind are dropped, so the callers can look up keys in each one. The result
    // holds copies.
    std::ranges::copy_if(list->items(), std::back_inserter(entries), &Value::isDictionary);
    return entries;
}

std::string NpcFollowerEntity::GetSvtChangeValueString(std::string_view key, int32_t priority,
                                                       const std::string& defaultValue) const {
    auto result = defaultValue;
    for (auto& entry : GetSvtChangeDataParams(key)) { // the last one counts
        // An entry that names no priority is passed over, whichever one is asked for.
        if (script::has(entry, "priority") && script::number(entry, "priority") == priority) {
            // With entries 1 "A", 2 "B" and 2 "C", priority 2 gives "C". A matching entry without
            // a text gives an empty string, not the default.
            result = script::text(entry, "value").value_or("");
        }
    }
    return result;
}

int32_t NpcFollowerEntity::GetSvtChangeValueInt(std::string_view key, int32_t priority, int32_t defaultValue) const {
    // The default travels as text and is read back: without a matching entry -1 becomes "-1" and
    // then -1 again. It also stands in for a text that is no number.
    auto text = GetSvtChangeValueString(key, priority, std::to_string(defaultValue));
    return script::readNumber(text).value_or(defaultValue);
}

// ---- who is offered
bool NpcFollowerReleaseEntity::IsEnable() const { return CondType::IsOpen(condType, condTargetId, condValue); }

std::vector<Ref<NpcFollowerEntity>> NpcFollowerMaster::GetQuestEntitiyList(int32_t questId, int32_t questPhase) const {
    std::vector<Ref<NpcFollowerEntity>> offered;
    for (auto row : byPhase_.of(*this, pairKey(questId, questPhase))) {
        // A release row is optional. Without one the support is offered, with one its condition
        // decides.
        auto release = table<NpcFollowerReleaseMaster>().GetEntityFromId(row->id, questId, questPhase);
        if (!release || release->IsEnable()) offered.push_back(row);
    }
    sortRowsDown(offered, &NpcFollowerEntity::priority);
    return offered;
}

static Ref<FollowerInfo> supportOf(const NpcFollowerEntity& row) { // nothing when its servant is missing
    // leaderSvtId is the id of an npcSvtFollower row; that row's svtId names the servant itself.
    auto servant = table<NpcServantFollowerMaster>().getEntityFromId(row.leaderSvtId);
    if (!servant) return {};
    auto support = servant->getFollowerInfo(row.id, row.questId, row.questPhase, row.GetDispLimitCnt());
    // Just the first equipment id is used. An empty list or an unknown id leaves the support
    // without equipment.
    auto equip =
        row.svtEquipIds.isEmpty() ? nullptr : table<NpcServantEquipMaster>().getEntityFromId(row.svtEquipIds[0]);
    if (equip) support->SetEquipInfoForNpc(make<EquipTargetInfo>(equip->svtId, equip->limitCount, equip->lv));
    return support;
}

std::vector<Ref<FollowerInfo>> NpcFollowerMaster::GetQuestFollowerList(int32_t questId, int32_t questPhase) const {
    std::vector<Ref<FollowerInfo>> supports;
    for (auto& row : GetQuestEntitiyList(questId, questPhase)) {
        auto support = supportOf(*row);
        // A row whose servant is missing is left out, so the list can be shorter than that of
        // GetQuestEntitiyList.
        if (!support) continue;
        // Set here and not in supportOf, so a support from GetFollower doesn't get this index.
        support->npcInitIdx = row->GetEventDeckIndex();
        supports.push_back(support);
    }
    return supports;
}

Ref<FollowerInfo> NpcFollowerMaster::GetFollower(int32_t questId, int32_t questPhase, int64_t followerId) const {
    // Looks the row up by its key and doesn't ask the release condition, so it also finds a
    // support that the list leaves out.
    auto row = getEntityFromId(followerId, questId, questPhase);
    return row ? supportOf(*row) : nullptr;
}

// ---- one servant
Ref<NpcFollowerEntity> NpcServantFollowerEntity::GetNpcFollowerEntity(int64_t followerId, int32_t questId,
                                                                      int32_t questPhase) const {
    return table<NpcFollowerMaster>().getEntityFromId(followerId, questId, questPhase);
}

// The first name found counts: the hidden one, the one from the script, the row's own, and last
// the servant's at this limitCount. An unknown servant gives an empty name.
std::string NpcServantFollowerEntity::GetFollowerName(int64_t followerId, int32_t questId, int32_t questPhase) const {
    if (IsHideSupport(flag)) return text("SERVANT_HIDE_NAME");
    auto change = table<ServantChangeMaster>().GetEnableEntity(svtId);
    auto support = GetNpcFollowerEntity(followerId, questId, questPhase);
    // The script is asked with the priority of the servant change in force, so without such a
    // change its names have no effect.
    auto changed = change && support ? support->GetServantName(change->priority, "") : "";
    // An empty name from the script counts as none.
    if (!changed.empty()) return changed;
    // The text "NONE" marks a row without a name of its own.
    if (name != "NONE") return name;
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    return servant ? servant->getName(limitCount) : "";
}

int32_t NpcServantFollowerEntity::GetFollowerTreasureDeviceId(int64_t followerId, int32_t questId,
                                                              int32_t questPhase) const {
    auto change = table<ServantChangeMaster>().GetEnableEntity(svtId);
    auto support = GetNpcFollowerEntity(followerId, questId, questPhase);
    // Here -1 marks that nothing replaces the device, so it can't serve as a replacing id.
    auto changed = change && support ? support->GetServantTd(change->priority, -1) : -1;
    return changed != -1 ? changed : treasureDeviceId;
}

List<int32_t> NpcServantFollowerEntity::allPassiveSkills() const {
    List<int32_t> skills;
    // The call below fills these as well, but just the skills are needed.
    List<std::string> titles, explanations;
    auto player = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
    player->getPassiveSkillInfo(skills, titles, explanations, -1, false);
    if (passiveSkill.isEmpty()) return skills;
    if (skills.isEmpty()) return passiveSkill;
    // Extends a copy, so neither source list changes. The collection's skills come first and
    // duplicates stay: 1, 2 and 2, 3 give 1, 2, 2, 3.
    auto all = skills.copy();
    all.own().insert(all.own().end(), passiveSkill.begin(), passiveSkill.end());
    return all;
}

Ref<FollowerInfo> NpcServantFollowerEntity::getFollowerInfo(int64_t followerId, int32_t questId, int32_t questPhase,
                                                            int32_t dispLmtCnt) const {
    auto entry = make<ServantLeaderInfo>();
    // No player stands behind this support, so the id of its npcFollower row takes the place of
    // the user's.
    entry->userId = followerId;
    entry->svtId = svtId;
    entry->limitCount = limitCount;
    // From 11 on the number replaces all four looks. Below that they stay as the new entry has
    // them, while limitCount comes from the row in both cases.
    if (dispLmtCnt >= 11) { // a costume
        entry->imageLimitCount = entry->dispLimitCount = dispLmtCnt;
        entry->commandCardLimitCount = entry->iconLimitCount = dispLmtCnt;
    }
    entry->lv = lv;
    entry->hp = hp;
    entry->atk = atk;
    entry->skillId1 = skillId1;
    entry->skillId2 = skillId2;
    entry->skillId3 = skillId3;
    entry->skillLv1 = skillLv1;
    entry->skillLv2 = skillLv2;
    entry->skillLv3 = skillLv3;
    entry->classPassive = allPassiveSkills();
    entry->treasureDeviceId = GetFollowerTreasureDeviceId(followerId, questId, questPhase);
    entry->treasureDeviceLv = treasureDeviceLv;
    // Adds the NPC mark to the row's own bits, which stay readable in npcFlag.
    entry->npcFlag = flag | int32_t(FlagField::NPC);

    auto support = make<FollowerInfo>();
    support->userId = followerId;
    // The row's flag decides between the two NPC types, so a support without a treasure device is
    // known by its type too.
    support->type = int32_t(IsNotUsedTreasureDevice(flag) ? Follower::Type::NPC_NO_TD : Follower::Type::NPC);
    support->userName = GetFollowerName(followerId, questId, questPhase);
    support->userSvtLeaderHash = {entry};
    support->eventUserSvtLeaderHash = {entry}; // one entry, whatever list is asked
    // This is the id of the servant's row, while userId above is that of the support's row; the
    // two come from different tables.
    support->npcFollowerSvtId = id;
    return support;
}
}
