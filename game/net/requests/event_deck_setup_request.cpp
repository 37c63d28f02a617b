#include "game/net/requests/event_deck_setup_request.h"
#include "engine/core/log.h"

namespace game {
void EventDeckSetupRequest::beginRequest(engine::Ref<UserEventDeckEntity>, int32_t eventId, int32_t questId,
                                         int32_t phase) {
    addField("eventId", eventId);
    addField("questId", questId);
    addField("phase", phase);
    engine::notBuilt("JsonManager.toJson");
    addField("deckInfo", "{}");
    send();
}
}
