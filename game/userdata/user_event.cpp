/*
 * Answers what a player has reached in events by reading the player tables and, for races and
 * board games, joining them with master tables. A single answer is looked up by its full key,
 * while lists and totals scan the rows and keep those of the asked user. Methods without a user
 * argument take the current player from userId(), except getEntityFromEventIdAndDay, which ignores
 * the user. Limits from BalanceConfig are applied to results only; nothing here writes to a stored
 * row.
 */
#include "game/userdata/user_event.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_board_game.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_race.h"
#include <algorithm>
#include <map>
#include <numeric>

namespace game {
// The names given to REFLECT and TABLE are the keys of the JSON rows, so they must stay as the
// data spells them, even where a class is named differently, as with "userEventSuperBoss".
REFLECT(UserEventEntity, userId, eventId, value, flag, tutorial, scriptFlag, updatedAt)
TABLE(UserEventMaster, "userEvent")
REFLECT(UserEventPointEntity, userId, eventId, groupId, value)
TABLE(UserEventPointMaster, "userEventPoint")
REFLECT(UserEventRaidEntity, userId, eventId, day, damage)
TABLE(UserEventRaidMaster, "userEventRaid")
REFLECT(UserSuperBossEntity, userId, eventId, superBossId, damage)
TABLE(UserSuperBossMaster, "userEventSuperBoss")
REFLECT(UserEventRaceEntity, userId, eventId, termId, points)
TABLE(UserEventRaceMaster, "userEventRace")
REFLECT(UserEventBoardGameTokenEntity, userId, eventId, tokenId, num)
TABLE(UserEventBoardGameTokenMaster, "userEventBoardGameToken")

template<class Table> static auto rowsOf(const Table& table, int64_t userId) {
    auto list = table.getEntitys();
    // Erases from a copy of the list; the table itself keeps the rows of other users.
    std::erase_if(list, [&](auto& row) { return row->userId != userId; });
    return list;
}

// ---- the event as a whole
Ref<UserEventEntity> UserEventMaster::getEntityFromId(int64_t userId, int32_t eventId) const {
    auto row = getEntityFromIdNull(userId, eventId);
    // The fresh row is not added to the table, so two calls for an unknown event give two distinct
    // objects.
    return row ? row : make<UserEventEntity>(userId, eventId);
}
std::vector<Ref<UserEventEntity>> UserEventMaster::getList(int64_t userId) const { return rowsOf(*this, userId); }
std::vector<Ref<UserEventEntity>> UserEventMaster::getList() const { return getList(userId()); }

// ---- points
UserEventPointMaster::Row UserEventPointMaster::getEntityFromId(int64_t userId, int32_t eventId,
                                                                int32_t groupId) const {
    auto row = GetEntityFromEventIdWithGroupId(userId, eventId, groupId);
    return row ? row : make<UserEventPointEntity>(userId, eventId, groupId);
}
// Gives the stored value without a limit; GetEventPoint and GetEventActivityPoint clamp it, each
// to its own maximum.
int64_t UserEventPointMaster::GetPoint(int64_t userId, int32_t eventId, int32_t groupId) const {
    auto row = GetEntityFromEventIdWithGroupId(userId, eventId, groupId);
    return row ? row->value : 0;
}
int64_t UserEventPointMaster::GetEventPointTotal(int64_t userId, int32_t eventId) const {
    int64_t total = 0;
    for (auto& row : rows()) {
        // Each row is clamped before it is added, so the sum may pass the limit: with a limit of
        // 100, groups of 80 and 150 give 80 + 100 = 180.
        if (row.userId == userId && row.eventId == eventId)
            total += std::min(row.value, BalanceConfig::UserPointEventMax);
    }
    return total;
}
static int64_t ownPoint(int32_t eventId, int32_t groupId) {
    return table<UserEventPointMaster>().GetPoint(userId(), eventId, groupId);
}
int64_t UserEventPointMaster::GetEventPoint(int32_t eventId, int32_t groupId) {
    return std::min(ownPoint(eventId, groupId), BalanceConfig::UserPointEventMax);
}
int64_t UserEventPointMaster::GetEventActivityPoint(int32_t eventId) {
    // Reads the same group 0 row as GetEventPointNoGroup, but holds it to a different limit.
    return std::min(ownPoint(eventId, 0), BalanceConfig::UserEventActivityPointMax);
}

// ---- damage
template<class Table> static int64_t totalDamage(const Table& table, int32_t eventId, int64_t highest) {
    int64_t total = 0;
    for (auto& row : table.rows()) {
        if (row.userId == userId() && row.eventId == eventId) total += row.damage;
    }
    // Here the sum is clamped and not the single rows: with a limit of 100, damages of 80 and 150
    // add up to 230 and give 100.
    return std::min(total, highest);
}
int64_t UserEventRaidMaster::getTotalDamagePoint(int32_t eventId) const {
    return totalDamage(*this, eventId, BalanceConfig::UserRaidDamagePointMax);
}
int64_t UserEventRaidMaster::getDamagePoint(int32_t eventId, int32_t day) const {
    auto row = getEntityFromId(userId(), eventId, day);
    return row ? std::min(row->damage, BalanceConfig::UserRaidDamagePointMax) : 0;
}
Ref<UserEventRaidEntity> UserEventRaidMaster::getEntityFromEventIdAndDay(int32_t eventId, int32_t day) const {
    for (auto& row : rows()) {
        // The user is not compared, so the first match in table order wins.
        if (row.eventId == eventId && row.day == day) return &row;
    }
    return nullptr;
}
int64_t UserSuperBossMaster::getTotalDamagePoint(int32_t eventId) const {
    return totalDamage(*this, eventId, BalanceConfig::UserSuperBossDamagePointMax);
}

// ---- races
static List<int32_t> groupsOfRace(int32_t eventId, int32_t term) { // absent for an unknown race
    auto race = table<EventRaceMaster>().getEntityFromId(eventId, term);
    return race ? race->groupIds : List<int32_t>();
}
static int32_t groupCount(int32_t eventId) { return table<EventPointGroupMaster>().getEventJoinGroupNum(eventId); }
List<int64_t> UserEventRaceMaster::GetUserRacePoints(int32_t eventId, int32_t term) const {
    auto row = getEntityFromId(userId(), eventId, term);
    // Without a row the zeros are as many as the event has point groups, so callers can still
    // index by group.
    return row ? row->points : List<int64_t>::sized(size_t(groupCount(eventId)));
}
int64_t UserEventRaceMaster::GetTotalRacePointInTerm(int32_t eventId, int32_t term) const {
    // A row may lack its list, which then sums to 0. The int64_t start value makes accumulate add
    // in 64 bits.
    auto points = orEmpty(GetUserRacePoints(eventId, term));
    return std::accumulate(points.begin(), points.end(), int64_t(0));
}
// Adds up points per group over all terms of both events and keeps the leader while adding, which
// holds as long as points are not negative. With groups 5 and 3 at 30 and 15 in one event, and 3
// and 5 at 25 and 10 in the other, both end at 40 and 3 wins as the lower id. A total of 0 never
// beats the starting best of 0, so the leader stays 0 until somebody scores.
int32_t UserEventRaceMaster::GetTotalMostProgressedGroupId(int32_t eventId, int32_t baseEventId) const {
    std::map<int32_t, int64_t> totals;
    int32_t leader = 0;
    int64_t best = 0;
    for (auto& row : rows()) {
        if (row.userId != userId() || (row.eventId != eventId && row.eventId != baseEventId)) continue;
        auto groups = groupsOfRace(row.eventId, row.termId);
        if (!groups || !row.points) continue;
        // Points are matched to groups by position, and the shorter list sets the end.
        for (size_t i = 0; i < std::min(groups.size(), row.points.size()); ++i) {
            auto total = totals[groups[i]] += row.points[i];
            if (total > best || (total == best && groups[i] < leader)) leader = groups[i];
            best = std::max(best, total);
        }
    }
    return leader;
}

// ---- board games
static int32_t gamesOfToken(int32_t eventId, int32_t tokenId) { // flags; 0 for an unknown token
    auto token = table<EventBoardGameTokenMaster>().getEntityFromId(eventId, tokenId);
    return token ? token->flag : 0;
}
std::vector<Ref<UserEventBoardGameTokenEntity>> UserEventBoardGameTokenMaster::GetList(int64_t userId) const {
    return rowsOf(*this, userId);
}
std::vector<Ref<UserEventBoardGameTokenEntity>> UserEventBoardGameTokenMaster::GetList() const {
    return GetList(userId());
}
bool UserEventBoardGameTokenMaster::IsHavingToken(int32_t tokenId) const {
    return std::ranges::any_of(GetList(), [&](auto& row) { return row->tokenId == tokenId && row->num > 0; });
}
bool UserEventBoardGameTokenMaster::IsHavingGroupToken(int32_t gameFlagVal, int32_t kindNum) const {
    int32_t kinds = 0;
    for (auto& row : GetList()) {
        // The count rises only for a token that is held and shares a flag with the mask; an
        // unknown token has no flags and never matches. Since the test follows the increment, a
        // kindNum of 0 still needs one matching token.
        if (row->num > 0 && gamesOfToken(row->eventId, row->tokenId) & gameFlagVal && ++kinds >= kindNum) return true;
    }
    return false;
}
}
