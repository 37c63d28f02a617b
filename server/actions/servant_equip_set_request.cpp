/*
 * Puts a piece of equipment on a servant in all of the player's decks. The sent entries are worked
 * through in order; for each of them every deck's layout is copied, changed by withEquip, passed
 * through checkMembers and stored.
 */
#include "server/rules/parties.h"

namespace server {
// Puts on equipment in every party that the servant is in.
static Value withEquip(const Value& deckInfo, int64_t userSvtId, int64_t equip) {
    auto members = Row(deckInfo).copy();
    auto places = Value::array();
    for (auto& member : deckInfo["svts"].items()) {
        auto slot = Row(member).copy();
        if (slot["userSvtId"] == userSvtId) slot.setNumbers("userSvtEquipIds", {equip});
        places.add(slot.whole());
    }
    members.set("svts", places);
    return members.whole();
}

ANSWERS(action::ServantEquipSet) {
    auto sent = call.json("equipInfo");
    call.need(sent.isArray(), "裝備錯誤");
    for (auto& info : sent.items()) {
        auto servant = Row(info)["userSvtId"], equip = Row(info)["equipTargetId1"];
        call.owned("userSvt", {servant});
        for (auto& deck : call.player.all("userDeck")) {
            // A deck without this servant goes through the check and is written back as well.
            auto members = checkMembers(call, withEquip(deck.value("deckInfo"), servant, equip));
            call.player.edit("userDeck", {deck["id"]}).set("deckInfo", members);
        }
    }
    return {};
}
}
