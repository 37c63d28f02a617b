// What a servant and its equipment bring in events and quests.
#include "engine/core/log.h"
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {

// The equipment's rows; unknown cards are left out.
static std::vector<Ref<UserServantEntity>> wornCards(const List<int64_t>& equipIds) {
    // Keeps the order of the ids and any repeats. No entry is null, so callers may dereference
    // each card without a check.
    std::vector<Ref<UserServantEntity>> cards;
    for (auto id : orEmpty(equipIds)) {
        // An id of 0 or less is dropped without asking the table.
        auto card = id > 0 ? table<UserServantMaster>().getEntityFromId(id) : nullptr;
        if (card) cards.push_back(card);
    }
    return cards;
}

// ---- friend points
static Ref<SkillLvEntity> friendPointSkill(const UserServantEntity& row) {
    // Gives the first skill in list order that has a positive value, not the strongest one. The
    // value and the type are both read through this function, so they describe the same skill.
    for (auto& skill : table<ServantSkillMaster>().getServantSkillList(row.svtId)) {
        if (!skill->isEnable(false) || !skill->isUse(userId(), row.lv, row.limitCount)) continue;
        // Skills are numbered from 1 but getSkillLevel counts from 0: skill 1 reads index 0, which
        // is skillLv1. A number above 3 gives level 0.
        auto level = skill->getSkillLvEntity(row.getSkillLevel(skill->num - 1));
        if (level && level->getFriendPointUpVal() > 0) return level;
    }
    return nullptr;
}
int32_t UserServantEntity::getBaseFriendPointUpVal() const {
    auto skill = friendPointSkill(*this);
    return skill ? skill->getFriendPointUpVal() : 0;
}
FuncList::TYPE UserServantEntity::getBaseFriendPointUpType() const {
    auto skill = friendPointSkill(*this);
    return skill ? FuncList::TYPE(skill->getFriendPointUpType()) : FuncList::TYPE::NONE;
}
// The best single value counts, not the sum: a servant with 10 and cards with 25 and 5 give 25.
int32_t UserServantEntity::getFriendPointUpVal(const List<int64_t>& equipIds) const {
    auto best = getBaseFriendPointUpVal();
    for (auto& card : wornCards(equipIds)) best = std::max(best, card->getBaseFriendPointUpVal());
    return best;
}
// Gives the type of the card that beats the servant and the cards before it. It stays NONE when no
// card does, even if the servant has a bonus of its own; that type comes from
// getBaseFriendPointUpType.
FuncList::TYPE UserServantEntity::getFriendPointUpType(const List<int64_t>& equipIds) const {
    auto best = getBaseFriendPointUpVal();
    auto type = FuncList::TYPE::NONE;
    for (auto& card : wornCards(equipIds)) {
        auto value = card->getBaseFriendPointUpVal();
        // Only a greater value replaces the type, so among equal cards the first one decides. With
        // 10 for the servant and cards of 10, 25 and 25, the type is that of the second card.
        if (value <= best) continue;
        best = value;
        type = card->getBaseFriendPointUpType();
    }
    return type;
}

// ---- bonuses in events
// The levels of all skills that work now: passive ones at level 1, then the active ones.
static std::vector<Ref<SkillLvEntity>> workingSkills(const UserServantEntity& row, bool finishEvent = false) {
    std::vector<Ref<SkillLvEntity>> levels;
    auto add = [&](int32_t id, int32_t lv) {
        // Empty skill slots carry the id 0, and a skill can still be at level 0; neither is looked
        // up. A missing level row is dropped too, so callers get no null.
        auto level = id > 0 && lv > 0 ? table<SkillLvMaster>().getEntityFromId(id, lv) : nullptr;
        if (level) levels.push_back(level);
    };
    List<int32_t> passiveIds;
    // Needed by the call below but not used afterwards.
    List<std::string> titles, explanations;
    row.getPassiveSkillInfo(passiveIds, titles, explanations);
    for (auto id : orEmpty(passiveIds)) add(id, 1);
    List<Ref<SkillInfo>> skills;
    // The two -1 stand for no particular quest and for the stage that the servant displays now.
    row.getSkillInfo(skills, -1, -1, true, finishEvent);
    for (auto& skill : skills) add(skill->id, skill->lv);
    return levels;
}
// All the yes-or-no forms below end here. The skills come from this row, while the three wearer
// values say whom they are judged for: a servant passes itself, and an equipment card is given the
// servant that wears it. The search may stop at the first hit because nothing is recorded; where
// the amounts matter, collect is used instead.
bool UserServantEntity::getBaseEventUpVal(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                                          const Ref<EventUpValSetupInfo>& setupInfo, int32_t baseEventId,
                                          bool finishEvent) const {
    return setupInfo && std::ranges::any_of(workingSkills(*this, finishEvent), [&](auto& level) {
               return level->getEventUpVal(wearersSvtId, wearesLimitCount, wearesDispLimitCount, setupInfo, baseEventId,
                                           true, true);
           });
}
bool UserServantEntity::getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo) const {
    // The null check has to come first, as the event id is read from the setup itself.
    return setupInfo && getEventUpVal(setupInfo, setupInfo->EventId());
}
bool UserServantEntity::getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo, int32_t eventId) const {
    return getBaseEventUpVal(svtId, limitCount, getDispLimitCount(), setupInfo, eventId, false);
}
bool UserServantEntity::getEventUpVal(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                                      const Ref<EventUpValSetupInfo>& setupInfo) const {
    return setupInfo && getBaseEventUpVal(wearersSvtId, wearesLimitCount, wearesDispLimitCount, setupInfo,
                                          setupInfo->EventId(), false);
}
// Here the caller chooses finishEvent; the shorter forms fix it at false.
bool UserServantEntity::getEventUpVal(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                                      const Ref<EventUpValSetupInfo>& setupInfo, int32_t eventId,
                                      bool finishEvent) const {
    return getBaseEventUpVal(wearersSvtId, wearesLimitCount, wearesDispLimitCount, setupInfo, eventId, finishEvent);
}
bool UserServantEntity::getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo, const List<int64_t>& equipIds) const {
    // The ids are turned into rows once, then the form that takes rows does the work.
    return getEventUpVal(setupInfo, wornCards(equipIds));
}
bool UserServantEntity::getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo,
                                      const std::vector<Ref<UserServantEntity>>& equipServentEntityList) const {
    if (!setupInfo) return false;
    // The servant's own skills are asked first, and the cards only if those bring nothing. Each
    // card is asked with this servant as the wearer, so a bonus tied to certain servants depends
    // on svtId here and not on the card's own.
    return getEventUpVal(setupInfo) || std::ranges::any_of(equipServentEntityList, [&](auto& card) {
               // This list comes from the caller and, unlike the result of wornCards, may hold
               // nulls.
               return card && card->getEventUpVal(svtId, limitCount, getDispLimitCount(), setupInfo);
           });
}
List<bool> UserServantEntity::getEventUpValList(const Ref<EventUpValSetupInfo>& setupInfo) const {
    return getEventUpValList(svtId, limitCount, getDispLimitCount(), setupInfo);
}
// One answer for each entry of the setup's event list, in the same order, so the two can be read
// side by side by index. No setup gives a list without answers.
List<bool> UserServantEntity::getEventUpValList(int32_t wearersSvtId, int32_t wearesLimitCount,
                                                int32_t wearesDispLimitCount,
                                                const Ref<EventUpValSetupInfo>& setupInfo) const {
    List<bool> byEvent;
    if (!setupInfo) return byEvent;
    for (auto eventId : orEmpty(setupInfo->EventIdList()))
        byEvent.add(getBaseEventUpVal(wearersSvtId, wearesLimitCount, wearesDispLimitCount, setupInfo, eventId, false));
    return byEvent;
}

