/*
 * Sends an event party's deckInfo as JSON together with its event, quest and phase.
 */
#include "game/net/requests/event_deck_setup_request.h"
#include "game/userdata/user_deck.h"

namespace game {
void EventDeckSetupRequest::beginRequest(engine::Ref<UserEventDeckEntity> userEventDeck, int32_t eventId,
                                         int32_t questId, int32_t phase) {
    addField("eventId", eventId);
    addField("questId", questId);
    addField("phase", phase);
    // Only deckInfo goes out, so it must not be null.
    addField("deckInfo", JsonManager::toJson(*userEventDeck->deckInfo));
    send();
}
}
