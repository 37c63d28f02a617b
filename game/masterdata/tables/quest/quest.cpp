/*
 * Works out what a quest is called, where it lies, what it costs and when it is open, from its row
 * together with the player's progress, phase details, spot releases and campaigns. Getters that
 * depend on the phase go through ownDetail() and fall back to the row's own field when that gives
 * null. For the cost, GetCampaignCostCalcValue() supplies a rate, getActConsume() applies it and
 * GetCostValueColor() picks the matching text format. Answers can change between calls, as
 * progress, conditions and server time are read anew.
 */
#include "game/masterdata/tables/quest/quest.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_campaign_release.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/quest/quest_behavior.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_check.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
// mIsPhaseDetailed is left out on purpose: it is no column but a mark that
// GetPhaseDetailedEntity() sets on its copies.
REFLECT(QuestEntity, id, name, nameRuby, type, actConsume, spotId, giftId, priority, bannerType, bannerId, iconId,
        giftIconId, charaIconId, forceOperation, afterClear, beforeActionVals, afterActionVals, displayHours,
        intervalHours, chapterId, chapterSubId, chapterSubStr, recommendLv, hasStartAction, flag, noticeAt, openedAt,
        closedAt, consumeType, scriptQuestId)
TABLE(QuestMaster, "mstQuest")

std::string QuestEntity::getQuestName() const {
    // The servant is looked up only for names with a placeholder. Its id comes from charaIconId
    // without the last digit: 12345 means servant 1234 with limit count 5.
    bool namesServant = name.find("{0}") != std::string::npos;
    auto servant = namesServant ? table<ServantMaster>().getEntityFromId(getServantId()) : Ref<ServantEntity>();
    // An unknown servant leaves an empty text in the place of {0}, so the placeholder itself is
    // not shown.
    return namesServant ? formatText(name, servant ? servant->getBattleName(false, -1) : "") : name;
}

// ---- by phase
Ref<QuestPhaseDetailEntity> QuestEntity::GetPhaseDetail() const {
    // A quest without a user row counts as phase 0 before the offset is added.
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), id);
    return GetPhaseDetail((played ? played->getQuestPhase() : 0) + QuestPhaseDetailMaster::PHASE_OFFSET);
}
Ref<QuestPhaseDetailEntity> QuestEntity::GetPhaseDetail(int32_t phaseCnt) const {
    return table<QuestPhaseDetailMaster>().getEntityFromId(id, phaseCnt);
}
// Without a detail row the result is this very object, not a copy, so callers must not change it
// as if it were their own. Called on a copy, it looks up the detail again and takes the phase that
// is next by then.
Ref<QuestEntity> QuestEntity::GetPhaseDetailedEntity() {
    auto detail = GetPhaseDetail();
    if (!detail) return this;
    auto copy = make<QuestEntity>(*this);
    copy->spotId = detail->spotId;
    copy->consumeType = detail->consumeType;
    copy->actConsume = detail->actConsume;
    copy->flag = detail->flag;
    // From here on ownDetail() gives null for the copy, so its getters return the fields set
    // above. Without the mark they would look up the detail again and follow the player's
    // progress.
    copy->mIsPhaseDetailed = true;
    return copy;
}
int32_t QuestEntity::GetConsumeType() const {
    auto detail = ownDetail();
    return detail ? detail->consumeType : consumeType;
}
int32_t QuestEntity::getActConsume(int32_t cost_calc_val) const {
    auto detail = ownDetail();
    auto cost = detail ? detail->actConsume : actConsume;
    // Whole-number division could bring a small cost down to nothing, hence the minimum of 1: cost
    // 20 at 500 gives 10, cost 1 at 500 gives 0 and is raised to 1. A cost of 0 is handled before
    // that, so a free quest stays free.
    return cost_calc_val < 1 || cost == 0 ? cost : std::max(cost * cost_calc_val / 1000, 1);
}
int32_t QuestEntity::getSpotId() const {
    // A spot release goes before the phase's spot, even on a copy that keeps its phase values.
    if (auto moved = table<QuestSpotReleaseMaster>().GetSpotId(id)) return moved;
    auto detail = ownDetail();
    return detail ? detail->spotId : spotId;
}
int32_t QuestEntity::getSpotId(int32_t phase) const {
    if (auto moved = table<QuestSpotReleaseMaster>().GetSpotId(id)) return moved;
    // Asks for the given phase even on a phase-detailed copy, unlike HasFlag() with a phase, where
    // such a copy answers from its own flags.
    auto detail = GetPhaseDetail(phase);
    return detail ? detail->spotId : spotId;
}
bool QuestEntity::HasFlag(Flag f) const {
    auto detail = ownDetail();
    return hasFlag(detail ? detail->flag : flag, f);
}
bool QuestEntity::HasFlag(Flag f, int32_t phaseCnt) const {
    auto detail = mIsPhaseDetailed ? nullptr : GetPhaseDetail(phaseCnt);
    return hasFlag(detail ? detail->flag : flag, f);
}
Ref<QuestConsumeItemEntity> QuestEntity::getItemConsumeEntity() const {
    auto consumed = GetConsumeType();
    // The cost type of the phase decides first, so an item row is not returned while the phase
    // costs no item.
    if (consumed != int32_t(ConsumeType::ITEM) && consumed != int32_t(ConsumeType::AP_AND_ITEM)) return nullptr;
    return table<QuestConsumeItemMaster>().getEntityFromId(id);
}