// Collects into the record what the servant's and its equipment's skills add.
template<class Ask>
static bool collect(const UserServantEntity& row, const List<int64_t>& equipIds, EventUpValInfo& info, Ask ask) {
    // Asking also writes into the record, so |= is used and no search that stops early: after a
    // first hit, the remaining skills must still add their part.
    auto askAll = [&](const UserServantEntity& card) { // every skill is asked
        bool isAny = false;
        for (auto& level : workingSkills(card)) isAny |= ask(*level);
        return isAny;
    };
    bool isAny = askAll(row);
    for (auto& card : wornCards(equipIds)) {
        // Must come before the card's skills are asked, so that the record names this card while
        // they add to it. The servant's own skills are asked earlier, before any card is named.
        info.SetEquipSvtId(card->svtId);
        isAny |= askAll(*card);
    }
    return isAny;
}
bool UserServantEntity::getEventUpVal(Ref<EventUpValInfo>& info, const Ref<EventUpValSetupInfo>& setupInfo,
                                      const List<int64_t>& equipIds) const {
    // The record is always made anew, and whatever the caller passed in is replaced. The wearer in
    // it is this servant, for its own skills and for those of the cards.
    info = make<EventUpValInfo>(setupInfo, svtId, limitCount, getDispLimitCount(), 0);
    return collect(*this, equipIds, *info,
                   [&](auto& level) { return level.getEventUpVal(info, true, true, false, false); });
}
bool UserServantEntity::GetBonusUpVal(Ref<EventUpValInfo>& info, const Ref<EventUpValSetupInfo>& setupInfo,
                                      const List<int64_t>& equipIds, int32_t questId, int32_t questPhase) const {
    info = make<EventUpValInfo>(setupInfo, svtId, limitCount, getDispLimitCount(), 0);
    auto phase = table<QuestPhaseMaster>().getEntityFromId(questId, questPhase);
    // Without a row for the quest phase no skill is asked and the answer is false, but info
    // already points to a new record.
    return phase && collect(*this, equipIds, *info, [&](auto& level) { return level.GetBonusUpVal(info, phase); });
}

