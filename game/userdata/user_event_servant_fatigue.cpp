/*
 * Tells which servants are tired in an event and which occupy its recovery places. Tiredness is
 * kept by svtId, the places by the id of an owned copy, so joining the two goes through the
 * player's servant table. The server's dictionary of places passes through recovering() when only
 * the servants matter, and is read directly when the place numbers count. The number of open
 * places comes from the master table and fills up what the row leaves out.
 */
#include "game/userdata/user_event_servant_fatigue.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/event/event_fatigue.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {
REFLECT(EventServantFatigueInfo, svtId, recoveryAt)
REFLECT(UserEventServantFatigueEntity, eventId, recoveryUserSvtIds, recoveryUserSvtDic, fatigueSvts)
TABLE(UserEventServantFatigueMaster, "eventSvtFatigue")

static int32_t openPlaces(int32_t eventId) { return table<EventFatigueRecoveryMaster>().GetOpenRecoveryNum(eventId); }
// False also for a row whose places were not sent as a dictionary, which callers treat differently
// from places that are all empty.
static bool hasPlaces(const Ref<UserEventServantFatigueEntity>& row) {
    return row && row->recoveryUserSvtDic.isDictionary();
}
// The owned servants in the recovery places, in the server's order; 0 for an empty place.
static std::vector<int64_t> recovering(const Ref<UserEventServantFatigueEntity>& row) {
    std::vector<int64_t> servants;
    if (hasPlaces(row)) {
        for (auto& [place, servant] : row->recoveryUserSvtDic.members()) servants.push_back(servant.asInt());
    }
    return servants;
}
static Ref<UserServantEntity> owned(int64_t userSvtId) { return table<UserServantMaster>().getEntityFromId(userSvtId); }

// The pointer does not own the record; it is good only as long as the row holds it.
const EventServantFatigueInfo* UserEventServantFatigueEntity::fatigueOf(int32_t svtId) const {
    for (auto& info : orEmpty(fatigueSvts)) {
        if (info->svtId == svtId) return info.get();
    }
    return nullptr;
}

bool UserEventServantFatigueMaster::GetFatigueInfo(int64_t& recoverAt, bool& isRecover, int32_t eventId,
                                                   int32_t svtId) const {
    auto row = getEntityFromId(eventId);
    isRecover = std::ranges::any_of(recovering(row), [&](int64_t id) {
        // Empty places hold 0 and an id may have no owned servant, hence the null check before
        // svtId is compared.
        auto servant = owned(id);
        return servant && servant->svtId == svtId;
    });
    auto fatigue = row ? row->fatigueOf(svtId) : nullptr;
    // Tiredness depends on the entry alone: one whose time has passed still returns true, with
    // that past time in recoverAt.
    recoverAt = fatigue ? fatigue->recoveryAt : 0;
    return fatigue;
}
bool UserEventServantFatigueMaster::IsRecoverUserServant(int32_t eventId, int64_t userSvtId) const {
    auto servants = recovering(getEntityFromId(eventId));
    return std::ranges::find(servants, userSvtId) != servants.end();
}
List<int64_t> UserEventServantFatigueMaster::GetRecoverySvtIdList(int32_t eventId) const {
    auto row = getEntityFromId(eventId);
    if (!hasPlaces(row)) return {};
    auto servants = recovering(row);
    // Pads with zeros up to the open places and never cuts: two servants with three open places
    // give a third entry of 0. Positions follow the server's order and are not place numbers.
    servants.resize(std::max(servants.size(), size_t(openPlaces(eventId))));
    return List<int64_t>(std::move(servants));
}
std::optional<engine::Dict<int32_t, int64_t>>
UserEventServantFatigueMaster::GetRecoveryUserSvtDic(int32_t eventId) const {
    auto open = openPlaces(eventId);
    auto row = getEntityFromId(eventId);
    // A row without a dictionary gives nothing, and so does a missing row when no place is open. A
    // missing row with open places gives those places, all empty.
    if (row ? !hasPlaces(row) : open < 1) return std::nullopt;
    engine::Dict<int32_t, int64_t> places;
    if (row) {
        for (auto& [place, servant] : row->recoveryUserSvtDic.members()) {
            if (auto number = script::readNumber(place)) places.set(*number, servant.asInt());
        }
    }
    // Runs after the server's entries, since add leaves a place that is already filled as it is.
    for (int32_t place = 1; place <= open; ++place) places.add(place, 0);
    return places;
}
int64_t UserEventServantFatigueMaster::GetFatigueAllRecoverTime() const {
    // Must come first: with no rows, size() - 1 below would wrap around.
    if (getEntityList().empty()) return 0;
    Ref<UserEventServantFatigueEntity> latest = &rows()[rows().size() - 1];
    int64_t wellAt = 0;
    for (auto id : recovering(latest)) {
        auto servant = owned(id);
        auto fatigue = servant ? latest->fatigueOf(servant->svtId) : nullptr;
        // The slowest servant decides. Tired servants outside the places do not count, and the
        // result below is held at 0 once all times have passed.
        if (fatigue) wellAt = std::max(wellAt, fatigue->recoveryAt);
    }
    return std::max<int64_t>(wellAt - serverTime(), 0);
}
}
