/*
 * Decides which stories an event plays by itself and finds those that belong to race results. A
 * story is offered while the player's flag for it is unset and all its release conditions hold,
 * highest priority first. Race stories carry event and term packed into targetId, which is built
 * by multiplying and taken apart again with the remainder. Whether a story was played is read from
 * the player's event row; nothing here sets that flag.
 */
#include "game/masterdata/tables/event/event_script.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event.h"

namespace game {
REFLECT(EventScriptEntity, eventId, flagId, priority, playType, scriptIds, targetId, args)
TABLE(EventScriptMaster, "mstEventScript")
REFLECT(EventScriptReleaseEntity, eventId, flagId, type, targetId, value)
TABLE(EventScriptReleaseMaster, "mstEventScriptRelease")

static bool isPlayed(const EventScriptEntity& script) {
    // A player without a row for this event has played none of its stories.
    auto player = table<UserEventMaster>().getEntityFromIdNull(userId(), script.eventId);
    return player && player->getScriptFlag(script.flagId);
}

std::vector<Ref<EventScriptEntity>> EventScriptMaster::GetAvailable(int32_t eventId) const {
    auto& releases = table<EventScriptReleaseMaster>();
    auto scripts = selectRows(*this, [&](auto& row) {
        // The conditions are checked last, since each check goes through the release table again.
        return eventId >= 1 && row.eventId == eventId && !isPlayed(row) && releases.isAvailable(eventId, row.flagId);
    });
    sortRowsDown(scripts, &EventScriptEntity::priority);
    return scripts;
}

// ---- races
static int32_t raceTarget(int32_t eventId, int32_t termId) { return eventId * CondType::EVENT_RACE_DEVIDER + termId; }
static bool tells(const EventScriptEntity& row, int64_t scriptId) {
    // A story may have no list of scripts at all; it then counts as an empty one and never
    // matches.
    auto scripts = orEmpty(row.scriptIds);
    return std::ranges::find(scripts, scriptId) != scripts.end();
}

EventScriptMaster::Row EventScriptMaster::getRaceResultEntity(PlayType playType, int32_t eventId, int32_t termId,
                                                              int32_t rank) const {
    return firstRow(*this, [&](auto& row) {
        // The event is compared only through targetId, which already contains it; args must equal
        // the rank exactly.
        return playType == row.playType && row.targetId == raceTarget(eventId, termId) && row.args == rank;
    });
}
EventScriptMaster::Row EventScriptMaster::getRaceResultEntity(int64_t scriptId) const {
    return firstRow(*this, [&](auto& row) { return tells(row, scriptId); });
}
EventScriptMaster::Row EventScriptMaster::getRaceResultEntity(PlayType playType, int64_t scriptId) const {
    return firstRow(*this, [&](auto& row) { return playType == row.playType && tells(row, scriptId); });
}

int32_t EventScriptMaster::getRaceTermIdEntity(int32_t eventId) const {
    auto results =
        selectRows(*this, [&](auto& row) { return row.eventId == eventId && PlayType::RACE_RESULT == row.playType; });
    // An event without race results gives 0. From here on the list has a row, which back() below
    // needs.
    if (results.empty()) return 0;
    sortRowsDown(results, &EventScriptEntity::priority);
    auto next = std::ranges::find_if(results, [](auto& row) { return !isPlayed(*row); });
    // Takes the unplayed result of highest priority, or the one of lowest priority once all are
    // played. The remainder undoes raceTarget: were the divider 100, event 5 and term 3 would give
    // 503, and 503 % 100 is 3 again. This works only while terms stay below the divider.
    return (next == results.end() ? results.back() : *next)->targetId % CondType::EVENT_RACE_DEVIDER;
}

bool EventScriptMaster::IsRaceResultFlagged(int32_t eventId, int32_t termId) const {
    // The rank isn't part of the search, so the flag of the first row for this term decides.
    auto result = firstRow(*this, [&](auto& row) {
        return row.eventId == eventId && PlayType::RACE_RESULT == row.playType &&
               row.targetId == raceTarget(eventId, termId);
    });
    return result && isPlayed(*result);
}

// ---- conditions
bool EventScriptReleaseEntity::isAvailable() const { return CondType::IsOpen(type, targetId, value); }

bool EventScriptReleaseMaster::isAvailable(int32_t eventId, int32_t flag) const {
    auto conditions = selectRows(*this, [&](auto& row) { return row.eventId == eventId && row.flagId == flag; });
    // all_of is true for an empty list, so the check for emptiness is what keeps stories without
    // conditions from playing.
    return !conditions.empty() && std::ranges::all_of(conditions, [](auto& row) { return row->isAvailable(); });
}
}
