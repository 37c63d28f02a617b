#include "server/call.h"

namespace server {
ANSWERS(action::EventDailyPoint) {
    // Once a day, from the hour at which the day of events begins.
    auto event = call.master.find("mstEvent", call.number("eventId"));
    call.need(event && event["startedAt"] <= call.now && call.now <= event["endedAt"], "活動已結束");
    constexpr int64_t daily = 1000;
    auto today = dayOf(call.now, call.master.constant("EVENT_DAILY_POINT_RESET_AT"));
    auto name = "daily point " + std::to_string(event["id"]);
    if (call.player.notes()[name] == today) return {};
    call.player.notes().set(name, today);
    call.player.edit("userEventPoint", {event["id"], 0}).add("value", daily);
    return Value::dictionary({{"eventDailyPoint", daily}, {"eventPointBehavior", Value::array()}});
}
}
