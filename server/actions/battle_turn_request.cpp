#include "server/rules/battles.h"
#include "server/rules/hunts.h"

namespace server {
ANSWERS(action::BattleTurn) {
    auto battle = runningBattle(call, call.number("battleId"));
    runHunts(call);
    auto bosses = Value::array({});
    for (auto& boss : battle.value("battleInfo")["raidInfo"].items()) { // others strike it, too
        constexpr int64_t OTHERS = 12000;                               // where nobody hunts
        auto hunted = call.player.find("totalEventRaid", {battle["eventId"], boss["day"].asInt()});
        auto total = hunted ? hunted["totalDamage"] : boss["totalDamage"].asInt() + OTHERS;
        bosses.add(Value::dictionary({{"day", boss["day"]},
                                      {"uniqueId", boss["uniqueId"]},
                                      {"maxHp", boss["maxHp"]},
                                      {"totalDamage", std::min(boss["maxHp"].asInt(), total)}}));
    }
    return Value::dictionary({{"raidInfo", bosses}});
}
}
