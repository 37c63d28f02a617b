/*
 * Saves the decks that were sent and can switch the active one; either part may be absent. The
 * cost is reckoned here from the checked members, not taken from the client.
 */
#include "server/rules/parties.h"

namespace server {
ANSWERS(action::DeckSetup) {
    auto decks = call.json("userDeck");
    if (decks.isArray()) {
        for (auto& sent : decks.items()) {
            auto deck = call.owned("userDeck", {Row(sent)["id"]});
            auto members = checkMembers(call, Row(sent).value("deckInfo"));
            deck.set("deckInfo", members);
            deck.set("cost", costOf(call, members));
            if (auto name = Row(sent).value("name")) deck.set("name", name);
        }
    }
    if (auto active = call.number("activeDeckId")) {
        // Called only for its check that the deck is the player's.
        call.owned("userDeck", {active});
        call.user().set("activeDeckId", active);
    }
    return {};
}
}
