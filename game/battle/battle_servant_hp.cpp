// A combatant's HP and gauge.
#include "engine/core/object.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/userdata/user_servant_collection.h"
#include <cmath>

namespace game {
using Action = BuffList::ACTION;
using SpeedFlag = UserServantCollectionEntity::SVT_COMMON_FLAG;

// ---- HP
int32_t BattleServantData::getMaxHp() {
    auto traits = getIndividualities();
    float base = float(maxhp);
    float rate = BuffData()->getActMag(Action::MAXHP_RATE, traits);
    float extra = float(BuffData()->getActValue(Action::MAXHP_VALUE, traits));
    // The buffs' rate is a change on top of maxhp, not a whole factor: maxhp 10000 with rate 0.5
    // and extra 500 makes 15500. The lower limit of 1 lets checkPerHP and setBuffState divide by
    // the result.
    return std::max(1, int32_t(int64_t(std::floor(double(base * rate + base + extra)))));
}
void BattleServantData::updateHp() {
    hp = std::min(hp, getMaxHp());
    sendParamMessage("changeHp");
}
bool BattleServantData::checkPerHP(int32_t val, bool flg) {
    // The product is taken in 64 bits so that a large hp can't overflow it, and the division drops
    // the fraction: 2999 of 10000 counts as 29. A percent equal to val passes with either flg.
    int64_t percent = int64_t(hp) * 100 / getMaxHp();
    return flg ? percent >= val : percent <= val;
}
bool BattleServantData::playDead() {
    hp = 0;
    return true;
}
// Tallies damage in reducedhp and leaves hp alone. True while the tally is below hp: with hp 1000
// and 600 tallied, 300 more gives true, 400 more gives false.
bool BattleServantData::provisionalDamage(int32_t damage) { return (reducedhp += damage) < hp; }
bool BattleServantData::resultDamage(int32_t damage, int32_t minHp) {
    resultHp = std::max(minHp, resultHp - damage);
    return damage != 0;
}
// The tally may fall below zero as healing still to come, but no further than what hp lacks: hp
// 800 of 1000 stops it at -200.
void BattleServantData::provisionalHeal(int32_t heal) { reducedhp = std::max(reducedhp - heal, hp - getMaxHp()); }
bool BattleServantData::resultHeal(int32_t heal) {
    resultHp = std::min(resultHp + heal, getMaxHp());
    return heal != 0;
}
int32_t BattleServantData::getUpDownHeal(int32_t& digit) {
    digit = FRACTION_VALUE;
    setBuffState();
    return BuffData()->getActValue(Action::GAIN_HP, getIndividualities(), Ids(), this);
}
void BattleServantData::resetReducedHp() { reducedhp = 0; }
void BattleServantData::setHp(int32_t value, bool isAccumulation) {
    int32_t before = hp;
    hp = std::clamp(value, 0, getMaxHp());
    if (isAccumulation) procAccumulationDamage(before, hp);
}
// Lost HP adds to the tally and regained HP takes from it, down to 0 at the least: 300 tallied and
// a heal from 1000 to 1500 leaves 0.
void BattleServantData::procAccumulationDamage(int32_t before, int32_t after) {
    accumulationDamage = std::max(0, accumulationDamage + before - after);
}
void BattleServantData::addDamage(int32_t damage, bool noAccumulation) {
    int32_t before = hp;
    hp = std::max(0, hp - damage);
    if (!noAccumulation) procAccumulationDamage(before, hp);
    sendParamMessage("changeHp");
}
bool BattleServantData::healHp(int32_t heal, bool isForce) {
    if (!isForce && BuffData()->isTurnBuff(Action::DONOT_RECOVERY, getIndividualities())) return false;
    int32_t before = hp;
    hp = std::min(hp + heal, getMaxHp());
    procAccumulationDamage(before, hp);
    sendParamMessage("changeHp");
    return true;
}

// What follows when buffs changed the greatest HP.
bool BattleServantData::checkUpdateUpdownHp(int32_t beforeMaxHp, bool isHeal) {
    int32_t newMax = getMaxHp();
    if (newMax < beforeMaxHp) {
        if (hp > newMax) {
            // Must come before hp is lowered, since it reads the old hp. It keeps what the tally
            // leaves over: hp 1000 with 300 tallied leaves 700, so a new greatest HP of 800 turns
            // the tally into 100.
            reducedhp = std::max(0, newMax + reducedhp - hp);
            hp = newMax;
        }
        resultHp = std::min(resultHp, newMax);
    } else if (newMax > beforeMaxHp && isHeal && isAlive(false)) {
        // The whole growth is given, not a share by ratio: from 10000 to 12000 a combatant at 4000
        // goes to 6000.
        hp += newMax - beforeMaxHp;
        resultHp += newMax - beforeMaxHp;
    }
    return newMax != beforeMaxHp;
}
bool BattleServantData::CheckUpdateUpdownOnlyDisplayHp(int32_t beforeMaxHp, bool isHeal) {
    // Only hp is to follow the new greatest HP, so the two pending values are kept here and put
    // back after the call.
    int32_t result = resultHp, reduced = reducedhp;
    bool isChanged = checkUpdateUpdownHp(beforeMaxHp, isHeal);
    resultHp = result;
    reducedhp = reduced;
    return isChanged;
}
bool BattleServantData::checkUpdateResumptionHpFromLossMaxHp() {
    if (BuffData()->getResumptionHpFromLossMaxHp(false) < 1) return false;
    int32_t amount = BuffData()->getResumptionHpFromLossMaxHp(true);
    // What buffs add above maxhp limits the gain: maxhp 10000, raised to 11500, with amount 2000
    // gives 1500. If buffs have lowered the greatest HP, the gain is 0.
    int32_t gain = std::min(std::max(0, getMaxHp() - maxhp), amount);
    hp += gain;
    resultHp += gain;
    return gain > 0;
}

// ---- gauge
bool BattleServantData::isAddNpGauge() const { return Follower::isUseTreasure(followerType); }
int32_t BattleServantData::addNp(int32_t points, bool notify) {
    if (!isAddNpGauge()) points = 0;
    // With lineMaxNp 10000, 9850 plus 60 makes 9910, which the next step lifts to 10000. That step
    // is for gains below the first line, so 19900 stays as it is.
    np += points;
    // Nearly a whole line counts as one.
    if (points > 0 && np < lineMaxNp && double(np) >= 0.99 * lineMaxNp) np = lineMaxNp;
    np = std::clamp(np, 0, std::max(0, getMaxNp()));
    if (notify) updateNpGauge();
    return np;
}
void BattleServantData::changeNp(int32_t value, bool notify) {
    np = std::clamp(value, 0, std::max(0, getMaxNp()));
    if (notify) sendParamMessage("changeNp");
}
void BattleServantData::addNpPer(float per) { addNp(int32_t(std::floor(double(float(lineMaxNp) * per))), true); }
int32_t BattleServantData::getNPVal() const {
    return lineMaxNp ? int32_t(std::floor(double(float(np) / float(lineMaxNp) * 100.0f))) : 0;
}
bool BattleServantData::isGainNp(bool checkCount) {
    return !BuffData()->isTurnBuff(Action::DONOT_GAINNP, getIndividualities(), checkCount);
}
bool BattleServantData::updownNextTDTurn(int32_t val) {
    int32_t before = nexttpturn;
    nexttpturn = std::clamp(nexttpturn + val, 0, std::max(0, maxtpturn));
    return nexttpturn != before;
}
bool BattleServantData::checkUseTDvc(bool checkSeal) {
    int32_t reason = 0;
    if (!hasTreasureDvc() || (checkSeal && !isUltimAction(reason))) return false;
    // Enemies count turns down to 0, while the others need one whole line of gauge and the right
    // to fill it.
    return isEnemy ? nexttpturn < 1 : isAddNpGauge() && np >= lineMaxNp;
}
void BattleServantData::usedTpWeapon(int32_t addPer) {
    isUseNP = true;
    nexttpturn = maxtpturn;
    int32_t levels = BuffData()->getActValue(Action::CHAGETD, getIndividualities());
    // Must be worked out before np is emptied, since getNPVal reads it. With np at 200 percent,
    // addPer 50 and one level this gives 50 + 200 + 100 = 350. A gauge below 100 counts as 100,
    // and the sum stops at 500.
    tmp_npper = std::min(addPer + std::max(100, getNPVal()) + 100 * levels, 500);
    np = 0;
}
int32_t BattleServantData::getNpPer() const {
    int32_t fixed = deckSvt ? deckSvt->getNpCharge() : -1;
    return fixed > 0 ? fixed : tmp_npper;
}
bool BattleServantData::IsEnableNpInfo() const { return deckSvt->getEnableNpInfo(); }
bool BattleServantData::checkRegainNPUsedUltim() {
    if (isEnemy) return false;
    int32_t value =
        getCorrectedValueFuncGainNp(BuffData()->getActValue(Action::REGAIN_NP_USED_NOBLE, getIndividualities()));
    // The ban is asked about only when there is something to gain; a value of 0 or less goes on to
    // addNp without that question.
    if (value > 0 && !isGainNp(true)) value = 0;
    addNp(value, false);
    return true;
}

// ---- how fast its treasure device plays, as the player chose it
void BattleServantData::SetServantNPSpeedCommonFlag(int32_t buttonIndex) {
    constexpr int32_t IsSet = int32_t(SpeedFlag::ENABLE_TD_SPEED), IsDouble = int32_t(SpeedFlag::TD_SPEED);
    if (buttonIndex < 0 || buttonIndex > 2) return;
    // Both bits are cleared first so that no earlier choice lingers: button 0 leaves neither, 1
    // sets IsSet, 2 sets both.
    svtCommonFlag &= ~(IsSet | IsDouble);
    if (buttonIndex > 0) svtCommonFlag |= IsSet;
    if (buttonIndex > 1) svtCommonFlag |= IsDouble;
}
bool BattleServantData::IsNpEffectSpeedFix() const {
    return !isEnemy && followerType == Follower::Type::NONE &&
           UserServantCollectionEntity::CheckSvtCommonFlag(svtCommonFlag, SpeedFlag::ENABLE_TD_SPEED);
}
bool BattleServantData::IsNpDoubleSpeed() const {
    return UserServantCollectionEntity::CheckSvtCommonFlag(svtCommonFlag, SpeedFlag::TD_SPEED);
}

// ---- telling those who show it
void BattleServantData::sendParamMessage(const std::string& name) {
    auto listeners = paramobjelist; // they may leave while they hear it
    for (auto& object : listeners) {
        if (object) object->send(name, {Ref<BattleServantData>(this)});
    }
}
void BattleServantData::changeUpdateStatus() { sendParamMessage("changeUpdateStatus"); }
void BattleServantData::fixUpdateStatus() { sendParamMessage("fixUpdateStatus"); }
void BattleServantData::shiftUpdateStatus() { sendParamMessage("shiftUpdateStatus"); }
void BattleServantData::updateView() { sendParamMessage("updateView"); }
void BattleServantData::updateTDGauge() { sendParamMessage("updateTDGauge"); }
void BattleServantData::updateNpGauge() { sendParamMessage("updateNp"); }
void BattleServantData::updateNpGauge(const Ids& incNpArray, int32_t index) {
    List<Arg> points = List<Arg>::empty();
    for (int32_t point : incNpArray) points.add(point);
    auto listeners = paramobjelist;
    for (auto& object : listeners) {
        if (object) object->send("updateNp", {Ref<BattleServantData>(this), points, index});
    }
}
void BattleServantData::updateBuff(bool doAuraUpdate) {
    auto listeners = paramobjelist;
    for (auto& object : listeners) {
        if (object) object->send("updateBuffIconList", {Ref<BattleServantData>(this), doAuraUpdate});
    }
}
void BattleServantData::addParamObject(GameObject* object) {
    // An object is listed once, or it would hear each message twice.
    if (std::find(paramobjelist.begin(), paramobjelist.end(), object) == paramobjelist.end())
        paramobjelist.push_back(object);
}
void BattleServantData::delParamObject(GameObject* object) { std::erase(paramobjelist, Ptr<GameObject>(object)); }
}
