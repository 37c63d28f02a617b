#pragma once
// Pictures that take a banner's place once the player has come far enough.
#include "game/masterdata/master_table.h"

namespace game {
struct BannerAddEntity : DataEntityBase {
    enum class DispType : int32_t { EVENT_BANNER = 1, EVENT_SHOP_BANNER = 2 };
    int32_t bannerId = 0, dispType = 0;
    int32_t priority = 0; // the highest whose condition holds counts
    int32_t condType = 0, condTargetId = 0, condNum = 0;
    int32_t overwriteBannerId = 0;

    Key getPrimarykey() const override { return key(bannerId, dispType, priority); }
    REFLECTED(BannerAddEntity)
};

class BannerAddMaster : public MasterTable<BannerAddEntity> {
public:
    int32_t getOverwriteBannerId(int32_t bannerId, int32_t dispType) const; // -1 for none
};
}
