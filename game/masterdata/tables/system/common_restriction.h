#pragma once
// Servants that may not stand in one party, with what the player is told.
#include "game/masterdata/master_table.h"

namespace game {
struct CommonRestrictionEntity : DataEntityBase {
    int32_t id = 0;
    List<int32_t> targetSvtIds; // by base servant
    std::string message;

    Key getPrimarykey() const override { return key(id); }
    int32_t getId() const { return id; }
    const std::string& getMessage() const { return message; }
    bool IsIncludedSvt(int32_t baseSvtId) const;
    REFLECTED(CommonRestrictionEntity)
};

class CommonRestrictionMaster : public MasterTable<CommonRestrictionEntity> {
public:
    static Ref<CommonRestrictionEntity> GetRestrictionEntityFromId(int32_t id);
    static std::optional<std::string> GetRestrictionMessageFromId(int32_t id);
    static List<Ref<CommonRestrictionEntity>> GetRestrictionEntityList();

    // The restrictions of a servant, kept until the cache is cleared: the party's list does so before it asks.
    static List<int32_t> GetRestrictionIdList(int32_t baseSvtId);
    static void ClearRestrictionCacheList();
    // The first restriction that names the servant, or both; -1 for none.
    static int32_t GetIncludedRestrictionId(const List<int32_t>& restrictionIds, int32_t baseSvtId);
    static int32_t GetIncludedRestrictionIds(int32_t cachedBaseSvtId, int32_t baseSvtId);

private:
    std::unordered_map<int32_t, List<int32_t>> cache_;
};
}
