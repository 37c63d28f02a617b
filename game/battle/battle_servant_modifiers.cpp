// What a combatant's buffs make of its attacks, of the hits it takes, of gauges and stars. Each question sums one kind
// of buff; whose traits are tested against whose is part of the rules.
#include "game/battle/battle_command_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_utility.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/card.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
using ACTION = BuffList::ACTION;
using Buffs = BattleBuffData::Buffs;

static Ids joined(const Ids& first, const Ids& second) {
    // Works on a copy, so the caller's list doesn't grow. Either list may be null, and a trait
    // found in both stays in twice.
    auto all = first ? first.copy() : Ids::empty();
    if (second)
        for (auto trait : second) all.add(trait);
    return all;
}
static Ids traitsOf(In<BattleServantData> combatant) {
    return combatant ? combatant->getIndividualities() : Ids::empty();
}

// ---- attack and damage
float BattleServantData::getUpDownAtk(In<BattleCommandData> card, In<BattleServantData> target) {
    // The card's traits belong to the attacker's side, so the target is asked for its own without
    // the card. The methods asked of the one who is hit turn this round: their own traits come
    // first, and the card goes with the attacker's.
    return BuffData()->getActMag(ACTION::ATK, getIndividualities(card), target->getIndividualities(), this);
}
float BattleServantData::getUpDownDef(In<BattleCommandData> card, In<BattleServantData> attacker, bool pierce) {
    // Here this is the defender, so the attacker is the one asked for piercing buffs, with this as
    // its target. If the caller already knows that the hit pierces, the question is skipped.
    bool isPierced = pierce || attacker->checkPierceDefence(card, this);
    // Piercing doesn't drop the defence question; it puts another action in its place, with the
    // same traits on both sides.
    return BuffData()->getActMag(isPierced ? ACTION::DEFENCE_PIERCE : ACTION::DEFENCE, getIndividualities(),
                                 attacker->getIndividualities(card), nullptr);
}
bool BattleServantData::checkPierceDefence(In<BattleCommandData> card, In<BattleServantData> defender) {
    return BuffData()->checkActBuff(ACTION::PIERCE_DEFENCE, getIndividualities(card), defender->getIndividualities());
}
float BattleServantData::getUpDownSpecialDef(In<BattleCommandData> card, In<BattleServantData> attacker) {
    return BuffData()->getActMag(ACTION::SPECIALDEFENCE, getIndividualities(), attacker->getIndividualities(card),
                                 nullptr);
}
float BattleServantData::getUpdownPower(In<BattleCommandData> card, In<BattleServantData> target) {
    auto own = getIndividualities(card);
    // Four kinds of buff are added up as whole thousandths and divided once at the end: 200 + 100
    // + 0 + 50 gives 0.35. The kinds differ in what they are tested against: the target's own
    // traits first, then those of its buffs.
    int32_t sum = BuffData()->getActValue(ACTION::DAMAGE, own, target->getIndividualities(), nullptr);
    sum += BuffData()->getActValue(ACTION::DAMAGE_INDIVIDUALITY, own, target->getBuffIndividualities(false), nullptr);
    // Fetched once for the two questions that follow, which look at active buffs only, while the
    // question before takes the traits with false.
    auto active = target->getBuffIndividualities(true);
    sum += BuffData()->getActValue(ACTION::DAMAGE_INDIVIDUALITY_ACTIVEONLY, own, active, nullptr);
    sum += BuffData()->getActValue(ACTION::DAMAGE_EVENT_POINT, own, active, nullptr);
    return float(sum) / 1000.0f;
}
float BattleServantData::getUpdownPowerSpecial(In<BattleCommandData> card, In<BattleServantData> target) {
    // Tested against the traits of the target's buffs, not against the target's own.
    return BuffData()->getActMag(ACTION::DAMAGE_SPECIAL, getIndividualities(card),
                                 target->getBuffIndividualities(false), nullptr);
}
float BattleServantData::getUpdownCriticalAtk(In<BattleCommandData> card, In<BattleServantData> target) {
    return BuffData()->getActMag(ACTION::CRITICAL_DAMAGE, getIndividualities(card), target->getIndividualities(), this);
}
float BattleServantData::getUpdownNpAtk(In<BattleCommandData> card, In<BattleServantData> target) {
    return BuffData()->getActMag(ACTION::NPDAMAGE, getIndividualities(card), target->getIndividualities(), nullptr);
}
float BattleServantData::getUpdownSelfDamage(In<BattleCommandData> card, In<BattleServantData> attacker) {
    // Asked of the one who is hit: its own traits come first and the attacker's, with the card,
    // second.
    return BuffData()->getActMag(ACTION::SELFDAMAGE, getIndividualities(), attacker->getIndividualities(card), nullptr);
}
float BattleServantData::getBuffDamageValue(In<BattleCommandData> card, In<BattleServantData> target) {
    // A flat amount of damage, so unlike the sum in getUpdownPower it isn't divided by 1000.
    return float(
        BuffData()->getActValue(ACTION::GIVEN_DAMAGE, getIndividualities(card), target->getIndividualities(), nullptr));
}
float BattleServantData::getBuffSelfDamageValue(In<BattleCommandData> card, In<BattleServantData> attacker) {
    // The counterpart of getBuffDamageValue on the side that is hit, a flat amount too, with the
    // two sides' traits changed over.
    return float(BuffData()->getActValue(ACTION::RECEIVE_DAMAGE, getIndividualities(),
                                         attacker->getIndividualities(card), nullptr));
}

