/*
 * Pays a hundred event points for the first request of an event's day and tells the client what to
 * show for it. The day last paid is kept in the player's notes, under one name per event. Two
 * events therefore pay independently of each other.
 */
#include "server/rules/gifts.h"

namespace server {
ANSWERS(action::EventDailyPoint) {
    // Once a day, from the hour at which the day of events begins.
    auto event = call.master.find("mstEvent", call.number("eventId"));
    call.need(event && event["startedAt"] <= call.now && call.now <= event["endedAt"], "活動已結束");
    constexpr int64_t daily = 100, lanternGuide = 800100;
    auto today = dayOf(call.now, call.master.constant("EVENT_DAILY_POINT_RESET_AT"));
    auto name = "daily point " + std::to_string(event["id"]);
    // A repeat is no error: it gets an empty answer and no points.
    if (call.player.notes()[name] == today) return {};
    call.player.notes().set(name, today);
    addEventPoints(call, event["id"], daily);
    auto shown = Value::dictionary({{"point", daily},
                                    {"effectId", 1},
                                    {"svtId", lanternGuide},
                                    {"limitCount", 1},
                                    {"voiceIds", Value::array({"0_E220"})}});
    return Value::dictionary({{"eventDailyPoint", daily}, {"eventPointBehavior", Value::array({shown})}});
}
}
