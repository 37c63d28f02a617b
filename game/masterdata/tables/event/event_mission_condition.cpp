/*
 * Decides whether a player meets the conditions of a mission and how far the count has come. A
 * condition looks for a settled row first, then asks whether a daily mission is inactive, and
 * turns to the live counts of CondType last. getMissionProgress and getProgressNum both follow
 * this order, so a change to it belongs in both. The master finds rows through two indexes, by
 * mission and by missionTargetId, and some of its methods ask the rows found for their progress.
 */
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/net/network_manager.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event_mission.h"

namespace game {
using Kind = CondType::Kind;
using Level = MissionProgressType::Type;
REFLECT(EventMissionConditionEntity, missionId, missionProgressType, priority, id, missionTargetId, condGroup, condType,
        targetIds, targetNum, conditionMessage, closedMessage, flag)
TABLE(EventMissionConditionMaster, "mstEventMissionCondition")

static const UserEventMissionMaster& player() { return table<UserEventMissionMaster>(); }
static Ref<EventMissionEntity> missionOf(const EventMissionConditionEntity& condition) {
    return table<EventMissionMaster>().getEntityFromId(condition.missionId);
}

// ---- one condition
bool EventMissionConditionEntity::IsIgnoreStartCondition() const {
    auto mission = missionOf(*this);
    return mission && mission->IsIgnoreStartCondition();
}

// Leaves the settled row out for a mission that ignores its start condition, so that both callers
// go on to the live counts, just as they do for a player without such a row.
Ref<UserEventMissionFixEntity> EventMissionConditionEntity::settledProgress() const {
    if (IsIgnoreStartCondition()) return {};
    return table<UserEventMissionFixMaster>().GetEntityFromId(userId(), missionId);
}

bool EventMissionConditionEntity::getMissionProgress() const {
    if (auto settled = settledProgress()) return GetUserEventMissionFixProgress(*settled);
    if (IsNotActiveDailyMission()) return false;
    // The three levels named here ask whether the targets are open, the others compare a count.
    // Without targets both ways can pass: all_of over an empty list is true, and a sum of 0
    // reaches a targetNum of 0.
    if (!isOf(Level::REGIST) && !isOf(Level::OPEN_CONDITION) && !isOf(Level::START)) return GetProgNum() >= targetNum;
    return std::ranges::all_of(orEmpty(targetIds),
                               [&](int32_t target) { return CondType::IsOpen(condType, target, targetNum); });
}

// A settled START meets each level but CLEAR, which still needs its number: num 1 against a
// targetNum of 2 fails, num 2 passes. A settled OPEN_CONDITION meets NONE and OPEN_CONDITION, and
// other settled levels meet nothing.
bool EventMissionConditionEntity::GetUserEventMissionFixProgress(const UserEventMissionFixEntity& settled) const {
    switch (Level(settled.progressType)) {
    case Level::START: return !isOf(Level::CLEAR) || settled.num >= targetNum;
    case Level::OPEN_CONDITION: return isOf(Level::NONE) || isOf(Level::OPEN_CONDITION);
    default: return false;
    }
}

bool EventMissionConditionEntity::IsNotActiveDailyMission() const {
    auto mission = missionOf(*this);
    if (!mission || MissionType::Type::DAILY != mission->type) return false;
    if (auto row = player().getEntityFromId(userId(), missionId)) {
        auto& conditions = table<EventMissionConditionMaster>();
        auto chained = conditions.GetEntityFromTargetIdAndCondType(missionTargetId, int32_t(Kind::EVENT_MISSION_CLEAR));
        // A mission is chained when it has an EVENT_MISSION_CLEAR condition under the same
        // missionTargetId. With a row from an earlier day an unchained CLEAR is inactive, while a
        // chained one passes the next line and ends as active further down.
        bool isChained = std::ranges::any_of(chained, [&](auto& other) { return other->missionId == missionId; });
        if (isOf(Level::CLEAR) && !isChained) return !row->IsTodayMissionData();
        if (row->IsTodayMissionData()) return false;
    }
    if (!isOf(Level::START)) return false;
    // The first target names the mission before, and the player needs a row of today for it. With
    // empty targetIds nothing can match, so START is inactive unless the mission's own row is from
    // today.
    return std::ranges::none_of(player().getListFromMissionTargetId(missionTargetId), [&](auto& row) {
        return !targetIds.isEmpty() && row->missionId == targetIds[0] && row->IsTodayMissionData();
    });
}

bool EventMissionConditionEntity::MissionTypeORCond() const {
    return isOneOf(Kind(condType), {Kind::SVT_LEVEL, Kind::SVT_LIMIT, Kind::SVT_FRIENDSHIP});
}

int64_t EventMissionConditionEntity::progressOf(int32_t targetId) const {
    return CondType::GetProgressNum(Kind(condType), targetId, targetNum, missionTargetId);
}

int64_t EventMissionConditionEntity::GetMaxProgNum() const {
    int64_t most = 0;
    for (int32_t target : orEmpty(targetIds)) most = std::max(most, progressOf(target));
    return most;
}

// Counts of 3 and 5 give 8 here, but 5 for the kinds in MissionTypeORCond; against a targetNum of
// 6 the sum is enough and the best one isn't. An empty list gives 0 either way.
int64_t EventMissionConditionEntity::GetProgNum() const {
    if (MissionTypeORCond()) return GetMaxProgNum();
    int64_t sum = 0;
    for (int32_t target : orEmpty(targetIds)) sum += progressOf(target);
    return sum;
}

int64_t EventMissionConditionEntity::getProgressNum() const {
    // The settled number goes out without the cap that the live count gets below, and a settled
    // level other than START shows 0.
    if (auto settled = settledProgress()) return Level::START == settled->progressType ? settled->num : 0;
    return IsNotActiveDailyMission() ? 0 : std::min(GetProgNum(), targetNum);
}

int32_t EventMissionConditionEntity::getProgressNumByDateType() const {
    return CondType::GetNumIsOpenByDate(targetNum);
}

bool EventMissionConditionEntity::isQuestClear() const {
    return std::ranges::all_of(orEmpty(targetIds), [](int32_t quest) { return CondType::IsQuestClear(quest); });
}
bool EventMissionConditionEntity::isMissionClear() const {
    return std::ranges::all_of(orEmpty(targetIds), CondType::IsMissionClear);
}

// ---- all conditions
EventMissionConditionMaster::Rows EventMissionConditionMaster::getMissionCondList(int32_t eventId,
                                                                                  int32_t missionId) const {
    Rows conditions;
    for (auto row : byMission_.of(*this, missionId)) {
        if (row->missionTargetId == eventId) conditions.push_back(row);
    }
    sortRows(conditions, &EventMissionConditionEntity::missionProgressType);
    return conditions;
}

EventMissionConditionMaster::Rows
EventMissionConditionMaster::getMissionCondListByType(int32_t eventId, int32_t missionId, int32_t type) const {
    auto conditions = getMissionCondList(eventId, missionId);
    std::erase_if(conditions, [&](auto& row) { return row->missionProgressType != type; });
    return conditions;
}

// `targetId` is compared with missionTargetId through the index, not with the entries of
// targetIds.
EventMissionConditionMaster::Rows
EventMissionConditionMaster::GetEntityFromTargetIdAndCondType(int32_t targetId, int32_t condType) const {
    Rows conditions;
    for (auto row : byTarget_.of(*this, targetId)) {
        if (row->condType == condType) conditions.push_back(row);
    }
    return conditions;
}

bool EventMissionConditionMaster::checkEventMissionCondition(const EventMissionConditionEntity& condition,
                                                             int32_t missionType) const {
    bool isExtra = MissionType::Type::EXTRA == missionType;
    switch (Kind(condition.condType)) {
    // Quests and missions count for EXTRA missions alone. Kinds without a case here are turned
    // down, even where CondType would call them open.
    case Kind::QUEST_CLEAR: return isExtra && condition.isQuestClear();
    case Kind::EVENT_MISSION_CLEAR: return isExtra && condition.isMissionClear();
    // For this kind targetNum is a point in time, not a count.
    case Kind::DATE: return serverTime() >= condition.targetNum;
    default: return false;
    }
}

List<int32_t> EventMissionConditionMaster::getMissionIdListClearWithDailyOpen(int32_t eventId,
                                                                              int32_t missionType) const {
    List<int32_t> cleared;
    cleared.own();
    int32_t opened = 0;
    // One pass that relies on the order of the rows: the START row of a mission has to come before
    // its CLEAR row, with no other passing START between them. START 1, START 2, CLEAR 1, CLEAR 2
    // can add mission 2 but not mission 1.
    for (auto row : byTarget_.of(*this, eventId)) {
        if (row->isOf(Level::START) && checkEventMissionCondition(*row, missionType)) {
            opened = row->missionId;
        } else if (row->isOf(Level::CLEAR) && row->missionId == opened && row->getMissionProgress()) {
            cleared.add(row->missionId);
        }
    }
    return cleared;
}

int32_t EventMissionConditionMaster::getTodayFirstMissionId(int32_t eventId) const {
    auto dayOf = [](NetworkManager::Date date) {
        std::chrono::year_month_day day(std::chrono::floor<std::chrono::days>(date));
        return day.month() / day.day();
    };
    auto today = dayOf(NetworkManager::getServerDateTime());
    EventMissionConditionEntity* first = nullptr;
    for (auto row : byTarget_.of(*this, eventId)) {
        if (!row->isOf(Level::START) || !row->isKind(Kind::DATE)) continue;
        if (dayOf(NetworkManager::getServerDateTime(row->targetNum)) != today) continue;
        // The lowest id wins, whatever the order of the rows.
        if (!first || row->id < first->id) first = row;
    }
    return first ? first->missionId : 0;
}

bool EventMissionConditionMaster::IsMissionRunning(int32_t missionId) const {
    bool isToClear = false, isStarted = false;
    for (auto row : byMission_.of(*this, missionId)) {
        if (row->isOf(Level::CLEAR) && !row->getMissionProgress()) isToClear = true;
        if (row->isOf(Level::START)) {
            if (!row->getMissionProgress()) return false;
            isStarted = true;
        }
        if (isToClear && isStarted) return true;
    }
    // Reached with isToClear set when the mission has no START row at all, since an unmet one
    // returns false above and a met one returns true. Such a mission runs until its CLEAR
    // conditions are met.
    return isToClear;
}
}
