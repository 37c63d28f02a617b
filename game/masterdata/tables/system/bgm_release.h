#pragma once
// What unlocks a piece of music in the sound player.
#include "game/masterdata/master_table.h"

namespace game {
struct BgmReleaseEntity : DataEntityBase {
    int32_t bgmId = 0, id = 0, priority = 0;
    int32_t type = 0; // a CondType::Kind, held against every pair of a target and a value
    List<int32_t> targetIds, vals;
    int32_t condGroup = 0, closedMessageId = 0;

    Key getPrimarykey() const override { return key(bgmId, id); }
    REFLECTED(BgmReleaseEntity)
};

class BgmReleaseMaster : public MasterTable<BgmReleaseEntity> {
public:
    using MasterTable::getEntitys;
    List<Ref<BgmReleaseEntity>> getEntitys(int32_t bgmId) const;
};
}
