/*
 * Stores the party sent for an event under its quest's party number, once checkMembers has gone
 * over the members.
 */
#include "server/rules/parties.h"

namespace server {
ANSWERS(action::EventDeckSetup) {
    auto members = checkMembers(call, call.json("deckInfo"));
    auto number = questsParty(call, call.number("questId"), call.number("phase"));
    call.player.edit("userEventDeck", {call.number("eventId"), number}).set("deckInfo", members);
    return {};
}
}
