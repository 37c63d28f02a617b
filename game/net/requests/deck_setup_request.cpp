#include "game/net/requests/deck_setup_request.h"
#include "engine/core/log.h"

namespace game {
void DeckSetupRequest::beginRequest(int64_t activeDeckId, engine::Ref<UserDeckEntity>) {
    addField("activeDeckId", activeDeckId);
    engine::notBuilt("JsonManager.toJson");
    addField("userDeck", "[]");
    send();
}
}
