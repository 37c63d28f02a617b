// How buffs run down and go: by turns, by uses, with those that they are linked to, by their traits.
//
// A buff's success is rolled once in an action (`isDecide`, `isUse`); when the action is over, one use of each that
// succeeded is spent and the roll forgotten.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/buff_lists.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_lv.h"

namespace game {
using namespace buffLists;
using State = BuffData::STATEENUM;
using TYPE = BuffList::TYPE;

// Runs buffs down and removes those whose turn or count has reached 0; negative values are not
// counted down. Uses and releases by damage end in RemoveProgressingBuffList, which first passes
// changed values to linked buffs, then removes the spent ones and those linked to them. Turns have
// their own pass and report what ended. For a fatal blow, isGuts decides, useGuts reads that
// decision, and usedProgressingGuts spends it, in this order. HP held by an ended buff moves into
// a store on the owner's buff data until it is taken out.
static const List<TYPE>& gutsTypes() {
    static const List<TYPE> types{TYPE::GUTS_RATIO, TYPE::GUTS};
    return types;
}

// ---- turns
Buffs BattleBuffData::turnProgressing(BattleLogic& logic) {
    auto ended = Buffs::empty();
    for (auto* list : {&passiveList, &activeList}) {
        for (auto& entry : *list) {
            // Buffs marked NOFIELD keep their turns. Otherwise 3 becomes 2 and 1 becomes 0, while
            // -1 stays and so does not end by turns.
            if (!entry->checkState(State::NOFIELD) && entry->turn > 0) --entry->turn;
            if (entry->turn == 0) ended.add(entry);
        }
        if (!list->isEmpty())
            std::erase_if(list->items(), [this](In<BuffData> entry) { return checkBuffClear(entry); });
    }
    // The linked ones come back without those already in the list, so nothing is entered twice.
    for (auto& entry : removeLinkageBuff(ended)) ended.add(entry);
    // Runs after the removals, so that just the max HP buffs still carried can claim the HP.
    checkAndAddResumptionHpFromLossMaxHp(ended);
    CheckAndUpdateFieldIndividualityBuff(ended, logic);
    return ended;
}
void BattleBuffData::turnProgressingIncrease() {
    for (auto& entry : getPassiveList()) turnProgressingIncreaseCalc(entry);
    for (auto& entry : getActiveList()) turnProgressingIncreaseCalc(entry);
}
// paramMax is the bound in the direction of change: a ceiling for a positive step, a floor for a
// negative one. 100 with step 30 and bound 120 stops at 120; 50 with step -30 and bound 40 stops
// at 40.
void BattleBuffData::turnProgressingIncreaseCalc(In<BuffData> entry) {
    if (entry->paramAdd == 0) return;
    entry->param += entry->paramAdd;
    entry->param =
        entry->paramAdd > 0 ? std::min(entry->param, entry->paramMax) : std::max(entry->param, entry->paramMax);
}
// Several ended field buffs still cause a single update.
void BattleBuffData::CheckAndUpdateFieldIndividualityBuff(const Buffs& ended, BattleLogic& logic) {
    if (std::ranges::any_of(ended, [](In<BuffData> entry) { return isType(entry, TYPE::FIELD_INDIVIDUALITY); }))
        logic.updateConditionsBuffAll();
}

// ---- uses
// Spends a use of each decided entry of the list and forgets the decisions; gives the linked ones that lost a use.
static Buffs spend(const Buffs& entries, bool (*isMeant)(In<BuffData>)) {
    auto linked = Buffs::empty();
    for (auto& entry : entries) {
        // An undecided entry took no part in the action, so it keeps its uses.
        if (!entry->isDecide || !isMeant(entry)) continue;
        // A failed roll costs no use, and a count of -1 is not lowered.
        if (entry->isUse && entry->count > 0) {
            --entry->count;
            if (entry->IslinkageTarget()) linked.add(entry);
        }
        entry->isUse = entry->isDecide = false;
    }
    return linked;
}
static Buffs inTurn(const Buffs& first, const Buffs& then) {
    auto all = first;
    for (auto& entry : then) all.add(entry);
    return all;
}
// Guts buffs are left out and keep their decision, which useGuts still has to read;
// usedProgressingGuts spends them.
void BattleBuffData::usedProgressing() {
    RemoveProgressingBuffList(spend(inTurn(getPassiveList(), getActiveList()),
                                    [](In<BuffData> entry) { return !BuffList::CheckGutsType(entry->type()); }));
}
void BattleBuffData::usedProgressingGuts() {
    RemoveProgressingBuffList(spend(inTurn(getPassiveList(), getActiveList()),
                                    [](In<BuffData> entry) { return BuffList::CheckGutsType(entry->type()); }));
}
// Takes the caller's entries whatever their type, guts included, but still passes over undecided
// ones.
void BattleBuffData::UsedProgressing(const Buffs& entries) {
    RemoveProgressingBuffList(spend(entries, [](In<BuffData>) { return true; }));
}
void BattleBuffData::RemoveProgressingBuffList(const Buffs& linked) {
    // Linked buffs get the new values first, so that a partner brought to count 0 is gathered and
    // removed in this same pass.
    syncLinkageBuffChangeParam(linked);
    // Gathered before the erasing, because afterwards the spent buffs can't be found in the lists
    // and their links would be lost.
    auto spent = Buffs::empty();
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list)
            if (entry->count == 0) spent.add(entry);
    for (auto* list : {&passiveList, &activeList})
        if (!list->isEmpty())
            std::erase_if(list->items(), [this](In<BuffData> entry) { return checkBuffClear(entry); });
    removeLinkageBuff(spent);
}
// Either value at 0 ends a buff: count 0 with turn 5 is cleared, -1 with -1 stays. The test also
// takes an aura out of its list, so ask it just for entries that will be erased on true.
bool BattleBuffData::checkBuffClear(In<BuffData> entry) {
    if (entry->count != 0 && entry->turn != 0) return false;
    if (entry->auraEffectId) removeFrom(auraBuffList, entry);
    return true;
}

