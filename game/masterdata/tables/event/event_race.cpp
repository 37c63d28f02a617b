/*
 * Answers how a race between groups stands, from three tables: the terms with their groups and
 * goals, the results with start and end times, and the point totals. Rates and goal checks set a
 * group's total against its goal, while goal counts and rankings go by the end time of its result
 * row and the server clock. The two can therefore disagree for a group at a given moment. The term
 * queries reach the other two tables through results() and totals(), and a lookup that finds no
 * row yields a neutral value such as 0, false or -1.
 */
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/userdata/user_event.h"

namespace game {
REFLECT(EventRaceEntity, eventId, termId, name, groupIds, goalPoints, autoGoalsAts, giftIds, presentMessageIds,
        bonusGiftId, bonusMessageId)
TABLE(EventRaceMaster, "mstEventRace")
REFLECT(EventRaceResultEntity, eventId, termId, groupId, startedAt, endedAt)
TABLE(EventRaceResultMaster, "mstEventRaceResult")
REFLECT(TotalEventRaceEntity, eventId, termId, groupId, totalPoint)
TABLE(TotalEventRaceMaster, "totalEventRace")

static const EventRaceResultMaster& results() { return table<EventRaceResultMaster>(); }
static const TotalEventRaceMaster& totals() { return table<TotalEventRaceMaster>(); }

// Gives the position of the first match, or -1. The position also serves as an index into the
// lists that run parallel to groupIds, so those lists must keep the same order.
template<class T> static int32_t placeOf(const List<T>& list, T value) {
    auto all = orEmpty(list);
    auto found = std::ranges::find(all, value);
    return found == all.end() ? -1 : int32_t(found - all.begin());
}

// ---- terms
int32_t EventRaceEntity::GetGroupIdx(int32_t groupId) const { return placeOf(groupIds, groupId); }

std::vector<Ref<EventRaceEntity>> EventRaceMaster::GetRaceEntityList(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}

int32_t EventRaceMaster::GetGroupIndex(int32_t eventId, int32_t termId, int32_t groupId) const {
    auto race = getEntityFromId(eventId, termId);
    return race ? race->GetGroupIdx(groupId) : -1;
}

int32_t EventRaceMaster::GetTermIndex(int32_t eventId, int32_t termId) const {
    // Without this check an unknown term would still get a count and look like a real index.
    if (!getEntityFromId(eventId, termId)) return -1;
    // Counting the smaller term ids makes the index independent of row order: with terms 2, 5 and
    // 9, term 5 gets 1.
    return int32_t(std::ranges::count_if(GetRaceEntityList(eventId), [&](auto& row) { return row->termId < termId; }));
}

float EventRaceMaster::GetGoalRate(int32_t eventId, int32_t termId, int32_t groupId) const {
    auto race = getEntityFromId(eventId, termId);
    auto place = race ? race->GetGroupIdx(groupId) : -1;
    if (place < 0) return 0;
    // The group's place in groupIds selects its own goal. The result is not capped, so 1500 points
    // towards a goal of 1000 give 1.5.
    return float(totals().GetTotalPoint(eventId, termId, groupId)) / float(race->goalPoints[size_t(place)]);
}

bool EventRaceMaster::IsGoal(int32_t eventId, int32_t termId, int32_t groupId) const {
    auto race = getEntityFromId(eventId, termId);
    auto place = race ? race->GetGroupIdx(groupId) : -1;
    // Compares whole points instead of calling GetGoalRate, since float division could turn a
    // total just short of a large goal into 1.
    return place >= 0 && totals().GetTotalPoint(eventId, termId, groupId) >= race->goalPoints[size_t(place)];
}

bool EventRaceMaster::IsReachedPointRateInTerm(int32_t eventId, int32_t termId, int32_t rate) const {
    auto race = getEntityFromId(eventId, termId);
    return race && std::ranges::any_of(race->groupIds, [&](int32_t group) {
               // The comparison is strict: for a rate of 500 a group at exactly half its goal does
               // not count, and one just above does.
               return GetGoalRate(eventId, termId, group) > float(rate) / 1000.0f;
           });
}

int32_t EventRaceMaster::GetGoaledTeamCount(int32_t eventId, int32_t termId, int64_t nowTime) const {
    auto race = getEntityFromId(eventId, termId);
    if (!race) return 0;
    return int32_t(std::ranges::count_if(race->groupIds, [&](int32_t group) {
        auto result = results().getEntityFromId(eventId, termId, group);
        // A group without a result row is not counted, nor is one whose end time equals nowTime.
        return result && result->endedAt < nowTime;
    }));
}

bool EventRaceMaster::IsEveryTeamGoaled(int32_t eventId, int32_t termId) const {
    auto race = getEntityFromId(eventId, termId);
    auto now = serverTime();
    // One group without a result row makes this false. The end moment itself counts as reached
    // here, and a term with an empty group list gives true.
    return race && std::ranges::all_of(race->groupIds, [&](int32_t group) {
               auto result = results().getEntityFromId(eventId, termId, group);
               return result && now >= result->endedAt;
           });
}

// isGoal is settled against the server clock at construction and does not change later, so the
// data is a snapshot to be built anew when time has passed.
EventRaceMaster::GroupRankData::GroupRankData(int32_t groupId, float rate, int64_t goalTime)
    : groupId(groupId),
      rate(rate),
      isGoal(goalTime < serverTime()),
      goalTime(goalTime) {}

std::vector<EventRaceMaster::GroupRankData> EventRaceMaster::getGroupIdData(int32_t eventId, int32_t termId) const {
    std::vector<GroupRankData> groups;
    auto race = getEntityFromId(eventId, termId);
    if (!race) return groups;
    for (int32_t group : race->groupIds) {
        auto result = results().getEntityFromId(eventId, termId, group);
        // Groups that have no result row are left out, so the list can be shorter than groupIds.
        if (result) groups.emplace_back(group, GetGoalRate(eventId, termId, group), result->endedAt);
    }
    // Groups that have finished come first, by earliest goal time; the rest follow by highest
    // rate. Two finished groups are never compared by rate. Ties keep the order of groupIds
    // because the sort is stable.
    std::ranges::stable_sort(groups, [](auto& a, auto& b) {
        if (a.isGoal != b.isGoal) return a.isGoal;
        return a.isGoal ? a.goalTime < b.goalTime : a.rate > b.rate;
    });
    return groups;
}

// ---- results
int32_t EventRaceResultMaster::GetNowTerm(int32_t eventId) const {
    auto& player = table<UserEventRaceMaster>();
    int32_t first = 0, latest = 0;
    for (auto& row : rows()) {
        if (row.eventId != eventId) continue;
        if (first == 0 || row.termId < first) first = row.termId;
        // Comparing the term id first saves the player lookup for terms that cannot raise the
        // result. With terms 1, 2 and 3 and player rows for 1 and 2 this ends at 2; with no player
        // rows the lowest term, 1, is returned.
        if (row.termId > latest && player.isEntityExistsFromId(userId(), eventId, row.termId)) latest = row.termId;
    }
    return latest ? latest : first;
}

int64_t EventRaceResultMaster::GetTargetGoalTime(int32_t eventId, int32_t term, int32_t groupId) const {
    auto result = getEntityFromId(eventId, term, groupId);
    return result ? result->endedAt : 0;
}

int64_t EventRaceResultMaster::getRaceStartedAt(int32_t eventId, int32_t termId) const {
    // The start is read from the first matching row, so it speaks for the whole term only while
    // its groups share one start time.
    auto result = firstRow(*this, [&](auto& row) { return row.eventId == eventId && row.termId == termId; });
    return result ? result->startedAt : 0;
}

List<int32_t> EventRaceResultMaster::GetRankDatas(int32_t eventId, int32_t termId, List<int64_t>& times) const {
    // One clock reading serves the filter, the sort and the times below, so a group that finishes
    // during the call cannot be treated as running in one step and finished in another.
    auto now = serverTime();
    auto finished = selectRows(
        *this, [&](auto& row) { return row.eventId == eventId && row.termId == termId && row.GetRaceTime(now) > 0; });
    std::ranges::stable_sort(finished, {}, [&](auto& row) { return row->GetRaceTime(now); });
    List<int32_t> groups;
    groups.own();
    // Whatever the caller had in times is dropped; afterwards times[i] belongs to groups[i].
    times = {};
    times.own();
    for (auto& row : finished) {
        groups.add(row->groupId);
        times.add(row->GetRaceTime(now));
    }
    return groups;
}

int32_t EventRaceResultMaster::GetRankedGroupId(int32_t eventId, int32_t termId, int32_t rank, int64_t& time) const {
    List<int64_t> times;
    auto groups = GetRankDatas(eventId, termId, times);
    // Running groups have no rank: with two finished groups, rank 2 reads index 1, while ranks 0
    // and 3 give group 0 and time 0.
    bool isTaken = rank >= 1 && size_t(rank) <= groups.size();
    time = isTaken ? times[size_t(rank - 1)] : 0;
    return isTaken ? groups[size_t(rank - 1)] : 0;
}

// ---- points
int64_t TotalEventRaceMaster::GetTotalPoint(int32_t eventId, int32_t termId, int32_t groupId) const {
    auto row = getEntityFromId(eventId, termId, groupId);
    // A group without a row counts as having no points, which makes its goal rate 0.
    return row ? row->totalPoint : 0;
}

std::vector<Ref<TotalEventRaceEntity>> TotalEventRaceMaster::GetTargetTermRaceEntityList(int32_t eventId,
                                                                                         int32_t term) const {
    auto groups = selectRows(*this, [&](auto& row) { return row.eventId == eventId && row.termId == term; });
    sortRows(groups, &TotalEventRaceEntity::groupId);
    return groups;
}
}
