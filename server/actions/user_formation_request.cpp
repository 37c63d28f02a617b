/*
 * Changes the outfit of the party with the given deck number, after checking that the player owns
 * it. The layout is copied and written back whole, so its other entries stay.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::UserFormation) {
    auto equip = call.number("userEquipId");
    call.need(bool(call.player.find("userEquip", {equip})), "找不到裝束");
    for (auto& deck : call.player.all("userDeck")) {
        if (deck["deckNo"] != call.number("deckNo")) continue;
        auto members = Row(deck.value("deckInfo")).copy();
        members.set("userEquipId", equip);
        call.player.edit("userDeck", {deck["id"]}).set("deckInfo", members.whole());
        return {};
    }
    call.refuse("找不到隊伍");
}
}
