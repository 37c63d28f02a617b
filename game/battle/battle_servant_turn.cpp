// What a combatant goes through at the end of its side's turn, and what was done to it since the last one.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"

namespace game {
using Action = BuffList::ACTION;

// Returns true when regained or lost HP was written into action, even if the amount came to 0. NP,
// stars and cooldowns change here too but don't count.
bool BattleServantData::turnProgressing(const Ids& fieldTraits, BattleLogic& logic, bool opponentsAlive,
                                        BattleActionData& action) {
    auto traits = getIndividualities();
    auto& buffs = *BuffData();
    auto& battle = *logic.data;
    bool isShown = false;
    isGutsSleepRelease = true;

    if (checkPlayer()) {
        int32_t points = buffs.getActValue(Action::TURNEND_NP, traits);
        // Only a gain is cancelled when NP can't be gained; a negative value still goes through
        // and takes NP away.
        if (points > 0 && !isGainNp(true)) points = 0;
        addNp(points, true);
    }

    bool isActing = false;
    int32_t regain = buffs.getActValue(Action::TURNEND_HP_REGAIN, traits, isActing);
    if (isActing && regain >= 0) {
        bool isForbidden = buffs.isTurnBuff(Action::DONOT_RECOVERY, traits, true);
        int32_t heal = 0, digit = 0;
        if (!isForbidden) {
            int64_t rate = getUpDownHeal(digit);
            // The product is made in 64 bits and divided last, so that it neither overflows nor
            // loses the fraction early. With rate 1200, digit 1000 and regain 500 the heal is 600.
            heal = int32_t(rate * regain / digit);
        }
        provisionalHeal(heal);
        resultHeal(heal);
        action.setHealData(uniqueId, heal, 0, 0, nullptr, false)->isShowForcedHeal = !isForbidden;
        if (heal < 1 && isForbidden) action.addAction(logic.getNoEffectObject(uniqueId, 0, nullptr, false));
        isShown = true;
    }

    isActing = false;
    int32_t reduce = buffs.getActValue(Action::TURNEND_HP_REDUCE, traits, isActing);
    if (isActing) {
        // A negative sum counts as 0, yet the entry below is still made because the buff did act.
        int32_t damage = std::max(reduce, 0);
        // It kills nobody who has won already, and takes an enemy's HP bar only in the player's turn.
        bool isNextFormSafe = isEnemy && isShiftableServant() && battle.typeTurn == BattleData::TYPETURN::ENEMY;
        // At 300 HP a loss of 1000 becomes 299. The inner max keeps the upper bound from falling
        // below the lower one when HP is already 0.
        if (!opponentsAlive || isNextFormSafe) damage = std::clamp(damage, 0, std::max(0, hp - 1));
        provisionalDamage(damage);
        resultDamage(damage, 0);
        auto entry = make<BattleActionData::DamageData>();
        entry->targetId = uniqueId;
        entry->damagelist = {damage};
        // One hit, so each list that runs parallel to damagelist needs exactly one element.
        entry->atknplist = {0};
        entry->defnplist = {0};
        entry->starlist = {0};
        entry->noAccumulation = true;
        action.setDamageData(entry);
        // Using the buff may release it. What comes back is filed under DAMAGE, which the stage
        // settles after the record's own hits.
        if (auto released = buffs.UseProgressingDoNotAct(*this, true))
            action.addSideEffectActionData(released, BattleActionData::ACTTYPE::DAMAGE);
        // Nobody caused this loss: the causer is -1 and it isn't marked as an opponent's.
        setActionHistory(-1, BattleServantActionHistory::TYPE::REDUCE_HP, logic.getWave(), false);
        isShown = true;
    }

    if (checkPlayer()) {
        int32_t stars = buffs.getActValue(Action::TURNEND_STAR, traits);
        action.addCriticalStar(stars);
        battle.addCriticalPoint(stars);
        logic.perf->updateCriticalPoint();
    }

    if (isUseSkill()) {
        // The |= has no short circuit, so each skill counts down. TurnProgress returns true just
        // for one that became ready now.
        for (auto& skill : skillInfoList) isChargeSkill |= skill->TurnProgress(1, 0);
    }
    for (auto& buff : buffs.GetAllCommandCodeBuff()) {
        if (buff->reCharge > 0) --buff->reCharge;
    }

    int32_t reason = 0;
    // The turn in which the NP was used doesn't shorten the wait for the next one. Otherwise the
    // wait drops by one plus the buff's value: with 1 it drops by 2.
    if (isUseNP)
        isUseNP = false;
    else if (treasuredvcId > 0 && !isTDSeraled() && isUltimAction(reason)) {
        int32_t faster = buffs.getActValue(Action::TURNVAL_NP, traits);
        if (isGainNp(true)) updownNextTDTurn(-(faster + 1));
    }

    aiState->fieldTurnProgressing();
    updateHp();
    // The conditions come after the heal and the loss, so that they are tested on the HP with
    // which the turn ends.
    updateConditionsBuff(fieldTraits, logic);
    updateBuff(true);
    return isShown;
}

BattleBuffData::Buffs BattleServantData::turnBuffProgressing(BattleLogic& logic, BattleActionData&) {
    auto withoutAura = BuffData()->GetIgnoreAuraBuffIds();
    // Must be asked before the buffs progress, as it is compared with the state afterwards.
    bool hadAny = !withoutAura.isEmpty() && checkBuffId(withoutAura);
    auto ended = BuffData()->turnProgressing(logic);
    // False in one case: one of these ids was there before and none is left. With no such ids, or
    // one that remains, the auras are updated.
    bool doAuraUpdate = !hadAny || checkBuffId(withoutAura);
    updateConditionsBuff(logic.data->getQuestIndividualities(), logic); // one that ended may have been the field's
    updateHp();
    updateBuff(doAuraUpdate);
    return ended;
}
void BattleServantData::turnBuffProgressingIncrease() { BuffData()->turnProgressingIncrease(); }
void BattleServantData::updateConditionsBuff(const Ids& fieldTraits, BattleLogic& logic) {
    // Read before the buffs change state, since that may alter the maximum; the check below needs
    // the old value to compare with.
    int32_t maxHp = getMaxHp();
    if (BuffData()->hasConditions())
        BuffData()->changeBuffStateIfNeeded(resultHp, maxHp, getIndividualities(), getBuffIndividualities(false),
                                            fieldTraits, *this, logic);
    // A state that stops acting may have held some; so may one that has gone with another.
    checkUpdateUpdownHp(std::max(maxHp, hp), false);
    checkUpdateResumptionHpFromLossMaxHp();
}
// -1 stands for the full number of actions, maxActNum.
void BattleServantData::resetRetAttackCount(int32_t value) { restAttackCount = value == -1 ? maxActNum : value; }

// ---- who did what to it, the newest last
void BattleServantData::setActionHistory(int32_t causerUniqueId, BattleServantActionHistory::TYPE type, int32_t wave,
                                         bool isOpponent) {
    actionHistory.add(make<BattleServantActionHistory>(type, causerUniqueId, wave, isOpponent));
}
void BattleServantData::initTacticalFaze() {
    overkillTargetId = -1;
    resetActionHistory();
}
// Walks from the newest entry to the oldest and returns the first that passes both filters, or -1.
// The index is unsigned, so it is tested before it is lowered.
int32_t BattleServantData::findHistory(bool isOnlyDamage, bool isOnlyOpponent) const {
    for (size_t i = actionHistory.size(); i-- > 0;) {
        auto& entry = *actionHistory[i];
        // Damage that names this combatant itself as target is no reason for revenge.
        if (isOnlyDamage && (!entry.isDamage() || entry.targetUniqueId == uniqueId)) continue;
        if (isOnlyOpponent && !entry.IsOpponent()) continue;
        return entry.getReactionTarget();
    }
    return -1;
}
int32_t BattleServantData::getRevengeTargetUniqueId() const { return findHistory(true, false); }
int32_t BattleServantData::getRevengeTargetUniqueIdFromOpponent() const { return findHistory(true, true); }
// Without filters this is simply the newest entry, whatever its type.
int32_t BattleServantData::getDeadTargetUniqueId() const { return findHistory(false, false); }

void BattleServantData::forceDead() {
    deadtype = DEADTYPE::NORMAL;
    hp = 0;
    // The index goes one past the last form, so that none is left to shift to.
    shiftDeckIndex = shiftDeckList ? int32_t(shiftDeckList.size()) : 0;
}
// Switching on just makes the mode ready; switching off also ends one that is running.
void BattleServantData::SetIsSleepWaitMode(bool value) {
    isSleepWaitModeReady = value;
    if (!value) isSleepWaitMode = false;
}
}
