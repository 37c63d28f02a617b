/*
 * Looks up which restrictions name a servant and which of them two servants share. The static
 * methods work on the one loaded table and its cache. GetRestrictionIdList fills that cache per
 * servant on first use, so it must be cleared with ClearRestrictionCacheList once rows change, or
 * old ids are returned.
 */
#include "game/masterdata/tables/system/common_restriction.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(CommonRestrictionEntity, id, targetSvtIds, message)
TABLE(CommonRestrictionMaster, "mstCommonRestriction")

static CommonRestrictionMaster& table() { return table<CommonRestrictionMaster>(); }

bool CommonRestrictionEntity::IsIncludedSvt(int32_t baseSvtId) const {
    // An absent list names nobody.
    return targetSvtIds && std::ranges::find(targetSvtIds, baseSvtId) != targetSvtIds.end();
}

Ref<CommonRestrictionEntity> CommonRestrictionMaster::GetRestrictionEntityFromId(int32_t id) {
    return table().getEntityFromId(id);
}

std::optional<std::string> CommonRestrictionMaster::GetRestrictionMessageFromId(int32_t id) {
    auto row = GetRestrictionEntityFromId(id);
    return row ? std::optional(row->message) : std::nullopt;
}

List<Ref<CommonRestrictionEntity>> CommonRestrictionMaster::GetRestrictionEntityList() {
    List<Ref<CommonRestrictionEntity>> all;
    all.own();
    for (auto& row : table().rows()) all.add(&row);
    return all;
}

List<int32_t> CommonRestrictionMaster::GetRestrictionIdList(int32_t baseSvtId) {
    auto [entry, isNew] = table().cache_.try_emplace(baseSvtId);
    auto& ids = entry->second;
    if (isNew) {
        // A servant under no restriction is kept as an empty list, so the table is not walked
        // again.
        ids.own();
        for (auto& row : table().rows())
            if (row.IsIncludedSvt(baseSvtId)) ids.add(row.id);
    }
    return ids;
}

void CommonRestrictionMaster::ClearRestrictionCacheList() { table().cache_.clear(); }

int32_t CommonRestrictionMaster::GetIncludedRestrictionId(const List<int32_t>& restrictionIds, int32_t baseSvtId) {
    // The order of the given ids decides, and unknown ids are passed over.
    for (auto id : restrictionIds)
        if (auto row = GetRestrictionEntityFromId(id); row && row->IsIncludedSvt(baseSvtId)) return id;
    return -1;
}

int32_t CommonRestrictionMaster::GetIncludedRestrictionIds(int32_t cachedBaseSvtId, int32_t baseSvtId) {
    // If the first servant is in 5 and 7 and the second only in 7, the answer is 7.
    return GetIncludedRestrictionId(GetRestrictionIdList(cachedBaseSvtId), baseSvtId);
}
}
