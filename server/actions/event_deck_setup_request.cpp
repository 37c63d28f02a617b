#include "server/rules/parties.h"

namespace server {
ANSWERS(action::EventDeckSetup) {
    auto members = checkMembers(call, call.json("deckInfo"));
    call.player.edit("userEventDeck", {call.number("eventId"), 1}).set("deckInfo", members);
    return {};
}
}
