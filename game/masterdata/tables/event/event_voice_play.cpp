#include "game/masterdata/tables/event/event_voice_play.h"
#include "game/common/signed_in.h"
#include "game/masterdata/select_rows.h"

namespace game {
REFLECT(EventVoicePlayEntity, eventId, slot, idx, guideImageId, condType, condValue, voiceIds, confirmVoiceIds,
        startedAt, endedAt)
TABLE(EventVoicePlayMaster)

std::vector<Ref<EventVoicePlayEntity>> EventVoicePlayMaster::GetTargetEventIdEntityList(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}

Ref<EventVoicePlayEntity> EventVoicePlayMaster::GetValidEventVoicePlayEntity(int32_t eventId, int32_t slot,
                                                                             int32_t svtId) const {
    auto now = serverTime();
    auto inForce = selectRows(*this, [&](auto& row) {
        return row.eventId == eventId && row.slot == slot && row.condValue == eventId && row.guideImageId == svtId &&
               row.startedAt <= now && now <= row.endedAt;
    });
    auto last = std::ranges::max_element(inForce, {}, [](auto& row) { return row->idx; });
    return last == inForce.end() ? nullptr : *last;
}
}
