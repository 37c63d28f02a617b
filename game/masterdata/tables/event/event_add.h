#pragma once
// Names and pictures that an event takes on as the player gets on.
#include "game/masterdata/master_table.h"

namespace game {
struct EventAddEntity : DataEntityBase {
    enum class OverwriteType : int32_t { BG_IMAGE = 1, BGM, NAME, BANNER, NOTICE_BANNER };
    int32_t eventId = 0, overwriteType = 0;
    int32_t priority = 0; // the highest whose condition holds counts
    int32_t overwriteId = 0;
    std::string overwriteText;
    int32_t condType = 0, targetId = 0;
    int64_t startedAt = 0, endedAt = 0;

    Key getPrimarykey() const override { return key(eventId, overwriteType, priority); }
    REFLECTED(EventAddEntity)
};

class EventAddMaster : public MasterTable<EventAddEntity> {
public:
    Ref<EventAddEntity> getOverwriteEventAddEntity(int32_t eventId, int32_t overwriteType) const;
};
}
