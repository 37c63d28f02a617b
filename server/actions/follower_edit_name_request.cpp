/*
 * Renames one support deck; the numbers run from 1 to SUPPORT_DECK_MAX, both included.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::FollowerEditName) {
    auto deck = call.number("supportDeckId");
    call.need(deck >= 1 && deck <= call.master.constant("SUPPORT_DECK_MAX"), "支援編成錯誤");
    call.player.edit("userSupportDeck", {deck}).set("name", call.text("deckName"));
    return {};
}
}