// ---- links: a buff that ends takes along those that carry the traits it names
bool BattleBuffData::checkSameElement(int32_t trait, const Ids& traits) {
    return traits && std::ranges::find(traits, trait) != traits.end();
}
Buffs BattleBuffData::removeLinkageBuff(const Buffs& ended) {
    // A list of traits still to be followed. If an ended buff names 5, and a buff with trait 5
    // names 8, then those with trait 8 go as well.
    std::vector<int32_t> targets;
    auto follow = [&](In<BuffData> entry) {
        if (entry->linkageTargetIndividualty)
            for (auto trait : entry->linkageTargetIndividualty) targets.push_back(trait);
    };
    for (auto& entry : ended) follow(entry);

    auto removed = Buffs::empty();
    // An index is used because follow may move the vector's storage. The loop ends, since targets
    // grow just when an entry is erased. The lists are walked from the back, so erasing shifts no
    // entry that is still to come.
    for (size_t i = 0; i < targets.size(); ++i) // grows meanwhile
        for (auto* list : {&activeList, &passiveList})
            for (size_t k = list->size(); k-- > 0;) {
                auto entry = (*list)[k];
                if (!checkSameElement(targets[i], entry->GetIndividualty())) continue;
                follow(entry);
                if (entry->auraEffectId) removeFrom(auraBuffList, entry);
                // Callers add the result to their own list, so what they already passed in is not
                // reported again.
                if (!contains(ended, entry)) removed.add(entry);
                list->items().erase(list->items().begin() + ptrdiff_t(k));
            }
    return removed;
}
void BattleBuffData::syncLinkageBuffChangeParam(const Buffs& entries) {
    if (entries.isEmpty()) return;
    // The sources count as synced from the start, so they keep their own values and don't
    // overwrite each other.
    auto synced = entries.copy();
    auto candidates = [](const Buffs& list) {
        auto result = Buffs::empty();
        for (auto& entry : list)
            if (entry->addIndividualty) result.add(entry);
        return result;
    };
    auto active = candidates(activeList), passive = candidates(passiveList);
    for (auto& entry : entries) {
        syncLinkageBuffChangeParam(entry, active, synced);
        syncLinkageBuffChangeParam(entry, passive, synced);
    }
}
// Passes turn and count along a chain: a source with turn 3 and count 2 gives both to its partner,
// which then acts as a source itself. A partner reached earlier keeps the values it got first.
void BattleBuffData::syncLinkageBuffChangeParam(In<BuffData> source, const Buffs& candidates, Buffs& synced) {
    for (auto& entry : candidates) {
        if (contains(synced, entry) ||
            !Individuality::IsPartialMatchArray(entry->addIndividualty, source->linkageTargetIndividualty))
            continue;
        entry->turn = source->turn;
        entry->count = source->count;
        // Entered before the recursive call, or two buffs that name each other would call back and
        // forth without end.
        synced.add(entry);
        syncLinkageBuffChangeParam(entry, candidates, synced);
    }
}