// ---- gauge, stars, critical hits
float BattleServantData::getUpDownDropNp(In<BattleCommandData> card, In<BattleServantData> opponent, bool isAttack) {
    // The card matters only when this combatant attacks. Then its traits count on both sides;
    // otherwise neither side is given the card.
    Ref<BattleCommandData> used = isAttack ? card : nullptr;
    return BuffData()->getActMag(ACTION::DROP_NP, getIndividualities(used), opponent->getIndividualities(used),
                                 nullptr);
}
float BattleServantData::getUpDownDamageDropNp(In<BattleCommandData> card, In<BattleServantData> attacker) {
    // The buffs are this combatant's own, yet the attacker's traits go first and its own second.
    // GetUpDownDropStarDamageTaken has them the other way round, so the order must not be copied
    // from one to the other.
    return BuffData()->getActMag(ACTION::DROP_NP_DAMAGE, attacker->getIndividualities(card), getIndividualities(),
                                 nullptr);
}
float BattleServantData::getUpDownGiveNp(In<BattleCommandData> card, In<BattleServantData> defender) {
    return BuffData()->getActMag(ACTION::GIVE_NP, getIndividualities(card), defender->getIndividualities(), nullptr);
}
float BattleServantData::getUpdownDropStar(In<BattleCommandData> card, In<BattleServantData> opponent, bool isAttack) {
    // The same rule as in getUpDownDropNp: a card used in an attack counts for both sides,
    // otherwise for neither.
    Ref<BattleCommandData> used = isAttack ? card : nullptr;
    return BuffData()->getActMag(ACTION::CRITICAL_POINT, getIndividualities(used), opponent->getIndividualities(used),
                                 nullptr);
}
float BattleServantData::GetUpDownDropStarDamageTaken(In<BattleCommandData> card, In<BattleServantData> attacker) {
    return BuffData()->getActMag(ACTION::CRITICAL_STAR_DAMAGE_TAKEN, getIndividualities(),
                                 attacker->getIndividualities(card), nullptr);
}
int32_t BattleServantData::getUpDownCriticalRate(std::optional<std::string>& missText) {
    // Both trait lists are left empty on purpose of the question: neither the card nor the
    // opponent has a say in it. What depends on them comes from GetUpDownCriticalRateDamageTaken.
    return BuffData()->getActValue(ACTION::CRITICAL_RATE, Ids::empty(), Ids::empty(), missText, nullptr);
}
int32_t BattleServantData::GetUpDownCriticalRateDamageTaken(In<BattleCommandData> card,
                                                            In<BattleServantData> attacker) {
    return BuffData()->getActValue(ACTION::CRITICAL_RATE_DAMAGE_TAKEN, getIndividualities(),
                                   attacker->getIndividualities(card), nullptr);
}
int32_t BattleServantData::getCriticalWeight(In<BattleCommandData> card) {
    float rate = BuffData()->getActMag(ACTION::STARWEIGHT, getIndividualities(card));
    // The rate is a whole factor here, unlike the one in getMaxHp, which comes on top: a rate of
    // 1.5 on a weight of 100 gives 150. Fractions are rounded down.
    return BattleUtility::FloorToInt(rate * float(svtlimitent->criticalWeight));
}
int32_t BattleServantData::getCorrectedValueFuncGainNp(int32_t value) {
    // The buffs' value is in thousandths, so 1200 turns 2000 into 2400. The product is taken in 64
    // bits because it can outgrow 32, and the division drops the fraction.
    return int32_t(int64_t(value) * BuffData()->getActValue(ACTION::FUNCGAIN_NP, getIndividualities()) / 1000);
}
float BattleServantData::getUpDownGiveHeal(In<BattleServantData> opponent) {
    return BuffData()->getActMag(ACTION::GIVE_GAIN_HP, getIndividualities(), opponent->getIndividualities(), nullptr);
}
int32_t BattleServantData::getUpDownGutsHp(int32_t& digit) {
    // Tells the caller the scale of the value returned, which is left undivided.
    digit = 1000;
    return BuffData()->getActValue(ACTION::GUTS_HP, getIndividualities());
}

