/*
 * Tells which raid boss of an event is current, how bosses line up in groups and sub groups, and
 * which quests wait for a boss. A boss is identified by event and day, and the damage dealt to it
 * is in a separate totals table under the same key. Progress is not stored here: GetCurrentDay and
 * GetNowGroupIndex work it out from the release conditions of the event's quests and from which of
 * those quests the player has cleared. The list methods filter the whole boss table on each call,
 * and those that need an order sort the list they get back.
 */
#include "game/masterdata/tables/event/event_raid.h"
#include "engine/core/log.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
using Rows = EventRaidMaster::Rows;
REFLECT(TotalEventRaidEntity, eventId, day, totalDamage, defeatedAt)
REFLECT(EventRaidEntity, eventId, day, groupIndex, subGroupIndex, name, maxHp, iconId, bossColor, giftId,
        presentMessageId, loginMessageId, defeatNormaAt, startedAt, endedAt, splitAiMode, splitHp)
TABLE(TotalEventRaidMaster, "totalEventRaid")
TABLE(EventRaidMaster, "mstEventRaid")

// ---- one boss
Ref<TotalEventRaidEntity> EventRaidEntity::getTotalEventRaidEntity() const {
    return table<TotalEventRaidMaster>().getEntityFromId(eventId, day);
}

bool EventRaidEntity::isCleard() const {
    auto total = getTotalEventRaidEntity();
    // Decided by damage against maxHp, not by defeatedAt; without a totals row the boss counts as
    // not beaten.
    return total && total->totalDamage >= maxHp;
}

bool EventRaidEntity::IsValidDefeatedTime() const {
    auto war = table<WarMaster>().getByEventId(eventId);
    // False just for events of the one war named in the config; an event without a war gives true.
    return !war || war->id != BalanceConfig::FesWarId;
}

bool EventRaidEntity::IsJustDefeated() const {
    auto total = getTotalEventRaidEntity();
    auto now = serverTime();
    // The window is open at both ends: neither the moment of defeat nor the moment the effect time
    // runs out is inside it. A defeatedAt of 0 means not defeated.
    return total && total->defeatedAt != 0 && total->defeatedAt < now &&
           now < total->defeatedAt + BalanceConfig::RaidDefeatedEffectTime;
}

engine::Colour colourOf(int32_t rgb) {
    // The shift binds tighter than the mask, so each part is one byte scaled to 0 to 1. For
    // 0xFF8000 red is 1, green 128/255 or about 0.5, and blue 0.
    auto part = [&](int32_t shift) { return float(rgb >> shift & 255) / 255.0f; };
    return {part(16), part(8), part(0), 1};
}

// ---- lists
template<class Fits> static Rows select(const EventRaidMaster& table, Fits fits) {
    Rows found;
    found.own();
    for (auto& row : table.rows())
        if (fits(row)) found.add(&row);
    return found;
}

Rows EventRaidMaster::GetEventRaidEntityArrayFromEventId(int32_t eventId) const {
    return select(*this, [&](auto& row) { return row.eventId == eventId; });
}

Rows EventRaidMaster::GetEventRaidEntityArray(int32_t eventId, int32_t groupIndex) const {
    return select(*this, [&](auto& row) { return row.eventId == eventId && row.groupIndex == groupIndex; });
}

Rows EventRaidMaster::GetCurrentGroupListByEntity(const Row& current) const {
    if (!current) return orEmpty(Rows());
    auto group = GetEventRaidEntityArray(current->eventId, current->groupIndex);
    std::ranges::stable_sort(group.items(), {}, [](auto& row) { return row->day; });
    return group;
}

Rows EventRaidMaster::GetCurrentGroupListByEventId(int32_t eventId) const {
    // The current day comes from quest progress, so this list follows the player and not just the
    // clock. If no boss has that day, the list is empty.
    return GetCurrentGroupListByEntity(getEntityFromId(eventId, GetCurrentDay(eventId)));
}

int32_t EventRaidMaster::GetRaidGorupMax(int32_t eventId) const {
    int32_t highest = 0;
    for (auto& row : GetEventRaidEntityArrayFromEventId(eventId)) highest = std::max(highest, row->groupIndex);
    return highest;
}

int32_t EventRaidMaster::GetSubGroupNow(const Row& current) const {
    if (!current) return 0;
    auto group = GetEventRaidEntityArray(current->eventId, current->groupIndex);
    // The place depends on start order, so the sort must come before the counting loop.
    std::ranges::stable_sort(group.items(), {}, [](auto& row) { return row->startedAt; });
    int32_t place = 0;
    for (auto& row : group) {
        // Bosses of other sub groups are passed over without counting. If the sub group starts at
        // times 100, 200 and 300, the boss starting at 200 gets place 1; GetSubGroupMax gives 3
        // for the same boss.
        if (row->subGroupIndex != current->subGroupIndex) continue;
        if (row->startedAt == current->startedAt) return place;
        ++place;
    }
    return 0;
}

int32_t EventRaidMaster::GetSubGroupMax(const Row& current) const {
    if (!current) return 0;
    auto group = GetEventRaidEntityArray(current->eventId, current->groupIndex);
    return int32_t(
        std::ranges::count_if(group, [&](auto& row) { return row->subGroupIndex == current->subGroupIndex; }));
}

