#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_filter.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/masterdata/tables/shop/item.h"

namespace game {
EventUpValSetupInfo::EventUpValSetupInfo(int32_t questId, int32_t questPhase, int32_t eventId)
    : isQuestStart_(true),
      questId_(questId),
      eventIds_{eventId} {
    auto phase = table<QuestPhaseMaster>().getEntityFromId(questId, questPhase);
    questTraits_[0] = phase ? phase->getPrioredIndividuality() : List<int32_t>();
    AnalyzeInfo(false);
}

EventUpValSetupInfo::EventUpValSetupInfo(const List<int32_t>& eventIds, bool ignoreFlg) : eventIds_(orEmpty(eventIds)) {
    AnalyzeInfo(ignoreFlg);
}

void EventUpValSetupInfo::AnalyzeInfo(bool ignoreFlg) {
    for (auto list :
         {&servantFilterEventIds_, &equipFilterEventIds_, &supportFilterEventIds_, &supportEquipFilterEventIds_})
        *list = orEmpty(List<int32_t>());
    for (auto eventId : eventIds_) {
        auto filter = table<EventFilterMaster>().getEntityFromId(eventId);
        bool isEverywhere = ignoreFlg || !filter;
        if (isEverywhere || !filter->IsServantFilterNoDisp()) {
            servantFilterEventIds_.add(eventId);
            if (isEverywhere || !filter->IsSupportServantFilterNoDisp()) supportFilterEventIds_.add(eventId);
        }
        if (isEverywhere || !filter->IsServantEquipFilterNoDisp()) {
            equipFilterEventIds_.add(eventId);
            if (isEverywhere || !filter->IsSupportServantEquipFilterNoDisp()) supportEquipFilterEventIds_.add(eventId);
        }
    }
    servantFilterIds_ = table<ServantFilterMaster>().getEnableIdList();
    AnalyzeInfoCampaign();
}

void EventUpValSetupInfo::AnalyzeInfoCampaign() {
    auto running = table<EventCampaignMaster>().GetCombineEventCampaigns();
    if (!running) return;
    auto endOf = [](auto& row) {
        auto event = table<EventMaster>().getEntityFromId(row->eventId);
        return event ? event->endedAt : 0;
    };
    // The campaign that ends last stands for its group, for the servants of all of them.
    EventCampaignMaster::Rows heads;
    for (auto& group : EventCampaignMaster::GetCombineEventCampaigns(running)) {
        std::ranges::stable_sort(group.items(), std::greater(), endOf);
        List<int32_t> servants;
        servants.own();
        for (auto& row : group)
            for (auto id : orEmpty(row->targetIds)) servants.add(id);
        group[0]->targetIds = servants;
        heads.add(group[0]);
    }
    std::ranges::stable_sort(heads.items(), {}, [](auto& row) { return std::pair(row->target, -int64_t(row->value)); });
    campaignIds_ = {};
    campaignServantIds_ = {};
    for (auto& row : heads) {
        campaignIds_.add(row->eventId);
        campaignServantIds_.add(row->targetIds);
    }
}

const List<int32_t>& EventUpValSetupInfo::GetQuestPhaseIndividualList(int32_t eventId) {
    auto [entry, isNew] = questTraits_.try_emplace(isQuestStart_ ? 0 : eventId);
    if (isNew) {
        auto quests = table<QuestGroupMaster>().GetQuestIdListByEventId(eventId);
        entry->second = List<int32_t>(table<QuestPhaseMaster>().GetIndividualityList(quests));
    }
    return entry->second;
}

bool EventUpValSetupInfo::IsUpVal(const List<int32_t>& questTraits, const List<int32_t>& wanted) {
    if (wanted.isEmpty()) return true;
    return !questTraits.isEmpty() && Individuality::CheckIndividualities(questTraits, wanted);
}

EventDropItemUpValInfo::EventDropItemUpValInfo(int32_t member, const EventDropUpValInfo& drop)
    : eventId(drop.eventId),
      member(member),
      funcEntity(drop.funcEntity),
      baseFuncId(drop.funcEntity->id),
      baseFuncType(drop.GetFuncType()),
      isEquipUp(drop.isEquipUp),
      addCount(drop.addCount),
      rateCount(drop.rateCount) {
    auto& groups = table<FunctionGroupMaster>();
    funcGroupEntity = baseFuncGroupEntity = groups.getEntityFromId(baseFuncId, eventId);
    if (!funcGroupEntity) return;
    priority = funcGroupEntity->priority;
    if (funcGroupEntity->baseFuncId <= 0) return;
    if (auto base = groups.getEntityFromId(funcGroupEntity->baseFuncId, eventId)) {
        baseFuncGroupEntity = base;
        baseFuncId = funcGroupEntity->baseFuncId;
    }
}

EventDropItemUpValInfo::EventDropItemUpValInfo(int32_t member, const EventDropUpValInfo& drop, bool isEquip)
    : EventDropItemUpValInfo(member, drop) {
    targetType = Target::TYPE(funcEntity->targetType);
    if (baseFuncType != FuncList::TYPE::SERVANT_FRIENDSHIP_UP) return;
    if (drop.individuality == 1)
        targetType = Target::TYPE::SELF;
    else if (!isEquip)
        targetType = Target::TYPE::PT_FULL;
}

EventDropItemUpValInfo::EventDropItemUpValInfo(int32_t member, const EventDropUpValInfo& drop,
                                               const Ref<ItemEntity>& item)
    : EventDropItemUpValInfo(member, drop) {
    itemEntity = item;
}

List<Ref<EventDropItemUpValInfo>> EventUpValInfo::GetDropItemList(int32_t member) const {
    List<Ref<EventDropItemUpValInfo>> all;
    all.own();
    for (auto& drop : dropList) {
        switch (drop->GetFuncType()) {
        case FuncList::TYPE::ADD_STATE:
        case FuncList::TYPE::ADD_STATE_SHORT:
        case FuncList::TYPE::SERVANT_FRIENDSHIP_UP:
        case FuncList::TYPE::ENEMY_ENCOUNT_COPY_RATE_UP:
        case FuncList::TYPE::ENEMY_ENCOUNT_RATE_UP:
            all.add(make<EventDropItemUpValInfo>(member, *drop, IsEquipSvtId()));
            break;
        default:
            for (auto& item : table<ItemMaster>().GetIndividualityList(drop->individuality))
                all.add(make<EventDropItemUpValInfo>(member, *drop, item));
        }
    }
    return all;
}
}