// ---- states and instant death. An opponent may be missing: the player as master.
float BattleServantData::getBuffGRANTSTATEMagnification(const Ids& buffIndiv, In<BattleServantData> opponent,
                                                        std::optional<std::string>& missText) {
    // The opponent's side holds its own traits and those of its active buffs, so a buff can ask
    // for targets that are already in some state. Without an opponent the list is empty.
    auto theirs =
        opponent ? joined(opponent->getIndividualities(), opponent->getBuffIndividualities(true)) : Ids::empty();
    return BuffData()->getActMag(ACTION::GRANT_STATE, getIndividualities(buffIndiv), theirs, missText, this);
}
float BattleServantData::getBuffTOLERANCEMagnification(const Ids& buffIndiv, In<BattleServantData> opponent,
                                                       std::optional<std::string>& missText) {
    // The mirror of the granting side: now this combatant's active buffs add their traits to its
    // own, and the state's traits go with the opponent's. Without an opponent the state's traits
    // stand alone, so resistance to that state is still tested.
    return BuffData()->getActMag(ACTION::RESISTANCE_STATE, getIndividualities(getBuffIndividualities(true)),
                                 opponent ? opponent->getIndividualities(buffIndiv) : orEmpty(buffIndiv), missText,
                                 nullptr);
}
float BattleServantData::getBuffGRANTSUBSTATEMagnification(const Ids& indiv, In<BattleServantData> opponent) {
    // Joined as in getBuffGRANTSTATEMagnification, but here there has to be an opponent.
    return BuffData()->getActMag(ACTION::GRANT_SUBSTATE, getIndividualities(indiv),
                                 joined(opponent->getIndividualities(), opponent->getBuffIndividualities(true)),
                                 nullptr);
}
float BattleServantData::getBuffTOLERANCESUBSTATEMagnification(const Ids& indiv, In<BattleServantData> opponent) {
    return BuffData()->getActMag(ACTION::TOLERANCE_SUBSTATE, getIndividualities(getBuffIndividualities(true)),
                                 opponent->getIndividualities(indiv), nullptr);
}
float BattleServantData::getBuffResistInstantDeath(In<BattleServantData> opponent) {
    // traitsOf gives an empty list for a missing opponent, so this can be asked when the master is
    // the one acting.
    return BuffData()->getActMag(ACTION::RESIST_INSTANTDEATH, getIndividualities(), traitsOf(opponent), nullptr);
}
float BattleServantData::getBuffNonResistInstantDeath(In<BattleServantData> opponent) {
    return BuffData()->getActMag(ACTION::NONRESIST_INSTANTDEATH, getIndividualities(), traitsOf(opponent), nullptr);
}
float BattleServantData::getGrantInstantDeathMagnification(In<BattleServantData> target) {
    // Granting needs a real target, unlike the two resistances above, which allow for a missing
    // opponent.
    return BuffData()->getActMag(ACTION::GRANT_INSTANTDEATH, getIndividualities(), target->getIndividualities(),
                                 nullptr);
}
float BattleServantData::getBuffResistDelayNPTurn(In<BattleServantData> opponent) {
    return BuffData()->getActMag(ACTION::RESISTANCE_DELAY_NPTURN, getIndividualities(), traitsOf(opponent), nullptr);
}

