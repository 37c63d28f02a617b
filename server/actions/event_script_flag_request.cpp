/*
 * Marks one story of an event as told and pays the race it shows, if it shows one.
 */
#include "server/rules/races.h"

namespace server {
ANSWERS(action::EventScriptFlag) {
    auto flag = call.number("flagId");
    // The flags share one 64-bit number, and a shift by 64 or more would be undefined.
    call.need(flag >= 0 && flag < 64, "未知的劇情");
    auto event = call.player.edit("userEvent", {call.number("eventId")});
    // Flag 5 gives the mask 32.
    auto flags = uint64_t(event["scriptFlag"]), told = uint64_t(1) << flag;
    auto script = call.master.find("mstEventScript", {{"eventId", event["eventId"]}, {"flagId", flag}});
    constexpr int64_t raceResult = 2;
    // An unset bit means a first telling, so the race pays once.
    if (script["playType"] == raceResult && !(flags & told)) payRace(call, script);
    event.set("scriptFlag", int64_t(flags | told));
    event.set("updatedAt", call.now);
    runRaces(call); // the map behind the story shows who has arrived
    return {};
}
}
