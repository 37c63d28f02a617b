#pragma once
// Battle grounds: the shadow that fighters cast on them, and the traits that they give the field.
#include "game/masterdata/master_table.h"

namespace game {
struct BattleBgEntity : DataEntityBase {
    int32_t id = 0, type = 0;
    int32_t imageId = 0; // the shadow
    int32_t priority = 0;
    List<int32_t> individuality;

    Key getPrimarykey() const override { return key(id, type); }
    REFLECTED(BattleBgEntity)
};

class BattleBgMaster : public MasterTable<BattleBgEntity> {
public:
    int32_t DefaultBgShadowImageId = 1;
    int32_t GetBgShadowImageId(int32_t groundNo, int32_t groundType) const;
    List<int32_t> GetBgIndividuality(int32_t groundNo, int32_t groundType) const; // absent without a row
};
}
