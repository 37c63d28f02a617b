// Whether a combatant may act, what keeps it alive, and the buffs that fire something.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_logic.h"
#include "game/common/kinds/individuality.h"

namespace game {
using Action = BuffList::ACTION;
using Buffs = BattleBuffData::Buffs;
// Answers questions about a combatant by putting its current traits, and often those of its
// opponent, to its buff data. Methods that change buffs read the maximum HP first, so that the HP
// can be adjusted to the difference afterwards. Checks on acting, replacing and treasure devices
// turn a matching buff into a yes or no. The getters for firing buffs mostly go through
// getSideEffects and differ in which side carries the traits of the card. They return lists of
// buffs and leave the firing to the caller.
static Ids traitsOf(In<BattleServantData> combatant) {
    return combatant ? combatant->getIndividualities() : Ids::empty();
}

// ---- changes
void BattleServantData::addBuff(In<BattleBuffData::BuffData> buff, bool fieldflg, bool changeMaxHpflg, bool unFix) {
    // The maximum has to be read before the buff goes in, because checkUpdateUpdownHp needs the
    // old value to compare with the new one.
    int32_t before = getMaxHp();
    BuffData()->addBuff(buff, fieldflg, unFix);
    if (changeMaxHpflg) checkUpdateUpdownHp(before, true);
}
bool BattleServantData::subBuffFromIndividualites(const Ids& individuality, int32_t cntFromHead, int32_t cntFromTail,
                                                  Buffs& removed) {
    int32_t before = getMaxHp();
    bool isAny = BuffData()->subBuffFromIndividualites(individuality, cntFromHead, cntFromTail, removed);
    // Runs even when nothing was removed; the old and new maximum are then simply compared.
    checkUpdateUpdownHp(before, false);
    return isAny;
}
void BattleServantData::checkFieldBuff(const Ids& fieldList, In<FieldAliveServantData> alive, BattleLogic& logic) {
    int32_t before = getMaxHp();
    BuffData()->checkFieldBuff(fieldList, alive, logic);
    bool isOnField = std::find(fieldList.begin(), fieldList.end(), uniqueId) != fieldList.end();
    // The HP check stands first in the condition on purpose: with the operands swapped, a
    // combatant that is not on the field would skip the adjustment itself and not just the
    // announcement.
    if (checkUpdateUpdownHp(before, true) && isOnField) healHp(0, false); // tells the new HP
}
// Lengthens or shortens the turns or the uses of buffs whose traits match, and reports whether a
// value really moved. An empty target list matches nothing. isAny chooses between the two trait
// comparisons.
bool BattleServantData::ChangeBuffValue(int32_t changeValue, const Ids& targetIndivi, bool isTurn, bool isAny) {
    if (targetIndivi.isEmpty()) return false;
    Buffs linked = Buffs::empty();
    bool isChanged = false;
    for (auto& buff : BuffData()->activeList) {
        // A reference, so the assignment below writes straight into the buff.
        int32_t& value = isTurn ? buff->turn : buff->count;
        // Values below 1 mean no limit and must not become limited by an increase. A decrease also
        // leaves a value of 1 alone, since this method shortens buffs but does not end them.
        if (value < 1 || (changeValue < 0 && value == 1)) continue; // without a limit, or the last one
        auto traits = buff->GetIndividualty();
        if (traits.isEmpty() || !(isAny ? Individuality::CheckIndividualities(traits, targetIndivi)
                                        : Individuality::ContainsIndividualities(traits, targetIndivi)))
            continue;
        int32_t before = value;
        // The floor of 1 keeps a large decrease from ending the buff: 3 changed by -5 gives max(1,
        // -2) = 1, while 3 changed by 2 gives 5.
        value = std::max(1, value + changeValue);
        if (value == before) continue;
        isChanged = true;
        if (buff->IslinkageTarget()) linked.add(buff);
    }
    // Linked buffs are passed on once, after the loop, so that the matching above works on values
    // that no syncing has touched yet.
    BuffData()->syncLinkageBuffChangeParam(linked);
    return isChanged;
}

// ---- what it may do
bool BattleServantData::isAction() { return !BuffData()->isTurnBuff(Action::DONOT_ACT, getIndividualities()); }
bool BattleServantData::isHeldOnField() { return BuffData()->isTurnBuff(Action::DONOT_REPLACE, getIndividualities()); }
bool BattleServantData::isCardTypeAction(In<BattleCommandData> card) {
    // The traits include those of the card, so a buff can forbid one kind of card and leave the
    // others playable.
    return !BuffData()->isTurnBuff(Action::DONOT_ACT_COMMANDTYPE, getIndividualities(card));
}
bool BattleServantData::isUltimSeal() { return BuffData()->isTurnBuff(Action::DONOT_NOBLE, getIndividualities()); }
bool BattleServantData::isUltimConditionMismatch() {
    return BuffData()->isTurnBuff(Action::DONOT_NOBLE_COND_MISMATCH, getIndividualities());
}
// Tells whether the treasure device may be used and hands back the reason if not. A seal is tested
// first, so when both obstacles apply invokeAct is DONOT_NOBLE. The result relies on Action::NONE
// being 0.
bool BattleServantData::isUltimAction(int32_t& invokeAct) {
    invokeAct = int32_t(isUltimSeal()                ? Action::DONOT_NOBLE
                        : isUltimConditionMismatch() ? Action::DONOT_NOBLE_COND_MISMATCH
                                                     : Action::NONE);
    return invokeAct == 0;
}
int32_t BattleServantData::getSkillSealTurn() {
    return BuffData()->getMaxTurnBuff(Action::DONOT_SKILL, getIndividualities());
}
int32_t BattleServantData::getNotActTurn() {
    return BuffData()->getMaxTurnBuff(Action::DONOT_ACT, getIndividualities());
}

// ---- death
bool BattleServantData::isGuts() {
    Ref<BattleBuffData::BuffData> buff;
    return isGuts(buff);
}
bool BattleServantData::isGuts(Ref<BattleBuffData::BuffData>& buff) {
    // Cleared first, because the test of isDeadAnime can end the next line before the buff data is
    // asked; the caller then gets null and not a stale buff.
    buff = nullptr;
    return !isDeadAnime && BuffData()->isGuts(buff);
}
int32_t BattleServantData::useGuts(int32_t maxHp, std::string& motionName) {
    return BuffData()->useGuts(maxHp, motionName);
}
bool BattleServantData::isUpHate(const Ids& opponentTraits) {
    return BuffData()->checkActBuff(Action::HATE, getIndividualities(), opponentTraits);
}
// True only if nothing is left to happen at death: none of the three special ways of dying
// applies, no buff reacts to it, and the enemy AI has no logic waiting for this uniqueId.
bool BattleServantData::checkSilentDeadType(BattleLogicEnemyAi& enemyAi) {
    if (isDeadEscape() || isDeadStand() || isDeadWait()) return false;
    return getDeadBufflist().isEmpty() && !enemyAi.checkDeadLogicList(uniqueId);
}

// ---- buffs that fire something
Buffs BattleServantData::getSideEffects(Action action, const Ids& own, const Ids& opponent) {
    return BuffData()->getBuffList(action, own, opponent, true);
}
Buffs BattleServantData::getBuffList(Action action) { return BuffData()->getBuffList(action, getIndividualities()); }
Ref<BattleBuffData::BuffData> BattleServantData::getTdTypeChangeBuffSingle() {
    Ref<BattleBuffData::BuffData> latest;
    for (auto& buff : getTdTypeChangeBuff()) {
        // The buff with the highest addOrder wins, and on a tie the one met first stays: orders 4,
        // 9, 9 give the first 9. Without such buffs the result is null.
        if (!latest || buff->addOrder > latest->addOrder) latest = buff;
    }
    return latest;
}
Buffs BattleServantData::getNPSideEffect(const Ids& targetTraits) {
    // The traits of the target take the place where the other getters pass the combatant's own.
    return BuffData()->getBuffList(Action::FUNCTION_NPATTACK, targetTraits);
}
Buffs BattleServantData::getDeadAttackSideEffect(In<BattleServantData> opponent) {
    return getSideEffects(Action::FUNCTION_DEADATTACK, getIndividualities(), traitsOf(opponent));
}
Buffs BattleServantData::getCommandSideEffect(In<BattleCommandData> command, In<BattleServantData> opponent) {
    // The combatant is the one striking here, so the traits of the card join its own side.
    return getSideEffects(Action::FUNCTION_COMMANDATTACK, getIndividualities(command), traitsOf(opponent));
}
Buffs BattleServantData::getDamageSideEffect(In<BattleCommandData> command, In<BattleServantData> opponent) {
    // Here the combatant is being struck, so the card belongs to the opponent and its traits are
    // added there. Without an opponent that side is empty.
    return getSideEffects(Action::FUNCTION_DAMAGE, getIndividualities(),
                          opponent ? opponent->getIndividualities(command) : Ids::empty());
}
Buffs BattleServantData::getAttackSideEffectBuffList(Action action, In<BattleCommandData> command,
                                                     In<BattleServantData> opponent) {
    Buffs firing = Buffs::empty();
    for (auto& buff : getSideEffects(action, getIndividualities(command), traitsOf(opponent))) {
        // Buffs from command codes count only while their code is active; other buffs pass
        // unconditionally.
        if (!buff->isCommandCodeBuff() || buff->isActiveCommandCode()) firing.add(buff);
    }
    return firing;
}
// Gathers the firing buffs of several actions into one list. A buff that answers to two of the
// actions is listed twice, as nothing here removes repeats.
Buffs BattleServantData::getAttackSideEffectBuffList(const List<Action>& actions, In<BattleCommandData> command,
                                                     In<BattleServantData> opponent) {
    Buffs firing = Buffs::empty();
    for (auto action : actions) {
        for (auto& buff : getAttackSideEffectBuffList(action, command, opponent)) firing.add(buff);
    }
    // The loop groups buffs by action, so they are put back into the order in which they were
    // added: addOrder 7 from the first action and 3 from the second come out as 3, 7.
    if (!firing.isEmpty()) battleSort(firing.own(), [](auto& a, auto& b) { return a->addOrder - b->addOrder; });
    return firing;
}
}
