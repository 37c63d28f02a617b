/*
 * Answers questions about servants from small tables: their traits at each stage, whether a hidden
 * treasure device is due to be revealed, and which list filters are in force. The traits are
 * worked out once in preProcess and afterwards only looked up, so it has to run before
 * GetIndividualityList gives anything. The reveal check and the filters are evaluated at each
 * call, against the player's state or the server's time.
 */
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/common/helpers/condition_groups.h"
#include "game/common/period.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
REFLECT(ServantGroupEntity, id, svtId)
TABLE(ServantGroupMaster, "mstSvtGroup")
REFLECT(ServantIndividualityEntity, svtId, idx, limitCount, individuality)
TABLE(ServantIndividualityMaster, "mstSvtIndividuality")
REFLECT(ServantFlagEntity, svtId, flagId, priority, flagType, targetId, args)
TABLE(ServantFlagMaster, "mstSvtFlag")
REFLECT(ServantFlagReleaseEntity, svtId, flagId, idx, condGroup, condType, targetId, value)
TABLE(ServantFlagReleaseMaster, "mstSvtFlagRelease")
REFLECT(ServantFilterEntity, id, svtIds, name, priority, startedAt, endedAt)
TABLE(ServantFilterMaster, "mstSvtFilter")

// ---- traits by stage
bool ServantIndividualityMaster::preProcess() {
    // Clearing first lets this run again without adding the same traits twice. The servant rows
    // must be loaded by now, since a servant that is not found starts without traits of its own.
    individualityList.clear();
    auto& servants = table<ServantMaster>();
    auto stages = size_t(BalanceConfig::ServantLimitMax) + 1;
    auto add = [&](const ServantIndividualityEntity& row, size_t from, size_t to) {
        auto& byStage = individualityList[row.svtId];
        byStage.resize(stages);
        for (auto stage = from; stage < to; ++stage) {
            auto& traits = byStage[stage];
            // The first row to touch a stage brings in the servant's own traits, and later rows
            // add to them. Own traits 1 and 2, a row for every stage with 5 and a row for stage 2
            // with 7 give 1, 2, 5, 7 at stage 2 and 1, 2, 5 elsewhere.
            if (!traits) {
                auto servant = servants.getEntityFromId(row.svtId);
                traits = servant ? servant->individuality : List<int32_t>();
            }
            // The traits are copied before anything is added, to keep the additions out of the
            // servant row's own list.
            traits = orEmpty(traits).copy();
            for (auto trait : orEmpty(row.individuality)) traits.add(trait);
        }
    };
    for (auto& row : rows()) { // first what holds at every stage
        if (row.limitCount < 0) add(row, 0, stages);
    }
    for (auto& row : rows()) {
        // Rows for a stage above ServantLimitMax are left out, as the table has no slot for them.
        if (row.limitCount >= 0 && size_t(row.limitCount) < stages) add(row, row.limitCount, row.limitCount + 1);
    }
    return true;
}
const List<int32_t>& ServantIndividualityMaster::GetIndividualityList(int32_t svtId, int32_t limitCount) {
    static const List<int32_t> absent;
    auto& all = table<ServantIndividualityMaster>().individualityList;
    auto found = all.find(svtId);
    // The cast turns a negative stage into a huge number, so one comparison covers both ends. The
    // result is a reference into the stored table and must not be kept across another preProcess.
    return found == all.end() || uint32_t(limitCount) >= found->second.size() ? absent : found->second[limitCount];
}

// ---- hidden upgrades
Ref<ServantFlagEntity> ServantFlagMaster::getEntity(int32_t svtId,
                                                    ServantFlagEntity::SvtScriptFlagType flagType) const {
    for (auto& row : rows()) {
        // The first match in table order wins; priority is not consulted.
        if (row.svtId == svtId && flagType == row.flagType) return &row;
    }
    return nullptr;
}
int32_t ServantFlagMaster::getBeforeEnhanceTdId(int32_t svtId, int32_t flagId) const {
    auto row = getEntityFromId(svtId, flagId);
    return row && !row->args.isEmpty() ? row->args[0] : -1;
}
bool ServantFlagReleaseMaster::isSecretTreasureDevice(int32_t svtId) const {
    Ref<ServantFlagEntity> ignored;
    return isSecretTreasureDevice(svtId, ignored);
}
bool ServantFlagReleaseMaster::isSecretTreasureDevice(int32_t svtId, Ref<ServantFlagEntity>& flagRow) const {
    // Cleared up front, so the caller finds a row here only when the result is true.
    flagRow = nullptr;
    auto secret =
        table<ServantFlagMaster>().getEntity(svtId, ServantFlagEntity::SvtScriptFlagType::SECRET_TREASURE_DEVICE_GET);
    if (!secret) return false;
    std::vector<ServantFlagReleaseEntity*> conditions;
    for (auto& row : rows()) {
        if (row.svtId == secret->svtId && row.flagId == secret->flagId) conditions.push_back(&row);
    }
    auto isOpen = [](auto& row) { return CondType::IsOpen(row.condType, row.targetId, row.value); };
    // A flag without condition rows is never due. Otherwise one condition group has to hold, and
    // the reveal must not have happened yet, which keeps it from being due a second time.
    if (conditions.empty() || !holdsAnyGroup(conditions, isOpen) || checkTresureDeviceEffectFlag(svtId, secret->flagId))
        return false;
    flagRow = secret;
    return true;
}
bool ServantFlagReleaseMaster::checkTresureDeviceEffectFlag(int32_t svtId, int32_t flagId) const {
    auto& collection = table<UserServantCollectionMaster>();
    // Each flag has one bit in the player's collection entry: flagId 3 tests 1 << 3, which is 8.
    return collection.getEntityFromId(userId(), svtId)->HasFlag(1 << (flagId & 31));
}

// ---- filters
bool ServantFilterEntity::IsEnable(int64_t nowTime) const {
    if (nowTime == 0) nowTime = serverTime();
    // Both ends count, unlike a costume's period, whose end is excluded.
    return nowTime >= startedAt && nowTime <= endOrNever(endedAt);
}
bool ServantFilterEntity::IsEnableServant(int32_t svtId) const {
    return !svtIds.isEmpty() && std::ranges::find(svtIds, svtId) != svtIds.end();
}
List<int32_t> ServantFilterMaster::getEnableIdList() const {
    // One time is taken for the whole list, so that all filters are judged at the same moment.
    auto now = serverTime();
    auto inForce = getEntitys();
    std::erase_if(inForce, [&](auto& row) { return !row->IsEnable(now); });
    std::ranges::stable_sort(inForce, {}, [](auto& row) { return row->priority; });
    List<int32_t> ids;
    for (auto& row : inForce) ids.add(row->id);
    return ids;
}
bool ServantFilterMaster::IsEnableServant(int32_t svtId, int32_t id) const {
    auto row = getEntityFromId(id);
    return row && row->IsEnableServant(svtId);
}
bool ServantFilterMaster::IsEnableServant(int32_t svtId, const List<int32_t>& ids) const {
    // One matching filter is enough. An absent or empty list matches nobody, and so does an id
    // without a row.
    return std::ranges::any_of(orEmpty(ids), [&](int32_t id) { return IsEnableServant(svtId, id); });
}
}
