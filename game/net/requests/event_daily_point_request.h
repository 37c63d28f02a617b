#pragma once
// Collects an event's daily points; "{}" when none are due.
#include "game/net/request_base.h"

namespace game {
class EventDailyPointRequest : public JsonRequest<wire::action::EventDailyPoint> {
public:
    void beginRequest(int32_t eventId) {
        addField("eventId", eventId);
        send();
    }
};
}
