// What an attack does: damage, gauge and stars of every hit.
//
// Server and device work this out alike. Fractions are rounded after every step, so the order of the factors is part of
// the result; and so is the order of the questions to the combatants, since buffs draw when they are first asked.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_utility.h"
#include "game/common/kinds/svt_class_attri.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include <numeric>

namespace game {
using DamageHitType = BattleActionData::DamageHitType;
using Show = BattleLogic::ClassRelationBuffShowState;

// Turns one attack into a list of hits and books them on both combatants. The three short entry
// points choose card, kind and rates and end in the long getDamagelist. That one asks the target's
// defences, works out a single total, asks the defences again, splits the total over the hits and
// books them in turn: hp on the target, gauge on both, stars in the result. Attack holds the
// combatants and the result by reference, so its methods write their flags straight into what is
// returned. The order of these steps fixes the order of the random draws.
static int32_t constant(const char* name) { return ConstantMaster::getValue(name); }
static float rate(const char* name) { return ConstantMaster::getRateValue(name); }
// A rate that the list does not hold reads as 0, so short lists such as {1000} are fine for kinds
// that look no further.
static int32_t at(const Ids& list, size_t i) { return list && i < list.size() ? list[i] : 0; }

namespace {
struct Attack {
    BattleServantData &actor, &target;
    Ref<BattleCommandData> card;
    BattleLogic::DamageType kind;
    // In rates, entry 0 is the share of the base damage in thousandths and entry 1 the bonus of
    // the kind. ULTIM_INDIVIDUAL_SUM also reads 2 as a cap on the bonus, 3 as a cap on the count
    // and 4 as the part that does not depend on the count.
    Ids rates, servantTraits, buffTraits, rarities;
    BattleActionData::DamageData& result;
    // Filled in by damage(), through the class relation; before that both stay HIDE.
    Show attackShow = Show::HIDE, defenceShow = Show::HIDE;

