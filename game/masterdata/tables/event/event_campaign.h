#pragma once
// What a campaign makes cheaper or better, and for whom.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventEntity;

struct EventCampaignEntity : DataEntityBase {
    int32_t eventId = 0;
    int32_t target = 0; // a CombineAdjustTarget::TYPE
    int32_t idx = 0;
    List<int32_t> targetIds; // the servants that it is for
    int32_t value = 0, calcType = 0;
    List<int32_t> warIds; // on whose quest boards it shows
    std::string entryCondMessage;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(eventId, target, idx); }
    int32_t getEventId() const { return eventId; }
    int32_t getTarget() const { return target; }
    int32_t getValue() const { return value; }
    // Of what a quest costs: `value` takes its place, or so many thousandths are left. Others leave it alone.
    bool isCostFixed() const;
    bool changesCost() const;
    bool isDispWarId(int32_t warId) const;
    Ref<EventCampaignEntity> Clone() const;
    REFLECTED(EventCampaignEntity)
};

class EventCampaignMaster : public MasterTable<EventCampaignEntity> {
public:
    using Rows = List<Ref<EventCampaignEntity>>;
    enum class FriendPointGetType : int32_t {
        NORMAL,
        FUTURE,
        INCLUDE_MATCH
    }; // running, to come, running to the second

    Ref<EventCampaignEntity> GetTargetEntitiyList(int32_t targetType) const; // the first one; of any kind for 0
    Ref<EventCampaignEntity> getData(int32_t eventId) const;
    Rows getData(int32_t targetType, int32_t eventId) const; // these two are absent without any
    Rows getData(int32_t targetType, const List<Ref<EventEntity>>& events) const;
    Rows GetCombineEventCampaigns() const; // on strengthening, running now; absent without any
    Rows GetFriendPointCampaigns(FriendPointGetType type) const;
    // Copies, grouped by what they do.
    static List<Rows> GetCombineEventCampaigns(const Rows& campaigns);
};
}
