/*
 * Sells a continue in a running battle for stones. The running number is kept in the battle, so a
 * repeated request isn't paid twice.
 */
#include "server/rules/battles.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::BattleUseContinue) {
    auto battle = runningBattle(call, call.number("battleId"));
    auto number = call.number("continueNum");
    if (battle["continueNumber"] >= number && number > 0) return {}; // the same one again
    constexpr int64_t continues = 1;
    // Costs at least one stone, even if the price found is zero.
    payStone(call, std::max<int64_t>(call.master.find("mstStoneShop", {{"effect", continues}})["price"], 1));
    call.player.edit("battle", {battle["id"]}).set("continueNumber", number);
    return {};
}
}
