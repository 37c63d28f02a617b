/*
 * Adds to the shared AI row the timing rule of enemies, which reads actNum, and a way to get a
 * whole group by its id.
 */
#pragma once
// The actions that enemies choose from.
#include "game/masterdata/tables/battle/ai_base.h"

namespace game {
struct AiEntity : AiBaseEntity {
    int64_t createdAt = 0, updatedAt = 0;

    bool isTiming(AiMoment moment, int32_t actionCount) const override;
    REFLECTED(AiEntity)
};

class AiMaster : public MasterTable<AiEntity> {
public:
    uint32_t priority() const override { return 996; }
    uint32_t WaitCount() const override { return 10'000; }
    static List<Ref<AiEntity>> getListFormGroupId(int32_t id);
};
}
