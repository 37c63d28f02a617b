// Buffs that are there but don't act: while their owner's HP or traits, or those on the field, don't suit them.
#include "game/battle/battle_logic.h"
#include "game/battle/buff_lists.h"

namespace game {
using namespace buffLists;
using State = BuffData::STATEENUM;
using CONDITIONS = BuffList::CONDITIONS;

// Asks for the COND bit alone, so entries that don't act at the moment count, too: their condition
// may come to hold again.
bool BattleBuffData::hasConditions() const {
    auto depends = [](In<BuffData> entry) { return entry->checkState(State::COND); };
    return std::ranges::any_of(passiveList, depends) || std::ranges::any_of(activeList, depends);
}
bool BattleBuffData::checkConditions(In<BuffData> entry) { return entry->row()->isConditions(); }
bool BattleBuffData::isContainConditionsHp(In<BuffData> entry) { return entry->row()->isConditionsHp(); }
bool BattleBuffData::isContainConditionIndividuality(In<BuffData> entry) {
    return entry->row()->isConditionIndividuality();
}
// Also false for an entry without an HP condition, so callers have to ask isContainConditionsHp
// first.
bool BattleBuffData::isConditionHp(In<BuffData> entry, int32_t hp, int32_t maxHp) {
    if (!entry->checkState(State::COND) || !isContainConditionsHp(entry)) return false;
    // Thousandths of the full HP, kept as a fraction: 5001 of 10000 is 500.1 and breaks an upper
    // bound of 500, which a whole-number division would let pass. Both bounds are inclusive, and
    // one that the row lacks is skipped.
    double ratio = double(hp) * 1000 / maxHp;
    int32_t from = 0, to = 0;
    return (!entry->row()->isCondition(CONDITIONS::HP_HIGHER, from) || ratio >= from) &&
           (!entry->row()->isCondition(CONDITIONS::HP_LOWER, to) || ratio <= to);
}
// One match is enough, be it among the owner's traits, those of the buffs or those of the field.
// False, too, for an entry without such a condition.
bool BattleBuffData::isConditionIndividuality(In<BuffData> entry, const Ids& own, const Ids& buffTraits,
                                              const Ids& fieldTraits) {
    int32_t trait = 0;
    return entry->checkState(State::COND) && entry->row()->isCondition(CONDITIONS::INDIVIDUALITIE, trait) &&
           (checkSameElement(trait, own) || checkSameElement(trait, buffTraits) ||
            checkSameElement(trait, fieldTraits));
}

void BattleBuffData::changeBuffStateIfNeeded(int32_t hp, int32_t maxHp, const Ids& own, const Ids& buffTraits,
                                             const Ids& fieldTraits, BattleServantData& owner, BattleLogic& logic) {
    bool isAuraChanged = false;
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list) {
            if (!entry->checkState(State::COND)) continue;
            // An entry that asks for both kinds needs both, and a kind it doesn't ask for counts
            // as met. With an upper HP bound of 500 and trait 9, half the HP alone isn't enough.
            bool holds = (!isContainConditionsHp(entry) || isConditionHp(entry, hp, maxHp)) &&
                         (!isContainConditionIndividuality(entry) ||
                          isConditionIndividuality(entry, own, buffTraits, fieldTraits));
            // `|=` makes the call even when the flag is already set; with `||` the remaining
            // entries would keep their old state.
            isAuraChanged |= holds ? OffStateWithAuraConditionCheck(entry, State::NOACT)
                                   : OnStateWithAuraConditionCheck(entry, State::NOACT);
        }
    // An aura can be what another's buff waits for.
    if (isAuraChanged && logic.checkInField(owner.getUniqueID())) logic.updateConditionsBuffAll();
}

// Each reason not to act has its own bit, so lifting one here can't lift another. An entry acts
// again once checkAct finds all of them clear.
void BattleBuffData::checkFieldBuff(const Ids& onField, In<FieldAliveServantData> alive, BattleLogic& logic) {
    bool isAuraChanged = false;
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list) {
            // Tied to nobody: its NOFIELD bit stays as it is.
            if (entry->onfiledUniqueId <= 0) continue;
            isAuraChanged |= checkSameElement(entry->onfiledUniqueId, onField)
                                 ? OffStateWithAuraConditionCheck(entry, State::NOFIELD)
                                 : OnStateWithAuraConditionCheck(entry, State::NOFIELD);
        }
    if (isAuraChanged) logic.updateConditionsBuffAll();
    checkFieldAlive(alive, passiveList, logic);
    checkFieldAlive(alive, activeList, logic);
}
void BattleBuffData::checkFieldAlive(In<FieldAliveServantData> alive, const Buffs& entries, BattleLogic& logic) {
    bool isAuraChanged = false;
    for (auto& entry : entries) {
        auto& condition = entry->onFieldAliveCond;
        if (!condition) continue;
        int32_t count = int32_t(alive->getTargetSideSvtIdList(condition->isEnemySide).size());
        // The bound itself suits both directions: with a criteriaValue of 2, two living servants
        // satisfy "or more" as well as "or fewer".
        bool holds = condition->isOrMore ? count >= condition->criteriaValue : count <= condition->criteriaValue;
        isAuraChanged |= holds ? OffStateWithAuraConditionCheck(entry, State::NO_FIELD_COUNT)
                               : OnStateWithAuraConditionCheck(entry, State::NO_FIELD_COUNT);
    }
    if (isAuraChanged) logic.updateConditionsBuffAll();
}
void BattleBuffData::UpdateForceAllBuffNoAct(int32_t showState) {
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list) {
            entry->setShowState(showState);
            // None of the checks above clears this bit, so a condition that comes to hold later
            // doesn't wake the buff.
            entry->onState(State::FORCE_NOACT);
        }
}
}
