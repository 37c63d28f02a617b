/*
 * Turns one party into JSON and sends it as a one-element array beside activeDeckId.
 */
#include "game/net/requests/deck_setup_request.h"
#include "game/userdata/user_deck.h"

namespace game {
void DeckSetupRequest::beginRequest(int64_t activeDeckId, engine::Ref<UserDeckEntity> userDeck) {
    addField("activeDeckId", activeDeckId);
    addField("userDeck", "[" + JsonManager::toJson(*userDeck) + "]");
    send();
}
}
