#pragma once
// Who receives the player in the shop and where servants are strengthened: changes with the quests the player cleared.
#include "game/masterdata/master_table.h"

namespace game {
struct GuideEntity : DataEntityBase {
    enum class GuideType : int32_t { COMBINE = 1, SHOP = 2 };
    int32_t guideType = 0;
    int32_t priority = 0; // the highest whose quest is cleared counts
    int32_t guideImageId = 0, guideFaceId = 0, guideLimitCount = 0, bgImageId = 0;
    int32_t condQuestId = 0, condQuestPhase = 0; // 0: none, the whole quest

    Key getPrimarykey() const override { return key(guideType, priority); }
    REFLECTED(GuideEntity)
};

class GuideMaster : public MasterTable<GuideEntity> {
public:
    List<Ref<GuideEntity>> getDataListByType(int32_t type) const; // the highest first
    Ref<GuideEntity> getGuideData(int32_t type) const;
};
}
