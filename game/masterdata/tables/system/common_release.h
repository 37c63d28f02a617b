#pragma once
// Conditions that several features share. A feature names a release id; the id is open when all conditions of one of
// its groups hold.
#include "game/masterdata/master_table.h"
#include "game/masterdata/row_index.h"

namespace game {
struct CommonReleaseEntity : DataEntityBase {
    int32_t id = 0;       // several rows share one
    int32_t priority = 0; // tells them apart
    int32_t condGroup = 0, condType = 0, condId = 0, condNum = 0;

    Key getPrimarykey() const override { return key(id, priority); }
    REFLECTED(CommonReleaseEntity)
};

class CommonReleaseMaster : public MasterTable<CommonReleaseEntity> {
public:
    List<Ref<CommonReleaseEntity>> getList(int32_t id) const;
    bool IsOpen(const Ref<CommonReleaseEntity>& row) const; // by the row's id; an id without rows is open here
    bool IsOpen(int32_t id) const;                          // an id without rows is closed, here and below
    bool IsAllOpen(int32_t id) const { return IsOpen(id); }

private:
    RowIndex<CommonReleaseEntity> byId_{[](auto& row) -> int64_t { return row.id; }};
    mutable std::vector<int32_t> asking_; // the ids being worked out: one that needs itself is closed
};
}