// ---- names and places
std::string QuestEntity::getChapterSubStr() const {
    // A text of its own wins over the number; chapterSubId is used only when that text is empty.
    if (!chapterSubStr.empty()) return chapterSubStr;
    auto number = HasFlag(Flag::CHAPTER_SUB_ID_JAPANESE_NUMERALS) ? LocalizationManager::ChineseNumber(chapterSubId)
                                                                  : std::to_string(chapterSubId);
    return LocalizationManager::Format("MATERIAL_MAP_CHAPTER_SUB", number);
}
std::string QuestEntity::GetChapterSubTitle() const {
    bool isChapter = GetTypeFlag() == TypeFlag::MAIN && chapterSubId >= 1 && chapterId != 0;
    // Both ends of the range count. Quests in it show the chapter text whatever their type or
    // chapter number.
    bool isFirstPart =
        id >= ConstantMaster::getValue("CHAPTER_F_START_ID") && id <= ConstantMaster::getValue("CHAPTER_F_END_ID");
    return isChapter || isFirstPart ? getChapterSubStr() : getQuestName();
}
int32_t QuestEntity::GetWarId() const {
    // Uses the plain field, so a spot release does not alter the war; GetBgmName() goes through
    // getSpotId() and follows such a move.
    auto spot = table<SpotMaster>().getEntityFromId(spotId);
    auto map = spot ? table<MapMaster>().getEntityFromId(spot->mapId, spot->warId) : nullptr;
    return map ? map->warId : 0;
}
std::optional<std::string> QuestEntity::GetBgmName(int32_t warId) const {
    auto spot = table<SpotMaster>().getEntityFromId(getSpotId());
    auto map = spot ? table<MapMaster>().getEntityFromId(spot->mapId, warId) : nullptr;
    return map ? map->GetPrioredBgmName() : std::nullopt;
}

// ---- time
int64_t QuestEntity::GetRestTime(bool is_itvl) const {
    auto now = serverTime();
    // Both ends belong to the window, but at closedAt itself the rest is 0, which IsOpenByTime()
    // takes as closed.
    if (now < openedAt || now > closedAt) return 0;
    if (!is_itvl) return closedAt - now;
    int64_t open = displayHours * 3600, closed = intervalHours * 3600;
    // Without both lengths there is no cycle, and the quest counts as closed for interval queries.
    if (open == 0 || closed == 0) return 0;
    // Cycles start at openedAt with the open part first. With 2 hours open and 4 closed a cycle
    // lasts 21600 seconds; 25200 seconds after opening, inCycle is 3600 and 3600 seconds remain.
    auto inCycle = (now - openedAt) % (open + closed);
    return inCycle <= open ? open - inCycle : 0;
}
// For a closed quest this is the current time, not the moment when it closed.
int64_t QuestEntity::GetEndTime(bool is_itvl) const { return GetRestTime(is_itvl) + serverTime(); }

// ---- events
bool QuestEntity::IsNeedUseEventQuestSupport() const {
    auto eventId = table<QuestGroupMaster>().GetEventId(id);
    return table<EventDetailMaster>().HasFlag(eventId, EventDetailEntity::Flag::USE_EVENT_SUPPORT_DECK);
}
int32_t QuestEntity::GetCampaignCostCalcValue(int32_t questId, int32_t phase, bool isQuestNoneCleared,
                                              int32_t& fixedVal) {
    using Target = CombineAdjustTarget::TYPE;
    auto quest = table<QuestMaster>().getQuestEntity(questId);
    if (!quest || (ConsumeType::AP != quest->consumeType && ConsumeType::AP_AND_ITEM != quest->consumeType)) return 0;
    auto events = table<EventQuestMaster>().GetEnabledEventCampaignForQuest(questId, phase, 0);
    // The first campaign that passes all the tests decides; later ones are not combined with it.
    for (auto& event : orEmpty(events)) {
        auto campaign = table<EventCampaignMaster>().getData(event->id);
        if (!campaign || !campaign->changesCost()) continue;
        bool isForIt = Target::QUEST_AP == campaign->target ||
                       (Target::QUEST_AP_FIRST_TIME == campaign->target && isQuestNoneCleared);
        auto& releases = table<EventCampaignReleaseMaster>();
        if (!isForIt || !releases.isRelease(event->id, campaign->target)) continue;
        // fixedVal is written only here, so the caller must initialise it. The return value is
        // then the fixed cost too, not a rate, and must not go into getActConsume() before
        // fixedVal has been checked.
        if (campaign->isCostFixed()) fixedVal = campaign->value;
        return campaign->value;
    }
    return 0;
}
std::string QuestEntity::GetCostValueColor(int32_t costCalcVal, bool isOverCost) {
    if (isOverCost) return text("OVER_COST_COLOR");
    // A value below 1 means no campaign, the same limit as in getActConsume(); the bare {0} leaves
    // the number uncoloured.
    return costCalcVal < 1 ? "{0}" : text("CAMPAIGN_COST_COLOR");
}

