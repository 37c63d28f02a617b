/*
 * Picks missions from the master table by target, time, type and the player's progress. Most lists
 * start from listed, which takes the rows of one target from startedAt to closedAt. The lists of
 * master missions then ask the player's own row whether a mission is cleared and, where there is
 * none, may fall back on the mission's conditions. The results are sorted by id or by display
 * number where the order matters to a screen.
 */
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/userdata/user_event_mission.h"

namespace game {
using Type = MissionType::Type;
using Level = MissionProgressType::Type;
REFLECT(EventMissionEntity, id, flag, type, missionTargetId, dispNo, name, detail, startedAt, endedAt, closedAt,
        rewardType, giftId, bannerGroup, priority, rewardRarity)
TABLE(EventMissionMaster, "mstEventMission")

bool EventMissionEntity::isNowMission() const {
    auto now = serverTime();
    return startedAt <= now && now <= endedAt;
}

List<Ref<GiftEntity>> EventMissionEntity::getGiftData() const {
    // Several gift rows may share this id; all of them belong to the reward.
    return List(selectRows(table<GiftMaster>(), [&](auto& gift) { return gift.id == giftId; }));
}

Ref<EventRewardSetEntity> EventMissionEntity::getSetRewardData() const {
    auto kind = int32_t(EventRewardSetEntity::RewardSetType::EVENT_MISSION);
    // Reward sets are looked up by kind as well, so the kind has to go with the target and the
    // mission's id.
    return table<EventRewardSetMaster>().getEntityFromId(kind, missionTargetId, id);
}

// ---- lists
template<class Fits> EventMissionMaster::Rows EventMissionMaster::listed(int32_t eventId, Fits fits) const {
    Rows missions;
    auto now = serverTime();
    for (auto row : byTarget_.of(*this, eventId)) {
        // A mission past endedAt still passes until closedAt. Callers that want only running ones
        // must test endedAt themselves, as masterMissions does.
        if (row->startedAt <= now && now <= row->closedAt && fits(*row)) missions.push_back(row);
    }
    return missions;
}

EventMissionMaster::Rows EventMissionMaster::getEventMissionList(int32_t eventId) const {
    auto missions = listed(eventId, [](auto&) { return true; });
    sortRows(missions, &EventMissionEntity::id);
    return missions;
}

EventMissionMaster::Rows EventMissionMaster::getEventMissionList(const List<int32_t>& idList) const {
    // Neither time nor target is asked here. The order of idList is lost in the sort, and an id
    // given twice still yields one row.
    auto missions = selectRows(*this, [&](auto& row) { return std::ranges::find(idList, row.id) != idList.end(); });
    sortRows(missions, &EventMissionEntity::id);
    return missions;
}

List<int32_t> EventMissionMaster::getMissionIdListByEvent(int32_t eventId) const {
    List<int32_t> ids;
    ids.own();
    for (auto& mission : listed(eventId, [](auto&) { return true; })) ids.add(mission->id);
    return ids;
}

int32_t EventMissionMaster::getDailyEventMissionNum(int32_t eventId) const {
    auto now = serverTime();
    return int32_t(std::ranges::count_if(byTarget_.of(*this, eventId),
                                         [&](auto row) { return row->startedAt <= now && now < row->endedAt; }));
}

Ref<EventMissionEntity> EventMissionMaster::getDailyTargetEventMissionEntity(int32_t eventId,
                                                                             int32_t targetMissionId) const {
    // The id alone is not enough: the mission must belong to this event and be within its time, or
    // the result is null.
    auto found = listed(eventId, [&](auto& row) { return row.id == targetMissionId; });
    return found.empty() ? nullptr : found[0];
}

// ---- master missions
static Ref<UserEventMissionEntity> played(const EventMissionEntity& mission) {
    return table<UserEventMissionMaster>().getEntityFromId(userId(), mission.id);
}

// Without a row of the player's the conditions tell whether a mission is cleared; one without conditions is not.
static bool passesConditions(const EventMissionEntity& mission, bool isOnlyOfClear) {
    // The local name hides the function table, hence the game:: in front.
    auto& table = game::table<EventMissionConditionMaster>();
    auto conditions = table.getMissionCondList(mission.missionTargetId, mission.id);
    // all_of is true for an empty list, so the check for emptiness keeps a mission without
    // conditions from counting as cleared.
    return !conditions.empty() && std::ranges::all_of(conditions, [&](auto& condition) {
        // With isOnlyOfClear, conditions of other levels are skipped: of one for the start and one
        // for CLEAR only the latter must hold. Without it both must.
        return (isOnlyOfClear && !condition->isOf(Level::CLEAR)) || condition->getMissionProgress();
    });
}

EventMissionMaster::Rows EventMissionMaster::masterMissions(int32_t eventId, Type type) const {
    auto now = serverTime();
    auto missions = listed(eventId, [&](auto& row) {
        if (type != row.type) return false;
        // Daily and limited missions stay until closedAt. The other types stay after endedAt only
        // if the player's row says so; without a row a weekly one is judged by its conditions and
        // the rest drop out.
        if (type == Type::DAILY || type == Type::LIMITED || now <= row.endedAt) return true;
        if (auto player = played(row)) return player->isClearMission();
        return type == Type::WEEKLY && passesConditions(row, false);
    });
    sortRows(missions, &EventMissionEntity::dispNo);
    return missions;
}
EventMissionMaster::Rows EventMissionMaster::getDailyMasterMissionList(int32_t eventId) const {
    return masterMissions(eventId, Type::DAILY);
}
EventMissionMaster::Rows EventMissionMaster::getLimitedMissionList(int32_t eventId) const {
    return masterMissions(eventId, Type::LIMITED);
}
EventMissionMaster::Rows EventMissionMaster::getWeeklyMasterMissionList(int32_t eventId) const {
    return masterMissions(eventId, Type::WEEKLY);
}
EventMissionMaster::Rows EventMissionMaster::getExtraMissionList(int32_t eventId) const {
    return masterMissions(eventId, Type::EXTRA);
}

EventMissionMaster::Rows EventMissionMaster::getClearMasterMissionList(int32_t eventId, int32_t missionType) const {
    Rows missions;
    auto now = serverTime();
    // Goes through the rows directly, since listed would drop the weekly missions that are past
    // closedAt.
    for (auto row : byTarget_.of(*this, eventId)) {
        bool isGone = now > row->closedAt && Type(missionType) != Type::WEEKLY; // a week's rewards wait for the player
        if (row->type != missionType || now < row->startedAt || isGone) continue;
        // Any type other than these two gives an empty list.
        if (!isOneOf(Type(missionType), {Type::WEEKLY, Type::LIMITED})) continue;
        auto player = played(*row);
        // A row of the player's settles the matter even if the conditions say otherwise.
        if (player ? player->isClearMission() : passesConditions(*row, true)) missions.push_back(row);
    }
    sortRows(missions, &EventMissionEntity::dispNo);
    return missions;
}

int32_t EventMissionMaster::getMissionType(int32_t eventId) const {
    for (auto row : byTarget_.of(*this, eventId)) {
        // A running daily mission is passed over, so it can't decide the type. If several others
        // run, the first in the index wins.
        if (row->isNowMission() && isOneOf(Type(row->type), {Type::WEEKLY, Type::EXTRA, Type::LIMITED})) {
            return row->type;
        }
    }
    return int32_t(Type::WEEKLY);
}
}
