/*
 * Decides whether a servant's look in the collection is overridden, and lists the rows of a
 * material folder. Rows for one number are filtered out of a copy of the table and sorted by
 * falling priority, and the first whose release condition is open sets the display. Callers may
 * start from a collection number or from a player's collection entry, which is first led back to
 * its servant.
 */
#include "game/masterdata/tables/servant/servant_collection.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/common_release.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
REFLECT(ServantCollectionEntity, collectionNo, priority, type, commonReleaseId)
TABLE(ServantCollectionMaster, "mstSvtCollection")
REFLECT(ServantMaterialFolderEntity, id, priority, name, svtId, condQuestId, commonReleaseId)
TABLE(ServantMaterialFolderMaster, "mstSvtMaterialFolder")

bool ServantCollectionEntity::IsOpenCondition() const { return table<CommonReleaseMaster>().IsOpen(commonReleaseId); }
std::vector<Ref<ServantCollectionEntity>> ServantCollectionMaster::GetSortedEntities(int32_t collectionNo) const {
    auto list = getEntitys();
    std::erase_if(list, [&](auto& row) { return row->collectionNo != collectionNo; });
    std::ranges::stable_sort(list, std::ranges::greater(), [](auto& row) { return row->priority; });
    return list;
}
ServantCollectionMaster::EffectType ServantCollectionMaster::GetOverrideDisplayType(int32_t collectionNo) const {
    for (auto& row : GetSortedEntities(collectionNo)) {
        // The first open row wins, so an open row of priority 5 hides an open one of priority 2,
        // while a closed one of priority 9 is passed over.
        if (row->IsOpenCondition()) return row->GetCollectionEffectType();
    }
    return EffectType::INVALID;
}
static Ref<ServantEntity> servantOf(const Ref<UserServantCollectionEntity>& collected) {
    // A null entry gives a null servant, which the callers turn into INVALID or false.
    return collected ? table<ServantMaster>().getEntityFromId(collected->svtId) : nullptr;
}
ServantCollectionMaster::EffectType
ServantCollectionMaster::GetOverrideDisplayType(const Ref<UserServantCollectionEntity>& collected) const {
    auto servant = servantOf(collected);
    return servant ? GetOverrideDisplayType(servant->collectionNo) : EffectType::INVALID;
}
bool ServantCollectionMaster::IsNeedOverrideDisplayType(int32_t collectionNo) const {
    // Asks only whether some row is open, whatever its type, so the answer is true even where the
    // open row's type is NONE.
    return std::ranges::any_of(GetSortedEntities(collectionNo), [](auto& row) { return row->IsOpenCondition(); });
}
bool ServantCollectionMaster::IsNeedOverrideDisplayType(const Ref<UserServantCollectionEntity>& collected) const {
    auto servant = servantOf(collected);
    return servant && IsNeedOverrideDisplayType(servant->collectionNo);
}

std::vector<Ref<ServantMaterialFolderEntity>> ServantMaterialFolderMaster::GetEntityList(int32_t id) const {
    auto list = getEntitys();
    std::erase_if(list, [&](auto& row) { return row->id != id; });
    // A folder id can match several rows, one per servant; equal priorities keep their table
    // order.
    std::ranges::stable_sort(list, std::ranges::greater(), [](auto& row) { return row->priority; });
    return list;
}
}