// ---- damage wakes those who can't act
static Ref<BattleActionData::BuffData> tellRelease(BattleServantData& owner) {
    auto told = make<BattleActionData::BuffData>();
    told->targetId = owner.getUniqueID();
    told->popColor = 1;
    return told;
}
Ref<BattleActionData> BattleBuffData::UseProgressingDoNotAct(BattleServantData& owner, bool isDamageOverTime) {
    auto action = make<BattleActionData>();
    for (auto& entry : inTurn(getPassiveList(), getActiveList())) {
        int32_t release = entry->row()->getDamageRelease();
        // A release below 1 means that damage does not wake the owner. With 1 a blow does but
        // damage over time doesn't, and with 2 both do.
        if (!isType(entry, TYPE::DONOT_ACT) || release < 1 || (isDamageOverTime && release != 2)) continue;
        // A count of 0 marks the buff as spent, whatever turns it has left, and the call after the
        // loop removes it.
        entry->count = 0;
        action->setTargetId(owner.getUniqueID());
        auto told = tellRelease(owner);
        told->popLabel = entry->row()->getDamageReleaseText();
        action->setBuffData(told);
    }
    // No use was spent, so there is nothing to sync; the call is for removing the buffs set to 0
    // and those linked to them.
    RemoveProgressingBuffList(Buffs::empty());
    return action;
}
// Gives one record for all released buffs, with the text of the last one. The record is returned
// even if none was released.
Ref<Record> BattleBuffData::UseFieldProgressingDoNotAct(BattleServantData& owner, int32_t functionIndex) {
    auto told = tellRelease(owner);
    told->functionIndex = functionIndex;
    for (auto& entry : inTurn(getPassiveList(), getActiveList()))
        if (isType(entry, TYPE::DONOT_ACT) && entry->row()->getDamageRelease() >= 1) {
            entry->count = 0;
            told->popLabel = entry->row()->getDamageReleaseText();
        }
    RemoveProgressingBuffList(Buffs::empty());
    return told;
}

// ---- removal by what they are
bool BattleBuffData::subBuffFromIndividualites(const Ids& traits, int32_t cntFromHead, int32_t cntFromTail,
                                               Buffs& removed) {
    // The head count has precedence: head 2 with tail 3 takes two from the front, head 0 with tail
    // 1 takes the last match.
    bool isFromTail = cntFromTail >= 1 && cntFromHead == 0;
    // A limit of 0 means no limit, so with both counts 0 the matching buffs all go.
    int32_t limit = isFromTail ? cntFromTail : cntFromHead, count = 0;
    removed = Buffs::empty();
    // Walks a copy, because the loop removes entries from activeList.
    auto all = activeList.copy();
    if (isFromTail && !all.isEmpty()) std::ranges::reverse(all.items());
    for (auto& entry : all) {
        if (limit != 0 && count >= limit) break;
        if (entry->checkState(State::NOFIELD) || IsIgnoreIndividuality(entry) ||
            !Individuality::CheckIndividualities(entry->GetIndividualty(), traits))
            continue;
        removeFrom(activeList, entry);
        if (entry->auraEffectId) removeFrom(auraBuffList, entry);
        removed.add(entry);
        ++count;
    }
    // Linked buffs are reported too but don't count towards the limit, so a limit of 1 can remove
    // more than one buff.
    for (auto& entry : removeLinkageBuff(removed)) removed.add(entry);
    checkAndAddResumptionHpFromLossMaxHp(removed);
    return count > 0;
}
// Passive buffs go by who gave them, active ones by their traits. Without traits the active list
// stays as it is.
void BattleBuffData::InitializeShift(int32_t actorUniqueId, const Ids& traits) {
    if (!passiveList.isEmpty())
        std::erase_if(passiveList.items(), [=](In<BuffData> entry) { return entry->actorId == actorUniqueId; });
    if (!traits.isEmpty() && !activeList.isEmpty())
        std::erase_if(activeList.items(), [&](In<BuffData> entry) { return checkShiftClear(entry, traits); });
    // The erasing above passes by the aura list, so it is brought in line here.
    updateAuraBuffList();
}
bool BattleBuffData::checkShiftClear(In<BuffData> entry, const Ids& traits) const {
    return entry->row() && Individuality::IsPartialMatchArray(entry->GetIndividualty(), traits);
}
// Follows a skill at level 1 to its functions and reads their vals as buff ids. Both the buff and
// the skill must match, so the same buff from another skill stays. A listed value removes one
// entry at most.
void BattleBuffData::RemoveClassPassive(const Ids& skillIds) {
    for (auto skillId : skillIds) {
        auto level = table<SkillLvMaster>().getEntityFromId(skillId, 1);
        if (!level || !level->funcId) continue;
        for (auto functionId : level->funcId) {
            auto function = table<FunctionMaster>().getEntityFromId(functionId);
            if (!function || !function->vals) continue;
            for (auto buffId : function->vals) {
                auto found = std::ranges::find_if(passiveList, [=](In<BuffData> entry) {
                    return entry->buffId == buffId && entry->skillId == skillId;
                });
                // The temporary Ref holds the entry during the call, as found points into the list
                // that is being changed.
                if (found != passiveList.end()) removeFrom(passiveList, Ref<BuffData>(*found));
            }
        }
    }
    updateAuraBuffList();
}