// ---- the table
std::vector<Ref<QuestEntity>> QuestMaster::GetQuestEntityList(const List<int32_t>& questList) const {
    std::vector<Ref<QuestEntity>> found;
    if (!questList) return found;
    for (auto id : questList) {
        // Unknown ids are skipped, so the result can be shorter than the list; order and
        // duplicates stay.
        if (auto quest = getQuestEntity(id)) found.push_back(quest);
    }
    return found;
}
int32_t QuestMaster::getScriptQuestId(int32_t questId) const {
    auto quest = getQuestEntity(questId);
    // An unknown quest also gets its own id back, so 0 is no sign of failure here.
    return quest && quest->scriptQuestId >= 1 ? quest->scriptQuestId : questId;
}
std::vector<int32_t> QuestMaster::GetQuestIdListWithScriptId(int32_t scriptId) const {
    std::vector<int32_t> ids;
    for (auto& quest : rows()) {
        // A quest that borrows a script is found only under that script: quest 5 with
        // scriptQuestId 3 matches 3, not 5.
        if ((quest.scriptQuestId > 0 ? quest.scriptQuestId : quest.id) == scriptId) ids.push_back(quest.id);
    }
    std::ranges::reverse(ids);
    return ids;
}
bool QuestMaster::CheckBpEnabled(std::vector<int32_t>& questIds) const {
    auto& played = table<UserQuestMaster>();
    for (auto& quest : rows()) {
        auto listed = std::ranges::find(questIds, quest.id);
        if (listed == questIds.end()) continue;
        // The id is removed before the cost type is tested, so quests with other costs leave the
        // list as well. An early return of true keeps the ids of later rows in it.
        questIds.erase(listed);
        if (quest.GetConsumeType() != int32_t(QuestEntity::ConsumeType::RP)) continue;
        if (played.isEntityExistsFromId(userId(), quest.id)) return true;
        if (clsQuestCheck::Instance().CheckQuestPlayableNow(quest.id)) return true;
    }
    return false;
}
int32_t QuestMaster::GetWarIdFromQuestId(int32_t questId) const {
    auto quest = getQuestEntity(questId);
    return quest ? quest->GetWarId() : 0;
}
bool QuestMaster::CheckQuestPhaseWithNoBattle(int32_t questId, int32_t questPhase) const {
    auto quest = getQuestEntity(questId);
    return quest && quest->HasFlag(QuestEntity::Flag::NO_BATTLE, questPhase);
}
// Lets the static getters below answer an unknown quest with 0, NONE or false.
static Ref<QuestEntity> registered(int32_t questId) { return table<QuestMaster>().getQuestEntity(questId); }
int32_t QuestMaster::GetWarIdByQuestId(int32_t questId) { return table<QuestMaster>().GetWarIdFromQuestId(questId); }
int32_t QuestMaster::GetSpotId(int32_t questId) {
    auto quest = registered(questId);
    return quest ? quest->getSpotId() : 0;
}
QuestEntity::TypeFlag QuestMaster::GetQuestType(int32_t questId) {
    auto quest = registered(questId);
    return quest ? quest->GetTypeFlag() : QuestEntity::TypeFlag::NONE;
}
// Tests the flags of the player's next phase; IsQuestPhaseWithNoBattle() tests those of a phase
// that the caller names.
bool QuestMaster::HasFlag(int32_t questId, QuestEntity::Flag flag) {
    auto quest = registered(questId);
    return quest && quest->HasFlag(flag);
}
bool QuestMaster::IsQuestPhaseWithNoBattle(int32_t questId, int32_t questPhase) {
    return table<QuestMaster>().CheckQuestPhaseWithNoBattle(questId, questPhase);
}
}
