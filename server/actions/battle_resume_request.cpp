#include "server/rules/battles.h"

namespace server {
ANSWERS(action::BattleResume) {
    // By its number, or the one that was set up last when the client never heard of the number.
    for (auto& battle : call.player.all("battle")) {
        auto wanted = call.number("battleId");
        bool isMeant = wanted > 0 ? battle["id"] == wanted
                                  : battle["questId"] == call.number("questId") &&
                                        battle["questPhase"] == call.number("questPhase");
        if (!isMeant) continue;
        call.player.edit("battle", {battle["id"]}); // goes along once more
        return Value::dictionary({{"battleId", battle["id"]}});
    }
    throw Refusal{game::wire::fail::InvalidBattle, "", "戰鬥已經結束"};
}
}
