#pragma once
// What a guide says on the pages of an event's reward screen and in its shop.
#include "game/masterdata/tables/servant/servant_voice.h"

namespace game {
struct EventVoicePlayEntity : DataEntityBase {
    int32_t eventId = 0, slot = 0;
    int32_t idx = 0;                     // of the rows in force the highest counts
    int32_t guideImageId = 0;            // the servant
    int32_t condType = 0, condValue = 0; // the value must be the event
    List<std::string> voiceIds, confirmVoiceIds;
    int64_t startedAt = 0, endedAt = 0; // both belong to it

    Key getPrimarykey() const override { return key(eventId, slot, idx, guideImageId); }

    // What the servant says: whole pieces, chosen by the label of their first line.
    static List<Ref<SvtVoiceInfo>> GetVoiceJson(int32_t svtId, int32_t limitCnt, SvtVoiceType::Type type);
    static VoiceList GetVoiceData(int32_t svtId, int32_t limitCnt, SvtVoiceType::Type type);
    VoiceLines GetEventRewardVoiceList(int32_t svtId, int32_t limitCnt, SvtVoiceType::Type type) const; // by any line
    VoiceList GetEventRewardVoiceRandList(int32_t svtId, int32_t limitCnt) const;
    VoiceList GetEventShopWelcomeVoiceList(int32_t svtId, int32_t limitCnt) const;
    VoiceList GetConfirmVoiceData(int32_t svtId, int32_t limitCnt) const;
    REFLECTED(EventVoicePlayEntity)
};
class EventVoicePlayMaster : public MasterTable<EventVoicePlayEntity> {
public:
    std::vector<Ref<EventVoicePlayEntity>> GetTargetEventIdEntityList(int32_t eventId) const;
    Ref<EventVoicePlayEntity> GetValidEventVoicePlayEntity(int32_t eventId, int32_t slot, int32_t svtId) const;
    // Nothing to say when no row is in force.
    VoiceList GetEventRewardWelcomeVoiceData(Ref<EventVoicePlayEntity>& inForce, int32_t eventId, int32_t slot,
                                             int32_t svtId, int32_t svtLimitCnt) const;
    VoiceList GetShopWelcomeVoiceData(Ref<EventVoicePlayEntity>& inForce, int32_t eventId, int32_t slot, int32_t svtId,
                                      int32_t svtLimitCnt) const;
    VoiceList GetConfirmVoiceData(int32_t eventId, int32_t slot, int32_t svtId, int32_t svtLimitCnt) const;
    static std::string GetVoiceAssetName(int32_t svtId) { return "ChrVoice_" + std::to_string(svtId); }
};
}
