#include "server/rules/battles.h"

namespace server {
ANSWERS(action::BattleTurn) {
    auto battle = runningBattle(call, call.number("battleId"));
    return Value::dictionary({{"raidInfo", battle.value("battleInfo")["raidInfo"]}});
}
}
