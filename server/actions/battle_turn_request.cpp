#include "server/rules/battles.h"

namespace server {
ANSWERS(action::BattleTurn) {
    auto battle = runningBattle(call, call.number("battleId"));
    auto bosses = Value::array({});
    for (auto& boss : battle.value("battleInfo")["raidInfo"].items()) { // others strike it, too
        constexpr int64_t OTHERS = 12000;
        bosses.add(Value::dictionary({{"day", boss["day"]},
                                      {"uniqueId", boss["uniqueId"]},
                                      {"maxHp", boss["maxHp"]},
                                      {"totalDamage", std::min(boss["maxHp"].asInt(), boss["totalDamage"].asInt() + OTHERS)}}));
    }
    return Value::dictionary({{"raidInfo", bosses}});
}
}