    bool isUltim() const { return BattleLogic::isUltim(kind); }
    bool isBlockedBefore();
    float damage(BattleLogic& logic, int32_t ratioSum);
    float kindFactor();
    bool lands();
};

// Whether the defender's buffs turn the hit away.
bool Attack::isBlockedBefore() {
    // These two come before the attacker is asked anything, so neither piercing nor breaking
    // avoidance helps against them.
    if (target.checkSpecialInvincible(card, &actor, result.isSpecialInvincible) ||
        target.CheckAvoidanceIndividuality(card, &actor, result.defNoDamageBuffId))
        return true;
    // Piercing ends the questions here: it beats plain invincibility and plain avoidance alike.
    if (actor.checkPierceInvincible(card, &target)) return false;
    if (target.checkInvincible(card, &actor)) return true;
    // The target's avoidance is not asked when the attacker breaks it, and so cannot draw then.
    return !actor.checkBreakAvoidance(card, &target) && target.checkAvoidance(card, &actor);
}
// The same asked again once the damage is known, and how the hit shows.
bool Attack::lands() {
    // Locals take the answers this time, so the fields that isBlockedBefore filled in the result
    // are left as they were.
    bool isSpecial = false;
    int32_t buffId = 0;
    if (target.checkSpecialInvincible(card, &actor, isSpecial)) {
        if (!actor.checkPierceInvincible(card, &target)) actor.checkBreakAvoidance(card, &target); // they may draw
        result.hitStates = DamageHitType::INVINCIBLE;
        return false;
    }
    if (target.CheckAvoidanceIndividuality(card, &actor, buffId)) {
        result.hitStates = DamageHitType::AVOIDANCE;
        return false;
    }
    // Piercing, invincibility, breaking: keep this order, and keep the break question behind the
    // ||, or the draws shift. A piercing hit is also sure against avoidance.
    bool pierces = actor.checkPierceInvincible(card, &target);
    bool isInvincible = target.checkInvincible(card, &actor);
    bool isSure = pierces || actor.checkBreakAvoidance(card, &target);
    // Breaking avoidance is no help against invincibility. With both invincibility and avoidance
    // on the target, invincibility decides and avoidance is not asked.
    if (isInvincible) {
        result.hitStates = pierces ? DamageHitType::PIERCE_INVINCIBLE : DamageHitType::INVINCIBLE;
        return pierces;
    }
    // With nothing to get past, hitStates is not touched, even if the attacker could break
    // avoidance.
    if (!target.checkAvoidance(card, &actor)) return true;
    result.hitStates = isSure ? DamageHitType::BREAK_AVOIDANCE : DamageHitType::AVOIDANCE;
    return isSure;
}

// What the kind of treasure device adds against this target.
float Attack::kindFactor() {
    using Kind = BattleLogic::DamageType;
    bool holds = false;
    switch (kind) {
    case Kind::ULTIM_INDIVIDUAL: holds = target.checkIndividualities(servantTraits); break;
    case Kind::ULTIM_STATE_INDIVIDUAL:
    case Kind::ULTIM_STATE_INDIVIDUAL_FIX: holds = target.checkBuffIndividualities(buffTraits, false); break;
    // The answer goes into the result as well, where this kind has a flag of its own.
    case Kind::ULTIM_RARE: holds = result.isUltimRareAtk = target.isTargetRarity(rarities); break;
    case Kind::ULTIM_AND_CHECK_INDIVIDUAL: holds = target.checkAllIndividualities(servantTraits); break;
    case Kind::ULTIM_INDIVIDUAL_SUM: {
        // Matching buffs and matching servant traits are added into one count. An empty buff list
        // counts as 0 without asking the target.
        int32_t count = buffTraits.isEmpty() ? 0 : target.getSameIndiualityBuffSum(buffTraits, false);
        count += target.getSameIndiualityServantSum(servantTraits);
        // No match means a plain factor of 1, whatever entry 4 says.
        if (count < 1) return 1;
        if (at(rates, 3) > 0) count = std::min(count, at(rates, 3));
        int32_t bonus = count * at(rates, 1);
        if (at(rates, 2) > 0) bonus = std::min(bonus, at(rates, 2));
        result.isUltimIndividualAtk = true;
        // With rates {1000, 200, 0, 0, 1000} and a count of 2 the bonus is 400 and the factor 1.0
        // + 0.4 = 1.4. A count cap of 1 makes it 1.2, a bonus cap of 100 makes it 1.1; a cap of 0
        // is no cap.
        return float(at(rates, 4)) / 1000.0f + float(bonus) / 1000.0f;
    }
    // The kinds that go by hp, ULTIM_PIERCE and ULTIM_SAFE work inside damage() and add no factor
    // here.
    default: break;
    }
    if (!holds) return 1;
    if (kind != Kind::ULTIM_RARE) result.isUltimIndividualAtk = true;
    return float(at(rates, 1)) / 1000.0f;
}

// Gives the total of the blow before it is split, with its fraction; flat reductions can take it
// below 0, which the caller clamps. It also sets weak, regist and the kind flags, so it runs even
// for a blow that will be turned away.
float Attack::damage(BattleLogic& logic, int32_t ratioSum) {
    using Kind = BattleLogic::DamageType;
    float strength = float(actor.atk) + float(card->commandCardParam);
    // The ratios are percentages: a sum of 100 leaves the strength as it is. The product is made
    // in double and rounded to float once.
    float base = float(double(ratioSum) * double(strength) / 100.0);
    float share = float(at(rates, 0));
    // At 2500 of 10000 hp, rates {1000, 1000} give 1000 + 0.75 * 1000 = 1750 here, and 1250 for
    // the kind below.
    if (kind == Kind::ULTIM_HPRATIO_LOW)
        share += (1.0f - float(actor.getNowHp()) / float(actor.getMaxHp())) * float(at(rates, 1));
    if (kind == Kind::ULTIM_HPRATIO_HIGH)
        share += float(actor.getNowHp()) / float(actor.getMaxHp()) * float(at(rates, 1));
    float value = share / 1000.0f * base;
    value = actor.getCommandCardATK(card, &target) * value;
    value = actor.getClassAtk() * value;
    float relation = logic.getClassMagnification(card, &actor, &target, true, attackShow, defenceShow);
    // Judged by the class relation alone, before the attribute factor comes in; exactly 1 is
    // neither weak nor resisted.
    result.weak = relation > 1.0f;
    result.regist = relation < 1.0f;
    value *= relation;
    value *= SvtAttri::getMagnification(actor.getAttri(), target.getAttri());
    // Drawn in whole thousandths: a draw of 950 would scale the damage by 0.95.
    value *= float(BattleRandom::getRandom(constant("ATTACK_RATE_RANDOM_MIN"), constant("ATTACK_RATE_RANDOM_MAX"))) /
             1000.0f;
    value *= rate("ATTACK_RATE");

    float attackUp = actor.getUpDownAtk(card, &target);
    float defenceUp = target.getUpDownDef(card, &actor, kind == Kind::ULTIM_PIERCE);
    // Attack and defence share one sum: 50% up against 20% defence is 0.5 + 1 - 0.2 = 1.3. The
    // floor of 0 keeps a strong defence from turning the damage negative.
    float factor = std::max(attackUp + 1.0f - defenceUp, 0.0f);
    if (card->isCritical()) factor *= rate("CRITICAL_ATTACK_RATE");
    if (card->isAddAttack() && card->isSingle()) factor *= rate("EXTRA_ATTACK_RATE_SINGLE");
    if (card->isAddAttack() && card->isGrand()) factor *= rate("EXTRA_ATTACK_RATE_GRAND");
    factor *= std::max(1.0f - target.getUpDownSpecialDef(card, &actor), 0.0f);
    // The group is multiplied together first and applied once; folding it into value step by step
    // would round differently.
    value *= factor;

    float power = actor.getUpdownPower(card, &target) + 1.0f;
    power += target.getUpdownSelfDamage(card, &actor);
    if (card->isCritical()) power += actor.getUpdownCriticalAtk(card, &target);
    if (isUltim()) power += actor.getUpdownNpAtk(card, &target);
    // Unlike the factor above, this stops at 0.001 and not at 0, so a positive value stays
    // positive and its hits still take at least 1.
    value *= std::max(power, 0.001f);
    value *= std::max(actor.getUpdownPowerSpecial(card, &target) + 1.0f, 0.001f);
    if (isUltim()) value *= kindFactor();

    // Added after the factors, so flat amounts and the Buster chain bonus are not scaled by class,
    // buffs or the random rate.
    float flat = actor.getBuffDamageValue(card, &target);
    flat += target.getBuffSelfDamageValue(card, &actor);
    if (card->isBusterChain()) flat += strength * rate("CHAINBONUS_BUSTER_RATE");
    value += flat;
    // Stops one short of the target's hp. At 1 hp the value becomes 0, which the caller no longer
    // counts as positive, so the hits are not raised to 1.
    if (kind == Kind::ULTIM_SAFE && target.hp >= 1 && value >= float(target.hp)) value = float(target.hp - 1);
    return value;
}

// Every hit of a blow that does anything takes at least 1.
Ids split(int32_t total, const std::vector<int32_t>& ratios, bool isPositive) {
    // 64 bits, as the product of ratio and total can outgrow 32.
    int64_t sum = std::accumulate(ratios.begin(), ratios.end(), int64_t(0));
    int32_t whole = total, rest = total;
    auto hits = Ids::empty();
    for (size_t i = 0; i + 1 < ratios.size(); ++i) {
        int32_t hit = sum ? int32_t(int64_t(ratios[i]) * whole / sum) : 0;
        // A hit lifted to 1 takes that 1 from the total that later shares are cut from. Total 3
        // over {10, 30, 60} gives 1, 1, 1. A total below the number of hits ends up higher: 2 over
        // four hits can become 4.
        if (isPositive && hit < 1) {
            hit = 1;
            whole = std::max(whole - 1, 0);
        }
        hits.add(hit);
        rest = std::max(rest - hit, 0);
    }
    // The last hit takes what is left, so rounding loses nothing: 103 over four equal ratios is
    // 25, 25, 25, 28.
    hits.add(isPositive ? std::max(rest, 1) : rest);
    return hits;
}
// A star for each full 1000, and a chance of one more.
int32_t dropStars(int32_t starRate) {
    int32_t stars = 0;
    // A rate of 1700 draws twice: the first draw is sure to win, the second wins 700 times in
    // 1000. The draw is made even when it is sure, so the number of draws follows from the rate
    // alone. A rate of 0 or less draws nothing.
    for (int32_t left = std::min(starRate, constant("STAR_RATE_MAX")); left > 0; left -= 1000)
        if (BattleRandom::getNext(1000) < left) ++stars;
    return stars;
}
}

Ref<BattleLogic::DamageData> BattleLogic::getDamagelist(In<BattleServantData> actor, In<BattleServantData> target,
                                                        In<BattleCommandData> card) {
    return getDamagelist(actor, target, card, DamageType::NOMAL, 0, {1000}, {}, {}, {});
}
// Damage that comes from a function and not from a played card. A bare Quick card stands in, since
// the formulas ask for one; per is in thousandths.
Ref<BattleLogic::DamageData> BattleLogic::getFunctionDamagelist(In<BattleServantData> actor,
                                                                In<BattleServantData> target, int32_t per,
                                                                int32_t funcIndex) {
    auto card = make<BattleCommandData>();
    card->type(int32_t(BattleCommand::TYPE::QUICK));
    return getDamagelist(actor, target, card, DamageType::NOMAL, funcIndex, {per}, {}, {}, {});
}
Ref<BattleLogic::DamageData> BattleLogic::getFunctionNpDamagelist(In<BattleServantData> actor,
                                                                  In<BattleServantData> target, const Ids& perlist,
                                                                  int32_t funcIndex, DamageType kind,
                                                                  const Ids& svtIndv, const Ids& buffIndv,
                                                                  const Ids& rarityList) {
    auto card = make<BattleCommandData>();
    card->type(actor->getTreasureDvcCardId(true));
    card->treasureDvc = actor->getTreasureDvcId(true);
    return getDamagelist(actor, target, card, kind, funcIndex, perlist, svtIndv, buffIndv, rarityList);
}

// Books the blow as well as working it out: gauge, the target's resulting hp, the no-damage flag
// and the action history change with the call. Calling it twice means two blows.
Ref<BattleLogic::DamageData> BattleLogic::getDamagelist(In<BattleServantData> actor, In<BattleServantData> target,
                                                        In<BattleCommandData> card, DamageType kind, int32_t funcIndex,
                                                        const Ids& perlist, const Ids& svtIndv, const Ids& buffIndv,
                                                        const Ids& rarityList) {
    auto result = make<DamageData>();
    Attack attack{*actor, *target, card, kind, perlist, svtIndv, buffIndv, rarityList, *result};
    actor->setBuffState();
    target->setBuffState();
    // Cleared before the defences are asked and set from their answer before recordUse and the
    // damage questions.
    target->getBuffData()->IsNoDamage(false);
    result->noDamage = attack.isBlockedBefore();
    target->getBuffData()->IsNoDamage(result->noDamage);
    actor->recordUse();
    target->recordUse();

    // More hits share the same damage.
    auto ratios = actor->getAttackRaito(card, target, result->multiatk);
    // A treasure device brings its own ratios, but getAttackRaito is still needed above, as it
    // fills in multiatk.
    if (isUltim(kind)) ratios = actor->getTreasureDvcHitRaito();
    if (ratios.isEmpty()) ratios = {100};
    // Summed before the hits are multiplied, so {50, 50} with a multiatk of 2 becomes four hits of
    // a quarter each and not double damage.
    int32_t ratioSum = std::accumulate(ratios.begin(), ratios.end(), 0);
    std::vector<int32_t> hitRatios;
    for (int32_t ratio : ratios) hitRatios.insert(hitRatios.end(), size_t(std::max(result->multiatk, 1)), ratio);

    float damage = attack.damage(*this, ratioSum);
    // Taken before rounding down: a damage of 0.4 has a total of 0 but still makes its hits take
    // 1.
    bool isPositive = damage > 0;
    damage = std::max(damage, 0.0f);
    if (data->isTutorial() && isUltim(kind)) damage = float(target->hp);
    // Asked after damage() to keep the draws in order. Clearing isPositive stops split from
    // raising the hits to 1.
    if (!attack.lands()) {
        damage = 0;
        isPositive = false;
    }

    // Whether the blow landed plays no part here: one that is turned away still fills the gauge
    // and drops stars.
    int32_t attackNp = actor->isGainNp(true) ? getAttackNp(actor, target, card, card->isCritical(), isUltim(kind)) : 0;
    int32_t defenceNp = target->isGainNp(true) ? getDefenseNp(actor, target, card) : 0;
    int32_t starRate = getAttackStar(actor, target, card, card->isCritical());

    result->targetId = target->getUniqueID();
    result->functionIndex = funcIndex;
    result->critical = card->isCritical();
    result->isCriticalMiss = card->isCriticalMiss;
    result->noAccumulation = actor == target;
    result->sphit = actor->isSphitBuff(result->sphitEffectId);
    // Needs damage() to have run, for the shows it leaves in attack.
    result->atkbufflist =
        actor->getRecBuffList(true, attack.attackShow != Show::HIDE, attack.attackShow == Show::SHOWDARK);
    result->defbufflist =
        target->getRecBuffList(false, attack.defenceShow != Show::HIDE, attack.defenceShow == Show::SHOWDARK);
    result->damagelist = split(BattleUtility::FloorToInt(damage), hitRatios, isPositive);
    size_t count = result->damagelist.size();
    result->atknplist = Ids::sized(count);
    result->defnplist = Ids::sized(count);
    result->starlist = Ids::sized(count);

    // The overkill index marks the hit that fells the target. A target already down before the
    // blow gets none.
    bool isAlive = target->isLogicResultAlive();
    for (size_t i = 0; i < count; ++i) {
        // The answer picks between full points and the overkill rates for this hit.
        bool isNormal = target->provisionalDamage(result->damagelist[i]);
        target->resultDamage(result->damagelist[i], 0);
        if (isAlive && !target->isLogicResultAlive()) {
            result->overkillIndex = int32_t(i);
            target->recordDeadTurn(int32_t(data->typeTurn));
            isAlive = false;
        }
        auto np = [=](int32_t points) {
            return isNormal ? points : BattleUtility::FloorToInt(rate("OVER_KILL_NP_RATE") * float(points));
        };
        result->starlist[i] =
            dropStars(isNormal ? starRate
                               : BattleUtility::FloorToInt(rate("OVER_KILL_STAR_RATE") * float(starRate)) +
                                     constant("OVER_KILL_STAR_ADD"));
        // The lists keep what addNp returns, not the points handed to it.
        result->atknplist[i] = actor->addNp(np(attackNp), false);
        result->defnplist[i] = target->addNp(np(defenceNp), false);
    }
    using History = BattleServantActionHistory::TYPE;
    target->setActionHistory(actor->getUniqueID(), isUltim(kind) ? History::DAMAGE_TD : History::DAMAGE_COMMAND,
                             data->wavecount, data->IsOpponentPTUniqueID(actor->getUniqueID(), target->getUniqueID()));
    return result;
}

// ---- gauge and stars of one hit
int32_t BattleLogic::getAttackNp(In<BattleServantData> atkSvt, In<BattleServantData> defSvt, In<BattleCommandData> card,
                                 bool critical, bool isUltim) {
    // Points for a single hit, as one product; getDamagelist works them out once and uses them for
    // the whole blow.
    float points = float(atkSvt->getAttackBaseNp(card, isUltim));
    points *= atkSvt->getCommandCardNP(card, defSvt);
    points *= defSvt->getTdRate();
    points *= atkSvt->getUpDownDropNp(card, defSvt, true);
    if (critical) points *= rate("CRITICAL_TD_POINT_RATE");
    return BattleUtility::FloorToInt(std::max(points, 0.0f));
}
int32_t BattleLogic::getDefenseNp(In<BattleServantData> atkSvt, In<BattleServantData> defSvt,
                                  In<BattleCommandData> card) {
    // The base is the defender's, while the attacker still has two factors in it. A critical hit
    // makes no difference here.
    float points = float(defSvt->getDefenceBaseNp());
    points *= atkSvt->getAtkTdRate();
    points *= defSvt->getUpDownDropNp(card, atkSvt, false);
    points *= defSvt->getUpDownDamageDropNp(card, atkSvt);
    points *= atkSvt->getUpDownGiveNp(card, defSvt);
    return BattleUtility::FloorToInt(std::max(points, 0.0f));
}
int32_t BattleLogic::getAttackStar(In<BattleServantData> atkSvt, In<BattleServantData> defSvt,
                                   In<BattleCommandData> card, bool critical) {
    // Here the parts are added, not multiplied, in units of one star. 0.25 base, 0.5 from the card
    // and 0.75 from buffs make 1.5, returned as 1500 for dropStars.
    float stars = float(atkSvt->getBaseStarRate()) / 1000.0f;
    stars += atkSvt->getCommandStar(card, defSvt);
    stars += float(defSvt->getDownBaseStarRate()) / 1000.0f;
    stars += atkSvt->getUpdownDropStar(card, defSvt, true);
    stars += defSvt->GetUpDownDropStarDamageTaken(card, atkSvt);
    if (critical) stars += rate("CRITICAL_STAR_RATE");
    return BattleUtility::FloorToInt(std::max(stars, 0.0f) * 1000.0f);
}
}
