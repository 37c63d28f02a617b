#pragma once
// What a guide says on the pages of an event's reward screen and in its shop.
#include "game/masterdata/master_table.h"

namespace game {
struct EventVoicePlayEntity : DataEntityBase {
    int32_t eventId = 0, slot = 0;
    int32_t idx = 0;                     // of the rows in force the highest counts
    int32_t guideImageId = 0;            // the servant
    int32_t condType = 0, condValue = 0; // the value must be the event
    List<std::string> voiceIds, confirmVoiceIds;
    int64_t startedAt = 0, endedAt = 0; // both belong to it

    Key getPrimarykey() const override { return key(eventId, slot, idx, guideImageId); }
    REFLECTED(EventVoicePlayEntity)
};
class EventVoicePlayMaster : public MasterTable<EventVoicePlayEntity, DataNameKind::EVENT_VOICE_PLAY> {
public:
    std::vector<Ref<EventVoicePlayEntity>> GetTargetEventIdEntityList(int32_t eventId) const;
    Ref<EventVoicePlayEntity> GetValidEventVoicePlayEntity(int32_t eventId, int32_t slot, int32_t svtId) const;
    static std::string GetVoiceAssetName(int32_t svtId) { return "ChrVoice_" + std::to_string(svtId); }
};
}
