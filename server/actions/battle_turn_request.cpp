#include "server/rules/battles.h"
#include "server/rules/hunts.h"

namespace server {
ANSWERS(action::BattleTurn) {
    constexpr int64_t OTHERS = 12000; // what they do to it where nobody hunts
    auto battle = runningBattle(call, call.number("battleId"));
    runHunts(call);
    auto info = Row(battle.value("battleInfo")).copy();
    auto bosses = Value::array({});
    for (auto& start : info.value("startRaidInfo").items()) { // others strike it, too
        auto boss = Row(start).copy();
        auto hunted = call.player.find("totalEventRaid", {battle["eventId"], boss["day"]});
        auto total = hunted ? hunted["totalDamage"] : boss["totalDamage"] + OTHERS;
        boss.set("totalDamage", std::min(boss["maxHp"], total));
        bosses.add(boss.whole());
    }
    if (!bosses.items().empty()) { // whoever breaks off finds them so when he goes on
        info.set("raidInfo", bosses);
        call.player.edit("battle", {battle["id"]}).set("battleInfo", info.whole());
    }
    return Value::dictionary({{"raidInfo", bosses}});
}
}
