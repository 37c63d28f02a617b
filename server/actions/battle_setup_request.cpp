/*
 * Leaves the setup to beginBattle and answers with the new battle's id.
 */
#include "server/rules/battles.h"

namespace server {
ANSWERS(action::BattleSetup) {
    auto battle = beginBattle(call);
    return Value::dictionary({{"battleId", battle["id"]}});
}
}
