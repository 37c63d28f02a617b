#pragma once
// The guide who presents the recurring missions, by time.
#include "game/masterdata/master_table.h"

namespace game {
struct MstMissionDisplayInfoEntity : DataEntityBase {
    int32_t id = 0, guideImageId = 0;
    List<std::string> talkIds;
    int32_t guideLimitCount = 0;
    int64_t startedAt = 0, endedAt = 0; // both ends belong to it

    Key getPrimarykey() const override { return key(id); }
    bool isOpenNow() const;
    REFLECTED(MstMissionDisplayInfoEntity)
};

class MstMissionDisplayInfoMaster : public MasterTable<MstMissionDisplayInfoEntity> {
public:
    bool IsOpenNow() const;
    bool IsBefOpenTime() const; // whether one is still to come
};
}
