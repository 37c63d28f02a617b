#pragma once
// Which event bonuses a servant and its equipment bring. A setup says for which events, one record collects the
// functions that give a bonus, and each of them spreads over the items that it raises. Skill levels do the collecting
// (battle/skill_lv.h).
#include "game/common/kinds/func_list.h"
#include "game/common/kinds/target.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/function_group.h"

namespace game {
struct ItemEntity;

struct EventUpValSetupInfo : Record {
    EventUpValSetupInfo(int32_t questId, int32_t questPhase, int32_t eventId); // for one quest that is to start
    EventUpValSetupInfo(const List<int32_t>& eventIds, bool ignoreFlg);

    bool IsQuestStart() const { return isQuestStart_; }
    int32_t QuestId() const { return questId_; }
    // The events that count, and those that each kind of list may be filtered by. The single id is the first one or 0.
    const List<int32_t>& EventIdList() const { return eventIds_; }
    const List<int32_t>& ServantFilterEventIdList() const { return servantFilterEventIds_; }
    const List<int32_t>& ServantEquipFilterEventIdList() const { return equipFilterEventIds_; }
    const List<int32_t>& SupportFilterEventIdList() const { return supportFilterEventIds_; }
    const List<int32_t>& SupportEquipFilterEventIdList() const { return supportEquipFilterEventIds_; }
    int32_t EventId() const { return first(eventIds_); }
    int32_t ServantFilterEventId() const { return first(servantFilterEventIds_); }
    int32_t ServantEquipFilterEventId() const { return first(equipFilterEventIds_); }
    int32_t SupportFilterEventId() const { return first(supportFilterEventIds_); }
    int32_t SupportEquipFilterEventId() const { return first(supportEquipFilterEventIds_); }
    const List<int32_t>& ServantFilterIdList() const { return servantFilterIds_; } // absent without any
    // Running campaigns on strengthening, with the servants of each; absent until there is one.
    const List<int32_t>& EventCampaignIdList() const { return campaignIds_; }
    const List<List<int32_t>>& EventCampaignServantIdList() const { return campaignServantIds_; }

    void AnalyzeInfo(bool ignoreFlg);
    void AnalyzeInfoCampaign();
    // The traits of an event's quests, and whether a function that asks for some applies there.
    const List<int32_t>& GetQuestPhaseIndividualList(int32_t eventId);
    static bool IsUpVal(const List<int32_t>& questTraits, const List<int32_t>& wanted);

private:
    static int32_t first(const List<int32_t>& ids) { return ids.isEmpty() ? 0 : ids[0]; }
    bool isQuestStart_ = false;
    int32_t questId_ = 0;
    List<int32_t> eventIds_, servantFilterEventIds_, equipFilterEventIds_, supportFilterEventIds_;
    List<int32_t> supportEquipFilterEventIds_, servantFilterIds_, campaignIds_;
    List<List<int32_t>> campaignServantIds_;
    std::unordered_map<int32_t, List<int32_t>> questTraits_; // by event; 0: of the quest that is to start
};

// One function that gives a bonus.
struct EventDropUpValInfo : Record {
    int32_t eventId = 0;
    Ref<FunctionEntity> funcEntity;
    int32_t individuality = 0; // the trait of the items it raises; for friendship 1: its owner's alone
    bool isEquipUp = false;    // an equipment card brings it
    int32_t addCount = 0, rateCount = 0;

    EventDropUpValInfo(int32_t eventId, Ref<FunctionEntity> function, int32_t individuality = 0)
        : eventId(eventId),
          funcEntity(function),
          individuality(individuality) {}
    void SetAddCount(int32_t count, bool isEquip) {
        addCount = count;
        isEquipUp = isEquip;
    }
    void SetRateCount(int32_t count, bool isEquip) {
        rateCount = count;
        isEquipUp = isEquip;
    }
    FuncList::TYPE GetFuncType() const { return FuncList::TYPE(funcEntity->funcType); }
};

// The same for one item, or once where it raises no items: ready to be added up over a party.
struct EventDropItemUpValInfo : Record {
    int32_t eventId = 0;
    int32_t member = 0; // the place in the party
    Ref<FunctionEntity> funcEntity;
    Ref<FunctionGroupEntity> funcGroupEntity, baseFuncGroupEntity; // its own, and the one under which it is added up
    int32_t baseFuncId = 0;
    FuncList::TYPE baseFuncType = FuncList::TYPE::NONE;
    Target::TYPE targetType = Target::TYPE::SELF;
    int32_t priority = 0;
    Ref<ItemEntity> itemEntity;
    bool isEquipUp = false;
    int32_t addCount = 0, rateCount = 0;

    EventDropItemUpValInfo(int32_t member, const EventDropUpValInfo& drop, bool isEquip);
    EventDropItemUpValInfo(int32_t member, const EventDropUpValInfo& drop, const Ref<ItemEntity>& item);

private:
    EventDropItemUpValInfo(int32_t member, const EventDropUpValInfo& drop);
};

// All bonuses of one servant. The skills of an equipment card are collected while its id is set.
struct EventUpValInfo : Record {
    Ref<EventUpValSetupInfo> setupInfo;
    int32_t svtId = 0, limitCount = 0, dispLimitCount = 0;
    int32_t equipSvtId = 0;
    int32_t npcFlag = 0;
    List<Ref<EventDropUpValInfo>> dropList = orEmpty(List<Ref<EventDropUpValInfo>>());

    EventUpValInfo(Ref<EventUpValSetupInfo> setupInfo, int32_t svtId, int32_t limitCount, int32_t dispLimitCount,
                   int32_t npcFlag)
        : setupInfo(setupInfo),
          svtId(svtId),
          limitCount(limitCount),
          dispLimitCount(dispLimitCount),
          npcFlag(npcFlag) {}
    void SetEquipSvtId(int32_t id) { equipSvtId = id; }
    void ClearEquipSvtId() { equipSvtId = 0; }
    bool IsEmpry() const { return dropList.isEmpty(); }
    bool IsEquipSvtId() const { return equipSvtId > 0; }
    List<Ref<EventDropItemUpValInfo>> GetDropItemList(int32_t member) const;
};
}