// ---- surviving a fatal blow
bool BattleBuffData::isGuts(Ref<BuffData>& entry) {
    return checkGutsBuffSuccessfulIndividual(getBuffList(gutsTypes()), entry);
}
// Stops at the first success, so later guts buffs are neither rolled nor spent. Without a success
// the entry is set to null.
bool BattleBuffData::checkGutsBuffSuccessfulIndividual(const Buffs& entries, Ref<BuffData>& entry) {
    for (auto& each : entries)
        if (checkGutsBuffSuccessful(each, false)) {
            entry = each;
            return true;
        }
    entry = nullptr;
    return false;
}
bool BattleBuffData::checkGutsBuffSuccessful(In<BuffData> entry, bool isRec) {
    // A decision stands until it is spent or reset, so asking again gives the same answer without
    // a new roll.
    if (entry->isDecide) return entry->isUse;
    entry->isDecide = true;
    // Rates of 1000 and 0 both succeed, and no random number is drawn for them. At 300 a draw of
    // 300 succeeds and 301 fails.
    bool isSure = entry->buffRate == 1000 || entry->buffRate == 0;
    entry->isUse = isSure || entry->buffRate >= BattleRandom::getGutsNext(1000);
    if (entry->isUse && isRec) recBuff(entry);
    return entry->isUse;
}
// Reads isUse without rolling, so the success must be decided before and not yet spent.
Ref<BuffData> BattleBuffData::getBuffSuccessfulIndividual(const Buffs& entries) {
    auto found = std::ranges::find_if(entries, [](In<BuffData> entry) { return entry->isUse; });
    return found == entries.end() ? nullptr : *found;
}
int32_t BattleBuffData::useGuts(int32_t maxHp, std::string& motionName) {
    motionName.clear();
    auto entry = getBuffSuccessfulIndividual(getBuffList(gutsTypes()));
    if (!entry) return 0;
    motionName = entry->row()->GetMotionName().value_or("");
    // The ratio is in thousandths: 500 with a max HP of 12000 gives 6000. The product is formed in
    // 64 bits because it can exceed 32. The other type gives param as the HP itself.
    return isType(entry, TYPE::GUTS_RATIO) ? int32_t(int64_t(entry->param) * maxHp / 1000) : entry->param;
}

// ---- HP that was lost with a trait's max HP, and comes back with it
void BattleBuffData::AddResumptionHpFromLossMaxHp(int32_t amount) { resumptionHpFromLossMaxHp += amount; }
// With isUse the amount is handed out once and the store goes to 0; otherwise it is just read.
int32_t BattleBuffData::getResumptionHpFromLossMaxHp(bool isUse) {
    return isUse ? std::exchange(resumptionHpFromLossMaxHp, 0) : resumptionHpFromLossMaxHp;
}
void BattleBuffData::checkAndAddResumptionHpFromLossMaxHp(const Buffs& ended) {
    for (auto* list : {&passiveList, &activeList})
        for (auto& raise : *list) {
            int32_t trait = 0;
            if ((!isType(raise, TYPE::ADD_MAXHP) && !isType(raise, TYPE::UP_MAXHP)) ||
                !raise->row()->isCondition(BuffList::CONDITIONS::INDIVIDUALITIE, trait))
                continue;
            // Looks for an ended buff that had taken away the very trait this max HP buff depends
            // on and still holds lost HP.
            auto found = std::ranges::find_if(ended, [=](In<BuffData> entry) {
                return entry->resumptionHpFromLossMaxHp > 0 && isType(entry, TYPE::SUB_INDIVIDUALITY) &&
                       entry->param == trait;
            });
            // The amount is moved, not copied: if two max HP buffs depend on the same trait, a
            // held 500 is added once, as the second finds 0.
            if (found != ended.end())
                AddResumptionHpFromLossMaxHp(std::exchange((*found)->resumptionHpFromLossMaxHp, 0));
        }
}
}
