// Whether a combatant's buffs keep a hit, a state or death away, or break through those of its opponent. Nothing here
// spends a use.
#include "game/battle/battle_command_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/masterdata/master_table.h"

namespace game {
using ACTION = BuffList::ACTION;

// A defence of this combatant against an attacker's card, and an attacker's means against a target.
static bool defends(BattleServantData& own, ACTION action, In<BattleCommandData> card, In<BattleServantData> attacker) {
    // The card adds its traits on the attacker's side only, so a buff can be limited to certain
    // cards that come in. The attacker is dereferenced and must not be null.
    return own.BuffData()->checkActBuff(action, own.getIndividualities(), attacker->getIndividualities(card));
}
// The mirror of defends(): here the buff's owner is the one who attacks, so the card goes with its
// own traits and the target stands without one.
static bool breaks(BattleServantData& own, ACTION action, In<BattleCommandData> card, In<BattleServantData> target) {
    return own.BuffData()->checkActBuff(action, own.getIndividualities(card), target->getIndividualities());
}
bool BattleServantData::checkAvoidance(In<BattleCommandData> card, In<BattleServantData> attacker) {
    return defends(*this, ACTION::AVOIDANCE, card, attacker);
}
bool BattleServantData::checkBreakAvoidance(In<BattleCommandData> card, In<BattleServantData> target) {
    return breaks(*this, ACTION::BREAK_AVOIDANCE, card, target);
}
bool BattleServantData::checkInvincible(In<BattleCommandData> card, In<BattleServantData> attacker) {
    return defends(*this, ACTION::INVINCIBLE, card, attacker);
}
bool BattleServantData::checkPierceInvincible(In<BattleCommandData> card, In<BattleServantData> target) {
    return breaks(*this, ACTION::PIERCE_INVINCIBLE, card, target);
}
bool BattleServantData::checkSpecialInvincible(In<BattleCommandData> card, In<BattleServantData> attacker,
                                               bool& isSpecialInvincible) {
    // The answer goes out both ways, and a false is written too, so an old true in the caller's
    // variable doesn't survive.
    return isSpecialInvincible = defends(*this, ACTION::SPECIAL_INVINCIBLE, card, attacker);
}
bool BattleServantData::CheckAvoidanceIndividuality(In<BattleCommandData> card, In<BattleServantData> attacker,
                                                    int32_t& targetBuffId) {
    // Fetches the buff itself instead of a yes or no, because the caller also wants its id.
    auto buff = BuffData()->GetFirstMatchCondBuff(ACTION::AVOIDANCE_INDIVIDUALITY, getIndividualities(),
                                                  attacker->getIndividualities(card), false);
    // Written on failure too: 0 means that no buff matched.
    targetBuffId = buff ? buff->buffId : 0;
    return bool(buff);
}
bool BattleServantData::checkBuffAvoid(const Ids& buffIndiv, In<BattleServantData> opponent) {
    // Unlike the checks against a hit, this one works without an opponent: then the traits of the
    // incoming state stand alone, and orEmpty() covers a missing list.
    return BuffData()->checkActBuff(ACTION::AVOID_STATE, getIndividualities(getBuffIndividualities(true)),
                                    opponent ? opponent->getIndividualities(buffIndiv) : orEmpty(buffIndiv));
}
bool BattleServantData::checkAvoidInstantDeath(In<BattleServantData> opponent) {
    // Without an opponent the buffs are checked against an empty list of traits, not skipped.
    return BuffData()->checkActBuff(ACTION::AVOID_INSTANTDEATH, getIndividualities(),
                                    opponent ? opponent->getIndividualities() : Ids::empty());
}
}
