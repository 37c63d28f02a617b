#pragma once
// Events and campaigns: when they are announced, run and end, and how the game looks meanwhile. Features stand in the
// event's detail row (event_detail.h).
//
// An event can be open once, or again and again for some hours. `isFinishedAt` asks for the whole event, exchanges and
// rewards included, instead of its quests. Lists come in the table's order unless they say otherwise.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/master_table.h"

namespace game {

struct EventEntity : DataEntityBase {
    enum class EventOpenType : int32_t { ONCE = 1, REPEAT = 2 };
    struct Offset : Record {
        float x = 0, y = 0, z = 0;
        REFLECTED(Offset)
    };
    struct ScriptData : Record { // the look on the quest board from a time on
        int64_t startTime = 0;
        std::string color; // as in HTML
        int32_t imgId = 0, sideSizeOffset = 0;
        Ref<Offset> frameOffset;
        bool isFrameBg = false;
        std::string combineMessageImageId;
        REFLECTED(ScriptData)
    };
    int32_t id = 0, baseEventId = 0;
    int32_t type = 0; // a GameEventType::TYPE
    int32_t openType = 0;
    std::string name, shortName, detail;
    int32_t noticeBannerId = 0, bannerId = 0, iconId = 0, bannerPriority = 0;
    int32_t openHours = 0, intervalHours = 0;
    int64_t noticeAt = 0, startedAt = 0, endedAt = 0, finishedAt = 0, materialOpenedAt = 0;
    List<Ref<ScriptData>> script;
    std::string linkBody;
    int32_t myroomBgId = 0, myroomBgmId = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    int32_t getEventId() const { return id; }
    const std::string& getEventDetail() const { return detail; }
    int32_t getEventBannerID() const { return bannerId; }
    int32_t getEventBannerPriority() const { return bannerPriority; }
    int64_t getEventNoticeAt() const { return noticeAt; }
    int64_t getEventStartedAt() const { return startedAt; }
    int64_t getEventEndedAt() const { return endedAt; }
    int64_t getEventFinishedAt() const { return finishedAt; }
    const std::string& getEventLinkBody() const { return linkBody; }
    const List<Ref<ScriptData>>& GetScriptData() const { return script; }
    Ref<ScriptData> GetScriptDataCondCheck(int64_t now) const; // the first one before any has started
    std::string getEventName() const;                          // which can change with the player's progress
    int32_t getBannerID_OfTime() const;                        // 0 outside the event

    bool IsOpen(bool isFinishedAt) const;
    bool IsOpen(int64_t checkTime, bool isFinishedAt) const;
    int64_t GetRestTime(bool isFinishedAt) const; // until it closes; 0 when closed
    int64_t GetRestTime(int64_t checkTime, bool isFinishedAt) const;
    int64_t GetRestTime(int64_t checkTime, int64_t endTime) const;
    int64_t GetEndTime(bool isFinishedAt) const;
    bool IsEventPeriod(int64_t nowTime) const;    // these two take 0 for now
    bool IsExchangePeriod(int64_t nowTime) const; // from the end of the quests to the end of all

    // Its shop. A player can buy an event open again.
    bool isPurchaseEventOpen() const;
    std::string getPurchaseShopBannerName(const std::string& bannerName) const;
    bool IsClosePurchaseShop() const;
    int64_t GetShopEndTime() const;
    int64_t GetEndTime_ShopOrReward() const;
    int32_t cmpShopClosedAt(const EventEntity& other) const; // below 0: this one stands first
    static bool IsReward(int32_t eventId);                   // whether it has a scene for rewards
    bool IsReward() const { return IsReward(id); }
    REFLECTED(EventEntity)
};

class EventMaster : public MasterTable<EventEntity> {
public:
    using Rows = List<Ref<EventEntity>>;
    List<int32_t> getEventIdList() const;
    // Of a GameEventType::TYPE, or of all for 0.
    Rows GetEntityList(int32_t eventType, bool isOpenGet = false, bool isFinishedAt = true) const;
    Rows GetEnableEntityList(int32_t eventType, bool isFinishedAt) const;
    Rows GetEnabledEntityListFromIds(int32_t eventType, List<int32_t>& ids, int64_t checkTime) const; // takes ids out
    Rows GetFilterEnableEntityList(bool isFinishedAt) const; // those with a filter button last
    Rows GetSortedEntityList() const;                        // events with quests, the latest first
    Rows GetOpenedEventEntityList() const;                   // events with a shop: open, exchanging, others
    bool IsEnableEventShop() const;
    Rows GetEnableExistEventRewardEntityList() const; // open events with pages of rewards

    int32_t GetPointEventImageId(int32_t eventId) const;
    int32_t GetRaidEventImageId(int32_t eventId) const;
    int32_t getMyRoomBgImgId() const; // 0: no open event sets one
    int32_t getMyRoomBgmId() const;
    int32_t GetRaidEnableEventId() const;
    bool IsRaidEnable() const { return GetRaidEnableEventId() > 0; }
    int32_t GetBPEnableEventId() const;
    bool IsBPEnable() const;
    bool IsBPNotification(int64_t checkTime) const;
    List<int32_t> GetEventValUpEventIdList(bool isFinish) const; // with bonus skills; absent without any
    bool IsEnableDetailFlag(int64_t flag) const;
    bool IsEnableFatigueEvent(int32_t& eventId) const;
    std::string GetEventName(int32_t eventId) const;
    std::string GetEventShortName(int32_t eventId) const;

private:
    Ref<EventEntity> firstWith(int64_t detailFlag) const; // of the open events with quests
};
}
