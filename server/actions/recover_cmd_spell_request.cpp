#include "server/rules/wallet.h"

namespace server {
// The first number of the spell: "[500,…]" recovers half of all action points, or adds 500.
static int64_t strengthOf(const Row& spell) {
    auto groups = spell.value("svals");
    if (!groups.isArray() || groups.items().empty()) return 0;
    auto numbers = groups[size_t(0)].text();
    return toNumber(Value(numbers.substr(numbers.starts_with("[") ? 1 : 0)));
}

ANSWERS(action::RecoverCmdSpell) {
    auto spell = call.master.find("mstCommandSpell", call.number("commandSpellId"));
    enum Type : int64_t { Recover = 3, Add = 4 };
    call.need(spell["type"] == Recover || spell["type"] == Add, "無法使用");
    payCommandSpells(call, spell["consume"]);
    constexpr int64_t BySpell = 1, RaidPoints = 2;
    auto way = call.master.find("mstRecover", {{"recoverType", BySpell}, {"targetId", spell["id"]}});
    auto strength = strengthOf(spell);
    if (way["target"] == RaidPoints)
        giveRaidPoints(call, strength); // never a share: the player was told this number
    else
        giveActionPoints(call, spell["type"] == Recover ? (strength * call.user()["actMax"] + 999) / 1000 : strength);
    return {};
}
}
