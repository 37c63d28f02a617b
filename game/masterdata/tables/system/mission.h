#pragma once
// Simple missions with a gift each.
#include "game/masterdata/master_table.h"

namespace game {
struct GiftEntity;

struct MissionEntity : DataEntityBase {
    int32_t id = 0;
    std::string comment;
    int32_t type = 0; // 3: clear the quest targetId as often as value says
    int32_t targetId = 0, value = 0, giftId = 0, presentMessageId = 0;
    int64_t startedAt = 0, endedAt = 0; // both ends belong to it

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(MissionEntity)
};

class MissionMaster : public MasterTable<MissionEntity> {
public:
    List<Ref<GiftEntity>> getQuestClearGiftList(int32_t questId) const; // what clearing the quest has earned
};
}
