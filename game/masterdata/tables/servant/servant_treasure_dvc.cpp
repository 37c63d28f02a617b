/*
 * Finds the treasure device version a servant has in use, describes it, and gives the weights of
 * its voices. getUseEntity() takes the first slot's versions, sorted by priority, and searches
 * them from the highest down with isUse(). That checks level, friendship rank and quest, then
 * passes the result to ServantTreasureDeviceReleaseMaster to be weighed with the version's release
 * rows. The other lookups go by servant or device id and ask no conditions.
 */
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/common/helpers/release_groups.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(ServantTreasureDvcEntity, svtId, num, priority, flag, treasureDeviceId, condQuestId, condQuestPhase, condLv,
        condFriendshipRank, motion, damage, cardId, imageIndex, strengthStatus, createdAt, updatedAt)
TABLE(ServantTreasureDvcMaster, "mstSvtTreasureDevice")
REFLECT(ServantTreasureDeviceReleaseEntity, svtId, num, priority, idx, condType, condTargetId, condNum, condGroup)
TABLE(ServantTreasureDeviceReleaseMaster, "mstSvtTreasureDeviceRelease")
REFLECT(ServantTreasureDeviceDamageEntity, svtId, voiceWeights, voicePrefix)
TABLE(ServantTreasureDeviceDamageMaster, "mstSvtTreasureDeviceDamage")

static Ref<TreasureDvcEntity> deviceOf(int32_t id) { return table<TreasureDvcMaster>().getEntityFromId(id); }
int32_t ServantTreasureDvcEntity::getLevelMax() const {
    auto device = deviceOf(treasureDeviceId);
    // A device that isn't in its table has a highest level of 0.
    return device ? device->maxLv : 0;
}
// The stage is left unnamed because it has no part in the answer; friendshipRank is what counts
// beside the level. A condQuestId below 1 means no quest is asked.
bool ServantTreasureDvcEntity::isUse(int64_t userId, int32_t svtLv, int32_t, int32_t dispLimitCount,
                                     int32_t friendshipRank, int32_t beforeClearQuestId) const {
    bool isReleased = svtLv >= condLv && friendshipRank >= condFriendshipRank &&
                      (condQuestId < 1 ||
                       CondType::IsQuestPhaseClear(userId, condQuestId, condQuestPhase, beforeClearQuestId, false));
    // The base result is passed on even when false, since the release groups are judged together
    // with it.
    return table<ServantTreasureDeviceReleaseMaster>().isUse(svtId, num, priority, dispLimitCount, beforeClearQuestId,
                                                             isReleased);
}
bool ServantTreasureDvcEntity::getEffectExplanation(std::string& tdName, std::string& tdExplanation, int32_t& maxLv,
                                                    int32_t& tdGuageCount, int32_t& tdCardId, int32_t& tdStrengthStatus,
                                                    int32_t tdLv) const {
    // Card and strength status come from this row, not from the device, so they are filled in even
    // when the device is missing and the call returns false.
    tdCardId = cardId;
    tdStrengthStatus = strengthStatus;
    if (auto device = deviceOf(treasureDeviceId))
        return device->getEffectExplanation(tdName, tdExplanation, maxLv, tdGuageCount, tdLv);
    tdName = LocalizationManager::GetUnknownName();
    tdExplanation.clear();
    // Every output is set on this path as well, so the caller isn't left with values from an
    // earlier call.
    maxLv = tdGuageCount = 0;
    return false;
}

std::vector<ServantTreasureDvcMaster::Row> ServantTreasureDvcMaster::getEntityListFromIdNum(int32_t svtId) const {
    std::vector<Row> versions;
    for (auto row : byServant_.of(*this, svtId)) {
        // Versions of other slots are dropped here, so getUseEntity() can't return one.
        // getEntityFromSvtIdDvcId() and getEntityFromSvtIdOnly() do look at all slots.
        if (row->num == 1) versions.push_back(row);
    }
    std::ranges::stable_sort(versions, {}, [](auto& row) { return row->priority; });
    return versions;
}
ServantTreasureDvcMaster::Row ServantTreasureDvcMaster::getUseEntity(int32_t svtId, int64_t userId, int32_t svtLv,
                                                                     int32_t limitCount, int32_t dispLimitCount,
                                                                     int32_t friendshipRank,
                                                                     int32_t beforeClearQuestId) const {
    auto versions = getEntityListFromIdNum(svtId);
    // The search runs from the end of the ascending list, so the highest priority that passes
    // wins. If 1 and 2 both pass, 2 is returned; if none does, null.
    auto found = std::find_if(versions.rbegin(), versions.rend(), [&](auto& row) {
        return row->isUse(userId, svtLv, limitCount, dispLimitCount, friendshipRank, beforeClearQuestId);
    });
    return found == versions.rend() ? nullptr : *found;
}
ServantTreasureDvcMaster::Row ServantTreasureDvcMaster::getEntityFromIDID(int32_t svtId, int32_t dvcId) {
    // Static shortcut for callers that don't hold the table.
    return table<ServantTreasureDvcMaster>().getEntityFromSvtIdDvcId(svtId, dvcId);
}
ServantTreasureDvcMaster::Row ServantTreasureDvcMaster::getEntityFromSvtIdDvcId(int32_t svtId, int32_t dvcId) const {
    for (auto row : byServant_.of(*this, svtId)) {
        // The first match in index order is returned, whatever its slot or priority and whether or
        // not it is released.
        if (row->treasureDeviceId == dvcId) return row;
    }
    return nullptr;
}
ServantTreasureDvcMaster::Row ServantTreasureDvcMaster::getEntityFromSvtIdOnly(int32_t svtId) const {
    auto& found = byServant_.of(*this, svtId);
    // Last means last in index order: neither the priority nor the conditions are looked at.
    return found.empty() ? nullptr : found.back();
}

bool ServantTreasureDeviceReleaseEntity::isUse(int32_t dispLimitCount, int32_t beforeClearQuestId) const {
    // A costume condition compares the form shown for equality with condNum. It is answered here
    // because CondType::IsOpen() below isn't given dispLimitCount.
    if (CondType::Kind::EQUIP_WITH_TARGET_COSTUME == CondType::Kind(condType)) return dispLimitCount == condNum;
    // condTargetId is the quest and condNum the phase. Handling it here lets beforeClearQuestId be
    // taken into account.
    if (CondType::Kind::QUEST_CLEAR == CondType::Kind(condType))
        return CondType::IsQuestPhaseClear(userId(), condTargetId, condNum, beforeClearQuestId, false);
    return CondType::IsOpen(condType, condTargetId, condNum);
}
bool ServantTreasureDeviceReleaseMaster::isUse(int32_t svtId, int32_t num, int32_t priority, int32_t dispLimitCount,
                                               int32_t beforeClearQuestId, bool isBaseResult) const {
    return passesReleaseGroups(
        isBaseResult, 0, [&](int32_t idx) { return getEntityFromId(svtId, num, priority, idx); },
        [&](auto& row) { return row.isUse(dispLimitCount, beforeClearQuestId); });
}
int32_t ServantTreasureDeviceDamageEntity::getWeight(int32_t idx) const {
    // Without a list, or with idx outside it, the weight is 10. With weights 5 and 20, idx 1 gives
    // 20, while idx 2 and idx -1 give 10.
    return voiceWeights && idx >= 0 && size_t(idx) < voiceWeights.size() ? voiceWeights[idx] : 10;
}
}
