/*
 * Finds a player by friend code and puts him into userProfile and otherUserGame.
 */
#include "server/rules/people.h"

namespace server {
static Row findByCode(World& world, const std::string& code) {
    // The world's people are searched before the players, so they win if a code occurs twice.
    for (auto& person : world.people()) {
        if (person.text("friendCode") == code) return person;
    }
    for (auto player : world.players()) {
        if (player->find("userGame").text("friendCode") == code) return world.describe(*player);
    }
    return {};
}

ANSWERS(action::ProfileTop) {
    auto code = call.text("friendCode");
    std::erase_if(code, [](char c) { return c < 0x30 || c > 0x39; }); // it is shown in groups
    // Without a digit left nobody is searched for; an empty code would match whoever has none.
    auto person = code.empty() ? Row() : findByCode(call.world, code);
    // Cleared before the result is known, so a failed search leaves no earlier profile behind.
    call.player.clear("userProfile");
    if (!person || person["userId"] == call.player.id()) return {}; // nobody else has this code
    call.player.edit("userProfile", {person["userId"]}).set("comment", person.text("message"));
    call.player.put("otherUserGame", person);
    return {};
}
}
