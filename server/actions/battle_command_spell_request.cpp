#include "server/rules/battles.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::BattleCommandSpell) {
    // A client that starts again may repeat it: the battle and the running number tell.
    auto battle = runningBattle(call, call.number("battleId"));
    auto number = call.number("continueNum");
    if (battle["spellNumber"] >= number && number > 0) return {};
    auto spell = call.master.find("mstCommandSpell", call.number("commandSpellId"));
    call.need(bool(spell), "無法使用");
    payCommandSpells(call, spell["consume"]);
    call.player.edit("battle", {battle["id"]}).set("spellNumber", number);
    return {};
}
}
