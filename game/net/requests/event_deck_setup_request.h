#pragma once
// Stores the party of an event's quest.
#include "game/net/request_base.h"

namespace game {
struct UserEventDeckEntity;

class EventDeckSetupRequest : public OkRequest<wire::action::EventDeckSetup> {
public:
    void beginRequest(engine::Ref<UserEventDeckEntity> userEventDeck, int32_t eventId, int32_t questId, int32_t phase);
};
}
