#pragma once
// Smaller things about events: which belong together, factories, days of the login count, information dialogs.
#include "game/masterdata/master_table.h"

namespace game {
struct UsedCount;

struct EventGroupEntity : DataEntityBase {
    int32_t id = 0, eventId = 0; // `id`: the group
    Key getPrimarykey() const override { return key(id, eventId); }
    REFLECTED(EventGroupEntity)
};
class EventGroupMaster : public MasterTable<EventGroupEntity> {
public:
    std::vector<Ref<EventGroupEntity>> GetEntitiesByGroupId(int32_t groupId) const;
    int32_t GetEventGroupId(int32_t eventId) const;     // -1: none
    int32_t GetFirstOpenEventId(int32_t eventId) const; // the lowest id of its group; itself without one
};

// A plant that makes points; its level is how often the player bought it.
struct EventFactoryEntity : DataEntityBase {
    int32_t id = 0, eventId = 0, shopId = 0;
    List<int32_t> lv, calcValues; // what each level adds, in thousandths
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(EventFactoryEntity)
};
class EventFactoryMaster : public MasterTable<EventFactoryEntity> {
public:
    std::vector<Ref<EventFactoryEntity>> GetDatas(int32_t eventId) const;
};

struct TotalLoginEntity : DataEntityBase {
    int32_t eventId = 0, day = 0;
    std::string script;
    Key getPrimarykey() const override { return key(eventId, day); }
    REFLECTED(TotalLoginEntity)
};
class TotalLoginMaster : public MasterTable<TotalLoginEntity> {
public:
    int32_t getNextLoginBonusDay(int32_t totalLoginCnt) const; // days from now
};

struct EventCombineEntity : DataEntityBase { // only from replies
    enum class CalcType : int32_t { ADDITION = 1, MULTIPLICATION, FIXED_VALUE };
    int32_t id = 0, target = 0, value = 0, calcType = 0;
    Key getPrimarykey() const override { return key(id, target); }
    REFLECTED(EventCombineEntity)
};
class EventCombineMaster : public PlayerTable<EventCombineEntity> {
public:
    Ref<EventCombineEntity> GetTargetEntitiyList(int32_t targetType) const; // the first one; of any kind below 1
};

// How often the player used an event's boost item with other players' supports, only from replies.
struct EventBoostItemUsedEntity : DataEntityBase {
    List<Ref<UsedCount>> usedCount;
    int64_t eventId = 0;
    Key getPrimarykey() const override { return key(eventId); }
    Ref<UsedCount> GetUsedCount(int64_t userId) const; // nothing for a player with whom it wasn't used
    REFLECTED(EventBoostItemUsedEntity)
};
class EventBoostItemUsedMaster : public PlayerTable<EventBoostItemUsedEntity> {
public:
    Ref<UsedCount> GetUsedCount(int32_t eventId, int64_t userId) const;
};

// ---- information about campaigns
struct CampaignInformation : Record {
    enum class UrlOpenType : int32_t { NONE, WEBVIEW, BROWSER };
    int32_t urlOpenType = 0, imageId = 0;
    std::string url;
    REFLECTED(CampaignInformation)
};
struct CampaignInfoEntity : DataEntityBase {
    int32_t id = 0;
    List<Ref<CampaignInformation>> script; // the pages
    Key getPrimarykey() const override { return key(id); }
    const List<Ref<CampaignInformation>>& GetInfromation() const { return script; }
    REFLECTED(CampaignInfoEntity)
};
class CampaignInfoMaster : public MasterTable<CampaignInfoEntity> {
public:
    List<Ref<CampaignInformation>> GetInformationById(int32_t id) const;
};

struct EventLocationCampaignEntity : DataEntityBase {
    int32_t eventId = 0;
    List<int32_t> locationGroupIds;
    int32_t giftId = 0, presentMessageId = 0, infoId = 0;
    Key getPrimarykey() const override { return key(eventId); }
    REFLECTED(EventLocationCampaignEntity)
};
class EventLocationCampaignMaster : public MasterTable<EventLocationCampaignEntity> {};
}
