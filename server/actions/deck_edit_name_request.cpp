/*
 * Gives one of the player's decks the name that was sent.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::DeckEditName) {
    call.owned("userDeck", {call.number("deckId")}).set("name", call.text("deckName"));
    return {};
}
}