EventRaidMaster::Row EventRaidMaster::GetNextSubGroupEntity(const Row& current) const {
    if (!current) return {};
    auto all = GetEventRaidEntityArrayFromEventId(current->eventId);
    // Puts bosses of one sub group side by side in start order, so the next one is simply the
    // following row.
    std::ranges::stable_sort(all.items(), {},
                             [](auto& row) { return std::tuple(row->groupIndex, row->subGroupIndex, row->startedAt); });
    auto place = std::ranges::find_if(all, [&](auto& row) { return row->day == current->day; });
    // The end test has to come before the increment, as moving past the end is not allowed; the
    // second test covers a current boss that is last.
    if (place == all.end() || ++place == all.end()) return {};
    return (*place)->subGroupIndex == current->subGroupIndex ? *place : nullptr;
}

int32_t EventRaidMaster::GetStartRaidGroupIndex(int32_t eventId) const {
    int32_t highest = 0;
    for (auto& total : table<TotalEventRaidMaster>().rows())
        if (total.eventId == eventId)
            if (auto raid = getEntityFromId(eventId, total.day)) highest = std::max(highest, raid->groupIndex);
    return highest;
}

// ---- quests that wait for a boss
static std::vector<int32_t> questsOf(int32_t eventId) {
    return table<QuestGroupMaster>().GetQuestIdListByEventId(eventId);
}

List<Ref<QuestReleaseEntity>> EventRaidMaster::GetQuestReleaseEntityList(int32_t eventId, int32_t condType,
                                                                         int32_t day) const {
    List<Ref<QuestReleaseEntity>> found;
    found.own();
    for (auto questId : questsOf(eventId))
        for (auto& release : table<QuestReleaseMaster>().getListByQuestID(questId))
            if (release->type == condType && release->targetId == eventId && (day <= 0 || release->value == day))
                found.add(release);
    // GetCurrentDay asks with day 0 and relies on this ascending order to walk the days one after
    // another.
    if (day == 0) std::ranges::stable_sort(found.items(), {}, [](auto& row) { return row->value; });
    return found;
}

List<Ref<QuestReleaseEntity>> EventRaidMaster::GetRaidDeadQuestReleaseEntityList(int32_t eventId, int32_t day) const {
    return GetQuestReleaseEntityList(eventId, int32_t(CondType::Kind::RAID_DEAD), day);
}

List<int32_t> EventRaidMaster::GetQuestIds(int32_t eventId, int32_t condType, int32_t day) const {
    List<int32_t> ids;
    ids.own();
    for (auto& release : GetQuestReleaseEntityList(eventId, condType, day)) ids.add(release->questId);
    return ids;
}

List<int32_t> EventRaidMaster::GetRaidAliveQuestIds(int32_t eventId, int32_t day) const {
    return GetQuestIds(eventId, int32_t(CondType::Kind::RAID_ALIVE), day);
}

int32_t EventRaidMaster::GetRaidDeadQuestId(int32_t eventId, int32_t day) const {
    auto ids = GetQuestIds(eventId, int32_t(CondType::Kind::RAID_DEAD), day);
    // With day 0 this is the quest that waits for the earliest day, because the list is then
    // sorted.
    return ids.isEmpty() ? 0 : ids[0];
}

int32_t EventRaidMaster::GetCurrentDay(int32_t eventId) const {
    auto now = serverTime();
    // Walks the quests that wait for a boss's defeat, earliest day first, and stops at the first
    // one not cleared. With days 1 to 3 and only the quest of day 1 cleared, the result is 2 once
    // boss 2 has started, and 1 before that.
    auto releases = GetRaidDeadQuestReleaseEntityList(eventId, 0);
    int32_t reached = 0;
    for (size_t i = 0; i < releases.size(); ++i) {
        auto day = int32_t(releases[i]->value);
        auto raid = getEntityFromId(eventId, day);
        if (!raid) return reached;
        if (!CondType::IsQuestClear(releases[i]->questId, -1, true)) return now >= raid->startedAt ? day : reached;
        auto event = table<EventMaster>().getEntityFromId(eventId);
        // With the last quest cleared too, its day stays current until the event ends. After that,
        // or if the event has no row, the loop runs out and the result is 0.
        if (i + 1 == releases.size() && event && now < event->endedAt) return day;
        reached = day;
    }
    return 0;
}

int32_t EventRaidMaster::GetCurrentDayOld(int32_t eventId) const {
    auto now = serverTime();
    for (auto& row : GetEventRaidEntityArrayFromEventId(eventId))
        if (row->startedAt <= now && now < row->endedAt) return row->day;
    return 0;
}

int32_t EventRaidMaster::GetNowGroupIndex(int32_t eventId, int32_t raidCountMax) const {
    // A negative maximum asks for the highest group index in the table.
    if (raidCountMax < 0) raidCountMax = GetRaidGorupMax(eventId);
    if (raidCountMax < 1) return 0;
    constexpr auto groupDead = CondType::Kind::RAID_GROUP_DEAD;
    std::unordered_map<int64_t, int32_t> questOfGroup;
    for (auto questId : questsOf(eventId))
        for (auto& release : table<QuestReleaseMaster>().getListByQuestID(questId))
            if (groupDead == release->type) {
                // The first quest found for a group is kept, as try_emplace leaves an existing
                // entry alone. The break ends the search within this quest's releases, so a quest
                // stands for one group at most.
                questOfGroup.try_emplace(release->value, questId);
                break;
            }
    int32_t group = EventRaidEntity::SUB_GROUP_INDEX_START;
    // Moves on while a group is beaten and its quest cleared. The contains test must precede the
    // subscript, which would otherwise insert quest 0 for an unknown group. If all groups up to
    // the maximum pass, the result is one above it: 4 for a maximum of 3.
    while (group <= raidCountMax && CondType::IsOpen(groupDead, eventId, group) && questOfGroup.contains(group) &&
           CondType::IsQuestClear(questOfGroup[group]))
        ++group;
    return group;
}
}