// ---- other class relations
static bool firstRate(BattleBuffData& buffs, ACTION action, const Ids& own, const Ids& opponent, bool isAct,
                      float& val) {
    int32_t rate = 0;
    bool isAny =
        isAct ? buffs.getActBuff(action, own, opponent, rate) : buffs.getTestActBuff(action, own, opponent, rate);
    // Written even if no buff was found, so callers must go by the returned bool before they use
    // val. A rate of 1500 becomes 1.5.
    val = float(rate) / 1000.0f;
    return isAny;
}
bool BattleServantData::isBuffClassRelatioAtk(In<BattleCommandData> card, In<BattleServantData> opponent, float& val,
                                              bool isAct) {
    // For the attack the card goes with this combatant's traits; isBuffClassRelatioDef gives it to
    // the opponent, who is the attacker there.
    return firstRate(*BuffData(), ACTION::OVERWRITE_CLASSRELATIO_ATK, getIndividualities(card),
                     opponent->getIndividualities(), isAct, val);
}
bool BattleServantData::isBuffClassRelatioDef(In<BattleCommandData> card, In<BattleServantData> opponent, float& val,
                                              bool isAct) {
    return firstRate(*BuffData(), ACTION::OVERWRITE_CLASSRELATIO_DEF, getIndividualities(),
                     opponent->getIndividualities(card), isAct, val);
}
Buffs BattleServantData::getBuffOverwriteClassRelationArray(In<BattleCommandData> card, In<BattleServantData> opponent,
                                                            bool isAct) {
    // Hands back the buffs themselves rather than one rate, so the caller has to work out the
    // relation from the list.
    return BuffData()->getBuffList(ACTION::OVERWRITE_CLASS_RELATION, getIndividualities(card),
                                   opponent->getIndividualities(), isAct);
}

// ---- its cards
static Ref<ServantCardEntity> cardRow(const BattleServantData& combatant, In<BattleCommandData> card) {
    // The table is keyed by the card's type. A type without a row gives null, and each caller has
    // its own value for that case.
    auto row = combatant.commandtable.find(card->type());
    return row ? *row : nullptr;
}
int32_t BattleServantData::getMotionId(In<BattleCommandData> card) const {
    auto row = cardRow(*this, card);
    return row ? row->motion : 40;
}
int32_t BattleServantData::getAttackType(In<BattleCommandData> card) const {
    auto row = cardRow(*this, card);
    return row ? row->attackType : 1;
}
Ids BattleServantData::getServantCommandIndividuality(In<BattleCommandData> card) const {
    auto row = cardRow(*this, card);
    // Neither a missing row nor a row without traits reaches the caller as null.
    return row ? orEmpty(row->attackIndividuality) : Ids::empty();
}
Ids BattleServantData::getAttackRaitoBase(In<BattleCommandData> card) {
    auto row = cardRow(*this, card);
    if (!row) return {100};
    // Outside a flash there are two lists, chosen by isThree alone. In a flash isThree is tested
    // before isPair, and trinityDamage is what remains when neither holds.
    if (!card->isFlash()) return card->isThree() ? row->singleDamage : row->normalDamage;
    return card->isThree() ? row->grandDamage : card->isPair() ? row->unisonDamage : row->trinityDamage;
}
Ids BattleServantData::getAttackRaito(In<BattleCommandData> card, In<BattleServantData> opponent, int32_t& multiatk) {
    // multiatk is set in either case, to the buff's number or to 1. The list returned isn't
    // multiplied by it; that is left to the caller.
    if (!BuffData()->getActBuff(ACTION::MULTIATTACK, getIndividualities(card), opponent->getIndividualities(),
                                multiatk))
        multiatk = 1;
    return getAttackRaitoBase(card);
}
int32_t BattleServantData::getAttackBaseNp(In<BattleCommandData> card, bool isUltim) {
    auto level = TDvcLv();
    if (!level) return 0;
    // Decided before the card is looked at, so the card plays no part when isUltim is set.
    if (isUltim) return level->tdPoint;
    if (card->isQuick()) return level->tdPointQ;
    if (card->isArts()) return level->tdPointA;
    if (card->isBuster()) return level->tdPointB;
    // A card of none of these kinds brings nothing, just as a combatant without a treasure device
    // level does.
    return card->isAddAttack() ? level->tdPointEx : 0;
}
int32_t BattleServantData::getDefenceBaseNp() {
    auto level = TDvcLv();
    return level ? level->tdPointDef : 0;
}

