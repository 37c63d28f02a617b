/*
 * Sends a location reading with an event's id, each measured number turned into text first.
 */
#include "game/net/requests/event_location_request.h"
#include "game/masterdata/tables/shop/gift.h"

namespace game {
REFLECT(EventLocationRequest::LocationGift, message, gifts)

void EventLocationRequest::beginRequest(int32_t eventId, const Reading& reading) {
    // The doubles go out as the text that engine::Value makes of them, whereas eventId is added as
    // an integer.
    auto add = [&](const char* key, double value) { addField(key, engine::Value(value).text()); };
    addField("eventId", eventId);
    add("latitude", reading.latitude);
    add("longitude", reading.longitude);
    add("altitude", reading.altitude);
    add("horizontalAccuracy", reading.horizontalAccuracy);
    add("verticalAccuracy", reading.verticalAccuracy);
    add("timestamp", reading.timestamp);
    send();
}
}