// ---- event servants and campaigns
Ref<EventServantEntity> UserServantEntity::getEventServant() const {
    // The order of the enabled events decides: the first one that lists this servant wins.
    for (auto& event : table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::EVENT_QUEST), true)) {
        if (auto row = table<EventServantMaster>().getEntity(event->id, svtId)) return row;
    }
    return nullptr;
}
// Looks only at the row found by the form above. If the event of that row is missing or not open,
// the result is null, and no later event is tried.
Ref<EventServantEntity> UserServantEntity::getEventServant(bool is_finishedAt) const {
    auto row = getEventServant();
    auto event = row ? table<EventMaster>().getEntityFromId(row->eventId) : nullptr;
    return event && event->IsOpen(is_finishedAt) ? row : nullptr;
}
bool UserServantEntity::IsExchangeSvt() const {
    // Both must hold: a combine campaign with the exchange target is running, and this very row,
    // by its id and not its svtId, is the one that the experience table names.
    return std::ranges::any_of(
               orEmpty(table<EventCampaignMaster>().GetCombineEventCampaigns()),
               [](auto& row) { return CombineAdjustTarget::TYPE::EXCHANGE_SVT_COMBINE_EXP == row->target; }) &&
           id == table<UserCombineExpMaster>().GetUserSvtId();
}

// ---- quests
bool UserServantEntity::getQuestRestriction(const Ref<QuestRestrictionInfo>& info) const {
    // No restriction info means no restriction. The real and the displayed stage are both handed
    // over, since the two can differ.
    return info && info->IsRestriction(svtId, limitCount, getDispLimitCount(), lv);
}
bool UserServantEntity::getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info) const {
    return info && info->IsUniqueServant(svtId);
}
bool UserServantEntity::getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info,
                                                const Ref<PartyListViewItem>& partyItem, int32_t num,
                                                int32_t partyIndex) const {
    return info && info->IsUniqueServant(svtId, partyItem, num, partyIndex);
}
}
