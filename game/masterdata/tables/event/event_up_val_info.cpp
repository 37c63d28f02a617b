#include "game/masterdata/tables/event/event_up_val_info.h"
#include "engine/core/log.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_phase.h"

namespace game {
using engine::notBuilt;

EventUpValSetupInfo::EventUpValSetupInfo(int32_t questId, int32_t questPhase, int32_t eventId)
    : isQuestStart_(true),
      questId_(questId),
      eventIds_{eventId} {
    auto phase = DataManager::getMasterData<QuestPhaseMaster>().getEntityFromId(questId, questPhase);
    questTraits_[0] = phase ? phase->getPrioredIndividuality() : List<int32_t>();
    AnalyzeInfo(false);
}

EventUpValSetupInfo::EventUpValSetupInfo(const List<int32_t>& eventIds, bool ignoreFlg) : eventIds_(orEmpty(eventIds)) {
    AnalyzeInfo(ignoreFlg);
}

void EventUpValSetupInfo::AnalyzeInfo(bool) {
    notBuilt("EventFilterMaster.getEntityFromId");
    notBuilt("ServantFilterMaster.getEnableIdList");
    servantFilterEventIds_ = equipFilterEventIds_ = supportFilterEventIds_ = supportEquipFilterEventIds_ = eventIds_;
    AnalyzeInfoCampaign();
}

void EventUpValSetupInfo::AnalyzeInfoCampaign() { notBuilt("EventCampaignMaster.GetCombineEventCampaigns"); }

const List<int32_t>& EventUpValSetupInfo::GetQuestPhaseIndividualList(int32_t eventId) {
    auto [entry, isNew] = questTraits_.try_emplace(isQuestStart_ ? 0 : eventId);
    if (isNew) {
        auto quests = DataManager::getMasterData<QuestGroupMaster>().GetQuestIdListByEventId(eventId);
        entry->second = List<int32_t>(DataManager::getMasterData<QuestPhaseMaster>().GetIndividualityList(quests));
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
    auto& groups = DataManager::getMasterData<FunctionGroupMaster>();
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
        default: notBuilt("ItemMaster.GetIndividualityList");
        }
    }
    return all;
}
}