// A card's own rate, raised by the attacker's buffs and lowered by the opponent's, but never below what the chain adds.
static float cardRate(BattleServantData& attacker, In<BattleCommandData> card, In<BattleServantData> opponent,
                      float base, ACTION up, ACTION down, int32_t added) {
    // The card's traits go with the attacker in both questions, but each side's buffs are asked
    // with their owner's traits first.
    auto own = attacker.getIndividualities(card), theirs = opponent->getIndividualities();
    float raised = attacker.BuffData()->getActMag(up, own, theirs, nullptr);
    float lowered = opponent->BuffData()->getActMag(down, theirs, own, nullptr);
    // With base 2, raised 0.5, lowered 0.25 and added 500 this gives 2 * 1.25 + 0.5 = 3. If
    // lowered is 2 the factor stops at 0 and the added 0.5 remains, as it stands outside the
    // limit.
    return base * std::max(0.0f, raised + 1.0f - lowered) + float(added) / 1000.0f;
}
float BattleServantData::getCommandCardATK(In<BattleCommandData> card, In<BattleServantData> opponent) {
    // An enemy's arts, quick and buster cards take their base from constants. Its other cards, and
    // those of everyone else, take it from the card table by type and place in the chain of
    // actions.
    float base = isEnemy && card->isArts()     ? ConstantMaster::getRateValue("ENEMY_ATTACK_RATE_ARTS")
                 : isEnemy && card->isQuick()  ? ConstantMaster::getRateValue("ENEMY_ATTACK_RATE_QUICK")
                 : isEnemy && card->isBuster() ? ConstantMaster::getRateValue("ENEMY_ATTACK_RATE_BUSTER")
                                               : CardMaster::getAtk(card->type(), card->ActionIndex());
    return cardRate(*this, card, opponent, base, ACTION::COMMAND_ATK, ACTION::COMMAND_DEF, card->AddAtk());
}
float BattleServantData::getCommandCardNP(In<BattleCommandData> card, In<BattleServantData> opponent) {
    // There is no special base for enemies here or in getCommandStar: both sides read the card
    // table.
    return cardRate(*this, card, opponent, CardMaster::getTdGauge(card->type(), card->ActionIndex()),
                    ACTION::COMMAND_NP_ATK, ACTION::COMMAND_NP_DEF, card->AddTdGauge());
}
float BattleServantData::getCommandStar(In<BattleCommandData> card, In<BattleServantData> opponent) {
    return cardRate(*this, card, opponent, CardMaster::getCritical(card->type(), card->ActionIndex()),
                    ACTION::COMMAND_STAR_ATK, ACTION::COMMAND_STAR_DEF, card->AddCritical());
}

// ---- base values
float BattleServantData::getClassAtk() const { return ServantClassMaster::getClassAtk(getClassId()); }
int32_t BattleServantData::getBaseStarRate() const { return svtdata->starRate; }
int32_t BattleServantData::getCriticalRate(In<BattleCommandData> card, In<BattleServantData> opponent) {
    std::optional<std::string> missText;
    int32_t own = getUpDownCriticalRate(missText);
    // A plain sum of three parts, with no limit applied: 100 from its own buffs, 50 from the
    // opponent's and a criticalRate of 200 give 350. The missText that the first question needs is
    // dropped.
    return own + opponent->GetUpDownCriticalRateDamageTaken(card, this) + criticalRate;
}

// ---- values that follow its HP
void BattleServantData::setBuffState() { wkHpRatio = double(getNowHp()) / getMaxHp(); }
double BattleServantData::GetWkHpRatio() {
    // The ratio is worked out anew at each call, so the value left from an earlier HP isn't read.
    // The call also stores it in wkHpRatio for others.
    setBuffState();
    return wkHpRatio;
}
int32_t BattleServantData::getBuffStateValue(BuffList::CHANGEVALUE changeValue, int32_t ratioParam) {
    double ratio = GetWkHpRatio();
    switch (changeValue) {
    // The less HP, the more value: at a quarter of the greatest HP a ratioParam of 1000 gives 750
    // here and 250 for RATIO_HP_HIGH. Any other changeValue gives 0.
    case BuffList::CHANGEVALUE::RATIO_HP_LOW: return BattleUtility::FloorToInt((1 - ratio) * ratioParam);
    case BuffList::CHANGEVALUE::RATIO_HP_HIGH: return BattleUtility::FloorToInt(ratio * ratioParam);
    }
    return 0;
}
int32_t BattleServantData::getBuffRangeValue(int32_t lowEffectValue, int32_t highEffectValue, int32_t lowRange,
                                             int32_t highRange) {
    double ratio = GetWkHpRatio() * 1000;
    // Both ends belong to the range. Outside it the effect is 0, not the value of the nearer end.
    if (ratio < lowRange || ratio > highRange) return 0;
    // A range of a single point must leave here, or the division below would be by zero.
    if (lowRange == highRange) return highEffectValue;
    double low = lowRange / 1000.0 * getMaxHp(), high = highRange / 1000.0 * getMaxHp();
    // A straight line between the two values: with a greatest HP of 10000 and a range of 250 to
    // 750, the ends are 2500 and 7500. At HP 5000, halfway, values of 100 and 300 give 200. If
    // highEffectValue is the smaller one, the effect falls as HP rises.
    return lowEffectValue +
           BattleUtility::FloorToInt((getNowHp() - low) / (high - low) * (highEffectValue - lowEffectValue));
}
}
