#pragma once
// Marks an event's script as played. Unlike others it answers a failure with an empty text.
#include "game/net/request_base.h"

namespace game {
class EventScriptFlagRequest : public JsonRequest<wire::action::EventScriptFlag> {
public:
    void beginRequest(int32_t eventId, int32_t flagId) {
        addField("eventId", eventId);
        addField("flagId", flagId);
        send();
    }

protected:
    void failed() override { completed(""); }
};
}
